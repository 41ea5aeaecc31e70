using System.Text.Json.Nodes;

namespace Climbrace.Kit;

/// <summary>A guest's session on the game server, for tests and benchmarks that need no whole client.</summary>
public sealed record GuestLogin(string Device, string Id, string Token)
{
    /// <param name="post">Posts a form to a path and returns the reply's text.</param>
    /// <param name="device">A "udid" of 32 hex digits. A new one makes a new account.</param>
    public static GuestLogin Run(Func<string, string, string> post, string device)
    {
        var member = JsonNode.Parse(post("/sdk/login", $"udid={device}&provider=GUEST"))!["value"]!["member"]!;
        string id = $"{member["member_id"]}";
        string form = $"udid={device}&id={id}&platform_nickname=&time_zone_offset=0&httpseq=0";
        return new(device, id, $"{JsonNode.Parse(post("/login", form))!["sessionid"]}");
    }

    /// <summary>The lobby frame that binds a socket to this session.</summary>
    public string LobbyLoginFrame =>
        $$"""421["connectlumoid",{"lumoid":"{{Id}}","char_selection":1001,"sessionid":"{{Token}}"}]""";
}
