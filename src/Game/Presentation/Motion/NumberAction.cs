namespace Climbrace.Game.Presentation;

/// <summary>Counts a number up or down on the text of its object.</summary>
public sealed class NumberAction : Component
{
    // Differences up to this are counted twice as fast.
    private const int cSmallDifference = 300;

    private Text mTargetText = null!;
    private int mStartValue, mEndValue;
    private float mElaspedTime, mUpdateDelta;
    private bool mIsInit;
    private Action? mOnEndAction;

    protected override void OnCreate() => mTargetText = Object.Get<Text>()!;

    protected override void OnUpdate()
    {
        if (!mIsInit)
            return;
        mElaspedTime += HostTime.Delta * mUpdateDelta;
        if (mElaspedTime < 1)
        {
            _Show((int)(mStartValue + ((double)mEndValue - mStartValue) * mElaspedTime));
            return;
        }

        mIsInit = false;
        _Show(mEndValue);
        mOnEndAction?.Invoke();
    }

    /// <summary>Shows the start at once. An end below 1 is 0.</summary>
    public void Init(int pStartValue, int pEndValue, Action? pOnEndAction = null)
    {
        (mStartValue, mEndValue, mOnEndAction) = (pStartValue, Math.Max(0, pEndValue), pOnEndAction);
        mUpdateDelta = Math.Abs((long)mEndValue - mStartValue) > cSmallDifference ? 2 : 4;
        (mElaspedTime, mIsInit) = (0, true);
        _Show(pStartValue);
    }

    /// <summary>Leaves the number as it is; the end action does not run.</summary>
    public void StopNumberAction() => mIsInit = false;

    private void _Show(int pValue) => (mTargetText ??= Object.Get<Text>()!).Write($"{pValue:#,##0}");
}
