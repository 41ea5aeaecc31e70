namespace Climbrace.Game.Match;

/// <summary>Handles a received packet, positioned at the start of its body.</summary>
public delegate void OnPacket(InPacket pPacket);

public enum SocketThreadState { None, TryConnect, WaitConnect, Connected, TryDestroy, Disconnected }

/// <summary>The transport to the stage server. All calls come from the main thread.</summary>
public interface IStageSocket
{
    bool aIsConnected { get; }

    bool CheckSocketThreadState(SocketThreadState pState);

    /// <summary>Sets the address for the next connection attempt.</summary>
    void SetAddressInfo(string pIP, int pPort);

    /// <summary>One handler for each id; a later one replaces it.</summary>
    void AddPacketHandler(EINTERCLIENT pID, OnPacket pHandler);

    /// <summary>Queues the packet. It is sent once there is a connection, and lost with that connection.</summary>
    bool SendPacket(OutPacket pPacket, EINTERCLIENT pAwaited);

    /// <summary>Dispatches the received packets to their handlers.</summary>
    void Update();

    void TryConnectSocket();

    /// <summary>Closes the connection; the state is None when it returns.</summary>
    void TryDestorySocket();
}
