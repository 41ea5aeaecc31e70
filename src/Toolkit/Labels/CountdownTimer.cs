namespace Climbrace.Toolkit;

/// <summary>Counts down seconds of game time on a label and invokes a callback at the end.</summary>
public sealed class CountdownTimer : Component
{
    public bool vIsStartOnEnable = true;
    public float vStartTime = 15;
    public Text? vUILabel;

    public float aTimer
    {
        get;
        set
        {
            field = value;
            UpdateLabel();
        }
    }

    public bool aIsPaused { get; set; }

    /// <summary>Called once per countdown, even if it was stopped early.</summary>
    public Action? aOnCountdownEndDelegate { get; set; }

    private bool mIsUpdating;
    private Routine? mCountdownRoutine;

    protected override void OnEnable()
    {
        if (vIsStartOnEnable)
            StartCountdown(vStartTime);
    }

    protected override void OnDisable() => mIsUpdating = false;

    /// <summary>Starts the countdown, or restarts a running one from the new time.</summary>
    public void StartCountdown(float pStartTime)
    {
        aTimer = pStartTime;
        mIsUpdating = true;
        if (mCountdownRoutine is null or { IsDone: true })
            mCountdownRoutine = Run(_Count());
    }

    public void SetCountdown(float pStartTime) => aTimer = pStartTime;

    public void StopCountdown() => mIsUpdating = false;

    private IEnumerator _Count()
    {
        do
        {
            while (mIsUpdating)
            {
                if (!aIsPaused)
                    aTimer = Math.Max(0, aTimer - HostTime.Delta);
                if (aTimer <= 0)
                    break;
                yield return null;
            }
            mIsUpdating = false;
            aOnCountdownEndDelegate?.Invoke();
        }
        while (mIsUpdating); // the callback may have started the next one
    }

    /// <summary>Shows minutes and seconds, or seconds and hundredths during the last minute.</summary>
    public void UpdateLabel()
    {
        int minutes = (int)(aTimer / 60);
        float remainder = aTimer - minutes * 60;
        int seconds = (int)remainder;
        if (minutes >= 1)
            vUILabel?.Write($"{minutes}:{seconds:00}");
        else
            vUILabel?.Write($"{seconds:00}:{(int)((remainder - seconds) * 100):00}");
    }
}
