/*
 * Lets two clients, Ann and Bob, become friends, invite each other and race, with each step on one
 * side checked on the other. A Duel holds both clients and their shared world, and is created and
 * disposed for each test case. Befriend and InviteBob shorten the way to tests about invitations,
 * while others go through the request by tapping. Answers are read through MessageOf, which leaves
 * the message open, so a test that goes on must close it.
 */
using Climbrace.Game.Lobby;
using static Climbrace.Game.Matching.MatchingMgr;

namespace Climbrace.Online.Tests;

/// <summary>Friend requests and invitations between two clients.</summary>
public sealed class FriendMatchTests : IDisposable
{
    private const string Refusal = "cannot race right now";

    private readonly Duel _duel = new();

    private TestClient Ann => _duel.Ann;
    private TestClient Bob => _duel.Bob;

    public void Dispose() => _duel.Dispose();

    [Fact]
    public void APlayerFindsAnotherByIdIsAcceptedAndTheyRaceTwice()
    {
        Ann.OpenFriendList();
        // The spaces must be trimmed: the message below quotes the id without them.
        Ann.SendFriendRequest($" {Bob.Id} ");
        Assert.Equal($"Friend request sent to {Bob.Id}.", MessageOf(Ann));
        Ann.Driver.Tap("TempPanel_Ok");

        Bob.Driver.WaitFor("TopSection/Friends/NewFriend");
        Bob.OpenFriendList();
        Bob.Driver.Tap("Tabs/Requests");
        Bob.Driver.Tap($"Friend{Ann.Id}/Accept");
        Bob.Driver.WaitFor("AcceptFriendPopup/Name");
        Assert.Equal("Ann", Bob.Driver.TextOf("AcceptFriendPopup/Name"));
        Bob.Driver.Tap("AcceptFriendPopup/Ok");

        Ann.Invite(Bob.Id);
        Bob.Driver.Tap("Popup_ChoosePlay/Accept"); // above the friend list
        // Bob gives up the first race and Ann the second, which makes the record 1 to 1 from
        // either side.
        Bob.GiveUp();
        _duel.WaitForRematchOffers();
        Assert.Equal(("Bob", "Ann"), (Ann.Driver.TextOf("Opponent/Name"), Bob.Driver.TextOf("Opponent/Name")));

        Ann.Driver.Tap("Buttons/Rematch");
        Bob.Driver.Tap("Buttons/Rematch");
        Ann.GiveUp();
        _duel.WaitForRematchOffers();
        // Zero for both, since friend matches neither pay nor cost gold.
        _duel.LeaveAndAssertGold(0, 0);

        Ann.OpenFriendList();
        Ann.Driver.WaitFor("W: 1 L: 1 D: 0");
        // The list on the screen is already right, so this checks that the server tells the same.
        Ann.FetchFriends();
        Assert.Equal(1, Ann.User.GetFriendInfo(Bob.Id)!.vWin);
    }

    [Fact]
    public void AFriendWhoClosesTheGameDuringTheRaceIsNotOfferedARematch()
    {
        _duel.StartFriendMatch();
        Ann.WaitForRace();

        Bob.Quit();
        Ann.GiveUp();
        Ann.WaitFor(MatchingState.Rematch);
        // Gives a late rematch button time to show up before its absence is asserted.
        Ann.Driver.Wait(.5);

        Assert.False(Ann.Driver.IsVisible("Buttons/Rematch") || Ann.Driver.IsVisible("Opponent/Card"));
        Assert.True(Ann.Driver.IsVisible("Buttons/Leave"));
    }

    [Fact]
    public void ARequestAndItsAcceptanceDuringARaceAreListedAfterwards()
    {
        // Bob is racing when the request arrives, and later Ann is racing when it is accepted.
        // Neither can react at that moment, so both must find the news in the list after the race.
        Bob.StartSearch();
        Bob.WaitForRace();
        Ann.OpenFriendList();
        Ann.SendFriendRequest(Bob.Id);
        Ann.Driver.Tap("TempPanel_Ok");
        Ann.Driver.PressBack();
        ReturnToTheFriendList(Bob);

        Ann.StartSearch();
        Ann.WaitForRace();
        Bob.Driver.Tap("Tabs/Requests");
        Bob.Driver.Tap($"Friend{Ann.Id}/Accept");
        ReturnToTheFriendList(Ann);

        Ann.Driver.WaitFor($"Friend{Bob.Id}/Play");

        // The match has to be left before the friend list can be opened, hence the fixed order.
        static void ReturnToTheFriendList(TestClient client)
        {
            client.GiveUp();
            client.WaitForRematchOffer();
            client.LeaveMatching();
            client.OpenFriendList();
        }
    }

    [Fact]
    public void ANewFriendCanInviteRightAfterAcceptingTheRequest()
    {
        Ann.OpenFriendList();
        Ann.SendFriendRequest(Bob.Id);
        Ann.Driver.Tap("TempPanel_Ok");
        Ann.Driver.PressBack();
        Bob.OpenFriendList();
        Bob.Driver.Tap("Tabs/Requests");
        Bob.Driver.Tap($"Friend{Ann.Id}/Accept");
        Bob.Driver.Tap("AcceptFriendPopup/Ok");
        // Changes the tab without reopening the list, so the new friend must already be there and
        // ready to be invited.
        Bob.Driver.Tap("Tabs/Friends");

        Bob.Invite(Ann.Id);

        Ann.Driver.Tap("Popup_ChoosePlay/Accept");
        Ann.WaitForRace();
    }

    [Fact]
    public void ADeclinedInvitationCanBeRepeatedAndTheBackKeyAnswersNothing()
    {
        InviteBob();
        // Each round declines the invitation sent before it and sends the next. After two refusals
        // the third invitation is still open and is accepted below the loop.
        for (int i = 0; i < 2; i++)
        {
            Bob.Driver.WaitFor("Popup_ChoosePlay/Reject");
            // The back key is pressed on both sides. The invitation must survive it, or there
            // would be nothing left to cancel or reject.
            Bob.Driver.PressBack();
            Ann.Driver.PressBack();
            Ann.Driver.WaitFor("RequestPlayPopup/Cancel");
            Bob.Driver.Tap("Popup_ChoosePlay/Reject");

            Assert.Contains(Refusal, MessageOf(Ann));
            Ann.Driver.Tap("TempPanel_Ok");
            Ann.Invite(Bob.Id);
        }

        Bob.Driver.Tap("Popup_ChoosePlay/Accept");
        Ann.WaitForRace();
    }

    [Fact]
    public void AnInvitationClosesTheCharacterSelection()
    {
        Bob.Driver.Tap("SelectStage/Enter");
        Bob.Driver.WaitUntil(() => Scenes.FindOfType<LobbyMenuSelectCharacter>() is not null);

        InviteBob();
        Bob.Driver.Tap("Popup_ChoosePlay/Reject");

        // A search begun from the lobby would fail if the character selection were still in the
        // way.
        Bob.StartSearch();
    }

    [Fact]
    public void AnUnansweredInvitationCountsDownAndWaitsAtZero()
    {
        InviteBob();
        // The countdown starts at 50, so 49 seconds later one is left. Three more seconds pass
        // zero, where the display must stop and the invitation must stay open until it is
        // cancelled.
        Ann.Driver.WaitFor("00:50", timeoutSeconds: .5);
        Ann.Driver.Wait(49);
        Assert.Equal("00:01", Ann.Driver.TextOf("RequestPlayPopup/Time"));
        Ann.Driver.Wait(3);
        Assert.Equal("00:00", Ann.Driver.TextOf("RequestPlayPopup/Time"));

        Ann.Driver.Tap("RequestPlayPopup/Cancel");
        // Cancelling leaves Bob's question open, so he still has to answer it. The invitation in
        // the other direction then shows that neither side stayed blocked.
        Bob.Driver.Tap("Popup_ChoosePlay/Reject");
        Bob.OpenFriendList();
        Bob.Invite(Ann.Id);
        Ann.Driver.WaitFor("Popup_ChoosePlay/Accept");
    }

    [Fact]
    public void AFriendWhoAcceptsACancelledInvitationReturnsToTheLobbyAlone()
    {
        InviteBob();
        Ann.Driver.Tap("RequestPlayPopup/Cancel");

        Bob.Driver.Tap("Popup_ChoosePlay/Accept");
        // Bob enters the matching although nobody waits for him there, and must be brought back to
        // the lobby by himself within 25 seconds.
        Bob.WaitFor(MatchingState.Find);
        Bob.Driver.WaitUntil(() => Bob.IsInLobby, timeoutSeconds: 25);

        Assert.True(Ann.Driver.IsVisible("Popup_FriendList/Find"));
        _duel.AssertGold(0, 0);
    }

    [Fact]
    public void AnInvitationDuringARaceIsDeclinedAndLeavesTheOpponentAlone()
    {
        Ann.Befriend(Bob);
        Ann.OpenFriendList();
        Bob.StartSearch();
        Bob.WaitForRace();

        Ann.Invite(Bob.Id);

        Assert.Contains(Refusal, MessageOf(Ann));
        Bob.GiveUp();
        Bob.WaitForRematchOffer();
        // Bob was racing against a bot. Had the invitation disturbed the match, another opponent
        // or none would be named here.
        Assert.StartsWith("Bot", Bob.Driver.TextOf("Opponent/Name"));
    }

    [Fact]
    public void AFriendWhoWentOfflineCountsAsDeclining()
    {
        Ann.Befriend(Bob);
        Ann.OpenFriendList();
        // Longer than the test lasts, so that Bob doesn't reconnect before he is invited.
        Bob.Lobby.Cut(seconds: 60);
        Ann.Driver.Wait(1);

        Ann.Invite(Bob.Id);

        Assert.Contains(Refusal, MessageOf(Ann));
    }

    [Fact]
    public void OnlyTheInvitedFriendsAnswerCounts()
    {
        InviteBob();

        // An accepting answer from player 7, who was not invited. Ann must keep waiting, and after
        // Bob's own answer the single matchtarget must name him.
        Ann.Lobby.Inject("resultfriendmatch", """{"target":"7","result":0,"other":{"lumoid":"7"}}""");
        Ann.Driver.Wait(1);
        Assert.True(Ann.Driver.IsVisible("RequestPlayPopup/Cancel"));

        Bob.Driver.Tap("Popup_ChoosePlay/Accept");
        Ann.WaitForRace();
        Assert.Equal([Bob.Id], Ann.Lobby.Payloads("matchtarget").Select(payload => $"{payload["target"]}"));
    }

    [Fact]
    public void ARemovedFriendLeavesBothListsOnceManagingHasEnded()
    {
        Ann.Befriend(Bob);
        Ann.OpenFriendList();
        Bob.OpenFriendList();
        Ann.Driver.Tap("Manage");
        Bob.Driver.Tap("Manage");

        Ann.Driver.Tap($"Friend{Bob.Id}/Erase");
        Ann.Driver.WaitFor("NoFriend");
        // By now the news has had time to reach Bob, and yet his row stays while he is managing.
        // It goes when he taps Manage again.
        Bob.Driver.Wait(1);
        Assert.True(Bob.Driver.IsVisible($"Friend{Ann.Id}/Erase"));

        Bob.Driver.Tap("Manage");
        Bob.Driver.WaitFor("NoFriend");
    }

    /// <summary>
    /// Ann learns of the deletion either by erasing the friend or by an invitation that fails. Both
    /// must empty her list.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFriendWhoDeletedTheAccountLeavesTheList(bool isErased)
    {
        Ann.Befriend(Bob);
        Ann.OpenFriendList();
        // Sent straight through the network, without Bob's menus, since only Ann's side is tested.
        Bob.Ask((network, callback) => network.Request_UnRegist(callback));

        if (isErased)
        {
            Ann.Driver.Tap("Manage");
            Ann.Driver.Tap($"Friend{Bob.Id}/Erase");
        }
        else
        {
            Ann.Invite(Bob.Id);
            Ann.Driver.Tap("TempPanel_Ok");
        }

        Ann.Driver.WaitFor("NoFriend");
    }

    /// <summary>
    /// Accepting gives each client one friend and rejecting gives none. In both cases the question
    /// closes and no request is left over.
    /// </summary>
    [Theory]
    [InlineData("Accept", 1)]
    [InlineData("Reject", 0)]
    public void TheOpponentsRequestIsAnsweredAfterTheRace(string button, int friends)
    {
        _duel.PlayToRematchOffer();
        // Ann stays at the rematch screen, where the request must reach her as a question.
        Bob.LeaveMatching();
        Bob.OpenFriendList();
        Bob.SendFriendRequest(Ann.Id);
        Bob.Driver.Tap("TempPanel_Ok");

        Ann.Driver.Tap($"ChooseFriendPopup/{button}");
        Ann.Driver.Wait(1);

        Assert.False(Ann.Driver.IsVisible($"ChooseFriendPopup/{button}"));
        Assert.Empty(Ann.User.aPlayerRequestFriendList);
        Assert.All(_duel.World.Clients, client => Assert.Equal(friends, client.User.aPlayerFollowingFriendList.Count));
    }

    [Fact]
    public void ARefusedAcceptanceAfterTheRaceIsExplained()
    {
        _duel.PlayToRematchOffer();
        Bob.LeaveMatching();
        Bob.OpenFriendList();
        Bob.SendFriendRequest(Ann.Id);

        // Accepting uses the same call as Bob's request, so the refusal is queued on Ann's wire
        // and not on his.
        Ann.Wire.Next("requestfriend", Fault.Refuse(701));
        Ann.Driver.Tap("ChooseFriendPopup/Accept");

        Ann.Driver.WaitFor("Ui_Friends_Full");
    }

    /// <summary>
    /// Waits for the button first, because the text can't be read before the popup is there.
    /// </summary>
    private static string MessageOf(TestClient client)
    {
        client.Driver.WaitFor("TempPanel_Ok");
        return client.Driver.TextOf("Popup_Common/Message");
    }

    /// <summary>
    /// Ends with Ann waiting for the answer and Bob being asked. The two must not be friends yet.
    /// </summary>
    private void InviteBob()
    {
        Ann.Befriend(Bob);
        Ann.OpenFriendList();
        Ann.Invite(Bob.Id);
    }
}
