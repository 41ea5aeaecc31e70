namespace Climbrace.Toolkit;

/// <summary>Suspends the acceleration of <see cref="TimeUtil"/> while this component is enabled.</summary>
public sealed class TimePauseObject : Component
{
    private bool mIsTimeAcceled;

    protected override void OnEnable()
    {
        mIsTimeAcceled = TimeUtil.get.aIsTimeAcceled;
        if (mIsTimeAcceled)
            TimeUtil.get.AccelTime(false);
    }

    protected override void OnDisable()
    {
        if (mIsTimeAcceled)
            TimeUtil.get.AccelTime(true);
    }
}
