namespace Climbrace.Game.Battle;

/// <summary>Holds what carries a climber up. As soon as he falls it shrinks away.</summary>
internal sealed class CarryingFx : Component
{
    private const float cLeaveTime = .2f;

    private float mTop, mSize;

    protected override void OnEnable() => (mTop, mSize) = (float.MinValue, 1);

    protected override void OnLateUpdate()
    {
        float height = Transform.Position.Y;
        if (height < mTop)
            mSize = Math.Max(mSize - HostTime.Delta / cLeaveTime, 0);
        mTop = Math.Max(mTop, height);
        Transform.LocalScale = new(mSize);
    }
}
