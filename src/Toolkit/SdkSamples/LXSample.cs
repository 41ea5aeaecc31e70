using Climbrace.Game.Sdk;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.Sdk.Constants.Android;

namespace Climbrace.Toolkit;

/// <summary>The settings and steps that the SDK's sample screens share.</summary>
public static class LXSample
{
    public const string cWebViewUrl = ServerAddress.cDefault + "pages/help";
    public const int cAppId = 77;
    public const int cLeaderboardId = 1;

    public static string aMemberEmail =>
        Environment.GetEnvironmentVariable("CLIMBRACE_SAMPLE_EMAIL") ?? "sample@example.com";

    public static string aMemberPassword => Environment.GetEnvironmentVariable("CLIMBRACE_SAMPLE_PASSWORD") ?? "";

    /// <summary>A callback that logs the answer below one of two headings.</summary>
    public static LXEventHandler LoggingCallback(string pSuccess, string pFailure) =>
        new(answer => LXUtils.Log(pSuccess, answer), answer => LXUtils.Log(pFailure, answer));

    /// <summary>Asks for the sample's permissions, unless they are all granted.</summary>
    public static void GrantMissingPermissions(LXEventHandler pCallback)
    {
        var bridge = LXPlugController.Instance;
        var missing = bridge.HasPermissions([Permission.CAMERA, Permission.READ_PHONE_STATE, Permission.GET_ACCOUNTS]);
        if (missing.Length > 0)
            bridge.GrantPermissions(missing, pCallback);
    }
}
