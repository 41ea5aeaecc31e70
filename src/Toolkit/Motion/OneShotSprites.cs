namespace Climbrace.Toolkit;

/// <summary>A graphic that plays an animation whenever its object is shown, and then hides it again.</summary>
public abstract class OneShotSprite : Component
{
    public Graphic vSprite = null!;

    protected override void OnCreate() => this.CheckLinks([vSprite]);

    /// <summary>If the animation is already running, it continues at the new position.</summary>
    public void Show(float pX, float pY)
    {
        Transform.LocalPosition = new(pX, pY, 0);
        Object.Active = true;
    }
}

/// <summary>A stamp that comes down, springs back and rests. Runs while the game is paused.</summary>
public sealed class StampSprite : OneShotSprite
{
    public Vector3 vStartScale = new(2, 2, 1);
    public Vector3 vShrinkScale = new(.9f, .9f, 1);

    // The durations of the three phases, in seconds.
    public float vStampDownDelay = .35f;
    public float vStampRestoreDelay = .15f;
    public float vStampStayDelay = .5f;

    private Vector3 mBaseScale;
    private float mTimer;
    private double mLastRealTime;

    protected override void OnCreate()
    {
        base.OnCreate();
        mBaseScale = Transform.LocalScale;
    }

    protected override void OnEnable()
    {
        Logger.Log($"stamp shown - {Object.Name}");
        mTimer = 0;
        mLastRealTime = HostTime.RealSinceStart;
    }

    protected override void OnUpdate()
    {
        double now = HostTime.RealSinceStart;
        mTimer += (float)(now - mLastRealTime) * TimeUtil.get.aAccelTimeScale;
        mLastRealTime = now;

        float sinceImpact = mTimer - vStampDownDelay;
        var factor = sinceImpact < 0 ? Vector3.Lerp(vStartScale, vShrinkScale, mTimer / vStampDownDelay)
            : sinceImpact < vStampRestoreDelay ? Vector3.Lerp(vShrinkScale, Vector3.One, sinceImpact / vStampRestoreDelay)
            : Vector3.One;
        Transform.LocalScale = mBaseScale * (factor with { Z = 1 });
        vSprite.Alpha = sinceImpact < 0 ? mTimer / vStampDownDelay : 1;
        if (sinceImpact > vStampRestoreDelay + vStampStayDelay)
            Object.Active = false;
    }
}

/// <summary>A graphic that drifts away and fades out.</summary>
public sealed class ScrollSprite : OneShotSprite
{
    /// <summary>The speed of the sprite, in units per second.</summary>
    public Vector3 vScrollVector = new(0, 10, 0);

    /// <summary>The time in which the texture scrolls once, in seconds.</summary>
    public float vScrollDelay = 1;

    private float mTimer;

    protected override void OnEnable() => mTimer = 0;

    protected override void OnUpdate()
    {
        mTimer += HostTime.Delta;
        if (mTimer > vScrollDelay)
        {
            Object.Active = false;
            return;
        }
        Transform.LocalPosition += vScrollVector * HostTime.Delta;
        vSprite.Alpha = 1 - mTimer / vScrollDelay;
    }
}
