namespace Climbrace.Rules.Data;

/// <summary>When an accessory triggers: with a probability, and only while its conditions hold.</summary>
public sealed class VuzaAccOptionCondition
{
    public enum ConditionType
    {
        None,
        Height,
        ComboCount,
        ComboBarrierCount,
        NormalJumpCount,
        Num,
    }

    public readonly record struct AccCondition(ConditionType aConditionType, int aValue)
    {
        public bool IsEnable(int pParam) => aValue == 0 || aConditionType switch
        {
            ConditionType.ComboBarrierCount => pParam < aValue,
            ConditionType.NormalJumpCount => pParam % aValue == 0,
            _ => pParam >= aValue,
        };
    }

    /// <summary>The highest roll from 0 to 99 that passes: 50 lets 51 of 100 pass.</summary>
    public int aProbability { get; init; }
    public IReadOnlyList<AccCondition> aConditions => mConditions;

    /// <summary>The condition type that the accessory screens filter by.</summary>
    public ConditionType aConditionFilter { get; private set; }

    private readonly List<AccCondition> mConditions = [];

    public void Set(ConditionType pType, int pValue)
    {
        if (pType == ConditionType.None)
            return;

        mConditions.Add(new(pType, pValue));
        if (pType != ConditionType.ComboBarrierCount)
            aConditionFilter = pType;
    }

    /// <summary>Takes a roll from 0 to 99 and the player's state, indexed by <see cref="ConditionType"/>.</summary>
    public bool CheckCondition(int pProbability, ReadOnlySpan<int> pParam)
    {
        if (aProbability < pProbability)
            return false;

        foreach (var condition in mConditions)
            if (!condition.IsEnable(pParam[(int)condition.aConditionType]))
                return false;
        return true;
    }

    public string GetConditionValueString(int pIndex) =>
        pIndex < mConditions.Count ? $"{mConditions[pIndex].aValue}" : "";
}
