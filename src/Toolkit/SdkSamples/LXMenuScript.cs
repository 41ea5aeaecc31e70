/*
 * Supplies the title and button columns of the main sample scene, which LXMenuBase turns into a
 * menu. Some entries initialise the SDK or open its views through the bridge, while those without
 * an action only log. The scene change is a plain entry, so pressing it logs no caption.
 */
using Climbrace.Game.Sdk;

namespace Climbrace.Toolkit;

/// <summary>The menu of the SDK's main sample scene.</summary>
public sealed class LXMenuScript : LXMenuBase
{
    public const string cScene = "LXSampleScene";

    protected override string aTitle => "This is main sample scene";

    protected override Entry[] aLeftColumn =>
    [
        Logged("init", () => aBridge.Initialize(PropertyBuilder.FromSettings().ShareUdid(false).ToJSON())),
        Logged("login"),
        Logged("openDashboard"),
        Logged("openPromotionBanner"),
        Logged("openCustomerCenter", () => aBridge.OpenCustomerCenter()),
        Logged("openWebView", () =>
            aBridge.OpenWebView(LXSample.cWebViewUrl, LXSample.LoggingCallback("openWebView suc: ", "openWebView fail: "))),
    ];

    protected override Entry[] aRightColumn =>
    [
        new("change scene to another scene", _ChangeScene),
        Logged("nickname profile", pLogAs: "openProfile for Nickname"),
        Logged("image profile", pLogAs: "openProfile for image"),
        Logged("LoginByExternProvider"),
        Logged("LogoutByExternProvider"),
        Logged("UnregisterMemberByExternProvider"),
        Logged("RevokeMemberByExternProvider"),
    ];

    /// <summary>
    /// Also reports a tracking event to the bridge, which is why this entry has a method of its
    /// own; the other menu's way back only loads its scene.
    /// </summary>
    private static void _ChangeScene()
    {
        Scenes.Load(LXAnotherMenuScript.cScene);
        aBridge.LogTrackingEvent("category", "change");
    }
}
