/*
 * Supplies the title and the two button columns that LXMenuBase lays out for the second sample
 * scene. Entries made without an action only log their caption, and the others call the bridge or
 * LXSample. The columns are computed properties, so the base gets new entries whenever it builds
 * the menu.
 */
using Climbrace.Game.Sdk;

namespace Climbrace.Toolkit;

/// <summary>The menu of the SDK's second sample scene.</summary>
public sealed class LXAnotherMenuScript : LXMenuBase
{
    public const string cScene = "LXSampleAnotherScene";

    protected override string aTitle => "This is another sample scene";

    protected override Entry[] aLeftColumn =>
    [
        Logged("CheckPublisherPolicy", () => aBridge.CheckPublisherPolicy(
            LXSample.LoggingCallback("CheckPublisherPolicy suc: ", "CheckPublisherPolicy fail: "))),
        Logged("autologinWithSNS"),
        Logged("loginByGuest"),
        Logged("loginByFacebook", pLogAs: "loginByfacebook"),
        Logged("loginByGoogle"),
        Logged("loginByNaver"),
        Logged("loginByKakao"),
    ];

    protected override Entry[] aRightColumn =>
    [
        new("change scene to main scene", () => Scenes.Load(LXMenuScript.cScene)),
        Logged("grantPermissions", () => LXSample.GrantMissingPermissions(
            LXSample.LoggingCallback("grant permissions suc: ", "grant permission fail: "))),
        Logged("loginBySNS with access token"),
        Logged("loginByMemberChoice"),
        Logged("loginByAccessToken"),
        Logged("logoutWithSNS"),
        Logged("setAdvertisePolicy", _ToggleAdvertisePolicy),
    ];

    /// <summary>
    /// Reads both flags before writing, so the log shows the old state. Each flag flips on its own:
    /// true and false become false and true.
    /// </summary>
    private static void _ToggleAdvertisePolicy()
    {
        bool terms = aBridge.IsAdvertiseTerm();
        bool night = aBridge.IsAdvertiseNightTerm();
        LXUtils.Log($"[OnGUI]::setAdvertisePolicy adTerm:{terms}, adNightTerm:{night}");
        aBridge.SetAdvertisePolicy(!terms, !night);
    }
}
