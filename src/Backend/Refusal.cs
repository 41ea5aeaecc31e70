namespace Climbrace.Backend;

/// <summary>A request that breaks a rule. Its changes are undone, and the client receives only the code.</summary>
public sealed class Refusal(ERRCODE code) : Exception(code.ToString())
{
    public ERRCODE Code => code;

    /// <summary>For an unknown request or a missing or malformed field.</summary>
    public static Refusal Malformed() => new(INVALID_USERINFO);
}
