namespace Climbrace.Game.Foundation;

/// <summary>Converts to the game server's timestamps: milliseconds since the Unix epoch.</summary>
public static class NodeUtil
{
    public static long GetUtcJavaScriptMilliseconds(DateTime pDateTime) =>
        GetLocalJavaScriptMilliseconds(pDateTime.ToUniversalTime());

    /// <summary>Treats the value as UTC, ignoring its <see cref="DateTime.Kind"/>.</summary>
    public static long GetLocalJavaScriptMilliseconds(DateTime pDateTime) =>
        (pDateTime.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerMillisecond;
}
