using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;

namespace Climbrace.Backend.Transport;

/// <summary>
/// Counts the local clients that use this backend. Each keeps one request open, which the system closes however the
/// client ends. Thread-safe.
/// </summary>
public sealed class Leases
{
    private static readonly TimeSpan FirstLeaseTimeout = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan IdleTimeout = TimeSpan.FromSeconds(2);
    private static readonly TimeSpan PollInterval = TimeSpan.FromMilliseconds(100);

    private readonly Lock _lock = new();
    private long _lastUse = Stopwatch.GetTimestamp();
    private TimeSpan _timeout = FirstLeaseTimeout;
    private int _count;
    private bool _isClosed;

    /// <summary>Contains a secret, so that a stale address file cannot lead to another backend on the same port.</summary>
    public string Path { get; } = $"/attach/{Secret.Create()}";

    /// <summary>Answers with the headers alone and returns when the client has gone or the server stops.</summary>
    public async Task Hold(HttpContext context, CancellationToken stopping)
    {
        if (!IsAuthorised(context) || !TryTake())
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }

        try
        {
            using var end = CancellationTokenSource.CreateLinkedTokenSource(context.RequestAborted, stopping);
            await context.Response.Body.FlushAsync(CancellationToken.None);
            await Task.Delay(Timeout.Infinite, end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
        finally
        {
            lock (_lock)
            {
                _count--;
                _lastUse = Stopwatch.GetTimestamp();
            }
        }
    }

    /// <summary>
    /// Completes once there has been neither a lease nor work for a while. Further leases are then refused.
    /// </summary>
    public async Task WaitUntilIdle(Func<Task<bool>> hasWork)
    {
        while (!TryClose(await hasWork()))
            await Task.Delay(PollInterval);
    }

    private bool IsAuthorised(HttpContext context) =>
        HttpServer.IsLocalProgram(context)
        && CryptographicOperations.FixedTimeEquals(
            Encoding.UTF8.GetBytes($"{context.Request.Path}"), Encoding.UTF8.GetBytes(Path));

    private bool TryTake()
    {
        lock (_lock)
        {
            if (_isClosed)
                return false;
            _count++;
            _timeout = IdleTimeout;
            return true;
        }
    }

    private bool TryClose(bool hasWork)
    {
        lock (_lock)
        {
            if (hasWork || _count > 0)
                _lastUse = Stopwatch.GetTimestamp();
            return _isClosed = Stopwatch.GetElapsedTime(_lastUse) > _timeout;
        }
    }
}
