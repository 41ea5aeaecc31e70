/*
 * Holds the operations behind the sample's buttons, which log their name and mostly pass a call on
 * to the bridge. Answers come back through callbacks built by the helpers at the end:
 * _LoggingCallback only logs, while _ResultListener also hands the answer to _ShowResult for the
 * screen and the message window. Operations that need the screen are instance methods; those that
 * only log are static. A method's name usually serves as both its log text and its button's
 * caption, so renaming one changes what is shown.
 */
using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Climbrace.Game.Sdk;

namespace Climbrace.Toolkit;

// The sample's calls of the bridge. Each is bound to a button.
public partial class LXExampleBase
{
    /// <summary>
    /// RegisterAlarm and CancelAlarm must use the same id, or the cancel would not refer to the
    /// registered alarm.
    /// </summary>
    private const int cAlarmId = 1000;

    public void LoginByPlayIDGuest()
    {
        _LogOperation();
        LXUtils.Log("LX::small loginByPlayIDGuest");
        aBridge.LoginByGamePlayIdGuest(_LoginCallback("LoginByGamePlayIDGuest"));
    }

    public void LoginByPlayIDGuestCache()
    {
        _LogOperation();
        LXUtils.Log("LX::small loginByPlayIDGuestCache");
        // This call gives a member id directly, besides answering through the callback, so the two
        // results are logged separately.
        string memberId = aBridge.LoginByGamePlayIdGuestCache(_LoginCallback("LoginByGamePlayIDGuestCache"));
        LXUtils.Log("LX::LoginByPlayIDGuestCache - member_id : ", memberId);
    }

    public void LoginByPlayIDGuest_Alt()
    {
        _LogOperation();
        LXUtils.Log("LX::small loginByPlayIDGuest_Alt");
        aBridge.LoginByGamePlayIdGuest_Alt(_LoginCallback("LoginByGamePlayIDGuest_Alt"));
    }

    public void LogoutWithGooglePlay()
    {
        _LogOperation();
        LXUtils.Log("LX::small logoutWithGooglePlay");
        aBridge.LogoutWithGooglePlay(new(
            _ResultListener("LogoutWithGooglePlay succ: ", "Logout Success \n"),
            _ResultListener("LogoutWithGooglePlay fail: ", "Logout fail \n")));
    }

    /// <summary>An empty serial logs in as a guest.</summary>
    public bool loginByProviderSNS(string pUserSerial)
    {
        LXUtils.Log("LX:: loginByProviderSNS");
        LXUtils.Log(pUserSerial);
        // Any serial other than the empty one selects "FB". The failure suffix replaces the usual
        // " fail: ", so a failure is logged under "LoginByProviderSNS: ".
        aBridge.LoginByProviderSNS(pUserSerial == "" ? "GUEST" : "FB", pUserSerial, pAccessToken: null,
            pAccessTokenSecret: null, _LoginCallback("LoginByProviderSNS", pFailureSuffix: ": "));
        // The result only satisfies the Func<string, bool> shape that _AskForParameter stores;
        // input_ok ignores it. It does not report whether the login worked, which only the
        // callback learns.
        return true;
    }

    public static void logoutByProviderSNS() => aBridge.LogoutByProviderSNS();

    public static void checkOldMemeber()
    {
        LXUtils.Log($"LX:: username: {LXSample.aMemberEmail}");
        aBridge.CheckOldMember(LXSample.aMemberEmail, LXSample.aMemberPassword,
            LXSample.LoggingCallback("LX:: -checkOldMember Success : ", "LX:: -checkOldMember Fail : "));
    }

    public static void OpenCustomerCenter()
    {
        _LogOperation();
        if (!aBridge.OpenCustomerCenter("EN"))
            LXUtils.LogWarning("Open customer center failed?");
    }

    public static void OpenTermsAndPolicy()
    {
        _LogOperation();
        aBridge.OpenTermsAndPolicy();
    }

    public void getAdvertisingID()
    {
        _LogOperation();
        // The answer arrives as a return value, so it is shown at once without a listener, and it
        // also becomes the text of the message window.
        _ShowResult("", aBridge.GetAdvertisingID());
    }

    public static void CheckNetworkStatus() => _LogQuery(aBridge.CheckNetworkStatus);

    public static void RegisterAlarm()
    {
        _LogOperation();
        aBridge.RegisterAlarm(cAlarmId, pIntervalMs: 1000, "{}");
    }

    public static void CancelAlarm()
    {
        _LogOperation();
        aBridge.CancelAlarm(cAlarmId);
    }

    public static void SetAdvertisePolicy(bool pAgree)
    {
        _LogOperation();
        // One choice is passed for both the general and the night-time advertising term, unlike
        // the menu's toggle, which flips the two separately.
        aBridge.SetAdvertisePolicy(pAgree, pAgree);
    }

    public static void SetAdvertisePolicyLocalTrue(bool pAgree)
    {
        // The name is given explicitly because the log text contains the value. That text is
        // fixed, so it describes the call only if pAgree is true, as its button passes it.
        _LogOperation("SetAdvertisePolicyLocal true");
        aBridge.SetAdvertisePolicyLocal(pAgree, pAgree);
    }

    public static void SetAdvertisePolicyLocalFalse(bool pAgree)
    {
        _LogOperation("SetAdvertisePolicyLocal false");
        aBridge.SetAdvertisePolicyLocal(pAgree, pAgree);
    }

    public static void IsAdvertiseTerm() => _LogQuery(aBridge.IsAdvertiseTerm);

    public static void IsAdvertiseNightTerm() => _LogQuery(aBridge.IsAdvertiseNightTerm);

    public static void CheckPublisherPolicy()
    {
        _LogOperation();
        aBridge.CheckPublisherPolicy(_LoggingCallback("CheckPublisherPolicy"));
    }

    public static bool CheckPublisherPolicyWithNation(string pNation)
    {
        LXUtils.Log($"LX::CheckPublisherPolicyWithNation nation{pNation}");
        aBridge.CheckPublisherPolicy(pNation, _LoggingCallback("CheckPublisherPolicy"));
        return true;
    }

    public bool GeoIPRequest(string pIp)
    {
        LXUtils.Log($"LX::GEO IP Check Region{pIp}");
        aBridge.Request("/geoip/country/code/info", new JsonObject { ["ip"] = pIp }.ToJsonString(), "GET",
            pRequireAccessToken: false, pExtraInfo: null,
            new(_ResultListener("GEO IP Request succ: ", ""), answer => LXUtils.Log("GEO IP Request fail: ", answer)));
        return true;
    }

    public static void IsPushAllow() => LXUtils.Log($"LX::IsPushAllow : {aBridge.IsPushAllow()}");

    public static void IsLocalPushAllow() => LXUtils.Log($"LX::IsLocalPushAllow : {aBridge.IsLocalPushAllow()}");

    public static void SetPushAllow(bool pAllow)
    {
        LXUtils.Log($"LX::SetPushAllow - allow: {pAllow}");
        aBridge.SetPushAllow(pAllow);
    }

    public static void SetLocalPushAllow(bool pAllow)
    {
        LXUtils.Log($"LX::SetLocalPushAllow - allow: {pAllow}");
        aBridge.SetLocalPushAllow(pAllow);
    }

    /// <param name="pMemberIds">Separated by "|".</param>
    /// <exception cref="NotSupportedException">From the bridge, which does not offer this call.</exception>
    public static void PushPublish(string pMemberIds, string pMessage)
    {
        LXUtils.Log($"LX:: - memberIds: {pMemberIds}, message: {pMessage}");
        // "1|2" becomes the two ids "1" and "2". Text without a separator becomes a single id, and
        // empty parts are kept as empty ids.
        aBridge.PushPublish(pMemberIds.Split('|'), pMessage, _LoggingCallback("PushPublish"));
    }

    // These operations only log, since the bridge has no calls for them.
    public static void Login() => _LogOperation();
    public static void AutoLogin() => _LogOperation();
    public static void AuthLoginWithSNS() => _LogOperation();
    public static void LoginByGuest() => _LogOperation();
    public static void ExportContacts() => _LogOperation();
    public static void OpenFriendBlock() => _LogOperation();
    public static void GetProfileAll() => _LogOperation();
    public static void CheckDeviceContacts() => _LogOperation();
    public static void OpenMergeToDuduId() => _LogOperation();
    public static void CheckSMSEnable() => _LogOperation();
    public static void OpenMemberApprove() => _LogOperation();
    public static void SetExternReferrer() => _LogOperation();
    public static void UnregisterAnonymousUser() => _LogOperation();
    public static void ResetDevice() => LXUtils.Log("LX:ResetDevice");

    /// <summary>
    /// The caller's name is filled in at the call site, so an operation that calls this without an
    /// argument logs its own name.
    /// </summary>
    private protected static void _LogOperation([CallerMemberName] string pName = "") => LXUtils.Log($"LX::{pName}");

    /// <summary>
    /// Takes the caller's name itself and passes it on, as _LogOperation would otherwise log
    /// "_LogQuery". The name is logged before the query runs, so it appears even if the query
    /// throws.
    /// </summary>
    private static void _LogQuery<T>(Func<T> pQuery, [CallerMemberName] string pName = "")
    {
        _LogOperation(pName);
        LXUtils.Log($"result: {pQuery()}");
    }

    private protected static LXEventHandler _LoggingCallback(string pName) =>
        LXSample.LoggingCallback($"{pName} succ: ", $"{pName} fail: ");

    /// <summary>
    /// For "X" the log headings are "X succ: " and "X fail: ". The screen gets a general login
    /// heading instead, whichever login was called.
    /// </summary>
    private LXEventHandler _LoginCallback(string pName, string pFailureSuffix = " fail: ") => new(
        _ResultListener($"{pName} succ: ", "Login Success \n"),
        _ResultListener(pName + pFailureSuffix, "Login fail \n"));

    /// <summary>
    /// Returns a listener that remembers both headings until the answer arrives. It belongs to this
    /// instance because _ShowResult writes to the instance's own text and message.
    /// </summary>
    private LXEventHandler.OnListener _ResultListener(string pLogHeading, string pResultHeading) => answer =>
    {
        LXUtils.Log(pLogHeading, answer);
        _ShowResult(pResultHeading, answer);
    };
}
