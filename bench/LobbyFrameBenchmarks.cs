using System.Diagnostics;
using Climbrace.Desktop;
using Climbrace.Host;
using SkiaSharp;

namespace Climbrace.Bench;

/// <summary>The cost of running the first scene in a window.</summary>
internal static class ShowBenchmarks
{
    public const string Command = "show";

    private const int Frames = 600;
    private const double WarmUpSeconds = 3;

    private static readonly Lazy<double[]> Rendered = new(() => WindowProcess.Run(Command));
    private static readonly Lazy<double[]> WithoutRenderer =
        new(() => WindowProcess.Run(Command, ("GALLIUM_NOOP", "1"), ("GALLIUM_THREAD", "0")));

    /// <summary>Managed bytes allocated per frame while the character plays its idle animations.</summary>
    public static double Bytes() => Rendered.Value[0];

    /// <summary>95th percentile of the frame time, in ms.</summary>
    public static double FrameTimePercentile95() => Rendered.Value[1];

    /// <summary>
    /// The frame time with the OpenGL renderer disabled, relative to a loop that only replays the same draw calls to
    /// Skia.
    /// </summary>
    public static double CpuRatio() => WithoutRenderer.Value[2] / WithoutRenderer.Value[3];

    /// <summary>Entry point of the child process: measures and prints the results on one line.</summary>
    public static int Play()
    {
        using var window = new GameWindow("Climbrace", WindowProcess.Width, WindowProcess.Height);
        Scenes.Load(Scenes.Names.First());
        double[] times = MeasureFrames(Step);
        double bytes = Measure.Bytes(() =>
        {
            for (int i = 0; i < Frames; i++)
                Step();
        }) / Frames;

        using var recorder = new SKPictureRecorder();
        window.Draw(recorder.BeginRecording(SKRect.Create(WindowProcess.Width, WindowProcess.Height)));
        using var picture = recorder.EndRecording();
        return WindowProcess.PrintResults(bytes, times.Percentile95(), times.Median(), MeasureFrames(Replay).Median());

        void Step()
        {
            window.ReadEvents();
            Scenes.Frame(1 / 60f);
            window.Draw(window.Canvas);
            window.Present();
        }

        void Replay()
        {
            window.Canvas.DrawPicture(picture);
            window.Present();
        }
    }

    /// <summary>Returns each frame's time in ms, after a warm-up for the JIT.</summary>
    private static double[] MeasureFrames(Action frame)
    {
        for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < WarmUpSeconds;)
            frame();
        return Ui.Repeat(Frames, _ => Measure.Milliseconds(frame));
    }
}
