namespace Climbrace.Backend.Lobby;

/// <summary>A client's WebSocket, as the lobby uses it. Its members must not call back into the lobby.</summary>
public interface ILobbyClient
{
    /// <summary>The host name or address, without a port, by which the client reached the server.</summary>
    string Host { get; }

    void Send(string frame);

    /// <summary>Closes the socket after the frames sent so far.</summary>
    void Close();
}
