using System.Runtime.InteropServices;
using SkiaSharp;

namespace Climbrace.Host;

/// <summary>A sprite's pixels at one scale: rasterised on a worker thread, then uploaded to a texture page.</summary>
internal sealed class RasterizedSprite(Sprite sprite, float scale)
{
    public static readonly SKRect[] Whole = [new(0, 0, 1, 1)];

    // Sprites with at least MinScannedPixels are scanned for empty areas, in square cells of CellSize pixels.
    private const int CellSize = 32;
    private const int MinScannedPixels = 1 << 16;

    private SKBitmap? _pixels;
    private Task? _work;

    /// <summary>Pixels per sprite unit.</summary>
    public float Scale => scale;

    /// <summary>Null until the pixels are uploaded.</summary>
    public TexturePage? Page { get; private set; }
    public SKRect Source { get; private set; }

    /// <summary>
    /// The non-empty regions, as fractions of the size from the upper left corner. Scenery is large and mostly
    /// transparent; without a GPU, drawing the empty areas would take most of a frame.
    /// </summary>
    public SKRect[] Parts { get; private set; } = Whole;

    public int Width { get; } = sprite.ImageInfoAt(scale).Width;
    public int Height { get; } = sprite.ImageInfoAt(scale).Height;
    public bool IsReleasable => sprite.Bitmap is not null;
    public bool IsDone => _work is { IsCompleted: true };

    /// <summary>Whether the current frame cannot be completed without it.</summary>
    public bool IsNeededNow { get; set; }

    public void Start() => _work = Task.Run(() =>
    {
        _pixels = sprite.ToBitmap(scale);
        if (Width * Height >= MinScannedPixels)
            Parts = FindParts(_pixels, sprite.Bounds.Size * scale);
    });

    /// <summary>Merges adjacent non-empty cells of each row into one rectangle.</summary>
    private static SKRect[] FindParts(SKBitmap pixels, Vector2 size)
    {
        var colors = MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan());
        var parts = new List<SKRect>();
        for (int top = 0; top < pixels.Height; top += CellSize)
            for (int left = 0, start = -1; left < pixels.Width + CellSize; left += CellSize)
            {
                bool isFilled = left < pixels.Width && HasColor(colors, pixels, left, top);
                if (isFilled && start < 0)
                    start = left;
                if (isFilled || start < 0)
                    continue;
                parts.Add(new(
                    start / size.X, top / size.Y, Math.Min(left / size.X, 1), Math.Min((top + CellSize) / size.Y, 1)));
                start = -1;
            }
        return [.. parts];
    }

    /// <summary>Tests a cell with a one-pixel border, because filtering samples the neighbouring pixels.</summary>
    private static bool HasColor(ReadOnlySpan<uint> colors, SKBitmap pixels, int left, int top)
    {
        int first = Math.Max(left - 1, 0);
        int count = Math.Min(left + CellSize + 1, pixels.Width) - first;
        for (int y = Math.Max(top - 1, 0); y < Math.Min(top + CellSize + 1, pixels.Height); y++)
            if (colors.Slice(y * pixels.Width + first, count).ContainsAnyExcept(0u))
                return true;
        return false;
    }

    public void Wait() => _work!.Wait();

    public void Upload(TexturePage page, SKPointI at)
    {
        using var image = SKImage.FromBitmap(_pixels);
        page.Draw(image, at);
        _pixels!.Dispose();
        _pixels = null;
        Page = page;
        Source = SKRect.Create(at.X, at.Y, sprite.Bounds.Width * scale, sprite.Bounds.Height * scale);
    }
}
