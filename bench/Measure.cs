using System.Diagnostics;

namespace Climbrace.Bench;

/// <summary>What something costs, and which of many costs counts.</summary>
internal static class Measure
{
    public static double Milliseconds(Action action)
    {
        long start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Managed ones that this thread allocates.</summary>
    public static double Bytes(Action action)
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    extension(IEnumerable<double> costs)
    {
        public double Median() => costs.At(.5);

        /// <summary>Of a hundred, five are higher.</summary>
        public double Percentile95() => costs.At(.95);

        private double At(double part)
        {
            double[] sorted = [.. costs.Order()];
            return sorted[(int)(sorted.Length * part)];
        }
    }
}
