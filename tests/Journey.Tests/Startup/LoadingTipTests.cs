/*
 * Checks the tip that covers the screen while a scene loads: the order of its texts, the input it
 * blocks and the banner that comes back after it. Each test runs in a world of its own, starts a
 * load and looks at the scene objects while the tip is still up.
 */
using System.Text.Json;
using Climbrace.Game.App;
using Climbrace.Game.Battle;

namespace Climbrace.Journey.Tests.Startup;

public class LoadingTipTests
{
    [Fact]
    public void TipsComeInTurnAndStartOverAfterTheLast()
    {
        using var world = TestWorld.Start();
        world.Client.StartBlank();
        var texts = LocalizingTable.get;
        // Takes the numbered tips up to the first gap, so a text after a missing number does not
        // count.
        string[] tips =
            [.. Enumerable.Range(1, 99).Select(i => $"Loading_Tip_{i}").TakeWhile(texts.HasText).Select(texts.GetLocalizingText)];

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
        client.StartLoading();
        // From here on the stage is ready beneath the tip, so its buttons exist and could react.
        driver.WaitUntil(() => Scenes.FindOfType<Stage>() is { aControlPlayer: not null });
        var buttons = Scenes.FindOfType<StageUi_UGUI>()!.Object.AllInChildren<Button>();
        Assert.NotEmpty(buttons);

        foreach (var button in buttons)
            client.Host.Tap(button);
        driver.PressBack();

        Assert.Equal("GameTip", Scenes.ActiveName);
        Assert.Null(Scenes.FindOfType<CommonPopup>());
    }

    [Fact]
    public void TheServersBannerReturnsInASceneThatLoadsBeneathATip()
    {
        using var world = TestWorld.StartInLobby();
        using var texts = JsonDocument.Parse("""{"2": "Double gold today"}""");
        InlineNotice.AddInlineNotice(texts.RootElement, pMinutes: 5);

        GameManager.main.LoadLobby();
        world.Step();
        // The banner goes with the old scene, so the one found later was shown anew in the lobby.
        Assert.Null(Scenes.FindOfType<InlineNotice>());
        world.RunUntil(() => world.Client.IsInLobby);

        world.Client.Driver.WaitFor("Double gold today");
    }
}
