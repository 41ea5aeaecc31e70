using System.Diagnostics;
using Climbrace.Desktop;
using Climbrace.Host;
using SkiaSharp;

namespace Climbrace.Bench;

/// <summary>The first scene in a window.</summary>
internal static class ShowBenchmarks
{
    public const string Command = "show";

    private const int Frames = 600;
    private const double WarmUpSeconds = 3;

    private static readonly Lazy<double[]> Drawn = new(() => WindowProcess.Run(Command));
    private static readonly Lazy<double[]> Undrawn = new(() => WindowProcess.Run(Command, ("GALLIUM_NOOP", "1"), ("GALLIUM_THREAD", "0")));

    /// <summary>Managed bytes a frame while the character stands, waves and looks around.</summary>
    public static double Bytes() => Drawn.Value[0];

    /// <summary>Of a hundred frames, five take longer.</summary>
    public static double SlowFrame() => Drawn.Value[1];

    /// <summary>
    /// The main thread's time a frame with the renderer switched off, against that of a loop that only hands the same quads and
    /// texts to Skia.
    /// </summary>
    public static double CpuRatio() => Undrawn.Value[2] / Undrawn.Value[3];

    /// <summary>In the process of its own: measures, and prints the result in one line.</summary>
    public static int Play()
    {
        using var window = new GameWindow("Climbrace", WindowProcess.Width, WindowProcess.Height);
        Scenes.Load(Scenes.Names.First());
        double[] times = Time(Step);
        double bytes = Measure.Bytes(() =>
        {
            for (int i = 0; i < Frames; i++)
                Step();
        }) / Frames;

        using var recorder = new SKPictureRecorder();
        window.Draw(recorder.BeginRecording(SKRect.Create(WindowProcess.Width, WindowProcess.Height)));
        using var picture = recorder.EndRecording();
        return WindowProcess.End(bytes, times.Percentile95(), times.Median(), Time(Replay).Median());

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

    /// <summary>Of each frame in milliseconds, once the compiler is done with its improvements.</summary>
    private static double[] Time(Action frame)
    {
        for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < WarmUpSeconds;)
            frame();
        return Ui.Repeat(Frames, _ => Measure.Milliseconds(frame));
    }
}
