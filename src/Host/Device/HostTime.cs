namespace Climbrace.Host;

/// <summary>
/// Game time, real time and the date. A change of <see cref="Scale"/> affects game time from the next frame on.
/// </summary>
public static class HostTime
{
    // Dragging the window blocks the loop for seconds; the game must not jump ahead by that much.
    private const float MaxStep = 1 / 3f;

    private sealed class Clock
    {
        public float Delta;
        public float UnscaledDelta;
        public float SmoothDelta;
        public float Scale = 1;
        public double Now;
        public double SceneStart;
        public double Real;
        public int Frame = 1;
        public DateTime UtcStart = DateTime.UtcNow;
        public TimeSpan Shift;
        public TimeSpan Skipped;
        public readonly long Started = System.Diagnostics.Stopwatch.GetTimestamp();
        public bool IsManual;
        public TimeZoneInfo Zone = TimeZoneInfo.Local;
    }

    private static readonly Global<Clock> Current = new(() => new());

    /// <summary>Seconds of game time since the last frame.</summary>
    public static float Delta => Current.Value.Delta;

    /// <summary>Seconds of real time since the last frame, at most a third of a second.</summary>
    public static float UnscaledDelta => Current.Value.UnscaledDelta;

    public static float SmoothDelta => Current.Value.SmoothDelta;

    /// <summary>Seconds of game time since the start.</summary>
    public static double Now => Current.Value.Now;

    /// <summary>Seconds of game time since the active scene was loaded.</summary>
    public static float SinceSceneLoad => (float)(Now - Current.Value.SceneStart);

    /// <summary>Seconds of real time since the start, independent of frames.</summary>
    public static double RealSinceStart => Current.Value is { IsManual: false } clock
        ? System.Diagnostics.Stopwatch.GetElapsedTime(clock.Started).TotalSeconds
        : Current.Value.Real;

    /// <summary>
    /// The date of the system's clock. It jumps when that clock is set and when a suspended machine resumes, so use
    /// <see cref="SteadyUtcNow"/> for durations and time limits.
    /// </summary>
    public static DateTime UtcNow => SteadyUtcNow + SkippedTime;

    /// <summary>The date at start-up plus monotonic time, which never jumps.</summary>
    public static DateTime SteadyUtcNow => Current.Value.UtcStart.AddSeconds(RealSinceStart);

    /// <summary>
    /// The time by which the date has jumped since the start: negative if the system's clock was set back.
    /// </summary>
    public static TimeSpan SkippedTime => Current.Value is { IsManual: false } clock
        ? DateTime.UtcNow + clock.Shift - SteadyUtcNow
        : Current.Value.Skipped;

    public static DateTime LocalNow => TimeZoneInfo.ConvertTimeFromUtc(UtcNow, Zone);

    public static TimeZoneInfo Zone { get => Current.Value.Zone; set => Current.Value.Zone = value; }

    public static int Frame => Current.Value.Frame;

    public static float Scale { get => Current.Value.Scale; set => Current.Value.Scale = value; }

    /// <summary>Whether the clocks advance only with frames, as in tests.</summary>
    internal static bool IsManual => Current.Value.IsManual;

    /// <summary>
    /// Converts a lerp factor for frames of 1/60 s to the length of the current frame, so that an object that approaches
    /// its target in every frame is equally fast at all frame rates. In a frame of exactly 1/60 s it stays the same.
    /// </summary>
    public static float ScaleLerpFactor(float at60Hz)
    {
        float frames = UnscaledDelta * 60;
        return at60Hz >= 1 || frames == 1 ? at60Hz : 1 - MathF.Pow(1 - at60Hz, frames);
    }

    internal static void Advance(float seconds)
    {
        var clock = Current.Value;
        clock.Frame++;
        clock.Real += seconds;
        clock.UnscaledDelta = Math.Min(seconds, MaxStep);
        clock.SmoothDelta = clock.SmoothDelta == 0
            ? clock.UnscaledDelta
            : float.Lerp(clock.SmoothDelta, clock.UnscaledDelta, .1f);
        clock.Delta = clock.UnscaledDelta * clock.Scale;
        clock.Now += clock.Delta;
    }

    internal static void SceneLoaded() => Current.Value.SceneStart = Now;

    /// <summary>Makes all clocks advance only with frames.</summary>
    internal static void UseManualClock() => Current.Value.IsManual = true;

    /// <summary>Moves the calendar without a jump in <see cref="SkippedTime"/>; the other clocks are unaffected.</summary>
    public static void SetUtc(DateTime now)
    {
        var change = now - UtcNow;
        Current.Value.UtcStart += change;
        Current.Value.Shift += change;
    }

    /// <summary>Lets the manual date jump, as after the machine was suspended.</summary>
    internal static void SkipUtc(TimeSpan time) => Current.Value.Skipped += time;
}
