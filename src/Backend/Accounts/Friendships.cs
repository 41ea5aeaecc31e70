using Microsoft.Data.Sqlite;

namespace Climbrace.Backend.Accounts;

/// <summary>
/// An entry of a friend list: a friend, or a player whose request waits for an answer. The counts are the owner's results
/// in friend matches against the other.
/// </summary>
public sealed record Friendship(
    Member Other, string Nickname, DateTime? LastLogin, bool IsAccepted, DateTime Since, int Wins, int Losses, int Draws);

/// <summary>
/// Friends and friend requests. A request appears only in the list of the player who has to answer it.
/// </summary>
public sealed class Friendships(Store store)
{
    // Every race waits while a list is read. A list that was longer before there was a limit stays as it is.
    private const int MaxFriends = 200;

    private const int MaxWaitingRequests = 100;

    // Leaves out the accounts' progress, which takes far longer to load.
    private const string Select =
        $"""
        SELECT {Member.Columns}, nickname, last_login, is_accepted, since, wins, losses, draws
        FROM friendship JOIN account ON number = other JOIN member ON member.account = other
        WHERE owner = $1
        """;

    public List<Friendship> Of(Account owner) => store.Query($"{Select} ORDER BY since, other", Read, owner.Number);

    /// <summary>The entry for <paramref name="other"/> in the owner's list; null if there is none.</summary>
    public Friendship? Find(Account owner, Account other) =>
        store.Query($"{Select} AND other = $2", Read, owner.Number, other.Number).SingleOrDefault();

    /// <summary>Without the players whose requests wait for an answer.</summary>
    public List<Member> FriendsOf(Account owner) => store.Query(
        $"SELECT {Member.Columns} FROM friendship JOIN member ON account = other WHERE owner = $1 AND is_accepted",
        Member.Read,
        owner.Number);

    /// <summary>Bots accept at once, and so does a player who has already asked the sender.</summary>
    /// <exception cref="Refusal">
    /// One of the two has too many friends, or too many requests wait for the target's answer.
    /// </exception>
    public void Request(Account sender, Account target)
    {
        CheckFriendLimit(sender, target);
        if (target.IsBot || HasRequest(sender, from: target))
        {
            Befriend(sender, target);
            return;
        }

        if (CountEntries(target, isAccepted: false) >= MaxWaitingRequests)
            throw new Refusal(CANNOT_CREATE_PVP_FRIEND);
        store.Execute(
            "INSERT OR IGNORE INTO friendship (owner, other, is_accepted, since) VALUES ($1, $2, 0, $3)",
            target.Number, sender.Number, sender.Time.Now);
    }

    /// <exception cref="Refusal">There is no such request, or one of the two has too many friends.</exception>
    public void Accept(Account owner, Account sender)
    {
        if (!HasRequest(owner, from: sender))
            throw new Refusal(CANNOT_UPDATE_PVP_FRIEND_STATUS);
        CheckFriendLimit(owner, sender);
        Befriend(owner, sender);
    }

    /// <summary>Ends a friendship or rejects a request.</summary>
    public void Remove(Account one, Account other) => store.Execute(
        "DELETE FROM friendship WHERE (owner, other) IN (VALUES ($1, $2), ($2, $1))", one.Number, other.Number);

    /// <summary>Adds a friend match to both sides' records. Does nothing if the friendship has ended.</summary>
    public void CountMatch(Account winner, Account loser, bool isDraw)
    {
        int decided = isDraw ? 0 : 1;
        Count(winner, loser, wins: decided, losses: 0);
        Count(loser, winner, wins: 0, losses: decided);

        void Count(Account owner, Account other, int wins, int losses) => store.Execute(
            """
            UPDATE friendship SET wins = wins + $3, losses = losses + $4, draws = draws + $5
            WHERE owner = $1 AND other = $2
            """,
            owner.Number, other.Number, wins, losses, 1 - decided);
    }

    private static Friendship Read(SqliteDataReader row) => new(
        Member.Read(row), row.GetString(4), row.GetUtcOrNull(5), row.GetBoolean(6), row.GetUtc(7),
        row.GetInt32(8), row.GetInt32(9), row.GetInt32(10));

    // Bots have no limit, because nothing reads their lists.
    private void CheckFriendLimit(Account one, Account other)
    {
        if (IsFull(one) || IsFull(other))
            throw new Refusal(CANNOT_CREATE_PVP_FRIEND);

        bool IsFull(Account player) => !player.IsBot && CountEntries(player, isAccepted: true) >= MaxFriends;
    }

    private long CountEntries(Account owner, bool isAccepted) => store.QueryNumber(
        "SELECT COUNT(*) FROM friendship WHERE owner = $1 AND is_accepted = $2", owner.Number, isAccepted)!.Value;

    private bool HasRequest(Account owner, Account from) => store.Exists(
        "SELECT 1 FROM friendship WHERE owner = $1 AND other = $2 AND NOT is_accepted", owner.Number, from.Number);

    private void Befriend(Account one, Account other) => store.Execute(
        """
        INSERT INTO friendship (owner, other, is_accepted, since) VALUES ($1, $2, 1, $3), ($2, $1, 1, $3)
        ON CONFLICT DO UPDATE SET is_accepted = 1, since = $3 WHERE NOT is_accepted
        """,
        one.Number, other.Number, one.Time.Now);
}
