namespace Climbrace.Game.Foundation;

/// <summary>Counts seconds of game time down on a label and says when they are over.</summary>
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

    /// <summary>Called once for each countdown, also when it was stopped.</summary>
    public Action? aOnCountdownEndDelegate { get; set; }

    private bool mIsUpdating;
    private Routine? mCounting;

    protected override void OnEnable()
    {
        if (vIsStartOnEnable)
            StartCountdown(vStartTime);
    }

    protected override void OnDisable() => mIsUpdating = false;

    /// <summary>A countdown that runs goes on from the new time.</summary>
    public void StartCountdown(float pStartTime)
    {
        aTimer = pStartTime;
        mIsUpdating = true;
        if (mCounting is null or { IsDone: true })
            mCounting = Run(_Count());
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

    /// <summary>Minutes and seconds, and below a minute seconds and hundredths.</summary>
    public void UpdateLabel()
    {
        int minutes = (int)(aTimer / 60);
        float rest = aTimer - minutes * 60;
        int seconds = (int)rest;
        if (minutes >= 1)
            vUILabel?.Write($"{minutes}:{seconds:00}");
        else
            vUILabel?.Write($"{seconds:00}:{(int)((rest - seconds) * 100):00}");
    }
}
