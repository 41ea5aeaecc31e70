/*
 * Tests the frame scheduler, which divides each frame into slices and runs an owner's tasks in the
 * slice assigned to that owner, and the chain that lists controllers. Owner and CountingBehaviour
 * are minimal task owners. Most tests share an updater with 50 ms frames of four slices and a log
 * that records the order of calls. UpdateFrame runs a whole frame at once, while UpdateFrameDelta
 * spends real milliseconds slice by slice.
 */
using CsCheck;

namespace Climbrace.Toolkit.Tests;

public sealed class SchedulerTests : IDisposable
{
    private sealed class Owner : FrameObject
    {
        private readonly Action _onFrame;

        public Owner(FrameUpdater updater, Action? onFrame = null)
        {
            _onFrame = onFrame ?? (() => { });
            OnCreateObject(updater);
            // Only an owner given a callback repeats each frame; the others merely hold a slice
            // for reserved tasks.
            if (onFrame is not null)
                RepeatUpdate();
        }

        protected override void OnFrameUpdate(FrameTask pTask, int pFrameDelta) => _onFrame();
    }

    private sealed class CountingBehaviour : FrameBehaviour
    {
        public int Milliseconds { get; private set; }

        protected override void OnFrameUpdate(FrameTask pTask, int pFrameDelta) => Milliseconds += pFrameDelta;
    }

    /// <summary>
    /// xUnit creates a new instance for each test case, so host, updater and log start fresh every
    /// time.
    /// </summary>
    private readonly TestHost _host = TestHost.Start();
    private readonly FrameUpdater _updater = new(pFrameDelta: 50, pFrameSliceCount: 4, pTaskFrameRange: 200);
    private readonly List<string> _log = [];

    public void Dispose() => _host.Dispose();

    [Fact]
    public void ReservationsRunInTheFrameAndSliceThatASimpleModelPredicts() =>
        Gen.Select(Gen.Int[0, 5], Gen.Int[0, 8], Gen.Int[-10, 700], Gen.Bool).Array[1, 30].Sample(tasks =>
        {
            var updater = new FrameUpdater(50, 4, 200);
            Owner[] owners = [.. Enumerable.Range(0, 6).Select(_ => new Owner(updater))];
            var ran = new List<(int Frame, int Slice, int Task)>();
            var expected = new List<(int Frame, int Slice, int Task)>();
            int slice = 0;
            // The delegate reports the slice just finished, so the one after it is the slice whose
            // tasks run next; after 3 comes 0.
            updater.aOnFrameSliceChangeDelegate = (_, finished, _) => slice = (finished + 1) % 4;
            // Tasks are reserved before their frame is run. The latest possible one is reserved in
            // frame 8 with a delay of 700, due in frame 22, so 30 frames let all of them finish.
            for (int frame = 0; frame < 30; frame++, updater.UpdateFrame())
            {
                foreach (var (index, (owner, _, delay, isCancelled)) in tasks.Index().Where(task => task.Item.Item2 == frame))
                {
                    var task = owners[owner].ReserveTask((_, _) => ran.Add((updater.aFrameIdx, slice, index)), delay);
                    // Cancelled tasks are left out of the expected list, so the comparison fails
                    // if one runs.
                    if (isCancelled)
                        task.Cancel();
                    else
                        expected.Add((frame + Math.Max(1, (delay + 49) / 50), owner % 4, index));
                }
            }
            Assert.Equal(expected.Order(), ran.Order());
        }, threads: 1);

    [Fact]
    public void TasksStartedOrKilledDuringAPassTakeEffectWhenTheirSliceComes()
    {
        Owner[] owners = [.. "abcd".Select(name => new Owner(_updater, () => _log.Add($"{name}")))];
        owners[0].StopUpdate();
        owners[2].StopUpdate();
        // A delay of 0 still means the next frame, so the change happens in the second pass,
        // during slice 1.
        owners[1].ReserveTask(Change, 0);

        RunFrames(3);

        // When b makes the change, slice 0 has passed, so a waits for the third frame. Slice 2 is
        // still to come, so c runs at once, and d is gone before slice 3.
        Assert.Equal("b d | b c | a b c |", string.Join(' ', _log));
        // The new owner gets the slice that d gave up.
        Assert.Equal(3, new Owner(_updater).aUpdateFrameSliceIdx);

        void Change(FrameTask task, int delta)
        {
            owners[0].RepeatUpdate();
            owners[2].RepeatUpdate();
            owners[3].Destroy();
        }
    }

    [Theory]
    [InlineData(new[] { 11 }, 9, 0, 0)]
    [InlineData(new[] { 11, 40, 9 }, 9, 5, 1)]
    [InlineData(new[] { 500, 11 }, 2, 8, 2)]
    [InlineData(new[] { 500 }, 0, 0, 0)]
    public void RealTimePaysForWholeSlicesUpToTheFrameLimit(int[] deltas, int limit, int slices, int frames)
    {
        _updater.aOnFrameSliceChangeDelegate = (_, slice, _) => _log.Add($"{slice}");

        foreach (int delta in deltas)
            _updater.UpdateFrameDelta(delta, limit);

        Assert.Equal((slices, frames), (_log.Count, _updater.aFrameIdx));
    }

    [Fact]
    public void AStopLetsTheFrameFinishWithoutCountingIt()
    {
        _updater.aOnFrameSliceChangeDelegate = (frame, slice, _) => _log.Add($"{frame}.{slice}");
        // 24 ms pay for two slices, so the stop arrives in the middle of a frame.
        _updater.UpdateFrameDelta(24, 9);

        _updater.StopUpdate(true);
        _updater.UpdateFrameDelta(500, 9);
        Assert.True(_updater.aIsStopped);
        _updater.StopUpdate(false);
        // The stopped frame ran its last two slices but kept its number, so the next slice is
        // logged as 0.0 again.
        _updater.UpdateFrameDelta(12, 9);

        Assert.Equal("0.0 0.1 0.2 0.3 0.0", string.Join(' ', _log));
    }

    [Fact]
    public void AResetEndsThePassAndAFormerOwnerCannotCancelTheRecycledTask()
    {
        // This owner sits in slice 0 and resets the updater from within the pass, before the
        // second owner's slice is reached.
        var former = new Owner(_updater, _updater.Reset);
        new Owner(_updater, () => _log.Add("abandoned")).ReserveTask((_, _) => _log.Add("abandoned"), 100);
        _updater.UpdateFrame();
        // The reset logs the tasks it drops: two repeating ones and the reserved one.
        Assert.Equal((0, 2), (_updater.aFrameIdx, _host.Lines.Count(line => line.Text.StartsWith("lRepeatTask"))));
        Assert.Single(_host.Lines, line => line.Text.StartsWith("lFrameTask"));

        _ = new Owner(_updater, () => _log.Add("new"));
        // The former owner still refers to a task that may now serve the new owner. Stopping it
        // must not stop that one.
        former.StopUpdate();
        RunFrames(1);

        Assert.Equal(["new", "|"], _log);
    }

    [Fact]
    public void StatisticsSummariseTheClosedEntriesOfAComponentsTask()
    {
        var behaviour = Scenes.Place(new SceneObject("Counter")).Add(new CountingBehaviour());
        behaviour.GenerateFrameObjectGuid(_updater);
        behaviour.RepeatUpdate(_updater);
        RunFrames(3);
        _updater.aStatistics.UpdateHistroy();
        // Ends the component's updates, so the frame below adds nothing to its 150 ms.
        behaviour.ResetFrameObjectGuid(_updater);
        RunFrames(1);
        _updater.aStatistics.UpdateHistroy();

        _updater.aStatistics.LogHistory();

        Assert.Equal(150, behaviour.Milliseconds);
        // The two closed entries hold 3 and 0 updates, which gives an average of 1.5 and a range
        // of 0-3.
        Assert.Contains("RepeatTaskUpdateCount:1.5[0-3]", _host.Lines[2].Text);
    }

    [Fact]
    public void AChainSkipsDisabledControllersAndOnlyASoleWalkRecyclesTheirEntries()
    {
        var chain = new GuidObjectChain<ControllerObject>();
        ControllerObject[] controllers = [.. "abc".Select(name => Scenes.Place(new SceneObject($"{name}")).Add(new ControllerObject()))];
        _host.Step();
        var entries = Array.ConvertAll(controllers, chain.AddLast);
        controllers[1].Enabled = false;
        // Enabling the controller again does not revive its entry; it is skipped until it is added
        // anew.
        controllers[1].Enabled = true;

        using (var other = chain.CreateEnumerator())
        {
            // This walk runs while another enumerator is open, which must still be able to go back
            // from c to a afterwards.
            chain.Enumerate(controller => _log.Add(controller.Object.Name));
            Assert.Equal([controllers[2], controllers[0], null], [other.GetLast(), other.GetPrevious(), other.GetPrevious()]);
        }
        // The same instance comes back, so the dead entry has been recycled by now.
        Assert.Same(entries[1], chain.AddFirst(controllers[1]));
        chain.Enumerate(controller =>
        {
            _log.Add(controller.Object.Name);
            // Clearing from within the callback ends the walk after b, although a and c were still
            // to come.
            chain.Clear();
        });

        Assert.Equal(["a", "c", "b"], _log);
        Assert.False(chain.CheckValidItem());

        chain.AddLast(controllers[0]);
        chain.AddLast(controllers[2]).Empty();
        Assert.Equal(1, chain.CountValidItem());
        chain.Clear();
        Assert.Null(chain.CreateEnumerator().GetFirst());
    }

    private void RunFrames(int count)
    {
        for (int i = 0; i < count; i++)
        {
            _updater.UpdateFrame();
            // Marks the end of a frame, so the log shows which calls fell into which one.
            _log.Add("|");
        }
    }
}
