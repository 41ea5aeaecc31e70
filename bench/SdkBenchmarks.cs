/*
 * Times how the SDK bridge joins a split answer, and throws unless the whole answer reached its
 * callback.
 */
using Climbrace.Game.Sdk;
using Climbrace.Host;

namespace Climbrace.Bench;

internal static class SdkBenchmarks
{
    /// <summary>Time to receive and join an answer of 1 MB that arrives in 2,000 shuffled parts.</summary>
    public static double SplitAnswerMilliseconds()
    {
        const int partCount = 2000;
        const int chunkLength = 500;
        using var host = TestHost.Start();
        var bridge = LXPlugController.Instance;
        int received = 0;
        string key = LXPlugController.registerCallback(new(param => received = param.Length, Fail: null));
        string[] parts = [.. Enumerable.Range(1, partCount).Select(i => $"{key}|onRequest|{i}|{partCount}|{new string('x', chunkLength)}")];
        // The fixed seed gives the same shuffled order in each run.
        new Random(1).Shuffle(parts);

        double milliseconds = Measure.Milliseconds(() => Array.ForEach(parts, bridge.OnEvent2));

        // All 2,000 parts of 500 characters must arrive, 1,000,000 in total, and both static maps
        // must be empty, so leftover parts or handlers also fail the benchmark.
        return received == partCount * chunkLength && LXPlugController.splitMsgsMap.Count + LXPlugController.handlerMap.Count == 0
            ? milliseconds
            : throw new InvalidOperationException("the answer did not arrive whole");
    }
}
