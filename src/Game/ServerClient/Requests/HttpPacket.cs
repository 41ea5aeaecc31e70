namespace Climbrace.Game.ServerClient;

/// <summary>One queued request to the game server.</summary>
public sealed class HttpPacket(
    GameLogger.LogData pLogData,
    GameNetworkProtocol.OnResponseDelegate? pResponseDelegate,
    HttpPacket.OnRequestDelgate pRequestDelegate)
{
    /// <summary>
    /// Builds the form and posts it. Runs for every attempt, so the session id is always the current one.
    /// </summary>
    public delegate void OnRequestDelgate(HttpPacket pPacket, HttpConnector.OnResponseDelegate pOnResponse);

    public GameLogger.LogData vLogData => pLogData;
    public GameNetworkProtocol.OnResponseDelegate? vResponseDelegate => pResponseDelegate;
    public OnRequestDelgate vRequestDelegate => pRequestDelegate;

    /// <summary>The date of the request, which a retry keeps.</summary>
    public DateTime vRequestDate { get; } = HostTime.UtcNow;

    /// <summary>Whether the outcome of the current attempt has been handled.</summary>
    public bool vIsSendComplete { get; set; }
}
