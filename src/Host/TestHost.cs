namespace Climbrace.Host;

/// <summary>
/// A headless client that the test steps frame by frame, always with the same date and random numbers. It resets all
/// globals, so starting one closes the one before, and tests that use it must not run in parallel.
/// </summary>
public sealed class TestHost : IDisposable
{
    /// <summary>Records the calls that would end the process, open a browser or show a notification.</summary>
    private sealed class Recorder(List<string> calls) : AppProcess
    {
        public override void Quit() => calls.Add("quit");
        public override void Kill() => calls.Add("kill");
        public override void Open(Uri address) => calls.Add($"open {address}");

        public override bool Notify(string title, string body)
        {
            calls.Add($"notify {title}: {body}");
            return true;
        }
    }

    private static readonly Global<TestHost?> Open = new();

    private readonly List<LogLine> _lines = [];
    private readonly List<string> _processCalls = [];
    private readonly List<(string Object, string Parameter, float Value)> _animatorCalls = [];
    private readonly List<(string Clip, string Source, bool IsOneShot)> _sounds = [];
    private readonly List<string> _built = [];
    private FrameRenderer? _renderer;

    /// <summary>The open host, or null.</summary>
    public static TestHost? Current { get => Open.Value; private set => Open.Value = value; }

    /// <summary>Everything logged so far, in order.</summary>
    public IReadOnlyList<LogLine> Lines => _lines;

    /// <summary>Every animator parameter that was set.</summary>
    public IReadOnlyList<(string Object, string Parameter, float Value)> AnimatorCalls => _animatorCalls;

    /// <summary>Every sound that started, with the name of the object that played it.</summary>
    public IReadOnlyList<(string Clip, string Source, bool IsOneShot)> Sounds => _sounds;

    /// <summary>The name of every object that was built from a template.</summary>
    public IReadOnlyList<string> Built => _built;

    /// <summary>The recorded process calls: "quit", "kill", "open URL" and "notify TITLE: BODY".</summary>
    public IReadOnlyList<string> ProcessCalls => _processCalls;

    public DateTime Utc { get => HostTime.UtcNow; set => HostTime.SetUtc(value); }
    public Random Random { get => HostRandom.Source; set => HostRandom.Source = value; }

    /// <summary>The number of objects in all scenes, including inactive ones.</summary>
    public int ObjectCount => Scenes.World.Roots.Sum(CountObjects);

    public static TestHost Start(int width = 720, int height = 1280)
    {
        Current?.Dispose(); // xunit does not dispose a test whose constructor failed
        Global.ClearAll();
        var host = Current = new();
        Log.Capture(host._lines);
        HostTime.UseManualClock();
        HostTime.SetUtc(new(2026, 3, 2, 9, 0, 0, DateTimeKind.Utc));
        HostTime.Zone = TimeZoneInfo.Utc;
        HostRandom.Source = new(1);
        Screen.Resize(width, height);
        Device.Process = new Recorder(host._processCalls);
        Device.Language = "en";
        Animator.Listener.Value = (name, parameter, value) => host._animatorCalls.Add((name, parameter, value));
        Templates.Listener.Value = item => host._built.Add(item.Name);
        AudioSource.Listener.Value = (clip, source, isOneShot) => host._sounds.Add((clip, source, isOneShot));
        return host;
    }

    /// <summary>
    /// Replaces this host with a new one, as if the process had been killed: only flushed preferences survive.
    /// </summary>
    public TestHost Restart()
    {
        var restorePreferences = Preferences.CaptureFlushed();
        Dispose();
        var host = Start(Screen.Width, Screen.Height);
        restorePreferences();
        return host;
    }

    /// <summary>Lets the date jump, as after the machine was suspended or its clock was set.</summary>
    public void SkipUtc(TimeSpan time) => HostTime.SkipUtc(time);

    /// <summary>Runs one frame that lasts <paramref name="seconds"/> of unscaled time.</summary>
    public void Step(float seconds = 1 / 60f) => Scenes.Frame(seconds);

    /// <summary>Runs frames at 60 Hz for the given time.</summary>
    public void Run(double seconds)
    {
        for (int frames = (int)Math.Round(seconds * 60); frames > 0; frames--)
            Step();
    }

    /// <summary>
    /// Steps frames until the condition holds; throws <see cref="TimeoutException"/> after <paramref name="seconds"/>.
    /// </summary>
    public void RunUntil(Func<bool> condition, double seconds = 60)
    {
        for (int frames = (int)Math.Round(seconds * 60); !condition(); frames--)
        {
            if (frames <= 0)
                throw new TimeoutException($"the condition was not met within {seconds} seconds");
            Step();
        }
    }

    /// <summary>Clears the recorded lines and calls, which would fill the memory in a long run.</summary>
    public void ClearRecords()
    {
        _lines.Clear();
        _processCalls.Clear();
        _animatorCalls.Clear();
        _sounds.Clear();
        _built.Clear();
    }

    // Positions are in pixels from the lower left corner. Input reaches the game in the next step.
    public void PointerDown(float x, float y, int finger = 0) => Input.PointerDown(new(x, y), finger);
    public void PointerMove(float x, float y, int finger = 0) => Input.PointerMove(new(x, y), finger);
    public void PointerUp(float x, float y, int finger = 0) => Input.PointerUp(new(x, y), finger);
    public void KeyDown(Key key) => Input.KeyDown(key);
    public void KeyUp(Key key) => Input.KeyUp(key);
    public void Scroll(float lines) => Input.Scroll(new(0, lines));
    public void Type(string text) => Input.Type(text);

    /// <summary>Taps the centre of the target with a real pointer, so anything covering it receives the tap.</summary>
    public void Tap(INode target)
    {
        var at = PixelOf(target);
        Tap(at.X, at.Y);
    }

    public void Tap(float x, float y)
    {
        PointerDown(x, y);
        PointerUp(x, y);
        Step();
    }

    /// <summary>Presses and releases a key, then runs one frame.</summary>
    public void Press(Key key)
    {
        KeyDown(key);
        KeyUp(key);
        Step();
    }

    /// <summary>The screen position of the target's centre, in pixels.</summary>
    public Vector2 PixelOf(INode target) => Canvas.PixelOf(target.Object.Transform);

    /// <summary>Renders the current frame to a PNG file.</summary>
    public void Screenshot(string file) => (_renderer ??= new() { IsExact = true }).Save(file);

    public void Dispose()
    {
        _renderer?.Dispose();
        Current = null;
    }

    private static int CountObjects(Transform node) => 1 + node.Children.Sum(CountObjects);
}
