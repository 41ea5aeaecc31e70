namespace Climbrace.Host;

/// <summary>Starts HTTP requests. All of the client's HTTP traffic goes through <see cref="Handler"/>.</summary>
public static class Http
{
    // Cookies, redirects and compression are left to the callers, which send and read those headers themselves. A proxy
    // from the environment can't reach a server on this machine.
    private static readonly Global<HttpMessageHandler> Current =
        new(() => new SocketsHttpHandler { UseCookies = false, AllowAutoRedirect = false, UseProxy = false });

    /// <summary>The transport. Tests replace it; requests that have already started keep the old one.</summary>
    public static HttpMessageHandler Handler { get => Current.Value; set => Current.Value = value; }

    public static HttpRequest Get(string url) => new(HttpMethod.Get, url, content: null, headers: []);

    /// <summary>Posts a URL-encoded form. The headers are sent verbatim.</summary>
    public static HttpRequest Post(string url, HttpForm form, params ReadOnlySpan<(string Name, string Value)> headers) =>
        new(HttpMethod.Post, url, new FormUrlEncodedContent(form), headers);
}
