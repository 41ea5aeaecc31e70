namespace Climbrace.Game.Battle;

/// <summary>Shakes its object around its initial position, with decreasing strength.</summary>
public sealed class ShakeObject : Component
{
    // Changes of direction per second. At the rate of a fast display, the shake would look like a blur.
    private const int cStepsPerSecond = 60;

    public float vShakeDuration = 1;

    /// <summary>The maximum offset of a shake on each axis.</summary>
    public Vector3 vShakeScale = new(2.5f, 2.5f, 0);

    public bool vIsShakeOnEnable = true;

    private Vector3 mShakePosition;
    private bool mIsShaking;
    private float mShakeTimer;

    protected override void OnCreate() => mShakePosition = Transform.LocalPosition;

    protected override void OnEnable()
    {
        if (vIsShakeOnEnable)
            Shake();
    }

    /// <summary>Starts a shake, or restarts a running one at full strength.</summary>
    public void Shake()
    {
        mShakeTimer = vShakeDuration;
        if (!mIsShaking)
            Run(_Shake());
    }

    private IEnumerator _Shake()
    {
        mIsShaking = true;
        try
        {
            double startTime = HostTime.RealSinceStart;
            double lastStep = -1;
            while (mShakeTimer > 0)
            {
                double step = Math.Round((HostTime.RealSinceStart - startTime) * cStepsPerSecond);
                // A pause holds the last offset.
                if (HostTime.Scale > 0 && step != lastStep)
                {
                    lastStep = step;
                    var turn = Quaternion.FromEuler(new(0, 0, HostRandom.Range(0f, 360f)));
                    Transform.LocalPosition = mShakePosition + Vector3.Transform(
                        vShakeScale * (mShakeTimer / vShakeDuration), turn);
                }
                yield return null;
                mShakeTimer -= HostTime.Delta;
            }
        }
        finally
        {
            mIsShaking = false;
            Transform.LocalPosition = mShakePosition;
        }
    }
}
