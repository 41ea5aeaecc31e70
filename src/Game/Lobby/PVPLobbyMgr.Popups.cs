using Climbrace.Game.Economy;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using Climbrace.Game.Social;

namespace Climbrace.Game.Lobby;

// The popups that the lobby's buttons and the popup chain open.
public sealed partial class PVPLobbyMgr
{
    public QuestNotice vQuestNotice = null!;

    /// <summary>Created on first use; it hides itself when it is closed.</summary>
    public QuestPopup? aQuestPopup { get => field.Alive(); private set; }

    public void OnClickQuest()
    {
        if (!aUser.IsClearTutorial())
        {
            CommonPopup.MessageBox("훈련을 완료해야 합니다.", "Popup_Tutorial_Except_Msg_1", UIPopupState.OK);
            return;
        }

        aQuestPopup ??= Scenes.Instantiate(Resources.Load<QuestPopup>(QuestPopup.cPath)!);
        aQuestPopup.Object.Active = true;
    }

    public void OnClickAchievement() => LobbyPopups.TryOpen("Popup_Achievement");

    public void OnClickOfferwall() => ObjectUtil.InstantiateComponentObject<OfferWallPopup>(OfferWallPopup.cPath);

    public void OnClickMailBox() => LobbyPopups.TryOpen("Popup_Gift");

    public void OnClickTreasureBox() => ObjectUtil.InstantiateComponentObject<BoxRewardPopup>(BoxRewardPopup.cPath);

    public void OnClickStartPackage()
    {
        Logger.Log("OnClickStartPackage");
        ObjectUtil.InstantiateComponentObject<StartPackageNewPopup>(StartPackageNewPopup.cPath);
    }

    public void OnActiveFreeCharacter() => LobbyPopups.TryOpen("Popup_FreeCharacter");

    public void OnClickAttendance() => _OpenPaused("Popup_AttendanceExtend");

    public void OnClickAccountChoice()
    {
        aManager.vGameAlarm.ExecutePause(true);
        ObjectUtil.InstantiateComponentObject<AccountChoicePopup>(AccountChoicePopup.cPath);
    }

    public void OnClickLobbyNotice() => _OpenPaused("Popup_LobbyNotice");

    public void OnClickStageOpen(VuzaMapSpec pMapSpec) =>
        ObjectUtil.InstantiateComponentObject<StageOpenPopup>(LobbyPopups.cFolder + "Popup_StageOpen")?.Init(pMapSpec);

    public void OnClickInsurance() =>
        _OpenPaused("Popup_Insurance")!.Get<InsurancePopup>()!.Init(aUser.aSpecialOfferMapSpec!);

    public void OnClickSpecialOffer(GameShopData.E_SPECIAL_OFFER_TYPE pType)
    {
        if (aUser.IsClearTutorial())
            _OpenPaused("Popup_SpecialOffer")!.Get<SpecialOfferPopup>()!.Init(pType);
    }

    /// <summary>Holds all alarms until the popup resumes the bus.</summary>
    private static SceneObject? _OpenPaused(string pName)
    {
        if (LobbyPopups.Exists(pName))
            aManager.vGameAlarm.ExecutePause(true);
        return LobbyPopups.TryOpen(pName);
    }
}
