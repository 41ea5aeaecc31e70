using static Climbrace.Game.Sdk.Constants.Android;

namespace Climbrace.Game.Sdk;

/// <summary>
/// The bridge to the platform SDK. Every operation is one facade call; none of them waits for its answer.
/// </summary>
public sealed partial class LXPlugController : Component
{
    public const int TEXTURE_LIMIT = 300;

    private const string cPermissionPrefix = "android.permission.";

    private static readonly Global<LXPlugController> sInstance = new(_Create);
    private static readonly Global<ISdkFacade> sFacade = new(_Initialize);

    public static LXPlugController Instance => sInstance.Value;

    /// <summary>Created once per run, and outlives the component.</summary>
    public static ISdkFacade lxFacade { get => sFacade.Value; set => sFacade.Value = value; }

    public void Initialize(string pJson)
    {
        LXUtils.Log("LX::Initialize - jsonString:", LXUtils.WithoutSecrets(pJson));
        lxFacade.Call("setProperties", pJson);
    }

    public void SetProperties(string pJson)
    {
        LXUtils.Log("LX::SetProperties", LXUtils.WithoutSecrets(pJson));
        lxFacade.Call("setProperties", pJson);
    }

    public bool OpenCustomerCenter() => _Ask<bool>("OpenCustomerCenter", "openCustomerCenter");

    public bool OpenCustomerCenter(string pNation) =>
        _Ask<bool>($"OpenCustomerCenter nation : {pNation}", "openCustomerCenter", pNation);

    public void OpenTermsAndPolicy() => _Call("OpenTermsAndPolicy", "openTermsAndPolicy");

    /// <summary>Calls the SDK's web API.</summary>
    public void Request(
        string pPath, string pJsonParam, string pMethod, bool pRequireAccessToken, string? pExtraInfo, LXEventHandler? pCallback)
    {
        string logLine = $"Request - path:{pPath}, jsonParam: {LXUtils.WithoutSecrets(pJsonParam)}, method:{pMethod}, "
            + $"requireAccessToken:{pRequireAccessToken}, extraInfo: {pExtraInfo}";
        _Call(logLine, "request", pPath, pJsonParam, pMethod, pRequireAccessToken, pExtraInfo, registerCallback(pCallback));
    }

    public void SetAdvertisePolicy(bool pTermsAgree, bool pNightAgree) => _Call(
        $"SetAdvertisePolicy - {_DescribePolicy(pTermsAgree, pNightAgree)}", "setAdvertisePolicy", pTermsAgree, pNightAgree);

    public void SetAdvertisePolicy(bool pTermsAgree, bool pNightAgree, bool pJudge) => _Call(
        $"SetAdvertisePolicy - {_DescribePolicy(pTermsAgree, pNightAgree)}\njudge:{pJudge}",
        "setAdvertisePolicy", pTermsAgree, pNightAgree, pJudge);

    public void SetAdvertisePolicyLocal(bool pTermsAgree, bool pNightAgree) => _Call(
        $"SetAdvertisePolicyLocal - {_DescribePolicy(pTermsAgree, pNightAgree)}",
        "setAdvertisePolicyLocal", pTermsAgree, pNightAgree);

    public bool IsAdvertiseTerm() => _Ask<bool>("IsAdvertiseTerm", "isAdvertiseTerm");

    public bool IsAdvertiseNightTerm() => _Ask<bool>("IsAdvertiseNightTerm", "isAdvertiseNightTerm");

    public void CheckPublisherPolicy(LXEventHandler? pCallback) =>
        _Call("CheckPublisherPolicy", "checkPublisherPolicy", registerCallback(OnCheckPublisherPolicy = pCallback));

    public void CheckPublisherPolicy(string? pNation, LXEventHandler? pCallback)
    {
        string key = registerCallback(OnCheckPublisherPolicy = pCallback);
        _Call($"CheckPublisherPolicy nation : {pNation}", "checkPublisherPolicy", pNation is null ? [key] : [key, pNation]);
    }

    public void SetPublisherPolicy(bool pAgree) => _Call("SetPublisherPolicy", "setPublisherPolicy", pAgree);

    public bool IsPushAllow() => _Ask<bool>("IsPushAllow", "isPushAllow");

    public void SetPushAllow(bool pAllow) => _Call($"SetPushAllow - allow:{pAllow}", "setPushAllow", pAllow);

    public bool IsLocalPushAllow() => _Ask<bool>("IsLocalPushAllow", "isLocalPushAllow");

    public void SetLocalPushAllow(bool pAllow) => _Call($"SetLocalPushAllow - allow:{pAllow}", "setLocalPushAllow", pAllow);

    /// <summary>Schedules a local notification, replacing one with the same id.</summary>
    public void RegisterAlarm(int pAlarmId, long pIntervalMs, string pJsonMessage) =>
        _Call("RegisterAlarm", "registerAlarm", pAlarmId, pIntervalMs, pJsonMessage);

    public void CancelAlarm(int pAlarmId) => _Call("CancelAlarm", "cancelAlarm", pAlarmId);

    public void LogTrackingEvent(string pCategory, string pAction) =>
        _Call($"logTrackingEvent category:{pCategory}", "logTrackingEvent", pCategory, pAction);

    public void SendELK(string pType, string pJsonParam) =>
        _Call($"SendELK log : {LXUtils.WithoutSecrets(pJsonParam)}", "sendelk", pType, pJsonParam);

    public string GetAdvertisingID() => _Ask<string>("getAdvertisingID", "getAdvertisingID");

    public void GrantPermissions(Permission[] pPermissions, LXEventHandler? pCallback) =>
        lxFacade.Call("grantPermissions", registerCallback(pCallback), string.Join(':', pPermissions.Select(_GetName)));

    /// <summary>Returns the permissions that are not granted.</summary>
    public Permission[] HasPermissions(Permission[] pPermissions) =>
        [.. pPermissions.Where(permission => !(bool)lxFacade.Call("hasPermission", _GetName(permission))!)];

    public int CheckNetworkStatus() => _Ask<int>("CheckNetworkStatus", "checkNetworkStatus");

    public void CheckOldMember(string pUsername, string pPassword, LXEventHandler? pCallback) =>
        _Call("checkOldMember", "checkOldMember", registerCallback(GetMemberId = pCallback), pUsername, pPassword);

    public void SetPushGroup(string pPushGroup, string pLocale, LXEventHandler? pCallback) => _Call(
        $"SetPushGroup pushgroup : {pPushGroup}locale : {pLocale}",
        "setPushGroup", registerCallback(OnPushGroup = pCallback), pLocale, pPushGroup);

    public void GetPushGroup(LXEventHandler? pCallback) =>
        _Call("GetPushGroup", "getPushGroup", registerCallback(OnPushGroup = pCallback));

    /// <summary>The SDK has no web view: this only logs the call and never answers.</summary>
    public void OpenWebView(string pUrl, LXEventHandler? pCallback) => LXUtils.Log("LX::openWebView");

    public void LoginByGamePlayIdGuest(LXEventHandler? pCallback) =>
        _Call("LoginByGamePlayIdGuest", "loginByGamePlayIdGuest", registerCallback(OnLogin = pCallback));

    /// <summary>Also returns the member id of the last login.</summary>
    public string LoginByGamePlayIdGuestCache(LXEventHandler? pCallback) =>
        _Ask<string>("LoginByGamePlayIdGuestCache", "loginByGamePlayIdGuestCache", registerCallback(OnLogin = pCallback));

    public void LoginByGamePlayIdGuest_Alt(LXEventHandler? pCallback) =>
        _Call("LoginByGamePlayIdGuest_Alt", "loginByGamePlayIdGuest_Alt", registerCallback(OnLogin = pCallback));

    public void LogoutWithGooglePlay(LXEventHandler? pCallback) =>
        _Call("LogoutWithGooglePlay", "logoutWithGooglePlay", registerCallback(OnLogout = pCallback));

    public void LoginByProviderSNS(
        string pProvider, string? pUserSerial, string? pAccessToken, string? pAccessTokenSecret, LXEventHandler? pCallback)
    {
        string key = registerCallback(OnLogin = pCallback);
        _Call("LoginBySNS", "LoginByProviderSNS", key, pProvider, pUserSerial, pAccessToken, pAccessTokenSecret);
    }

    public void LogoutByProviderSNS() => _Call("LoginBySNS UDID Cache Delete", "LogoutByProviderSNS");

    /// <exception cref="NotSupportedException">Always: the SDK offers no such call.</exception>
    public void PushPublish(string[] pMemberIds, string pMessage, LXEventHandler? pCallback) =>
        throw new NotSupportedException($"{nameof(PushPublish)} is not implemented by the SDK");

    /// <summary>A bilinearly resampled copy; each side is limited to <see cref="TEXTURE_LIMIT"/> pixels.</summary>
    public static Texture ScaleTexture(Texture pSource, int pTargetWidth, int pTargetHeight)
    {
        var scaled = new Texture(Math.Min(pTargetWidth, TEXTURE_LIMIT), Math.Min(pTargetHeight, TEXTURE_LIMIT));
        for (int y = 0; y < scaled.Height; y++)
            for (int x = 0; x < scaled.Width; x++)
                scaled[x, y] = pSource.Sample((float)x / scaled.Width, (float)y / scaled.Height);
        return scaled;
    }

    private static LXPlugController _Create()
    {
        var bridge = Scenes.Find(Constants.BRIDGE_OBJECT) ?? Scenes.Place(new SceneObject(Constants.BRIDGE_OBJECT));
        Scenes.Keep(bridge);
        return bridge.Get<LXPlugController>() ?? bridge.Add(new LXPlugController());
    }

    private static ISdkFacade _Initialize()
    {
        SdkSimulator.get.Call("initialize", Device.Process);
        return SdkSimulator.get;
    }

    private static object? _Call(string pLogLine, string pMethod, params object?[] pArguments)
    {
        LXUtils.Log($"LX::{pLogLine}");
        return lxFacade.Call(pMethod, pArguments);
    }

    private static T _Ask<T>(string pLogLine, string pMethod, params object?[] pArguments) =>
        (T)_Call(pLogLine, pMethod, pArguments)!;

    private static string _DescribePolicy(bool pTermsAgree, bool pNightAgree) =>
        $"adTermsAgree:{pTermsAgree}, adNightAgree:{pNightAgree}";

    private static string _GetName(Permission pPermission) => $"{cPermissionPrefix}{pPermission}";
}
