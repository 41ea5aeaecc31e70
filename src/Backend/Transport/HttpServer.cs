using System.Net;
using Microsoft.AspNetCore.Http.Extensions;

namespace Climbrace.Backend.Transport;

/// <summary>Kestrel: translates between HTTP and <see cref="HttpCall"/>, and limits the size of bodies.</summary>
public sealed class HttpServer : IAsyncDisposable
{
    public const int MaxBodyBytes = 64 * 1024;

    private static readonly TimeSpan ShutdownTimeout = TimeSpan.FromSeconds(2);

    private readonly WebApplication _web;

    private HttpServer(WebApplication web) => _web = web;

    public int Port => new Uri(_web.Urls.First()).Port;

    /// <summary>With port 0 the system chooses a free one.</summary>
    /// <exception cref="IOException">The port is taken.</exception>
    public static async Task<HttpServer> Start(IPEndPoint endPoint, Func<HttpCall, Task<HttpReply>> handle, ILoggerFactory logs)
    {
        var builder = WebApplication.CreateEmptyBuilder(new() { ContentRootPath = AppContext.BaseDirectory });
        builder.Services.AddSingleton(logs).AddSingleton<IHostLifetime, UnmanagedLifetime>();
        builder.Services.Configure<HostOptions>(host => host.ShutdownTimeout = ShutdownTimeout);
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = MaxBodyBytes;
            kestrel.Listen(endPoint);
        });

        var web = builder.Build();
        web.Run(context => Serve(context, handle));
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

    private static async Task Serve(HttpContext context, Func<HttpCall, Task<HttpReply>> handle)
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
            IsLoopback = context.Connection.RemoteIpAddress is { } address && IPAddress.IsLoopback(address),
        };
    }

    /// <summary>Replaces the default lifetime, which would take the process's signals for itself.</summary>
    private sealed class UnmanagedLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }
}
