using Climbrace.Host;
using Climbrace.Kit;
using SkiaSharp;

namespace Climbrace.Bench;

/// <summary>Benchmarks of the screens on which gold and diamonds are spent.</summary>
internal static class EconomyBenchmarks
{
    private const int WarmUpFrames = 120;
    private const int Frames = 120;
    private const int FrameMilliseconds = 16;

    /// <summary>Each entry leads from the lobby's main menu to a screen, with its timers running.</summary>
    private static readonly Action<TestClient>[] Screens = [OpenShop, OpenDrawPage, OpenBoxScreen];

    /// <summary>Median managed bytes of an idle frame, including rendering, on the screen that allocates most.</summary>
    public static double FrameBytes() => Screens.Max(IdleFrameBytes);

    private static void OpenShop(TestClient client)
    {
        client.Driver.Tap("BottomSection/Shop");
        client.Driver.Tap("Featured/Tile1"); // taking the free gold starts its countdown
        client.Driver.Tap("Popup_PurchaseGoldDia/Buy");
        client.Driver.WaitFor("Featured/Tile1/Cooldown");
    }

    private static void OpenDrawPage(TestClient client)
    {
        client.Driver.Tap("BottomSection/Accessory");
        client.Driver.Tap("Tabs/Gacha");
    }

    private static void OpenBoxScreen(TestClient client)
    {
        client.Driver.Tap("LobbyButtons/TreasureBox");
        client.Driver.Tap("Line0/Button");
        client.Driver.Tap("PopupOpenTreasureBox/Start");
        client.Driver.Tap("Line0/Button"); // its popup runs a second timer above the screen's
        client.Driver.WaitFor("PopupOpenTreasureBox/Skip");
    }

    private static double IdleFrameBytes(Action<TestClient> open)
    {
        using var world = TestWorld.Start();
        // The draw page needs a fully upgraded character, and shows an offer to a player with few diamonds.
        world.Client.EnterLobby(account => account.WithMoreDiamonds(1000).Dress(AccessoryActions.Runner));
        open(world.Client);
        world.Run(seconds: 4); // reward effects end

        using var canvas = new SKNoDrawCanvas(Screen.Width, Screen.Height); // filling pixels is slow and native
        using var renderer = new FrameRenderer();
        // At the pace of a real game, so that the JIT can optimise in the background. Code that it has not optimised yet
        // boxes the numbers of the countdowns.
        for (int i = 0; i < WarmUpFrames; i++)
        {
            RunFrame();
            Thread.Sleep(FrameMilliseconds);
        }
        return Ui.Repeat(Frames, _ => Measure.Bytes(RunFrame)).Median();

        void RunFrame()
        {
            world.Client.Host.Step();
            renderer.Draw(canvas);
        }
    }
}
