using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.Social;

/// <summary>Presents the new friend after the player has accepted a request.</summary>
public sealed class AcceptFriendPopup : PopUpManagerObject
{
    public DownloadProfileImage vPortrait = null!;
    public Image vFlag = null!;
    public Text vNickname = null!;

    protected override void OnCreate() => this.CheckLinks([vPortrait, vFlag, vNickname]);

    public void Init(GameUserFriend pGameUserFriend) =>
        PlayerIdentity.OfFriend(pGameUserFriend).Show(vNickname, vFlag, vPortrait);
}
