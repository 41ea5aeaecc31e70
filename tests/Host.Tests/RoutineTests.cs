/*
 * Checks when routines resume, stop and are disposed, by the lines that test iterators add to
 * _lines. The test class is created anew for each test, so host, list and owner component start
 * fresh, and Dispose ends the host. A routine runs up to its first wait inside Run and continues
 * when the host steps, which the expected orders depend on.
 */
namespace Climbrace.Host.Tests;

public sealed class RoutineTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start();
    private readonly List<string> _lines = [];
    private readonly CallbackRecorder _owner;
    private int _start;

    public RoutineTests() => _owner = Scenes.Place(new SceneObject("a").With(new CallbackRecorder([])));

    public void Dispose() => _host.Dispose();

    private IEnumerator After(object? wait)
    {
        yield return wait;
        // Records how many frames passed between _start and the end of the wait; 0 means it went
        // on within Run.
        _lines.Add($"{HostTime.Frame - _start}");
    }

    private static IEnumerator Nothing() { yield break; }

    /// <summary>
    /// The rows hold functions because some waits start a routine on the owner, which exists only
    /// once the test runs. At 60 frames a second, .1 seconds of real time are 6 frames, and .1
    /// seconds of game time at half speed are 12.
    /// </summary>
    public static readonly TheoryData<string, Func<Component, object?>, string> Waits = new()
    {
        { "one frame", _ => null, "1" },
        { "game time, at half speed", _ => new Wait(.1), "12" },
        { "real time", _ => new WaitReal(.1), "6" },
        { "a condition, from the next frame on", _ => new WaitUntil(() => true), "1" },
        { "nested steps that end at once", _ => Nothing(), "0" },
        { "another routine", owner => owner.Run(Pause()), "6" },
        { "a routine that has finished", owner => owner.Run(Nothing()), "0" },
        { "a task that has finished", _ => Task.CompletedTask, "0" },
    };

    private static IEnumerator Pause() { yield return new WaitReal(.1); }

    [Theory, MemberData(nameof(Waits))]
    public void AWaitEndsInItsFrame(string what, Func<Component, object?> wait, string frame)
    {
        HostTime.Scale = .5f;
        _start = HostTime.Frame;
        // The wait is created before the routine that uses it starts, so "a routine that has
        // finished" is already over by then.
        _owner.Run(After(wait(_owner)));
        _host.Run(1);
        Assert.True(frame == string.Join(", ", _lines), $"{what}: {string.Join(", ", _lines)}");
    }

    private IEnumerator Tick()
    {
        try
        {
            while (true)
            {
                _lines.Add("tick");
                yield return null;
            }
        }
        finally
        {
            _lines.Add("end");
        }
    }

    [Fact]
    public void InstancesOfARoutineRunConcurrentlyAndCanBeStoppedByMethod()
    {
        _owner.Run(Tick);
        var single = _owner.Run(Tick);
        _host.Step();
        single.Stop();
        _owner.Run(Tick);
        _owner.Stop(Tick);
        _host.Step();
        // Two ticks come from starting and two from the first step, then "end" from the single
        // stop. The third routine ticks at once, and stopping by method ends both remaining ones,
        // so the last step adds nothing.
        Assert.Equal("tick, tick, tick, tick, end, tick, end, end", string.Join(", ", _lines));
    }

    [Fact]
    public void ARoutineSurvivesDisablingItsComponentButNotDeactivatingItsObject()
    {
        _owner.Run(Tick);
        _owner.RunLater(() => _lines.Add("later"), seconds: 1);
        _owner.Enabled = false;
        _host.Step();
        _owner.Object.Active = false;
        // Reactivating must not revive anything: neither the routine nor the delayed call goes on,
        // though the 2 seconds that follow exceed its delay of 1.
        _owner.Object.Active = true;
        _host.Run(2);
        Assert.Equal("tick, tick, end", string.Join(", ", _lines));
    }

    [Fact]
    public void ARoutineThatDeactivatesItsObjectRunsToItsNextWaitAndIsDisposed()
    {
        _owner.Run(Hide());
        _host.Run(.1);
        Assert.Equal("after deactivation, end", string.Join(", ", _lines));

        IEnumerator Hide()
        {
            try
            {
                yield return null;
                // The iterator is running at this moment and can't be disposed, so it continues to
                // its next yield; then the finally block runs and "never" is not reached.
                _owner.Object.Active = false;
                _lines.Add("after deactivation");
                yield return null;
                _lines.Add("never");
            }
            finally
            {
                _lines.Add("end");
            }
        }
    }

    [Fact]
    public void AWaitForATaskEndsWithIt()
    {
        var answer = new TaskCompletionSource<string>();
        _owner.Run(Ask());
        _host.Run(.1);
        Assert.Empty(_lines);
        answer.SetResult("answer");
        // Completing the task does not resume the routine by itself; the next step does.
        _host.Step();
        Assert.Equal(["answer"], _lines);

        IEnumerator Ask()
        {
            yield return answer.Task;
            _lines.Add(answer.Task.Result);
        }
    }
}
