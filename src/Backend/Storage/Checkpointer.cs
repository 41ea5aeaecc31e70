namespace Climbrace.Backend.Storage;

/// <summary>Calls <see cref="Store.Checkpoint"/> on a thread of its own, until it is disposed.</summary>
public sealed class Checkpointer : IDisposable
{
    private static readonly TimeSpan Interval = TimeSpan.FromMilliseconds(50);
    private static readonly TimeSpan IdleInterval = TimeSpan.FromSeconds(1);

    private readonly ManualResetEvent _stop = new(initialState: false);
    private readonly Thread _thread;

    /// <param name="store">Belongs to the thread until the disposal.</param>
    public Checkpointer(Store store, ILogger log)
    {
        _thread = new(() => Run(store, log));
        _thread.Start();
    }

    public void Dispose()
    {
        _stop.Set();
        _thread.Join();
        _stop.Dispose();
    }

    private void Run(Store store, ILogger log)
    {
        bool isInUse = true;
        while (!_stop.WaitOne(isInUse ? Interval : IdleInterval))
        {
            try
            {
                isInUse = store.Checkpoint();
            }
            catch (Exception ex)
            {
                log.LogError(ex, "A checkpoint failed");
            }
        }
    }
}
