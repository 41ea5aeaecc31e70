using Climbrace.Host;

namespace Climbrace.Game.Server;

/// <summary>What the client knows of its player.</summary>
public sealed class GameUserData : Component
{
    /// <summary>The device's clock; it is the one that all waiting times are measured by.</summary>
    public DateTime aServerUTCTime => HostTime.UtcNow;
}
