/*
 * Sleeps through each frame's time instead of drawing it, so the game runs at its normal pace with
 * no input, on a screen whose size the constructor sets.
 */
using System.Diagnostics;
using Climbrace.Host;

namespace Climbrace.Desktop;

/// <summary>Paces frames at 60 Hz without a display, and renders only for screenshots.</summary>
internal sealed class HeadlessWindow : IGameWindow
{
    private const double FrameSeconds = 1 / 60d;

    private readonly FrameRenderer _renderer = new() { IsExact = true };
    private long _lastFrame = Stopwatch.GetTimestamp();

    public HeadlessWindow((int Width, int Height)? size)
    {
        var (width, height) = size ?? (IGameWindow.DefaultWidth, IGameWindow.DefaultHeight);
        Screen.Resize(width, height);
    }

    public bool IsOpen => true;
    public bool IsHidden => false;

    public void ReadEvents() { }

    public void Show()
    {
        // Leaves _lastFrame alone, so the time of skipped frames counts towards the next paced
        // one.
        if (Screen.MaySkipFrames)
        {
            Thread.Sleep(1);
            return;
        }

        // After 6 ms of work about 10.7 ms are left; after 20 ms the result is negative and there
        // is no sleep.
        double left = FrameSeconds - Stopwatch.GetElapsedTime(_lastFrame).TotalSeconds;
        if (left > 0)
            Thread.Sleep(TimeSpan.FromSeconds(left));
        _lastFrame = Stopwatch.GetTimestamp();
    }

    public void Save(string file) => _renderer.Save(file);

    public void Dispose() => _renderer.Dispose();
}
