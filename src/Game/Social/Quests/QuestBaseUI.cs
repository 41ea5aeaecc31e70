using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.Presentation.Spawner.E_FONT_COLOR;
using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.Social;

/// <summary>What the daily quest's card, an achievement's row and the achievement notice have in common.</summary>
public abstract class QuestBaseUI : Component
{
    /// <summary>A reward that the player model has received but the top bar does not show yet.</summary>
    /// <param name="aStartCount">The balance from which the top bar counts up.</param>
    public readonly record struct Payout(GIFT_TYPE aType, int aAmount, int aStartCount);

    public Text? vTitle;
    public Text? vContentsText;
    public Text? vProgressText;
    public Slider? vProgressSlider;
    public Image vRewardIcon = null!;
    public Text vRewardValue = null!;

    /// <summary>The reward icons, indexed by <see cref="GIFT_TYPE"/>.</summary>
    public Sprite?[] vArrRewardImg = [];

    /// <summary>The player's progress in the quest that is shown.</summary>
    public GameUserQuest? aMyQuest { get; private set; }

    protected static GameUserData aUser => GameManager.main.vUserData;

    private bool mIsDiamondReward;

    protected override void OnCreate() => this.CheckLinks([vRewardIcon, vRewardValue]);

    public virtual void Init(VuzaQuestSpec pSpec)
    {
        vTitle?.Localize(VuzaQuestSpecTable.get.GetNameLocalizingKey(pSpec.aId));
        aMyQuest = aUser.GetQuest(pSpec.aId);
        if (aMyQuest is not { } quest)
        {
            Logger.LogError("GameUserQuest is NULL!");
            return;
        }

        vContentsText?.Localize(() => GameUserQuest.GetDescText(quest));
        vProgressText?.Write(GameUserQuest.GetProgressText(quest, ""));
        vProgressSlider?.Value = GameUserQuest.GetProgressValue(quest);
        vRewardIcon.Sprite = vArrRewardImg[(int)pSpec.aRewardType];
        vRewardValue.Write($"{pSpec.aRewardValue:N0}");
        mIsDiamondReward = pSpec.aRewardType == GIFT_TYPE.DIAMOND;
        _ColorReward(pIsOnLight: false);
    }

    /// <summary>Gives the amount the colour of its currency, readable on a light or a dark card.</summary>
    protected void _ColorReward(bool pIsOnLight)
    {
        vRewardValue.OnLightSurface(pIsOnLight);
        vRewardValue.Color = pIsOnLight
            ? Color.Parse(mIsDiamondReward ? Theme.DiamondOnLight : Theme.GoldOnLight)
            : Spawner.sGetFontColor(mIsDiamondReward ? E_COIN_BLUE : E_COIN_YELLOW);
    }

    /// <summary>Lets the progress bar grow from 0 to the value that <see cref="Init"/> gave it.</summary>
    protected void _FillBar(float pSeconds)
    {
        if (vProgressSlider is not { Value: var value } bar)
            return;
        Run(Sequence.Animate(pSeconds, t => bar.Value = value * t * (2 - t)));
    }

    /// <summary>
    /// Claims the shown quest's reward and applies it to the player model. A refusal changes nothing. The effect is
    /// skipped if the screen was closed while the request was running.
    /// </summary>
    protected void _Claim(Action<int> pLogClear, Action<Payout> pPlayEffect)
    {
        int questId = aMyQuest!.aId;
        GameManager.main.vHttpNetwork.Request_GetQuestReward([questId], (error, reply) =>
        {
            if (error != GameNetworkProtocol.cERROR_SUCCESS)
                return;
            if (reply.GetArray("list") is not { Count: > 0 } quests)
            {
                Logger.Log("Request_GetQuestReward, List is empty!");
                return;
            }

            int gold = reply.GetInt("rewardgold");
            int diamonds = reply.GetInt("rewarddiamond");
            Payout payout = diamonds > 0
                ? new(GIFT_TYPE.DIAMOND, diamonds, aUser.aTotalCash)
                : new(GIFT_TYPE.GOLD, gold, aUser.aGold);
            aUser.UpdateQuest(quests);
            aUser.ChangeGold(GameNetworkProtocol.GoldChangeType.PVPQuest, gold);
            aUser.ChangeCash(diamonds);
            pLogClear(questId);
            if (IsActiveAndEnabled)
                pPlayEffect(payout);
            else
                TopUserInfo.UpdateUserInfo();
        });
    }
}
