using System.Text.Json;
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Services;

/// <summary>The client of the promotion server. It downloads the list of other games once per run.</summary>
public sealed partial class GameDodoRuva : Component
{
    public enum DodoRuvaServer { Develop, Live }
    public enum MovieType { None, Stream, Youtube }

    public delegate void OnDodoRuvaDownloadedDelegate();
    public delegate void OnDodoRuvaMovieEndedDelegate();

    /// <summary>One promoted game.</summary>
    public sealed class DodoRuvaInfo
    {
        public int vAppId;
        public int vMaterialId;
        public DodoRuvaMgr.PanelType vPanelType;
        public MovieType vMovieType;
        public string vMovieUrl = "";
        public string vImageUrl = "";
        public string vIconUrl = "";
        public string vLinkText = "";
        public string vAndroidLinkUrl = "";
        public string vAppleLinkUrl = "";
        public Texture? vImageTexture;
        public Texture? vIconTexture;
    }

    // The development server is a second backend, started with --port 38410.
    private const string cDevelopAddress = "http://127.0.0.1:38410/";
    private const string cLoginApiMemberIdPrefix = "promo/register?member_id=";
    private const string cLoginApiAppIdPrefix = "&app_id=";
    private const string cDownloadApiAppIdPrefix = "promo/list?app_id=";
    private const string cDownloadApiLocalePrefix = "&locale=";
    private const string cDownloadApiAdsetTypePrefix = "&adset_type=";
    private const string cDownloadApiMemberIdPrefix = "&member_id=";
    private const double cRequestTimeout = 10;

    public IMobileDevice vDevice = null!;
    public DodoRuvaServer vDodoRuvaServer = DodoRuvaServer.Live;
    public readonly List<DodoRuvaInfo> vDodoRuvaInfoList = [];

    /// <summary>Whether the list and its images have been loaded.</summary>
    public bool aIsValid { get; private set; }

    public OnDodoRuvaDownloadedDelegate? aOnDodoRuvaDownloadedDelegate { get; set; }
    public OnDodoRuvaMovieEndedDelegate? aOnDodoRuvaMovieEndedDelegate { get; set; }

    private static GameManager aManager => GameManager.main;
    private string aAddress => vDodoRuvaServer == DodoRuvaServer.Live ? ServerAddress.cDefault : cDevelopAddress;

    private bool mIsLogin;
    private bool mIsDownloadedList;
    private Routine? mDownload;
    private Routine? mMovieWait;

    protected override void OnCreate() => this.CheckLinks([vDevice]);

    protected override void OnDestroy()
    {
        foreach (var info in vDodoRuvaInfoList)
        {
            info.vImageTexture?.Dispose();
            info.vIconTexture?.Dispose();
        }
    }

    /// <summary>Starts the download, or resumes it at the step that failed.</summary>
    public void OnStartDownloadDodoRuvaList()
    {
        if (!aIsValid && mDownload is not { IsDone: false })
            mDownload = Run(_DownloadDodoRuvaInfo());
    }

    /// <summary>Calls the delegate once, after a delay in seconds of real time.</summary>
    public void RegisterMovieEndEvent(OnDodoRuvaMovieEndedDelegate pOnDodoRuvaMovieEndedDelegate, float pWaitingDelay)
    {
        // The timer of a movie that was closed early would cut this one short.
        mMovieWait?.Stop();
        aOnDodoRuvaMovieEndedDelegate += pOnDodoRuvaMovieEndedDelegate;
        mMovieWait = Run(_WaitMovieEnd(pWaitingDelay));
    }

    private IEnumerator _WaitMovieEnd(float pWaitingDelay)
    {
        yield return new WaitReal(pWaitingDelay);
        aOnDodoRuvaMovieEndedDelegate?.Invoke();
        aOnDodoRuvaMovieEndedDelegate = null;
    }

    private IEnumerator _DownloadDodoRuvaInfo()
    {
        yield return null;
        var sdk = aManager.vDuduPlus;
        Logger.Log($"_DownloadDodoRuvaInfo() has a member record: {sdk.aDuduLoginInfo is not null}");
        yield return new WaitUntil(() =>
            aManager.vHttpNetwork.aIsConnected && sdk.aDuduLoginInfo is { aMemberId.Length: > 0 });

        string memberId = Uri.EscapeDataString(sdk.aDuduLoginInfo!.aMemberId);
        if (!mIsLogin)
        {
            yield return _Get(
                $"{aAddress}{cLoginApiMemberIdPrefix}{memberId}{cLoginApiAppIdPrefix}{sdk.aAppId}", _ => mIsLogin = true);
        }
        if (mIsLogin && !mIsDownloadedList)
        {
            string nation = Uri.EscapeDataString(sdk.aDuduLoginInfo.aRegNation);
            yield return _Get(
                $"{aAddress}{cDownloadApiAppIdPrefix}{sdk.aAppId}{cDownloadApiLocalePrefix}{nation}"
                    + $"{cDownloadApiAdsetTypePrefix}MC{cDownloadApiMemberIdPrefix}{memberId}",
                reply => _ReadList(reply.Text));
        }
        if (!mIsDownloadedList)
            yield break;

        foreach (var info in vDodoRuvaInfoList)
        {
            yield return _LoadTextureFire(info, info.vImageUrl, DodoRuvaResourceType.Image);
            yield return _LoadTextureFire(info, info.vIconUrl, DodoRuvaResourceType.Icon);
        }
        aIsValid = true;
        aOnDodoRuvaDownloadedDelegate?.Invoke();
    }

    /// <summary>A failure is logged. Without the timeout, a silent server would block every later attempt.</summary>
    private static IEnumerator _Get(string pUrl, Action<HttpRequest> pOnSuccess)
    {
        using var request = Http.Get(ServerAddress.Resolve(pUrl));
        yield return request.UntilDone(cRequestTimeout);
        if (request is { IsDone: true, Error: null })
            pOnSuccess(request);
        else
            Logger.LogError($"promotion request failed: {pUrl.Split('?')[0]} - {request.Error ?? "timed out"}");
    }

    /// <summary>Keeps the entries that precede a malformed one.</summary>
    private void _ReadList(string pJson)
    {
        mIsDownloadedList = true;
        try
        {
            var reply = Json.ParseObject(pJson) ?? throw new JsonException("the reply is not a JSON object");
            foreach (var entry in reply.GetObjects("content_list"))
                vDodoRuvaInfoList.Add(_ReadEntry(entry));
        }
        catch (JsonException ex)
        {
            Logger.LogError($"_DownloadDodoRuvaInfo() error:{ex.Message}");
        }
    }

    private static DodoRuvaInfo _ReadEntry(JsonObject pEntry)
    {
        string linkText = pEntry.GetText("link_text");
        var movieType = pEntry.GetText("material_type") switch
        {
            "mov" => MovieType.Stream,
            "you" => MovieType.Youtube,
            _ => MovieType.None,
        };
        return new()
        {
            vAppId = _GetTruncated(pEntry, "app_id"),
            vMaterialId = _GetTruncated(pEntry, "material_id"),
            vPanelType = _GetPanelType(linkText),
            vMovieType = movieType,
            vMovieUrl = movieType == MovieType.None ? "" : $"{pEntry["material_link"]}",
            vImageUrl = pEntry.GetStringOrEmpty("thumbnail_url"),
            vIconUrl = pEntry.GetStringOrEmpty("icon_url"),
            vLinkText = linkText,
            vAndroidLinkUrl = pEntry.GetStringOrEmpty("link_url_aos"),
            vAppleLinkUrl = pEntry.GetStringOrEmpty("link_url_ios"),
        };
    }

    private static int _GetTruncated(JsonObject pEntry, string pKey) =>
        pEntry.GetNode(pKey) is JsonValue value && value.TryGetValue(out double number)
            ? (int)number
            : throw new JsonException($"\"{pKey}\" is not a number");

    private static DodoRuvaMgr.PanelType _GetPanelType(string pLinkText) => pLinkText.ToLowerInvariant() switch
    {
        var text when text.Contains("download") => DodoRuvaMgr.PanelType.Download,
        var text when text.Contains("soon") => DodoRuvaMgr.PanelType.CommingSoon,
        _ => DodoRuvaMgr.PanelType.Link,
    };
}
