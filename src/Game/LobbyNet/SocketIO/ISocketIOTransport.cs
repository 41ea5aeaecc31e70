namespace Climbrace.Game.LobbyNet;

/// <summary>The socket and the worker of a Socket.IO connection. Tests replace both, to run on one thread.</summary>
public interface ISocketIOTransport
{
    IWebSocket CreateSocket(string pUrl);

    /// <summary>Calls the step repeatedly until it returns false.</summary>
    /// <returns>An action that blocks until then.</returns>
    Action StartWorker(Func<bool> pStep);
}

/// <summary>A real WebSocket with a worker thread.</summary>
public sealed class SocketIOTransport : ISocketIOTransport
{
    private const int cStepIntervalMs = 10;

    public IWebSocket CreateSocket(string pUrl) => new WebSocketClient(pUrl);

    public Action StartWorker(Func<bool> pStep)
    {
        var thread = new Thread(() =>
        {
            while (pStep())
                Thread.Sleep(cStepIntervalMs);
        })
        {
            Name = nameof(SocketIOComponent),
            IsBackground = true,
        };
        thread.Start();
        return thread.Join;
    }
}
