namespace Climbrace.Game.Battle;

/// <summary>Lets the picture set off and arrive softly: the camera above it follows the climber at once, and he takes off at full speed.</summary>
internal sealed class ScrollSmoothing : Component
{
    private const float cFollowTime = .07f;

    // Farther is a leap to another climber or place.
    private const float cSnapDistance = .6f;

    private float mSmoothedY;

    protected override void OnLateUpdate()
    {
        float y = Transform.Parent!.Position.Y;
        mSmoothedY = Math.Abs(y - mSmoothedY) > cSnapDistance ? y : y + (mSmoothedY - y) * MathF.Exp(-HostTime.Delta / cFollowTime);
        Transform.LocalPosition = new(0, mSmoothedY - y, 0);
    }
}
