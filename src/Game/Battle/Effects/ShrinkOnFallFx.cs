namespace Climbrace.Game.Battle;

/// <summary>Shrinks an effect that carries the character upwards as soon as the character starts to fall.</summary>
internal sealed class ShrinkOnFallFx : Component
{
    private const float cShrinkTime = .2f;

    private float mMaxHeight;
    private float mScale;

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
