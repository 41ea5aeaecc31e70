using System.IO.Compression;
using System.Text;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Climbrace.Game.ServerClient;

/// <summary>The transport to the game server: posts one form, numbers it, keeps the cookie and parses the reply.</summary>
public sealed partial class HttpConnector : Component
{
    public enum ErrorCode
    {
        None,
        NoServer,
        NetworkTimeOut,

        /// <summary>A reply arrived, but it is not a JSON object.</summary>
        NoResponse,
    }

    /// <param name="pResponse">Null unless the code is <see cref="ErrorCode.None"/>.</param>
    public delegate void OnResponseDelegate(JsonObject? pResponse, ErrorCode pErrorCode);

    /// <summary>How long a request waits for its reply, in seconds.</summary>
    public const float cNetworkTimeOut = 10;

    private const int cGzipBufferSize = 4096;
    private static readonly TimeSpan cExitTimeOut = TimeSpan.FromSeconds(1);

    /// <summary>Asks for gzip-compressed replies.</summary>
    public bool vCompressMode;

    /// <summary>
    /// Counts the replies received in a session. A resent request therefore repeats its number, which is how the server
    /// knows that its reply was lost.
    /// </summary>
    public int aHttpSeq { get; set; }

    /// <summary>The base URL, ending with a slash. Reads as the address of the backend in use.</summary>
    public string aUrl { get => ServerAddress.Resolve(field); set; } = "";

    private string mCookie = "";

    /// <summary>A routine that posts the form and calls back exactly once, unless it is stopped.</summary>
    public IEnumerator Request(HttpForm pForm, string pRequestTarget, OnResponseDelegate? pOnResponseDelegate)
    {
        using var request = _Post(pForm, pRequestTarget);
        float waited = 0;
        while (!request.IsDone && waited < cNetworkTimeOut)
        {
            // A paused game must not wait forever.
            waited += HostTime.Scale > 0 ? HostTime.Delta : HostTime.UnscaledDelta;
            yield return null;
        }

        if (request.Error is { } error)
        {
            Logger.Log(error);
            pOnResponseDelegate?.Invoke(null, ErrorCode.NoServer);
        }
        else if (waited >= cNetworkTimeOut)
        {
            Logger.Log("network time out");
            pOnResponseDelegate?.Invoke(null, ErrorCode.NetworkTimeOut);
        }
        else
        {
            var reply = _ReadReply(request);
            // "alive" belongs to no session. Counted, it would confirm an earlier reply that was lost, and the server would
            // execute the resent request again.
            if (pRequestTarget != "alive")
                aHttpSeq++;
            pOnResponseDelegate?.Invoke(reply, reply is null ? ErrorCode.NoResponse : ErrorCode.None);
        }
    }

    /// <summary>Posts a form when no further frame will run, and blocks briefly so that it leaves the process.</summary>
    public void RequestBeforeExit(HttpForm pForm, string pRequestTarget) =>
        _Post(pForm, pRequestTarget).BlockUntilAnswered(cExitTimeOut);

    private HttpRequest _Post(HttpForm pForm, string pRequestTarget)
    {
        var headers = new List<(string, string)>();
        if (vCompressMode)
            headers.Add(("accept-encoding", "gzip"));
        if (mCookie != "")
            headers.Add(("Cookie", mCookie));
        return Http.Post(aUrl + pRequestTarget, pForm.Add("httpseq", aHttpSeq), [.. headers]);
    }

    private JsonObject? _ReadReply(HttpRequest pRequest)
    {
        mCookie = pRequest.GetHeader("Set-Cookie") ?? mCookie;
        string text = pRequest.GetHeader("Content-Encoding") == "gzip" ? _Decompress(pRequest.Bytes) : pRequest.Text;
        if (Logger.CheckFilter(pOnlyEditor: false))
            Logger.Log(_SessionIdValue().Replace(text, "$1\"\""));
        return Json.ParseObject(text);
    }

    /// <summary>Corrupt data yields the empty text, which is then reported like any other unreadable reply.</summary>
    private static string _Decompress(byte[] pBytes)
    {
        using var gzip = new GZipStream(new MemoryStream(pBytes), CompressionMode.Decompress);
        using var reader = new StreamReader(gzip, Encoding.UTF8, bufferSize: cGzipBufferSize);
        try
        {
            return reader.ReadToEnd();
        }
        catch (InvalidDataException ex)
        {
            Logger.Log(ex.Message);
            return "";
        }
    }

    [GeneratedRegex("""("sessionid"\s*:\s*)("[^"]*"?|[^,}]*)""")]
    private static partial Regex _SessionIdValue();
}
