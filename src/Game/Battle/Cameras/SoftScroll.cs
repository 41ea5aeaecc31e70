namespace Climbrace.Game.Battle;

/// <summary>Lets the picture set off and arrive softly: the camera above it follows the climber at once, and he takes off at full speed.</summary>
internal sealed class SoftScroll : Component
{
    private const float cFollowTime = .07f;

    // Farther is a leap to another climber or place.
    private const float cLongestWay = .6f;

    private float mSeenY;

    protected override void OnLateUpdate()
    {
        float y = Transform.Parent!.Position.Y;
        mSeenY = Math.Abs(y - mSeenY) > cLongestWay ? y : y + (mSeenY - y) * MathF.Exp(-HostTime.Delta / cFollowTime);
        Transform.LocalPosition = new(0, mSeenY - y, 0);
    }
}
