namespace Climbrace.Toolkit;

/// <summary>Averages the frame rate over each second of game time.</summary>
internal sealed class FrameRateAverage(float pInitialRate)
{
    private const float cFpsUpdateDelay = 1;

    /// <summary>Frames per second of game time.</summary>
    public float aRate { get; private set; } = pInitialRate;

    private float mFpsSum;
    private int mFpsCounter;

    public void AddFrame(float pSeconds)
    {
        mFpsSum += pSeconds;
        mFpsCounter++;
        if (mFpsSum < cFpsUpdateDelay)
            return;
        aRate = mFpsCounter / mFpsSum;
        mFpsSum = 0;
        mFpsCounter = 0;
    }
}

/// <summary>Shows the average and the current frame rate in its object's text, and can quit on a key.</summary>
public sealed class FPSDisplay : Component
{
    public Key applicationExitKey;

    /// <summary>In frames per second of game time, like <see cref="aFPSAverage"/>.</summary>
    public float aFPSCurrent { get; private set; } = 1;
    public float aFPSAverage => mAverage.aRate;

    private readonly FrameRateAverage mAverage = new(pInitialRate: 1);

    protected override void OnUpdate()
    {
        if (HostTime.Delta <= 0)
            return;
        mAverage.AddFrame(HostTime.Delta);
        aFPSCurrent = 1 / HostTime.Delta;
        Object.Get<Text>()?.Write($"FPS {aFPSAverage * HostTime.Scale:F} ({aFPSCurrent * HostTime.Scale:F})");

        if (!Input.IsReleased(applicationExitKey))
            return;
        Log.Info($"Quit - {this}");
        Device.Quit();
    }
}

/// <summary>Shows the smoothed and the average frame rate.</summary>
public sealed class FpsLabel : Component
{
    /// <summary>Defaults to the object's own text.</summary>
    public Text? vLabel;
    public bool vIsOnlyShowAverage;

    private readonly FrameRateAverage mAverage = new(pInitialRate: 60);

    protected override void OnStart() => vLabel ??= this.FindOwnText();

    protected override void OnUpdate()
    {
        if (HostTime.Delta <= 0)
            return;
        mAverage.AddFrame(HostTime.Delta);
        float average = mAverage.aRate * HostTime.Scale;
        if (vIsOnlyShowAverage)
            vLabel?.Write($"{average:F} FPS");
        else
            vLabel?.Write($"{1 / HostTime.SmoothDelta:F} ({average:F}) FPS");
    }
}

/// <summary>Shows the smoothed number of frames per second of game time in its object's text.</summary>
public sealed class FpsGuiText : Component
{
    public Text? vGUIText;

    protected override void OnStart()
    {
        if (vGUIText is null)
            Log.Error($"vGUIText is empty - {this}");
    }

    protected override void OnUpdate() => Object.Get<Text>()?.Write($"FPS {1 / (HostTime.SmoothDelta * HostTime.Scale)}");
}
