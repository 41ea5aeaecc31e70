namespace Climbrace.Game.Presentation;

public sealed partial class AssetBundleLoader
{
    /// <summary>The bundle number counts from 1. The download is null before the first request.</summary>
    public delegate void OnLoadingDelegate(AssetBundleLoader pLoader, int pNumber, int pCount, HttpRequest? pDownload);

    public const string cFileScheme = "file://";

    private const double cTimeoutSeconds = 120;

    private static DownloadCache aCache => new(Path.Combine(DownloadCache.Root, "Bundles"));

    public static void ClearCache() => aCache.Clear();

    /// <summary>
    /// Fills every bundle's slot from the cache or the server. A failure throws <see cref="IOException"/>, which also
    /// ends the routine that waits for this one. Only an intact archive is cached.
    /// </summary>
    public IEnumerator Load(string pServerUrl, OnLoadingDelegate? pOnLoading, bool pIsCleanCache)
    {
        pOnLoading?.Invoke(this, 1, vAssetBundleInfos.Length, null);
        if (pIsCleanCache)
            ClearCache();
        for (int id = 0; id < vAssetBundleInfos.Length; id++)
            yield return _LoadBundle(id, pServerUrl, pOnLoading);
    }

    private IEnumerator _LoadBundle(int pId, string pServerUrl, OnLoadingDelegate? pOnLoading)
    {
        var info = vAssetBundleInfos[pId];
        if (!DownloadCache.IsPlainName(info.vUrl))
            throw _DownloadError($"'{info.vUrl}' is not a plain file name");

        // A local folder is read in place.
        bool isLocal = pServerUrl.StartsWith(cFileScheme);
        var folder = isLocal ? new(Path.GetFullPath(pServerUrl[cFileScheme.Length..])) : aCache;
        string fileName = isLocal ? info.vUrl : $"{info.vUrl}.{info.vVersion}";
        var opening = Worker.Run(() => AssetArchive.Open(folder.Read(fileName)));
        yield return opening;

        if (opening.Result is null && !isLocal)
        {
            using var download = Http.Get(pServerUrl + info.vUrl);
            double deadline = HostTime.RealSinceStart + cTimeoutSeconds;
            do
            {
                pOnLoading?.Invoke(this, pId + 1, vAssetBundleInfos.Length, download);
                yield return null;
            }
            while (!download.IsDone && HostTime.RealSinceStart < deadline);
            if ((download.IsDone ? download.Error : "timed out") is { } error)
                throw _DownloadError(error);

            byte[] bytes = download.Bytes;
            yield return opening = Worker.Run(() => AssetArchive.Open(bytes));
            if (opening.Result is not null)
                yield return Worker.Run(() => folder.Write(fileName, bytes)); // if this fails, the next run downloads again
        }
        mAssetBundles[pId] = opening.Result ?? throw _DownloadError($"'{info.vUrl}' is missing or damaged");
    }

    private static IOException _DownloadError(string pReason) => new("WWW download had an error:" + pReason);
}
