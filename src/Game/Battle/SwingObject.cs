namespace Climbrace.Game.Battle;

/// <summary>Goes back and forth between two places in real time, also while the game stands still.</summary>
public sealed class SwingObject : Component
{
    // It turns after half a second whatever the length of a cycle: in a longer one it rests at the start.
    private const double cTurnTime = .5;

    public Vector3 vSwingStart, vSwingEnd = new(10, -10, 0);

    /// <summary>Seconds of a cycle.</summary>
    public float vSwingDelay = 1;

    private double mSwingTimer, mLastTime;

    protected override void OnEnable() => (mSwingTimer, mLastTime) = (0, HostTime.RealSinceStart);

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
