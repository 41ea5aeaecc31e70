using SkiaSharp;

namespace Climbrace.Host;

/// <summary>Writes screenshots as PNG files, creating their folder if necessary.</summary>
public static class ImageFile
{
    public static void Write(SKImage image, string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var png = image.Encode(SKEncodedImageFormat.Png, 90);
        using var stream = File.Create(file);
        png.SaveTo(stream);
    }
}
