/*
 * Encodes an image as PNG and writes it to a path, replacing any existing file.
 */
using SkiaSharp;

namespace Climbrace.Desktop;

internal static class PictureFile
{
    public static void Write(SKImage image, string file)
    {
        using var png = image.Encode(SKEncodedImageFormat.Png, 90);
        using var stream = File.Create(file);
        png.SaveTo(stream);
    }
}
