/*
 * Declares the callbacks and operations through which a caller opens, closes and logs in to a
 * lobby connection. The using static line lets the interface name the nested delegate types
 * without their class, and each callback may be null, so an implementation checks before invoking.
 */
using static Climbrace.Game.LobbyNet.GameSocketNetworkProtocol;

namespace Climbrace.Game.LobbyNet;

public static class GameSocketNetworkProtocol
{
    public delegate void OnConnectNetworkDelegate();
    public delegate void OnDisconnectNetworkDelegate();
    public delegate void OnNetworkErrorDelegate();
    public delegate void OnLoginDelegate(string pMessage);
}

/// <summary>The connection and the login of a lobby-server client.</summary>
public interface IGameSocketNetworkProtocol
{
    OnConnectNetworkDelegate? aOnConnectNetworkDelegate { get; set; }
    OnDisconnectNetworkDelegate? aOnDisconnectNetworkDelegate { get; set; }
    OnNetworkErrorDelegate? aOnNetworkErrorDelegate { get; set; }
    OnLoginDelegate? aOnLoginDelegate { get; set; }

    void InitNetwork();
    void ConnectNetwork();
    void DisconnectNetwork();
    void Request_Login(string pLoginId);
}
