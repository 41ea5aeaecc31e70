using System.Text;

namespace Climbrace.Toolkit;

/// <summary>
/// Synchronises a folder of bundles with a file server, then shows a sprite from one of them. The server has a
/// comma-separated list of names, an info file for each name, and the archives.
/// </summary>
public sealed class AssetBundleMgr : Component
{
    /// <param name="key">The archive's file name.</param>
    /// <param name="hash">An opaque version: the archive is downloaded again when it changes.</param>
    public sealed record AssetBundleInfo(string key, string crc, string hash)
    {
        /// <summary>Reads a flat JSON object of three strings; quotes and braces are optional.</summary>
        public static AssetBundleInfo Parse(string pText)
        {
            string[] fields = string.Concat(pText.Where(letter => !" \r\n{}:\"".Contains(letter))).Split(',');
            return new(Value("key"), Value("crc"), Value("hash"));

            string Value(string name) => Array.Find(fields, field => field.StartsWith(name))?[name.Length..] ?? "";
        }
    }

    private const string cListFileName = "AssetBundleList.data";
    private const string cInfoExtension = ".data";
    private const double cTimeoutSeconds = 120;

    public Image targetImage = null!;
    public Text logText = null!;

    /// <summary>Ends with a slash. The platform's folder is appended at the start.</summary>
    public string httpServerAddress = "";

    private static readonly Global<AssetBundleMgr?> sInstance = new();

    public static AssetBundleMgr? Instance => sInstance.GetOrLogError();

    private DownloadCache mCache = null!;

    protected override void OnCreate()
    {
        this.CheckLinks([targetImage, logText]);
        sInstance.Value = this;
    }

    protected override void OnStart()
    {
        httpServerAddress += OperatingSystem.IsAndroid() ? "Android/" : "iOS/";
        mCache = new(Path.Combine(DownloadCache.Root, "Synchronised"));
        Run(_Synchronise());
    }

    private IEnumerator _Synchronise()
    {
        var localInfos = _SplitNames(mCache.Read(cListFileName) ?? [])
            .Select(name => mCache.Read(name + cInfoExtension)).OfType<byte[]>().Select(_ParseInfo).ToList();

        byte[]? list = null;
        yield return _Fetch(cListFileName, bytes => list = bytes);
        if (list is not null)
        {
            _Store(cListFileName, list);
            foreach (string name in _SplitNames(list))
                yield return _SynchroniseBundle(name, localInfos);
        }
        _ShowTestSprite();
    }

    private IEnumerator _SynchroniseBundle(string pName, List<AssetBundleInfo> pLocalInfos)
    {
        byte[]? infoFile = null;
        yield return _Fetch(pName + cInfoExtension, bytes => infoFile = bytes);
        if (infoFile is null)
            yield break;

        var info = _ParseInfo(infoFile);
        Logger.Log(info.key);
        if (pLocalInfos.Exists(local => local.key == info.key && local.hash == info.hash) && _Open(info.key) is not null)
            yield break;

        yield return _Fetch(info.key, archive =>
        {
            // The info is stored last, so that a bundle that did not arrive is requested again.
            if (AssetArchive.Open(archive) is null)
                _AppendLog($"Bundle is damaged: {info.key}");
            else if (_Store(info.key, archive) && _Store(info.key + cInfoExtension, infoFile))
                _AppendLog("Bundle Changed =>>" + info.key);
        });
    }

    /// <summary>Calls back on success only; a failure goes to the log text.</summary>
    private IEnumerator _Fetch(string pFileName, Action<byte[]> pOnFetched)
    {
        if (!DownloadCache.IsPlainName(pFileName))
        {
            _AppendLog($"Invalid file name: {pFileName}");
            yield break;
        }

        using var request = Http.Get(httpServerAddress + pFileName);
        yield return request.UntilDone(cTimeoutSeconds);
        if ((request.IsDone ? request.Error : "timed out") is { } error)
            _AppendLog($"번들 S3 서버 접속실패 {error}");
        else
            pOnFetched(request.Bytes);
    }

    private bool _Store(string pFileName, byte[] pBytes)
    {
        bool isStored = mCache.Write(pFileName, pBytes);
        if (!isStored)
            _AppendLog($"Cannot store {pFileName}");
        return isStored;
    }

    private void _ShowTestSprite()
    {
        if (_Open("atlas_banner")?.Load<SpriteAtlas>("Atlas_Stage")?["multi_icon_big_2"] is { } sprite)
            targetImage.Sprite = sprite;
        else
            _AppendLog("Bundle Load Fail");
    }

    private AssetArchive? _Open(string pKey) => AssetArchive.Open(mCache.Read(pKey));

    private void _AppendLog(string pLine) => logText.Write($"{logText.Value}\r\n{pLine}");

    private static AssetBundleInfo _ParseInfo(byte[] pFile) => AssetBundleInfo.Parse(_Decode(pFile));

    private static string[] _SplitNames(byte[] pList) =>
        _Decode(pList).ReplaceLineEndings("").Split(',', StringSplitOptions.RemoveEmptyEntries);

    private static string _Decode(byte[] pFile) => Encoding.UTF8.GetString(pFile).TrimStart('\uFEFF');
}
