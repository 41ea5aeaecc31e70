/*
 * Assembles a demo scene in which small button components act on shared targets: three icons, a
 * dialog and a tooltip. Scene creates the targets first, because the buttons and click handlers
 * below hold references to them. The helpers build a button face and add the component that gives
 * it its behaviour. The sound buttons work on the shared Sound.main instead, so their mute
 * settings are not held by this scene's objects.
 */
using static Climbrace.Host.Clip;

namespace Climbrace.Toolkit;

/// <summary>The one-purpose buttons, a dialog, a tooltip and the three-channel sound player.</summary>
public static class ButtonDemo
{
    public const string cScene = "ToolkitButtons";

    private static readonly Parameter cIsPress = new("isPress");

    /// <summary>
    /// Two states that follow the isPress parameter: Down sets the height to .85 while it is true,
    /// and Up restores it to 1 once it is false.
    /// </summary>
    private static readonly Controller cSquash = new(cIsPress)
    {
        { "Up", new("Up") { { At, 0 }, { Height(""), 1 } }, Controller.To("Down", cIsPress) },
        { "Down", new("Down") { { At, 0 }, { Height(""), .85 } }, Controller.To("Up", !cIsPress) },
    };

    public static INode[] Scene()
    {
        // The crown is the target of three buttons: one toggles it, one only shows it and the
        // tap-or-drag button flips it. They act on the same object, so each starts from the state
        // the others left.
        var crown = _Icon("Crown", "Common/icon-crown", pX: -220);
        var heart = _Icon("Heart", "Common/icon-heart", pX: 0);
        var star = _Icon("Star", "Common/icon-star", pX: 220);
        var dialog = _Dialog();
        // Starts inactive; the Tooltip button's handler activates this same instance instead of
        // building a new one.
        var tooltip = Ui.Toast("Hint", width: 520, Ui.Text("Text", "Tap to hide me again", Theme.Label))
            .At(0, 240).With(new ToolTipPopup()).Inactive();
        tooltip.AsButton(tooltip.OnClickDestroy);

        return
        [
            new SceneObject("EventSystem").With(new EventSystemControl { dragThresholdCM = .3f }),
            DemoUi.Screen("Buttons",
                Ui.Background("Background", "LobbyStage/panorama"),
                Ui.Panel("Targets", Theme.ContentWidth, height: 160, crown, heart, star).At(0, 400),
                _Row(pY: 140,
                    _Button("Toggle crown", new ActivationToggleButton { vToggleObject = crown }),
                    _Button("Show crown", new ActivationToggleButton { vToggleObject = crown, vIsOnlyActivate = true }),
                    _Button("Heart and star", new ShowButton { vShowObjects = [heart, star] })),
                _Row(pY: 44, _TapOrDrag(crown), _Actor(), _Button("Reload", new LoadLevelButton())),
                _Row(pY: -52,
                    _Button("To the list", new LoadLevelButton { vLevelName = ToolkitTemplates.cListScene }),
                    _Button("Quit", new QuitButton()),
                    _Button("Exit", new ExitButton { vButtonKeyCode2 = Key.X })),
                DemoUi.ButtonRow(2,
                    ("Dialog", () => dialog.Show("Hello", "Press Return or tap Close.", Alignment.UpperLeft)),
                    ("Tooltip", () => tooltip.Object.Active = true)),
                DemoUi.ButtonRow(1,
                    ("Music", _ToggleMusic),
                    ("Effect", () => Sound.main.PlayFxResource("Sounds0/FX_GOLD")),
                    ("UI sound", () => Sound.main.PlayUiResource("Sounds0/CLICK_ENTER"))),
                DemoUi.ButtonRow(0,
                    ("Mute all", () => Sound.main.aIsMuteMaster ^= true),
                    ("Mute music", () => Sound.main.aIsMuteBgm ^= true)),
                tooltip,
                dialog),
        ];
    }

    /// <summary>
    /// Returns the scene object and not the image, because the buttons switch whole objects on and
    /// off.
    /// </summary>
    private static SceneObject _Icon(string pName, string pSprite, float pX) =>
        Ui.Image(pName, pSprite, 96, 96).At(pX, 0).Object;

    /// <summary>
    /// Callers step pY by 96 (140, 44, -52), the same pitch as DemoUi.ButtonRow, so the rows line
    /// up evenly.
    /// </summary>
    private static INode _Row(float pY, params ReadOnlySpan<INode> pButtons) =>
        Ui.Row("Row", spacing: 8, pButtons).At(0, pY);

    /// <summary>
    /// At 218 wide, three faces and two gaps of 8 take 670 units. The object is named after its
    /// caption.
    /// </summary>
    private static Image _Face(string pCaption) =>
        Ui.Image(pCaption, "Common/button-gold", 218, Theme.TouchTarget,
            Ui.Text("Label", pCaption, Theme.Label).Stretch(12, 12, 12, 0).ShrinkToFit()).Touchable();

    // The plain button only supplies the hover and press visuals.
    private static Component _Button(string pCaption, Component pAction) =>
        _Face(pCaption).With(new Button()).With(pAction);

    private static ButtonStage _TapOrDrag(SceneObject pTarget)
    {
        // Kept in a variable because the stage needs the image itself as its target and its
        // current sprite as the normal look.
        var face = _Face("Tap, don't drag");
        return face.With(new Button()).With(new ButtonStage
        {
            vTargetButtonImg = face,
            vNormalImg = face.Sprite,
            vPressImg = Ui.SpriteAt("Common/button-gold-pressed"),
            buttonEvent = () => pTarget.Active ^= true,
        });
    }

    private static ButtonActor _Actor()
    {
        // The face carries both the animator, which changes its height, and the actor, which is
        // given the sprites for the two looks.
        var face = _Face("Hold me");
        return face.With(new Animator(cSquash))
            .With(new ButtonActor
            {
                image = face,
                baseSprite = face.Sprite,
                pressSprite = Ui.SpriteAt("Common/button-red"),
            });
    }

    /// <summary>
    /// Builds the dialog inactive, to be opened by the Dialog button. The component exists before
    /// its panel because its label fields are assigned while the panel's children are being
    /// created; without those assignments the dialog would have no labels to write to.
    /// </summary>
    private static MessageDialog _Dialog()
    {
        var dialog = new MessageDialog();
        var close = new DeActivateButton();
        var panel = Ui.Panel("MessageDialog", Theme.PopupWidth, height: 340,
            dialog.vCaptionLabel = Ui.Text("Caption", size: Theme.Heading).At(0, 116),
            dialog.vMessageLabel = Ui.Text("Message").Sized(520, 100).At(0, 20),
            _Button("Close", close).At(0, -100));
        // Linked last, because the Close button is a child of the panel it deactivates, and the
        // panel exists only once its children have been built.
        close.vDeActivateObject = panel.Object;
        return panel.Touchable().With(dialog).Inactive();
    }

    private static void _ToggleMusic()
    {
        // Asks the player instead of keeping a flag, so the button also acts correctly on music
        // that was started elsewhere.
        if (Sound.main.IsPlayBgm())
            Sound.main.StopBgm();
        else
            Sound.main.PlayBgmResource("Sounds0/BGM_LOBBY");
    }
}
