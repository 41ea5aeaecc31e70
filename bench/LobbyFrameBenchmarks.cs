using System.Diagnostics;
using Climbrace.Desktop;
using Climbrace.Game.Lobby;
using Climbrace.Host;
using Climbrace.Kit;
using SkiaSharp;
using static Climbrace.Game.Lobby.PvpButton;

namespace Climbrace.Bench;

/// <summary>The cost of the lobby's frames in a window, for a player who has opened every stage.</summary>
internal sealed class LobbyFrameBenchmarks : IDisposable
{
    public const string Command = "lobby";

    private const int Frames = 300;
    private const int FramesPerVisit = 45;
    private const double WarmUpSeconds = 2;

    private static readonly PvpButtonType[] Visits =
    [
        PvpButtonType.CharacterInfo, PvpButtonType.Accessory, PvpButtonType.Shop, PvpButtonType.Ranking,
        PvpButtonType.Matching,
    ];

    private static readonly Lazy<double[]> Rendered = new(() => WindowProcess.Run(Command));
    private static readonly Lazy<double[]> WithoutRenderer =
        new(() => WindowProcess.Run(Command, ("GALLIUM_NOOP", "1"), ("GALLIUM_THREAD", "0")));

    private readonly TestWorld _world = TestWorld.Start();
    private readonly GameWindow _window = new("Climbrace", (WindowProcess.Width, WindowProcess.Height));

    /// <summary>Managed bytes per frame: the larger of the means at rest and during a slide between two menus.</summary>
    public static double Bytes() => Rendered.Value[0];

    /// <summary>95th percentile of the frame time at rest, in ms.</summary>
    public static double FrameTimePercentile95() => Rendered.Value[1];

    /// <summary>The longest frame in ms during the first visit of every menu, including the tap that opens it.</summary>
    public static double WorstFrame() => Rendered.Value[2];

    /// <summary>
    /// The frame time with the OpenGL renderer disabled, relative to a loop that only replays the same draw calls to
    /// Skia.
    /// </summary>
    public static double CpuRatio() => WithoutRenderer.Value[3];

    /// <summary>Entry point of the child process: measures and prints the results on one line.</summary>
    public static int Play()
    {
        using var lobby = new LobbyFrameBenchmarks();
        lobby.Enter();
        double worstFrame = Visits.Max(lobby.MeasureVisit);
        double[] times = MeasureFrames(lobby.Step);
        // The medians leave out single events, such as a heartbeat, but not what recurs within two seconds.
        double bytes = Math.Max(
            Ui.Repeat(5, _ => lobby.MeasureBytes(frames: 120)).Median(),
            Ui.Repeat(5, _ => lobby.MeasureSlideBytes()).Median());
        return WindowProcess.PrintResults(
            bytes, times.Percentile95(), worstFrame, times.Median() / lobby.MeasureReplay());
    }

    public void Dispose()
    {
        _window.Dispose();
        _world.Dispose();
    }

    /// <summary>Returns each frame's time in ms, after a warm-up for the JIT.</summary>
    private static double[] MeasureFrames(Action frame)
    {
        for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < WarmUpSeconds;)
            frame();
        return Ui.Repeat(Frames, _ => Measure.Milliseconds(frame));
    }

    /// <summary>Draws the lobby until its greeting has gone, as it would be drawn for a player.</summary>
    private void Enter()
    {
        _world.Client.EnterLobby(account => account.WithStagesUpTo(8).WithGold(50_000));
        for (int i = 0; i < Frames; i++)
        {
            Step();
            _world.StepServers();
        }
    }

    private double MeasureVisit(PvpButtonType menu)
    {
        double worst = 0;
        for (int i = 0; i < FramesPerVisit; i++)
        {
            worst = Math.Max(worst, Measure.Milliseconds(i == 0 ? Open : Step));
            _world.StepServers();
        }
        return worst;

        void Open()
        {
            PVPLobbyMgr.sMain!.PressUnderButton(menu);
            Step();
        }
    }

    /// <summary>The tap and the first frame fill the menu; the rest of the slide must not allocate.</summary>
    private double MeasureSlideBytes()
    {
        PVPLobbyMgr.sMain!.PressUnderButton(PvpButtonType.CharacterInfo);
        Step();
        double bytes = MeasureBytes(frames: 12);
        MeasureVisit(PvpButtonType.Matching);
        return bytes;
    }

    private double MeasureBytes(int frames) => Measure.Bytes(() =>
    {
        for (int i = 0; i < frames; i++)
            Step();
    }) / frames;

    /// <summary>
    /// The median time in ms of replaying the draw calls of consecutive frames. A single frozen frame would not be the
    /// same work: Skia prepares a text again whenever its scale changes.
    /// </summary>
    private double MeasureReplay()
    {
        var pictures = Ui.Repeat(Frames, _ => RecordFrame());
        int frame = 0;
        double median = MeasureFrames(() =>
        {
            _window.Canvas.DrawPicture(pictures[frame++ % pictures.Length]);
            Present();
        }).Median();
        Array.ForEach(pictures, picture => picture.Dispose());
        return median;
    }

    private SKPicture RecordFrame()
    {
        using var recorder = new SKPictureRecorder();
        Scenes.Frame(TestWorld.FrameSeconds);
        _window.Draw(recorder.BeginRecording(SKRect.Create(WindowProcess.Width, WindowProcess.Height)));
        return recorder.EndRecording();
    }

    // An offscreen window has no vertical sync. Frames would queue up, and one of them would pay for all.
    private void Present()
    {
        _window.Present();
        _window.Finish();
    }

    private void Step()
    {
        _window.ReadEvents();
        Scenes.Frame(TestWorld.FrameSeconds);
        _window.Draw(_window.Canvas);
        Present();
    }
}
