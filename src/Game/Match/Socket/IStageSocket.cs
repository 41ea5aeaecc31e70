namespace Climbrace.Game.Match;

/// <summary>Takes one received packet and reads its body.</summary>
public delegate void OnPacket(InPacket pPacket);

public enum SocketThreadState { None, TryConnect, WaitConnect, Connected, TryDestroy, Disconnected }

/// <summary>The wire to the stage server, as its manager sees it. All calls come from the main thread.</summary>
public interface IStageSocket
{
    bool aIsConnected { get; }

    bool CheckSocketThreadState(SocketThreadState pState);

    /// <summary>The target of the next connection.</summary>
    void SetAddressInfo(string pIP, int pPort);

    /// <summary>One handler for each id; a later one replaces it.</summary>
    void AddPacketHandler(EINTERCLIENT pID, OnPacket pHandler);

    /// <summary>Queues the packet. It is sent once there is a connection, and lost with that connection.</summary>
    bool SendPacket(OutPacket pPacket, EINTERCLIENT pAwaited);

    /// <summary>Hands the received packets to their handlers.</summary>
    void Update();

    void TryConnectSocket();

    /// <summary>Ends the connection; the state is None when it returns.</summary>
    void TryDestorySocket();
}
