/*
 * Turns a posted form into a member and answers with that member's record. Handle checks the
 * route, runs SignIn inside one store transaction and passes the result to ToRecord. SignIn
 * recognises the device by a hash and takes either the guest or the Facebook path; the latter can
 * also yield a second, conflicting member, whose id goes into the reply.
 */
namespace Climbrace.Backend.Platform;

/// <summary>
/// POST /sdk/login: signs a device in as a member, after which it may log in to the game with that id.
/// </summary>
internal sealed class MemberLogin(Services services, SimulatedFacebook facebook)
{
    private const string UnknownCountry = "00";

    public HttpReply Handle(HttpCall call)
    {
        if (call is not { Method: "POST", Path: "/sdk/login" })
            return HttpReply.NotFound;

        try
        {
            var (member, conflict) = services.Store.Transaction(() => SignIn(new(call.Body), call.IsLoopback));
            return HttpReply.Json(new { response_code = 0, value = new { member = ToRecord(member, conflict) } });
        }
        catch (Refusal)
        {
            // The code of the refusal is dropped, so a bad udid, a wrong token and an unknown
            // provider all look the same to the client.
            return HttpReply.Json(new { response_code = 300, result_msg = "LOGIC_FAIL" });
        }
    }

    private (Member Member, Member? Conflict) SignIn(Form form, bool isLoopback)
    {
        string udid = form.Text("udid");
        if (!Secret.IsWellFormed(udid))
            throw Refusal.Malformed();

        // From here on only the hash is passed along, so the member store does not receive the
        // udid itself.
        byte[] device = Secret.Hash(udid);
        // A country that the table does not know becomes "00", and a known one is passed on in the
        // table's spelling, not the client's.
        string country = CountrySpecTable.get.FindSpec(form.OptionalText("country") ?? "")?.aCountryCode
            ?? UnknownCountry;
        // A Facebook sign-in that comes from another machine, or whose token was issued to a
        // different user, fails the guard and falls to the last arm, just like an unknown
        // provider.
        return form.Text("provider") switch
        {
            "GUEST" => (services.Members.SignInAsGuest(device, country), null),
            "FB" when isLoopback && facebook.IsTokenOf(form.Text("serial"), form.Text("token")) =>
                services.Members.SignInWithFacebook(device, form.Text("serial"), country),
            _ => throw Refusal.Malformed(),
        };
    }

    // The client demands every key, also those of features that this platform does not have.
    private object ToRecord(Member member, Member? conflict)
    {
        // The fields of an anonymous object need a type, which a bare null does not have.
        const string? none = null;
        bool isGuest = member.FacebookUser is null;
        // The result depends on the Kind of the date: DateTimeOffset takes an unspecified one for
        // local time.
        long created = new DateTimeOffset(member.Created).ToUnixTimeMilliseconds();
        return new
        {
            member_id = member.Id,
            nickname = services.Accounts.Find($"{member.Id}")?.Nickname,
            email = none,
            is_guest_login = isGuest,
            reg_nation = member.Country,
            locale = none,
            conflict_member_id = conflict?.Id,
            status_cd = "NORMAL",
            anonymous_yn = isGuest ? "Y" : "N",
            provider_display_name = none,
            profile_img_url = none,
            profile_img_url_raw = none,
            friend_accept_cd = "ALL",
            feeling = none,
            reg_ip = none,
            reg_path = "GAME",
            recent_app_id = none,
            recent_app_title = "Climbrace",
            pushgroup = none,
            adult_auth_yn = "N",
            adult_auth_dt = none,
            sanction = "N",
            new_msg_yn = "N",
            last_msg_dt = none,
            crt_dt = created,
            upd_dt = created,
            recent_login_dt = new DateTimeOffset(services.Calendar.Now).ToUnixTimeMilliseconds(),
            member_achievement_summary = new { },
            achieve_detail_info_list = Array.Empty<object>(),
        };
    }
}
