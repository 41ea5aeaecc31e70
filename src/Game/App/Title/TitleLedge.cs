namespace Climbrace.Game.App;

/// <summary>A piece of ground that gives way under feet and swings back.</summary>
public sealed class TitleLedge : Component
{
    private const float cStiffness = 420, cBraking = 14, cGive = .09f;

    /// <summary>Where feet stand.</summary>
    public Vector2 aTop => new(Transform.LocalPosition.X, Transform.LocalPosition.Y);

    private Vector3 mRest;
    private float mDip, mSpeed;

    protected override void OnCreate() => mRest = Transform.LocalPosition;

    protected override void OnUpdate()
    {
        mSpeed -= (mDip * cStiffness + mSpeed * cBraking) * HostTime.Delta;
        mDip += mSpeed * HostTime.Delta;
        Transform.LocalPosition = mRest with { Y = mRest.Y + mDip };
    }

    /// <param name="pSpeed">Of what lands on it.</param>
    public void Press(float pSpeed) => mSpeed += pSpeed * cGive;
}
