/*
 * Answers the requests that concern a whole account: its profile, nickname, lobby notice, the
 * choice between two conflicting accounts, and deletion. Each handler takes a Call, reads its
 * fields, works on the account or on the stores in Services, and returns the reply's members, or
 * null where it has none to add. Profile gathers its blocks from Replies and from the List methods
 * of the other request classes, and UserInfo extends it. Input that breaks a rule ends in a
 * Refusal before anything is changed.
 */
using System.Text.Json.Serialization;

namespace Climbrace.Backend.Requests;

/// <summary>The requests about the account as a whole.</summary>
internal static class ProfileRequests
{
    /// <summary>How long a phase of the client's start has taken.</summary>
    private sealed record Latency(
        [property: JsonPropertyName("type_string")] string? Phase, [property: JsonPropertyName("latency")] string? Seconds);

    /// <summary>The part of the login reply that "userinfo" refreshes.</summary>
    public static object Profile(Account account)
    {
        var progress = account.Progress;
        var profile = new
        {
            gsn = account.Number,
            nickname = account.Nickname,
            craft_point = account.Wallet.CraftPoints,
            tutorial_win_count = account.Tutorial.Wins,
            win = progress.Wins,
            lose = progress.Losses,
            draw = progress.Draws,
            freebiebox_watchad_flag = Replies.Flag(account.FreeRewards.HasWatchedBoxAd),
            channel = new { list = Replies.AllChannels(account) },
            freechargeRewards = FreeRewardRequests.List(account),
            gifts = GiftRequests.List(account),
            boxRewards = BoxRequests.List(account),
        };
        // Without a date the whole object is null, so the merged reply has no "insurance" member
        // at all.
        object? insurance = progress.LastInsurance is { } date ? new { insurance = date } : null;
        return WireJson.Merge(Replies.Balances(account.Wallet), profile, insurance);
    }

    public static object UserInfo(Call call) =>
        WireJson.Merge(Profile(call.Account), new { past_day = call.Account.IsLoginDue });

    public static object ChangeNickname(Call call)
    {
        // Trimming comes before the check, so the name that is validated, stored and echoed is the
        // same one.
        string nickname = call.Text("nickname").Trim();
        if (!Nicknames.IsValid(nickname))
            throw new Refusal(CANNOT_UPDATE_PVP_USER_NICKNAME);
        call.Account.Nickname = nickname;
        return new { nickname };
    }

    public static object LobbyNotice(Call call)
    {
        // The list is parsed and serialized again, so the log gets just the two fields of Latency
        // and not the client's raw text.
        string latencies = WireJson.Serialize(call.Form.List<Latency>("latencys"));
        call.Services.Logs.CreateLogger(typeof(ProfileRequests))
            .LogInformation("Player {Id} reports latencies {Latencies}", call.Account.Id, latencies);
        return new { message = call.Services.Settings.Notices.LobbyNoticeIn(call.Text("lang")) };
    }

    /// <summary>
    /// Settles a conflict: the chosen account belongs to this member from now on, and the other is deleted.
    /// </summary>
    public static object? ChooseAccount(Call call)
    {
        var (accounts, members) = (call.Services.Accounts, call.Services.Members);
        var own = call.Account;
        string guestId = call.Text("conflict_id");
        string choice = call.Text("choice_id");
        // Three things must hold: this member and device have a conflict with that guest account,
        // the guest account still exists, and the choice is one of the two. With own "A" and guest
        // "B", a choice of "C" is refused.
        if (!members.IsInConflict(own.Member, call.Session.Device, guestId)
            || accounts.Find(guestId) is not { } guest
            || (choice != guest.Id && choice != own.Id))
        {
            throw new Refusal(INVALID_USERINFO);
        }

        // A race is settled by the id that its player entered with.
        if (accounts.IsInOpenRace(guest))
            throw new Refusal(CANNOT_UPDATE_PVP_USER_LOGIN_INFO);
        // The account that was not chosen goes first, so own.Member is free of its old account
        // before the guest's is moved to it.
        accounts.Delete(choice == own.Id ? guest : own);
        if (choice == guest.Id)
            members.MoveAccount(guest, own.Member);
        // The guest's member ends whichever account won, and the device's guest becomes
        // own.Member. These calls read guest.Member after MoveAccount, so they rely on the object
        // still naming its former member.
        members.Retire(guest.Member);
        members.SetGuest(call.Session.Device, own.Member);
        call.Services.Sessions.End(guest.Member);
        return null;
    }

    public static object? DeleteAccount(Call call)
    {
        call.Services.Accounts.Delete(call.Account);
        call.Services.Members.Retire(call.Account.Member);
        return null;
    }
}
