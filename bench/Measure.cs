using System.Diagnostics;

namespace Climbrace.Bench;

/// <summary>Measures time and allocations, and computes statistics over samples.</summary>
internal static class Measure
{
    public static double Milliseconds(Action action)
    {
        long start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Managed bytes that the action allocates on the calling thread.</summary>
    public static double Bytes(Action action)
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    extension(IEnumerable<double> samples)
    {
        public double Median() => samples.Percentile(.5);

        public double Percentile95() => samples.Percentile(.95);

        public double Percentile(double fraction)
        {
            double[] sorted = [.. samples.Order()];
            return sorted[(int)(sorted.Length * fraction)];
        }
    }
}
