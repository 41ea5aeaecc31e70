namespace Climbrace.Rules.Protocol;

/// <summary>Limits that the client observes and the game server enforces.</summary>
public static class RequestLimits
{
    /// <summary>In UTF-16 code units.</summary>
    public const int cMaxNicknameLength = 12;

    /// <summary>Number of accessories that one request can dismantle.</summary>
    public const int cMaxDismantleCount = 50;
}
