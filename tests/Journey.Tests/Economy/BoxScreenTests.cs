/*
 * Plays the treasure box screen from starting a box to receiving its reward, and compares the
 * client's balances and times with the server's. OpenScreen comes first, because BoxScreen and
 * States look up the open screen; StartBox then sets one line cooling and waits for its timer.
 * Tests pass the time with World.Skip and queue faults on Client.Wire before the tap that sends
 * the request. FinishOpening ends the reward sequence that follows an opened box.
 */
using System.Text.Json.Nodes;
using Climbrace.Backend.Accounts;
using Climbrace.Backend.Storage;
using Climbrace.Game.Economy;
using Climbrace.Game.Services;
using Climbrace.Game.Tutorial;
using static Climbrace.Game.Economy.BoxRewardButton;
using static Climbrace.Game.Economy.BoxRewardButton.BOX_BUTTON_STATE;

namespace Climbrace.Journey.Tests.Economy;

/// <summary>Starting, skipping and receiving treasure boxes. The first two lines begin with a 3-hour box.</summary>
public sealed class BoxScreenTests : RewardTest
{
    private const string Skip = "getimmediatelyboxreward";

    /// <summary>
    /// Looked up at each access, since a restart of the game or a new visit to the lobby brings a
    /// new screen.
    /// </summary>
    private static BoxRewardPopup BoxScreen => Scenes.FindOfType<BoxRewardPopup>()!;
    private static BOX_BUTTON_STATE[] States => Array.ConvertAll(BoxScreen.arrButtons, button => button.vButtonState);

    [Fact]
    public void AStartedBoxFinishesWhileTheGameIsClosedAndItsLineMovesOn()
    {
        // At index 7 the line shows boxIdx0, and after one opening boxIdx6, so these two labels
        // tell whether the line has moved on.
        OpenScreen(account => account.Boxes.Get(0).Index = 7);
        Assert.Equal([WAIT, WAIT, WAIT], States);
        Assert.True(Driver.IsVisible("Line:0, boxIdx0"));
        StartBox(line: 0);
        Assert.Equal([OPENING, LOCK, LOCK], States);

        ComeBackAfter(TimeSpan.FromHours(3));
        Client.DismissLobbyPopups();
        Driver.Tap("LobbyButtons/TreasureBox");
        // A finished box keeps the other lines locked until its reward is received; only then do
        // the three return to WAIT.
        Assert.Equal([COMPLETE, LOCK, LOCK], States);
        int gold = User.aGold;
        // The second tap must not ask for the reward again, hence the single getboxreward call
        // expected below.
        Driver.DoubleTap("Line0/Button");
        FinishOpening();
        Driver.WaitFor("Line:0, boxIdx6");

        Assert.Equal([WAIT, WAIT, WAIT], States);
        Assert.False(Driver.IsVisible("Line:0, boxIdx0"));
        Assert.InRange(User.aGold - gold, 150, 300);
        Assert.Equal(1, Client.Wire.Count("getboxreward"));
        AssertBalancesMatchServer();
    }

    [Fact]
    public void AQuestThatTheBoxCompletesIsAnnouncedAfterTheOpening()
    {
        // Four openings are counted in advance, so that this box is the one that completes the
        // quest.
        OpenScreen(account => account.Quests.Count(VuzaQuestSpec.QuestType.OPEN_BOX_REWARD, amount: 4));
        StartBox(line: 0);
        World.Skip(TimeSpan.FromHours(3));

        Driver.Tap("Line0/Button");
        // The sequence is left unfinished for three seconds to give an early notice the time to
        // appear.
        Driver.Wait(3);
        Assert.Null(Scenes.Find("QuestNotice/Card"));
        FinishOpening();

        Driver.WaitFor("Treasure Hunter I");
    }

    [Theory]
    [InlineData("double tap")]
    [InlineData("lost reply")]
    [InlineData("back key")]
    public void SkippingIsPaidOnceAndPaysOnce(string mishap)
    {
        OpenScreen();
        StartBox(line: 0);
        // Of the box's 180 minutes, 25 remain, for which the popup asks 3 diamonds. Exactly these
        // 3 may be missing at the end, whatever the mishap.
        World.Skip(TimeSpan.FromMinutes(155));
        int diamonds = User.aCash;
        AskToSkip();
        Assert.Equal("3", $"{Scenes.FindOfType<CostPopup>()!.vCost.Value}");

        // The fault is queued before the tap that sends the request. A delay of one second keeps
        // the request pending while the second tap or the back key arrives; a lost reply leaves
        // the client without an answer to a request that may already have been paid.
        Client.Wire.Next(Skip, mishap == "lost reply" ? Fault.LoseReply : Fault.Delay(1));
        if (mishap == "double tap")
            Driver.DoubleTap("Popup_Cost/Ok");
        else
            Driver.Tap("Popup_Cost/Ok");
        if (mishap == "back key")
        {
            Driver.PressBack();
            Driver.PressBack();
        }
        Client.Settle();
        Driver.PressBack();
        FinishOpening();

        Assert.Equal(diamonds - 3, User.aCash);
        // A reward that was paid out twice would leave two accessories here.
        Assert.Single(User.aAccDic);
        AssertBalancesMatchServer();
        // After the back key the Close button is not tapped, yet the lobby has to respond, so the
        // key presses must have closed the screen already.
        if (mishap != "back key")
            Driver.Tap("Popup_BoxReward/Close");
        AssertLobbyResponds();
    }

    [Theory]
    [InlineData(0, "Skip")]
    [InlineData(1, "OneMore")]
    public void TooFewDiamondsSendNothing(int line, string button)
    {
        // Paying all but 17 leaves exactly 17 diamonds, too few for skipping a box that has just
        // started and for the 30 that a second box costs.
        OpenScreen(account => account.Wallet.Pay(Currency.Diamonds, account.Wallet.Diamonds - 17, Reason.Box));
        StartBox(line: 0);
        // Starting the box has sent a request of its own, which must not count below.
        Client.Wire.ClearCalls();

        Driver.Tap($"Line{line}/Button");
        Driver.Tap($"PopupOpenTreasureBox/{button}");
        Driver.Tap("Popup_Cost/Ok");

        Driver.WaitFor("Diamond_NotEnough");
        Assert.Empty(Client.Wire.Calls);
    }

    [Fact]
    public void ABoxThatFinishesDuringTheConfirmationCostsNothing()
    {
        OpenScreen();
        StartBox(line: 0);
        AskToSkip();

        // The box finishes while the popup still shows a price. Confirming must then open it as a
        // finished box, without sending the request to skip.
        World.Skip(TimeSpan.FromHours(3));
        Driver.Tap("Popup_Cost/Ok");
        FinishOpening();

        Assert.Equal(0, Client.Wire.Count(Skip));
        AssertBalancesMatchServer();
    }

    [Fact]
    public void ASecondBoxStartsForDiamondsAndAThirdWaitsUntilNoneIsCooling()
    {
        OpenScreen();
        StartBox(line: 0);
        int diamonds = User.aCash;

        Driver.Tap("Line1/Button");
        Driver.Tap("PopupOpenTreasureBox/OneMore");
        Driver.WaitFor("Ui_Box_OneMore");
        Driver.Tap("Popup_Cost/Ok");
        Driver.WaitFor("Line1/Timer");
        Assert.Equal([OPENING, OPENING, LOCK], States);
        Assert.Equal(diamonds - 30, User.aCash);
        AssertBalancesMatchServer();

        Driver.Tap("Line2/Button");
        Driver.WaitFor("Ui_Box_Other");
        World.Skip(TimeSpan.FromHours(3));
        // The message changes once neither box is cooling, although the third line itself stays
        // locked while two finished boxes wait to be opened.
        Driver.WaitFor("Ui_Box_CanOpen");
        Assert.Equal([COMPLETE, COMPLETE, LOCK], States);
    }

    /// <summary>
    /// A video takes one hour off the wait. Right after the start, 3 hours become just under 2,
    /// shown as 01:59; after 150 minutes only 30 remain, so the box is finished at once.
    /// </summary>
    [Theory]
    [InlineData(0, OPENING)]
    [InlineData(150, COMPLETE)]
    public void AVideoShortensTheWaitOnce(int minutesWaited, BOX_BUTTON_STATE state)
    {
        OpenScreen();
        StartBox(line: 0);
        World.Skip(TimeSpan.FromMinutes(minutesWaited));
        Driver.Tap("Line0/VideoHint");
        Scenes.FindOfType<AdNetworkSimulator>()!.aVideoSeconds = 1;

        Driver.Tap("WatchVideo");
        Driver.WaitUntil(() => Scenes.Find("Saved") is not null, timeoutSeconds: 15);
        Driver.PressBack();
        Driver.Wait(2.5);

        Assert.Equal(state, States[0]);
        // The client's end time must follow the server's, with a millisecond allowed for rounding.
        Assert.Equal(Client.ReadAccount(account => account.Boxes.Get(0).ReadyAt), User.GetBoxRewardById(0)!.vCooltime,
            TimeSpan.FromMilliseconds(1));
        if (state == OPENING)
        {
            Assert.StartsWith("01:59:", Driver.TextOf("Remaining/Time"));
            // The button is disabled while the box is still cooling, so a second video cannot
            // shorten the same wait.
            Assert.False(Scenes.FindOfType<PopupOpenTreasureBox>()!.vWatchAdBtn.Enabled);
            Driver.Tap("PopupOpenTreasureBox/Close");
        }
        Driver.Tap("Popup_BoxReward/Close");
        AssertLobbyResponds();
    }

    [Fact]
    public void AMissingOrAbortedVideoShortensNothing()
    {
        OpenScreen();
        StartBox(line: 0);
        Driver.Tap("Line0/Button");
        Driver.Tap("WatchVideo");
        Driver.WaitFor("SimulatedVideo", timeoutSeconds: 15);
        Driver.PressBack();
        // The first video was aborted with the back key. For the second attempt no video is ready
        // and the simulator's events are dropped, so the client has to give up by itself within
        // the timeout. The request count below covers both attempts.
        Scenes.FindOfType<AdNetworkSimulator>()!.aEventFilter = _ => null;
        Client.Manager.vFyber.aRewardedVideoState = GameFyber.RewardedVideoState.IsNotReady;

        Driver.Tap("WatchVideo");

        Driver.WaitFor("Popup_NoReward_Ads", timeoutSeconds: 11);
        Assert.Equal(0, Client.Wire.Count("reqTreasureBoxWatchAd"));
    }

    [Fact]
    public void TheTutorialsBoxCountsDownLocallyAndOpensThroughTheSequence()
    {
        OpenScreen();
        // An empty list means that no tutorial has been cleared, and Init makes the open screen
        // take this up. A tap on the third line then opens no popup.
        User.OnRecvTutorialList(new() { ["tutorial_list"] = new JsonArray() });
        BoxScreen.Init();
        Driver.Tap("Line2/Button");
        Assert.Null(Scenes.FindOfType<PopupOpenTreasureBox>());

        BoxScreen.arrButtons[2].InitTutorialProgress();
        Assert.Equal("1", Driver.TextOf("Line2/Price"));
        Driver.WaitUntil(() => States[2] == COMPLETE, timeoutSeconds: 3.1);

        bool hasContinued = false;
        // The prepared reply carries 200 gold. The callback given to SendTutorialPacket has to
        // wait until the sequence showing this gold is finished, or the tutorial would continue
        // underneath it.
        Client.Wire.Next("tutorialclear", Fault.Body(
            """{"errcode":0,"tutorial_clear_id":50,"clear_status":1,"tutorial_box_reward":{"reward_gold":200}}"""));
        User.SendTutorialPacket(TUTORIAL_ID.TREASURE_BOX_OPEN, pSelectCharNumber: 0, () => hasContinued = true);
        Driver.WaitFor("200");
        Assert.False(hasContinued);
        FinishOpening();
        Assert.True(hasContinued);
    }

    private void OpenScreen(Action<Account>? prepare = null)
    {
        Client.Grant(diamonds: 30);
        Client.EnterLobby(prepare);
        Driver.Tap("LobbyButtons/TreasureBox");
        Driver.Wait(1.5);
    }

    private void StartBox(int line)
    {
        Driver.Tap($"Line{line}/Button");
        Driver.Tap("PopupOpenTreasureBox/Start");
        Driver.WaitFor($"Line{line}/Timer");
    }

    /// <summary>
    /// Stops at the confirmation, so a test can change the time or queue a fault before it taps Ok.
    /// </summary>
    private void AskToSkip()
    {
        Driver.Tap("Line0/Button");
        Driver.Tap("PopupOpenTreasureBox/Skip");
        Driver.WaitFor("Popup_Cost");
    }
}
