/*
 * Plays the league from the menu through the entry and the race to the results of the next day.
 * Tests often change the account on the server after the client has loaded its data, which creates
 * a rank movement, a refused entry or an outdated view. The clock is moved by World.Skip or
 * ComeBackAfter to end a period or to pass days. Opening the league then shows the results, then
 * the day's rank, and at last the board, so popups are closed in that order.
 */
using Climbrace.Game.Lobby;
using Climbrace.Game.Social;

namespace Climbrace.Online.Tests;

/// <summary>The league menu, the entry, the race and the end of a period.</summary>
public sealed class LeagueTests : RewardTest
{
    private const string Results = "Popup_RankingResult";
    private const string Today = "Popup_RankingTodaysRank";
    private const string Claim = "receiveLastRankReward";
    /// <summary>
    /// A height that no competitor reaches, which puts the player first.
    /// </summary>
    private const int AboveEveryone = 1234;

    /// <summary>
    /// Looked up on each use, so it follows the menu that is in the scene now, even after the lobby
    /// was rebuilt.
    /// </summary>
    private static LobbyMenuRanking Menu => Scenes.FindOfType<LobbyMenuRanking>()!;

    /// <summary>As they are positioned on the screen, from the top.</summary>
    private static List<RankerInfo> Rows =>
        [.. Menu.vMainRankingBoard.vRankerInfos.OrderByDescending(row => row.Transform.Parent!.LocalPosition.Y)];

    [Fact]
    public void AFreeRaceAndAPaidOneWinTheDayWhichPaysOnceAndPromotes()
    {
        // Enough for the second entry, which costs 15.
        Client.Grant(paidDiamonds: 20);
        Client.RaceStyle = RaceStyle.Skilled;
        Client.EnterLobby();
        int diamonds = User.aTotalCash;
        Client.OpenLeague();
        Client.StartLeagueRace();
        ReturnToTheBoard();
        // The first entry of the day is free, so the balance must be unchanged.
        Assert.Equal(diamonds, User.aTotalCash);
        Assert.Equal($"{Client.ReadAccount(account => account.League.BestHeight):N0}m", Driver.TextOf("Mine/Height"));
        Assert.True(Rows[0].vMyPanel.Active);

        Driver.Tap("Entry/Cooldown");
        Driver.Tap("SelectCharacter/PaidEntry");
        Driver.Tap("Popup_Cost/Ok");
        Client.GiveUp();
        ReturnToTheBoard();
        Assert.Equal(diamonds - 15, User.aTotalCash);
        AssertBalancesMatchServer();

        // The difference is the time left, so the clock lands exactly on the end of the period,
        // when the board must offer no race.
        World.Skip(User.aCompetitionTime!.vEnded - User.aServerZoneTime);
        Driver.WaitFor("Ui_League_Next");
        Assert.False(Menu.vMainRankingBoard.vRankingStartButton.Enabled);

        ComeBackAfter(TimeSpan.FromHours(2));
        Client.DismissLobbyPopups();
        // Read again after the lobby's popups, whose rewards would otherwise be counted as part of
        // the league's prize.
        diamonds = User.aTotalCash;
        Client.OpenLeague();
        Assert.Equal("1st", Driver.TextOf("High/Rank"));
        // The double tap and the back key all try to close the same popup, but the claim must be
        // sent once.
        Driver.DoubleTap(Results + "/Ok");
        Driver.PressBack();
        Driver.Tap(Today + "/Ok");
        Assert.Equal("Bronze", Driver.TextOf("Header/Name"));

        // Looking at the results again and reopening the menu must not pay again: one claim and 10
        // diamonds are all that is allowed.
        Driver.Tap("Header/Results");
        Driver.Tap(Results + "/Ok");
        Client.ReopenLeague();
        Driver.WaitFor("Entry/Race");
        Assert.Equal((1, diamonds + 10), (Client.Wire.Count(Claim), User.aTotalCash));
        AssertBalancesMatchServer();
        AssertLobbyResponds();
    }

    [Fact]
    public void AWeekOfWinsPaysEachDayAndEndsInTheHighestLeague()
    {
        Client.EnterLobby();
        List<int> leagues = [];
        for (int day = 1; day <= 7; day++)
        {
            // Sets a winning height in the current league before the day passes, so each return
            // finds a won day.
            Client.ChangeAccount(account => account.InLeague(account.League.Grade, AboveEveryone));
            ComeBackAfter(TimeSpan.FromDays(1));
            Client.DismissLobbyPopups();
            int diamonds = User.aTotalCash;

            Client.OpenLeague();
            Driver.WaitFor("Row0/Prize");
            // Taken from the winner's row on the screen, so the test also shows that the displayed
            // prize is the one paid.
            int prize = int.Parse(Driver.TextOf("Row0/Prize"));
            Driver.Tap(Results + "/Ok");
            Driver.Tap(Today + "/Ok");

            Assert.Equal(diamonds + prize, User.aTotalCash);
            AssertBalancesMatchServer();
            leagues.Add(User.aCompetitionInfo!.vCurrentGrade);
        }
        // Six wins lead from league 1 to 7. The seventh pays too but can't promote any further.
        Assert.Equal([2, 3, 4, 5, 6, 7, 7], leagues);
    }

    [Fact]
    public void AnOrdinaryMatchAfterALeagueRaceIsPlayedOnItsOwnStage()
    {
        Client.EnterLobby(account => account.InLeague(4));
        Client.OpenLeague();
        Client.StartLeagueRace();
        Client.GiveUp();
        ReturnToTheBoard();

        Driver.Tap("BottomSection/Matching");
        Client.StartSearch();
        Client.WaitForRace();

        // The league race was run in league 4. Its stage must not stick to the ordinary match, nor
        // may its panel follow a player.
        Assert.Equal(2, User.aStageVuzaMapSpec!.aSpecNo);
        Assert.Null(Scenes.FindOfType<UIStageRankingPanel>()!.stagePlayer);
    }

    [Fact]
    public void TheRacePanelNamesEachNextRecordAndStaysAboveTheCourse()
    {
        // The lowest position that the panel's images may reach, measured in the parent of the
        // panel.
        const float bandTop = 360;
        Client.RaceStyle = RaceStyle.Skilled;
        Client.EnterLobby();
        Client.OpenLeague();
        // Competitors without a height are left out, as there is no record to pass. The query is
        // evaluated only at the comparison after the race.
        var records = User.aCompetitionList!.vCompetitionUsers.Select(user => user.vHeight).Where(height => height > 0);
        Client.StartLeagueRace();
        var panel = Scenes.FindOfType<UIStageRankingPanel>()!;
        List<string> shown = [];

        // The condition is polled during the race, so it also collects the records shown and
        // checks the layout each time, until the player is first.
        Driver.WaitUntil(() =>
        {
            if (panel.rankPanelTargetInfo.Active)
                shown.Add($"{panel.targetInfoRankHeight.Value}");
            foreach (var image in panel.Object.AllInChildren<Image>())
                Assert.True(image.Rect.AreaIn(panel.Transform.Parent!).Bottom > bandTop, image.Object.Name);
            return panel.isFirst;
        }, timeoutSeconds: 60);

        // A record stays visible over many polls, hence Distinct. The lowest must come first, as
        // the player climbs past them in that order.
        Assert.Equal(records.Order().Select(height => $"{height}m"), shown.Distinct());
        Assert.Equal(
            ["RANKING_BE_4th", "RANKING_BE_4th", "RANKING_BE_4th", "RANKING_BE_2nd", "RANKING_BE_1st"],
            Sounds.Where(sound => sound.Contains("RANKING_BE")).Select(Path.GetFileName));
    }

    /// <summary>
    /// The board has six rows, so going from last to first or back takes five steps. Without a
    /// change there are no steps and no arrow.
    /// </summary>
    [Theory]
    [InlineData(0, AboveEveryone, 5, "Up")]
    [InlineData(AboveEveryone, 0, 5, "Down")]
    [InlineData(0, 0, 0, null)]
    public void TheBoardMovesThePlayerStepByStepToTheCurrentRank(int before, int after, int steps, string? arrow)
    {
        // The client loads the old height on entering. The new one is set on the server
        // afterwards, so that opening the league finds a difference to animate.
        Client.EnterLobby(account => account.InLeague(1, before));
        Client.ChangeAccount(account => account.InLeague(1, after));

        Client.OpenLeague();
        Driver.Wait(2);

        Assert.Equal(User.aCompetitionList!.vCompetitionUsers, Rows.Select(row => row.aCompetitionUser));
        Assert.Equal(steps, Sounds.Count(sound => sound.Contains("RANKING_POSITION")));
        var mine = Rows.Single(row => row.vMyPanel.Active);
        Image[] arrows = [mine.rankUpArrow!, mine.rankDownArrow!];
        // Fails as well if both arrows are active, because SingleOrDefault throws on a second
        // match.
        Assert.Equal(arrow, arrows.SingleOrDefault(image => image.Object.Active)?.Object.Name);
        Assert.False(Driver.IsVisible("Slots/Shade"));
    }

    /// <summary>
    /// The player gets the height of the third competitor and must take the third row. Both then
    /// have rank 3, and the next one has rank 4, not 5.
    /// </summary>
    [Fact]
    public void ThePlayerIsListedAboveACompetitorWithTheSameHeight()
    {
        Client.EnterLobby();
        int third = User.aCompetitionList!.vCompetitionUsers[2].vHeight;
        Client.ChangeAccount(account => account.InLeague(1, third));

        Client.OpenLeague();
        Driver.Wait(2);

        Assert.True(Rows[2].vMyPanel.Active);
        Assert.Equal([1, 2, 3, 3, 4, 5], Rows.Select(row => row.aCompetitionUser!.vRank));
    }

    [Fact]
    public void LeavingDuringTheMovementLeavesNothingBehind()
    {
        Client.EnterLobby();
        Client.ChangeAccount(account => account.InLeague(1, AboveEveryone));
        Client.OpenLeague();
        // The shade is visible while rows move, so the menu is left in the middle of the movement.
        Driver.WaitFor("Slots/Shade");

        Client.ReopenLeague();

        Assert.False(Driver.IsVisible("Slots/Shade"));
        Assert.Equal(User.aCompetitionList!.vCompetitionUsers, Rows.Select(row => row.aCompetitionUser));
        // Slots are scaled during the movement. One that was interrupted must be back at its
        // normal size.
        Assert.All(Menu.uIRankingMoveControl.slots, slot => Assert.Equal(1, slot.Transform.LocalScale.X));
    }

    [Fact]
    public void MarkupInANameIsShownLiterallyOnOneLine()
    {
        const string name = "<color=red>Bot</color>\nwith a very long name";
        Client.EnterLobby();
        Client.OpenLeague();
        var row = Rows[0];

        // The row is filled directly with a copy of its competitor under another name, so no
        // server has to supply such a name.
        row.Init(RankerInfo.ERANKER_TYPE.E_CURRENT, row.aCompetitionUser! with { vNickname = name });

        Assert.True(row.vOppNickname is { IsPlain: true, IsSingleLine: true });
        Assert.Empty(ScreenCheck.Run());
    }

    [Fact]
    public void TapsOnTheAccessoriesExplainThemInTurn()
    {
        // First place makes Rows[0] the player's own row, which shows the ring worn here.
        Client.EnterLobby(account => account.InLeague(1, AboveEveryone).WithCharacter(1001, 2, 2, 2, 2, 2)
            .Wearing(1001, VuzaAccSpec.Parts.Ring, grade: 1));
        Client.OpenLeague();
        Driver.Wait(1);
        var tooltips = Rows[0].vAccSlots!.vTooltips!;

        // The first tap opens the explanation and the second closes it, which is seen from the
        // texts below the tooltips.
        Driver.Tap("Slot0/Explain");
        Assert.NotEmpty(tooltips.Object.AllInChildren<Text>());
        Driver.Tap("Slot0/Explain");
        Assert.Empty(tooltips.Object.AllInChildren<Text>());
    }

    [Fact]
    public void AFeeAboveTheBalanceLeadsToTheShop()
    {
        // An entry made just now uses up the free one, so the fee of league 7 is due, which the
        // account can't pay.
        Client.EnterLobby(account => account.InLeague(7).League.LastEntry = account.Time.Now);
        Client.OpenLeague();

        Driver.Tap("Entry/Cooldown");
        Driver.Tap("SelectCharacter/PaidEntry");
        Driver.Tap("Popup_Cost/Ok");

        Driver.WaitFor("Popup_GoToShop");
        Assert.Equal(0, Client.Lobby.Count("match"));
    }

    /// <summary>With a device that takes the entry for free, the server would charge the fee without a question.</summary>
    [Theory]
    [InlineData(5, 5)]
    [InlineData(0, 5)]
    [InlineData(-5, 0)]
    public void TheFeeIsOfferedByTheServersClock(int hoursAheadAtLogin, int hoursAheadInTheLobby)
    {
        // The device's clock is set once before login and again in the lobby. The cases are a
        // clock that is wrong throughout, one that jumps ahead after login, and one that is slow
        // at login and corrected later. The last entry was just now by the server's time, so the
        // fee must be offered in each case.
        Client.ClockError = TimeSpan.FromHours(hoursAheadAtLogin);
        Client.EnterLobby(account => account.InLeague(1).League.LastEntry = account.Time.Now);
        Client.ClockError = TimeSpan.FromHours(hoursAheadInTheLobby);
        Driver.Wait(.5);

        Client.OpenLeague();
        Driver.Tap("Entry/Cooldown");

        Driver.WaitFor("SelectCharacter/PaidEntry");
    }

    [Fact]
    public void AnEntryWhileDisconnectedDoesNotBlockTheNextWhichIsSentOnce()
    {
        Client.EnterLobby();
        Client.OpenLeague();
        Driver.Tap("Entry/Race");
        // Cut after the selection was opened, so the first entry is attempted without a
        // connection.
        Client.Lobby.Cut(seconds: 3);
        Driver.Wait(.5);
        Driver.Tap("SelectCharacter/Enter");
        // Outlasts the three seconds of the cut and leaves time to reconnect.
        Driver.Wait(6);

        Driver.DoubleTap("SelectCharacter/Enter");

        Client.WaitForRace();
        // One match in total: the offline attempt was not sent later, and the double tap counted
        // once.
        Assert.Equal(1, Client.Lobby.Count("match"));
    }

    [Fact]
    public void AnEntryThatTheServerRefusesDoesNotBlockTheNext()
    {
        Client.EnterLobby();
        Client.OpenLeague();
        // The client still believes it is in league 1, so its entry doesn't fit the account and is
        // refused. The league is restored below for the second try.
        Client.ChangeAccount(account => account.InLeague(2));
        Driver.Tap("Entry/Race");
        Driver.Tap("SelectCharacter/Enter");
        Driver.Wait(2);
        Client.ChangeAccount(account => account.InLeague(1));

        Driver.PressBack();
        Client.StartLeagueRace();

        // The refused entry and the one that led to the race.
        Assert.Equal(2, Client.Lobby.Count("match"));
    }

    [Fact]
    public void ARefusedEntryLeavesTheOrdinaryMatchOnItsOwnStage()
    {
        Client.EnterLobby(account => account.InLeague(4));
        Client.OpenLeague();
        // Causes the refusal as the client still shows league 4. Here the account stays changed,
        // because an ordinary match follows.
        Client.ChangeAccount(account => account.InLeague(2));
        Driver.Tap("Entry/Race");
        Driver.Tap("SelectCharacter/Enter");
        Driver.Wait(2);
        Driver.PressBack();

        Driver.Tap("BottomSection/Matching");
        Client.StartSearch();
        Client.WaitForRace();

        Assert.Equal(2, User.aStageVuzaMapSpec.aSpecNo);
    }

    [Fact]
    public void TheEndOfThePeriodWithdrawsTheOfferOfAPaidEntry()
    {
        Client.EnterLobby(account => account.InLeague(1).League.LastEntry = account.Time.Now);
        Client.OpenLeague();
        Driver.Tap("Entry/Cooldown");
        Driver.Tap("SelectCharacter/PaidEntry");

        // Ends the period while the question about the fee is open. Both the question and the
        // selection behind it must close by themselves.
        World.Skip(User.aCompetitionTime!.vEnded - User.aServerZoneTime);

        Driver.WaitUntilGone("Popup_Cost");
        Assert.False(Driver.IsVisible("SelectCharacter"));
    }

    [Fact]
    public void AnAccessorySlotOfTheCharacterSelectionLeadsToItsMenuAndTheBackKeyToTheLobby()
    {
        Client.EnterLobby(account => account.Dress(AccessoryActions.Runner));
        Client.OpenLeague();
        Driver.Tap("Entry/Race");
        Driver.Tap("SelectCharacter/Ring_Right");
        Driver.WaitUntil(() => Lobby.GetCurrentMenuName() == "Character");
        Driver.Wait(1);

        Driver.PressBack(); // closes the slot's inventory
        Driver.Wait(1);
        // With the inventory closed, this leaves the character menu. It must lead to the lobby,
        // not back to the league.
        Driver.PressBack();

        Driver.Wait(1);
        Assert.Equal("MainLobby", Lobby.GetCurrentMenuName());
    }

    [Theory]
    [InlineData("Header/Today", Today + "/Ok")]
    [InlineData("Header/Today", null)]
    [InlineData("Header/Info", "Popup_RankingLeagueInfo/Close")]
    [InlineData("Header/Info", null)]
    [InlineData("Entry/Race", "SelectCharacter/Back")]
    [InlineData("Entry/Race", null)]
    public void TheLobbyRespondsAfterEveryWayOut(string open, string? close)
    {
        Client.EnterLobby();
        Client.OpenLeague();
        Driver.Tap(open);
        // Lets the popup finish opening, so that the back key isn't pressed too early.
        Driver.Wait(1.2);

        TapOrPressBack(close);

        Driver.Wait(.5);
        Assert.Equal("Ranking", Lobby.GetCurrentMenuName());
        Assert.False(Driver.IsVisible("SelectCharacter"));
        AssertLobbyResponds();
    }

    [Fact]
    public void ALostDayRelegatesWithoutAPrizeEvenIfTheMenuIsOpenedTwice()
    {
        // A height of 1 is the lowest on the board, which makes the player sixth and relegates
        // from league 3.
        Client.EnterLobby(account => account.InLeague(3, height: 1));
        World.Skip(TimeSpan.FromDays(1));
        int diamonds = User.aTotalCash;
        // Holds back the first reply for two seconds, during which the menu is left and opened
        // again. Two openings then wait for data, but the results may be shown once.
        Client.Wire.Next("getCompetition", Fault.Delay(2));
        Client.OpenLeague();
        Lobby.PressUnderButton(PvpButton.PvpButtonType.Matching);
        Driver.Wait(.5);
        Lobby.PressUnderButton(PvpButton.PvpButtonType.Ranking);
        Driver.Wait(3);
        Assert.Equal("6th", Driver.TextOf("Low/Rank"));

        // Closes the results. The next press comes as soon as the day's rank appears and must be
        // ignored, or the tap on Ok would find nothing.
        Driver.PressBack();
        Driver.WaitFor(Today);
        Driver.PressBack(); // too early
        Driver.Tap(Today + "/Ok");

        Assert.Equal(("Bronze", diamonds), (Driver.TextOf("Header/Name"), User.aTotalCash));
        AssertLobbyResponds();
    }

    [Fact]
    public void TheLeaguesArePagedWithinTheirBounds()
    {
        Client.EnterLobby(account => account.InLeague(6));
        Client.OpenLeague();
        Driver.Tap("Header/Info");

        // The second tap comes while the page is still turning and must not count: from league 6
        // it goes back one page, to Platinum.
        Driver.DoubleTap("Popup_RankingLeagueInfo/Previous");
        Driver.Wait(.3);
        Assert.Equal("Platinum", Driver.TextOf("Page/Name"));
        // Two pages forward reach Master, the last one, where the button for the next page
        // disappears.
        for (int i = 0; i < 2; i++)
        {
            Driver.Tap("Popup_RankingLeagueInfo/Next");
            Driver.Wait(.3);
        }

        Assert.Equal(("Master", "200"), (Driver.TextOf("Page/Name"), Driver.TextOf("Prize1/Amount")));
        Assert.False(Driver.IsVisible("Popup_RankingLeagueInfo/Next"));
    }

    [Theory]
    [InlineData("RankingCounsel/Close")]
    [InlineData(null)]
    public void TheGuideAppearsOnceAndReleasesTheBottomBar(string? close)
    {
        Client.EnterLobby();
        // Makes the client forget that the guide was seen, so that it appears on this visit.
        Preferences.Delete(RankingCounsel.cRanking_Counsel);
        Client.OpenLeague();
        Driver.Wait(3);
        Assert.True(Driver.IsVisible("RankingCounsel/Close"));
        // The tabs must rest at their own places while the guide is shown.
        Assert.All(Lobby.vContents.vUnderButtons, tab => Assert.Equal(0, tab.Transform.LocalPosition.X));

        TapOrPressBack(close);
        // Changing tabs proves that the bottom bar reacts again, and coming back that the guide
        // isn't repeated.
        Driver.Tap("BottomSection/Shop");
        Driver.Wait(1);
        Driver.Tap("BottomSection/Ranking");

        Driver.WaitFor("Entry/Race");
        Assert.False(Driver.IsVisible("RankingCounsel/Close"));
    }

    [Fact]
    public void TheGuideWaitsForAVisitOnWhichOneCanRace()
    {
        Client.EnterLobby();
        Client.OpenLeague();
        World.Skip(User.aCompetitionTime!.vEnded - User.aServerZoneTime);
        // Deleted after the first visit, so that the guide is due from here on and just the closed
        // period holds it back.
        Preferences.Delete(RankingCounsel.cRanking_Counsel);

        Client.ReopenLeague();
        Driver.WaitFor("Ui_League_Next");
        Driver.Wait(1);
        Assert.False(Driver.IsVisible("RankingCounsel/Close"));

        // Moves to the moment when the league opens again, and the guide that was put off must now
        // appear.
        World.Skip(User.aCompetitionTime!.vRestart - User.aServerZoneTime);
        Client.ReopenLeague();
        Driver.WaitFor("RankingCounsel/Close");
    }

    [Fact]
    public void ATapOnTheButtonThatTheGuideHighlightsAlsoPressesIt()
    {
        Client.EnterLobby();
        Preferences.Delete(RankingCounsel.cRanking_Counsel);
        Client.OpenLeague();
        Driver.Wait(3);

        // Tapped by position, in the middle of the opening, so the tap meets the guide first. It
        // must close the guide and open the selection.
        Driver.Tap(UiInspector.GetBounds(Scenes.FindOfType<Spotlight>()!.vOpening).Center);

        Driver.WaitFor("SelectCharacter/Enter");
        Assert.False(Driver.IsVisible("RankingCounsel/Close"));
    }

    [Fact]
    public void TheReminderIsExplainedOnceADayAndFiveTimesInAll()
    {
        Client.EnterLobby();
        Client.OpenLeague();
        Driver.Tap("Reminder/Toggle");
        Assert.True(Client.Manager.vLocalNotificationMgr.aIsRankingPush);
        Driver.Tap("TempPanel_Ok");
        string explained = "";

        // Hours to wait before each visit. The first explains, the one an hour later falls on the
        // same day, the next four days explain again, and the last would be the sixth time:
        // x-xxxx-.
        foreach (int hours in (int[])[0, 1, 24, 24, 24, 24, 24])
        {
            World.Skip(TimeSpan.FromHours(hours));
            // The free entry must have been used just before, as the explanation belongs to a
            // board that waits for the next one.
            Client.ChangeAccount(account => account.League.LastEntry = account.Time.Now);
            Client.ReopenLeague();
            Driver.Wait(.5);
            explained += Driver.IsVisible("Ui_League_Remind") ? "x" : "-";
        }

        Assert.Equal("x-xxxx-", explained);
    }

    [Fact]
    public void TurningTheReminderOnRemovesItsExplanationFromTheBoard()
    {
        Client.EnterLobby(account => account.League.LastEntry = account.Time.Now);
        // Switched off before the league opens, since the explanation should invite the player to
        // turn it on.
        Client.Manager.vLocalNotificationMgr.aIsRankingPush = false;
        Client.OpenLeague();
        Driver.WaitFor("Ui_League_Remind");

        Driver.Tap("Reminder/Toggle");

        Driver.WaitUntilGone("Ui_League_Remind");
        Assert.True(Client.Manager.vLocalNotificationMgr.aIsRankingPush);
    }

    /// <summary>
    /// Expects a league race that is ending. The wait for the cooldown confirms that the board is
    /// back after the entry was used, and two more seconds let the rows finish moving before they
    /// are read.
    /// </summary>
    private void ReturnToTheBoard()
    {
        Client.WaitForRaceEnd();
        Client.WaitForLobby();
        Driver.WaitFor("Entry/Cooldown");
        Driver.Wait(2);
    }
}
