namespace Climbrace.Game.Foundation;

/// <summary>Moments as the game server counts them: in milliseconds since the beginning of 1970.</summary>
public static class NodeUtil
{
    public static long GetUtcJavaScriptMilliseconds(DateTime pDateTime) => GetLocalJavaScriptMilliseconds(pDateTime.ToUniversalTime());

    /// <summary>Takes what the clock shows for universal time, whatever its zone.</summary>
    public static long GetLocalJavaScriptMilliseconds(DateTime pDateTime) => (pDateTime.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerMillisecond;
}
