/*
 * Adapts the shared sample to single platforms by adding operations to the panels and helpers
 * inherited from LXExampleBase. The common base class empties the start and destroy steps, so a
 * variant initialises the SDK only when its Init button is pressed. The link check in OnCreate
 * still runs.
 */
using System.Runtime.CompilerServices;
using Climbrace.Game.Sdk;

namespace Climbrace.Toolkit;

/// <summary>A platform's variant of the sample. It neither subscribes to the bridge nor initialises the SDK.</summary>
public abstract class LXPlatformExample : LXExampleBase
{
    /// <summary>
    /// The inherited step would also set which panels are visible; here the state given by the
    /// scene template stands.
    /// </summary>
    protected sealed override void OnStart() { }

    /// <summary>
    /// Must stay empty as long as OnStart subscribes to nothing.
    /// </summary>
    protected sealed override void OnDestroy() { }
}

public sealed class LXIOSExample : LXPlatformExample;

public sealed class LXAndroidExample : LXPlatformExample
{
    public static void GrantPermissions()
    {
        _LogOperation();
        LXSample.GrantMissingPermissions(_LoggingCallback(nameof(GrantPermissions)));
    }
}

/// <summary>This build of the bridge lacks these calls, so each only logs a warning.</summary>
public sealed class LXWindowsExample : LXPlatformExample
{
    public static void LoginByDuduWeb(string pAccessToken) => _Refuse();
    public static void UpdateProfileImage() => _Refuse();
    public static void InitWebBrowser() => _Refuse();
    public static void NavigateModal1() => _Refuse();
    public static void NavigateModal2(string pUrl) => _Refuse();
    public static void Navigate1() => _Refuse();
    public static void Navigate2(string pUrl) => _Refuse();
    public static void MessageBox() => _Refuse();

    /// <summary>
    /// Passes the caller's name on, so that the log names the refused operation and not this
    /// helper.
    /// </summary>
    private static void _Refuse([CallerMemberName] string pName = "")
    {
        _LogOperation(pName);
        LXUtils.LogWarning("Only Windows works");
    }
}

public sealed class LXWSAExample : LXPlatformExample
{
    public const string LX_REQ_RANK_LIST_PARAM = """{ "app_friend_only" : "1" }""";

    /// <summary>
    /// Expands to /apps/77/leaderboards/1/friends. It is readonly and not const because C# does not
    /// allow numbers in a constant interpolated string.
    /// </summary>
    public static readonly string LX_REQ_RANK_LIST =
        $"/apps/{LXSample.cAppId}/leaderboards/{LXSample.cLeaderboardId}/friends";

    public static void RequestFriendsLeaderboard()
    {
        _LogOperation();
        aBridge.Request(LX_REQ_RANK_LIST, LX_REQ_RANK_LIST_PARAM, "GET", pRequireAccessToken: true, pExtraInfo: "",
            LXSample.LoggingCallback("Request succ:", "Request fail:"));
    }
}
