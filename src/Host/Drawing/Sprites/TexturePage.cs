using SkiaSharp;

namespace Climbrace.Host;

/// <summary>A texture that many sprites share, filled in rows.</summary>
internal sealed class TexturePage(SKSurface surface, int size) : IDisposable
{
    private const int Gap = 2; // keeps filtering from bleeding between neighbours

    private int _x;
    private int _y;
    private int _row;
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

    public bool TryReserve(int width, int height, out SKPointI at)
    {
        if (_x + width > size)
        {
            _x = 0;
            _y += _row;
            _row = 0;
        }
        at = new(_x, _y);
        if (_x + width > size || _y + height > size)
            return false;
        _x += width + Gap;
        _row = Math.Max(_row, height + Gap);
        return true;
    }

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
