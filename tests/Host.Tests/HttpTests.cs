/*
 * Tests HTTP requests, web sockets and the reading of JSON integers. Tests of request state
 * replace Http.Handler with ManualServer, which answers only when the test completes Reply. Tests
 * of the bytes on the wire use the real transport against a TcpListener on the loopback address,
 * where the test plays the server by hand.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;

namespace Climbrace.Host.Tests;

public class HttpTests
{
    private sealed class ManualServer : HttpMessageHandler
    {
        /// <summary>
        /// With this option, SetResult does not run the continuations of waiting code itself.
        /// IsDone must therefore be right even if none of them has run yet.
        /// </summary>
        public TaskCompletionSource<HttpResponseMessage> Reply { get; } =
            new(TaskCreationOptions.RunContinuationsAsynchronously);
        public CancellationToken Abort { get; private set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            Abort = token;
            return Reply.Task;
        }
    }

    [Theory]
    [InlineData(HttpStatusCode.OK, null)]
    [InlineData(HttpStatusCode.Found, "HTTP 302")]
    public void AReplyIsVisibleAsSoonAsItsTaskCompletes(HttpStatusCode status, string? error)
    {
        using var host = TestHost.Start();
        var server = new ManualServer();
        Http.Handler = server;
        using var request = Http.Get("http://server/file");
        Assert.False(request.IsDone);

        // A redirect counts as an error for the caller, but its body can still be read.
        server.Reply.SetResult(new(status) { Content = new StringContent("héllo") });

        Assert.Equal((true, error, "héllo"), (request.IsDone, request.Error, request.Text));
    }

    [Fact]
    public void DisposingAbortsARequest()
    {
        using var host = TestHost.Start();
        var server = new ManualServer();
        Http.Handler = server;

        // Get must have passed its token to SendAsync by the time it returns. Otherwise Abort
        // would still be the default token, which is never cancelled.
        Http.Get("http://server/file").Dispose();

        Assert.True(server.Abort.IsCancellationRequested);
    }

    [Theory]
    [InlineData("")]
    [InlineData("file:///etc/passwd")]
    public void AnythingButAnHttpUrlFailsWithoutAnException(string url)
    {
        // Error is read without waiting or stepping a frame, so Get has to set it before it
        // returns.
        using var request = Http.Get(url);
        Assert.NotNull(request.Error);
    }

    [Fact]
    public void TheRealTransportPassesFormAndCookiesThroughUnchanged()
    {
        using var host = TestHost.Start();
        // Port 0 lets the system choose a free port, which LocalEndpoint then contains.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var form = new HttpForm().Add("name", "a&b=é").Add("httpseq", -1);

        using var request = Http.Post($"http://{listener.LocalEndpoint}/login", form, ("Cookie", "sid=1; Path=/"));
        using var socket = listener.AcceptSocket();
        string received = "";
        byte[] buffer = new byte[1024];
        // The request may arrive in several pieces, so this reads until the last form value, -1,
        // is there. Receive returns 0 if the client closes the connection, which also ends the
        // loop.
        while (!received.EndsWith("-1", StringComparison.Ordinal) && socket.Receive(buffer) is > 0 and var count)
            received += Encoding.ASCII.GetString(buffer, 0, count);
        socket.Send("HTTP/1.1 200 OK\r\nset-cookie: sid=2; Path=/; HttpOnly\r\nContent-Length: 2\r\n\r\n{}"u8);
        Assert.True(SpinWait.SpinUntil(() => request.IsDone, TimeSpan.FromMinutes(1)));

        Assert.Contains("\r\nCookie: sid=1; Path=/\r\n", received);
        // The & and = inside the value are escaped and é becomes its two UTF-8 bytes, while the
        // separators between fields stay as they are.
        Assert.EndsWith("\r\n\r\nname=a%26b%3D%C3%A9&httpseq=-1", received);
        Assert.Equal(("sid=2; Path=/; HttpOnly", "{}"), (request.GetHeader("Set-Cookie"), request.Text));
    }

    /// <summary>After a change of network, the idle connections of earlier requests are dead.</summary>
    [Fact]
    public void AWebSocketDoesNotUseAnIdleConnection()
    {
        using var host = TestHost.Start();
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var request = Http.Get($"http://{listener.LocalEndpoint}/");
        using var idle = listener.AcceptSocket();
        idle.Receive(new byte[1024]);
        // The reply does not ask to close and the socket stays open, so the client may keep this
        // connection for reuse.
        idle.Send("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"u8);
        Assert.True(SpinWait.SpinUntil(() => request.IsDone, TimeSpan.FromMinutes(1)));

        var socket = new WebSocketClient($"ws://{listener.LocalEndpoint}/");
        socket.Connect();

        // Pending is true only if a new connection waits to be accepted. A handshake sent over the
        // idle one would leave it false.
        Assert.True(SpinWait.SpinUntil(listener.Pending, TimeSpan.FromSeconds(10)));
        socket.Abort();
    }

    [Theory]
    [InlineData("506", 506)]
    [InlineData("\"-506\"", -506)]
    [InlineData("2147483648", null)]
    [InlineData("1.5", null)]
    [InlineData("null", null)]
    [InlineData("[1]", null)]
    public void AJsonIntegerMayBeTextButMustFit(string value, int? expected)
    {
        var json = Json.ParseObject($$"""{"n":{{value}}}""")!;

        // 2147483648 is one more than an int can hold. The exception has to name the key, so that
        // a bad reply can be traced to its field.
        if (expected is null)
            Assert.Contains("\"n\"", Assert.Throws<JsonException>(() => json.GetInt("n")).Message);
        else
            Assert.Equal(expected, json.GetInt("n"));
    }
}
