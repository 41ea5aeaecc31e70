using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Presentation;

/// <summary>Shows a player's portrait on the image of its object.</summary>
public sealed class DownloadProfileImage : Component
{
    public Image vPortrait = null!;

    public string aLoginId { get; set; } = "";
    public GamePlatformProtocol.PLATFORM_TYPE aPlatformType { get; set; }
    public string aProfileUrl { get; set; } = "";

    /// <summary>Shown without a profile image, and until it has arrived. Initially the image's own sprite.</summary>
    public Sprite? aDefaultImage { get; set; }

    /// <summary>The current request has ended, with the portrait or with the default.</summary>
    public bool aIsDone { get; private set; } = true;

    private Sprite? mDownloadedImage;
    private Routine? mRoutine;

    protected override void OnCreate()
    {
        vPortrait = Object.Get<Image>()!;
        this.CheckLinks([vPortrait]);
        aDefaultImage ??= vPortrait.Sprite;
    }

    // Screens fill their rows while these are inactive, and deactivating an object ends its routines.
    protected override void OnEnable()
    {
        if (!aIsDone)
            _Restart();
    }

    protected override void OnDestroy() => _Show(null);

    /// <summary>Replaces any running request, so that a reused row never shows a stranger's portrait.</summary>
    public void SetProfileData(string pLoginId, GamePlatformProtocol.PLATFORM_TYPE pPlatformType, string pProfileUrl)
    {
        aLoginId = pLoginId;
        aPlatformType = pPlatformType;
        aProfileUrl = pProfileUrl;
        aIsDone = false;
        if (IsActiveAndEnabled)
            _Restart();
    }

    public void StopProfileData() => mRoutine?.Stop();

    private void _Restart()
    {
        StopProfileData();
        mRoutine = Run(_Download());
    }

    private IEnumerator _Download()
    {
        string url = GameManager.main.GetPlatformProtocol(aPlatformType)?.GetProfileImageURL(aLoginId, aProfileUrl) ?? "";
        _Show(Spawner.sGetProfileImage(url));
        if (mDownloadedImage is null && url != "")
        {
            var download = PortraitDownload.StartOrJoin(url);
            yield return new WaitUntil(download.Poll);
            _Show(Spawner.sGetProfileImage(url));
        }
        aIsDone = true;
    }

    private void _Show(Texture? pTexture)
    {
        mDownloadedImage?.Release();
        mDownloadedImage = pTexture?.ToSprite("portrait");
        vPortrait.Sprite = mDownloadedImage ?? aDefaultImage;
    }

    /// <summary>One download into the cache, shared by all images that wait for the same URL.</summary>
    private sealed class PortraitDownload(string pUrl)
    {
        private const int cMaxSide = 96; // the cache is never emptied, and a face is 76 units wide
        private const double cTimeoutSeconds = 15;

        private static readonly Global<Dictionary<string, PortraitDownload>> sRunning = new(() => []);

        private readonly HttpRequest mRequest = Http.Get(ServerAddress.Resolve(pUrl));
        private readonly double mDeadline = HostTime.RealSinceStart + cTimeoutSeconds;
        private Task<Texture?>? mDecoding;
        private bool mIsOver;

        private bool aHasFailed => mRequest.IsDone ? mRequest.Error is not null : HostTime.RealSinceStart > mDeadline;

        public static PortraitDownload StartOrJoin(string pUrl)
        {
            // Only images poll a download, so one that failed after its images were gone is still listed.
            if (sRunning.Value.GetValueOrDefault(pUrl) is { aHasFailed: true } abandoned)
                abandoned.Poll();
            return sRunning.Value.TryGetValue(pUrl, out var running) ? running : sRunning.Value[pUrl] = new(pUrl);
        }

        /// <summary>Advances the download; true once it has succeeded or failed.</summary>
        public bool Poll()
        {
            if (mIsOver)
                return true;
            if (mRequest is { IsDone: true, Error: null })
                mDecoding ??= Texture.DecodeAsync(mRequest.Bytes, cMaxSide);
            mIsOver = mDecoding?.IsCompleted ?? aHasFailed;
            if (!mIsOver)
                return false;

            if (mDecoding?.GetAwaiter().GetResult() is { } texture)
                Spawner.sAddProfileImage(pUrl, texture);
            mRequest.Dispose();
            sRunning.Value.Remove(pUrl);
            return true;
        }
    }
}
