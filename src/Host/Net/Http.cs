using System.Net.Sockets;

namespace Climbrace.Host;

/// <summary>Starts HTTP requests. All of them go through <see cref="Handler"/>.</summary>
public static class Http
{
    // Cookies, redirects and compression are left to the callers, which send and read those headers themselves. A proxy
    // from the environment can't reach a server on this machine.
    private static readonly Global<HttpMessageHandler> Current = new(() => new SocketsHttpHandler
    {
        UseCookies = false,
        AllowAutoRedirect = false,
        UseProxy = false,
        ConnectCallback = ConnectByIPv4,
    });

    /// <summary>The transport. Tests replace it; requests that have already started keep the old one.</summary>
    public static HttpMessageHandler Handler { get => Current.Value; set => Current.Value = value; }

    public static HttpRequest Get(string url) => new(HttpMethod.Get, url, content: null, headers: []);

    /// <summary>Posts a URL-encoded form. The headers are sent verbatim.</summary>
    public static HttpRequest Post(string url, HttpForm form, params ReadOnlySpan<(string Name, string Value)> headers) =>
        new(HttpMethod.Post, url, new FormUrlEncodedContent(form), headers);

    /// <summary>
    /// The backend serves IPv4 only, but its machine's name often has an IPv6 address too. That one would be tried first, and
    /// if a firewall drops the packets, for longer than any request may take.
    /// </summary>
    internal static async ValueTask<Stream> ConnectByIPv4(SocketsHttpConnectionContext context, CancellationToken cancel)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(context.DnsEndPoint, cancel);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}
