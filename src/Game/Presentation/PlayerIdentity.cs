using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Sim;
using static Climbrace.Game.App.GamePlatformProtocol;

namespace Climbrace.Game.Presentation;

/// <summary>What the screens around a match show of a player: name, flag and portrait.</summary>
public sealed record PlayerIdentity(
    string aAccountGuid, string aName, string aCountry, string aLoginId, PLATFORM_TYPE aPlatformType, string aProfileUrl,
    bool aIsMine)
{
    private const int cFaceCount = 8;

    public static PlayerIdentity aLocalPlayer
    {
        get
        {
            var manager = GameManager.main;
            var platform = manager.vDuduPlus.aDuduLoginInfo?.aGamePlatformProtocol;
            return new(manager.aAccountGuid, manager.vUserData.aDisplayName, manager.aAccountCountry,
                platform?.aLoginId ?? "", platform?.aPlatformType ?? PLATFORM_TYPE.GUEST, aProfileUrl: "", aIsMine: true);
        }
    }

    /// <param name="pProfile">The opponent's profile from the lobby server; null gives a nameless guest.</param>
    public static PlayerIdentity OfOpponent(JsonObject? pProfile)
    {
        var userInfo = pProfile?.GetObjectOrNull("userInfo");
        return new(
            pProfile?.GetStringOrEmpty("lumoid") ?? "",
            userInfo?.GetStringOrEmpty("nickname") ?? "Player",
            userInfo?.GetStringOrEmpty("country") ?? "AX",
            userInfo?.GetStringOrEmpty("platform_id") ?? "",
            GamePlatform.ConvertPlatformType(userInfo?.GetStringOrEmpty("platform") ?? "guest"),
            userInfo?.GetStringOrEmpty("profile_image_url") ?? "",
            aIsMine: false);
    }

    public static PlayerIdentity OfRacer(VuzaPlayer pPlayer) => new(
        pPlayer.aDuduID,
        pPlayer.aPlayerName,
        pPlayer.aCountry,
        pPlayer.aPlatformID,
        pPlayer.aIsBot ? PLATFORM_TYPE.BOT : GamePlatform.ConvertPlatformType(pPlayer.aPlatform),
        pPlayer.aProfileUrl,
        aIsMine: pPlayer is { aIsBot: false, aIsNetworkUpdating: false });

    /// <summary>A member of the player's league group: the player or a bot.</summary>
    public static PlayerIdentity OfCompetitor(GameUserData.CompetitionUser pUser) =>
        pUser.vID == GameManager.main.aAccountGuid
            ? aLocalPlayer
            : new(pUser.vID, pUser.vNickname, pUser.vCountry, pUser.vID, PLATFORM_TYPE.BOT, pUser.vImageURL,
                aIsMine: false);

    /// <summary>Only bots have a portrait URL that their platform cannot derive from the login id.</summary>
    public static PlayerIdentity OfFriend(GameUserData.GameUserFriend pFriend)
    {
        var platform = GamePlatform.ConvertPlatformType(pFriend.vPlatform);
        string url = platform == PLATFORM_TYPE.BOT ? pFriend.vProfileImageURL : "";
        return new(
            pFriend.vUserID, pFriend.vNickname, pFriend.vLocale, pFriend.vPlatformID, platform, url, aIsMine: false);
    }

    /// <summary>Like <see cref="Show"/>, with the name coloured inside the text of the key.</summary>
    public void ShowInSentence(string pKey, Text pSentence, Image pFlag, DownloadProfileImage pPortrait)
    {
        ShowFace(pFlag, pPortrait);
        pSentence.Localize(pKey, RichText.PlayerName(aName));
    }

    public void Show(Text pName, Image pFlag, DownloadProfileImage pPortrait)
    {
        pName.Write(aName);
        ShowFace(pFlag, pPortrait);
    }

    /// <summary>Shows the flag, if the country has one, and the portrait.</summary>
    public void ShowFace(Image pFlag, DownloadProfileImage pPortrait)
    {
        pFlag.Sprite = Spawner.sGetCountryIcon(aCountry);
        pFlag.Object.Active = pFlag.Sprite is not null;
        ShowPortrait(pPortrait);
    }

    /// <summary>Without a profile image, the player has the same face on every screen.</summary>
    public void ShowPortrait(DownloadProfileImage pPortrait)
    {
        string face = aIsMine ? "1" : aPlatformType == PLATFORM_TYPE.BOT ? "bot_1" : $"{_ChooseFace()}";
        pPortrait.aDefaultImage = Ui.SpriteAt($"Profile/portrait_{face}");
        pPortrait.SetProfileData(aLoginId, aPlatformType, aProfileUrl);
    }

    /// <summary>Chooses an animal by account. The first one is reserved for the local player.</summary>
    private int _ChooseFace() => 2 + aAccountGuid.Sum(digit => digit) % (cFaceCount - 1);
}
