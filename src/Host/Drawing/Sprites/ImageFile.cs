using SkiaSharp;

namespace Climbrace.Host;

/// <summary>Writes screenshots as PNG files.</summary>
public static class ImageFile
{
    public static void Write(SKImage image, string file)
    {
        using var png = image.Encode(SKEncodedImageFormat.Png, 90);
        using var stream = File.Create(file);
        png.SaveTo(stream);
    }
}
