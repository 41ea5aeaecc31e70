using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Net.Sockets;
using Climbrace.Game.App;

namespace Climbrace.Game.Match;

/// <summary>
/// One TCP connection to the stage server with a thread of its own. The thread connects, cuts what arrives into packets and
/// sends what is queued; handlers run on the main thread, in <see cref="Update"/>. No two of the locks are ever held together.
/// </summary>
public sealed class BlockingSocket : IStageSocket
{
    private const int cPassTime = 10;
    private const int cRetryTime = 1000;
    private const int cSendTimeout = 1000;
    private const int cKeyHeaderSize = 12;
    private const int cMinPayload = 6; // reserved word and packet id
    private const int cMaxWaitingPackets = 4096; // far more than a race brings while a scene loads
    private const int cMaxBackgroundSeconds = 100;

    public bool aIsConnected => CheckSocketThreadState(SocketThreadState.Connected);

    // These belong to the worker thread.
    private Socket? mSocket;
    private bool mIsRecvedSeqInfo;
    private uint mSeqSend, mSeqRecv;
    private readonly RecvBuffer mRecvBuffer = new(Preparer.RECVDATA_MAXSIZE);
    private readonly byte[] mBuffer = new byte[65536];
    private readonly List<byte[]> mChunks = [];
    private long mNextConnectTime;

    private readonly Queue<InPacket> mRecvPacket = [];
    private readonly Queue<OutPacket> mSendPacket = [];
    private readonly Lock mSendLock = new(), mReceiveLock = new(), mStateLock = new();
    private SocketThreadState mSocketThreadState;

    // These belong to the main thread; the address stays while a worker runs.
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

    public void SetAddressInfo(string pIP, int pPort) => (mTargetServerIP, mTargetServerPort) = (pIP, pPort);

    public void AddPacketHandler(EINTERCLIENT pID, OnPacket pHandler) => mPacketHandlers[(ushort)pID] = pHandler;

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
            TryDestorySocket(); // two workers would tear one connection apart
        }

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
            mSocketThread.Join();
            mSocketThread = null;
        }
        lock (mStateLock)
            mSocketThreadState = SocketThreadState.None;
    }

    public void Update() => HandlePacket();

    /// <summary>The connection is lost. One that is being destroyed stays so: the main thread waits for that.</summary>
    public void ConnectionReset(SocketError pError)
    {
        lock (mStateLock)
        {
            if (mSocketThreadState != SocketThreadState.Connected)
                return;
            mSocketThreadState = SocketThreadState.Disconnected;
        }
        Logger.Log($"## VozerSocket : BlockingSocket, ConnectionReset, [{pError}]");
    }

    private void HandlePacket()
    {
        while (_TryTakePacket(out var packet))
        {
            ushort id = packet.Decode2();
            if (id >= (ushort)EINTERCLIENT.NUM_IC)
            {
                _DropConnection($"there is no packet {id}");
                return;
            }
            if (id == (ushort)mWaitVozerProtocol)
                mWaitVozerProtocol = EINTERCLIENT.NUM_IC;
            if (!mPacketHandlers.TryGetValue(id, out var handler) || handler.Target is Component { IsDestroyed: true })
                continue;

            try
            {
                handler(packet);
            }
            catch (Exception fault) when (fault is EndOfStreamException or InvalidDataException)
            {
                _DropConnection($"packet {id} makes no sense, {fault.Message}");
                return;
            }
        }
    }

    private bool _TryTakePacket([NotNullWhen(true)] out InPacket? pPacket)
    {
        lock (mReceiveLock)
            return mRecvPacket.TryDequeue(out pPacket);
    }

    /// <summary>What the server sent cannot be right, so nothing that follows it can be trusted. The manager connects anew.</summary>
    private void _DropConnection(string pReason)
    {
        Logger.LogError($"## VozerSocket : BlockingSocket, {pReason}");
        ConnectionReset(SocketError.ProtocolType);
    }

    private void UpdateThread()
    {
        while (_UpdateConnection())
            Thread.Sleep(cPassTime);
    }

    /// <summary>Returns false when the thread has to end.</summary>
    private bool _UpdateConnection()
    {
        SocketThreadState state;
        lock (mStateLock)
            state = mSocketThreadState;

        switch (state)
        {
            case SocketThreadState.TryConnect when Environment.TickCount64 >= mNextConnectTime:
                if (CreateSocket() && Connect(mTargetServerIP, mTargetServerPort))
                    _ChangeState(SocketThreadState.TryConnect, SocketThreadState.WaitConnect);
                else
                    mNextConnectTime = Environment.TickCount64 + cRetryTime;
                break;

            case SocketThreadState.Connected:
                _ReceivePacket();
                _SendPacket();
                break;

            case SocketThreadState.TryDestroy when DestorySocket():
                _ChangeState(SocketThreadState.TryDestroy, SocketThreadState.None);
                return false;
        }

        if (GameManager.main?.IsAppInBackground(cMaxBackgroundSeconds) != true)
            return true;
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
        if (mSocket is not null)
        {
            Logger.LogError("## VozerSocket : BlockingSocket, CreateSocket, mSocket is not NULL");
            return true;
        }

        _ForgetKeys();
        try
        {
            // Events are small and each one counts at once. A server that reads nothing must not hold the worker, for which the main thread may wait.
            mSocket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { Blocking = true, NoDelay = true, SendTimeout = cSendTimeout };
            return true;
        }
        catch (SocketException fault)
        {
            Logger.Log($"## VozerSocket : BlockingSocket, CreateSocket catch = {fault}");
            return false;
        }
    }

    private bool Connect(string pIP, int pPort)
    {
        try
        {
            if (_FindAddress(pIP) is not { } address)
                return false;
            var connecting = new SocketAsyncEventArgs { RemoteEndPoint = new IPEndPoint(address, pPort), UserToken = mSocket };
            connecting.Completed += _OnConnected;
            if (!mSocket!.ConnectAsync(connecting))
                _OnConnected(mSocket, connecting);
            return true;
        }
        catch (SocketException fault)
        {
            Logger.LogError($"## VozerSocket : BlockingSocket, TryConnect, {fault.Message}[{fault.SocketErrorCode}]");
            return false;
        }
        catch (ArgumentException fault) // no name, no port
        {
            Logger.LogError($"## VozerSocket : BlockingSocket, TryConnect, {fault.Message}");
            return false;
        }
    }

    /// <summary>The last address of the name. None when the connection was given up meanwhile: an unanswered look-up takes many seconds.</summary>
    private IPAddress? _FindAddress(string pName)
    {
        var looking = Dns.GetHostAddressesAsync(pName, AddressFamily.InterNetwork);
        while (!((IAsyncResult)looking).AsyncWaitHandle.WaitOne(cPassTime))
            if (!CheckSocketThreadState(SocketThreadState.TryConnect))
                return null;
        return looking.GetAwaiter().GetResult() is [.., var last] ? last : throw new SocketException((int)SocketError.HostNotFound);
    }

    /// <summary>Runs on a thread of the platform. The answer to an earlier connection can still come and means nothing.</summary>
    private void _OnConnected(object? pSender, SocketAsyncEventArgs pResult)
    {
        using (pResult)
        {
            bool isConnected = pResult.SocketError == SocketError.Success && pResult.ConnectSocket is { Connected: true };
            if (isConnected)
                Logger.Log("## VozerSocket : BlockingSocket, _OnConnected");
            lock (mStateLock)
                if (pResult.UserToken == mSocket && mSocketThreadState is SocketThreadState.TryConnect or SocketThreadState.WaitConnect)
                    mSocketThreadState = isConnected ? SocketThreadState.Connected : SocketThreadState.Disconnected;
        }
    }

    private void _ReceivePacket()
    {
        if (mSocket is not { Connected: true })
            return;

        try
        {
            if (!mSocket.Poll(0, SelectMode.SelectRead))
                return;
            // Whole frames are taken out at once, so there is always room for some bytes.
            int free = Preparer.RECVDATA_MAXSIZE - mRecvBuffer.BytesAvalable;
            int count = mSocket.Receive(mBuffer, Math.Min(free, mBuffer.Length), SocketFlags.None);
            if (count == 0)
                ConnectionReset(SocketError.Disconnecting);
            else
                OnReceive(mBuffer, count);
        }
        catch (SocketException fault)
        {
            ConnectionReset(fault.SocketErrorCode);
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

        if (mRecvBuffer.BytesAvalable < cKeyHeaderSize)
            return;
        byte[] header = new byte[cKeyHeaderSize];
        mRecvBuffer.ReadBytes(header, cKeyHeaderSize);
        mSeqSend = BinaryPrimitives.ReadUInt32LittleEndian(header.AsSpan(4));
        mSeqRecv = BinaryPrimitives.ReadUInt32LittleEndian(header.AsSpan(8));
        mIsRecvedSeqInfo = true;
    }

    /// <summary>Cuts the received bytes into packets.</summary>
    private void ProcessPacket()
    {
        while (mRecvBuffer.BytesAvalable >= Preparer.HEADERSIZE)
        {
            int length = BinaryPrimitives.ReadInt32LittleEndian(mRecvBuffer.GetBuffer().AsSpan(mRecvBuffer.Position + 2));
            if (length is < cMinPayload or > Preparer.RECVDATA_MAXSIZE - Preparer.HEADERSIZE)
            {
                _DropConnection($"a frame cannot hold {length} bytes");
                return;
            }
            if (mRecvBuffer.BytesAvalable < Preparer.HEADERSIZE + length)
                return;

            byte[] frame = new byte[Preparer.HEADERSIZE + length];
            mRecvBuffer.ReadBytes(frame, frame.Length);
            var packet = new InPacket(frame);
            packet.unPack(mSeqRecv);
            EncDec.CrtRand(ref mSeqRecv);
            packet.Decode4(); // reserved

            int waiting;
            lock (mReceiveLock)
            {
                mRecvPacket.Enqueue(packet);
                waiting = mRecvPacket.Count;
            }
            if (waiting > cMaxWaitingPackets)
            {
                _DropConnection("packets come faster than a match can need them");
                return;
            }
        }
    }

    /// <summary>Sends all that is queued. A packet leaves the queue only when all of it was sent.</summary>
    private void _SendPacket()
    {
        while (mIsRecvedSeqInfo && mSocket is { Connected: true })
        {
            OutPacket? packet;
            lock (mSendLock)
                if (!mSendPacket.TryPeek(out packet))
                    return;

            mChunks.Clear();
            packet.Pack(mChunks, (ushort)EPACKET_VERSION.PACKET_VER, mSeqSend);
            EncDec.CrtRand(ref mSeqSend);
            foreach (byte[] chunk in mChunks)
                if (!Send(chunk))
                    return;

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
        catch (SocketException fault)
        {
            ConnectionReset(fault.SocketErrorCode);
            return false;
        }
    }

    private bool DestorySocket()
    {
        if (mSocket is not { } socket)
            return true;

        mSocket = null;
        _ForgetKeys();
        mRecvBuffer.Clear();
        lock (mReceiveLock)
            mRecvPacket.Clear();
        lock (mSendLock)
            mSendPacket.Clear();

        try
        {
            if (socket.Connected)
                socket.Shutdown(SocketShutdown.Both);
            return true;
        }
        catch (SocketException fault)
        {
            Logger.Log($"## VozerSocket : BlockingSocket, DestorySocket catch {fault}");
            return false;
        }
        finally
        {
            socket.Close();
        }
    }

    private void _ForgetKeys()
    {
        mIsRecvedSeqInfo = false;
        mSeqSend = mSeqRecv = 0;
    }
}
