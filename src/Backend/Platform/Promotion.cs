namespace Climbrace.Backend.Platform;

/// <summary>
/// The routes under /promo/, which advertise three invented games. <see cref="StaticFiles"/> has their art.
/// </summary>
internal static class Promotion
{
    // Clients replace this prefix with the address at which they reach us.
    private static readonly string Address = $"http://127.0.0.1:{Servers.DefaultPort}";

    private static readonly object[] Games =
        [Game(1, "Download now", hasTrailer: true), Game(2, "Play in the browser"), Game(3, "Coming soon")];

    public static HttpReply Handle(HttpCall call)
    {
        if (call is not { Method: "GET", Path: "/promo/register" or "/promo/list" })
            return HttpReply.NotFound;

        try
        {
            // Everyone gets the same list, so there is nothing to store about a member.
            var query = new Form(call.Query);
            query.Text("member_id");
            query.Int("app_id", min: 0);
            return HttpReply.Json(call.Path == "/promo/list" ? new { content_list = Games } : new { });
        }
        catch (Refusal refusal)
        {
            return HttpReply.BadRequest(refusal.Message);
        }
    }

    /// <summary>The simulated movie player shows a still image, so that is what a trailer links to.</summary>
    private static object Game(int number, string linkText, bool hasTrailer = false) => new
    {
        app_id = 100 + number,
        material_id = number,
        material_type = hasTrailer ? "mov" : "img",
        material_link = $"{Address}/promo/game_{number}.png",
        thumbnail_url = $"{Address}/promo/game_{number}.png",
        icon_url = $"{Address}/promo/icon_{number}.png",
        link_text = linkText,
        link_url_aos = $"{Address}/pages/games",
        link_url_ios = "",
    };
}
