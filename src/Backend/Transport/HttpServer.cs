using System.Net;
using System.Net.WebSockets;
using Microsoft.AspNetCore.Http.Extensions;

namespace Climbrace.Backend.Transport;

/// <summary>Serves a WebSocket until it closes.</summary>
/// <param name="host">The name or address by which the client reached the server.</param>
public delegate Task WebSocketHandler(WebSocket socket, string host, CancellationToken serverStopping);

/// <summary>
/// Kestrel: translates between HTTP and <see cref="HttpCall"/>, limits bodies, and accepts WebSockets.
/// </summary>
public sealed class HttpServer : IAsyncDisposable
{
    public const int MaxBodyBytes = 64 * 1024;

    private const int MaxWebSockets = 4096;

    private static readonly TimeSpan ShutdownTimeout = TimeSpan.FromSeconds(2);

    private readonly WebApplication _web;

    private HttpServer(WebApplication web) => _web = web;

    public int Port => new Uri(_web.Urls.First()).Port;

    /// <summary>With port 0 the system chooses a free one.</summary>
    /// <param name="calendar">Dates the replies: clients compare a maintenance window with that date.</param>
    /// <exception cref="IOException">The port is taken.</exception>
    public static async Task<HttpServer> Start(
        IPEndPoint endPoint,
        Func<HttpCall, Task<HttpReply>> handle,
        WebSocketHandler runLobbySocket,
        Calendar calendar,
        Leases leases,
        ILoggerFactory logs)
    {
        var builder = WebApplication.CreateEmptyBuilder(new() { ContentRootPath = AppContext.BaseDirectory });
        builder.Services.AddSingleton(logs).AddSingleton<IHostLifetime, UnmanagedLifetime>();
        builder.Services.Configure<HostOptions>(host => host.ShutdownTimeout = ShutdownTimeout);
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = MaxBodyBytes;
            kestrel.Limits.MaxConcurrentUpgradedConnections = MaxWebSockets;
            kestrel.Listen(endPoint);
        });

        var web = builder.Build();
        web.UseWebSockets();
        web.Run(async context =>
        {
            if (context.WebSockets.IsWebSocketRequest && context.Request.Path.StartsWithSegments("/socket.io"))
            {
                using var socket = await context.WebSockets.AcceptWebSocketAsync();
                await runLobbySocket(socket, context.Request.Host.Host, web.Lifetime.ApplicationStopping);
            }
            else if (context.Request.Path.StartsWithSegments("/attach"))
                await leases.Hold(context, web.Lifetime.ApplicationStopping);
            else
                await Serve(context, handle, calendar);
        });
        try
        {
            await web.StartAsync();
            return new(web);
        }
        catch
        {
            await web.DisposeAsync();
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        await _web.StopAsync();
        await _web.DisposeAsync();
    }

    private static async Task Serve(HttpContext context, Func<HttpCall, Task<HttpReply>> handle, Calendar calendar)
    {
        HttpReply reply;
        try
        {
            reply = await handle(await Read(context));
        }
        catch (BadHttpRequestException ex)
        {
            reply = HttpReply.Plain(ex.StatusCode, "");
        }

        var response = context.Response;
        response.StatusCode = reply.Status;
        response.Headers.Date = $"{calendar.Now:R}";
        response.Headers.SetCookie = reply.SetCookie;
        if (reply.Body.Length == 0)
            return;
        response.ContentType = reply.ContentType;
        response.ContentLength = reply.Body.Length;
        await response.Body.WriteAsync(reply.Body);
    }

    private static async Task<HttpCall> Read(HttpContext context)
    {
        var request = context.Request;
        using var body = new StreamReader(request.Body);
        return new(request.Method, request.GetEncodedPathAndQuery(), await body.ReadToEndAsync())
        {
            Cookie = request.Headers.Cookie,
            IsLoopback = IsLocalProgram(context),
        };
    }

    /// <summary>
    /// True for a program on this machine, but not for a web page in its browser: that sends its origin, or a host name
    /// that has been made to resolve to this machine.
    /// </summary>
    internal static bool IsLocalProgram(HttpContext context) =>
        context.Connection.RemoteIpAddress is { } address && IPAddress.IsLoopback(address)
        && context.Request.Headers.Origin.Count == 0
        && context.Request.Host.Host is "127.0.0.1" or "localhost";

    /// <summary>Replaces the default lifetime, which would take the process's signals for itself.</summary>
    private sealed class UnmanagedLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }
}
