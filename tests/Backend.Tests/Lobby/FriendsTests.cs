/*
 * Tests what friends can do through the lobby: see each other online, relay requests, and invite
 * each other to a match that costs no gold. The constructor connects Ann and Bob and makes each a
 * friend of the other, and Ann a friend of the bot as well. A friend match runs in steps that the
 * tests interrupt at different points: an invitation, its answer, then a "matchtarget" from both
 * sides, which Rematch sends. Time moves only through LobbyFixture.Run, so a reply expected
 * without a Run has to come at once.
 */
using static Climbrace.Backend.Tests.Lobby.LobbyFixture;

namespace Climbrace.Backend.Tests.Lobby;

public sealed class FriendsTests : IDisposable
{
    /// <summary>
    /// Befriend looks this id up like any player's, so the bot has an account of its own.
    /// </summary>
    private const string Bot = "7";

    private readonly LobbyFixture _lobby = new();
    private readonly LobbyUser _ann;
    private readonly LobbyUser _bob;

    public FriendsTests()
    {
        _ann = _lobby.Join();
        _bob = _lobby.Join();
        _lobby.Befriend(_ann.Id, _bob.Id);
        _lobby.Befriend(_ann.Id, Bot);
    }

    public void Dispose() => _lobby.Dispose();

    [Fact]
    public void OnlyFriendsSeeEachOtherOnline()
    {
        var eve = _lobby.Join();
        // With Bob offline the bot is the one friend to report; Expect would fail on a second
        // "connectedfriend".
        _bob.Disconnect();
        _ann.Emit("connectedfriend");
        _ann.Expect("connectedfriend", new { friendid = Bot });

        // The same login on a new socket is the same account, so Ann hears of Bob's return under
        // his old id.
        _lobby.Join(_bob.Login);
        _ann.Expect("connectedalarm", new { friendid = _bob.Id });
        Assert.Empty(eve.Events);
    }

    [Fact]
    public void AFriendRequestIsRelayedOnlyIfItExists()
    {
        var eve = _lobby.Join();
        eve.Emit("addfriend", new { target = _ann.Id, ismatching = 0 });
        Assert.Empty(_ann.Events);

        // The same message is relayed once the request is stored, which shows that the server
        // checks its own records and not the sender's claim.
        _lobby.Servers.Services.Friendships.Request(eve.Account, _ann.Account);
        eve.Emit("addfriend", new { target = _ann.Id, ismatching = 0 });
        _ann.Expect("addfriend", new { lumoid = eve.Id });
        Assert.Empty(eve.Events);

        _ann.Emit("addfriend", new { target = Bot, ismatching = 0 });
        _ann.Expect("acceptfriend", new { lumoid = Bot });
    }

    [Fact]
    public void AFriendMatchCountsForQuestsButNotForGoldOrStatistics()
    {
        _ann.Invite(_bob.Id);
        Assert.Equal(_ann.Id, $"{_bob.Take("friendmatch")!["other"]!["lumoid"]}");
        _bob.AnswerInvitation(_ann.Id, result: 0);
        // Accepting is not enough to start: the race is offered when both sides have also sent
        // "matchtarget".
        _bob.Rematch(_ann.Id);
        Assert.Equal(0, (int)_ann.Take("resultfriendmatch")!["result"]!);
        _ann.Rematch(_bob.Id);
        _lobby.Race(winner: _ann, loser: _bob);
        _lobby.Run(20);

        // Take fails if there are two results, so the 20 seconds above also show that the race is
        // settled once.
        var result = _ann.Take("resultinfo")!;
        Assert.NotEmpty(result["quests"]!["win"]!["quests"]!.AsArray());
        Assert.Equal((StartGold, StartGold, 0), (_ann.Gold, _bob.Gold, _ann.Account.Progress.Wins));
        Assert.Empty(_ann.Account.Channels.Wins);
        Assert.Equal((1, 0, 0), RecordOf(_ann, against: _bob));
        Assert.Equal((0, 1, 0), RecordOf(_bob, against: _ann));

        // A rematch of a friend match is free as well. In a paid match the stake would be gone by
        // the time "matchinfo" arrives.
        _ann.Rematch(_bob.Id);
        _bob.Rematch(_ann.Id);
        _ann.Take("matchinfo");
        Assert.Equal(StartGold, _ann.Gold);
    }

    [Fact]
    public void ANewSocketDoesNotResetTheLimitOnInvitations()
    {
        // Uses up the allowance on the first socket. If the count belonged to the socket, the
        // invitation after the new login would get through.
        for (int i = 0; i < 11; i++)
            _ann.Invite(_bob.Id);
        _ann.Disconnect();
        var ann = _lobby.Join(_ann.Login);
        // Bob still holds invitations from the loop, which would hide whether the next one
        // arrives.
        _bob.Events.Clear();

        ann.Invite(_bob.Id);

        Assert.DoesNotContain("friendmatch", _bob.EventNames);
        _lobby.Run(10);
        ann.Invite(_bob.Id);
        Assert.Contains("friendmatch", _bob.EventNames);
    }

    [Theory]
    [InlineData("stranger")]
    [InlineData("offline")]
    [InlineData("declines")]
    [InlineData("leaves", 20)]
    [InlineData("does not answer", 60)]
    public void AFailedInvitationIsAnswered(string reason, int seconds = 0)
    {
        var target = reason == "stranger" ? _lobby.Join() : _bob;
        if (reason == "offline")
            target.Disconnect();
        _ann.Invite(target.Id);
        if (reason == "declines")
            target.AnswerInvitation(_ann.Id, result: 1);
        if (reason == "leaves")
            target.Disconnect();
        // The first three cases run for 0 seconds, which is no tick at all, so their answer must
        // be immediate. A friend who leaves gets some time to come back, and a silent one gets
        // longer.
        _lobby.Run(seconds);

        _ann.Expect("resultfriendmatch", new { target = target.Id, result = 1, other = new { } });
    }

    [Fact]
    public void AnInvitationOutlastsAShortLossOfBothConnections()
    {
        _ann.Invite(_bob.Id);
        _ann.Disconnect();
        _bob.Disconnect();
        // 15 seconds stay below the time after which a friend who left counts as gone; the case
        // "leaves" above waits 20.
        _lobby.Run(15);
        var (ann, bob) = (_lobby.Join(_ann.Login), _lobby.Join(_bob.Login));

        bob.AnswerInvitation(ann.Id, result: 0);
        // A timeout that was still pending would add a second "resultfriendmatch" in this minute,
        // and Take would fail.
        _lobby.Run(60);

        Assert.Equal(0, (int)ann.Take("resultfriendmatch")!["result"]!);
    }

    [Fact]
    public void AnInviterWhoWasOfflineStillLearnsThatTheFriendIsGone()
    {
        _ann.Invite(_bob.Id);
        _bob.Disconnect();
        _ann.Disconnect();
        // The invitation fails while Ann has no socket, so the answer has to be kept until she is
        // back.
        _lobby.Run(25);

        var ann = _lobby.Join(_ann.Login);
        _lobby.Run(1);

        ann.Expect("resultfriendmatch", new { target = _bob.Id, result = 1, other = new { } });
    }

    [Fact]
    public void AFriendWhoseInviterHasCancelledIsReleased()
    {
        _ann.Invite(_bob.Id);
        _bob.AnswerInvitation(_ann.Id, result: 0);
        _bob.Rematch(_ann.Id);
        // Ann never sends her own "matchtarget". Bob is still waiting after 14.5 seconds and is
        // released by 15.5.
        _lobby.Run(14.5);
        Assert.DoesNotContain("matchtarget", _bob.EventNames);
        _lobby.Run(1);
        _bob.Expect("matchtarget", new { lumoid = _ann.Id, state = 2 });
    }

    [Fact]
    public void AFriendWhoseInviterHasRestartedTheGameIsReleasedAtOnce()
    {
        _ann.Invite(_bob.Id);
        _ann.Disconnect();
        // This new login is what ends the invitation; a mere reconnection keeps it, as tested
        // above.
        _ann.Login.LogIn();
        _lobby.Join(_ann.Login);

        _bob.AnswerInvitation(_ann.Id, result: 0);
        _bob.Rematch(_ann.Id);

        _bob.Expect("matchtarget", new { lumoid = _ann.Id, state = 2 });
    }

    [Fact]
    public void ABotAcceptsAnInvitationButNoRematch()
    {
        _ann.Invite(Bot);
        var invited = _ann.Take("resultfriendmatch")!["other"]!["userInfo"]!.AsObject();
        Assert.False(invited.ContainsKey("jump_record"));

        _ann.Rematch(Bot);
        // The answer was taken above, so the single event left is "matchinfo". The bot must race
        // with the character that it showed when it accepted.
        var racing = _ann.Events.Single()[1]!["other"]!["userInfo"]!;
        Assert.Equal($"{invited["char_selection"]}", $"{racing["char_selection"]}");
        Assert.True(racing.AsObject().ContainsKey("jump_record"));
        _lobby.Finish(_lobby.Start(_ann), time: 0);

        _ann.Rematch(Bot);
        _ann.Expect("matchtarget", new { lumoid = Bot, state = 2 });
    }

    /// <summary>
    /// The record as the first player sees it, so a win for one is a loss for the other. The two
    /// must be friends, or Find has no entry to return.
    /// </summary>
    private (int Wins, int Losses, int Draws) RecordOf(LobbyUser player, LobbyUser against)
    {
        var entry = _lobby.Servers.Services.Friendships.Find(player.Account, against.Account)!;
        return (entry.Wins, entry.Losses, entry.Draws);
    }
}
