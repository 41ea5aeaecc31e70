using System.Diagnostics;
using Climbrace.Host;
using SkiaSharp;

namespace Climbrace.Desktop;

/// <summary>Where the game is seen and touched.</summary>
internal interface IGameWindow : IDisposable
{
    /// <summary>False once the player closed it.</summary>
    bool IsOpen { get; }

    /// <summary>Minimised: the game stands still.</summary>
    bool IsHidden { get; }

    /// <summary>Hands on what the player did since the last call.</summary>
    void ReadEvents();

    /// <summary>Draws the present frame and waits for the time of the next one.</summary>
    void Show();

    /// <summary>The present frame as a PNG file.</summary>
    void Save(string file);
}

/// <summary>Keeps time, and draws only when a picture is asked for.</summary>
internal sealed class NoWindow : IGameWindow
{
    private const double FrameSeconds = 1 / 60d;

    private readonly FrameDrawing _drawing = new();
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

    public void Save(string file)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        _drawing.Draw(surface.Canvas);
        using var image = surface.Snapshot();
        PictureFile.Write(image, file);
    }

    public void Dispose() => _drawing.Dispose();
}
