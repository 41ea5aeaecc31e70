namespace Climbrace.Toolkit;

/// <summary>Pulses graphics between their own colours and their flash colours.</summary>
public sealed class FlashWidget : Component
{
    public sealed class FlashItem
    {
        public Graphic? vWidget;
        public Color vFlashColor = new(0, 1, 1);

        internal Color mWidgetBaseColor;
    }

    public FlashItem[] vFlashItems = [];

    /// <summary>Pulses per second. The phase restarts every second, so only whole numbers are seamless.</summary>
    public float vFlashSpeed = 1;

    protected override void OnStart()
    {
        foreach (var item in vFlashItems)
            item.mWidgetBaseColor = item.vWidget?.Color ?? default;
    }

    protected override void OnUpdate()
    {
        float blend = (MathF.Sin(vFlashSpeed * (HostTime.SinceSceneLoad % 1) * MathF.Tau) + 1) / 2;
        foreach (var item in vFlashItems)
            item.vWidget?.Color = Color.Lerp(item.mWidgetBaseColor, item.vFlashColor, blend);
    }
}

/// <summary>Pulses the scale between its resting value and half-way to <see cref="vTweakScale"/> times that.</summary>
public sealed class TweakObject : Component
{
    public Vector3 vTweakScale = new(1.2f);

    /// <summary>The duration of one pulse, in seconds.</summary>
    public float vTweakDelay = 1;

    private Vector3 mBaseScale;
    private float mTimer;

    protected override void OnStart() => mBaseScale = Transform.LocalScale;

    protected override void OnUpdate()
    {
        mTimer = (mTimer + HostTime.Delta) % vTweakDelay;
        Transform.LocalScale = Vector3.Lerp(mBaseScale, mBaseScale * vTweakScale, Math.Abs(mTimer / vTweakDelay - .5f));
    }
}
