using static Climbrace.Game.Sdk.Constants.Properties;

namespace Climbrace.Game.Sdk;

/// <summary>Builds the properties with which the SDK is initialised.</summary>
public sealed class PropertyBuilder(int pAppId = 0, string? pAppKey = null, string? pAppSecret = null)
{
    // The optional properties that this build of the SDK reads, in the order in which they are written.
    private static readonly string[] cWrittenKeys =
    [
        DISPLAY_SDK_VERSION, REQUEST_TIMEOUT, REQUIRE_AGE_VERIFICATION, ENABLE_CAMERA_GALLERY_PROFILE,
        ALLOW_OLD_POLICY, SHARE_UDID, USE_ANALYTICS, TARGET_SERVER, LOG_LEVEL, EXTRA_SESSION_INFO,
        EXTERNAL_PLATFORM_SESSION_ID, EXTERNAL_PLATFORM_CODE, EXTERNAL_ACCESS_TOKEN, EXTERNAL_NICKNAME,
        EXTERNAL_PROFILE_IMG_URL, ANDROID_GCM_SENDER_ID, ANDROID_TARGET_MARKET, ANDROID_SCREEN_ORIENTATION,
        ANDROID_CSBOARD_ORIENTATION, ANDROID_USE_IMEI,
    ];

    private readonly Dictionary<string, object?> mValues = new()
    {
        [TARGET_SERVER] = 0,
        [LOG_LEVEL] = 0,
        [EXTERNAL_PLATFORM_CODE] = 0,
        [ANDROID_TARGET_MARKET] = 0,
        [ANDROID_SCREEN_ORIENTATION] = 0,
        [ANDROID_CSBOARD_ORIENTATION] = 0,
    };

    /// <summary>The properties of <see cref="DuduPlusSettings"/>, with analytics switched on.</summary>
    public static PropertyBuilder FromSettings() =>
        new PropertyBuilder(DuduPlusSettings.DuduAppId, DuduPlusSettings.DuduAppKey, DuduPlusSettings.DuduAppSecret)
            .TargetServer(DuduPlusSettings.TargetServer)
            .LogLevel(DuduPlusSettings.LogLevel)
            .AndroidGcmSenderId(DuduPlusSettings.GcmSenderId)
            .AndroidUseImei(true)
            .UseAnalytics(true)
            .AndroidMarket(DuduPlusSettings.AndroidMarket)
            .AndroidScreenOrientation(DuduPlusSettings.AndroidScreenOrientation)
            .AndroidCsboardOrientation(DuduPlusSettings.AndroidCSBoardOrientation);

    public PropertyBuilder DisplaySdkVersion(bool pValue) => _Set(DISPLAY_SDK_VERSION, pValue);
    public PropertyBuilder RequestTimeout(bool pValue) => _Set(REQUEST_TIMEOUT, pValue);
    public PropertyBuilder RequireAgeVerification(bool pValue) => _Set(REQUIRE_AGE_VERIFICATION, pValue);
    public PropertyBuilder EnableCameraGalleryProfile(bool pValue) => _Set(ENABLE_CAMERA_GALLERY_PROFILE, pValue);
    public PropertyBuilder AllowOldPolicy(bool pValue) => _Set(ALLOW_OLD_POLICY, pValue);
    public PropertyBuilder ShareUdid(bool pValue) => _Set(SHARE_UDID, pValue);
    public PropertyBuilder UseAnalytics(bool pValue) => _Set(USE_ANALYTICS, pValue);
    public PropertyBuilder TargetServer(Constants.TargetServer pValue) => _Set(TARGET_SERVER, pValue);
    public PropertyBuilder LogLevel(Constants.LogLevel pValue) => _Set(LOG_LEVEL, pValue);
    public PropertyBuilder ExtraSessionInfo(string pValue) => _Set(EXTRA_SESSION_INFO, pValue);
    public PropertyBuilder ExternalPlatformSessionId(string pValue) => _Set(EXTERNAL_PLATFORM_SESSION_ID, pValue);
    public PropertyBuilder ExternalPlatformCode(Constants.PlatformCode pValue) => _Set(EXTERNAL_PLATFORM_CODE, pValue);
    public PropertyBuilder ExternalAccessToken(string pValue) => _Set(EXTERNAL_ACCESS_TOKEN, pValue);
    public PropertyBuilder ExternalNickname(string pValue) => _Set(EXTERNAL_NICKNAME, pValue);
    public PropertyBuilder ExternalProfileImgUrl(string pValue) => _Set(EXTERNAL_PROFILE_IMG_URL, pValue);
    public PropertyBuilder AndroidGcmSenderId(string pValue) => _Set(ANDROID_GCM_SENDER_ID, pValue);
    public PropertyBuilder AndroidMarket(Constants.Android.Market pValue) => _Set(ANDROID_TARGET_MARKET, pValue);
    public PropertyBuilder AndroidScreenOrientation(Constants.Android.ScreenOrientation pValue) =>
        _Set(ANDROID_SCREEN_ORIENTATION, pValue);
    public PropertyBuilder AndroidCsboardOrientation(Constants.Android.ScreenOrientation pValue) =>
        _Set(ANDROID_CSBOARD_ORIENTATION, pValue);
    public PropertyBuilder AndroidUseImei(bool pValue) => _Set(ANDROID_USE_IMEI, pValue);
    public PropertyBuilder iOSScreenOrientation(Constants.iOS.SupportedScreenOrientation pValue) =>
        _Set(IOS_SUPPORTED_ORIENTATIONS, pValue);
    public PropertyBuilder iOSCsboardOrientation(Constants.iOS.SupportedScreenOrientation pValue) =>
        _Set(IOS_CSBOARD_ORIENTATION, pValue);
    public PropertyBuilder WsaAppVersion(string pValue) => _Set(WINDOWS_STORE_APP_VERSION, pValue);

    /// <summary>Enumerations become numbers. Unset flags, empty texts and the platform code NONE are left out.</summary>
    public OrderedDictionary<string, object?> Build()
    {
        var properties = new OrderedDictionary<string, object?>
        {
            [APP_ID] = pAppId,
            [APP_KEY] = pAppKey,
            [APP_SECRET] = pAppSecret,
        };
        foreach (string key in cWrittenKeys)
            if (mValues.GetValueOrDefault(key) is { } value and not ("" or Constants.PlatformCode.NONE))
                properties[key] = value is Enum member ? Convert.ToInt32(member) : value;
        return properties;
    }

    public string ToJSON() => JSON.ToJson(Build());

    private PropertyBuilder _Set(string pKey, object? pValue)
    {
        mValues[pKey] = pValue;
        return this;
    }
}
