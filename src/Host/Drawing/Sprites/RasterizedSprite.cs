using System.Runtime.InteropServices;
using SkiaSharp;

namespace Climbrace.Host;

/// <summary>The pixels of a sprite at one size: made by a worker, then placed on a texture.</summary>
internal sealed class RasterizedSprite(Sprite sprite, float scale)
{
    public static readonly SKRect[] Whole = [new(0, 0, 1, 1)];

    // Pixels: a picture is searched for empty places in squares of this size, if it has this many at least.
    private const int CellSize = 32, MinScannedPixels = 1 << 16;

    private SKBitmap? _pixels;
    private Task? _work;

    /// <summary>Pixels to a unit.</summary>
    public float Scale => scale;

    /// <summary>None until the pixels are placed.</summary>
    public TexturePage? Page { get; private set; }
    public SKRect Source { get; private set; }

    /// <summary>
    /// All that there is to see, in parts of its size from the upper left corner. The scenery is large and mostly empty, and
    /// without a fast graphics card the empty places would take most of a frame.
    /// </summary>
    public SKRect[] Parts { get; private set; } = Whole;

    public int Width { get; } = sprite.ImageInfoAt(scale).Width;
    public int Height { get; } = sprite.ImageInfoAt(scale).Height;
    public bool IsDone => _work is { IsCompleted: true };

    /// <summary>Whether a frame misses it.</summary>
    public bool IsNeededNow { get; set; }

    public void Start() => _work = Task.Run(() =>
    {
        _pixels = sprite.ToBitmap(scale);
        if (Width * Height >= MinScannedPixels)
            Parts = FindParts(_pixels, sprite.Bounds.Size * scale);
    });

    /// <summary>In each row of squares, those that lie side by side are one part.</summary>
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
                parts.Add(new(start / size.X, top / size.Y, Math.Min(left / size.X, 1), Math.Min((top + CellSize) / size.Y, 1)));
                start = -1;
            }
        return [.. parts];
    }

    /// <summary>Smoothing takes a little of the neighbours, so their edges count.</summary>
    private static bool HasColor(ReadOnlySpan<uint> colors, SKBitmap pixels, int left, int top)
    {
        int first = Math.Max(left - 1, 0), count = Math.Min(left + CellSize + 1, pixels.Width) - first;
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
