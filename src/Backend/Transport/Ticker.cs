namespace Climbrace.Backend.Transport;

/// <summary>Runs an action on the core's owner 20 times a second, until it is disposed.</summary>
public sealed class Ticker : IAsyncDisposable
{
    private readonly PeriodicTimer _timer = new(TimeSpan.FromMilliseconds(50));
    private readonly Task _running;

    public Ticker(Action tick, TaskFactory owner, ILogger log) => _running = Run(tick, owner, log);

    public async ValueTask DisposeAsync()
    {
        _timer.Dispose();
        await _running;
    }

    private async Task Run(Action tick, TaskFactory owner, ILogger log)
    {
        while (await _timer.WaitForNextTickAsync().ConfigureAwait(false))
        {
            try
            {
                await owner.StartNew(tick);
            }
            catch (Exception ex)
            {
                log.LogError(ex, "A tick failed");
            }
        }
    }
}
