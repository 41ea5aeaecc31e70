/*
 * Shows the daily quest on one of three cards and runs the claim of its reward.
 * QuestPopup.RefreshDailyQuest calls Init with the current quest, and Init picks the card, its
 * texts and one of two buttons. A claim goes through the base's _Claim, whose callback runs
 * StartRewardEffect; that ends by asking the popup to refresh, which leads back to Init with the
 * next quest. Init must come before a claim, because it stores the popup that the effect uses.
 */
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Game.Social;

/// <summary>The card of the current daily quest, with the popup's claim and OK buttons.</summary>
public sealed class QuestMainDailyItem : QuestBaseUI
{
    /// <summary>
    /// The values are positions in vArrStatusObj, so a change of order here needs the same change
    /// where QuestTemplates fills that array.
    /// </summary>
    public enum DAILY_QUEST_STATUS { CHALLENGE, LAST_REWARD, ALL_CLEAR }

    /// <summary>The views of each state, indexed by <see cref="DAILY_QUEST_STATUS"/>.</summary>
    public SceneObject[] vArrStatusObj = [];

    public Image vIcon = null!;
    public Image vRound = null!;
    public Text vTargetText = null!;
    public Text vLastRewardValue = null!;
    public SceneObject vCompleteEffect = null!;
    public Button vRewardButton = null!;
    public Button vCloseButton = null!;

    // Slide the challenge's card and the completion reward's card away.
    public Animator vAnim = null!;
    public Animator vAnimLast = null!;

    public QuestPopup aQuestPopup { get; private set; } = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks(
            [vIcon, vRound, vTargetText, vLastRewardValue, vCompleteEffect, vRewardButton, vCloseButton, vAnim, vAnimLast]);
    }

    protected override void OnDisable()
    {
        // Closing the popup ends the reward effect, possibly before it has updated the top bar.
        if (!vRewardButton.Enabled)
            TopUserInfo.UpdateUserInfo();
        // An interrupted effect doesn't reach its own last line. The popup is kept and shown
        // again, so without this its claim button would stay disabled.
        vRewardButton.Enabled = true;
    }

    public static string GetUnitString(QuestType pType)
    {
        if (pType is QuestType.Win or QuestType.WinningStreak)
            return LocalizingTable.get.GetLocalizingText("Daily_Quest_Count");
        if (pType == QuestType.AccumHeight)
            return "M";
        Logger.LogError("_GetUnitString Unknown Type!");
        return "";
    }

    /// <summary>The goal of a challenge with its unit, such as "4 races".</summary>
    public static string GetGoalText(GameUserData.GameUserQuest pQuest)
    {
        // Height goals come from the player's quest, the others from the spec. A height quest with
        // aCompleteGoal 500 gives "500M".
        int goal = pQuest.aType == QuestType.AccumHeight ? pQuest.aCompleteGoal : pQuest.aSpec.aConditionCount;
        return $"{goal}{GetUnitString(pQuest.aType)}";
    }

    /// <param name="pSpec">Null once every round has been rewarded.</param>
    public void Init(QuestPopup pQuestPopup, VuzaQuestSpec? pSpec)
    {
        aQuestPopup = pQuestPopup;
        // A stamp started for the previous quest may still be waiting, and would otherwise land on
        // the new card.
        Stop(StartCompleteEffect);
        vCompleteEffect.Active = false;
        if (pSpec is null)
        {
            SetActiveStatus(DAILY_QUEST_STATUS.ALL_CLEAR);
            _ShowButton(pCanClaim: false);
            return;
        }

        Init(pSpec);
        // The completion reward has no progress to check here: it can be claimed as soon as it is
        // the current quest.
        if (pSpec.aType == QuestType.Quest_Complete)
        {
            SetActiveStatus(DAILY_QUEST_STATUS.LAST_REWARD);
            vLastRewardValue.Write(StringBuilderUtil.get.GetSignNumberComma(pSpec.aRewardValue, pSignPlus: true));
            _ShowButton(pCanClaim: true);
        }
        else
            _ShowChallenge(pSpec);
    }

    public void SetActiveStatus(DAILY_QUEST_STATUS pStatus)
    {
        foreach (var (status, card) in vArrStatusObj.Index())
            card.Active = status == (int)pStatus;
    }

    /// <summary>Stamps the card of a challenge whose goal is reached.</summary>
    public IEnumerator StartCompleteEffect()
    {
        yield return new Wait(.15);
        vCompleteEffect.Active = true;
        yield return new Wait(1.2);
        SoundManager.main?.PlayFxResource("Sounds0/SFX_ATTENDANCE_COMPLETE");
    }

    /// <summary>Ticks the round's marker, lets the reward fly to the top bar and slides to the next round.</summary>
    public IEnumerator StartRewardEffect(Payout pPayout)
    {
        // Kept in a local, since the refresh at the end moves the card on to another quest.
        int round = QuestPopup.GetRound(aMyQuest!.aId);
        // Blocks a second claim, and also tells OnDisable that the effect was cut short.
        vRewardButton.Enabled = false;
        aQuestPopup.StartRoundEffect(round);
        yield return new Wait(2);

        RewardEffect.ShowRewardffect(pPayout.aStartCount, pPayout.aAmount, pPayout.aType);
        yield return new Wait(1);

        (round < QuestPopup.cChallengeCount ? vAnim : vAnimLast).SetTrigger("Action");
        SoundManager.main?.PlayFxResource("Sounds0/QUEST_NEXT_SLIDE");
        // Matches the Slide clip, which has the content out of sight on the left at .24 and on the
        // right at .25, so the refresh changes the card unseen.
        yield return new Wait(.25);

        aQuestPopup.RefreshDailyQuest();
        vRewardButton.Enabled = true;
    }

    /// <summary>
    /// Only the challenges are logged: an id ending in 2 is round 2 and counts, one ending in 3 is
    /// the completion reward and doesn't.
    /// </summary>
    public void OnClickDailyQuestReward() => _Claim(
        questId =>
        {
            if (QuestPopup.GetRound(questId) < QuestPopup.cChallengeCount)
                GameManager.main.vAnalytics.LogQuestClearTodayPlayCount(questId);
        },
        payout => Run(StartRewardEffect(payout)));

    private void _ShowChallenge(VuzaQuestSpec pSpec)
    {
        SetActiveStatus(DAILY_QUEST_STATUS.CHALLENGE);
        vIcon.Sprite = aQuestPopup.GetQuestTypeImage(pSpec.aType);
        vRound.Sprite = aQuestPopup.GetRoundImage(QuestPopup.GetRound(pSpec.aId));
        _ShowButton(pCanClaim: aMyQuest is { aCanReceiveReward: true });
        if (aMyQuest is not { } quest)
            return;

        vTargetText.Localize(() => GetGoalText(quest));
        if (quest.aCanReceiveReward)
            Run(StartCompleteEffect);
    }

    /// <summary>
    /// Both buttons lie on the same spot, so exactly one is active.
    /// </summary>
    private void _ShowButton(bool pCanClaim)
    {
        vRewardButton.Object.Active = pCanClaim;
        vCloseButton.Object.Active = !pCanClaim;
    }
}
