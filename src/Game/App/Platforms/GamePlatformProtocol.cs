namespace Climbrace.Game.App;

/// <summary>The declarations shared by all login platforms.</summary>
public static class GamePlatformProtocol
{
    public enum PLATFORM_TYPE { GUEST, FACEBOOK, BOT }

    public sealed record ResponseData(bool vSuccess, object? vData);

    public delegate void OnResponseDelegate(ResponseData pResponse);
}

/// <summary>An outside identity under which a player logs in. <c>ToString</c> gives its name on the game server.</summary>
public interface IGamePlatformProtocol
{
    GamePlatformProtocol.PLATFORM_TYPE aPlatformType { get; }

    /// <summary>The platform's name in the SDK's member login.</summary>
    string aProvider { get; }

    string? aLoginId { get; }
    string aNickname { get; }
    string aLocale { get; }

    /// <summary>The ids of the player's friends on this platform.</summary>
    List<string> aFriends { get; }

    string? aAccessToken { get; }
    string? aAccessTokenSecret { get; }

    void OnLogin(GamePlatformProtocol.OnResponseDelegate pCallback);
    void OnInvite(GamePlatformProtocol.OnResponseDelegate pCallback);
    void OnLogout(GamePlatformProtocol.OnResponseDelegate pCallback);
    string GetProfileImageURL(string pUserId, string pProfileUrl);
}
