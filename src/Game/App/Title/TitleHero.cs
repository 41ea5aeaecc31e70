/*
 * Moves the title character by its own ballistics. Enter, Hop and Become start a flight, OnUpdate
 * advances it through _Fall, and _Land ends it, presses the ledge and calls aOnLandDelegate.
 * Positions are compared directly with TitleLedge.aTop, so the character and the ledges must share
 * one parent space. A pending skin in mNextSkin blocks hops until the top of the flight, where it
 * is put on.
 */
using Climbrace.Game.Characters;

namespace Climbrace.Game.App;

/// <summary>The character on the title screen: it hops from ledge to ledge. To change, it shoots up out of the picture and comes back as another.</summary>
public sealed class TitleHero : Component
{
    private const float cHopHeight = 150;
    private const float cHopGravity = 3400, cSkyGravity = 9000;
    private const float cPreLandingDistance = 70, cSkyMargin = 30;
    private const float cFrontYaw = 180, cLeftYaw = 90, cRightYaw = 270;
    private const float cTurnTime = .06f;

    public CharacterRig vFigure = null!;
    public Animator vAnimator = null!;
    public Particles vDust = null!;

    public Action? aOnLandDelegate { get; set; }

    /// <summary>Where it stands or will land.</summary>
    public TitleLedge aLedge { get; private set; } = null!;

    private Vector2 mPlace, mSpeed;
    private float mGravity, mYaw = cFrontYaw;
    private bool mIsInAir, mIsTumbling;
    private string? mNextSkin;
    private string mVoice = "";

    /// <summary>Lets it fall onto a ledge.</summary>
    public void Enter(TitleLedge pLedge)
    {
        // Reads the current skin, so the skin must be set before Enter.
        _FindVoice();
        aLedge = pLedge;
        mPlace = pLedge.aTop with { Y = _SkyHeight() };
        (mIsInAir, mGravity) = (true, cSkyGravity);
        _Tell("jump", true);
        _Place();
    }

    /// <summary>Once more in the air, with a somersault.</summary>
    public void Hop(TitleLedge pLedge)
    {
        // Ignores hops during a change of skin, after the second jump of a flight, and in the air
        // above 450.
        if (mNextSkin is not null || mIsInAir && (mIsTumbling || mPlace.Y > cHopHeight * 3))
            return;
        mIsTumbling = mIsInAir;
        if (mIsTumbling)
            vAnimator.SetTrigger("jumpUp");
        vAnimator.SetInt("Platform", 0);
        // The peak lies 150 above the higher of start and target, which keeps both roots in _Fly
        // real.
        _Fly(pLedge, Math.Max(mPlace.Y, pLedge.aTop.Y) + cHopHeight, cHopGravity);
        _Say("JUMP_NORMAL");
    }

    public void Become(string pSkin)
    {
        mNextSkin = pSkin;
        vAnimator.SetInt("Platform", 1);
        // At least 1 above the present place, so there is a rise even from beyond the screen's
        // edge.
        _Fly(aLedge, Math.Max(mPlace.Y + 1, _SkyHeight()), cSkyGravity);
        _Say("JUMP_SPRING");
    }

    protected override void OnUpdate()
    {
        // On the ground it follows the ledge, which dips and swings.
        if (mIsInAir)
            _Fall(HostTime.Delta);
        else
            mPlace = aLedge.aTop;

        float yaw = !mIsInAir || Math.Abs(mSpeed.X) < 1 ? cFrontYaw : mSpeed.X < 0 ? cLeftYaw : cRightYaw;
        // Eases independently of the frame rate, about 63% of the way in .06 s. The front, 180,
        // lies between left and right, so no angle has to wrap.
        mYaw += (yaw - mYaw) * (1 - MathF.Exp(-HostTime.Delta / cTurnTime));
        _Place();
    }

    private void _Place() => Transform.Place(new(mPlace, 0), Quaternion.FromEuler(new(0, mYaw, 0)), Transform.LocalScale);

    /// <summary>Just beyond the upper edge of the screen.</summary>
    private float _SkyHeight()
    {
        var canvas = Object.InParents<Canvas>()!.Transform;
        return Transform.Parent!.ToLocal(canvas.ToWorld(new(0, canvas.Rect!.Area.Top, 0))).Y + cSkyMargin;
    }

    private void _Fly(TitleLedge pLedge, float pHeight, float pGravity)
    {
        var to = pLedge.aTop;
        // Rise time plus fall time sets the sideways speed. A level hop of 150 at gravity 3400
        // starts at about 1010 and lasts about .59 s.
        float up = MathF.Sqrt(2 * pGravity * (pHeight - mPlace.Y)), seconds = up / pGravity + MathF.Sqrt(2 * (pHeight - to.Y) / pGravity);
        (mSpeed, mGravity, mIsInAir, aLedge) = (new((to.X - mPlace.X) / seconds, up), pGravity, true, pLedge);
        _Tell("jump", true);
        _Tell("MaxHeight", false);
        _Tell("land", false);
    }

    private void _Fall(float pSeconds)
    {
        // Uses the speed from before this frame; the square term makes the path exact for constant
        // gravity at any frame length.
        mPlace += mSpeed * pSeconds - new Vector2(0, mGravity / 2 * pSeconds * pSeconds);
        mSpeed.Y -= mGravity * pSeconds;
        if (mSpeed.Y > 0)
            return;

        // The first falling frame of a change is beyond the upper edge, where the swap is not
        // seen. The voice is read after the skin is set, or it would stay the old one.
        if (mNextSkin is not null)
        {
            vFigure.aSkin = mNextSkin;
            mNextSkin = null;
            _FindVoice();
        }
        float height = mPlace.Y - aLedge.aTop.Y;
        _Tell("MaxHeight", height > 0);
        // Set already 70 above the ledge, before the feet touch it.
        _Tell("land", height < cPreLandingDistance);
        if (height <= 0)
            _Land();
    }

    private void _Land()
    {
        _Tell("jump", false);
        (mIsInAir, mIsTumbling) = (false, false);
        // The falling speed is negative and so pushes the ledge down.
        aLedge.Press(mSpeed.Y);
        mPlace = aLedge.aTop;
        vDust.PlayAt(new(mPlace, 0));
        SoundManager.main?.PlayFxResource("Sounds0/FX_LAND");
        aOnLandDelegate?.Invoke();
    }

    private void _Tell(string pParameter, bool pValue) => vAnimator.SetBool(pParameter, pValue);

    /// <summary>
    /// The part before the first underscore, in capitals: "abc_1" gives "ABC".
    /// </summary>
    private void _FindVoice() => mVoice = vFigure.aSkin.Split('_')[0].ToUpperInvariant();

    private void _Say(string pSound) => SoundManager.main?.PlayFxResource($"Sounds0/{mVoice}_{pSound}");
}
