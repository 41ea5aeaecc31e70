/*
 * Measures start-up time and memory growth of the drawing code. The memory benchmarks share a
 * pattern: draw once to load what is shared, read the process memory, do the work, and report the
 * difference in units of 1,048,576 bytes. The start-up benchmark instead launches the desktop
 * program as a child process and waits for a line of its output.
 */
using System.Diagnostics;
using Climbrace.Game.App;
using Climbrace.Game.Presentation;
using Climbrace.Host;
using Climbrace.Kit;
using SkiaSharp;

namespace Climbrace.Bench;

internal static class DrawingBenchmarks
{
    /// <summary>Time in ms from process start to the first frame in the window; the median of three starts.</summary>
    public static double FirstFrameMilliseconds() => Ui.Repeat(3, _ => MeasureStartUp()).Median();

    /// <summary>Memory growth in MB from creating and drawing 1,200 views of 12 objects each.</summary>
    public static double ViewsMegabytes()
    {
        using var host = TestHost.Start();
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        using var drawing = new FrameRenderer();
        var canvas = Scenes.Place(Ui.Canvas("Canvas"));
        AddAndDraw(1); // loads the shared textures before measuring

        double before = UsedMemory();
        // The new views join the one from the warm-up and stay under the canvas, so they are all
        // alive at the second reading.
        AddAndDraw(1200);
        return (UsedMemory() - before) / (1 << 20);

        void AddAndDraw(int views)
        {
            for (int i = 0; i < views; i++)
                Scenes.Instantiate(Templates.Of(View), canvas.Transform);
            host.Step();
            drawing.Draw(surface.Canvas);
        }
    }

    /// <summary>Memory growth in MB from downloading 500 different portraits and drawing each in a reused row.</summary>
    public static double PortraitsMegabytes()
    {
        using var world = TestWorld.Start();
        world.Client.LogIn();
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        using var drawing = new FrameRenderer();
        var image = Ui.Image("Face", "Profile/portrait_default").With(new DownloadProfileImage());
        Scenes.Place(Ui.Canvas("Canvas", image));
        // Number 0 is downloaded and drawn before the first reading, so the 500 measured portraits
        // don't include the cost of first use.
        ShowAndDraw(0);

        double before = UsedMemory();
        for (int i = 1; i <= 500; i++)
            ShowAndDraw(i);
        return (UsedMemory() - before) / (1 << 20);

        // The query makes the same file a new URL, and so a new entry of the cache.
        void ShowAndDraw(int number)
        {
            image.SetProfileData("1", GamePlatformProtocol.PLATFORM_TYPE.BOT, $"portrait_bot_1.png?{number}");
            // The download completes while the world runs, so drawing must wait for it.
            world.RunUntil(() => image.aIsDone);
            // After a failed download the default sprite would remain, and the benchmark would
            // report the small growth of drawing one picture repeatedly.
            if (image.vPortrait.Sprite!.Name == "portrait_default")
                throw new InvalidOperationException("the portrait was not downloaded");
            drawing.Draw(surface.Canvas);
        }
    }

    /// <summary>
    /// The frame and the eleven parts inside it, counting the two in the button, are the 12 objects
    /// that ViewsMegabytes names.
    /// </summary>
    private static Image View() => Ui.Frame("View", 200, 240,
        Ui.Image("Icon", "Common/gold").At(0, 40),
        Ui.Image("Glow", "Common/highlight").At(0, 40),
        Ui.Image("New", "Common/new").At(80, 100),
        Ui.Image("Lock", "Common/icon-lock").At(-80, 100),
        Ui.Text("Title", "Handful of gold").At(0, 100),
        Ui.Text("Count", "x 12,450").At(0, -20),
        Widgets.Button("Buy", "Common/price", () => { },
            Ui.Image("Coin", "Common/diamond").At(-50, 0),
            Ui.Text("Price", "320").At(20, 0)).At(0, -80),
        Ui.Image("Mark", "Common/attention").At(90, -60),
        Ui.Image("Line", "Common/line").At(0, -50));

    private static double UsedMemory()
    {
        // The first collection finds unreachable objects with finalizers. Once these have run and
        // released their native memory, the second collection can reclaim the objects themselves.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true); // also decommits
        using var process = Process.GetCurrentProcess();
        // Private memory also includes native allocations, such as the pixels of Skia, which the
        // managed heap size would miss.
        return process.PrivateMemorySize64;
    }

    private static double MeasureStartUp()
    {
        string program = Path.Combine(AppContext.BaseDirectory, "Climbrace.Desktop.dll");
        var start = new ProcessStartInfo("dotnet", [program, "--verbose", "--seconds", "1", "--account", "bench"])
        {
            RedirectStandardOutput = true,
        };
        // With neither display variable set, SDL gets its offscreen driver, so that the game can
        // start without a display.
        if (Environment.GetEnvironmentVariable("DISPLAY") is null
            && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null)
            start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        // The clock starts before the process does, so the result includes loading the runtime.
        long startTime = Stopwatch.GetTimestamp();
        using var game = Process.Start(start)!;
        string? line;
        // ReadLine blocks until a whole line arrives, and null means that the output has closed.
        // Other verbose lines are skipped, so this text must match the game's output exactly.
        while ((line = game.StandardOutput.ReadLine()) != "the first frame is shown")
            if (line is null)
                throw new InvalidOperationException("the game exited before its first frame");
        double milliseconds = Stopwatch.GetElapsedTime(startTime).TotalMilliseconds;
        // Reading to the end keeps the game from blocking on a full pipe, and delays the next
        // start until this one has closed its output. The time has already been taken.
        game.StandardOutput.ReadToEnd();
        return milliseconds;
    }
}
