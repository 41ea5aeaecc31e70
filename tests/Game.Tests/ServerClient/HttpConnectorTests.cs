/*
 * Checks how HttpConnector unpacks replies and picks its address, with no network involved. A test
 * starts a TestHost, puts a FixedReply into the static Http.Handler and advances the enumerator
 * from Request by one MoveNext. The reply is an already completed task, so that single step
 * carries the whole exchange. A last check covers the log records made by GameLogger.
 */
using System.IO.Compression;
using System.Text;
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Tests.ServerClient;

public class HttpConnectorTests
{
    private sealed class FixedReply(byte[] body, string encoding) : HttpMessageHandler
    {
        public HttpRequestMessage? Request { get; private set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            Request = request;
            // The header is only a label and the bytes go out as given, so a row can make the two
            // disagree.
            var content = new ByteArrayContent(body) { Headers = { { "Content-Encoding", encoding } } };
            return Task.FromResult(new HttpResponseMessage { Content = content });
        }
    }

    /// <summary>
    /// In the last two rows header and body disagree: gzip bytes are read as text, or plain text is
    /// unpacked. Both end as a null reply with NoResponse.
    /// </summary>
    [Theory]
    [InlineData(true, "gzip", "한글")]
    [InlineData(false, "identity", "한글")]
    [InlineData(true, "identity", null)]
    [InlineData(false, "gzip", null)]
    public void ABodyIsUnpackedOnlyWhenItsHeaderSaysGzip(bool isPacked, string encoding, string? expected)
    {
        using var host = TestHost.Start();
        byte[] body = Encoding.UTF8.GetBytes("""{"name":"한글"}""");
        Http.Handler = new FixedReply(isPacked ? Pack(body) : body, encoding);
        var connector = new HttpConnector { aUrl = ServerAddress.cDefault };
        var answers = new List<(string?, HttpConnector.ErrorCode)>();

        connector.Request([], "alive", (reply, code) => answers.Add((reply?.GetText("name"), code))).MoveNext();

        Assert.Equal(
            [(expected, expected is null ? HttpConnector.ErrorCode.NoResponse : HttpConnector.ErrorCode.None)],
            answers);
    }

    [Theory]
    [InlineData(ServerAddress.cDefault, "http://10.0.0.7:5000/alive")]
    [InlineData("http://127.0.0.1:38600/", "http://127.0.0.1:38600/alive")]
    public void OnlyTheDefaultAddressIsRedirectedToTheServerInUse(string url, string expected)
    {
        using var host = TestHost.Start();
        var server = new FixedReply([], "identity");
        Http.Handler = server;
        // The server task is already complete, so the request needs no further step to learn the
        // address.
        LaunchOptions.main = new() { aServer = Task.FromResult(new Uri("http://10.0.0.7:5000/")) };

        new HttpConnector { aUrl = url, vCompressMode = true }.Request([], "alive", null).MoveNext();

        Assert.Equal((expected, "gzip"), ($"{server.Request!.RequestUri}", $"{server.Request.Headers.AcceptEncoding}"));
    }

    [Fact]
    public void EveryRequestTypeHasARecordOfThatType()
    {
        using var host = TestHost.Start();
        var types = Enum.GetValues<GameLogger.LogType>();

        var withoutRecord = types.Where(type => GameLogger.NewLogDataInstance(type).vLogType != type);

        // These two types get a record of another type; a new type without its own record would
        // lengthen the list.
        Assert.Equal([GameLogger.LogType.None, GameLogger.LogType.Maintenance], withoutRecord);
    }

    private static byte[] Pack(byte[] bytes)
    {
        var packed = new MemoryStream();
        // The gzip stream must be closed before ToArray, because closing it writes the last block
        // and the trailer.
        using (var gzip = new GZipStream(packed, CompressionMode.Compress))
            gzip.Write(bytes);
        return packed.ToArray();
    }
}
