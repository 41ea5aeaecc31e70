namespace Climbrace.Rules.Protocol;

/// <summary>Limits that the client observes and the game server enforces.</summary>
public static class RequestLimits
{
    /// <summary>The maximum length of a player's name, in UTF-16 code units.</summary>
    public const int cMaxNicknameLength = 12;

    /// <summary>
    /// Letters, marks and symbols that are drawn as nothing or as a blank. In a nickname they could imitate another one.
    /// </summary>
    public const string cBlankCharacters =
        "\u034F\u115F\u1160\u17B4\u17B5\u180B\u180C\u180D\u180F\u2800\u3164\uFFA0"
        + "\uFE00\uFE01\uFE02\uFE03\uFE04\uFE05\uFE06\uFE07\uFE08\uFE09\uFE0A\uFE0B\uFE0C\uFE0D\uFE0E\uFE0F";

    /// <summary>Number of accessories that one request can dismantle.</summary>
    public const int cMaxDismantleCount = 50;
}
