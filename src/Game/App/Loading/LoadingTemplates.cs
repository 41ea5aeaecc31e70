/*
 * Builds the node trees of the launch, loading and message-only scenes in code. Launch and Loading
 * create their control first, fill its fields while they write the tree, and attach it to the
 * canvas last, when its links are complete. Backdrop, Logo and Spinner build new objects on each
 * call, and TipTemplates uses them too.
 */
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.App;

/// <summary>The launch scene, the loading scene and the scenes that only show a message and quit.</summary>
public static class LoadingTemplates
{
    private const string cLaunchBackground = "#2b2455";

    /// <summary>
    /// Static fields are initialised in the order they are written, so this trigger and cLogoIntro
    /// must stay above cLogo, which reads both.
    /// </summary>
    private static readonly Parameter cPlay = new("Play", isTrigger: true);

    /// <summary>
    /// Each column is one key: the emblem grows from .7 of its size to 1.08 at .2, dips to .97 at
    /// .35 and settles at 1 at .5. Width and height share their values, which keeps the
    /// proportions.
    /// </summary>
    private static readonly Clip cLogoIntro = new("Intro")
    {
        { At,          0,   .2, .35, .5 },
        { Width(""),  .7, 1.08, .97,  1 },
        { Height(""), .7, 1.08, .97,  1 },
    };

    /// <summary>
    /// Rest gives way to Intro when cPlay is triggered. Intro lists no transition, so the table has
    /// no way back to Rest.
    /// </summary>
    private static readonly Controller cLogo = new(cPlay)
    {
        { "Rest", new Clip("Rest"), Controller.To("Intro", cPlay) },
        { "Intro", cLogoIntro },
    };

    public static INode[] Launch()
    {
        // The name is built before the tree because the control keeps it and the emblem contains
        // it. It starts inactive, so the emblem first appears without it.
        var control = new LaunchControl { vGameName = _GameName().Inactive().Object };
        var screen = Ui.Canvas(Theme.MainCanvas,
            Ui.Solid("Background", cLaunchBackground).Stretch(),
            Ui.Rays("Rays", scale: 1.8f, alpha: .14f).At(0, 100),
            control.vLogo = Ui.Image("Logo", "Logo/logo", control.vGameName).Scaled(.9f).At(0, 100).Object,
            control.vWaitNotice = Ui.Group("Waiting",
                    Spinner().Scaled(.8f),
                    Ui.Label("Text", "Ui_Launch_Wait").Tinted(Theme.Secondary).Boxed(Theme.ContentWidth).At(0, -88))
                .Anchor(.5f, 0).At(0, 280).Animated(UiMovement.FadeIn()).Inactive(),
            Ui.Group(Theme.PopupLayer).Stretch());
        screen.With(new ApplicationQuitObject());
        return [screen.With(control)];
    }

    public static INode[] DataError() => _MessageScreen(new DataErrorControl());

    public static INode[] ProfileInUse() => _MessageScreen(new ProfileInUseControl());

    public static INode[] Loading()
    {
        var control = new LoadingControl();
        // Held in a variable because two components go on the emblem: the animator is attached
        // first, since the actor's initialiser needs it.
        var logo = Logo();
        // Later children are drawn above earlier ones, so the popup layer comes last. The bar,
        // login panel and notice start inactive, and the control keeps references to them.
        var screen = Ui.Canvas(Theme.MainCanvas,
            Backdrop(),
            logo.With(new StoryLoadingActor { loadingAnim = logo.With(new Animator(cLogo)) }),
            control.vLoadingSlider = _ProgressBar().Anchor(.5f, 0).At(0, 140).Inactive(),
            control.vLoginPopUpObject = _LoginPanel(control).Anchor(.5f, 0).At(0, 208).Inactive().Object,
            control.vPushStateInfo = PushNotice().Inactive(),
            Ui.Group(Theme.PopupLayer,
                    control.vClauseAgreePopup = ConsentTemplates.Terms().Inactive(),
                    NetworkTemplates.NetworkStatus())
                .Stretch());
        return [.. AppTemplates.Managers(), ServiceTemplates.Attribution(), screen.With(control)];
    }

    /// <summary>The sky with two characters reaching for the star. It blocks touches.</summary>
    public static SceneObject Backdrop() =>
        Ui.Group("Backdrop",
                Ui.Background("Sky", "Loading/background"),
                Ui.Group("Characters",
                        Ui.Image("Star", "Loading/racers/star").Animated(UiMovement.Bob(0, 7, pSeconds: 1.2f)),
                        Ui.Image("Steps", "Loading/racers/steps"),
                        Ui.Image("Fox", "Loading/racers/fox").Animated(UiMovement.Bob(0, 9, pSeconds: 2.4f)),
                        Ui.Image("Hare", "Loading/racers/hare").Animated(UiMovement.Bob(0, -9, pSeconds: 2.4f)))
                    .At(0, -96))
            .Stretch();

    /// <summary>The emblem with the game's name, at the top of the screen above <see cref="Backdrop"/>.</summary>
    public static Image Logo() => Ui.Image("Logo", "Logo/logo", _GameName()).Scaled(.72f).Anchor(.5f, 1).At(0, -196);

    public static Image Spinner() => Ui.Image("Spinner", "Common/spinner").Animated(UiMovement.Spin(1));

    /// <summary>
    /// In the loading scene the notice lies outside the popup layer, the only place
    /// PushStateInfo.Announce searches, so it is reached through the control's vPushStateInfo.
    /// </summary>
    public static PushStateInfo PushNotice()
    {
        var notice = new PushStateInfo();
        return Ui.Image("Popup_PushStateInfo", "Common/toast", width: 620, height: 84,
                Ui.Image("Icon", "Common/icon-bell").Scaled(.6f).Anchor(0, .5f).At(46, 2),
                notice.vInfoText = Ui.Text("Text", size: Theme.Label).ShrinkToFit().Stretch(76, 4, 28, 0))
            .Anchor(.5f, 0).At(0, 300).Animated(UiMovement.SlideIn(0, -24)).With(notice);
    }

    /// <summary>Positioned in the emblem, so that it follows the emblem's animation.</summary>
    private static Text _GameName() =>
        Ui.Label("Name", "GameTitle", size: 96).Tinted(Theme.Gold).Boxed(800).At(0, -248);

    private static INode[] _MessageScreen(Component pControl) =>
        [Ui.Canvas(Theme.MainCanvas, Backdrop(), Ui.Group(Theme.PopupLayer).Stretch()).With(pControl)];

    private static Slider _ProgressBar()
    {
        var bar = Ui.Gauge("Progress", width: 600);
        // The thumb is both assigned to the gauge and added as its child below.
        bar.Thumb = Ui.Group("Thumb", Ui.Bird().Scaled(.62f).At(0, 48).Animated(UiMovement.Hop(10, .3f).Every(.3f)));
        return bar.WithChildren(
            bar.Thumb, Ui.Label("Text", "Ui_Loading").OnLightSurface().Boxed(Theme.ContentWidth).At(0, -56));
    }

    private static Image _LoginPanel(LoadingControl pControl)
    {
        // The buttons' centres are 124 apart and each is 104 high, which leaves a gap of 20. The
        // spinner comes last, so it is drawn over them.
        return Ui.Image("Login", "Common/frame", Theme.PopupWidth, height: 330,
                Choice("Guest", ButtonColor.Green, "Ui_Login_Guest", pControl.OnLoginGuest, "icon-play").At(0, 62),
                Choice("Social", ButtonColor.Blue, "Ui_Login_Facebook", pControl.OnLoginFaceBook, "icon-friends")
                    .At(0, -62),
                pControl.vLoginSpinner = Spinner().Inactive().Object)
            .Animated(UiMovement.SlideIn(0, -400, pSeconds: .45f));

        static Button Choice(string name, ButtonColor color, string key, Action click, string icon) =>
            Ui.TextButton(name, color, width: 566, height: 104, key, click, "Common/" + icon);
    }
}
