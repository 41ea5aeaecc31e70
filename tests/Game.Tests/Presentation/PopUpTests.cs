/*
 * Tests the popup stack: which popup the back key closes, what happens when a callback opens
 * another popup, and who gets the key when no popup is open. Popups made by Open join the stack
 * when placed in the scene, and PopUpManager.main exposes its count and top item. EmptyScreen.Show
 * must come first, since it places that manager and the canvas layer. The last two tests cover
 * frame measures and the store link.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Tests.Presentation;

public class PopUpTests
{
    private sealed class Executor(GameAlarm.ALARM_TYPE type) : IGameAlarmExecutor
    {
        public readonly List<IGameAlarmData> Received = [];

        public GameAlarm.ALARM_TYPE aAlarmType => type;
        public bool aEnabled => true;
        public bool aCanExecute => true;
        public void ExecuteAlarm(IGameAlarmData data) => Received.Add(data);
        /// <summary>
        /// Registers with the alarm of the current EmptyScreen, so it can only be called after
        /// Show.
        /// </summary>
        public void RegistAlarm() => EmptyScreen.Alarm.RegistExecutor(this);
    }

    /// <summary>
    /// Places the popup without a parent on purpose: a test below checks that it gets moved to the
    /// canvas layer.
    /// </summary>
    private static PopUpManagerObject Open(string name, Action<UIPopupState>? cancelled = null) =>
        Scenes.Place(Ui.Group(name).With(new PopUpManagerObject { vCancelAction = cancelled }));

    [Fact]
    public void ReleasingTheBackKeyClosesTheTopmostPopup()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        var answers = new List<string>();
        var popups = Ui.Repeat(3, i => Open($"{i}", state => answers.Add($"{i} {state}")));
        Assert.Equal([0, -15, -30], popups.Select(popup => popup.Transform.LocalPosition.Z));
        Assert.All(popups, popup => Assert.Equal(EmptyScreen.Layer, popup.Transform.Parent));

        // Holding the key for a second closes nothing; only its release does, and it closes a
        // single popup.
        host.KeyDown(Key.Escape);
        host.Run(1);
        Assert.Equal(3, PopUpManager.main!.aStackCount);
        host.KeyUp(Key.Escape);
        host.Run(1);
        Assert.Equal(2, PopUpManager.main.aStackCount);

        // The bottom popup ignores the back key, so the first press closes popup 1 and the second
        // one does nothing.
        popups[0].vIgnoreBackBtn = true;
        host.Press(Key.Escape);
        host.Press(Key.Escape);
        Assert.Equal(popups[0], PopUpManager.main.PeekItem());
        Assert.Equal(["2 CANCEL", "1 CANCEL"], answers);
        Assert.Empty(host.Lines.Problems());
    }

    [Fact]
    public void APopupThatOpensTheNextOneLeavesItOnTop()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        int cancels = 0;
        PopUpManagerObject? second = null;
        // The callback opens the second popup while the first is closing. The repeated close
        // requests must neither run the callback again nor hit the new popup.
        var first = Open("first", _ =>
        {
            cancels++;
            second = Open("second");
        });

        // All in one frame, as with a fast double tap.
        first.OnClickDestroy();
        first.OnClickDestroy();
        first.TryClosePopUp();
        host.Step();
        Assert.Equal(1, cancels);
        Assert.Equal((1, second), (PopUpManager.main!.aStackCount, PopUpManager.main.PeekItem()));

        host.Press(Key.Escape);
        Assert.Equal((0, true), (PopUpManager.main.aStackCount, second!.IsDestroyed));
    }

    [Fact]
    public void AHiddenPopupComesBackOnTop()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        var first = Open("first");
        var second = Open("second");
        second.ClosePopUp();
        first.ClosePopUp();
        // Chained assignments run from right to left, so the first popup is activated before the
        // second, which therefore ends up on top.
        second.Object.Active = first.Object.Active = true;

        Assert.Equal((2, second), (PopUpManager.main!.aStackCount, PopUpManager.main.PeekItem()));
    }

    [Fact]
    public void WithoutPopupsTheBackKeyBelongsToTheScreen()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        var lobby = new Executor(GameAlarm.ALARM_TYPE.Lobby_Popup_Flow);
        lobby.RegistAlarm();
        int quits = 0;
        void Quit() => quits++;

        // A quit handler takes the key before the lobby does. Once it is removed, the same key
        // reaches the lobby as an alarm, which needs another frame to be delivered.
        PopUpManager.main!.aOnQuitDelegate += Quit;
        host.Press(Key.Escape);
        PopUpManager.main.aOnQuitDelegate -= Quit;
        Assert.Equal((1, 0), (quits, lobby.Received.Count));

        host.Press(Key.Escape);
        host.Step();
        Assert.Equal(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_ESCAPE,
            Assert.IsType<LobbyPopupFlowAlarm>(Assert.Single(lobby.Received)).aFlowType);

        Open("popup");
        // While a tutorial is showing, the back key is ignored altogether: the popup stays, and
        // neither the quit handler nor the lobby hears of it.
        GameManager.main.vTutorialMgr.CreateTutorialPrefab("v2_SkillInfo", pIsMatch: false);
        host.Press(Key.Escape);
        Assert.Equal((1, 1, 1), (quits, lobby.Received.Count, PopUpManager.main.aStackCount));
    }

    [Fact]
    public void ClearingTheStackAsksEachPopupOnce()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        var answers = new List<string>();
        var stubborn = Open("stubborn", _ => answers.Add("stubborn"));
        stubborn.vIgnoreBackBtn = true;
        Open("lower", _ => answers.Add("lower"));
        // Each "upper" opens a successor when cancelled, so clearing until the stack is empty
        // would never end. The clear must only ask the popups present at its start, leaving the
        // new "upper" as the one item on the stack. The stubborn popup is neither asked nor
        // destroyed, but it does leave the stack.
        AskAgainAndAgain();
        void AskAgainAndAgain() => Open("upper", _ =>
        {
            answers.Add("upper");
            AskAgainAndAgain();
        });

        PopUpManager.main!.ClearItem();
        host.Step();

        Assert.Equal(["upper", "lower"], answers);
        Assert.Equal((1, "upper"),
            (PopUpManager.main.aStackCount, ((PopUpManagerObject)PopUpManager.main.PeekItem()!).Object.Name));
        Assert.False(stubborn.IsDestroyed);
    }

    /// <summary>
    /// In the three fixed sizes the title sits 40.5 below the top edge: 545 / 2 - 40.5 = 232, 685 /
    /// 2 - 40.5 = 302 and 1005 / 2 - 40.5 = 462. CUSTOM keeps the frame's own 100 and moves
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData(PopUpManagerObject.POPUP_SIZE_TYPE.CUSTOM, 100, 0, 0)]
    [InlineData(PopUpManagerObject.POPUP_SIZE_TYPE.SMALL, 545, 232, 281)]
    [InlineData(PopUpManagerObject.POPUP_SIZE_TYPE.MEDIUM, 685, 302, 281)]
    [InlineData(PopUpManagerObject.POPUP_SIZE_TYPE.BIG, 1005, 462, 281)]
    public void AFrameTakesTheMeasuresOfItsSize(
        PopUpManagerObject.POPUP_SIZE_TYPE size, float height, float titleY, float closeX)
    {
        using var host = TestHost.Start();
        var popup = new PopUpManagerObject
        {
            vPopupSizeType = size,
            vOuterBG = Ui.Icon("Frame").Sized(100, 100),
            vTitleBG = Ui.Icon("Title"),
            vCloseBtn = Ui.Icon("Close"),
            vActiveCloseBtn = size == PopUpManagerObject.POPUP_SIZE_TYPE.CUSTOM,
        };
        Scenes.Place(Ui.Group("Popup", popup.vOuterBG, popup.vTitleBG, popup.vCloseBtn).With(popup));

        Assert.Equal((height, titleY), (popup.vOuterBG.Size.Y, popup.vTitleBG.Rect.AnchoredPosition.Y));
        // Only the CUSTOM case asks for a close button, so a closeX of 0 also stands for "button
        // visible" here.
        Assert.Equal((closeX, closeX == 0), (popup.vCloseBtn.Rect.AnchoredPosition.X, popup.vCloseBtn.Object.Active));
    }

    [Fact]
    public void RatingTheGameOpensItsStorePage()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        var popup = Scenes.Place(
            Ui.Group("Rate").With(new EvalPopup { vAOSStoreURL = "https://store.example/climbrace" }));
        // The host records the request to open the page in ProcessCalls, where the test can read
        // it. The popup is gone one frame later.
        popup.OnClickGoToAppStore();
        host.Step();
        Assert.Equal(["open https://store.example/climbrace"], host.ProcessCalls);
        Assert.True(popup.IsDestroyed);
    }
}
