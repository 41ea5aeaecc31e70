namespace Climbrace.Rules.Data;

/// <summary>What an accessory does.</summary>
public class VuzaAccOptionEffect
{
    public enum EffectType
    {
        None,
        JumpDistance,
        JumpSpeedPercent,
        SpringSpeedPercent,
        Delay,
        Combo,
        TrapBlockPass,
        TrapHoleFix,
        MudPass,
        ComboBarrier,
    }

    /// <summary>In the order in which the types were first set.</summary>
    public OrderedDictionary<EffectType, int> aEffects { get; } = [];

    public void Set(EffectType pType, int pValue)
    {
        if (pType != EffectType.None)
            aEffects[pType] = pValue;
    }

    public int Get(EffectType pType) => aEffects.GetValueOrDefault(pType);

    /// <summary>The value that the accessory's texts name: the first.</summary>
    public string GetEffectValueString() => aEffects.Count > 0 ? $"{aEffects.GetAt(0).Value}" : "";
}

/// <summary>The summed effects of the accessories that work at one moment.</summary>
public sealed class VuzaAccOptionEffectAccum : VuzaAccOptionEffect
{
    /// <summary>Highest grade first.</summary>
    public IReadOnlyList<VuzaAccSpec> aAccSpecList => mAccSpecList;

    private readonly List<VuzaAccSpec> mAccSpecList = [];

    public void Accumulate(VuzaAccSpec pAccSpec)
    {
        foreach (var (type, value) in pAccSpec.aEffect.aEffects)
            aEffects[type] = Get(type) + value;

        int place = mAccSpecList.FindIndex(spec => spec.aGrade < pAccSpec.aGrade);
        mAccSpecList.Insert(place < 0 ? mAccSpecList.Count : place, pAccSpec);
    }
}
