using SkiaSharp;

namespace Climbrace.Host;

/// <summary>A texture that many sprites share, divided into narrow columns that fill from the top down.</summary>
internal sealed class TexturePage(SKSurface surface, int size) : IDisposable
{
    private const int Gap = 2; // keeps filtering from bleeding between neighbours
    private const int ColumnWidth = 8; // narrower columns waste less space beside a sprite, but take longer to search

    private readonly int[] _filledHeights = new int[ColumnsFor(size)];
    private SKImage? _image;
    private SKShader? _shader;

    public SKShader Shader
    {
        get
        {
            _image ??= surface.Snapshot();
            return _shader ??= _image.ToShader(
                SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear));
        }
    }

    /// <summary>
    /// Reserves the topmost free position. A sprite spans several columns, and goes below everything in them.
    /// </summary>
    public bool TryReserve(int width, int height, out SKPointI at)
    {
        int columns = ColumnsFor(width);
        at = new(0, int.MaxValue);
        for (int left = 0; left + width <= size; left += ColumnWidth)
        {
            int top = 0;
            foreach (int filledHeight in _filledHeights.AsSpan(left / ColumnWidth, columns))
                top = Math.Max(top, filledHeight);
            if (top < at.Y)
                at = new(left, top);
        }
        if (at.Y > size - height)
            return false;
        _filledHeights.AsSpan(at.X / ColumnWidth, columns).Fill(at.Y + height + Gap);
        return true;
    }

    /// <summary>The number of columns that a width occupies, including the gap to its right.</summary>
    private static int ColumnsFor(int width) => (width + Gap + ColumnWidth - 1) / ColumnWidth;

    public void Draw(SKImage image, SKPointI at)
    {
        ReleaseSnapshot(); // otherwise Skia copies the whole texture before changing it
        using var replace = new SKPaint { BlendMode = SKBlendMode.Src };
        surface.Canvas.DrawImage(image, at.X, at.Y, SKSamplingOptions.Default, replace);
    }

    private void ReleaseSnapshot()
    {
        _shader?.Dispose();
        _image?.Dispose();
        _shader = null;
        _image = null;
    }

    public void Dispose()
    {
        ReleaseSnapshot();
        surface.Dispose();
    }
}
