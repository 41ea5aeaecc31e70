/*
 * Carries packets between the main thread and one worker by way of two queues and a shared state.
 * TryConnectSocket starts the worker, which creates the socket, resolves the host and passes
 * through WaitConnect to Connected. The server's first 12 bytes set the two sequence values, and
 * only then are packets split or sent. A lost connection stays Disconnected until the caller ends
 * it with TryDestorySocket, which joins the worker, and connects anew. Update has to be called
 * regularly, because received packets wait in their queue until then.
 */
using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Net.Sockets;
using Climbrace.Game.App;

namespace Climbrace.Game.Match;

/// <summary>
/// One TCP connection to the stage server. A worker thread connects, splits received bytes into packets and sends the
/// queued ones; handlers run on the main thread, in <see cref="Update"/>. No two locks are ever held together.
/// </summary>
public sealed class BlockingSocket : IStageSocket
{
    private const int cPollIntervalMs = 10;
    private const int cRetryDelayMs = 1000;
    private const int cSendTimeoutMs = 1000;
    private const int cKeyHeaderSize = 12;
    /// <summary>
    /// A payload is 4 reserved bytes and a 2-byte id at least, so a length of 6 is a packet without
    /// content.
    /// </summary>
    private const int cMinPayload = 6; // reserved word and packet id
    private const int cMaxQueuedPackets = 4096; // far more than arrive while a scene loads
    private const int cMaxBackgroundSeconds = 100;

    public bool aIsConnected => CheckSocketThreadState(SocketThreadState.Connected);

    // Used by the worker thread only.
    private Socket? mSocket;
    /// <summary>
    /// False until the 12-byte header has arrived. Until then nothing is sent, and received bytes
    /// are taken as part of that header.
    /// </summary>
    private bool mIsRecvedSeqInfo;
    /// <summary>
    /// Each sequence value advances by one CrtRand step per packet in its direction. A skipped or
    /// doubled step would give every later packet the wrong value.
    /// </summary>
    private uint mSeqSend;
    private uint mSeqRecv;
    private readonly RecvBuffer mRecvBuffer = new(Preparer.RECVDATA_MAXSIZE);
    private readonly byte[] mBuffer = new byte[65536];
    private readonly List<byte[]> mChunks = [];
    /// <summary>
    /// In Environment.TickCount64 milliseconds. It starts at 0, so the first attempt does not wait.
    /// </summary>
    private long mNextConnectTime;

    private readonly Queue<InPacket> mRecvPacket = [];
    private readonly Queue<OutPacket> mSendPacket = [];
    private readonly Lock mSendLock = new();
    private readonly Lock mReceiveLock = new();
    private readonly Lock mStateLock = new();
    private SocketThreadState mSocketThreadState;

    // Written by the main thread only; the address does not change while a worker runs.
    private readonly Dictionary<ushort, OnPacket> mPacketHandlers = [];
    private EINTERCLIENT mWaitVozerProtocol = EINTERCLIENT.NUM_IC;
    private string mTargetServerIP = "";
    private int mTargetServerPort;
    private Thread? mSocketThread;

    public bool CheckSocketThreadState(SocketThreadState pState)
    {
        lock (mStateLock)
            return mSocketThreadState == pState;
    }

    public void SetAddressInfo(string pIP, int pPort)
    {
        mTargetServerIP = pIP;
        mTargetServerPort = pPort;
    }

    /// <summary>
    /// One handler per id: a second registration replaces the first.
    /// </summary>
    public void AddPacketHandler(EINTERCLIENT pID, OnPacket pHandler) => mPacketHandlers[(ushort)pID] = pHandler;

    /// <summary>
    /// True means queued, not sent. Packets may be queued before the connection stands, but those
    /// still waiting when a socket is destroyed are discarded.
    /// </summary>
    public bool SendPacket(OutPacket pPacket, EINTERCLIENT pAwaited)
    {
        if (pAwaited != EINTERCLIENT.NUM_IC)
            mWaitVozerProtocol = pAwaited;
        lock (mSendLock)
            mSendPacket.Enqueue(pPacket);
        return true;
    }

    public void TryConnectSocket()
    {
        if (mSocketThread is not null)
        {
            Logger.LogError("BlockingSocket, Thread Still Running");
            TryDestorySocket(); // two workers must not share one socket
        }

        // The state is set before the thread starts, or its first pass could find no work to do.
        lock (mStateLock)
            mSocketThreadState = SocketThreadState.TryConnect;
        mSocketThread = new(UpdateThread) { Name = nameof(BlockingSocket), IsBackground = true };
        mSocketThread.Start();
    }

    public void TryDestorySocket()
    {
        if (mSocketThread is not null)
        {
            lock (mStateLock)
                mSocketThreadState = SocketThreadState.TryDestroy;
            // The worker closes the socket itself when it sees TryDestroy. Only after it has ended
            // may this thread touch mSocket and the receive buffer, which have no lock.
            mSocketThread.Join();
            mSocketThread = null;
        }
        DestorySocket(); // one that CallWithTimeout opened has no worker to close it
        lock (mStateLock)
            mSocketThreadState = SocketThreadState.None;
    }

    public void Update() => HandlePacket();

    /// <summary>
    /// Checks that a server is reachable: connects without the worker thread and blocks for at most the timeout.
    /// The connection stays open until <see cref="TryDestorySocket"/>.
    /// </summary>
    public bool CallWithTimeout(string pIP, int pPort, int pTimeoutMs)
    {
        if (mSocketThread is not null || !CreateSocket())
            return false;
        // The local copy keeps the attempt on this socket even if mSocket is cleared after a
        // timeout. Closing the socket then makes a pending Connect throw, which is caught and
        // logged below.
        var socket = mSocket!;
        IAsyncResult attempt = Task.Run(() =>
        {
            try
            {
                socket.Connect(pIP, pPort);
            }
            catch (Exception ex) when (ex is SocketException or InvalidOperationException or ArgumentException)
            {
                Logger.Log($"## VozerSocket :  {ex.Message}");
            }
        });
        // The wait also succeeds when the attempt has failed, hence the second test. The thread
        // state is not changed, so aIsConnected stays false.
        return attempt.AsyncWaitHandle.WaitOne(pTimeoutMs) && socket.Connected;
    }

    /// <summary>Marks the connection as lost, unless the main thread is already waiting for it to close.</summary>
    public void ConnectionReset(SocketError pError)
    {
        lock (mStateLock)
        {
            // Both the main thread and the worker can get here. Leaving other states alone keeps a
            // TryDestroy intact, without which the worker would not end and Join would wait on.
            if (mSocketThreadState != SocketThreadState.Connected)
                return;
            mSocketThreadState = SocketThreadState.Disconnected;
        }
        Logger.Log($"## VozerSocket : BlockingSocket, ConnectionReset, [{pError}]");
    }

    private void HandlePacket()
    {
        // Empties the queue in one call. The lock is held only for each dequeue, so the worker can
        // add packets while a handler runs.
        while (_TryTakePacket(out var packet))
        {
            // The worker has already read the reserved word, so the id comes next and the handler
            // starts right after it.
            ushort id = packet.Decode2();
            if (id >= (ushort)EINTERCLIENT.NUM_IC)
            {
                Logger.LogWarning($"## VozerSocket : BlockingSocket, unknown packet id {id} is skipped");
                continue;
            }
            if (id == (ushort)mWaitVozerProtocol)
                mWaitVozerProtocol = EINTERCLIENT.NUM_IC;
            // A packet without a handler, or whose handler belongs to a destroyed component, is
            // dropped.
            if (!mPacketHandlers.TryGetValue(id, out var handler) || handler.Target is Component { IsDestroyed: true })
                continue;

            try
            {
                handler(packet);
            }
            catch (Exception ex) when (ex is EndOfStreamException or InvalidDataException)
            {
                // Reading past the end or invalid data counts as a malformed packet; other
                // exceptions of a handler leave Update.
                _DropConnection($"packet {id} is malformed: {ex.Message}");
                return;
            }
        }
    }

    private bool _TryTakePacket([NotNullWhen(true)] out InPacket? pPacket)
    {
        lock (mReceiveLock)
            return mRecvPacket.TryDequeue(out pPacket);
    }

    /// <summary>Nothing after malformed data can be trusted, so the manager has to reconnect.</summary>
    private void _DropConnection(string pReason)
    {
        Logger.LogError($"## VozerSocket : BlockingSocket, {pReason}");
        ConnectionReset(SocketError.ProtocolType);
    }

    private void UpdateThread()
    {
        while (_UpdateConnection())
            Thread.Sleep(cPollIntervalMs);
    }

    /// <summary>Returns false when the thread has to end.</summary>
    private bool _UpdateConnection()
    {
        // The pass works on a copy, so the lock is not held during network calls. The state may
        // change meanwhile, which is why later writes compare it first.
        SocketThreadState state;
        lock (mStateLock)
            state = mSocketThreadState;

        switch (state)
        {
            case SocketThreadState.TryConnect when Environment.TickCount64 >= mNextConnectTime:
                // ConnectAsync may finish before this line goes on. _ChangeState then finds
                // Connected or Disconnected instead of TryConnect and leaves it.
                if (CreateSocket() && Connect(mTargetServerIP, mTargetServerPort))
                    _ChangeState(SocketThreadState.TryConnect, SocketThreadState.WaitConnect);
                else
                    mNextConnectTime = Environment.TickCount64 + cRetryDelayMs;
                break;

            case SocketThreadState.Connected:
                // Receiving comes first, so a header that arrives in this pass already lets the
                // queued packets out.
                _ReceivePacket();
                _SendPacket();
                break;

            // If the shutdown fails, the thread runs once more; mSocket is null by then, so the
            // next call returns true.
            case SocketThreadState.TryDestroy when DestorySocket():
                _ChangeState(SocketThreadState.TryDestroy, SocketThreadState.None);
                return false;
        }

        if (GameManager.main?.IsAppInBackground(cMaxBackgroundSeconds) != true)
            return true;
        // The worker ends by itself here, but mSocketThread stays set until TryDestorySocket joins
        // it.
        DestorySocket();
        lock (mStateLock)
            mSocketThreadState = SocketThreadState.Disconnected;
        return false;
    }

    private void _ChangeState(SocketThreadState pFrom, SocketThreadState pTo)
    {
        lock (mStateLock)
            if (mSocketThreadState == pFrom)
                mSocketThreadState = pTo;
    }

    private bool CreateSocket()
    {
        // A socket is still here when the previous attempt failed before connecting, for instance
        // in the host lookup; it is used again.
        if (mSocket is not null)
        {
            Logger.LogError("## VozerSocket : BlockingSocket, CreateSocket, mSocket is not NULL");
            return true;
        }

        _ResetKeys();
        try
        {
            // NoDelay: events are small and urgent. SendTimeout: the main thread may be waiting for the worker, so a
            // server that stops reading must not block it.
            mSocket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp)
            {
                Blocking = true,
                NoDelay = true,
                SendTimeout = cSendTimeoutMs,
            };
            return true;
        }
        catch (SocketException ex)
        {
            Logger.Log($"## VozerSocket : BlockingSocket, CreateSocket catch = {ex}");
            return false;
        }
    }

    private bool Connect(string pIP, int pPort)
    {
        try
        {
            if (_ResolveAddress(pIP) is not { } address)
                return false;
            // The token names the socket of this attempt, by which _OnConnected recognizes a late
            // result.
            var args = new SocketAsyncEventArgs { RemoteEndPoint = new IPEndPoint(address, pPort), UserToken = mSocket };
            args.Completed += _OnConnected;
            // ConnectAsync returns false when it has finished at once, and Completed is not raised
            // then.
            if (!mSocket!.ConnectAsync(args))
                _OnConnected(mSocket, args);
            return true;
        }
        catch (SocketException ex)
        {
            Logger.LogError($"## VozerSocket : BlockingSocket, TryConnect, {ex.Message}[{ex.SocketErrorCode}]");
            return false;
        }
        catch (ArgumentException ex) // empty host name or invalid port
        {
            Logger.LogError($"## VozerSocket : BlockingSocket, TryConnect, {ex.Message}");
            return false;
        }
    }

    /// <summary>
    /// The host's last IPv4 address, or null if the attempt was cancelled meanwhile: a lookup can take many seconds.
    /// </summary>
    private IPAddress? _ResolveAddress(string pName)
    {
        // Waiting in steps of 10 ms lets TryDestorySocket cancel a slow lookup instead of being
        // held in Join. A failed lookup throws a SocketException, on which Connect returns false
        // and the worker retries after a second.
        var lookup = Dns.GetHostAddressesAsync(pName, AddressFamily.InterNetwork);
        while (!((IAsyncResult)lookup).AsyncWaitHandle.WaitOne(cPollIntervalMs))
            if (!CheckSocketThreadState(SocketThreadState.TryConnect))
                return null;
        // For the machine's own name, the lookup also returns IPv6 addresses.
        return lookup.GetAwaiter().GetResult().LastOrDefault(each => each.AddressFamily == AddressFamily.InterNetwork)
            ?? throw new SocketException((int)SocketError.HostNotFound);
    }

    /// <summary>Runs on a thread-pool thread. The late result of an earlier attempt is ignored.</summary>
    private void _OnConnected(object? pSender, SocketAsyncEventArgs pResult)
    {
        using (pResult)
        {
            bool isConnected = pResult.SocketError == SocketError.Success && pResult.ConnectSocket is { Connected: true };
            if (isConnected)
                Logger.Log("## VozerSocket : BlockingSocket, _OnConnected");
            lock (mStateLock)
            {
                // TryConnect counts as pending too, since the result can come before the worker
                // has moved on to WaitConnect.
                bool isPending = mSocketThreadState is SocketThreadState.TryConnect or SocketThreadState.WaitConnect;
                if (pResult.UserToken == mSocket && isPending)
                    mSocketThreadState = isConnected ? SocketThreadState.Connected : SocketThreadState.Disconnected;
            }
        }
    }

    private void _ReceivePacket()
    {
        if (mSocket is not { Connected: true })
            return;

        try
        {
            // The socket is blocking, so a Receive without data would stall sending as well. Poll
            // also reports a connection closed by the server, for which Receive returns 0.
            if (!mSocket.Poll(0, SelectMode.SelectRead))
                return;
            // Complete frames are removed immediately, so the buffer is never full.
            int free = Preparer.RECVDATA_MAXSIZE - mRecvBuffer.BytesAvalable;
            int count = mSocket.Receive(mBuffer, Math.Min(free, mBuffer.Length), SocketFlags.None);
            if (count == 0)
                ConnectionReset(SocketError.Disconnecting);
            else
                OnReceive(mBuffer, count);
        }
        catch (SocketException ex)
        {
            ConnectionReset(ex.SocketErrorCode);
        }
    }

    internal void OnReceive(byte[] pBytes, int pCount)
    {
        mRecvBuffer.Add(pBytes, pCount);
        if (mIsRecvedSeqInfo)
        {
            ProcessPacket();
            return;
        }

        // TCP may deliver the header in pieces: after 5 bytes this returns, and 7 more complete
        // it.
        if (mRecvBuffer.BytesAvalable < cKeyHeaderSize)
            return;
        byte[] header = new byte[cKeyHeaderSize];
        mRecvBuffer.ReadBytes(header, cKeyHeaderSize);
        // Bytes 4 to 7 hold the value for sending and bytes 8 to 11 the one for receiving, both
        // little-endian.
        mSeqSend = BinaryPrimitives.ReadUInt32LittleEndian(header.AsSpan(4));
        mSeqRecv = BinaryPrimitives.ReadUInt32LittleEndian(header.AsSpan(8));
        mIsRecvedSeqInfo = true;
    }

    /// <summary>Splits the received bytes into packets.</summary>
    private void ProcessPacket()
    {
        while (mRecvBuffer.BytesAvalable >= Preparer.HEADERSIZE)
        {
            // The length follows two other bytes and counts what comes after the frame header. It
            // is only looked at, because the frame stays in the buffer until it is complete.
            int length = BinaryPrimitives.ReadInt32LittleEndian(mRecvBuffer.GetBuffer().AsSpan(mRecvBuffer.Position + 2));
            // The upper limit is the largest frame that fits the buffer; a longer one could never
            // be completed.
            if (length is < cMinPayload or > Preparer.RECVDATA_MAXSIZE - Preparer.HEADERSIZE)
            {
                _DropConnection($"invalid frame length {length}");
                return;
            }
            if (mRecvBuffer.BytesAvalable < Preparer.HEADERSIZE + length)
                return;

            byte[] frame = new byte[Preparer.HEADERSIZE + length];
            mRecvBuffer.ReadBytes(frame, frame.Length);
            var packet = new InPacket(frame);
            // Unpacks with the current value before stepping it, in order of arrival.
            packet.unPack(mSeqRecv);
            EncDec.CrtRand(ref mSeqRecv);
            packet.Decode4(); // reserved

            int queued;
            lock (mReceiveLock)
            {
                mRecvPacket.Enqueue(packet);
                queued = mRecvPacket.Count;
            }
            // The 4097th waiting packet ends the connection, which bounds the memory used while
            // the main thread does not call Update.
            if (queued > cMaxQueuedPackets)
            {
                _DropConnection("too many unhandled packets");
                return;
            }
        }
    }

    /// <summary>Sends the queued packets. A packet is dequeued only after it was sent completely.</summary>
    private void _SendPacket()
    {
        while (mIsRecvedSeqInfo && mSocket is { Connected: true })
        {
            OutPacket? packet;
            // Only a look at the head, so the lock is free during Send, which can block for up to
            // a second.
            lock (mSendLock)
                if (!mSendPacket.TryPeek(out packet))
                    return;

            mChunks.Clear();
            packet.Pack(mChunks, (ushort)EPACKET_VERSION.PACKET_VER, mSeqSend);
            EncDec.CrtRand(ref mSeqSend);
            foreach (byte[] chunk in mChunks)
                if (!Send(chunk))
                    return;

            // The head is still the packet just sent: SendPacket only appends, and the queue is
            // cleared only by this thread or after it has ended.
            lock (mSendLock)
                mSendPacket.Dequeue();
        }
    }

    private bool Send(byte[] pChunk)
    {
        try
        {
            return mSocket!.Send(pChunk) == pChunk.Length;
        }
        catch (SocketException ex)
        {
            // A send timeout arrives here as well, so a server that stops reading loses the
            // connection.
            ConnectionReset(ex.SocketErrorCode);
            return false;
        }
    }

    /// <summary>
    /// Without a socket it returns true and clears nothing, so it can be called repeatedly and
    /// packets queued before a connection survive. With one, sequence values, partial frames and
    /// both queues go, as they belong to that connection.
    /// </summary>
    private bool DestorySocket()
    {
        if (mSocket is not { } socket)
            return true;

        mSocket = null;
        _ResetKeys();
        mRecvBuffer.Clear();
        lock (mReceiveLock)
            mRecvPacket.Clear();
        lock (mSendLock)
            mSendPacket.Clear();

        try
        {
            // Shutdown throws on a socket that is not connected. The finally block closes the
            // socket in either case.
            if (socket.Connected)
                socket.Shutdown(SocketShutdown.Both);
            return true;
        }
        catch (SocketException ex)
        {
            Logger.Log($"## VozerSocket : BlockingSocket, DestorySocket catch {ex}");
            return false;
        }
        finally
        {
            socket.Close();
        }
    }

    /// <summary>
    /// Makes the next bytes received count as a new header, and holds sending back until it is
    /// complete.
    /// </summary>
    private void _ResetKeys()
    {
        mIsRecvedSeqInfo = false;
        mSeqSend = 0;
        mSeqRecv = 0;
    }
}
