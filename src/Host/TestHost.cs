namespace Climbrace.Host;

/// <summary>A client without a window, moved by hand. Process-wide state is fresh, so one at a time.</summary>
public sealed class TestHost : IDisposable
{
    private readonly List<(string Object, string Parameter, float Value)> _animatorCalls = [];

    /// <summary>The one that is open.</summary>
    public static TestHost? Current { get; private set; }

    public IReadOnlyList<(string Object, string Parameter, float Value)> AnimatorCalls => _animatorCalls;
    private readonly List<LogLine> _lines = [];

    /// <summary>What was logged, in order.</summary>
    public IReadOnlyList<LogLine> Lines => _lines;

    public DateTime Utc { get => HostTime.UtcNow; set => HostTime.SetUtc(value); }
    public Random Random { get => HostRandom.Source; set => HostRandom.Source = value; }

    public static TestHost Start()
    {
        if (Current is not null)
            throw new InvalidOperationException("another TestHost is still open");
        Global.ClearAll();
        var host = Current = new();
        Log.Keep(host._lines);
        HostTime.MoveByHand();
        Animator.Listener.Value = (name, parameter, value) => host._animatorCalls.Add((name, parameter, value));
        return host;
    }

    public void Step(float seconds = 1 / 60f) => Scenes.Frame(seconds);

    public void Run(double seconds)
    {
        for (int frames = (int)Math.Round(seconds * 60); frames > 0; frames--)
            Step();
    }

    public void PointerDown(float x, float y) => Input.Post(() => Input.PointerDown(new(x, y)));
    public void PointerUp(float x, float y) => Input.Post(() => Input.PointerUp(new(x, y)));
    public void KeyUp(Key key) => Input.Post(() => Input.KeyUp(key));

    /// <summary>A tap on the middle of something, by a real touch: what lies above it gets it instead.</summary>
    public void Tap(INode target)
    {
        var (x, y) = (target.Object.Transform.Position.X, target.Object.Transform.Position.Y);
        PointerDown(x, y);
        PointerUp(x, y);
        Step();
    }

    public void Dispose() => Current = null;
}
