/*
 * Loads the quests and finds them by ID, by category or, for main quests, by map. The category is
 * not a column but follows from the ID. GetGoal chooses the target by type: the caller's height
 * for AccumHeight, the first condition minimum for the other cumulative types, and the condition
 * count for the rest.
 */
namespace Climbrace.Rules.Data;

/// <summary>One main quest, daily quest or achievement.</summary>
public sealed class VuzaQuestSpec(CSVRow pRow)
{
    /// <summary>
    /// Quest_Type cells are cast to this enum, so inserting or reordering members changes the
    /// meaning of existing rows: 0 is Play and 8 is AccumHeight.
    /// </summary>
    public enum QuestType
    {
        Play,
        AccumReward,
        Win,
        WinningStreak,
        GetCharacter,
        UpdateCharacter,
        GetAccessary,
        Login,
        AccumHeight,
        AccumAchieveHeight,
        Quest_Complete,
        MAX_COMBO,
        GAP_WIN,
        DRAW,
        ADD_FRIEND,
        FRIEND_MATCH,
        OPEN_BOX_REWARD,
        DISMANTLE_ACC,
        CRAFT_ACC,
    }

    public enum QuestRepeatType { NotRepeat, EveryDay, AfterCompleted }
    /// <summary>
    /// The values must equal the quest ID divided by 10,000, which is why they start at 1.
    /// </summary>
    public enum QuestCategory { Main = 1, Daily, Achievement }

    private const int cIdsPerCategory = 10_000;

    public int aId { get; } = pRow.GetIntValue("Quest_Id");
    /// <summary>
    /// Integer division keeps only the leading part: 20015 gives 2, which is Daily. An ID below
    /// 10,000 gives 0, which is no named category.
    /// </summary>
    public QuestCategory aCategory => (QuestCategory)(aId / cIdsPerCategory);
    public int aGroup { get; } = pRow.GetIntValue("Quest_Group");
    public QuestType aType { get; } = (QuestType)pRow.GetIntValue("Quest_Type");

    /// <summary>The count that completes the quest.</summary>
    public int aConditionCount { get; } = pRow.GetIntValue("Condition_Count");

    /// <summary>Lower bounds of two additional conditions. For a main quest, the first is its map number.</summary>
    public int[] aConditionMins { get; } =
        [pRow.GetIntValue("Add_Condition_Min_1"), pRow.GetIntValue("Add_Condition_Min_2")];

    public int[] aConditionMaxs { get; } =
        [pRow.GetIntValue("Add_Condition_Max_1"), pRow.GetIntValue("Add_Condition_Max_2")];
    public GIFT_TYPE aRewardType { get; } = (GIFT_TYPE)pRow.GetIntValue("Reward_Type");
    public int aRewardValue { get; } = pRow.GetIntValue("Reward_Value");
    public int aRewardCount { get; } = pRow.GetIntValue("Reward_Count");
    public QuestRepeatType aRepeatType { get; } = (QuestRepeatType)pRow.GetIntValue("Repeat_Type");

    /// <summary>Whether the quest sums up an amount, which replies carry in "optional_data".</summary>
    public bool aIsCumulative => aType is QuestType.AccumReward or QuestType.UpdateCharacter
        or QuestType.AccumAchieveHeight or QuestType.AccumHeight;

    /// <param name="pHeightGoal">The goal of the daily climbing quest, which changes every day.</param>
    public int GetGoal(int pHeightGoal) =>
        aType == QuestType.AccumHeight ? pHeightGoal : aIsCumulative ? aConditionMins[0] : aConditionCount;
}

public sealed class VuzaQuestSpecTable : CSVTableSingleton<VuzaQuestSpecTable>
{
    public const string cCSVTablePath = "QuestCSV";

    private readonly Dictionary<int, VuzaQuestSpec> mSpec = [];
    /// <summary>
    /// Holds the same spec objects as mSpec, grouped in sheet order.
    /// </summary>
    private readonly Dictionary<VuzaQuestSpec.QuestCategory, List<VuzaQuestSpec>> mSpecIdsByCategory = [];

    public VuzaQuestSpecTable() => Load(cCSVTablePath, (row, _) =>
    {
        var spec = new VuzaQuestSpec(row);
        // A later row with the same ID replaces the earlier one here, while the category list
        // keeps both.
        mSpec[spec.aId] = spec;
        mSpecIdsByCategory.TryAdd(spec.aCategory, []);
        mSpecIdsByCategory[spec.aCategory].Add(spec);
    });

    public VuzaQuestSpec? GetSpec(int pQuestId) => mSpec.GetValueOrDefault(pQuestId);

    /// <summary>The category's quests in sheet order, or null if it has none.</summary>
    public List<VuzaQuestSpec>? GetQuestCategory(VuzaQuestSpec.QuestCategory pCategory) =>
        mSpecIdsByCategory.GetValueOrDefault(pCategory);

    /// <summary>
    /// Returns the first match in sheet order, or null if there are no main quests or none has this
    /// map number.
    /// </summary>
    public VuzaQuestSpec? GetMainQuestByMap(int pMapSpecNo) =>
        GetQuestCategory(VuzaQuestSpec.QuestCategory.Main)?.Find(quest => quest.aConditionMins[0] == pMapSpecNo);

    /// <summary>
    /// The text keys are built from the ID alone, without a lookup, so 10001 gives "Qn_10001"
    /// whether or not the quest exists.
    /// </summary>
    public string GetNameLocalizingKey(int pQuestId) => $"Qn_{pQuestId}";
    public string GetDescLocalizingKey(int pQuestId) => $"Qd_{pQuestId}";
    public string GetPopupLocalizingKey(int pQuestId) => $"Qp_{pQuestId}";
}
