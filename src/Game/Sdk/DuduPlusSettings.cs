/*
 * Gives the program one shared set of SDK settings. _Load turns the JSON resource into a
 * DuduPlusSettings, sInstance holds it, and the static properties reach through Instance to its
 * fields. Their setters change the shared object in memory; nothing here writes the JSON back.
 * IsValid and GetBaseUrl read through the same properties and so see such changes. The public
 * instance fields are the JSON layout, which makes their names, letter case included, part of the
 * file format.
 */
using Climbrace.Game.ServerClient;
using static Climbrace.Game.Sdk.Constants.Android;
using static Climbrace.Game.Sdk.Constants.iOS;

namespace Climbrace.Game.Sdk;

/// <summary>
/// The SDK's settings, read from a JSON file of the content. The app key and secret come from the environment, so that
/// they are never checked in.
/// </summary>
public sealed class DuduPlusSettings
{
    public sealed class DuduPlus
    {
        /// <summary>
        /// Stays 0 when the JSON omits it, which IsValid reports as a missing ID; it accepts ids
        /// from 1 up.
        /// </summary>
        public int appId;
        /// <summary>
        /// Read when the object is built, so a later change of the environment has no effect on it.
        /// An appKey in the JSON is applied afterwards and would win. With neither, the text is
        /// empty rather than null.
        /// </summary>
        public string appKey = Environment.GetEnvironmentVariable("CLIMBRACE_SDK_APP_KEY") ?? "";
        public string appSecret = Environment.GetEnvironmentVariable("CLIMBRACE_SDK_APP_SECRET") ?? "";
    }

    public sealed class GoogleGame
    {
        public bool support;
        public string appId = "";
    }

    public sealed class Push
    {
        public string gcmSenderId = "";
    }

    public sealed class Android
    {
        /// <summary>
        /// Read from JSON as a number, such as 5 for ONESTORE, since the JSON class registers no
        /// converter for enum names; an absent key leaves 0, GOOGLEPLAY.
        /// </summary>
        public Market market;
        public ScreenOrientation screenOrientation;
        public ScreenOrientation csboardOrientation;
    }

    public sealed class iOS
    {
        public SupportedScreenOrientation screenOrientation = SupportedScreenOrientation.ALL;
        public SupportedScreenOrientation csboardOrientation = SupportedScreenOrientation.ALL;
    }

    public sealed class WSA
    {
        public string appVersion = "";
    }

    public sealed class Windows
    {
        public int browserHeight = 640;
        public int browserWidth = 480;
    }

    public const string DuduPlusSettingsAssetName = "DuduPlusSettings";

    /// <summary>
    /// Each group starts with its defaults, so the JSON may leave out whole groups or single keys.
    /// A group that it names is built anew, initialisers first, and then filled. No group may be
    /// null, as the accessors below use them unchecked.
    /// </summary>
    public DuduPlus duduPlus = new();
    public GoogleGame googleGame = new();
    public Push push = new();
    public Android android = new();
    public iOS ios = new();
    public WSA wsa = new();
    public Windows windows = new();
    public Constants.TargetServer targetServer;
    public Constants.LogLevel logLevel;

    private static readonly Global<DuduPlusSettings> sInstance = new(_Load);

    public static DuduPlusSettings Instance => sInstance.Value;

    public static int DuduAppId { get => Instance.duduPlus.appId; set => Instance.duduPlus.appId = value; }
    public static string DuduAppKey { get => Instance.duduPlus.appKey; set => Instance.duduPlus.appKey = value; }

    public static string DuduAppSecret
    {
        get => Instance.duduPlus.appSecret;
        set => Instance.duduPlus.appSecret = value;
    }

    public static Constants.TargetServer TargetServer
    {
        get => Instance.targetServer;
        set => Instance.targetServer = value;
    }

    public static Constants.LogLevel LogLevel { get => Instance.logLevel; set => Instance.logLevel = value; }
    public static string GcmSenderId { get => Instance.push.gcmSenderId; set => Instance.push.gcmSenderId = value; }

    /// <summary>
    /// Android alone means the nested settings class here, so the enum is reached through
    /// Constants.
    /// </summary>
    public static Constants.Android.Market AndroidMarket
    {
        get => Instance.android.market;
        set => Instance.android.market = value;
    }

    public static ScreenOrientation AndroidScreenOrientation
    {
        get => Instance.android.screenOrientation;
        set => Instance.android.screenOrientation = value;
    }

    public static ScreenOrientation AndroidCSBoardOrientation
    {
        get => Instance.android.csboardOrientation;
        set => Instance.android.csboardOrientation = value;
    }

    public static bool SupportGoogleGame
    {
        get => Instance.googleGame.support;
        set => Instance.googleGame.support = value;
    }

    public static string GoogleGameAppId { get => Instance.googleGame.appId; set => Instance.googleGame.appId = value; }

    public static SupportedScreenOrientation iOSScreenOrientation
    {
        get => Instance.ios.screenOrientation;
        set => Instance.ios.screenOrientation = value;
    }

    public static SupportedScreenOrientation iOSCSBoardOrientation
    {
        get => Instance.ios.csboardOrientation;
        set => Instance.ios.csboardOrientation = value;
    }

    public static string WsaAppVersion { get => Instance.wsa.appVersion; set => Instance.wsa.appVersion = value; }

    public static int WindowsBrowserHeight
    {
        get => Instance.windows.browserHeight;
        set => Instance.windows.browserHeight = value;
    }

    public static int WindowsBrowserWidth
    {
        get => Instance.windows.browserWidth;
        set => Instance.windows.browserWidth = value;
    }

    /// <summary>
    /// Hands out the live group and replaces it as a whole: after a set, an object obtained earlier
    /// no longer affects the shared settings.
    /// </summary>
    public static DuduPlus DuduPlusProperty { get => Instance.duduPlus; set => Instance.duduPlus = value; }
    public static Push PushProperty { get => Instance.push; set => Instance.push = value; }
    public static Android AndroidProperty { get => Instance.android; set => Instance.android = value; }
    public static iOS iOSProperty { get => Instance.ios; set => Instance.ios = value; }
    public static WSA WSAProperty { get => Instance.wsa; set => Instance.wsa = value; }
    public static Windows WindowsProperty { get => Instance.windows; set => Instance.windows = value; }

    /// <summary>Whether the credentials are complete; logs the first one that is missing.</summary>
    public static bool IsValid()
    {
        // Tests in a fixed order and stops at the first gap: with id 0 and no key, only the ID is
        // reported. Whether the SDK accepts the values is not checked.
        string? missing = DuduAppId < 1 ? "ID"
            : string.IsNullOrEmpty(DuduAppKey) ? "Key"
            : string.IsNullOrEmpty(DuduAppSecret) ? "Secret"
            : null;
        if (missing is not null)
            LXUtils.LogError($"You didn't specify a DuduPlus App {missing}.");
        return missing is null;
    }

    /// <summary>The base URL of the SDK's web API. Our backend serves it for every known target server.</summary>
    public static string GetBaseUrl() => Enum.IsDefined(TargetServer) ? ServerAddress.cDefault + "sdk/" : "";

    /// <summary>
    /// A missing resource, or JSON that reads null, yields the defaults. Malformed JSON, an empty
    /// text included, makes FromJson throw, and the exception is not caught here.
    /// </summary>
    private static DuduPlusSettings _Load() => Resources.Load<string>(DuduPlusSettingsAssetName) is { } json
        ? JSON.FromJson(json, typeof(DuduPlusSettings)) as DuduPlusSettings ?? new()
        : new();
}
