using System.Text.Json;
using System.Text.Json.Nodes;
using Climbrace.Backend;
using Climbrace.Backend.Storage;
using Climbrace.Rules.Protocol;

namespace Climbrace.Kit;

/// <summary>
/// A device that speaks the game server's protocol directly, without the client. Fields are anonymous objects.
/// </summary>
public sealed class ApiPlayer(Func<HttpCall, HttpReply> send)
{
    public string Udid { get; init; } = Secret.Create();
    public string Id { get; set; } = "";
    public string SessionId { get; set; } = "";
    public string? Cookie { get; set; }

    /// <summary>The next "httpseq". As in the client, it counts the replies received.</summary>
    public int Sequence { get; set; }

    /// <summary>The frame that binds a lobby socket to this session.</summary>
    public string LobbyLoginFrame =>
        $$"""421["connectlumoid",{"lumoid":"{{Id}}","char_selection":1001,"sessionid":"{{SessionId}}"}]""";

    /// <summary>A new guest account, logged in.</summary>
    public static ApiPlayer NewGuest(Func<HttpCall, HttpReply> send)
    {
        var player = new ApiPlayer(send);
        player.SignIn();
        player.LogIn();
        return player;
    }

    /// <summary>Signs in at the platform, by default as the device's guest, and returns the member record.</summary>
    public JsonNode SignIn(object? provider = null)
    {
        string form = $"udid={Udid}&{Encode(provider ?? new { provider = "GUEST" })}";
        var member = Parse(Post("sdk/login", form))["value"]!["member"]!;
        Id = $"{member["member_id"]}";
        return member;
    }

    public JsonNode LogIn(int zoneOffset = 0, string conflictId = "", string nickname = "")
    {
        var reply = Post("login", Encode(new
        {
            udid = Udid,
            id = Id,
            platform_nickname = nickname,
            conflict_id = conflictId,
            time_zone_offset = zoneOffset,
            httpseq = 0,
        }));
        var state = Parse(reply);
        if (state.Code == 0)
        {
            SessionId = state.Text("sessionid");
            Cookie = reply.SetCookie;
            Sequence = 1;
        }
        return state;
    }

    /// <summary>Sends a request of the session and returns its reply, whatever the error code.</summary>
    public JsonNode Try(string name, object? fields = null)
    {
        var reply = Parse(SendAndLoseReply(name, fields));
        Sequence++;
        return reply;
    }

    /// <summary>Sends a request that must succeed.</summary>
    public JsonNode Do(string name, object? fields = null) => Try(name, fields) is var reply && reply.Code == 0
        ? reply
        : throw new InvalidOperationException($"{name} was refused with {reply.Code}");

    /// <summary>Leaves <see cref="Sequence"/> as it is, like a client that never received the reply.</summary>
    public HttpReply SendAndLoseReply(string name, object? fields = null) =>
        Post(name, $"id={Id}&sessionid={SessionId}&{Encode(fields)}&httpseq={Sequence}");

    /// <summary>Needs a backend that allows the test routes.</summary>
    public void Grant(int gold = 0, int diamond = 0, int paid = 0, int trained = 0) =>
        Parse(Post($"test/grant?{Encode(new { id = Id, gold, diamond, paid, trained })}", ""));

    public HttpReply Post(string path, string body) => send(new("POST", $"/{path}", body) { Cookie = Cookie, IsLoopback = true });

    /// <summary>A string counts as an encoded form already; an array is sent as its JSON text.</summary>
    private static string Encode(object? fields) => fields switch
    {
        null => "",
        string encoded => encoded,
        _ => string.Join('&', JsonSerializer.SerializeToElement(fields).EnumerateObject()
            .Select(field => $"{field.Name}={Uri.EscapeDataString($"{field.Value}")}")),
    };

    private static JsonNode Parse(HttpReply reply) => reply.Status == 200
        ? JsonNode.Parse(reply.Body)!
        : throw new InvalidOperationException($"status {reply.Status}: {reply.Text}");
}

/// <summary>Reads replies by paths such as "updated.shop_item.price" or "list.0.gsn".</summary>
public static class ReplyExtensions
{
    extension(JsonNode reply)
    {
        public ERRCODE Code => (ERRCODE)reply.Int("errcode");

        public JsonNode At(string path) => path.Split('.').Aggregate(reply, (node, key) =>
            (node is JsonArray ? node[int.Parse(key)] : node[key]) ?? throw new KeyNotFoundException($"{path} in {reply}"));

        public int Int(string path) => (int)reply.At(path);

        public string Text(string path) => (string)reply.At(path)!;

        public JsonNode[] Items(string path) => [.. reply.At(path).AsArray()!];
    }
}
