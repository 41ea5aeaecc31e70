namespace Climbrace.Game.Presentation;

/// <summary>Animates the number in its object's text from a start value to an end value.</summary>
public sealed class NumberAction : Component
{
    // Differences up to this are counted twice as fast.
    private const int cSmallDifference = 300;

    private Text mTargetText = null!;
    private int mStartValue;
    private int mEndValue;
    private float mElaspedTime;
    private float mUpdateDelta;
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

    /// <summary>Shows the start value immediately. A negative end value is clamped to 0.</summary>
    public void Init(int pStartValue, int pEndValue, Action? pOnEndAction = null)
    {
        mStartValue = pStartValue;
        mEndValue = Math.Max(0, pEndValue);
        mOnEndAction = pOnEndAction;
        mUpdateDelta = Math.Abs((long)mEndValue - mStartValue) > cSmallDifference ? 2 : 4;
        mElaspedTime = 0;
        mIsInit = true;
        _Show(pStartValue);
    }

    /// <summary>Stops at the current number, without calling the end action.</summary>
    public void StopNumberAction() => mIsInit = false;

    private void _Show(int pValue) => (mTargetText ??= Object.Get<Text>()!).Write($"{pValue:N0}");
}
