namespace Climbrace.Host;

/// <summary>Keeps slow work, such as decoding or disk access, out of the frame.</summary>
public static class Worker
{
    /// <summary>
    /// Runs the work on the thread pool; yield the task from a routine. Under a stepped clock it runs at once, so that
    /// the result arrives in a predictable frame.
    /// </summary>
    public static Task<T> Run<T>(Func<T> work) => HostTime.IsManual ? Task.FromResult(work()) : Task.Run(work);
}
