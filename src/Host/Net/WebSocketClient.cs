/*
 * Carries text frames over one WebSocket connection. Connect starts Run on the thread pool, which
 * opens the socket, starts SendAll beside it and stays in ReceiveAll until the connection ends.
 * Send only queues, so frames given earlier wait until SendAll reads them. The loops share the
 * _abort token: a failed send cancels it to end ReceiveAll, and Run cancels it last to end
 * SendAll. Neither the token nor a completed queue can be reset, so an instance serves one
 * connection.
 */
using System.Buffers;
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Climbrace.Host;

/// <summary>A real WebSocket connection. Its events are raised on the thread pool.</summary>
public sealed class WebSocketClient(string url) : IWebSocket
{
    private const int ChunkSize = 4096;
    private const int MaxFrameSize = 1024 * 1024;

    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(1);

    // A dead network reports no error, so the connection ends if a ping stays unanswered.
    private static readonly TimeSpan PingInterval = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan PingTimeout = TimeSpan.FromSeconds(15);

    private readonly Channel<string> _unsent = System.Threading.Channels.Channel.CreateUnbounded<string>();
    private readonly CancellationTokenSource _abort = new();
    private volatile WebSocketReadyState _state;
    /// <summary>
    /// Set before the token is cancelled, so that Run doesn't report an end the caller asked for as
    /// a failure.
    /// </summary>
    private volatile bool _isClosing;

    public event Action? Opened;
    public event Action<string>? Received;
    public event Action<string>? Failed;
    public event Action? Closed;

    public WebSocketReadyState State => _state;

    public void Connect()
    {
        _state = WebSocketReadyState.Connecting;
        Task.Run(Run);
    }

    public void Send(string frame) => _unsent.Writer.TryWrite(frame);

    public void Close()
    {
        _isClosing = true;
        // SendAll still drains the queue and then sends the close frame; later calls to Send are
        // dropped. The timer below ends the wait if the server doesn't close its side within a
        // second.
        _unsent.Writer.TryComplete();
        _abort.CancelAfter(CloseTimeout);
    }

    public void Abort()
    {
        _isClosing = true;
        _abort.Cancel();
    }

    private async Task Run()
    {
        try
        {
            // Not Http.Handler: after a change of network, its idle connections are dead.
            using var http = new HttpMessageInvoker(
                new SocketsHttpHandler { UseProxy = false, ConnectCallback = Http.ConnectByIPv4 });
            using var socket = new ClientWebSocket();
            socket.Options.KeepAliveInterval = PingInterval;
            socket.Options.KeepAliveTimeout = PingTimeout;
            await socket.ConnectAsync(new Uri(url), http, _abort.Token).WaitAsync(ConnectTimeout);
            _state = WebSocketReadyState.Open;
            Opened?.Invoke();
            // Not awaited, because sending and receiving must run at the same time.
            _ = SendAll(socket);
            await ReceiveAll(socket);
        }
        catch (Exception ex) when (ex is WebSocketException or OperationCanceledException or TimeoutException
            or InvalidDataException or UriFormatException or ArgumentException)
        {
            if (!_isClosing)
                Failed?.Invoke(ex.Message);
        }
        finally
        {
            // Set before the event, so that its handlers already see the closed state.
            _state = WebSocketReadyState.Closed;
            await _abort.CancelAsync();
            Closed?.Invoke();
        }
    }

    private async Task SendAll(ClientWebSocket socket)
    {
        try
        {
            await foreach (string frame in _unsent.Reader.ReadAllAsync(_abort.Token))
                await socket.SendAsync(Encoding.UTF8.GetBytes(frame), WebSocketMessageType.Text, true, _abort.Token);
            // Reached once the queue is completed and empty. Only the output closes, so ReceiveAll
            // still delivers frames until the server's own close.
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, _abort.Token);
        }
        catch (Exception ex) when (ex is WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            await _abort.CancelAsync(); // the receiving side reports the end
        }
    }

    private async Task ReceiveAll(ClientWebSocket socket)
    {
        var frame = new ArrayBufferWriter<byte>(ChunkSize);
        while (await socket.ReceiveAsync(frame.GetMemory(ChunkSize), _abort.Token) is
            { MessageType: not WebSocketMessageType.Close } chunk)
        {
            frame.Advance(chunk.Count);
            // Checked at each chunk, so an oversized message ends the connection before it has
            // arrived whole. Exactly 1,048,576 bytes still pass.
            if (frame.WrittenCount > MaxFrameSize)
                throw new InvalidDataException("the frame is too large");
            if (!chunk.EndOfMessage)
                continue;
            // Decoded only when complete, since a chunk may end inside a UTF-8 character. Binary
            // messages are dropped.
            if (chunk.MessageType == WebSocketMessageType.Text)
                Received?.Invoke(Encoding.UTF8.GetString(frame.WrittenSpan));
            frame.ResetWrittenCount();
        }
    }
}
