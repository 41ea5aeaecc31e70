namespace Climbrace.Host.Tests;

public sealed class LifeTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start();
    private readonly List<string> _lines = [];

    public void Dispose() => _host.Dispose();

    private CallbackRecorder Node(string name, params ReadOnlySpan<INode> children) => new SceneObject(name, children).With(new CallbackRecorder(_lines));

    private CallbackRecorder Placed(string name, params ReadOnlySpan<INode> children)
    {
        var node = Scenes.Place(Node(name, children));
        _host.Step();
        _lines.Clear();
        return node;
    }

    /// <summary>What a change leads to, in order. The callbacks of a frame are those of <see cref="CallbackRecorder"/>.</summary>
    public static readonly TheoryData<string, Action<LifeTests>, string> Changes = new()
    {
        { "a tree wakes inside the call: all are created, then all enabled",
            test => Scenes.Place(test.Node("a", test.Node("b"))),
            "a create, b create, a enable, b enable" },
        { "an inactive part waits until it is switched on, and is created once",
            test =>
            {
                var off = test.Node("b").Inactive();
                Scenes.Place(test.Node("a", off));
                test._lines.Clear();
                off.Object.Active = true;
                off.Object.Active = false;
                off.Object.Active = true;
            },
            "b create, b enable, b disable, b enable" },
        { "a component that joins a living object wakes inside the call",
            test => test.Placed("a").Object.Add(new CallbackRecorder(test._lines)),
            "a create, a enable" },
        { "a part that its creation switches off is not enabled",
            test =>
            {
                var shy = test.Node("b");
                shy.OnCreating = () => shy.Object.Active = false;
                Scenes.Place(test.Node("a", shy));
            },
            "a create, b create, a enable" },
        { "it starts once, before its first update, and not while it is off",
            test =>
            {
                var late = test.Node("b");
                late.Enabled = false;
                Scenes.Place(test.Node("a", late));
                test._host.Step();
                test._lines.Clear();
                late.Enabled = true;
                test._host.Step();
                late.Enabled = false;
                late.Enabled = true;
                test._host.Step();
            },
            "b enable, b start, a update, b update, a late, b late, b disable, b enable, a update, b update, a late, b late" },
        { "what was off in between keeps its turn",
            test =>
            {
                var first = test.Placed("a");
                test.Placed("b");
                first.Enabled = false;
                test._host.Step();
                test._lines.Clear();
                first.Enabled = true;
                test._host.Step();
            },
            "a enable, a update, b update, a late, b late" },
        { "destroying waits for the end of the frame, and twice is once",
            test =>
            {
                var root = test.Placed("a", test.Node("b"));
                Scenes.Destroy(root.Object);
                Scenes.Destroy(root.Object);
                test._host.Step();
            },
            "a update, b update, a late, b late, a disable, b disable, a destroy, b destroy" },
        { "a component goes and leaves its object",
            test =>
            {
                var one = test.Placed("a");
                var other = one.Object.Add(new CallbackRecorder([]));
                Scenes.Destroy(one);
                test._host.Step();
                Assert.Equal((null, other), (one.Alive(), other.Object.Get<CallbackRecorder>()));
            },
            "a update, a late, a disable, a destroy" },
        { "moving under something inactive switches off",
            test => test.Placed("a").Transform.SetParent(new SceneObject("closed").Transform, keepWorld: false),
            "a disable" },
        { "quitting tells everybody before the process ends, and once",
            test =>
            {
                test.Placed("a");
                Device.Quit();
                test._lines.AddRange(test._host.ProcessCalls);
                Device.Kill();
                test._lines.AddRange(test._host.ProcessCalls);
            },
            "a quit, quit, quit, kill" },
        { "losing the keyboard is no pause",
            test =>
            {
                test.Placed("a", test.Node("b").Inactive());
                Device.Focus(false);
                Device.Pause(true);
                Device.Pause(true);
                Device.Pause(false);
                Device.Focus(true);
            },
            "a blur, a pause, a resume, a focus" },
    };

    [Theory, MemberData(nameof(Changes))]
    public void AChangeCallsBackInOrder(string what, Action<LifeTests> change, string expected)
    {
        change(this);
        Assert.True(expected == string.Join(", ", _lines), $"{what}: {string.Join(", ", _lines)}");
    }

    private sealed class Mover(List<string> lines) : Component
    {
        protected override void OnUpdate()
        {
            lines.Add("update");
            Object.Get<Animator>()!.SetTrigger("go");
        }

        protected override void OnLateUpdate() => lines.Add($"late {Object.Get<Animator>()!.CurrentState}");
    }

    [Fact]
    public void AFrameGoesFromInputToUpdatesRoutinesAnimatorsAndLateUpdates()
    {
        var go = new Parameter("go", isTrigger: true);
        var controller = new Controller(go) { { "still", new Clip("still"), Controller.To("gone", go) }, { "gone", new Clip("gone") } };
        var tap = Widgets.Button("tap", "", () => _lines.Add("tap"));
        Scenes.Place(Ui.Canvas("canvas", tap));
        var mover = Scenes.Place(new SceneObject("a").With(new Mover(_lines)));
        mover.With(new Animator(controller));
        mover.Run(Steps());
        _host.Tap(tap);

        Assert.Equal("tap, update, routine still, late gone", string.Join(", ", _lines));

        IEnumerator Steps()
        {
            yield return null;
            _lines.Add($"routine {mover.Object.Get<Animator>()!.CurrentState}");
        }
    }

    [Fact]
    public void AFaultStopsOnlyItsOwnCallback()
    {
        Scenes.OnException = (who, fault) => _lines.Add($"{who}: {fault.Message}");
        var broken = Node("a");
        broken.OnCreating = () => throw new InvalidOperationException("broken");
        Scenes.Place(new SceneObject("root", broken, Node("b")));
        Scenes.Destroy(broken.Object);
        broken.Run(Fail());
        _host.Step();

        Assert.Equal(["a create", "a (CallbackRecorder): broken", "b create", "a enable", "b enable", "routine of a (CallbackRecorder): broken"], _lines[..6]);
        Assert.Equal("b late, a disable, a destroy", string.Join(", ", _lines[^3..]));

        static IEnumerator Fail() { yield return Broken(); }
        static object Broken() => throw new InvalidOperationException("broken");
    }
}
