/*
 * Hands the action to the given task factory at each timer tick and waits for it, so runs never
 * overlap; a failed run is logged and the loop goes on.
 */
namespace Climbrace.Backend.Transport;

/// <summary>Runs an action 20 times a second, until it is disposed. This waits for a running action.</summary>
public sealed class Ticker : IAsyncDisposable
{
    private readonly PeriodicTimer _timer = new(TimeSpan.FromMilliseconds(50));
    private readonly Task _running;

    public Ticker(Action tick, TaskFactory scheduler, ILogger log) => _running = Run(tick, scheduler, log);

    public async ValueTask DisposeAsync()
    {
        // Makes the pending wait return false, which ends the loop. Awaiting _running first would
        // never finish.
        _timer.Dispose();
        await _running;
    }

    private async Task Run(Action tick, TaskFactory scheduler, ILogger log)
    {
        while (await _timer.WaitForNextTickAsync().ConfigureAwait(false))
        {
            try
            {
                await scheduler.StartNew(tick);
            }
            catch (Exception ex)
            {
                log.LogError(ex, "A tick failed");
            }
        }
    }
}
