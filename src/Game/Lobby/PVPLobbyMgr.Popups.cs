using Climbrace.Game.Economy;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using Climbrace.Game.Social;
using Climbrace.Game.Tutorial;

namespace Climbrace.Game.Lobby;

// The popups that the lobby's buttons and the popup chain open.
public sealed partial class PVPLobbyMgr
{
    public QuestNotice vQuestNotice = null!;

    /// <summary>Created on first use; it hides itself when it is closed.</summary>
    public QuestPopup? aQuestPopup { get => field.Alive(); private set; }

    /// <summary>
    /// Returns false while the tutorial matches are still to be won. It then tells the player to start one and shows the
    /// menu for it, because the league has a button of the same name. An open popup would cover it, so that closes.
    /// </summary>
    public static bool RequireClearTutorial()
    {
        if (aUser.IsClearTutorial())
            return true;
        PopUpManager.main?.PeekItem()?.TryClosePopUp();
        CommonPopup.MessageBox("훈련을 완료해야 합니다.", "Popup_Tutorial_Except_Msg_1", UIPopupState.OK);
        sMain!.PressUnderButton(PvpButton.PvpButtonType.Matching);
        return false;
    }

    public void OnClickQuest()
    {
        if (!RequireClearTutorial())
            return;

        aQuestPopup ??= ObjectUtil.InstantiateComponentObject<QuestPopup>(QuestPopup.cPath)!;
        aQuestPopup.Object.Active = true;
    }

    public void OnClickAchievement() => ObjectUtil.InstantiateComponentObject<AchievementPopup>(AchievementPopup.cPath);

    public void OnClickOfferwall() => ObjectUtil.InstantiateComponentObject<OfferWallPopup>(OfferWallPopup.cPath);

    public void OnClickMailBox() => ObjectUtil.InstantiateComponentObject<GiftPopup>(GiftPopup.cPath);

    public void OnClickTreasureBox() => ObjectUtil.InstantiateComponentObject<BoxRewardPopup>(BoxRewardPopup.cPath);

    public void OnClickStartPackage()
    {
        Logger.Log("OnClickStartPackage");
        ObjectUtil.InstantiateComponentObject<StartPackageNewPopup>(StartPackageNewPopup.cPath);
    }

    public void OnActiveFreeCharacter() =>
        ObjectUtil.InstantiateComponentObject<FreeCharacterPopup>(FreeCharacterPopup.cPath);

    public void OnClickAttendance() => _OpenPaused<AttendancePopupExtend>(AttendancePopupExtend.cPath);

    public void OnClickAccountChoice() => _OpenPaused<AccountChoicePopup>(AccountChoicePopup.cPath);

    public void OnClickLobbyNotice() => _OpenPaused<LobbyNoticePopup>(LobbyNoticePopup.cPath);

    public void OnClickStageOpen(VuzaMapSpec pMapSpec) =>
        ObjectUtil.InstantiateComponentObject<StageOpenPopup>(StageOpenPopup.cPath)!.Init(pMapSpec);

    public void OnClickInsurance() => _OpenPaused<InsurancePopup>(InsurancePopup.cPath).Init(aUser.aSpecialOfferMapSpec!);

    public void OnClickSpecialOffer(GameShopData.E_SPECIAL_OFFER_TYPE pType)
    {
        if (aUser.IsClearTutorial())
            _OpenPaused<SpecialOfferPopup>(SpecialOfferPopup.cPath).Init(pType);
    }

    /// <summary>Holds all alarms until the popup resumes the bus.</summary>
    private static T _OpenPaused<T>(string pPath) where T : Component
    {
        aManager.vGameAlarm.ExecutePause(true);
        return ObjectUtil.InstantiateComponentObject<T>(pPath)!;
    }
}
