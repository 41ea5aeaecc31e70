namespace Climbrace.Game.Foundation;

/// <summary>
/// Sets the time scale. Pausing overrides acceleration, acceleration replaces the normal scale, and the debug factor
/// multiplies either. If several scalers write in one frame, the last one wins.
/// </summary>
public abstract class TimeScaler : Component
{
    public bool aIsTimePaused { get; private set; }
    public bool aIsTimeAcceled { get; private set; }

    public float aNormalTimeScale
    {
        get;
        set
        {
            field = value;
            UpdateTimeScale();
        }
    } = 1;

    /// <summary>The getter includes the debug factor.</summary>
    public float aAccelTimeScale
    {
        get => field * aDebugFactor;
        set
        {
            field = value;
            UpdateTimeScale();
        }
    } = 1;

    public float aTimeScale => aIsTimePaused ? 0 : aIsTimeAcceled ? aAccelTimeScale : aNormalTimeScale * aDebugFactor;

    private bool mIsDebugTimeAcceled;
    private float mDebugAccelTimeScale = 1;

    private float aDebugFactor => mIsDebugTimeAcceled ? mDebugAccelTimeScale : 1;

    public void PauseTime(bool pIsPaused)
    {
        aIsTimePaused = pIsPaused;
        UpdateTimeScale();
    }

    public void AccelTime(bool pIsAcceled)
    {
        aIsTimeAcceled = pIsAcceled;
        UpdateTimeScale();
    }

    public void AccelTime(float pTimeScale)
    {
        aIsTimeAcceled = true;
        aAccelTimeScale = pTimeScale;
    }

    public void DebugAccelTime(bool pIsAcceled)
    {
        mIsDebugTimeAcceled = pIsAcceled;
        UpdateTimeScale();
    }

    public void DebugAccelTime(float pTimeScale)
    {
        mDebugAccelTimeScale = pTimeScale;
        DebugAccelTime(true);
    }

    public void UpdateTimeScale() => HostTime.Scale = aTimeScale;
}
