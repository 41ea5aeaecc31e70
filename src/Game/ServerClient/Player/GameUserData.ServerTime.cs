namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    private static readonly TimeSpan cMinClockChange = TimeSpan.FromSeconds(5);

    // Only a pause or a retry makes a reply later than this.
    private static readonly TimeSpan cMaxReplyDelay = TimeSpan.FromSeconds(HttpConnector.cNetworkTimeOut);

    /// <summary>The offset of the server's time zone, in minutes.</summary>
    public long aTimeZoneOffset { get; set; }

    /// <summary>The server's date, against which every waiting time is measured. The device's clock may be wrong.</summary>
    public DateTime aServerUTCTime => HostTime.UtcNow + mServerLead;

    public DateTime aServerZoneTime => aServerUTCTime.AddMinutes(aTimeZoneOffset);

    /// <summary>
    /// Whether the server's time has to be requested again: it came with a late reply, or the device's clock may have
    /// been set since. A machine that was suspended looks the same.
    /// </summary>
    public bool aIsServerTimeDoubtful =>
        mIsServerTimeLate || (HostTime.SkippedTime - mSkippedTime).Duration() >= cMinClockChange;

    private TimeSpan mServerLead;
    private TimeSpan mSkippedTime;
    private bool mIsServerTimeLate;

    /// <summary>
    /// Synchronises with the server's clock. The reply's delay makes the result lag a little, so nothing is free here
    /// before it is on the server.
    /// </summary>
    public void SetServerTime(DateTime pServerTime)
    {
        mServerLead = pServerTime - HostTime.UtcNow;
        AcceptClock();
        mIsServerTimeLate = vManager.vHttpNetwork.aReplyDelay > cMaxReplyDelay;
    }

    /// <summary>Clears <see cref="aIsServerTimeDoubtful"/>.</summary>
    public void AcceptClock()
    {
        mSkippedTime = HostTime.SkippedTime;
        mIsServerTimeLate = false;
    }
}
