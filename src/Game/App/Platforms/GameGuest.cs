/*
 * Implements the platform interface for guests by answering each request with one shared success
 * response, without any outside service.
 */
using static Climbrace.Game.App.GamePlatformProtocol;

namespace Climbrace.Game.App;

/// <summary>The login platform of players without an outside identity. Every operation succeeds at once.</summary>
public sealed class GameGuest : Component, IGamePlatformProtocol
{
    /// <summary>
    /// The response carries no data, so callbacks must accept a null vData.
    /// </summary>
    private static readonly ResponseData cSuccess = new(vSuccess: true, vData: null);

    public PLATFORM_TYPE aPlatformType => PLATFORM_TYPE.GUEST;
    public string aProvider => "GUEST";
    public string? aLoginId => null;
    public string aNickname => "";
    public string aLocale => "kr";
    public List<string> aFriends { get; } = [];
    public string? aAccessToken => null;
    public string? aAccessTokenSecret => null;

    /// <summary>
    /// The callback runs before OnLogin returns, so the caller must have its own state ready before
    /// the call.
    /// </summary>
    public void OnLogin(OnResponseDelegate pCallback) => pCallback(cSuccess);

    public void OnInvite(OnResponseDelegate pCallback) => pCallback(cSuccess);

    public void OnLogout(OnResponseDelegate pCallback) => pCallback(cSuccess);

    public string GetProfileImageURL(string pUserId, string pProfileUrl) => "";

    public override string ToString() => "guest";
}
