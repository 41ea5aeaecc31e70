using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Climbrace.Backend.Accounts;

/// <summary>An identity on the platform. Its game account is created by its first login.</summary>
public sealed record Member(long Id, string Country, DateTime Created, string? FacebookUser)
{
    internal const string Columns = "id, country, created, facebook_user";

    /// <summary>Players' ids have ten digits. A bot's is its account number.</summary>
    internal const int SmallestPlayerId = 1_000_000_000;

    public bool IsBot => Id < SmallestPlayerId;

    public string Platform => IsBot ? "BOT" : FacebookUser is null ? "guest" : "facebook";
    public string PlatformId => FacebookUser ?? "";

    /// <summary>Empty for players, whose portraits the client derives from the platform.</summary>
    public string PortraitUrl => IsBot ? Bots.PortraitUrl(Id) : "";

    /// <summary>Null unless the text is a number exactly as the server writes it.</summary>
    public static long? ParseId(string? text) =>
        long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out long id) && $"{id}" == text ? id : null;

    internal static Member Read(SqliteDataReader row) =>
        new(row.GetInt64(0), row.GetString(1), row.GetUtc(2), row.GetStringOrNull(3));
}

/// <summary>Members and the devices that may log in as them. A device is the hash of its secret "udid".</summary>
public sealed class Members(Store store, Calendar calendar, Random random)
{
    /// <summary>
    /// The device's guest, created on first use. It remains the same member when a Facebook user has taken it over, so
    /// that a client which missed the end of that login still reaches its account.
    /// </summary>
    public Member SignInAsGuest(byte[] device, string country)
    {
        var member = FindGuest(device) ?? Create(country);
        Register(device, member, conflict: null, isGuest: true);
        return member;
    }

    /// <summary>
    /// A Facebook user without a member takes over the device's guest; one who has a member conflicts with it.
    /// </summary>
    public (Member Member, Member? Conflict) SignInWithFacebook(byte[] device, string user, string country)
    {
        var guest = FindGuest(device) is { FacebookUser: null } unlinked ? unlinked : null;
        if (Find($"SELECT {Member.Columns} FROM member WHERE facebook_user = $1", user) is { } known)
        {
            Register(device, known, conflict: guest);
            return (known, guest);
        }

        var member = (guest ?? Create(country)) with { FacebookUser = user };
        store.Execute("UPDATE member SET facebook_user = $1 WHERE id = $2", user, member.Id);
        store.Execute("UPDATE device SET conflict = NULL WHERE conflict = $1", member.Id);
        Register(device, member, conflict: null);
        return (member, null);
    }

    /// <summary>Null unless this device has signed in as that member.</summary>
    public Member? FindRegistered(string id, byte[] device) => Find(
        $"SELECT {Member.Columns} FROM device JOIN member ON id = member WHERE udid_hash = $1 AND member = $2",
        device, Member.ParseId(id));

    /// <summary>Whether the member login named that guest to this device, and the player has not chosen yet.</summary>
    public bool IsInConflict(Member member, byte[] device, string guestId) => store.Exists(
        "SELECT 1 FROM device WHERE udid_hash = $1 AND member = $2 AND conflict = $3",
        device, member.Id, Member.ParseId(guestId));

    /// <summary>Lets the device reach this member by signing in as a guest.</summary>
    public void SetGuest(byte[] device, Member member) =>
        store.Execute("UPDATE device SET is_guest = (member = $2) WHERE udid_hash = $1", device, member.Id);

    /// <summary>Hands an account to a member that has none.</summary>
    public void MoveAccount(Account account, Member target)
    {
        store.Execute("UPDATE member SET account = NULL WHERE account = $1", account.Number);
        store.Execute("UPDATE member SET account = $1 WHERE id = $2", account.Number, target.Id);
    }

    /// <summary>
    /// Frees the member's devices and Facebook user. The id stays taken, but nobody can log in with it.
    /// </summary>
    public void Retire(Member member)
    {
        store.Execute("DELETE FROM device WHERE member = $1", member.Id);
        store.Execute("UPDATE device SET conflict = NULL WHERE conflict = $1", member.Id);
        store.Execute("UPDATE member SET facebook_user = NULL, country = '' WHERE id = $1", member.Id);
    }

    private Member? FindGuest(byte[] device) => Find(
        $"SELECT {Member.Columns} FROM device JOIN member ON id = member WHERE udid_hash = $1 AND is_guest", device);

    private Member? Find(string sql, params ReadOnlySpan<object?> arguments) =>
        store.Query(sql, Member.Read, arguments).SingleOrDefault();

    private Member Create(string country)
    {
        while (true)
        {
            var member = new Member(random.Next(Member.SmallestPlayerId, int.MaxValue), country, calendar.Now, FacebookUser: null);
            int inserted = store.Execute(
                "INSERT OR IGNORE INTO member (id, country, created) VALUES ($1, $2, $3)",
                member.Id, country, member.Created);
            if (inserted > 0)
                return member;
        }
    }

    private void Register(byte[] device, Member member, Member? conflict, bool isGuest = false) => store.Execute(
        """
        INSERT INTO device (udid_hash, member, conflict, is_guest) VALUES ($1, $2, $3, $4)
        ON CONFLICT DO UPDATE SET conflict = excluded.conflict
        """,
        device, member.Id, conflict?.Id, isGuest);
}
