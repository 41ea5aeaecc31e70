/*
 * Steers a bird with a virtual stick and runs a two-part curtain over the screen. Touch events on
 * the field only record a point and hold or release the lever; OnUpdate passes that point to the
 * stick and moves the bird by the result. Scene must fill in the stick, bird and curtain before
 * the component is created, because OnCreate and OnUpdate use them unchecked.
 */
namespace Climbrace.Toolkit;

/// <summary>A stick that steers a bird, and a curtain that closes and opens again.</summary>
public sealed class StickDemo : Component, IMultiTouchable
{
    public const string cScene = "ToolkitStick";

    /// <summary>
    /// Canvas units per second at a tilt of 1.
    /// </summary>
    private const float cSpeed = 400;
    private static readonly Vector2 cRange = new(280, 440);

    public VirtualStick vStick = null!;
    public FadingObjectManager vCurtain = null!;
    public SceneObject vBird = null!;

    /// <summary>
    /// The finger that last took hold of the lever; moves of other fingers are ignored.
    /// </summary>
    private int mFinger;
    private Vector2 mTouchPoint;
    private bool mIsLocked;

    public static INode[] Scene()
    {
        // Made before the tree, so that the field can carry it and the button callbacks can reach
        // the parts assigned to it during construction.
        var demo = new StickDemo();
        return
        [
            DemoUi.Screen("Stick and curtain",
                Ui.Background("Background", "LobbyStage/panorama"),
                Ui.TouchArea("Field", 0, 0).Stretch().With(demo),
                demo.vBird = Ui.Group("Player", Ui.Bird()).At(0, 120),
                demo.vStick = _Stick(),
                DemoUi.ButtonRow(0,
                    ("Lock", () => demo.vStick.LockLever(demo.mIsLocked ^= true)),
                    ("Floating", () => demo.vStick.vIsStaticPosition ^= true),
                    ("Close curtain", () => demo.Run(demo._CloseAndReopen()))),
                demo.vCurtain = _Curtain()),
        ];
    }

    private static VirtualStick _Stick()
    {
        var anchor = Ui.Group("PadAnchor").At(-180, -360);
        var pad = Ui.Image("Pad", "Common/round-grey", 100, 100);
        var lever = Ui.Image("Lever", "Common/round-gold", 52, 52);
        var jump = Ui.Image("Jump", "Common/round-blue", 80, 80, Ui.Image("Icon", "Common/icon-rise", 48, 48))
            .Touchable().At(200, -360).With(new VirtualStickButton { vButtonAction = VirtualStickButtonAction.Jump });
        return Ui.Group("Stick", anchor, pad, lever, jump).With(new VirtualStick
        {
            vPadAnchor = anchor.Transform,
            vPadRoot = pad.Transform,
            vPadWidget = pad,
            vLeverRoot = lever.Transform,
            vLeverWidget = lever,
            vScaleRatio = .25f,
            vPadTouchRadius = 160,
            vButtons = [jump],
        });
    }

    private static FadingObjectManager _Curtain()
    {
        var curtain = new FadingObjectManager
        {
            vOpenAtStart = true,
            vOpenSound = Resources.Load<AudioClip>("Sounds0/FX_POPUP_OPEN"),
            vCloseSound = Resources.Load<AudioClip>("Sounds0/FX_POPUP_CLOSE"),
            vCollider = Ui.TouchArea("Blocker", 0, 0).Stretch(),
        };
        var left = _CurtainHalf("LeftHalf", pSide: -1);
        var right = _CurtainHalf("RightHalf", pSide: 1);
        var crown = Ui.Image("Crown", "Common/icon-crown").Scaled(3);
        // The crown is linked to one half only, as is the sound component below, so a single half
        // drives each of them.
        left.vLinkSprites = [crown];
        left.With(new FadingObjectSound { vFadingObjectManager = curtain });
        curtain.vFadingObjects = [left, right];
        // The children's order matters: the crown comes after both halves so that it is drawn over
        // their seam.
        curtain.vSoundSource = Ui.Group("Curtain", curtain.vCollider, left, right, crown).Stretch()
            .With(new AudioSource());
        return curtain.vSoundSource.With(curtain);
    }

    /// <summary>
    /// pSide is -1 or 1 and mirrors the positions. On a width of 800, each half is 402 wide and
    /// closes centred at 200 from the middle, so the two overlap by 2 and leave no gap. Open, the
    /// centre is at 600, beyond the screen's edge at 400.
    /// </summary>
    private static FadingObject _CurtainHalf(string pName, int pSide) =>
        Ui.Solid(pName, Theme.MenuBackground, Theme.ScreenWidth / 2 + 2, 2 * Ui.ReferenceSize.Y).With(new FadingObject
        {
            vClosedPosition = new(pSide * Theme.ScreenWidth / 4, 0, 0),
            vOpenPosition = new(pSide * Theme.ScreenWidth * 3 / 4, 0, 0),
            vCushionOpenVector = new(pSide * 12, 0, 0),
            vCushionCloseVector = new(pSide * 24, 0, 0),
        });

    protected override void OnCreate() => vStick.aOnPressButtonDelegate = _ => Run(_Jump);

    protected override void OnUpdate()
    {
        // Keys take precedence over touch. The stored point is passed on every other frame, even
        // if the finger has not moved.
        if (!vStick.CheckKeyLever())
            vStick.UpdateTouchPoint(mTouchPoint);
        // The cap stops a tilt above 1 from adding speed. With a lever vector of length 1, a tilt
        // of .5 and a frame of .02 s, the step is .5 * 400 * .02 = 4 units.
        var step = vStick.aLeverVector * Math.Min(vStick.aLeverTilt, 1) * cSpeed * HostTime.Delta;
        var position = vBird.Transform.LocalPosition.AsVector2() + step;
        vBird.Transform.LocalPosition = new(Vector2.Clamp(position, -cRange, cRange), 0);
    }

    void IMultiTouchable.OnTouchDown(int finger, Vector2 position)
    {
        // HoldLever takes the lever as well as testing the position, so it is only called while
        // the lever is free. A second finger cannot take over.
        if (vStick.aIsHoldLever || !vStick.HoldLever(position))
            return;
        mFinger = finger;
        mTouchPoint = position;
    }

    void IMultiTouchable.OnTouchMove(int finger, Vector2 position, Vector2 delta)
    {
        if (finger == mFinger)
            mTouchPoint = position;
    }

    void IMultiTouchable.OnTouchUp(int finger, Vector2 position)
    {
        if (finger == mFinger)
            vStick.ReleaseLever();
    }

    private IEnumerator _Jump()
    {
        const float seconds = .4f;
        const float height = 120;
        // Animates the bird inside the player group, because OnUpdate overwrites the group's own
        // position each frame. Steering therefore continues during a jump.
        var body = vBird.Transform.Child(0);
        for (float timer = 0; timer < seconds; timer += HostTime.Delta)
        {
            // Half a sine wave: 0 at the start, about 85 after .1 s and the full 120 after .2 s.
            body.LocalPosition = new(0, MathF.Sin(timer / seconds * MathF.PI) * height, 0);
            yield return null;
        }
        // The loop ends without drawing the landing, so the height is set to exactly 0 here.
        body.LocalPosition = default;
    }

    private IEnumerator _CloseAndReopen()
    {
        yield return vCurtain.ScrollObjects(pWantToOpen: false);
        yield return vCurtain.ScrollObjects(pWantToOpen: true);
    }
}
