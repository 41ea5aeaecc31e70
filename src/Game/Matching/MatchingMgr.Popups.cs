/*
 * Steps through the popups by callback: each step either shows its popup and waits for that popup
 * to call the matching close method, or skips straight to the next step. CheckOffer comes first
 * after a loss; declining its offer continues with OpenQuestPopup, while accepting it leaves the
 * scene. Opening the quest or stage popup pauses the game alarm, and CloseStageOpenPopup at the
 * end resumes it, so a step that is skipped must still lead there.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.Social;
using static Climbrace.Game.Lobby.PvpButton;

namespace Climbrace.Game.Matching;

// The chain of popups after a result: an offer, the daily quest, a newly opened stage, the request for a rating.
public sealed partial class MatchingMgr
{
    public EvalPopup vEvalPopup = null!;
    public QuestNotice questNotice = null!;

    private SceneObject? mQuestPopup;

    /// <summary>After a loss, suggests upgrades or, for a fully upgraded character, accessories.</summary>
    /// <returns>Whether an offer is shown.</returns>
    public bool CheckOffer()
    {
        bool isMaxLevel = aUser.aPlayerCharacter.aIsMaxLv;
        if (!(isMaxLevel ? aUser.CheckNeedAccOffer() : aUser.CheckNeedCharUpgradeOffer()))
            return false;

        var (menu, contentsKey, okKey, cancelKey) = isMaxLevel
            ? (PvpButtonType.Accessory,
                "Offer_Acc_Upgrade_Contents", "Offer_Acc_Upgrade_Button_OK", "Offer_Acc_Upgrade_Button_Cancel")
            : (PvpButtonType.CharacterInfo, "Offer_Character_Upgrade_Contents",
                "Offer_Character_Upgrade_Button_OK", "Offer_Character_Upgrade_Button_Cancel");
        // Returning true makes _OfferRematch skip OpenQuestPopup, so the cancel callback has to
        // open it.
        var box = CommonPopup.MessageBox("", contentsKey, UIPopupState.CANCEL,
            pOKCallback: _ => _AcceptOffer(menu),
            pCancelCallback: _ => OpenQuestPopup());
        box?.SetChangeLabelButton(UIPopupState.OK, "", okKey);
        box?.SetChangeLabelButton(UIPopupState.CANCEL, "", cancelKey);
        return true;
    }

    /// <summary>The popup calls <see cref="CloseQuestPopup"/> when it closes.</summary>
    public void OpenQuestPopup()
    {
        bool hasNews = aUser.aIsReset || aUser.GetCurrentDailyQuest() is { aCanReceiveReward: true };
        if (!hasNews)
        {
            OpenStageOpenPopup();
            return;
        }
        if (!aIsPastTutorial)
            return;

        GameManager.main.vGameAlarm.ExecutePause(true);
        // A popup that is still alive is shown again; otherwise a new one is loaded under the
        // popup layer.
        mQuestPopup = mQuestPopup.Alive()
            ?? ObjectUtil.AddChild(Scenes.Find(Theme.PopupLayer), Resources.Load<SceneObject>(QuestPopup.cPath)!);
        mQuestPopup.Active = true;
    }

    public void CloseQuestPopup()
    {
        _ShowQuestInfo();
        if (aIsPastTutorial)
            OpenStageOpenPopup();
    }

    /// <summary>The popup calls <see cref="CloseStageOpenPopup"/> when it closes.</summary>
    public void OpenStageOpenPopup()
    {
        // Only the map directly after the current stage counts: on stage 3, map 4 opens the popup,
        // while map 5 or no channel at all skips it.
        if (aUser.GetCanRecvRewardChannel()?.vVuzaMapSpec is not { } map
            || map.aSpecNo != aUser.aStageVuzaMapSpec.aSpecNo + 1)
        {
            // Also undoes the pause that an earlier quest popup may have left.
            CloseStageOpenPopup();
            return;
        }
        GameManager.main.vGameAlarm.ExecutePause(true);
        ObjectUtil.InstantiateComponentObject<StageOpenPopup>(StageOpenPopup.cPath)!.Init(map);
    }

    public void CloseStageOpenPopup()
    {
        GameManager.main.vGameAlarm.ExecutePause(false);
        questNotice.RegistAlarm();
        // The rating waits until no daily quest is open: there is none, or it is the
        // Quest_Complete entry.
        if (aIsPastTutorial
            && aUser.GetCurrentDailyQuest() is null or { aType: VuzaQuestSpec.QuestType.Quest_Complete }
            && aUser.CheckNeedEvaluate())
            vEvalPopup.Object.Active = true;
    }

    private void _AcceptOffer(PvpButtonType pMenu)
    {
        GameManager.main.SetLoseOffer(pMenu);
        GameManager.main.SetStartMenu(pMenu);
        ForceExitMatching();
    }
}
