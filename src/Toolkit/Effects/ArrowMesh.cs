namespace Climbrace.Toolkit;

/// <summary>
/// An arrow on the ground that points along its z axis, stretches to a target and bends with the turn.
/// </summary>
public sealed class ArrowMesh : Component
{
    /// <summary>
    /// Runs from the full bend to one side to the full bend to the other. Defaults to the object's own.
    /// </summary>
    public ClipPlayer vArrowAnimation = null!;

    /// <summary>The unstretched length.</summary>
    public float vArrowLength = 20;

    /// <summary>The arrow is hidden for targets that are closer than this.</summary>
    public float vArrowMinLength = 5;

    /// <summary>The turn at which the arrow is fully bent, in degrees.</summary>
    public float vArrowCurveAngleLimit = 30;

    public float vArrowBendRotationFactor = .5f;
    public float vArrowBendScaleFactor = .5f;

    private Vector3 mBaseScale;
    private float mBend;

    protected override void OnCreate()
    {
        vArrowAnimation ??= Object.Get<ClipPlayer>()!;
        if (vArrowAnimation is null)
            Logger.LogError($"vArrowAnimation is empty. - {this}");
        mBaseScale = Transform.LocalScale;
    }

    protected override void OnStart() => _HoldPose();

    /// <summary>Moves the arrow's tip to the end position. The direction is the current heading, in degrees.</summary>
    public void SetArrow(Vector3 pStartPosition, Vector3 pEndPosition, float pStartDirectionY)
    {
        var offset = pEndPosition - pStartPosition;
        Object.Active = offset.Length() >= vArrowMinLength;
        if (!Object.Active)
            return;

        float directionY = MathUtil.GetDirectionY(offset);
        float stretch = Math.Max(offset.Length() / vArrowLength, 1);
        mBend = Math.Clamp(MathUtil.DegreeVector(pStartDirectionY, directionY) / vArrowCurveAngleLimit, -1, 1);
        Transform.Position = stretch > 1
            ? pEndPosition
            : pStartPosition + Vector3.Transform(new(0, 0, vArrowLength), MathUtil.GetDirectionYRotation(offset));
        Transform.Euler = new(0, directionY + mBend * vArrowCurveAngleLimit * vArrowBendRotationFactor, 0);
        Transform.LocalScale = mBaseScale * new Vector3(stretch, 1, stretch + Math.Abs(mBend) * vArrowBendScaleFactor);
        _HoldPose();
    }

    private void _HoldPose()
    {
        vArrowAnimation.Play();
        vArrowAnimation.Speed = 0;
        vArrowAnimation.Position = (mBend + 1) / 2;
    }
}
