/*
 * Walks a player without faults through the tutorials, up to a match played for gold, and checks
 * rewards on the client and in the server's account. One test plays the whole way; others start
 * from an account with chosen wins, cleared steps, gold or upgrades, so that the lobby opens the
 * part under test. FollowLobbyTutorial goes through the steps and returns their names, which lets
 * a test pin their order. Several tests end with a match search to show that the player can go on.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.Matching;
using Climbrace.Game.Social;
using Climbrace.Game.Tutorial;
using static Climbrace.Backend.Accounts.TutorialStep;

namespace Climbrace.Onboarding.Tests;

/// <summary>The tutorials from their start to their end, without interruptions.</summary>
public sealed class TutorialRoadTests : LobbyTest
{
    private const int Runner = 1001;
    private const int Hopper = 2001;

    // The guided steps carry even an idle player past the first opponent, so that version loses a later match.
    [Theory]
    [InlineData(TutorialVersion.Guided, 2), InlineData(TutorialVersion.Explained, 1), InlineData(TutorialVersion.Pages, 0)]
    public void ANewPlayerGetsFromTheStoryToAMatchForGold(TutorialVersion version, int lostMatch)
    {
        Sheets.ForceTutorial(version);
        Client.Launch();
        Driver.Tap("Skip");

        Play(match: 0);
        Driver.Wait(2);
        Assert.DoesNotContain(Client.Host.Lines, line => line.Text == "ExecuteAlarm - SystemNotice"); // "Welcome!"
        Assert.Equal(["Tuto_40_0", "Tuto_40_1", "Tuto_40_2", "Tuto_50_0"], Client.FollowLobbyTutorial());
        Driver.Tap("Popup_BoxReward/Close");
        Client.StartSearch();
        Play(match: 1);
        Driver.Tap("Buttons/Find", timeoutSeconds: 20);
        Play(match: 2);
        Assert.Equal(["Tuto_3_0"], Client.FollowLobbyTutorial());
        Client.DismissLobbyPopups();
        Assert.NotNull(User.GetUnlockedCharacter(Hopper));

        int gold = User.aGold;
        Assert.Equal(gold, Client.ReadAccount(account => account.Wallet.Gold));
        Client.StartSearch();
        Client.WaitForRace();
        // The three tutorial matches are over, so by the time this race starts the server must
        // have taken at least 1 gold, without the balance falling below zero.
        Assert.InRange(Client.ReadAccount(account => account.Wallet.Gold), 0, gold - 1);

        // Plays one tutorial match to a win, after a deliberate loss if its index is lostMatch.
        // The loss must not count: with lostMatch 1 the three calls end at 1, 2 and 3 wins,
        // although four matches are raced.
        void Play(int match)
        {
            if (match == lostMatch)
            {
                Client.RaceStyle = RaceStyle.Idle;
                Client.PlayTutorialMatch();
                Driver.WaitFor("Tuto_1_0", timeoutSeconds: 20);
                Driver.Wait(6); // longer than a bot waits for a rematch
                Client.TapTutorialStep();
            }
            Client.RaceStyle = RaceStyle.Skilled;
            Client.PlayTutorialMatch();
            Assert.Equal(match + 1, User.aTutorialWinCount);
        }
    }

    [Fact]
    public void TheLastUpgradeLeadsThroughTheFreeDrawEquippingAndCrafting()
    {
        // Four of the five upgrades are already at 2, so the single one bought here completes the
        // set and starts the accessory tutorials.
        Client.StartInTutorial(wins: 3, cleared: [StartBox, OpenBox, FreeCharacters],
            account => account.WithGold(500_000).WithMoreDiamonds(5000).WithCharacter(Runner, 2, 2, 2, 2, 1));
        Client.DismissLobbyPopups();
        Driver.Tap("BottomSection/CharacterInfo");
        Driver.Tap("Upgrade");
        Client.Upgrade("Diamond");
        // Read after the upgrade has been paid for, so that the comparison below covers only the
        // tutorial, whose draw must be free.
        int diamonds = User.aTotalCash;

        Assert.Equal(14, Client.FollowLobbyTutorial().Count);

        Assert.Equal(diamonds, User.aTotalCash);
        Assert.Equal((11, 0), (User.aAccDic.Count, User.aCraftPoint));
        Assert.DoesNotContain(Client.ReadAccount(account => account.Characters.Get(Runner).Slots), serial => serial == 0);
        Driver.Tap("BottomSection/Matching");
        Client.StartSearch();
    }

    /// <summary>
    /// Hopper has the upgrades while Runner is selected, so the tutorial has to change the
    /// character before it equips anything; that is why the filled slots are checked on Hopper.
    /// </summary>
    [Fact]
    public void TheAccessoryTutorialsSwitchToTheUpgradedCharacter()
    {
        Client.StartInTutorial(wins: 3, cleared: [StartBox, OpenBox, FreeCharacters],
            account => account.WithCharacter(Hopper, 2, 2, 2, 2, 2));
        Assert.Equal(Runner, User.aPlayerCharacter.aCharNumber);

        Client.FollowLobbyTutorial();

        Assert.DoesNotContain(Client.ReadAccount(account => account.Characters.Get(Hopper).Slots), serial => serial == 0);
        Client.DismissLobbyPopups();
    }

    [Fact]
    public void APlayerWithoutGoldGetsSomeAndCanRace()
    {
        Client.StartInTutorial(wins: 2, cleared: [StartBox, OpenBox], account => account.WithGold(0));

        Assert.Equal(["Tuto_2_0"], Client.FollowLobbyTutorial());

        Assert.Equal((200, 200), (User.aGold, Client.ReadAccount(account => account.Wallet.Gold)));
        Client.StartSearch();
    }

    [Fact]
    public void APlayerWhoSpendsTheLastGoldOnAnUpgradeGetsSomeAndCanRace()
    {
        // 250 pays for one upgrade but leaves too little for a match, so the refill step appears
        // after the purchase.
        Client.StartInTutorial(wins: 2, cleared: [StartBox, OpenBox], account => account.WithGold(250));
        Driver.Tap("BottomSection/CharacterInfo");
        Driver.Tap("Upgrade");
        Client.Upgrade("Gold");
        Driver.Tap("BottomSection/Matching", timeoutSeconds: 15);

        Assert.Equal(["Tuto_2_0"], Client.FollowLobbyTutorial());

        Client.StartSearch();
    }

    [Fact]
    public void LeagueRacesAndFriendMatchesWaitUntilTheTrainingIsFinished()
    {
        const string bot = "17";
        Client.StartInTutorial(wins: 2, cleared: [StartBox, OpenBox]);
        Preferences.Delete(RankingCounsel.cRanking_Counsel);
        Client.OpenLeague();
        Driver.Tap("Entry/Race"); // the guide, which would recommend this, must wait as well
        Driver.WaitFor("Popup_Tutorial_Except_Msg_1");
        Driver.Tap("Popup_Common/Ok");
        Assert.True(Driver.IsVisible("SelectStage/Enter"));

        Client.OpenFriendList();
        Client.SendFriendRequest(bot);
        Driver.Tap("Popup_Common/Ok");
        Client.Invite(bot);

        Driver.WaitFor("Popup_Tutorial_Except_Msg_1");
        // The client must stop the invitation itself: the popup alone would not show whether a
        // message had already gone out to the lobby server.
        Assert.Equal(0, Client.Lobby.Count("friendmatch"));
        Driver.Tap("Popup_Common/Ok");
        Driver.Tap("SelectStage/Enter"); // which the message names
    }

    [Fact]
    public void TheForcedMatchPressesBothStartButtons()
    {
        Client.StartInTutorial(wins: 2, cleared: [StartBox, OpenBox]);
        Client.FollowLobbyTutorial();

        Client.Manager.vTutorialMgr.OnExcuteFunction("StartTutorialMatching");
        Client.TapTutorialStep();
        Client.TapTutorialStep();

        Client.WaitFor(MatchingMgr.MatchingState.Find);
    }

    [Fact]
    public void TheFreeCharacterPopupFollowsTheSheetsOrderAndRequestsTheReward()
    {
        // Only the client reads this sheet; the server's decides the reward.
        Sheets.Use(VuzaTutorialCharacterSpecTable.cCSVTablePath, "CharacterID,Order\n2001,2\n3001,1\n");
        Client.EnterLobby();
        Lobby.OnActiveFreeCharacter();
        var popup = Scenes.FindOfType<FreeCharacterPopup>()!;
        // The sheet lists 2001 first but gives 3001 the lower order, so the popup opens on 3001,
        // Climber, with nothing before it. In file order it would open on Hopper, and the tap on
        // Next would lead away from it.
        Assert.Equal((false, true), (popup.vPrevButton.Active, popup.vNextButton.Active));

        Driver.Tap("Preview/Next");
        Assert.Equal("Hopper", Driver.TextOf("NameTag/Name"));
        Assert.Equal((true, false), (popup.vPrevButton.Active, popup.vNextButton.Active));

        Driver.Wait(1);
        Driver.Drag(new(200, 850), new(560, 850));
        Assert.Equal("Climber", Driver.TextOf("NameTag/Name"));

        // The step is reopened on both sides, in the server's account and in the client's list, so
        // that the tap on Ok leads to a real request and reward.
        Client.ChangeAccount(account => account.Tutorial.Cleared.Remove(FreeCharacters));
        User.OnRecvTutorialList(new() { ["tutorial_list"] = new JsonArray() });
        Driver.Tap("Popup_FreeCharacter/Ok");

        Driver.WaitFor("Tuto_3_0");
        // Climber was on display when Ok was tapped, yet Hopper is the one added.
        Assert.Equal([Runner, Hopper], User.aPlayerCharacterDict.Keys.Order());
    }
}
