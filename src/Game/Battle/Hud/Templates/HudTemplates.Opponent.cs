namespace Climbrace.Game.Battle;

// The corner windows that show the opponent's skill and game over. Each has a camera of its own.
public static partial class HudTemplates
{
    private const float cWindowSize = 164;

    // A window is at the centre of a box of this size, which is docked to a corner of the screen.
    private static readonly Vector2 cWindowBoxSize = new(184, 400);

    private static Animator _OppPlayerSkill(StageUi_UGUI pUi)
    {
        var box = Ui.Group("OppPlayerSkill",
                _Window(pUi, pUi.vStage.stagePlayerSkillControl.oppCamera),
                pUi.vOppPlayerSkillIcon = Ui.Image("Icon", "SkillIcons/skill_2", 52, 52).At(58, -54))
            .Sized(cWindowBoxSize.X, cWindowBoxSize.Y).Inactive();
        pUi.vOppPlayerSkillPopupRoot = box.Transform.Rect!;
        return pUi.vOppPlayerSkillPopup = box.With(new Animator(HudClips.CornerPopup));
    }

    private static INode[] _OppPlayerGameOver(StageUi_UGUI pUi)
    {
        var camera = new Camera
        {
            Depth = 2,
            FieldOfView = 86,
            CullingMask = 1 << RenderLayer.cOpponent | 1 << RenderLayer.cMatchUi,
            Background = Color.Parse("#2b2f7a"),
        };
        pUi.vOppPlayerGameOverCamera = new SceneObject("OtherPlayerCamera").With(camera).Inactive().Object;
        pUi.vOppPlayerGameOverFlame = _OppPlayerFlame();

        pUi.vOppPlayerBottomRight = Ui.Group("OtherPlayer",
                _Tombstone(pUi.vStage),
                _Window(pUi, camera),
                _HeightCounter(170, pUi.vOppPlayerGameOverHeightText = Ui.Text("Text", size: 30)).At(0, -86))
            .Sized(cWindowBoxSize.X, cWindowBoxSize.Y).Anchor(1, 0).Pivot(1, 0).Inactive();
        pUi.vOppPlayerBottomRight.With(new ClipPlayer(HudClips.CornerOpen));

        pUi.vOppPlayerGameOverMsgText = Ui.Text("Text", size: 30).Stretch(24, 4, 24, 0).ShrinkToFit();
        pUi.vOppPlayerGameOverMsgText.IsPlain = true; // the text contains a player's name
        pUi.vOppPlayerGameOverMsgObj = Ui.Image("OtherPlayerOut", "Common/toast", 450, 76, pUi.vOppPlayerGameOverMsgText)
            .Scaled(.8f).Anchor(.5f, 0).At(0, 204).Inactive().Object;
        return [pUi.vOppPlayerBottomRight, pUi.vOppPlayerGameOverMsgObj];
    }

    /// <summary>Replaces the opponent in the window once the character has vanished.</summary>
    private static HudFader _Tombstone(Stage pStage) =>
        Ui.Group("Tombstone",
                Ui.Image("Stone", "Item/Tombstone/stone").Scaled(.66f).At(-16, -70),
                Ui.Image("Soul", "Item/Tombstone/soul").Scaled(.62f).At(40, 34))
            .With(new HudFader(() => pStage.aRivalPlayer is { vCharacterRoot.Object.Active: false }));

    private static CameraFrame _Window(StageUi_UGUI pUi, Camera pCamera)
    {
        pCamera.Enabled = false; // it would fill the screen until the frame gives it a viewport
        return Ui.Image("Frame", "Common/portrait-rival", cWindowSize, cWindowSize)
            .With(new CameraFrame(pCamera, pUi.vUiCamera));
    }

    /// <summary>The flames behind the opponent. Their rotation cancels that of the cutscene rig they join.</summary>
    private static SceneObject _OppPlayerFlame()
    {
        var sprites = new SceneObject("Sprites",
            WorldArt.SpriteObject("BackL", "Flame/Flame/back").At(-.4f, -.2f),
            WorldArt.SpriteObject("BackR", "Flame/Flame/back").At(.4f, -.2f),
            WorldArt.SpriteObject("MiddleL", "Flame/Flame/middle").At(-.25f, -.35f, -.01f),
            WorldArt.SpriteObject("MiddleR", "Flame/Flame/middle").At(.45f, -.35f, -.01f)).Scaled(1.8f);
        sprites.Transform.LocalEuler = new(78, 0, 180);
        return new SceneObject("OtherPlayerFlame", sprites) { Layer = RenderLayer.cMatchUi }.Inactive();
    }
}
