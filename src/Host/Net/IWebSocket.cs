namespace Climbrace.Host;

public enum WebSocketReadyState { New, Connecting, Open, Closed }

/// <summary>A WebSocket for text frames. No member blocks; events are raised on any thread, in order.</summary>
public interface IWebSocket
{
    event Action? Opened;
    event Action<string>? Received;

    /// <summary>Raised with the error's message, before <see cref="Closed"/>.</summary>
    event Action<string>? Failed;

    /// <summary>Raised once, also when the connection could not be made.</summary>
    event Action? Closed;

    WebSocketReadyState State { get; }

    void Connect();

    void Send(string frame);

    /// <summary>Closes an open connection after the frames sent so far.</summary>
    void Close();

    /// <summary>Abandons the connection at once.</summary>
    void Abort();
}
