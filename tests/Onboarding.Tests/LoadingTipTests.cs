/*
 * Checks the tip that covers the screen while the lobby loads: the order of its texts, its hold on
 * input, and what becomes of the server's banner beneath it. Each test begins the change with
 * LoadLobby and steps the world by hand, so that it can look or act while the tip is still up. The
 * banner tests then wait for IsInLobby before they look for the text.
 */
using System.Text.Json;
using Climbrace.Game.App;

namespace Climbrace.Onboarding.Tests;

public class LoadingTipTests
{
    [Fact]
    public void TipsComeInTurnAndStartOverAfterTheLast()
    {
        using var world = TestWorld.Start();
        world.Client.StartBlank();
        var texts = LocalizingTable.get;
        // Counts up from 1 and stops at the first key without a text, so a gap in the numbers
        // would end the list.
        var keys = Enumerable.Range(1, 99).Select(i => $"Loading_Tip_{i}").TakeWhile(texts.HasText);
        string[] tips = [.. keys.Select(texts.GetLocalizingText)];

        // Loads once more than there are tips: three tips would be expected as 1, 2, 3, 1.
        foreach (string tip in tips.Append(tips[0]))
        {
            GameManager.main.LoadLobby();
            world.Step();
            Assert.Equal(tip, Scenes.FindOfType<AsyncLoadingTip>()!.vTipText.Value);
        }
    }

    [Fact]
    public void TheSceneBeneathATipTakesNoInput()
    {
        using var world = TestWorld.Start();
        var (client, driver) = (world.Client, world.Client.Driver);
        client.StartBlank();
        GameManager.main.LoadLobby();
        driver.Wait(1);
        int inputs = 0;
        var button = Ui.MainButton("GiveUp", "Ui_Close", () => inputs++);
        Scenes.Place(Ui.Canvas("Hud", button));
        PopUpManager.main!.aOnQuitDelegate += () => inputs++;

        TapAndPressBack();
        Assert.Equal(0, inputs);

        Scenes.FindOfType<AsyncLoadingTip>()!.UnloadLoadingTip(null);
        driver.Wait(1);
        TapAndPressBack();
        // One from the button and one from the back press, which share the counter.
        Assert.Equal(2, inputs);

        void TapAndPressBack()
        {
            client.Host.Tap(button);
            driver.PressBack();
        }
    }

    [Fact]
    public void TheServersBannerReturnsInASceneThatLoadsBeneathATip()
    {
        using var world = TestWorld.StartInLobby();
        using var texts = JsonDocument.Parse("""{"2": "Double gold today"}""");
        InlineNotice.AddInlineNotice(texts.RootElement, pMinutes: 5);

        GameManager.main.LoadLobby();
        world.Step();
        // Shows that the old banner did not simply stay, so the one found later was put up again.
        Assert.Null(Scenes.FindOfType<InlineNotice>());
        world.RunUntil(() => world.Client.IsInLobby);

        world.Client.Driver.WaitFor("Double gold today");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABannerThatArrivesDuringATipIsShownAfterIt(bool isSceneLoaded)
    {
        using var world = TestWorld.StartInLobby();
        using var texts = JsonDocument.Parse("""{"2": "Double gold today"}""");
        GameManager.main.LoadLobby();
        world.Step();
        if (isSceneLoaded)
            world.RunUntil(() => Scenes.Find(Theme.PopupLayer) is not null);
        // Secures the premise: without a tip at this moment, the banner would not arrive during
        // one.
        Assert.NotNull(Scenes.FindOfType<AsyncLoadingTip>());
        InlineNotice.AddInlineNotice(texts.RootElement, pMinutes: 5);
        world.RunUntil(() => world.Client.IsInLobby);

        world.Client.Driver.WaitFor("Double gold today");
    }
}
