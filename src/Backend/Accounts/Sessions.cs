namespace Climbrace.Backend.Accounts;

/// <summary>A member's current login.</summary>
/// <param name="Device">The hash of the "udid" that logged in.</param>
/// <param name="Sequence">The "httpseq" of the last request.</param>
public sealed record Session(long Member, byte[] Device, int Sequence);

/// <summary>At most one session for each member. Sessions survive a restart.</summary>
public sealed class Sessions(Store store, Calendar calendar)
{
    private static readonly TimeSpan MaxIdleTime = TimeSpan.FromDays(7);

    /// <summary>For this long after its last request, a device counts as still playing.</summary>
    private static readonly TimeSpan ActiveTime = TimeSpan.FromMinutes(5);

    private long _lastCheckedMember;

    /// <summary>Raised for each login, before its transaction commits.</summary>
    public event Action<Member>? Started;

    /// <summary>Replaces the member's session. The secrets are returned once and stored only as hashes.</summary>
    public (string Token, string Cookie) Start(Member member, byte[] device, int sequence)
    {
        string token = Secret.Create();
        string cookie = Secret.Create();
        End(member);
        store.Execute(
            """
            INSERT INTO session (member, token_hash, cookie_hash, udid_hash, sequence, last_used)
            VALUES ($1, $2, $3, $4, $5, $6)
            """,
            member.Id, Secret.Hash(token), Secret.Hash(cookie), device, sequence, calendar.Now);
        DeleteExpired();
        Started?.Invoke(member);
        return (token, cookie);
    }

    /// <summary>Null unless the token is that of the member's current, unexpired session.</summary>
    public Session? Find(string id, string token) => store.Query(
        "SELECT member, udid_hash, sequence FROM session WHERE member = $1 AND token_hash = $2 AND last_used > $3",
        row => new Session(row.GetInt64(0), row.GetFieldValue<byte[]>(1), row.GetInt32(2)),
        Member.ParseId(id), Secret.Hash(token), calendar.Now - MaxIdleTime).SingleOrDefault();

    /// <summary>Whether the member is still logged in on that session's device, if only by a later login.</summary>
    public bool HasSameDevice(Session session) =>
        store.Exists("SELECT 1 FROM session WHERE member = $1 AND udid_hash = $2", session.Member, session.Device);

    public void Touch(Session session, int sequence) => store.Execute(
        "UPDATE session SET sequence = $2, last_used = $3 WHERE member = $1", session.Member, sequence, calendar.Now);

    public bool IsActiveOnAnotherDevice(Member member, byte[] device) => store.Exists(
        "SELECT 1 FROM session WHERE member = $1 AND udid_hash <> $2 AND last_used > $3",
        member.Id, device, calendar.Now - ActiveTime);

    public void End(Member member) => store.Execute("DELETE FROM session WHERE member = $1", member.Id);

    public void EndByCookie(string cookie) =>
        store.Execute("DELETE FROM session WHERE cookie_hash = $1", Secret.Hash(cookie));

    /// <summary>
    /// Deletes the expired sessions among the next 20, and with them the kept replies. Each login goes on where the last
    /// one stopped. An index on the time would make every request slower.
    /// </summary>
    private void DeleteExpired()
    {
        long? last = store.QueryNumber(
            "SELECT max(member) FROM (SELECT member FROM session WHERE member > $1 ORDER BY member LIMIT 20)",
            _lastCheckedMember);
        store.Execute(
            "DELETE FROM session WHERE member > $1 AND member <= $2 AND last_used <= $3",
            _lastCheckedMember, last, calendar.Now - MaxIdleTime);
        _lastCheckedMember = last ?? 0;
    }
}
