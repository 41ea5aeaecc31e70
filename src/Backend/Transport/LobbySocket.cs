/*
 * Carries one client's text frames between its WebSocket and the lobby, with a receiving and a
 * sending loop that run at the same time. Run starts both; lobby calls go through the owner task
 * factory, while Send only queues a frame for the sending loop. To end the connection, Close
 * completes the queue, the sender drains it and sends a close frame, and _abort cancels whatever
 * still runs after CloseTimeout.
 */
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;
using Climbrace.Backend.Lobby;

namespace Climbrace.Backend.Transport;

/// <summary>One client's WebSocket: moves text frames between the socket and the lobby, and limits their size.</summary>
internal sealed class LobbySocket(WebSocket socket, string host, LobbyServer lobby, TaskFactory owner) : ILobbyClient
{
    // More than the replies to the longest friend list.
    private const int MaxUnsentFrames = 1024;
    private const int InitialBufferBytes = 512;

    private static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(2);

    private readonly Channel<string> _unsent = Channel.CreateBounded<string>(MaxUnsentFrames);
    private readonly CancellationTokenSource _abort = new();
    private byte[] _buffer = new byte[InitialBufferBytes];

    public string Host => host;

    public void Send(string frame)
    {
        // Returns false at once if the queue is full or already completed.
        if (!_unsent.Writer.TryWrite(frame))
            Close(); // the client has stopped reading
    }

    public void Close()
    {
        // Succeeds only once, so repeated calls do not postpone the abort.
        if (_unsent.Writer.TryComplete())
            _abort.CancelAfter(CloseTimeout);
    }

    /// <summary>Completes when the socket has closed.</summary>
    public async Task Run(CancellationToken serverStopping)
    {
        await using var stopping = serverStopping.Register(Close);
        await owner.StartNew(() => lobby.Connect(this));
        // Not awaited yet, so that it runs alongside receiving. Frames queued during Connect have
        // waited in the channel.
        var sending = IgnoreLostConnection(SendAll());
        try
        {
            await IgnoreLostConnection(ReceiveAll());
        }
        finally
        {
            await owner.StartNew(() => lobby.Disconnect(this));
            // Without this, SendAll could keep waiting for new frames and the next await might not
            // end.
            Close();
            await sending;
        }
    }

    private async Task ReceiveAll()
    {
        while (await ReceiveFrame() is { } frame)
            await owner.StartNew(() => lobby.Receive(this, frame));
    }

    /// <summary>Null if the client closes the socket, or sends a binary or an oversized frame.</summary>
    private async Task<string?> ReceiveFrame()
    {
        for (int length = 0; length < HttpServer.MaxBodyBytes;)
        {
            // A 700-byte frame can fill the first 512 bytes; the buffer then doubles to 1024 and
            // the other 188 bytes go in at offset 512. Later frames reuse the larger buffer.
            if (length == _buffer.Length)
                Array.Resize(ref _buffer, 2 * length);
            var part = await socket.ReceiveAsync(_buffer.AsMemory(length), _abort.Token);
            if (part.MessageType != WebSocketMessageType.Text)
                return null;
            length += part.Count;
            if (part.EndOfMessage)
                return Encoding.UTF8.GetString(_buffer, 0, length);
        }
        return null;
    }

    private async Task SendAll()
    {
        await foreach (string frame in _unsent.Reader.ReadAllAsync(_abort.Token))
        {
            byte[] bytes = Encoding.UTF8.GetBytes(frame);
            await socket.SendAsync(bytes, WebSocketMessageType.Text, endOfMessage: true, _abort.Token);
        }
        await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, statusDescription: null, _abort.Token);
    }

    private static async Task IgnoreLostConnection(Task task)
    {
        try
        {
            await task;
        }
        catch (Exception ex) when (ex is WebSocketException or OperationCanceledException or IOException)
        {
        }
    }
}
