/*
 * Animates the star on the title's ledges and counts its catches. OnUpdate derives place, tilt and
 * size from mAge and aLedge, so Catch moves the star by changing just those two. aLedge must be
 * set before the first update, which reads it.
 */
namespace Climbrace.Game.App;

/// <summary>Waits on a ledge to be caught, and turns up on another one. Each catch sounds a step higher.</summary>
public sealed class TitleStar : Component
{
    private const int cSteps = 10;
    private const float cPopTime = .3f, cPause = .35f;
    private const float cHover = 12, cSway = 6;

    public Particles vSparks = null!;

    public TitleLedge aLedge { get; set; } = null!;

    /// <summary>Hears that the scale is complete.</summary>
    public Action? aOnCompleteDelegate { get; set; }

    private Vector3 mScale;
    private float mAge = -cPause;
    private int mCaught;

    protected override void OnCreate()
    {
        mScale = Transform.LocalScale;
        Transform.LocalScale = Vector3.Zero;
    }

    protected override void OnUpdate()
    {
        mAge += HostTime.Delta;
        // A negative age gives size 0, which is the pause. Halfway through the pop the size is .5
        // * 1.6 = .8, at four fifths about 1.08, and at the end 1.
        float grown = Math.Clamp(mAge / cPopTime, 0, 1), size = grown * (1 + .6f * MathF.Sin(grown * MathF.PI));
        Transform.Place(
            new(aLedge.aTop + new Vector2(0, cHover + cSway * MathF.Sin(mAge * 3)), 0),
            Quaternion.FromEuler(new(0, 0, 5 * MathF.Sin(mAge * 2))), mScale * size);
    }

    public void Catch(TitleLedge pNext)
    {
        // Played before the move, while the transform still holds the place of the catch.
        vSparks.PlayAt(Transform.LocalPosition);
        SoundManager.main?.PlayFxResource($"Sounds0/FX_COMBO_{++mCaught:00}");
        (aLedge, mAge) = (pNext, -cPause);
        if (mCaught < cSteps)
            return;
        mCaught = 0;
        aOnCompleteDelegate?.Invoke();
    }
}
