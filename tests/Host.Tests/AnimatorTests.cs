/*
 * Checks animators and the clip player on a host whose time the tests advance themselves. The
 * static clips and the controller Moves describe a character with a leg and an arm, and the
 * constructor gives each test its own host, animator and event list. Clip events and the state
 * hook write through the EventLog component into that list, which TakeEvents joins and empties, so
 * a test reads just what happened since its last call. Some tests build smaller controllers of
 * their own.
 */
using static Climbrace.Host.Clip;
using static Climbrace.Host.Controller;

namespace Climbrace.Host.Tests;

public sealed class AnimatorTests : IDisposable
{
    /// <summary>
    /// Must sit on the same object as the animator: the hook looks it up there, and the clips'
    /// events receive it as their argument.
    /// </summary>
    private sealed class EventLog(List<string> lines) : Component
    {
        public void Record(string what) => lines.Add(what);
    }

    private sealed class Hook : StateHook
    {
        public override void OnEnter(Animator animator, string tag) =>
            animator.Object.Get<EventLog>()!.Record($"enter {tag}");
        public override void OnExit(Animator animator, string tag) =>
            animator.Object.Get<EventLog>()!.Record($"exit {tag}");
    }

    private static readonly Parameter Speed = new("Speed");
    private static readonly Parameter Count = new("Count");
    private static readonly Parameter Left = new("left");
    private static readonly Parameter Jump = new("jump", isTrigger: true);
    private static readonly Parameter Wave = new("wave", isTrigger: true);

    /// <summary>
    /// The At row holds the key times and the other row one value for each time. The leg stays at
    /// 10 degrees, which tells idling apart from the rest angle of 0.
    /// </summary>
    private static readonly Clip Idle = new("Idle", loop: true) { { At, 0, 1 }, { Rotate("Leg"), 10, 10 } };

    /// <summary>
    /// One cycle takes .8 s and has two steps. The leg's first and last keys are equal, so the loop
    /// closes without a jump.
    /// </summary>
    private static readonly Clip Walk = new("Walk", loop: true)
    {
        { At,                       0,    .2,    .4,    .6,    .8 },
        { Rotate("Leg"),             40,     0,   -40,     0,    40 },
        { .2, (EventLog log) => log.Record("step") },
        { .6, (EventLog log) => log.Record("step") },
    };

    /// <summary>
    /// Does not loop, so its end can trigger a transition. Its events lie on the first and the last
    /// moment, which checks that neither edge is lost.
    /// </summary>
    private static readonly Clip Hop = new("Hop")
    {
        { At,                       0,    .2,    .5 },
        { MoveY("Leg"),             0,    30,     0 },
        { 0, (EventLog log) => log.Record("up") },
        { .5, (EventLog log) => log.Record("down") },
    };

    private static readonly Clip Greet = new("Greet") { { At, 0, .1 }, { Rotate("Arm"), 0, 90 } };

    /// <summary>
    /// The first state is the initial one. Transitions are tried in order, so HopLeft must come
    /// before Hop, whose only condition, Jump, it shares. A transition without a condition waits
    /// for the end of the clip, and the row without a state name applies from any state. The second
    /// controller is layer 1, which rests in the empty clip Still until Wave is set.
    /// </summary>
    private static readonly Controller Moves = new Controller(Speed, Count, Left, Jump, Wave)
    {
        { "Idle",       Idle,       To("Walk", Speed > .1) },
        { "Walk",       Walk,       To("HopLeft", Jump, Left), To("Hop", Jump), To("Idle", Speed < .1) },
        { "Hop",        Hop,        To("Walk"), Tag("air"), Hook<Hook>() },
        { "HopLeft",    Hop,        To("Walk") },
        { "Spin",       Hop,        To("Idle") },
        { To("Spin", Count > 9) },
    }.WithLayers(new Controller { { "Still", new Clip("Still") }, { "Greet", Greet }, { To("Greet", Wave) } });

    private readonly TestHost _host = TestHost.Start();
    private readonly List<string> _lines = [];
    private readonly Animator _animator = new(Moves);
    private readonly Transform _leg;
    private readonly Transform _arm;

    public AnimatorTests()
    {
        var character = Ui.Group("Character", Ui.Group("Leg").At(5, 5), Ui.Group("Arm"));
        Scenes.Place(character.With(_animator).With(new EventLog(_lines)));
        _leg = _animator.Transform.Child(0);
        _arm = _animator.Transform.Child(1);
    }

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Brings the angle into the range -180 to 180, so that 350 becomes -10, and rounds it to hide
    /// small float errors.
    /// </summary>
    private float Angle(Transform part) => MathF.Round(MathF.IEEERemainder(part.LocalEuler.Z, 360));

    private string TakeEvents()
    {
        string events = string.Join(", ", _lines);
        _lines.Clear();
        return events;
    }

    [Fact]
    public void StatesFollowParametersAndTheEndsOfClips()
    {
        _animator.SetFloat("Speed", 1);
        // Two cycles of .8 s give four steps. The extra frame is a twelfth of the way from the key
        // at 40 to the one at 0, where easing has moved the leg by only .8 degrees, to 39.
        _host.Run(1.6 + 1 / 60.0);
        Assert.Equal(("Walk", "step, step, step, step", 39), (_animator.CurrentState, TakeEvents(), Angle(_leg)));

        _animator.SetTrigger("jump");
        _host.Step();
        Assert.Equal(("Hop", "enter air, up"), (_animator.CurrentState, TakeEvents()));
        _host.Run(.5);
        Assert.Equal(("Walk", "down, exit air"), (_animator.CurrentState, TakeEvents()));

        // Now both conditions of HopLeft hold, and it wins over Hop because it is listed first. It
        // has no hook, so it would record no "enter".
        _animator.SetBool("left", true);
        _animator.SetTrigger("jump");
        _host.Step();
        Assert.Equal("HopLeft", _animator.CurrentState);

        _animator.SetTrigger("jump");
        _animator.ResetTrigger("jump");
        // HopLeft itself has no transition to Spin; the one from any state takes effect as 10 > 9.
        _animator.SetInt("Count", 10);
        _host.Step();
        Assert.Equal("Spin", _animator.CurrentState);
        Assert.Equal(("Character", "Count", 10f), _host.AnimatorCalls[^1]);
    }

    [Fact]
    public void AnUnknownNameOnlyLogsAWarning()
    {
        // Names are case-sensitive, so neither "Jump" nor "idle" exists here, and the layers end
        // at index 1. Each call is ignored after its warning, and the animator stays in Idle.
        _animator.SetTrigger("Jump");
        _animator.Play("idle");
        _animator.SetLayerWeight(2, 1);
        Assert.Equal(
            [LogSeverity.Warning, LogSeverity.Warning, LogSeverity.Warning], _host.Lines.Select(line => line.Level));
        Assert.Equal((false, true, "Idle"), (_animator.Has("Jump"), _animator.Has("jump"), _animator.CurrentState));
    }

    [Fact]
    public void ALayerOverridesLowerLayersByItsWeight()
    {
        _animator.SetTrigger("wave");
        _host.Run(.3);
        // Greet has finished with the arm at 90 degrees, but layer 1 starts with weight 0 and does
        // not show. At weight .5 the arm is halfway between 0 and 90. The leg keeps its 10 degrees
        // throughout, as Greet has no key for it.
        Assert.Equal((0, 10), (Angle(_arm), Angle(_leg)));
        _animator.SetLayerWeight(1, .5f);
        _host.Step();
        Assert.Equal((45, 10), (Angle(_arm), Angle(_leg)));
    }

    [Fact]
    public void ADisabledAnimatorResumesButADeactivatedOneRestarts()
    {
        _animator.SetFloat("Speed", 1);
        _host.Run(.5);
        _animator.Enabled = false;
        // Disabling returns the leg to its rest angle but keeps the current state.
        Assert.Equal(0, Angle(_leg));
        _animator.Enabled = true;
        Assert.Equal("Walk", _animator.CurrentState);

        _animator.Object.Active = false;
        _leg.LocalPosition = new(7, 7, 0); // moved while inactive, so this becomes the rest position
        _animator.Object.Active = true;
        Assert.Equal(("Idle", 10), (_animator.CurrentState, Angle(_leg)));
        _animator.Play("Hop");
        _host.Run(.2);
        // MoveY is added to the rest position: the peak of 30 comes on top of the new height of 7.
        // Without that the leg could not rise above 30.
        Assert.Equal((7, true), (_leg.LocalPosition.X, _leg.LocalPosition.Y > 30));
    }

    [Fact]
    public void AtSpeedZeroAnAnimatorOnlyAdvancesManually()
    {
        _animator.Play("Walk");
        // This is the controller's parameter, not the playback speed set below. At 0 it would send
        // Walk back to Idle.
        _animator.SetFloat("Speed", 1);
        _animator.Speed = 0;
        _host.Run(1);
        Assert.Equal("", TakeEvents());
        // Passes the event at .2 s but not the one at .6 s, hence a single step.
        _animator.Advance(.25f);
        Assert.Equal("step", TakeEvents());
    }

    [Fact]
    public void TheFirstPoseIsAppliedBeforeTheFirstFrame()
    {
        var grow = new Clip("Grow")
        {
            { At, 0, .2 },
            { Width(""), 0, 1 },
            { Alpha("Glow"), 0, 1 },
        };
        var glow = Ui.Image("Glow", "");
        glow.Color = new(.5f, .5f, .5f, .5f);
        var popup = Scenes.Place(Ui.Group("Popup", glow).With(new Animator(new Controller { { "Grow", grow } })));
        // No frame has run since the popup was placed. The clip's alpha multiplies that of the
        // image, so the key 0 gives 0 here and the key 1 gives .5 below, not 1.
        Assert.Equal((0, new Color(.5f, .5f, .5f, 0)), (popup.Transform.LocalScale.X, glow.Color));
        _host.Run(.3);
        Assert.Equal((1, new Color(.5f, .5f, .5f, .5f)), (popup.Transform.LocalScale.X, glow.Color));
    }

    /// <summary>It would flash if it blended from the pose in which it was hidden.</summary>
    [Fact]
    public void APartAppearsInItsNewPose()
    {
        // The __ leaves the row without a key at that time. The panel is shown at .05 s, when its
        // width is still 0, and then grows to full width by .5 s.
        var animator = new Animator(new Controller
        {
            { "Closed", new Clip("Closed") { { At, 0 }, { Show("Panel"), 0 } } },
            { "Open", new Clip("Open") { { At, 0, .05, .5 }, { Show("Panel"), 0, 1, __ }, { Width("Panel"), 0, 0, 1 } } },
        });
        var panel = Ui.Group("Panel");
        Scenes.Place(Ui.Group("Menu", panel).With(animator));
        for (int plays = 0; plays < 2; plays++) // the second time, the clip itself hides the open panel
        {
            animator.Play("Open");
            _host.Step();
            Assert.False(panel.Active);
            _host.RunUntil(() => panel.Active);
            // The rest width is 1, so a blend from the old pose would show here as a width well
            // above 0.
            Assert.Equal(0, panel.Transform.LocalScale.X, .05);
            _host.Run(.5);
            Assert.Equal(1, panel.Transform.LocalScale.X);
        }
    }

    [Fact]
    public void SpritesAndActiveFlagsSwitchWithoutBlendingAndAreRestored()
    {
        var first = new Parameter("first");
        // A key selects a sprite by its position in this list, counted from 1: the key 2 in the
        // clip Right shows icon-clock.
        var faceSprite = SwapSprite("Face", "Common/icon-bell", "Common/icon-clock");
        var controller = new Controller(first)
        {
            { "Plain", new Clip("Plain"), To("Right", first) },
            { "Right", new Clip("Right") { { At, 0 }, { faceSprite, 2 }, { Show("Hat"), 1 } }, To("Plain", !first) },
        };
        var original = Resources.Load<Sprite>("Images0/Common/button");
        var face = Ui.Image("Face", "Common/button");
        var hat = Ui.Group("Hat").Inactive();
        var animator = Scenes.Place(Ui.Group("Head", face, hat).With(new Animator(controller)));
        foreach (bool isOn in (bool[])[true, false])
        {
            animator.SetBool("first", isOn);
            _host.Step();
            // One step is enough for the complete switch. Plain has no keys, so on the way back
            // the sprite and the flag return to what they were before the animation.
            Assert.Equal((isOn ? "icon-clock" : "button", isOn), (face.Sprite?.Name, hat.Active));
        }
        Assert.Equal(original, face.Sprite);
    }

    [Fact]
    public void AClipPlayerFreezesAtAPointOfItsClip()
    {
        var volume = Value("", (AudioStub audio) => audio.Level, (audio, value) => audio.Level = value, Ease.Linear);
        var bend = new Clip("Bend") { { At, 0, 2 }, { volume, 0, 10 }, { 2, (AudioStub audio) => audio.Level++ } };
        var stub = new AudioStub { Level = 3 };
        var player = new ClipPlayer(bend);
        Scenes.Place(new SceneObject("Arrow").With(stub).With(player));
        _host.Run(1);
        Assert.Equal((5, true), (MathF.Round(stub.Level), player.IsPlaying));
        player.Speed = 0;
        // The position is a fraction of the clip, not a time: .25 of 2 s is .5 s, where the linear
        // row from 0 to 10 has reached 2.5.
        player.Position = .25f;
        _host.Run(1);
        Assert.Equal(2.5f, stub.Level);
        player.Object.Active = false;
        // Deactivating restores the level that the stub had before the clip changed it.
        Assert.Equal(3, stub.Level);
    }

    private sealed class AudioStub : Component
    {
        public float Level { get; set; }
    }

    [Fact]
    public void AWalkCycleAllocatesNothing()
    {
        _animator.Play("Walk");
        _animator.SetFloat("Speed", 1);
        // The warm-up takes one-time allocations out of the measurement. The list gets its
        // capacity in advance because the steps recorded while measuring could otherwise make it
        // grow.
        _host.Run(2);
        _lines.Capacity = 100;
        long before = GC.GetAllocatedBytesForCurrentThread();
        _host.Run(.5);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
