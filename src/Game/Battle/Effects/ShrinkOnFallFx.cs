namespace Climbrace.Game.Battle;

/// <summary>Holds what carries a climber up. As soon as he falls it shrinks away.</summary>
internal sealed class ShrinkOnFallFx : Component
{
    private const float cShrinkTime = .2f;

    private float mMaxHeight, mScale;

    protected override void OnEnable() => (mMaxHeight, mScale) = (float.MinValue, 1);

    protected override void OnLateUpdate()
    {
        float height = Transform.Position.Y;
        if (height < mMaxHeight)
            mScale = Math.Max(mScale - HostTime.Delta / cShrinkTime, 0);
        mMaxHeight = Math.Max(mMaxHeight, height);
        Transform.LocalScale = new(mScale);
    }
}
