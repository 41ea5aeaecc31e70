using System.Text.Json.Nodes;
using Climbrace.Game.Social;
using Climbrace.Game.Tutorial;
using static Climbrace.Game.ServerClient.ReplyColumns;
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>The player's progress in one quest. Updated in place, so screens may keep it.</summary>
    public sealed class GameUserQuest(VuzaQuestSpec pSpec)
    {
        public VuzaQuestSpec aSpec => pSpec;
        public int aId => pSpec.aId;
        public QuestType aType => pSpec.aType;
        public QuestCategory aCategory => pSpec.aCategory;

        public int aCurrentCount { get; set; }

        /// <summary>1 or more once the goal is reached.</summary>
        public int aCompleted { get; set; }

        public int aCompleteCount { get; set; }

        /// <summary>The progress of the kinds that accumulate an amount.</summary>
        public int aOptionalData { get; set; }

        /// <summary>The goal of a height quest, which the server chooses each day.</summary>
        public int aCompleteGoal { get; set; }

        /// <summary>1 or more once the reward has been taken.</summary>
        public int aRewarded { get; set; }

        /// <summary>Claimable quests sort first, rewarded ones last.</summary>
        public int aSortOrder => aCompleted < 1 ? 1 : aRewarded < 1 ? 0 : 2;

        public bool aCanReceiveReward => aCompleted >= 1 && aRewarded < 1;

        public static string GetDescText(GameUserQuest pGameUserQuest)
        {
            string key = VuzaQuestSpecTable.get.GetDescLocalizingKey(pGameUserQuest.aId);
            return pGameUserQuest.aType == QuestType.AccumHeight
                ? LocalizingTable.get.FormatLocalizingText(key, pGameUserQuest.aCompleteGoal)
                : LocalizingTable.get.GetLocalizingText(key);
        }

        /// <param name="pColorValue">An opening colour tag for the goal, or null.</param>
        public static string GetProgressText(GameUserQuest pGameUserQuest, string? pColorValue)
        {
            var (progress, goal) = pGameUserQuest._GetShownProgress();
            string endTag = string.IsNullOrEmpty(pColorValue) ? "" : "</color>";
            return $"{Format(progress)}/{pColorValue}{Format(goal)}{endTag}";

            string Format(int value) => pGameUserQuest.aType is QuestType.AccumAchieveHeight or QuestType.AccumReward
                ? StringBuilderUtil.get.GetNumberComma(value)
                : $"{value}";
        }

        /// <summary>The progress towards the goal, from 0 to 1.</summary>
        public static float GetProgressValue(GameUserQuest pGameUserQuest)
        {
            var (progress, goal) = pGameUserQuest._GetShownProgress();
            return goal > 0 ? (float)progress / goal : 0;
        }

        private (int Progress, int Goal) _GetShownProgress()
        {
            int progress = pSpec.aIsCumulative ? aOptionalData : aCurrentCount;
            int goal = pSpec.GetGoal(pHeightGoal: aCompleteGoal);
            return (aCompleted > 0 ? goal : Math.Min(progress, goal), goal);
        }
    }

    private const int cMaxQuestsPerNotice = 2;

    public Dictionary<int, GameUserQuest> aQuestDic { get; } = [];

    /// <summary>The quests that the login changed, kept for one notice once the lobby is open.</summary>
    public Dictionary<int, GameUserQuest> aAlarmLoginQuestDic { get; private set; } = [];

    /// <summary>Whether the quest popup is due. It clears the flag when it closes.</summary>
    public bool aIsReset { get; set; }

    /// <summary>True until the quest popup has been made due for the first time in this run.</summary>
    public bool aFirstAppPlay { get; set; } = true;

    /// <summary>The start of the next server day, in the server's zone.</summary>
    public DateTime aDailyServerTime { get; set; }

    public GameUserQuest? GetQuest(int pQuestId) => aQuestDic.GetValueOrDefault(pQuestId);

    /// <summary>
    /// Sorted by id. Each group of achievements shows one step: the first without a reward, or else the last.
    /// </summary>
    public List<GameUserQuest> GetQuests(QuestCategory pQuestCategry)
    {
        var quests = aQuestDic.Values.Where(quest => quest.aCategory == pQuestCategry).OrderBy(quest => quest.aId);
        if (pQuestCategry != QuestCategory.Achievement)
            return [.. quests];
        return
        [
            .. quests.GroupBy(quest => quest.aSpec.aGroup)
                .Select(steps => steps.FirstOrDefault(step => step.aRewarded < 1) ?? steps.Last())
                .OrderBy(step => step.aId),
        ];
    }

    /// <summary>Null when all daily quests have been rewarded.</summary>
    public GameUserQuest? GetCurrentDailyQuest()
    {
        // No LINQ here or below: the lobby asks twice a second.
        GameUserQuest? current = null;
        foreach (var quest in aQuestDic.Values)
            if (quest is { aCategory: QuestCategory.Daily, aRewarded: < 1 } && (current is null || quest.aId < current.aId))
                current = quest;
        return current;
    }

    public bool HasAchievementReward()
    {
        foreach (var quest in aQuestDic.Values)
            if (quest is { aCategory: QuestCategory.Achievement, aCanReceiveReward: true })
                return true;
        return false;
    }

    /// <summary>The number of daily quests before the current one.</summary>
    public int GetClearDailyQuest() => GetQuests(QuestCategory.Daily).TakeWhile(quest => quest.aRewarded >= 1).Count();

    public void SetReset(bool pReset) => aIsReset = pReset;

    public void OnRecvQuestListData(JsonObject pQuests)
    {
        aQuestDic.Clear();
        aIsReset = pQuests.GetBool("reset");
        var serverTime = pQuests.GetDate("servertime");
        aTimeZoneOffset = pQuests.GetLong("time_zone_offset");
        var zoneTime = serverTime.AddMinutes(aTimeZoneOffset);
        aDailyServerTime = zoneTime.Date.AddDays(1);
        SetServerTime(serverTime);
        Logger.Log($"OnRecvQuestListData servertime - {zoneTime}");
        _ReadQuests(pQuests.GetArray("list"), aQuestDic);
    }

    /// <summary>Makes the quest popup due at the first login of this run that finds the tutorial finished.</summary>
    public void UpdateQuestReset()
    {
        if (!aFirstAppPlay || !IsClearTutorial() || !GetTutorialClearInfo(TUTORIAL_ID.SELECT_FREE_CHARACTER))
            return;
        aFirstAppPlay = false;
        aIsReset = true;
    }

    public void SetTempLoginQuest(JsonArray pQuests) => _ReadQuests(pQuests, aAlarmLoginQuestDic = []);

    public void SetLoginQuestAlarm()
    {
        _RecvQuestAlarm(aAlarmLoginQuestDic.Values);
        aAlarmLoginQuestDic.Clear();
    }

    /// <summary>Applies the quests that a reply reports as changed, and announces the completed ones.</summary>
    public void UpdateQuest(JsonArray? pQuests)
    {
        var changed = new HashSet<GameUserQuest>();
        foreach (var info in pQuests?.Objects() ?? [])
        {
            int id = info.GetInt(QuestInfo.cQUEST_ID);
            if (GetQuest(id) is { } quest)
                changed.Add(_BindGmaeUserData(quest, info));
            else
                Logger.LogWarning($"UpdateQuest - Not found Quest Id - {id} - {this}");
        }
        _RecvQuestPopup(changed);
        _RecvQuestAlarm(changed);
    }

    private void _RecvQuestPopup(IEnumerable<GameUserQuest> pChanged) =>
        aIsReset |= pChanged.Any(quest => _GetAlarmQuest(quest, QuestCategory.Daily) is not null);

    private void _RecvQuestAlarm(IEnumerable<GameUserQuest> pChanged)
    {
        var completed = pChanged.Select(quest => _GetAlarmQuest(quest, QuestCategory.Achievement)).OfType<VuzaQuestSpec>();
        vManager.vGameAlarm.RecvAlarm(
            QuestNoticeAlarm.NewInstance([.. completed.OrderBy(spec => spec.aId).Take(cMaxQuestsPerNotice)]));
    }

    private static VuzaQuestSpec? _GetAlarmQuest(GameUserQuest pQuest, QuestCategory pCategory) =>
        pQuest.aCanReceiveReward && pQuest.aCategory == pCategory ? pQuest.aSpec : null;

    private static void _ReadQuests(JsonArray pQuests, Dictionary<int, GameUserQuest> pTarget)
    {
        foreach (var info in pQuests.Objects())
        {
            int id = info.GetInt(QuestInfo.cQUEST_ID);
            if (VuzaQuestSpecTable.get.GetSpec(id) is { } spec)
                pTarget[id] = _BindGmaeUserData(new(spec), info);
            else
                Logger.LogError($"GameUserQuestData - not found Quest spec = {id}");
        }
    }

    private static GameUserQuest _BindGmaeUserData(GameUserQuest pGameUserQuest, JsonObject pQuest)
    {
        pGameUserQuest.aCurrentCount = pQuest.GetInt(QuestInfo.cCURRENT_COUNT);
        pGameUserQuest.aCompleted = pQuest.GetInt(QuestInfo.CCOMPLETE);
        pGameUserQuest.aCompleteCount = pQuest.GetInt(QuestInfo.cCOMPLETE_COUNT);
        pGameUserQuest.aCompleteGoal = pQuest.GetInt(QuestInfo.cCOMPLETE_GOAL);
        pGameUserQuest.aOptionalData = pQuest.GetInt(QuestInfo.cOPTIONAL_DATA);
        pGameUserQuest.aRewarded = pQuest.GetInt(QuestInfo.cREWARD);
        return pGameUserQuest;
    }
}
