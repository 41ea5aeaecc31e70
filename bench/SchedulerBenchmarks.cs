/*
 * Measures the time and allocation of a FrameUpdater that drives many counters. Prepare registers
 * them, runs all frames once unmeasured and returns the same run for Measure, which keeps setup
 * and first-run costs out.
 */
using Climbrace.Toolkit;

namespace Climbrace.Bench;

/// <summary>5,000 repeating tasks over 600 frames.</summary>
internal static class SchedulerBenchmarks
{
    private sealed class Counter : FrameObject
    {
        public int Milliseconds { get; private set; }

        protected override void OnFrameUpdate(FrameTask pTask, int pFrameDelta) => Milliseconds += pFrameDelta;
    }

    public static double Milliseconds() => Measure.Milliseconds(Prepare());

    public static double Bytes() => Measure.Bytes(Prepare());

    private static Action Prepare()
    {
        var updater = new FrameUpdater(pFrameDelta: 16, pFrameSliceCount: 4, pTaskFrameRange: 1000);
        for (int i = 0; i < 5000; i++)
        {
            var counter = new Counter();
            counter.OnCreateObject(updater);
            counter.RepeatUpdate();
        }
        RunFrames();
        // The returned delegate keeps the updater alive and continues from where the first run
        // left it.
        return RunFrames;

        void RunFrames()
        {
            for (int frame = 0; frame < 600; frame++)
                updater.UpdateFrame();
        }
    }
}
