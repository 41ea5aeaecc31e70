namespace Climbrace.Rules.Data;

/// <summary>The effects of an accessory, as a value per effect type.</summary>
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

    /// <summary>The effect values, in insertion order.</summary>
    public OrderedDictionary<EffectType, int> aEffects { get; } = [];

    public void Set(EffectType pType, int pValue)
    {
        if (pType != EffectType.None)
            aEffects[pType] = pValue;
    }

    public int Get(EffectType pType) => aEffects.GetValueOrDefault(pType);

    /// <summary>The first effect's value, which is the one shown in the accessory's description.</summary>
    public string GetEffectValueString() => aEffects.Count > 0 ? $"{aEffects.GetAt(0).Value}" : "";
}

/// <summary>The summed effects of all accessories that trigger together.</summary>
public sealed class VuzaAccOptionEffectAccum : VuzaAccOptionEffect
{
    /// <summary>The contributing accessories, highest grade first.</summary>
    public IReadOnlyList<VuzaAccSpec> aAccSpecList => mAccSpecList;

    private readonly List<VuzaAccSpec> mAccSpecList = [];

    public void Accumulate(VuzaAccSpec pAccSpec)
    {
        foreach (var (type, value) in pAccSpec.aEffect.aEffects)
            aEffects[type] = Get(type) + value;

        int index = mAccSpecList.FindIndex(spec => spec.aGrade < pAccSpec.aGrade);
        mAccSpecList.Insert(index < 0 ? mAccSpecList.Count : index, pAccSpec);
    }
}
