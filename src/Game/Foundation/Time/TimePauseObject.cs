namespace Climbrace.Game.Foundation;

/// <summary>Takes the acceleration away from <see cref="TimeUtil"/> as long as it is switched on.</summary>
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
