namespace Climbrace.Toolkit;

/// <summary>Moves back and forth between two positions in real time, even while the game is paused.</summary>
public sealed class SwingObject : Component
{
    // The swing reverses after half a second whatever the cycle length; a longer cycle rests at the start.
    private const double cTurnTime = .5;

    public Vector3 vSwingStart;
    public Vector3 vSwingEnd = new(10, -10, 0);

    /// <summary>Cycle length in seconds.</summary>
    public float vSwingDelay = 1;

    private double mSwingTimer;
    private double mLastTime;

    protected override void OnEnable()
    {
        mSwingTimer = 0;
        mLastTime = HostTime.RealSinceStart;
    }

    protected override void OnUpdate()
    {
        double now = HostTime.RealSinceStart;
        mSwingTimer += (now - mLastTime) * TimeUtil.get.aAccelTimeScale;
        mLastTime = now;

        double phase = mSwingTimer - vSwingDelay * (int)(mSwingTimer / vSwingDelay);
        double t = phase < cTurnTime ? phase / cTurnTime : 1 - (phase - cTurnTime) / cTurnTime;
        Transform.LocalPosition = Vector3.Lerp(vSwingStart, vSwingEnd, (float)Math.Clamp(t, 0, 1));
    }
}
