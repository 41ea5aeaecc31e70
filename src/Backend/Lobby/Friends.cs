/*
 * Handles the friend events that the lobby server dispatches, and its regular tick. An invitation
 * lives in two places: the inviter's Invitation property says which one counts, and the
 * _invitations list lets Tick find those that run out. Invite fills both, or answers at once for a
 * bot or a failed check. AnswerInvitation clears the property and either pairs the two players or
 * declines; Tick later drops the list entry. The inviter hears the outcome as a
 * "resultfriendmatch" event.
 */
namespace Climbrace.Backend.Lobby;

/// <summary>Online notices, friend request notices and invitations. The friendships themselves change over HTTP.</summary>
internal sealed class Friends(
    Services services, Presence presence, Matchmaking matchmaking, Races races, BotOpponents bots, TimeProvider clock)
{
    private const int Accepted = 0;
    private const int Declined = 1;

    private const int InviterSeat = 0;
    private const int GuestSeat = 1;

    // Longer than the 50 s that the inviter's client counts down, and than a short loss of either connection.
    private static readonly TimeSpan InvitationLifetime = TimeSpan.FromMinutes(1);

    // A friend who has closed the game is offline for longer than one who is reconnecting.
    private static readonly TimeSpan MaxAbsence = TimeSpan.FromSeconds(20);

    /// <summary>
    /// May hold entries that are already answered or replaced; Tick tells them apart by comparing
    /// friend and timestamp with the inviter's Invitation.
    /// </summary>
    private readonly List<(LobbyPlayer Inviter, LobbyPlayer Friend, long SentAt)> _invitations = [];

    private static VuzaMapSpec Map => VuzaMapSpecTable.get.FindSpec(GameConfig.get.aFriendMatchVuzaMapSepcNo)!;

    public void AnnounceLogin(Account account)
    {
        foreach (var friend in services.Friendships.FriendsOf(account))
            presence.FindOnline($"{friend.Id}")?.Emit("connectedalarm", new { friendid = account.Id });
    }

    public void ListOnline(Request request)
    {
        // Bots have no socket, so they count as online.
        foreach (var friend in services.Friendships.FriendsOf(request.Account))
            if (friend.IsBot || presence.FindOnline($"{friend.Id}") is not null)
                request.Player.Emit("connectedfriend", new { friendid = $"{friend.Id}" });
    }

    public void RelayRequest(Request request)
    {
        // The target's side of the friendship must exist, so a client cannot announce a request
        // that it has not made over HTTP.
        if (services.Accounts.Find(request.Event.Text("target")) is not { } target
            || services.Friendships.Find(owner: target, request.Account) is not { } friendship)
        {
            return;
        }

        Relay(request, "addfriend");
        if (friendship.IsAccepted) // at once, as by a bot: the sender's client fetches its list only on this event
            request.Player.Emit("acceptfriend", new { lumoid = target.Id });
    }

    /// <summary>Checks no friendship, because clients also send this event after they have ended one.</summary>
    public void RelayAcceptance(Request request) => Relay(request, "acceptfriend");

    public void Invite(Request request)
    {
        var player = request.Player;
        string targetId = request.Event.Text("target");
        request.SelectCharacter();
        // A new attempt withdraws the previous invitation, even if this one fails. Its list entry
        // no longer matches and disappears without a second answer.
        player.Invitation = null;

        // Each failed check ends in a decline, so that the inviter gets an answer. The limit comes
        // first, so refused attempts use it up too.
        if (!player.CostlyRequests.TryTake()
            || services.Accounts.Find(targetId) is not { } target
            || services.Friendships.Find(request.Account, target) is not { IsAccepted: true }
            || Admit(player) is not { } inviter)
        {
            Decline(player, targetId);
        }
        else if (target.IsBot)
        {
            var bot = bots.Equip(target, Map, inviter.Player.Character);
            Pair(player).Bot = bot;
            Accept(player, bot);
        }
        else if (presence.FindOnline(target.Id) is { Race: null } friend)
        {
            // Both places need the same timestamp, because it distinguishes two invitations to the
            // same friend.
            long now = clock.GetTimestamp();
            player.Invitation = (friend.Id, now);
            _invitations.Add((player, friend, now));
            friend.Emit("friendmatch", new { target = player.Id, other = inviter.ToProfile(InviterSeat) });
        }
        else
            Decline(player, targetId);
    }

    public void AnswerInvitation(Request request)
    {
        var player = request.Player;
        bool isAccepted = request.Event.Int("result") == Accepted;
        request.SelectCharacter();
        // Only the friend named in the inviter's current invitation can answer it. Late, repeated
        // or made-up answers are ignored.
        if (presence.FindOnline(request.Event.Text("target")) is not { Invitation: { } invitation } inviter
            || invitation.Friend != player.Id)
        {
            return;
        }

        inviter.Invitation = null;
        // The inviter may have entered a race since inviting, and the guest may not be admitted;
        // an acceptance then turns into a decline.
        if (isAccepted && inviter.Race is null && Admit(player) is { } guest)
        {
            Pair(inviter, player);
            Accept(inviter, guest);
        }
        else
            Decline(inviter, player.Id);
    }

    /// <summary>Declines for the friends who do not answer or have closed the game.</summary>
    public void Tick()
    {
        // Runs backwards, so that RemoveAt does not shift entries that are still to be visited.
        for (int i = _invitations.Count - 1; i >= 0; i--)
        {
            var (inviter, friend, sentAt) = _invitations[i];
            bool isPending = inviter.Invitation == (friend.Id, sentAt);
            // While the inviter is offline, a friend's absence does not end the invitation, but
            // its lifetime still does.
            bool isOver = clock.GetElapsedTime(sentAt) >= InvitationLifetime
                || inviter.Connection is not null && IsGone(friend); // an offline inviter would miss the answer
            if (isPending && !isOver)
                continue;
            _invitations.RemoveAt(i);
            if (!isPending)
                continue;
            inviter.Invitation = null;
            Decline(inviter, friend.Id);
        }
    }

    private bool IsGone(LobbyPlayer friend) =>
        friend.Connection is null && clock.GetElapsedTime(friend.GoneSince) >= MaxAbsence;

    private Entrant? Admit(LobbyPlayer player) => races.Admit(player, RaceMode.Friend, Map);

    private Pairing Pair(params LobbyPlayer[] players)
    {
        // A player who is still searching for an opponent could otherwise be matched a second
        // time.
        foreach (var player in players)
            matchmaking.Leave(player);
        var pairing = Pairing.Create(RaceMode.Friend, Map, players);
        pairing.IsInvitation = true;
        return pairing;
    }

    private void Relay(Request request, string name)
    {
        // The limit is tested last, so a notice to an offline target costs the sender nothing.
        if (presence.FindOnline(request.Event.Text("target")) is { } target && request.Player.CostlyRequests.TryTake())
            target.Emit(name, new { lumoid = request.Player.Id });
    }

    private static void Accept(LobbyPlayer inviter, Entrant guest) => inviter.Emit(
        "resultfriendmatch", new { target = guest.Player.Account, result = Accepted, other = guest.ToProfile(GuestSeat) });

    // The client needs all three members.
    private static void Decline(LobbyPlayer inviter, string target) =>
        inviter.Emit("resultfriendmatch", new { target, result = Declined, other = new { } });
}
