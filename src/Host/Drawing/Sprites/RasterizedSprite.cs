using System.Runtime.InteropServices;
using SkiaSharp;

namespace Climbrace.Host;

/// <summary>A sprite's pixels at one scale: rasterised on a worker thread, then uploaded to a texture page.</summary>
internal sealed class RasterizedSprite(Sprite sprite, float scale)
{
    public static readonly SpritePart[] Whole = [new(new(0, 0, 1, 1))];

    // Sprites with at least MinScannedPixels are divided into parts, in square cells of CellSize pixels.
    private const int CellSize = 32;
    private const int MinScannedPixels = 1 << 16;

    private SKBitmap? _pixels;
    private Task? _work;

    /// <summary>Pixels per sprite unit.</summary>
    public float Scale => scale;

    /// <summary>Null until the pixels are uploaded, and after <see cref="Free"/>.</summary>
    public TexturePage? Page { get; private set; }
    public bool IsFreed { get; private set; }
    public int LastScene => sprite.LastScene;
    public SKRect Source { get; private set; }

    /// <summary>
    /// The non-empty regions. Scenery is large and mostly transparent or plain; without a GPU, filling all of it from
    /// the texture would take most of a frame.
    /// </summary>
    public SpritePart[] Parts { get; private set; } = Whole;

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

    /// <summary>Merges adjacent cells of a row if both have details, or the same gradient.</summary>
    private static SpritePart[] FindParts(SKBitmap pixels, Vector2 size)
    {
        var colors = MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan());
        var parts = new List<SpritePart>();
        for (int top = 0; top < pixels.Height; top += CellSize)
            for (int left = 0; left < pixels.Width; left += CellSize)
            {
                if (!HasColor(colors, pixels, left, top))
                    continue;
                var (upper, lower) = FindGradient(colors, pixels, left, top);
                float right = Math.Min((left + CellSize) / size.X, 1);
                float bottom = Math.Min((top + CellSize) / size.Y, 1);
                var area = new SKRect(left / size.X, top / size.Y, right, bottom);
                if (parts.Count > 0 && parts[^1] is var last && (last.Upper, last.Lower) == (upper, lower)
                    && (last.Area.Right, last.Area.Top) == (area.Left, area.Top))
                    parts[^1] = last with { Area = last.Area with { Right = right } };
                else
                    parts.Add(new(area, upper, lower));
            }
        return [.. parts.OrderBy(part => part.IsGradient)]; // each kind is one draw call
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

    /// <summary>
    /// The colours at the upper and lower edge of a cell that is opaque and has one colour or an even vertical gradient;
    /// otherwise transparent. Tests the same border.
    /// </summary>
    private static (SKColor Upper, SKColor Lower) FindGradient(
        ReadOnlySpan<uint> colors, SKBitmap pixels, int left, int top)
    {
        int first = Math.Max(left - 1, 0);
        int count = Math.Min(left + CellSize + 1, pixels.Width) - first;
        int bottom = Math.Min(top + CellSize, pixels.Height - 1);
        var upper = pixels.GetPixel(first, top);
        var lower = pixels.GetPixel(first, bottom);
        for (int y = Math.Max(top - 1, 0); y <= bottom; y++)
        {
            var row = colors.Slice(y * pixels.Width + first, count);
            float progress = (float)(y - top) / Math.Max(bottom - top, 1);
            if (row.ContainsAnyExcept(row[0]) || !IsOnGradient(pixels.GetPixel(first, y), upper, lower, progress))
                return default;
        }
        return (upper, lower);
    }

    /// <summary>Allows each channel to be off by one step of 255, which is invisible.</summary>
    private static bool IsOnGradient(SKColor color, SKColor upper, SKColor lower, float progress) =>
        color.Alpha == byte.MaxValue
        && Math.Abs(float.Lerp(upper.Red, lower.Red, progress) - color.Red) <= 1
        && Math.Abs(float.Lerp(upper.Green, lower.Green, progress) - color.Green) <= 1
        && Math.Abs(float.Lerp(upper.Blue, lower.Blue, progress) - color.Blue) <= 1;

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

    /// <summary>Frees its page, which no other sprite may share.</summary>
    public void Free()
    {
        Page!.Dispose();
        Page = null;
        IsFreed = true;
    }
}

/// <summary>A region of a sprite. One with a gradient is opaque, and drawn without the texture.</summary>
/// <param name="Area">As fractions of the sprite's size, from the upper left corner.</param>
/// <param name="Upper">The colour of the gradient's upper edge; transparent if there is no gradient.</param>
/// <param name="Lower">The colour of its lower edge. A plain region has the same colour at both.</param>
internal readonly record struct SpritePart(SKRect Area, SKColor Upper = default, SKColor Lower = default)
{
    public bool IsGradient => Upper.Alpha > 0;
}
