/*
 * Builds what appears when the local player's run ends and when the match ends. _EndOfRun returns
 * the nodes for the canvas and leaves references on pUi; the toasts and the verdict start
 * inactive, so other code has to activate them. _EndOfMatch creates the popup object first,
 * because its parts are stored on it while the tree is built. The backdrop is the exception to the
 * canvas: it is a world object, which Hud takes from the popup and adds to the scene itself.
 */
namespace Climbrace.Game.Battle;

// The local player's record and messages after the run, and the verdict after the match.
public static partial class HudTemplates
{
    private static readonly string[] cConfettiColors =
        [Theme.Gold, Theme.Danger, Theme.Diamond, Theme.Success, Theme.White];

    private static INode[] _EndOfRun(StageUi_UGUI pUi)
    {
        // With returns the component that it was given, so .Object is needed to get back to the
        // scene object that is stored.
        pUi.vGameOverRecordObj = Ui.Image("Record", "Common/toast", 400, 140,
                Ui.Image("Icon", "Common/icon-height").Scaled(.85f).At(-110, 0),
                Ui.Text("Height", size: 68).Tinted(Theme.Gold).At(40, 2))
            .Inactive().With(new PopUpObject()).Object;
        pUi.vGameOverObserverPrevMsg = Ui.Image("GaveUp", "Common/toast", 440, 84,
                Ui.Label("Text", "Ui_GaveUp").Stretch(24, 4, 24, 0))
            .Inactive().Object;
        pUi.vNowObserverMsg = Ui.Image("Watching", "Common/toast", 490, 84,
                Ui.Image("Icon", "Common/icon-camera").Scaled(.58f).At(-188, 2),
                Ui.Label("Text", "Ui_Watching").Stretch(100, 4, 32, 0))
            .Anchor(.5f, 0).At(0, 156).Inactive().Object;
        // The record and the message are above the character in the close-up.
        var endOfRun = Ui.Column("EndOfRun", 6, pUi.vGameOverRecordObj, pUi.vGameOverObserverPrevMsg)
            .Pivot(.5f, 0).At(0, 96);
        return [endOfRun, pUi.vNowObserverMsg, _EndOfMatch(pUi)];
    }

    private static StageUIPVPOverPopUp_UGUI _EndOfMatch(StageUi_UGUI pUi)
    {
        // This has to be set before Hud reads vPVPOverPopUp.vBackdrop, so _EndOfRun must run
        // before the scene root is put together.
        var popup = pUi.vPVPOverPopUp = new() { vUi = pUi };
        popup.vGameOver = Ui.Label("Title", "Ui_TimeUp", 44);
        popup.vHeight = Ui.Text("Height", size: 56).SingleLine(380).ShrinkToFit().At(0, 2);
        popup.vBackdrop = _ResultBackdrop(popup);
        return Ui.Group("PVPOver",
                popup.vRainCloud = RainCloud(),
                Ui.Image("Result", "Common/toast", 460, 124, popup.vHeight).At(0, -400).With(new PopUpObject()),
                popup.vConfetti = Confetti(),
                Ui.Ribbon("TimeUp", 600, popup.vGameOver).Sized(600, 96).Anchor(.5f, 1).At(0, -210)
                    .With(new PopUpObject()))
            .Stretch().Inactive().With(popup);
    }

    /// <summary>The backdrop behind the result, in world units and sized for the close-up.</summary>
    private static SceneObject _ResultBackdrop(StageUIPVPOverPopUp_UGUI pPopup)
    {
        var shade = new MeshRenderer { Size = new(8, 12), Color = Color.Parse(Theme.Shade).Fade(.45f) };
        // The small z offset keeps the rays out of the shade's plane, where the two would
        // otherwise coincide.
        pPopup.vRays = new SceneObject("Rays", WorldArt.SpriteObject("Sprite", "Fx/Fx_Win/rays").Scaled(.66f))
            .At(0, 0, -.001f).With(new ClipPlayer(HudClips.ResultRays)).Object;
        return new SceneObject("ResultBackdrop", new SceneObject("Shade").With(shade), pPopup.vRays)
            .Inactive().With(new ClipPlayer(HudClips.ResultShade)).Object;
    }

    /// <summary>
    /// Starts inactive as a whole, so the rain and both poppers are activated together.
    /// </summary>
    internal static SceneObject Confetti() =>
        Ui.Group("Confetti", ConfettiRain().At(0, 520), _Popper(pSide: -1), _Popper(pSide: 1)).Inactive();

    internal static Particles ConfettiRain() => _ConfettiEmitter(new()
    {
        Rate = 16,
        Lifetime = 3.2f,
        Area = new(720, 160),
        Drift = new(0, -300),
        Sway = 30,
        Spin = 200,
    });

    /// <param name="pSide">-1 for the left end of the verdict, 1 for the right.</param>
    private static SceneObject _Popper(int pSide)
    {
        // Direction and the other values are written for the left popper. The right one reuses
        // them and is mirrored through its scale.
        var streamers = FxBuilder.Emitter("Win/streamer 0 1 2", new()
        {
            Burst = 4,
            Delay = .15f,
            Lifetime = 1.8f,
            Direction = 80,
            Spread = 50,
            FlyDistance = 380,
            Drift = new(0, -70),
            Spin = 90,
            UsesRandomTile = true,
            StartSize = 1.3f,
            EndSize = 1.3f,
        });
        // Shares the streamers' delay of .15, so that both leave the cone together.
        var burst = _ConfettiEmitter(new()
        {
            Burst = 26,
            Delay = .15f,
            Lifetime = 2,
            Direction = 75,
            Spread = 55,
            FlyDistance = 640,
            Drift = new(0, -130),
            Spin = 400,
            Variance = .5f,
        });
        var popper = Ui.Group("Popper",
            streamers,
            burst,
            Ui.Image("Cone", "Fx/Fx_Win/popper").Scaled(1.2f).With(new ClipPlayer(HudClips.Popper)));
        // Side -1 gives scale 1 at x = -250, and side 1 gives scale -1 at x = 250. The mirroring
        // covers the cone and both emitters, so the two poppers face each other's way.
        popper.Transform.LocalScale = new(-pSide, 1, 1);
        return popper.At(pSide * 250, -360);
    }

    /// <summary>
    /// Sets the tile choice, tints and sizes for confetti, replacing whatever the caller put there.
    /// Callers describe the motion: the rain with a Rate, the poppers with a Burst.
    /// </summary>
    private static Particles _ConfettiEmitter(Particles pMotion)
    {
        pMotion.UsesRandomTile = true;
        pMotion.Tints = [.. cConfettiColors.Select(hex => Color.Parse(hex))];
        pMotion.StartSize = pMotion.EndSize = 1.3f;
        return FxBuilder.Emitter("Shapes/confetti 0 1 2 3", pMotion);
    }

    internal static SceneObject RainCloud()
    {
        var drops = FxBuilder.Emitter("Lose/drop", new()
        {
            Rate = 7,
            Delay = .3f,
            Lifetime = .5f,
            Area = new(130, 0),
            Drift = new(0, -260),
        });
        // The clip plays on the inner Body and the pop-up component sits on the outer group, so
        // the two do not share an object.
        return Ui.Group("RainCloud",
                Ui.Group("Body", drops.At(0, -40), Ui.Image("Cloud", "Fx/Fx_Lose/cloud").Scaled(1.5f))
                    .With(new ClipPlayer(HudClips.RainCloud)))
            .Inactive().With(new PopUpObject()).Object;
    }
}
