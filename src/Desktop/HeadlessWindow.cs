using System.Diagnostics;
using Climbrace.Host;

namespace Climbrace.Desktop;

/// <summary>Keeps time, and draws only when a picture is asked for.</summary>
internal sealed class NoWindow : IGameWindow
{
    private const double FrameSeconds = 1 / 60d;

    private readonly FrameRenderer _drawing = new();
    private long _lastFrame = Stopwatch.GetTimestamp();

    public NoWindow(int width, int height) => Screen.Resize(width, height);

    public bool IsOpen => true;
    public bool IsHidden => false;

    public void ReadEvents() { }

    public void Show()
    {
        double left = FrameSeconds - Stopwatch.GetElapsedTime(_lastFrame).TotalSeconds;
        if (left > 0)
            Thread.Sleep(TimeSpan.FromSeconds(left));
        _lastFrame = Stopwatch.GetTimestamp();
    }

    public void Save(string file) => _drawing.Save(file);

    public void Dispose() => _drawing.Dispose();
}
