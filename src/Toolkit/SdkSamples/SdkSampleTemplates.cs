/*
 * Registers the SDK's sample scenes and builds their screens in code. Register adds the two menus,
 * the general example and one example per platform, each with a function that creates a new sample
 * component. _Example builds the screen around that component, fills its links on the way and
 * attaches it last. The _Button overloads turn operations into buttons whose captions are the
 * method names, so the operations are passed as methods wherever possible.
 */
using static Climbrace.Toolkit.LXExampleBase;
using static Climbrace.Toolkit.LXWindowsExample;

namespace Climbrace.Toolkit;

/// <summary>The SDK's sample scenes. A button is named after the operation that it calls.</summary>
public static class SdkSampleTemplates
{
    public const string cExampleScene = "LXExample";

    private const float cButtonWidth = 328;
    /// <summary>
    /// Used both for the results box and for the space that _Panel leaves free at the bottom, so
    /// the two stay in step.
    /// </summary>
    private const float cResultHeight = 260;

    /// <summary>
    /// The platform text is a button caption and also the suffix of a scene name: "iOS" gives
    /// "LXExampleiOS". Each function makes its own sample, so no state passes from one built scene
    /// to the next.
    /// </summary>
    private static readonly (string Platform, Func<INode[]> Build)[] cVariants =
    [
        ("Android", () => _Example(new LXAndroidExample(), _Button(LXAndroidExample.GrantPermissions))),
        ("iOS", () => _Example(new LXIOSExample())),
        ("Windows", () => _Example(new LXWindowsExample(),
        [
            .. _Buttons(UpdateProfileImage, InitWebBrowser, NavigateModal1, Navigate1, MessageBox),
            _Button(LoginByDuduWeb, ""),
            _Button(NavigateModal2, LXSample.cWebViewUrl),
            _Button(Navigate2, LXSample.cWebViewUrl),
        ])),
        ("WSA", () => _Example(new LXWSAExample(), _Button(LXWSAExample.RequestFriendsLeaderboard))),
    ];

    public static void Register()
    {
        Scenes.Add(LXMenuScript.cScene, () => _Menu(new LXMenuScript()));
        Scenes.Add(LXAnotherMenuScript.cScene, () => _Menu(new LXAnotherMenuScript()));
        Scenes.Add(cExampleScene, () => _Example(new LXExampleBase(),
        [
            .. cVariants.Select(variant => _Button(variant.Platform, () => Scenes.Load(cExampleScene + variant.Platform))),
        ]));
        // Registers under the same joined name that the buttons above load; a change to one must
        // be made in both.
        foreach (var (platform, build) in cVariants)
            Scenes.Add(cExampleScene + platform, build);
    }

    private static INode[] _Menu(LXMenuBase pMenu)
    {
        var canvas = Ui.Canvas(Theme.MainCanvas,
            _Background(),
            Ui.Group("Sample").Stretch().With(pMenu),
            Ui.BackButton(() => Scenes.Load(ToolkitTemplates.cListScene)).Anchor(0, 0).At(64, 64));
        // LXMenuBase computes its layout from Screen.Width, so the canvas has to measure in pixels
        // as well.
        canvas.IsInPixels = true;
        return [canvas];
    }

    private static INode[] _Example(LXExampleBase pSample, params INode[] pExtraButtons)
    {
        // Must be assigned before the screen is built, because the scroll panel below takes it as
        // its content. The other links are assigned inside the argument list, which C# evaluates
        // before the call, so all are set when With attaches the sample.
        pSample.LogResult = _PlainText("Result", Theme.ContentWidth - 48);
        var screen = DemoUi.Screen(pSample.GetType().Name,
            _Background(),
            Ui.ScrollPanel("Results", Theme.ContentWidth, cResultHeight, _Lines(pSample.LogResult))
                .Anchor(.5f, 0).At(0, cResultHeight / 2 + Theme.Margin),
            pSample.MainPanel = _Panel("MainPanel",
                [.. _Buttons(pSample.Init, pSample.Membership, pSample.ETC, pSample.Open), .. pExtraButtons]),
            pSample.MemberShipPanel = _MembershipPanel(pSample).Inactive(),
            pSample.ETCPanel = _EtcPanel(pSample).Inactive(),
            pSample.InputPanel = _InputPanel(pSample).Inactive(),
            pSample.vWindow = _MessageWindow(pSample).Inactive());
        return [screen.With(pSample)];
    }

    /// <summary>
    /// Bare names are static operations, reached through the using static lines; those with pSample
    /// act on this screen's own sample. The 22 operations fill eleven rows.
    /// </summary>
    private static SceneObject _MembershipPanel(LXExampleBase pSample) => _Panel("MemberShipPanel", _Buttons(
        pSample.BacktoMain, pSample.LoginByPlayIDGuest, pSample.LoginByPlayIDGuestCache, pSample.LoginByPlayIDGuest_Alt,
        pSample.LogoutWithGooglePlay, pSample.loginByProviderSNSDelegate, logoutByProviderSNS, checkOldMemeber,
        Login, AutoLogin, AuthLoginWithSNS, LoginByGuest, ExportContacts, OpenFriendBlock, GetProfileAll,
        CheckDeviceContacts, OpenMergeToDuduId, CheckSMSEnable, OpenMemberApprove, SetExternReferrer,
        UnregisterAnonymousUser, ResetDevice));

    /// <summary>
    /// The three switch operations give two buttons each, one per value. The local policy has a
    /// separate operation per value, so each gets one button with a fixed argument. PushPublish
    /// takes two arguments, which no _Button overload accepts, so it is wrapped in a lambda and its
    /// caption is given by name.
    /// </summary>
    private static SceneObject _EtcPanel(LXExampleBase pSample) => _Panel("ETCPanel",
    [
        .. _Buttons(
            pSample.BacktoMain, OpenCustomerCenter, OpenTermsAndPolicy, pSample.getAdvertisingID, CheckNetworkStatus,
            RegisterAlarm, CancelAlarm, IsAdvertiseTerm, IsAdvertiseNightTerm, CheckPublisherPolicy,
            pSample.CheckPublisherPolicyDelegate, pSample.GeoIPRequestDelegate, IsPushAllow, IsLocalPushAllow),
        .. new[] { SetAdvertisePolicy, SetPushAllow, SetLocalPushAllow }.SelectMany(_SwitchButtons),
        _Button(SetAdvertisePolicyLocalTrue, true),
        _Button(SetAdvertisePolicyLocalFalse, false),
        _Button(nameof(PushPublish), () => PushPublish("1|2", "Hello")),
    ]);

    /// <summary>
    /// The field is stored in the sample while the panel is built, since input_ok and input_cancel
    /// read and empty it through that link.
    /// </summary>
    private static SceneObject _InputPanel(LXExampleBase pSample) =>
        _Overlay("InputPanel",
            Ui.Panel("Frame", Theme.ContentWidth, height: 300,
                pSample.InputParameter = Ui.InputField("InputParameter", Theme.PopupWidth).At(0, 60),
                DemoUi.Button(nameof(pSample.input_cancel), pSample.input_cancel).At(-150, -64),
                DemoUi.Button(nameof(pSample.input_ok), pSample.input_ok).At(150, -64)));

    private static SceneObject _MessageWindow(LXExampleBase pSample)
    {
        const float titleHeight = 48;
        // The window spans half the screen, so the text wraps at half the width less 32 for a
        // margin.
        pSample.vWindowText = _PlainText("Message", Theme.ScreenWidth / 2 - 32);
        // The sizes of 0 are placeholders: the anchors set below decide the extent. The view ends
        // TouchTarget + 16 above the bottom, and the Exit button sits at half that height, in the
        // middle of the free strip.
        var window = Ui.Panel("Frame", width: 0, height: 0,
            Ui.Text("Title", "callback message", Theme.Label).Anchor(.5f, 1).At(0, -titleHeight / 2),
            Ui.ScrollView("View", width: 0, height: 0, _Lines(pSample.vWindowText))
                .Stretch(bottom: Theme.TouchTarget + 16, top: titleHeight),
            _Button(pSample.Exit).Anchor(.5f, 0).At(0, Theme.TouchTarget / 2 + 8));
        // Anchors at a quarter and three quarters with zero corner offsets make the frame cover
        // the middle half of its parent in both directions.
        window.Rect.SetAnchors(new(.25f), new(.75f));
        window.Rect.SetCorners(Vector2.Zero, Vector2.Zero);
        return _Overlay("Window", window);
    }

    /// <summary>
    /// The negative insets extend the shade 40 beyond each edge of the group, so no uncovered
    /// border shows around it.
    /// </summary>
    private static SceneObject _Overlay(string pName, INode pContent) =>
        Ui.Group(pName, Ui.Image("Shade", "Common/shade").Touchable().Stretch(-40, -40, -40, -40), pContent).Stretch();

    /// <summary>
    /// Chunk(2) puts two buttons in a row and a last odd one alone, so five buttons give rows of 2,
    /// 2 and 1. The bottom inset is the height of the results box plus one margin below it and one
    /// above.
    /// </summary>
    private static SceneObject _Panel(string pName, INode[] pButtons) =>
        Ui.ScrollView(pName, width: 0, height: 0,
                Ui.Column("Rows", spacing: 4, [.. pButtons.Chunk(2).Select(_Row)]))
            .Stretch(bottom: cResultHeight + 2 * Theme.Margin, top: 112).Object;

    private static INode _Row(INode[] pButtons) => Ui.Row("Row", spacing: 8, pButtons).Sized(0, Theme.TouchTarget);

    private static INode _Background() => Ui.Solid("Background", Theme.MenuBackground).Stretch();

    /// <summary>Wraps at this width. Tags in an SDK answer are shown literally.</summary>
    private static Text _PlainText(string pName, float pWidth)
    {
        // The height of 0 is only a start; _Lines puts the text in a column that controls its
        // height, so a long answer can grow and scroll.
        var text = Ui.Text(pName, size: Theme.Small, align: Alignment.UpperLeft).Sized(pWidth, 0);
        text.IsPlain = true;
        return text;
    }

    private static VerticalLayout _Lines(Text pText)
    {
        var column = Ui.Column("Lines", spacing: 0, pText);
        column.ControlsHeight = true;
        return column;
    }

    private static INode[] _Buttons(params Action[] pOperations) => [.. pOperations.Select(_Button)];

    /// <summary>
    /// The caption takes the method's name, so "SetPushAllow" gives "SetPushAllow on" and
    /// "SetPushAllow off".
    /// </summary>
    private static INode[] _SwitchButtons(Action<bool> pOperation) =>
    [
        _Button($"{pOperation.Method.Name} on", () => pOperation(true)),
        _Button($"{pOperation.Method.Name} off", () => pOperation(false)),
    ];

    /// <summary>
    /// Pass a method here, not a lambda, whose Method.Name would be no readable caption. For a
    /// lambda, use the overload that takes the caption.
    /// </summary>
    private static Button _Button(Action pOperation) => _Button(pOperation.Method.Name, pOperation);

    /// <summary>
    /// The argument is fixed when the button is built, so every press passes the same value.
    /// </summary>
    private static Button _Button<T>(Action<T> pOperation, T pArgument) =>
        _Button(pOperation.Method.Name, () => pOperation(pArgument));

    private static Button _Button(string pCaption, Action pClick) => DemoUi.Button(pCaption, pClick, cButtonWidth);
}
