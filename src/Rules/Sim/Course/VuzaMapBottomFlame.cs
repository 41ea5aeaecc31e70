namespace Climbrace.Rules.Sim;

/// <summary>
/// The flame below the player. It appears when the player stops gaining height, rises slowly and then fast, and hides
/// again once the player is far enough above it.
/// </summary>
public sealed class VuzaMapBottomFlame : IVuzaBackup
{
    public enum ScrollState { None, Hide, Show, SlowScroll, FastScroll }

    private readonly record struct Snapshot(
        int ScrollY, int CoordY, ScrollState ScrollState, ScrollState RunningState,
        int HideTimer, int ShowTimer, int ShowStartCoordY, int ScrollUpTimer, int FastScrollTimer);

    /// <summary>The highest player height seen so far. <see cref="PullDownScroll"/> can lower it.</summary>
    public int aScrollY { get; private set; }

    /// <summary>The flame's height; -1 until the player first reaches the start height.</summary>
    public int aCoordY { get; private set; }

    public ScrollState aScrollState { get; private set; }

    /// <summary>While it hides: the time in ms until it appears, unless the player gains height.</summary>
    public int aHideTimeLeft => _Tuned(GameConfig.get.aBottomFlameHideTimes) - mHideTimer;

    public Action<ScrollState>? aOnChangeScrollStateDelegate { get; set; }

    // The state that drives the update. It differs from aScrollState after SetScroll.
    private ScrollState mRunningState;
    private int mHideTimer;
    private int mShowTimer;
    private int mShowStartCoordY;
    private int mScrollUpTimer;
    private int mFastScrollTimer;
    private Snapshot mBackup;

    // Both offsets are negative, because they are below the player.
    private static int aShowStartOffset => _Tuned(GameConfig.get.aBottomFlameShowStartHeightOffsets);
    private static int aShowEndOffset => _Tuned(GameConfig.get.aBottomFlameShowEndHeightOffsets);

    private bool aIsEscaped => aScrollY - aCoordY > -aShowStartOffset;

    public void Init()
    {
        _Enter(ScrollState.None);
        aCoordY = -1;
        aScrollY = 0;
    }

    public void UpdateScroll(int pUpdateCoordY, int pDeltaTime)
    {
        aScrollY = Math.Max(aScrollY, pUpdateCoordY);
        switch (mRunningState)
        {
            case ScrollState.None:
                if (aScrollY >= _Tuned(GameConfig.get.aBottomFlameStartHeights))
                    _EnterHide();
                break;
            case ScrollState.Hide:
                _UpdateHide(pDeltaTime);
                break;
            case ScrollState.Show:
                _UpdateShow(pDeltaTime);
                break;
            case ScrollState.SlowScroll:
                _UpdateSlowScroll(pDeltaTime);
                break;
            case ScrollState.FastScroll:
                _UpdateFastScroll(pDeltaTime);
                break;
        }
    }

    /// <summary>Lowers the flame so that it stays below a player who falls a long way.</summary>
    public void PullDownScroll(int pPullDownCoordY)
    {
        int y = pPullDownCoordY + aShowStartOffset;
        if (y < aCoordY)
            aScrollY = aCoordY = y;
    }

    /// <summary>
    /// Overrides the flame's height and displayed state. The next step continues in the previous running state.
    /// </summary>
    public void SetScroll(int pScrollY, ScrollState pScrollState)
    {
        aScrollY = aCoordY = pScrollY;
        if (pScrollState != aScrollState)
            _ChangeScrollState(pScrollState);
    }

    private void _EnterHide()
    {
        _Enter(ScrollState.Hide);
        mHideTimer = 0;
    }

    private void _UpdateHide(int pDeltaTime)
    {
        if (aIsEscaped)
        {
            mHideTimer = 0;
            aCoordY = aScrollY + aShowStartOffset;
            return;
        }

        mHideTimer += pDeltaTime;
        if (mHideTimer >= _Tuned(GameConfig.get.aBottomFlameHideTimes))
            _EnterShow();
    }

    private void _EnterShow()
    {
        _Enter(ScrollState.Show);
        aCoordY = mShowStartCoordY = aScrollY + aShowStartOffset;
        mShowTimer = 0;
    }

    private void _UpdateShow(int pDeltaTime)
    {
        int showTime = _Tuned(GameConfig.get.aBottomFlameShowTimes);
        mShowTimer += pDeltaTime;
        if (mShowTimer >= showTime)
        {
            aCoordY = aScrollY + aShowEndOffset;
            _EnterSlowScroll();
            return;
        }

        aCoordY = mShowStartCoordY + (int)((long)mShowTimer * (aShowEndOffset - aShowStartOffset) / showTime);
        if (aIsEscaped)
            _EnterHide();
    }

    private void _EnterSlowScroll()
    {
        _Enter(ScrollState.SlowScroll);
        mScrollUpTimer = 0;
        mFastScrollTimer = 0;
    }

    private void _UpdateSlowScroll(int pDeltaTime)
    {
        if (aIsEscaped)
        {
            _EnterHide();
            return;
        }

        mFastScrollTimer += pDeltaTime;
        if (mFastScrollTimer >= _Tuned(GameConfig.get.aBottomFlameFastScrollStartDelays))
        {
            _Enter(ScrollState.FastScroll);
            mScrollUpTimer = 0;
            return;
        }

        _Rise(pDeltaTime, GameConfig.get.aBottomFlameSlowScrollTimes, GameConfig.get.aBottomFlameSlowScrollDistances);
    }

    private void _UpdateFastScroll(int pDeltaTime)
    {
        if (aIsEscaped)
            _EnterHide();
        else
            _Rise(pDeltaTime, GameConfig.get.aBottomFlameFastScrollTimes, GameConfig.get.aBottomFlameFastScrollDistances);
    }

    private void _Rise(int pDeltaTime, int[] pTimes, int[] pDistances)
    {
        int time = _Tuned(pTimes);
        mScrollUpTimer += pDeltaTime;
        aCoordY += mScrollUpTimer / time * _Tuned(pDistances);
        mScrollUpTimer %= time;
    }

    private void _Enter(ScrollState pScrollState)
    {
        mRunningState = pScrollState;
        _ChangeScrollState(pScrollState);
    }

    private void _ChangeScrollState(ScrollState pScrollState)
    {
        aScrollState = pScrollState;
        aOnChangeScrollStateDelegate?.Invoke(pScrollState);
    }

    private static int _Tuned(int[] pValues) => pValues[SimHost.main.aBalanceNo];

    public void Backup() =>
        mBackup = new(
            aScrollY, aCoordY, aScrollState, mRunningState,
            mHideTimer, mShowTimer, mShowStartCoordY, mScrollUpTimer, mFastScrollTimer);

    public void LoadBackup() =>
        (aScrollY, aCoordY, aScrollState, mRunningState,
            mHideTimer, mShowTimer, mShowStartCoordY, mScrollUpTimer, mFastScrollTimer) = mBackup;
}
