using Climbrace.Game.App;

namespace Climbrace.Game.Social;

/// <summary>Announces completed achievements. It waits in its queue until a screen can show the banner.</summary>
public sealed class QuestNoticeAlarm(List<VuzaQuestSpec> pGameUserQuests)
    : GameAlarmData(GameAlarm.ALARM_TYPE.Quest_Achievement, pImmediate: false)
{
    /// <summary>The completed quests in the order of announcement. May be empty.</summary>
    public List<VuzaQuestSpec> aGameUserQuests => pGameUserQuests;

    public static IGameAlarmData NewInstance(List<VuzaQuestSpec> pGameUserQuests) => new QuestNoticeAlarm(pGameUserQuests);
}
