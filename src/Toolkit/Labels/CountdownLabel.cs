namespace Climbrace.Toolkit;

/// <summary>Counts whole seconds of game time down to 0, then hides itself.</summary>
public sealed class CountdownLabel : Component
{
    /// <summary>Defaults to the text on the same object.</summary>
    public Text? vUILabel;

    /// <summary>The remaining seconds.</summary>
    public float aTimer { get; private set; }

    public Action? aOnCountdownEndDelegate { get; set; }

    private Routine? mRoutine;

    protected override void OnCreate() => vUILabel ??= this.FindOwnText();

    /// <summary>Starts the countdown, or continues a running one from the new time.</summary>
    public void StartCountdown(float pSeconds)
    {
        Object.Active = true;
        aTimer = Math.Max(0, pSeconds);
        _UpdateLabel();
        if (mRoutine is null or { IsDone: true })
            mRoutine = Run(_Count());
    }

    private IEnumerator _Count()
    {
        do
        {
            yield return null;
            aTimer = Math.Max(0, aTimer - HostTime.Delta);
            _UpdateLabel();
            if (aTimer == 0)
                aOnCountdownEndDelegate?.Invoke();
        }
        while (aTimer > 0); // the callback may have started the next countdown
        Object.Active = false;
    }

    private void _UpdateLabel()
    {
        int seconds = (int)MathF.Ceiling(aTimer);
        if (aTimer < 60)
            vUILabel?.Write($"{seconds}");
        else
            vUILabel?.Write($"{seconds / 60}:{seconds % 60:00}");
    }
}
