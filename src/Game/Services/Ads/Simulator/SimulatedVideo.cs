/*
 * Recomputes the elapsed real time on each update to drive the countdown text and progress bar,
 * and leaves aIsComplete for AdNetworkSimulator, which reads it after the panel closes to tell a
 * full watch from an early close.
 */
namespace Climbrace.Game.Services;

/// <summary>The simulated rewarded video. It counts down and closes itself at 0.</summary>
public sealed class SimulatedVideo(float pSeconds) : SimulatedPanel
{
    public Text vRemaining = null!;
    public Slider vProgress = null!;

    public bool aIsComplete { get; private set; }

    private double mStartTime;
    /// <summary>
    /// Starts at 0, so the first refresh writes the text for any positive length.
    /// </summary>
    private int mShownSeconds;

    protected override void OnCreate()
    {
        this.CheckLinks([vRemaining, vProgress]);
        mStartTime = HostTime.RealSinceStart;
        _Refresh();
    }

    protected override void OnUpdate()
    {
        _Refresh();
        if (aIsComplete)
            OnClickDestroy();
    }

    private void _Refresh()
    {
        float elapsed = (float)(HostTime.RealSinceStart - mStartTime);
        aIsComplete = elapsed >= pSeconds;
        vProgress.Value = Math.Min(1, elapsed / pSeconds);

        // Rounded up: 14.8 seconds left show as 15, and 0 appears only once the video is complete.
        int seconds = (int)Math.Ceiling(pSeconds - elapsed);
        if (seconds != mShownSeconds)
            vRemaining.Localize("Sim_Video_Remain", seconds);
        mShownSeconds = seconds;
    }
}
