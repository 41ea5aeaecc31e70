/*
 * Leads one match through the states of its HUD, from racing to the verdict, and runs the screen
 * check in each of them and in each language. The states build on one another, so their order
 * matters, and what a state opens is closed again before the next. Problems are collected with the
 * name of their state and reported together at the end. A second test checks that the combo gauge
 * fades when it covers the local player.
 */
using System.Text.Json;
using Climbrace.Game.Tests.Match;
using Climbrace.Rules.Sim;
using Climbrace.Kit.Screens;

namespace Climbrace.Game.Tests.Battle;

public class HudScreenTests
{
    [Theory]
    [InlineData(TestClient.StandardHeight)]
    [InlineData(TestClient.TallHeight)]
    public void EveryStateOfTheHudPassesTheScreenCheckInAllLanguages(int height)
    {
        using var match = OnlineMatch.Start();
        var ui = match.Stage.vUi;
        // The size changes once the match is on screen, so the HUD has to adapt to it.
        Screen.Resize(TestClient.ScreenWidth, height);
        using var notice = JsonDocument.Parse("""{"2": "Double gold today"}""");
        InlineNotice.AddInlineNotice(notice.RootElement, pMinutes: 5);
        HashSet<string> issues = [];
        Check("racing");

        match.Host.Tap(ui.vEmoticonMgr.Object.FindDescendant("Open")!);
        Check("emoticons");
        // The second tap closes the list again, or it would be part of the states that follow.
        match.Host.Tap(ui.vEmoticonMgr.Object.FindDescendant("Open")!);

        ui.ShowGameOverOther(null, OnlineMatch.Opponent, "Bot Pebble 60", 1520, pTutorial: false);
        Check("opponent out");
        match.Host.Run(2);

        match.Host.Press(Key.Escape);
        Check("give up");
        match.Host.Press(Key.Escape);

        match.Protocol.aControlVuzaPlayer!.SetGameOverState(VuzaPlayer.GameOverState.Falling);
        Check("fall");
        match.Host.RunUntil(() => ui.vNowObserverMsg.Active);
        Check("watching");

        // Moves the clock by the whole time limit, which ends the match without playing it out.
        match.Host.Utc += TimeSpan.FromMilliseconds(GameConfig.get.aTimeAttackModeTimeLimit);
        match.Host.RunUntil(() => ui.vPVPOverPopUp.vHeight.Object.ActiveInHierarchy);
        Check("verdict");
        Assert.True(issues.Count == 0, string.Join('\n', issues));

        void Check(string state)
        {
            // Gives panels that have just been opened time to finish moving.
            match.Host.Run(.6);
            issues.UnionWith(ScreenCheck.Run().Select(issue => $"{state}: {issue}"));
            // The preview is disposed of at the end of each check, before the match goes on to its
            // next state.
            using var preview = new LanguagePreview();
            foreach (var language in Enum.GetValues<LocalizingLanguage>())
            {
                preview.SwitchTo(language);
                issues.UnionWith(ScreenCheck.RunOnTexts(preview.IsUpToDate).Select(issue => $"{state}: {issue}"));
            }
        }
    }

    [Fact]
    public void TheGaugeTurnsTranslucentWhileItCoversTheLocalPlayer()
    {
        using var match = OnlineMatch.Start();
        var stage = match.Stage;
        var gauge = stage.aControlPlayer!.aHud.vGaugeRoot.Object.Get<CanvasGroup>()!;
        match.Host.Run(.5);
        Assert.Equal(1, gauge.Alpha);

        // Raising the camera by one unit lowers the player in the picture, to where the gauge is.
        stage.vView.aCameraTransform.Position += new Vector3(0, 1, 0); // as after a fall
        match.Host.Run(.5);
        Assert.InRange(gauge.Alpha, .2f, .6f);
    }
}
