using System.Text;

namespace Climbrace.Backend;

/// <summary>An HTTP request, independent of its transport.</summary>
/// <param name="PathAndQuery">Begins with a slash.</param>
public sealed record HttpCall(string Method, string PathAndQuery, string Body = "")
{
    /// <summary>The value of the "Cookie" header.</summary>
    public string? Cookie { get; init; }

    /// <summary>Whether a program on this machine has sent it. False for a web page in a browser.</summary>
    public bool IsLoopback { get; init; }

    public string Path => PathAndQuery.Split('?', 2)[0];

    public string Query => PathAndQuery.Split('?', 2) is [_, var query] ? query : "";
}

/// <summary>The answer to an <see cref="HttpCall"/>.</summary>
public sealed record HttpReply(int Status, string ContentType, byte[] Body)
{
    public static HttpReply NotFound { get; } = Plain(StatusCodes.Status404NotFound, "");

    /// <summary>The value of the "Set-Cookie" header.</summary>
    public string? SetCookie { get; init; }

    public string Text => Encoding.UTF8.GetString(Body);

    public static HttpReply Json(object value) => JsonText(WireJson.Serialize(value));

    public static HttpReply JsonText(string json) =>
        new(StatusCodes.Status200OK, "application/json; charset=utf-8", Encoding.UTF8.GetBytes(json));

    public static HttpReply Plain(int status, string text) =>
        new(status, "text/plain; charset=utf-8", Encoding.UTF8.GetBytes(text));

    public static HttpReply BadRequest(string reason) => Plain(StatusCodes.Status400BadRequest, reason);
}
