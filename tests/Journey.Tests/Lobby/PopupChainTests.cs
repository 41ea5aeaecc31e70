/*
 * Checks the sequence of popups that runs when the lobby opens: its order, what interrupts it and
 * what stays blocked meanwhile. Most tests prepare a notice or a faulty reply first, because the
 * sequence begins on arrival, then use StartInLobby to meet the popups themselves and
 * DismissLobbyPopups to run the sequence to its end. The steps taken are read back from the
 * client's log by ExecutedSteps.
 */
using Climbrace.Game.Lobby;
using Climbrace.Rules.Protocol;

namespace Climbrace.Journey.Tests.Lobby;

/// <summary>The popups that the lobby shows on arrival.</summary>
public sealed class PopupChainTests : LobbyTest
{
    private Dictionary<string, string> Notices => World.Servers.Services.Settings.Notices.Lobby;

    [Theory]
    [InlineData("Popup_LobbyNotice/Ok")]
    [InlineData("Popup_LobbyNotice/Close")]
    [InlineData(null)]
    public void EveryWayOutOfTheNoticeRunsEachLaterStepOnce(string? button)
    {
        Notices["english"] = "Hello\nworld";
        Client.StartInLobby();
        Driver.WaitFor("Popup_LobbyNotice");
        // Gives the sequence time to run on wrongly. The notice must still be the last step
        // logged, since it holds the rest back until it is closed.
        Driver.Wait(2);
        Assert.Equal("E_LOBBY_NOTICE", ExecutedSteps()[^1]);

        TapOrPressBack(button);
        Client.DismissLobbyPopups();

        // The whole list is compared in order, so a missing, repeated or moved step fails. A step
        // added to the sequence has to be added here too.
        string[] steps =
        [
            "E_TUTORIAL_CHECK", "E_ACCOUNT_CHOICE", "E_LOBBY_NOTICE", "E_WAIT_PVP_RESULT", "E_ATTENDANCE_CHECK",
            "E_SLEEP_USER", "E_INSURANCE", "E_SPECIAL_OFFER", "E_DAILY_CHALLENGE", "E_STAGE_OPEN",
            "E_CHECK_FIRST_LOGIN_FACEBOOK", "E_END",
        ];
        Assert.Equal(steps, ExecutedSteps());
        AssertLobbyResponds();
    }

    /// <summary>
    /// The first line break ends the title but stays at the head of the message, and a carriage
    /// return before it is dropped: "Title\r\nFirst\nSecond" gives "Title" and "\nFirst\nSecond".
    /// Without a line break the message is empty.
    /// </summary>
    [Theory]
    [InlineData("Title\r\nFirst\nSecond", "Title", "\nFirst\nSecond")]
    [InlineData("Only a title", "Only a title", "")]
    [InlineData("\nOnly a body", "", "\nOnly a body")]
    public void TheFirstLineOfTheNoticeIsItsTitle(string notice, string title, string message)
    {
        Notices["english"] = notice;

        Client.StartInLobby();
        Driver.WaitFor("Popup_LobbyNotice");

        var popup = Scenes.FindOfType<LobbyNoticePopup>()!;
        Assert.Equal((title, message), ($"{popup.vTitle.Value}", $"{popup.vMessage.Value}"));
    }

    [Fact]
    public void TheWheelScrollsALongNotice()
    {
        Notices["english"] = string.Join('\n', Enumerable.Repeat("A line of news", 40));
        Client.StartInLobby();
        Driver.WaitFor("Popup_LobbyNotice");
        Driver.Wait(.5);

        // The pointer has to be over the list before the wheel turns. Position 0, expected below,
        // is the bottom end.
        Client.Host.PointerMove(360, 640);
        Client.Host.Scroll(-20);
        Driver.Wait(1);

        Assert.Equal(0, Scenes.Find("Popup_LobbyNotice")!.InChildren<ScrollView>()!.VerticalPosition, tolerance: .01);
    }

    [Fact]
    public void AFailedNoticeRequestIsSkippedAndNotRepeatedOnTheNextVisit()
    {
        Notices["english"] = "Hello";
        // Only the next request is refused. A repeat on the second visit would succeed and show
        // "Hello", so the assertions would catch it.
        Client.Wire.Next("lobbynotice", Fault.Refuse((int)ERRCODE.CANNOT_FIND_ACC));
        Client.EnterLobby();

        ReturnToLobby();

        Assert.Equal(1, Client.Wire.Count("lobbynotice"));
        Assert.DoesNotContain("Popup_LobbyNotice", Client.Host.Built);
        AssertLobbyResponds();
    }

    /// <summary>The daily quests appear only after the servers have answered.</summary>
    [Fact]
    public void TheWelcomeWaitsForALatePopup()
    {
        const string welcome = "SystemNotice/Notice";
        Client.Wire.Next("lobbynotice", Fault.Delay(1));
        Client.StartInLobby();
        // Waits for whichever comes first, so a welcome shown before the delayed popups is caught
        // instead of missed.
        Driver.WaitUntil(() => Driver.IsVisible("Quest_Popup") || Driver.IsVisible(welcome));
        Assert.False(Driver.IsVisible(welcome));

        Client.DismissLobbyPopups();
        Driver.WaitFor(welcome);
        Driver.Wait(1);
        Assert.True(Driver.IsVisible(welcome));
    }

    [Fact]
    public void TheTabsAndTheBackKeyDoNothingUntilTheChainHasEnded()
    {
        Client.StartInLobby();
        Driver.WaitUntil(() => !Lobby.vLoadingClickLockObj.Active);
        // The loading lock has just gone while the sequence still runs, so from here only the
        // sequence itself can block the taps.
        World.Step();

        Driver.Tap(Driver.PositionOf("BottomSection/Shop"));
        Driver.PressBack();
        Client.DismissLobbyPopups();

        Assert.Equal("MainLobby", Lobby.GetCurrentMenuName());
        Assert.False(Driver.IsVisible("QuitPanel_Info"));
    }

    [Fact]
    public void ArrivingForAnotherMenuSkipsEveryPopupOnce()
    {
        Client.EnterLobby();
        // Drops the log of the first arrival, so that ExecutedSteps returns the second one's steps
        // alone.
        Client.Host.ClearRecords();

        Client.Manager.SetStartMenu(PvpButton.PvpButtonType.Shop);
        ReturnToLobby();
        Assert.Equal(["E_TUTORIAL_CHECK", "E_END"], ExecutedSteps());
        Assert.Equal("Shop", Lobby.GetCurrentMenuName());

        // The start menu applies to one arrival only, so this visit opens the main lobby again.
        ReturnToLobby();
        Assert.Equal("MainLobby", Lobby.GetCurrentMenuName());
    }

    [Fact]
    public void LeavingTheLobbyUnderAPopupDoesNotLeaveTheNextOnePaused()
    {
        Notices["english"] = "Hello";
        Client.StartInLobby();
        Driver.WaitFor("Popup_LobbyNotice");

        // The notice is left unanswered, so whatever it paused has to be released by the change of
        // scene.
        ReturnToLobby();

        AssertLobbyResponds();
    }

    /// <summary>
    /// Depends on the wording of the log: a line counts by its prefix, and the text after its first
    /// " - " is the step's name. A changed prefix yields an empty array, and a missing separator
    /// throws.
    /// </summary>
    private string[] ExecutedSteps() =>
    [
        .. from line in Client.Host.Lines
           where line.Text.StartsWith("ExecuteAlarm Popup flow", StringComparison.Ordinal)
           select line.Text.Split(" - ")[1],
    ];
}
