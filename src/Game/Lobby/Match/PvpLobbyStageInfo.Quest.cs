/*
 * Shows the quest of a stage card and claims its reward. _SetQuestInfo picks the quest and fills
 * in its values, and _ShowQuestInfo decides what is visible for the current selection. A tap
 * either explains an unfinished quest for a short time or sends a claim. The reply books the
 * reward, puts the stars out one by one and ends in _FinishClaim, which reads the quest again.
 * aReceived stays false for that whole time and blocks further taps.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.Lobby;

// The stage's repeatable quest. It is shown only while no daily quest is open.
public sealed partial class PvpLobbyStageInfo
{
    public sealed class StageQuestInfo
    {
        public SceneObject vGO = null!;

        /// <summary>One star for each win.</summary>
        public SceneObject[] vSteps = [];

        public Text vRewardAmount = null!;
        public SceneObject vPopupDoing = null!;
        public Text vDescription = null!;
        public SceneObject vPopupReceiveReward = null!;
        public UGUITweenColor vUGUITweenColor = null!;

        /// <summary>
        /// Null while there is no quest to show, in which case taps and selection changes do
        /// nothing.
        /// </summary>
        public GameUserData.GameUserQuest? aUserQuest { get; set; }
    }

    private const double cPopupDelayTime = 2;
    private const double cStarInterval = .1;
    private const double cResetDelay = .3;

    public readonly StageQuestInfo vQuestInfo = new();

    /// <summary>False from a claim until its animation has ended.</summary>
    public bool aReceived { get; private set; } = true;

    /// <summary>
    /// The last selection passed in, kept so that _FinishClaim can restore the view without being
    /// told it again.
    /// </summary>
    private bool mIsSelected;

    public void OnClickQuestPopup()
    {
        if (!aAlarmEnabled || !aReceived || vQuestInfo.aUserQuest is not { } quest)
            return;
        if (!quest.aCanReceiveReward)
        {
            _ShowDoingPopup();
            return;
        }

        // Cleared before the request is sent, so that a second tap cannot claim again while the
        // reply is pending. A failed reply sets it back at once.
        aReceived = false;
        GameManager.main.vHttpNetwork.Request_GetQuestReward(
            [quest.aId], (error, reply) => _OnQuestReward(quest.aSpec, error, reply));
    }

    private void _OnQuestReward(VuzaQuestSpec pSpec, ERRCODE pError, JsonObject pReply)
    {
        if (pError != GameNetworkProtocol.cERROR_SUCCESS)
        {
            aReceived = true;
            return;
        }

        Logger.Log($"Request_GetQuestReward - gold -{pReply.GetInt("rewardgold")} - {pReply.GetInt("rewarddiamond")}");
        aUser.UpdateQuest(pReply.GetArrayOrNull("list"));
        GameManager.main.vAnalytics.LogStageRepeatClear(pSpec.aId);

        bool isGold = pSpec.aRewardType == GIFT_TYPE.GOLD;
        // Read before the balance changes, because the effect receives the old balance and the
        // reward separately. With 1,000 gold and a reward of 200 it gets 1000 and 200.
        int startCount = isGold ? aUser.aGold : aUser.aTotalCash;
        if (isGold)
            aUser.ChangeGold(GameNetworkProtocol.GoldChangeType.PVPQuest, pSpec.aRewardValue);
        else
            aUser.ChangeCash(pSpec.aRewardValue);
        // The reward is already booked at this point, so it counts even if the card was destroyed
        // while the request ran. Only the display is skipped.
        if (IsDestroyed)
            return;

        RewardEffect.ShowRewardffect(startCount, pSpec.aRewardValue, pSpec.aRewardType);
        // An inactive card skips the star animation and finishes the claim directly, so that
        // aReceived does not stay false.
        if (IsActiveAndEnabled)
            Run(_PutOutStars());
        else
            _FinishClaim();
    }

    private IEnumerator _PutOutStars()
    {
        // The finally block also runs if the iterator is disposed early. Without it, an
        // interrupted animation would leave the quest locked.
        try
        {
            vQuestInfo.vPopupReceiveReward.Active = false;
            yield return new Wait(cStarInterval);
            // The last star goes out first. With five stars the whole sequence takes .1 + 5 * .1 +
            // .3 = .9 seconds.
            foreach (var star in Enumerable.Reverse(vQuestInfo.vSteps))
            {
                star.Active = false;
                yield return new Wait(cStarInterval);
            }
            yield return new Wait(cResetDelay);
        }
        finally
        {
            _FinishClaim();
        }
    }

    private void _FinishClaim()
    {
        aReceived = true;
        // This activates the quest for any card that has one, so _ShowQuestInfo must follow to
        // hide it again on a card that is not selected or not open.
        _SetQuestInfo();
        _ShowQuestInfo(mIsSelected);
    }

    private void _SetQuestInfo()
    {
        var spec = VuzaQuestSpecTable.get.GetMainQuestByMap(aVuzaMapSpec.aSpecNo);
        var quest = spec is not null && aUser.GetCurrentDailyQuest() is null ? aUser.GetQuest(spec.aId) : null;
        vQuestInfo.aUserQuest = quest;
        vQuestInfo.vGO.Active = quest is not null;
        if (quest is null)
            return;

        // With a count of 3, the stars at index 0, 1 and 2 are lit. A count beyond the last star
        // lights them all.
        foreach (var (index, star) in vQuestInfo.vSteps.Index())
            star.Active = index < quest.aCurrentCount;
        vQuestInfo.vRewardAmount.Write($"{quest.aSpec.aRewardValue:N0}");
        vQuestInfo.vDescription.Localize(VuzaQuestSpecTable.get.GetDescLocalizingKey(quest.aId));
    }

    private void _ShowQuestInfo(bool pIsSelected)
    {
        mIsSelected = pIsSelected;
        if (vQuestInfo.aUserQuest is not { } quest)
            return;

        bool isShown = pIsSelected && aIsOpen;
        bool isClaimable = isShown && quest.aCanReceiveReward;
        vQuestInfo.vGO.Active = isShown;
        vQuestInfo.vUGUITweenColor.Object.Active = isClaimable;
        vQuestInfo.vPopupReceiveReward.Active = isClaimable;
        // An unfinished quest explains itself as soon as its card is selected. If it is hidden or
        // can be claimed, a running explanation is stopped.
        if (isShown && !isClaimable)
            _ShowDoingPopup();
        else
            Stop(_DoingPopup);
    }

    private void _ShowDoingPopup()
    {
        // While the popup is visible, another tap does not restart its two seconds.
        if (Object.ActiveInHierarchy && !vQuestInfo.vPopupDoing.Active)
            Run(_DoingPopup);
    }

    private IEnumerator _DoingPopup()
    {
        try
        {
            vQuestInfo.vPopupDoing.Active = true;
            yield return new Wait(cPopupDelayTime);
        }
        finally
        {
            vQuestInfo.vPopupDoing.Active = false;
        }
    }
}
