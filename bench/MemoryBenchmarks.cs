using System.Globalization;
using Climbrace.Desktop;
using Climbrace.Game.Economy;
using Climbrace.Host;
using Climbrace.Kit;
using SkiaSharp;

namespace Climbrace.Bench;

/// <summary>The memory of a client that has shown every menu, opened a box and raced.</summary>
internal static class MemoryBenchmarks
{
    public const string Command = "memory";

    private const int FirstRaces = 3; // these still load many new courses and characters
    private const int FirstStage = 2; // the stage before it is only for the training
    private const int LastStage = 8;

    private static readonly string[] Menus = ["CharacterInfo", "Accessory", "Shop", "Ranking", "Matching"];

    private static readonly Lazy<double[]> Results =
        new(() => WindowProcess.Run(Command, ("DOTNET_gcConcurrent", "0")));

    /// <summary>
    /// Anonymous resident memory in MB. It includes the backend's core, which runs in the same process on a stepped clock.
    /// </summary>
    public static double ClientMegabytes() => Results.Value[0];

    /// <summary>
    /// Growth in MB per race once every stage has been seen. Unlike <c>soak_growth_kb</c>, it includes native memory.
    /// </summary>
    public static double GrowthPerRace() => Results.Value[1];

    /// <summary>Anonymous resident memory in MB after races on every stage.</summary>
    public static double AllStagesMegabytes() => Results.Value[2];

    /// <summary>Entry point of the child process. Its log shows the memory after each step.</summary>
    public static int Play()
    {
        using var world = TestWorld.Start();
        using var window = new GameWindow("Climbrace", (WindowProcess.Width, WindowProcess.Height));
        var client = world.Client;
        Scenes.Keep(Scenes.Place(new SceneObject("Drawing").With(new FrameDrawer { Window = window })).Object);
        client.EnterLobby(account => account.WithStagesUpTo(LastStage).WithGold(200_000));
        Report("lobby");

        foreach (string menu in Menus)
        {
            client.Driver.Tap($"BottomSection/{menu}");
            client.Driver.Wait(1);
        }
        Report("menus");
        OpenBox(world);
        Report("box");
        for (int race = 0; race < FirstRaces; race++)
            client.PlayBotMatch(wins: true);
        double first = Report("first races");
        double afterOneRound = RaceOnEveryStage(client);
        double afterTwoRounds = RaceOnEveryStage(client);
        double growthPerRace = (afterTwoRounds - afterOneRound) / (LastStage - FirstStage + 1);
        return WindowProcess.PrintResults(first, growthPerRace, afterTwoRounds);
    }

    /// <summary>Gives up each race after its start, which has loaded the stage. Returns the memory in MB.</summary>
    private static double RaceOnEveryStage(TestClient client)
    {
        for (int stage = FirstStage; stage <= LastStage; stage++)
        {
            client.SelectStage(stage);
            client.PlayBotMatch(wins: false);
            Report($"stage {stage}");
        }
        Thread.Sleep(1100); // the renderer keeps unused resources for a second
        client.Driver.Wait(.1);
        return Report("all stages");
    }

    private static void OpenBox(TestWorld world)
    {
        var driver = world.Client.Driver;
        driver.Tap("LobbyButtons/TreasureBox");
        driver.Tap("Line0/Button");
        driver.Tap("PopupOpenTreasureBox/Start");
        driver.WaitFor("Line0/Timer");
        world.Skip(TimeSpan.FromDays(1));
        driver.Wait(1);
        driver.Tap("Line0/Button");

        var opening = Scenes.FindOfType<BoxRewardOpenMgr>()!;
        driver.WaitUntil(() => opening.vTreasureBoxAnim is not null);
        while (opening.vTreasureBoxAnim is not null)
        {
            if (opening.aCanClick)
                driver.Tap("BoxOpening/Next");
            driver.Wait(.1);
        }
        driver.PressBack();
        driver.Wait(1);
    }

    /// <summary>Logs the anonymous resident memory and returns it in MB.</summary>
    private static double Report(string step)
    {
        string line = File.ReadLines("/proc/self/status").First(line => line.StartsWith("RssAnon:"));
        double kilobytes = double.Parse(
            line.Split(' ', StringSplitOptions.RemoveEmptyEntries)[1], CultureInfo.InvariantCulture);
        Console.WriteLine($"{step}: {kilobytes / 1024:0} MB");
        return kilobytes / 1024;
    }

    /// <summary>
    /// Draws while the driver steps the world. Only some frames fill pixels, but all load the textures that they show.
    /// </summary>
    private sealed class FrameDrawer : Component
    {
        private const int FilledInterval = 30;

        public required GameWindow Window { get; init; }

        protected override void OnLateUpdate()
        {
            Window.Canvas.Save();
            if (HostTime.Frame % FilledInterval != 0)
                Window.Canvas.ClipRect(default(SKRect));
            Window.Draw(Window.Canvas);
            Window.Canvas.Restore();
            Window.Present();
        }
    }
}
