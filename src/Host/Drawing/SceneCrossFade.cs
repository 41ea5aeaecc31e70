using SkiaSharp;

namespace Climbrace.Host;

/// <summary>
/// Fades the last frame of a removed scene out over what follows it. It only affects rendering: scene changes and
/// input are not delayed.
/// </summary>
internal sealed class SceneCrossFade(GRContext? gpu) : IDisposable
{
    private const float Seconds = .25f;

    // The frame that loads a scene is slow, and must not use up the fade.
    private const float MaxStepSeconds = 1 / 30f;

    private readonly SKPaint _paint = new();
    private SKSurface? _lastFrame;
    private float _opacity;

    /// <summary>Starts a fade from the frame that <paramref name="renderer"/> draws now.</summary>
    public void Capture(FrameRenderer renderer)
    {
        var info = new SKImageInfo(Screen.Width, Screen.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var frame = gpu is null ? SKSurface.Create(info) : SKSurface.Create(gpu, false, info);
        if (frame is null)
            return; // out of graphics memory: cut instead
        renderer.Draw(frame.Canvas);
        _lastFrame?.Dispose();
        _lastFrame = frame;
        _opacity = 1;
    }

    /// <summary>Advances the fade by one frame and draws it. It ends early if the window is resized.</summary>
    public void Draw(SKCanvas canvas, SKPoint corner)
    {
        if (_lastFrame is null)
            return;
        _opacity -= Math.Min(HostTime.UnscaledDelta, MaxStepSeconds) / Seconds;
        bool isResized = _lastFrame.Canvas.DeviceClipBounds.Size != new SKSizeI(Screen.Width, Screen.Height);
        if (_opacity <= 0 || isResized)
        {
            _lastFrame.Dispose();
            _lastFrame = null;
            return;
        }
        _paint.ColorF = new(0, 0, 0, _opacity);
        canvas.DrawSurface(_lastFrame, corner, _paint);
    }

    public void Dispose()
    {
        _lastFrame?.Dispose();
        _paint.Dispose();
    }
}
