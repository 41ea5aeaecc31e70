using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Social;

/// <summary>Shows the reward that the server has paid to a player who returns after a long absence.</summary>
public sealed class SleepUserBackPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_SleepUserBack";

    public SceneObject vGoldPanel = null!;
    public SceneObject vDiamondPanel = null!;
    public Text vRewardGoldValue = null!;
    public Text vRewardDiamondValue = null!;

    protected override void OnCreate()
    {
        this.CheckLinks([vGoldPanel, vDiamondPanel, vRewardGoldValue, vRewardDiamondValue]);
        Init();
    }

    protected override void OnDestroy()
    {
        // The managers are already gone when the game restarts.
        if (GameManager.main is not null)
            LobbyPopupFlowAlarm.Resume(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_INSURANCE);
    }

    public void Init()
    {
        var user = GameManager.main.vUserData;
        int index = user.aIsSleepUser;
        if (index == GameUserData.cNotSleepUser)
            return;

        // The reward is paid once, so the next arrival in the lobby must not announce it again.
        user.aIsSleepUser = GameUserData.cNotSleepUser;
        bool isGold = GameConfig.get.aSleepUserRewardType[index] == (int)GIFT_TYPE.GOLD;
        (isGold ? vGoldPanel : vDiamondPanel).Active = true;
        (isGold ? vRewardGoldValue : vRewardDiamondValue).Write($"{GameConfig.get.aSleepUserRewardValue[index]:N0}");
    }
}
