using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Backend.Accounts;

/// <summary>The stored progress of one quest.</summary>
public readonly record struct QuestState(int Value, int Completions, bool IsRewarded);

/// <summary>A quest as it stands now.</summary>
public sealed record Quest(VuzaQuestSpec Spec, QuestState State, int Goal)
{
    public bool IsComplete => State.Value >= Goal;
}

/// <summary>Progress in the main quests, the daily quests and the achievements.</summary>
public sealed class Quests
{
    private readonly SortedSet<int> _changedIds = [];

    /// <summary>By quest id. A quest without an entry has not begun.</summary>
    public Dictionary<int, QuestState> States { get; init; } = [];

    /// <summary>The day of the daily quests. The first race after midnight starts it before the next login does.</summary>
    public DateOnly Day { get; set; }

    /// <summary>Today's goal of the daily climbing quest, in metres.</summary>
    public int HeightGoal { get; set; }

    public IEnumerable<Quest> All => Specs.Select(Get);

    /// <summary>The quests that have changed since the account was loaded.</summary>
    public IEnumerable<Quest> Changed => _changedIds.Select(id => Get(VuzaQuestSpecTable.get.GetSpec(id)!));

    private static IEnumerable<VuzaQuestSpec> Specs =>
        Enum.GetValues<QuestCategory>().SelectMany(category => VuzaQuestSpecTable.get.GetQuestCategory(category) ?? []);

    /// <param name="map">The number of the map that was played. A main quest counts only on its own.</param>
    public void Count(QuestType type, int amount = 1, int map = 0) => Advance(type, value => (long)value + amount, map);

    /// <summary>For quests that ask for the most of something at one time.</summary>
    public void RecordBest(QuestType type, int best) => Advance(type, value => Math.Max(value, best), map: 0);

    /// <summary>Sets the unfinished quests of a type back to 0.</summary>
    public void Reset(QuestType type) => Advance(type, _ => 0, map: 0);

    /// <summary>Marks the reward as taken; the caller pays it.</summary>
    public VuzaQuestSpec Claim(int id)
    {
        var quest = Get(VuzaQuestSpecTable.get.GetSpec(id) ?? throw new Refusal(CANNOT_FIND_QUEST));
        if (!quest.IsComplete || quest.State.IsRewarded)
            throw new Refusal(CANNOT_UPDATE_QUEST);

        var spec = quest.Spec;
        bool repeats = spec.aRepeatType == QuestRepeatType.AfterCompleted;
        Set(spec, repeats ? quest.State with { Value = 0 } : quest.State with { IsRewarded = true });
        if (spec.aCategory == QuestCategory.Daily && spec.aType != QuestType.Quest_Complete)
            Count(QuestType.Quest_Complete);
        return spec;
    }

    internal void LimitWaits(PlayerTime time) => Day = time.Limit(Day);

    /// <summary>Starts the daily quests from 0, unless a race has already done so today.</summary>
    internal void StartDay(DateOnly today, Random random)
    {
        if (Day == today)
            return;
        Day = today;
        HeightGoal = random.Pick(GameConfig.get.aDailyHeightGoals);
        foreach (var spec in Specs.Where(spec => spec.aRepeatType == QuestRepeatType.EveryDay))
            Set(spec, default);
    }

    private Quest Get(VuzaQuestSpec spec) =>
        new(spec, States.GetValueOrDefault(spec.aId), spec.GetGoal(HeightGoal));

    private void Advance(QuestType type, Func<int, long> update, int map)
    {
        var specs = Specs.Where(spec => spec.aType == type)
            .Where(spec => spec.aCategory != QuestCategory.Main || spec.aConditionMins[0] == map);
        foreach (var (spec, state, goal) in specs.Select(Get).Where(quest => !quest.IsComplete))
        {
            int value = (int)Math.Min(update(state.Value), goal);
            if (value != state.Value)
                Set(spec, state with { Value = value, Completions = state.Completions + (value == goal ? 1 : 0) });
        }
    }

    private void Set(VuzaQuestSpec spec, QuestState state)
    {
        States[spec.aId] = state;
        _changedIds.Add(spec.aId);
    }
}
