using Climbrace.Game.App;
using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.Social;

/// <summary>Describes the goal and the reward of the round whose marker was tapped.</summary>
public sealed class QuestToolTip : Component
{
    public Sprite iconGold = null!;
    public Sprite iconDia = null!;
    public Color colorGold;
    public Color colorDia;
    public Text questInfo = null!;
    public Text textReward = null!;
    public Image rewardIcon = null!;

    /// <summary>The bubble, above a backdrop that closes it on any tap.</summary>
    public SceneObject tooltipRoot = null!;

    /// <summary>The bubble's tail. The bubble spans the popup, so only the tail moves to the round.</summary>
    public Image vTail = null!;

    /// <summary>The tail's position for each round.</summary>
    public Vector2[] toolTipPos = [];

    protected override void OnCreate() =>
        this.CheckLinks([iconGold, iconDia, questInfo, textReward, rewardIcon, tooltipRoot, vTail]);

    /// <param name="pIndex">The round.</param>
    public void OpenTooltip(int pIndex)
    {
        var chain = GameManager.main.vUserData.GetQuests(VuzaQuestSpec.QuestCategory.Daily);
        if (chain.ElementAtOrDefault(pIndex) is not { } quest)
            return;

        questInfo.Localize(() => GameUserQuest.GetDescText(quest) + (quest == chain[^1]
            ? ""
            : $" <color={Theme.GoldOnLight}>{QuestMainDailyItem.GetGoalText(quest)}</color>"));
        bool isDiamond = quest.aSpec.aRewardType == GIFT_TYPE.DIAMOND;
        rewardIcon.Sprite = isDiamond ? iconDia : iconGold;
        textReward.Color = isDiamond ? colorDia : colorGold;
        textReward.Write($"{quest.aSpec.aRewardValue:N0}");
        vTail.Rect.AnchoredPosition = toolTipPos[pIndex];
        tooltipRoot.Active = true;
    }

    public void CloseTooltip() => tooltipRoot.Active = false;
}
