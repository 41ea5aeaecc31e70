namespace Climbrace.Game.Foundation;

/// <summary>
/// A clock that can be set and then advances with local time. Its time scale also applies to real-time effects.
/// </summary>
public sealed class TimeUtil : TimeScaler
{
    public Key vSlowTimeKeyCode = Key.LeftShift;
    public Key vFastTimeKeyCode = Key.Space;
    public float vSlowTimeScale = .1f;
    public float vFastTimeScale = 5;

    // The debug keys are disabled, because they would speed up a race.
    private static readonly Global<TimeUtil?> sInstance = new(() => PlayMode.IsPlaying
        ? Scenes.Place(new SceneObject(nameof(TimeUtil)))
            .Add(new TimeUtil { vSlowTimeKeyCode = Key.None, vFastTimeKeyCode = Key.None })
        : null);

    public static TimeUtil get => sInstance.Value!;
    public static bool valid => sInstance.Exists;

    public DateTime aSyncTime
    {
        get => mSyncTime;
        set
        {
            mSyncTime = value;
            mPreSyncTime = HostTime.LocalNow;
        }
    }

    private DateTime mSyncTime;
    private DateTime mPreSyncTime;

    protected override void OnCreate() => sInstance.Claim(this);

    protected override void OnUpdate()
    {
        aSyncTime = mSyncTime + (HostTime.LocalNow - mPreSyncTime);
        _HandleDebugKey(vSlowTimeKeyCode, vSlowTimeScale);
        _HandleDebugKey(vFastTimeKeyCode, vFastTimeScale);
    }

    private void _HandleDebugKey(Key pKey, float pTimeScale)
    {
        if (Input.IsPressed(pKey))
            DebugAccelTime(pTimeScale);
        else if (Input.IsReleased(pKey))
            DebugAccelTime(false);
    }

    public TimeSpan GetRemainTime(DateTime pEndTime) => GetRemainTime(mSyncTime, pEndTime);
    public TimeSpan GetRemainTime(DateTime pStartTime, DateTime pEndTime) => pEndTime - pStartTime;
    public bool IsAvailableTime(DateTime pStartTime, DateTime pEndTime) =>
        pStartTime <= mSyncTime && mSyncTime <= pEndTime;

    /// <summary>Parses the format "20170412102030".</summary>
    public DateTime ConvertStrToDateTime(string pText) => DateTime.ParseExact(pText[..14], "yyyyMMddHHmmss", null);

    /// <summary>Parses the format "2017/04/12 10:20:30"; hyphens may replace the slashes.</summary>
    public DateTime ConvertStrToDateTimeInClient(string pText)
    {
        int[] parts = [.. pText.Split('/', ' ', ':', '-').Take(6).Select(int.Parse)];
        return new(parts[0], parts[1], parts[2], parts[3], parts[4], parts[5]);
    }
}
