/*
 * Checks devices, starts sessions and ends them. CheckPrevious and LogIn both identify the member
 * and device through Authenticate; LogIn then finds or creates the account, starts a new day if
 * one is due, saves, opens the session and replies with the player's whole state. LogOut needs
 * only the cookie. The dispatcher calls these directly, without the sequence check and kept
 * replies of other requests, so a login that is sent again runs again.
 */
namespace Climbrace.Backend.Requests;

/// <summary>
/// The requests that begin and end a session. They identify the device by its "udid" or by the cookie.
/// </summary>
internal sealed class LoginRequests(Services services)
{
    private const string CookiePrefix = "sid=";
    private const int AccountType = 2;
    private const int NoComeback = -1;

    private readonly ILogger _log = services.Logs.CreateLogger<LoginRequests>();

    /// <summary>
    /// Only asks whether the member is active elsewhere. It starts no session and saves nothing.
    /// </summary>
    public HttpReply CheckPrevious(Form form)
    {
        var (member, device) = Authenticate(form);
        if (services.Sessions.IsActiveOnAnotherDevice(member, device))
            throw new Refusal(SESSION_DUPLICATED);
        return HttpReply.JsonText(Replies.Success());
    }

    public HttpReply LogIn(Form form)
    {
        var (member, device) = Authenticate(form);
        // The first login creates the account, and only then is the platform nickname read.
        var account = services.Accounts.Find(form.Text("id"))
            ?? services.Accounts.Create(member, Nicknames.FromPlatform(form.Text("platform_nickname"), member));

        account.Progress.ZoneOffset = form.Int("time_zone_offset", -PlayerTime.MaxZoneOffset, PlayerTime.MaxZoneOffset);
        account.LimitWaits();
        // Kept in a variable because the reply needs the answer after the new day has been
        // started, when the property may say otherwise.
        bool isNewDay = account.IsNewDayDue;
        int comeback = isNewDay ? account.StartNewDay(services.Random) : NoComeback;
        account.LastLogin = account.Time.Now;
        // The account is saved here because the dispatcher saves only for requests that run
        // through a Handler.
        services.Accounts.Save(account);

        // The token goes into the reply as "sessionid", which later requests send along with the
        // id. The cookie serves logout. The dispatcher refuses later requests whose "httpseq" is
        // below the session's.
        var (token, cookie) = services.Sessions.Start(member, device, form.Int("httpseq"));
        object reply = WireJson.Merge(
            new { sessionid = token, sleep_user_flag = comeback },
            WholeState(account, isNewDay),
            // The client logs in this way again, and a linked player may have signed in as the device's guest.
            new { platform = form.OptionalText("platform") ?? member.Platform },
            ConflictInfo(member, device, form.OptionalText("conflict_id") ?? ""));
        _log.LogInformation("Player {Id} logged in", member.Id);
        return HttpReply.JsonText(Replies.Success(reply)) with { SetCookie = $"{CookiePrefix}{cookie}; Path=/; HttpOnly" };
    }

    public HttpReply LogOut(string? cookieHeader)
    {
        // The client echoes the whole Set-Cookie value, attributes included.
        string[] cookies = (cookieHeader ?? "").Split(';', StringSplitOptions.TrimEntries);
        // From "sid=abc; Path=/; HttpOnly" this picks "sid=abc" and ends the session of "abc".
        // Without such a cookie nothing is ended, and the reply is still a success.
        if (cookies.FirstOrDefault(cookie => cookie.StartsWith(CookiePrefix, StringComparison.Ordinal)) is { } ours)
            services.Sessions.EndByCookie(ours[CookiePrefix.Length..]);
        return HttpReply.JsonText(Replies.Success());
    }

    // Member ids are public, so only a device that the member login has registered may use one.
    private (Member Member, byte[] Device) Authenticate(Form form)
    {
        // The hash stands for the device in the lookups that follow, so it must be made the same
        // way as when the device was registered.
        byte[] device = Secret.Hash(form.Text("udid"));
        return (services.Members.FindRegistered(form.Text("id"), device) ?? throw new Refusal(INVALID_USERINFO), device);
    }

    /// <summary>
    /// Joins the replies of the separate list requests, so the client has them all after one login.
    /// Quests are marked as reset only on a new day and once the tutorial is finished.
    /// </summary>
    private object WholeState(Account account, bool isNewDay) => WireJson.Merge(ProfileRequests.Profile(account), new
    {
        id = account.Id,
        account_type = AccountType,
        country = account.Member.Country,
        updated_quests = account.Quests.Changed.Where(quest => quest.IsComplete).Select(Replies.Quest),
        shop = ShopRequests.List(account),
        dailyReward = AttendanceRequests.List(account),
        character = CharacterRequests.List(account),
        tutorials = TutorialRequests.List(account),
        quests = QuestRequests.List(account, isReset: isNewDay && account.Tutorial.IsFinished),
        accs = AccessoryRequests.List(account),
        competition = LeagueRequests.Standings(account, services.Accounts),
    });

    private object? ConflictInfo(Member member, byte[] device, string guestId)
    {
        // The guest account is looked up only if the members are in conflict. If there is no
        // conflict or no such account, null leaves "conflict_info" out of the reply.
        if (!services.Members.IsInConflict(member, device, guestId) || services.Accounts.Find(guestId) is not { } guest)
            return null;

        var summary = new
        {
            id = guest.Id,
            nickname = guest.Nickname,
            characters = guest.Characters.Owned.Select(Replies.Character),
            accessories = guest.Accessories.Owned.Select(Replies.Accessory),
        };
        return new { conflict_info = WireJson.Merge(summary, Replies.Balances(guest.Wallet)) };
    }
}
