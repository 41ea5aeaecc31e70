/*
 * Stands in the platform interface for bot accounts: the identity members are empty, and only
 * GetProfileImageURL does any work, choosing its base address by the server that the client is
 * connected to.
 */
using Climbrace.Game.ServerClient;
using static Climbrace.Game.App.GamePlatformProtocol;

namespace Climbrace.Game.App;

/// <summary>The platform of the server's bots. It only provides their portraits: nobody can log in with it.</summary>
public sealed class GameBot : Component, IGamePlatformProtocol
{
    /// <summary>
    /// Both addresses must end with a slash, because the portrait's name is appended directly.
    /// </summary>
    public string vDevelopUrl = ServerAddress.cDefault + "portrait/";
    public string vLiveUrl = ServerAddress.cDefault + "portrait/";

    public PLATFORM_TYPE aPlatformType => PLATFORM_TYPE.BOT;
    public string aProvider => "Bot";
    public string aLoginId => "";
    public string aNickname => "";
    public string aLocale => "";
    public List<string> aFriends { get; } = [];
    public string aAccessToken => "";
    public string aAccessTokenSecret => "";

    /// <summary>
    /// The callback is not invoked, so a caller must not wait for a reply.
    /// </summary>
    public void OnLogin(OnResponseDelegate pCallback) { }

    public void OnInvite(OnResponseDelegate pCallback) { }

    public void OnLogout(OnResponseDelegate pCallback) { }

    /// <summary>
    /// With pProfileUrl "fox", the path ends in "portrait/fox.png"; a null or empty one gives "".
    /// The user id plays no part.
    /// </summary>
    public string GetProfileImageURL(string pUserId, string pProfileUrl)
    {
        if (string.IsNullOrEmpty(pProfileUrl))
            return "";
        bool isLive = GameManager.main.vHttpNetwork.vConnectionServer == GameHttpNetwork.ConnectionServer.PVPLive;
        return ServerAddress.Resolve($"{(isLive ? vLiveUrl : vDevelopUrl)}{pProfileUrl}.png");
    }

    public override string ToString() => "BOT";
}
