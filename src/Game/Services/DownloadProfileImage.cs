using Climbrace.Game.App;

namespace Climbrace.Game.Services;

/// <summary>Shows a player's portrait on the image of its object. Who has none keeps the picture that the template gave.</summary>
public sealed class DownloadProfileImage : Component
{
    public string aLoginId { get; set; } = "";
    public GamePlatformProtocol.PLATFORM_TYPE aPlatformType { get; set; }
    public string aProfileUrl { get; set; } = "";

    public void SetProfileData(string pLoginId, GamePlatformProtocol.PLATFORM_TYPE pPlatformType, string pProfileUrl) =>
        (aLoginId, aPlatformType, aProfileUrl) = (pLoginId, pPlatformType, pProfileUrl);
}
