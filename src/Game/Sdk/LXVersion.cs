namespace Climbrace.Game.Sdk;

/// <summary>The version of the SDK binding.</summary>
public static class LXVersion
{
    public const string VERSION = "1.8";
    public const string RELEASE_DATE = "161220";
}
