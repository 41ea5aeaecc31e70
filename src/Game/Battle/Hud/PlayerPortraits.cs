using Climbrace.Game.App;
using Climbrace.Game.Services;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

internal static class PlayerPortraits
{
    /// <summary>Loads a player's profile image. A bot without one gets a robot's face.</summary>
    public static void ShowPlayer(this DownloadProfileImage pPortrait, VuzaPlayer pPlayer)
    {
        if (pPlayer is { aIsBot: true, aProfileUrl: "" })
        {
            pPortrait.Object.Get<Image>()!.Sprite = Ui.SpriteAt("Profile/portrait_bot_1");
            return;
        }
        var platform = GamePlatform.ConvertPlatformType(pPlayer.aPlatform);
        pPortrait.SetProfileData(pPlayer.aPlatformID, platform, pPlayer.aProfileUrl);
    }
}
