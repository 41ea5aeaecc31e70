namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    private static readonly TimeSpan cMinClockChange = TimeSpan.FromSeconds(5);

    /// <summary>The offset of the server's time zone, in minutes.</summary>
    public long aTimeZoneOffset { get; set; }

    /// <summary>The server's date, against which every waiting time is measured. The device's clock may be wrong.</summary>
    public DateTime aServerUTCTime => HostTime.UtcNow + mServerLead;

    public DateTime aServerZoneTime => aServerUTCTime.AddMinutes(aTimeZoneOffset);

    /// <summary>
    /// Whether the device's clock may have been set since the last <see cref="SetServerTime"/>. A machine that was
    /// suspended looks the same.
    /// </summary>
    public bool aHasClockChanged => (HostTime.SkippedTime - mSkippedTime).Duration() >= cMinClockChange;

    private TimeSpan mServerLead;
    private TimeSpan mSkippedTime;

    /// <summary>
    /// Synchronises with the server's clock. The reply's delay makes the result lag a little, so nothing is free here
    /// before it is on the server.
    /// </summary>
    public void SetServerTime(DateTime pServerTime)
    {
        mServerLead = pServerTime - HostTime.UtcNow;
        AcceptClock();
    }

    /// <summary>Clears <see cref="aHasClockChanged"/>.</summary>
    public void AcceptClock() => mSkippedTime = HostTime.SkippedTime;
}
