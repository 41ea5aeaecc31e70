namespace Climbrace.Game.Battle;

/// <summary>
/// Smooths the camera's vertical movement. Its parent follows the player exactly, which would jerk at every take-off.
/// </summary>
internal sealed class ScrollSmoothing : Component
{
    private const float cFollowTime = .07f;

    // A larger move is a cut to another player or position and is not smoothed.
    private const float cSnapDistance = .6f;

    private float mSmoothedY;

    protected override void OnLateUpdate()
    {
        float y = Transform.Parent!.Position.Y;
        mSmoothedY = Math.Abs(y - mSmoothedY) > cSnapDistance
            ? y
            : y + (mSmoothedY - y) * MathF.Exp(-HostTime.Delta / cFollowTime);
        Transform.LocalPosition = new(0, mSmoothedY - y, 0);
    }
}
