/*
 * Checks which callbacks components get for a change in the scene, and in what order.
 * CallbackRecorder components write their callbacks to _lines, and each entry of Changes pairs an
 * action with the text that must result. AChangeCallsBackInOrder runs these cases, while the last
 * two tests check the order of work within a frame and what happens after an exception. xUnit
 * creates a new instance for each case, so the host and the lines are not shared.
 */
namespace Climbrace.Host.Tests;

public sealed class LifeCycleTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start();
    private readonly List<string> _lines = [];

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Only builds the tree. Its components get no callbacks until the tree is placed in the scene.
    /// </summary>
    private CallbackRecorder Node(string name, params ReadOnlySpan<INode> children) =>
        new SceneObject(name, children).With(new CallbackRecorder(_lines));

    /// <summary>
    /// Steps a frame and clears the lines, so that creation, enabling and start are over and a case
    /// records only what it causes itself.
    /// </summary>
    private CallbackRecorder Placed(string name, params ReadOnlySpan<INode> children)
    {
        var node = Scenes.Place(Node(name, children));
        _host.Step();
        _lines.Clear();
        return node;
    }

    /// <summary>
    /// Each case is a change and the callbacks that <see cref="CallbackRecorder"/> must record for it.
    /// </summary>
    public static readonly TheoryData<string, Action<LifeCycleTests>, string> Changes = new()
    {
        { "placing a tree creates all components, then enables them",
            test => Scenes.Place(test.Node("a", test.Node("b"))),
            "a create, b create, a enable, b enable" },
        { "an inactive child is created once, when it is first activated",
            test =>
            {
                var child = test.Node("b").Inactive();
                Scenes.Place(test.Node("a", child));
                // Drops the lines of the parent. Those of b come later, as placing the tree does
                // not create components of an inactive object.
                test._lines.Clear();
                child.Object.Active = true;
                child.Object.Active = false;
                child.Object.Active = true;
            },
            "b create, b enable, b disable, b enable" },
        { "a component added to an active object is enabled at once",
            test => test.Placed("a").Object.Add(new CallbackRecorder(test._lines)),
            "a create, a enable" },
        { "an object that deactivates itself in OnCreate is not enabled",
            test =>
            {
                var child = test.Node("b");
                // Runs during the creation of b, before the tree is enabled. As b was never
                // enabled, there is no disable either.
                child.OnCreating = () => child.Object.Active = false;
                Scenes.Place(test.Node("a", child));
            },
            "a create, b create, a enable" },
        { "OnStart runs once, before the first update, and not while disabled",
            test =>
            {
                var late = test.Node("b");
                // Only the component is disabled, not its object, so it is created with the tree
                // but neither enabled nor started.
                late.Enabled = false;
                Scenes.Place(test.Node("a", late));
                test._host.Step();
                test._lines.Clear();
                late.Enabled = true;
                test._host.Step();
                // Switching off and on again between frames is reported, but does not lead to a
                // second start.
                late.Enabled = false;
                late.Enabled = true;
                test._host.Step();
            },
            "b enable, b start, a update, b update, a late, b late, b disable, b enable, a update, b update, a late, b late" },
        { "a re-enabled component keeps its update order",
            test =>
            {
                var first = test.Placed("a");
                test.Placed("b");
                first.Enabled = false;
                // A frame in which only b is updated. Afterwards a must come first again, rather
                // than being added behind b.
                test._host.Step();
                test._lines.Clear();
                first.Enabled = true;
                test._host.Step();
            },
            "a enable, a update, b update, a late, b late" },
        { "destruction happens once, at the end of the frame",
            test =>
            {
                var root = test.Placed("a", test.Node("b"));
                Scenes.Destroy(root.Object);
                // The second call must not add callbacks. Both objects still get the updates of
                // this frame before they are disabled and destroyed.
                Scenes.Destroy(root.Object);
                test._host.Step();
            },
            "a update, b update, a late, b late, a disable, b disable, a destroy, b destroy" },
        { "destroying a component keeps its object",
            test =>
            {
                var first = test.Placed("a");
                // Records into a list of its own, so its callbacks do not appear in the expected
                // text.
                var other = first.Object.Add(new CallbackRecorder([]));
                Scenes.Destroy(first);
                test._host.Step();
                // Alive gives null for the destroyed component, and the object now finds the other
                // one.
                Assert.Equal((null, other), (first.Alive(), other.Object.Get<CallbackRecorder>()));
            },
            "a update, a late, a disable, a destroy" },
        { "moving under an inactive parent disables",
            test => test.Placed("a").Transform.SetParent(new SceneObject("closed").Transform, keepWorld: false),
            "a disable" },
        { "quitting notifies components once, before the process ends",
            test =>
            {
                test.Placed("a");
                Device.Quit();
                // ProcessCalls holds "quit" here and both "quit" and "kill" below, so the repeated
                // "quit" in the expected text is not a second callback.
                test._lines.AddRange(test._host.ProcessCalls);
                Device.Kill();
                test._lines.AddRange(test._host.ProcessCalls);
            },
            "a quit, quit, quit, kill" },
        { "losing the focus does not pause",
            test =>
            {
                // The inactive b must get none of these callbacks.
                test.Placed("a", test.Node("b").Inactive());
                Device.Focus(false);
                Device.Pause(true);
                // Pausing while already paused changes nothing and is not reported again.
                Device.Pause(true);
                Device.Pause(false);
                Device.Focus(true);
            },
            "a blur, a pause, a resume, a focus" },
    };

    /// <summary>
    /// The data is static and has no access to a test instance, so each action gets the current one
    /// as its argument.
    /// </summary>
    [Theory, MemberData(nameof(Changes))]
    public void AChangeCallsBackInOrder(string what, Action<LifeCycleTests> change, string expected)
    {
        change(this);
        Assert.True(expected == string.Join(", ", _lines), $"{what}: {string.Join(", ", _lines)}");
    }

    private sealed class Mover(List<string> lines) : Component
    {
        protected override void OnUpdate()
        {
            lines.Add("update");
            // The trigger is set during the update, but the state changes only when the animators
            // run, which the routine and the late update show from either side.
            Object.Get<Animator>()!.SetTrigger("go");
        }

        protected override void OnLateUpdate() => lines.Add($"late {Object.Get<Animator>()!.CurrentState}");
    }

    [Fact]
    public void AFrameGoesFromInputToUpdatesRoutinesAnimatorsAndLateUpdates()
    {
        var go = new Parameter("go", isTrigger: true);
        var controller = new Controller(go)
        {
            { "still", new Clip("still"), Controller.To("gone", go) },
            { "gone", new Clip("gone") },
        };
        var tap = Widgets.Button("tap", "", () => _lines.Add("tap"));
        Scenes.Place(Ui.Canvas("canvas", tap));
        var mover = Scenes.Place(new SceneObject("a").With(new Mover(_lines)));
        mover.With(new Animator(controller));
        mover.Run(Steps());
        // No Step follows, so Tap itself runs the frame whose lines are compared.
        _host.Tap(tap);

        Assert.Equal("tap, update, routine still, late gone", string.Join(", ", _lines));

        IEnumerator Steps()
        {
            // Puts the line below off until the routines of the next frame, after the updates and
            // before the animators.
            yield return null;
            _lines.Add($"routine {mover.Object.Get<Animator>()!.CurrentState}");
        }
    }

    [Fact]
    public void AnExceptionStopsOnlyItsOwnCallback()
    {
        Scenes.OnException = (owner, ex) => _lines.Add($"{owner}: {ex.Message}");
        var broken = Node("a");
        // The recorder writes "a create" before it calls this, so the line is there despite the
        // exception.
        broken.OnCreating = () => throw new InvalidOperationException("broken");
        Scenes.Place(new SceneObject("root", broken, Node("b")));
        // Takes effect only at the end of the frame, so a is still there to run its routine below.
        Scenes.Destroy(broken.Object);
        broken.Run(Fail());
        _host.Step();

        // The sixth line comes before any start or update, which shows that Run executes a routine
        // up to its first yield at once.
        Assert.Equal(["a create", "a (CallbackRecorder): broken", "b create", "a enable", "b enable",
            "routine of a (CallbackRecorder): broken"], _lines[..6]);
        Assert.Equal("b late, a disable, a destroy", string.Join(", ", _lines[^3..]));

        // An iterator's body does not run when it is called, so the exception is thrown inside the
        // routine and not here in the test.
        static IEnumerator Fail() { yield return Broken(); }
        static object Broken() => throw new InvalidOperationException("broken");
    }
}
