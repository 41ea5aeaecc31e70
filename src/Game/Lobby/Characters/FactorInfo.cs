using Climbrace.Rules.Sim;
using static Climbrace.Rules.Data.VuzaUpgradeUISpec;

namespace Climbrace.Game.Lobby;

/// <summary>The gauge values of one of a character's five stats.</summary>
/// <param name="vFactor">The upgrade level, 0 to 2.</param>
/// <param name="vMaxGauge">The highest fill that the stat can reach, 0 to 1.</param>
/// <param name="vFillGauge">The fill at the current level, 0 to 1.</param>
public sealed record FactorInfo(int vFactor, float vMaxGauge, float vFillGauge)
{
    /// <summary>One rank for each whole eighth of the gauge.</summary>
    public StatRank vStatRank => (StatRank)Math.Min((int)(vFillGauge * (int)StatRank.Count), (int)StatRank.SPlus);

    public bool aIsMax => vFactor > 1;

    // The margin keeps rounding errors from turning 53% into 52.
    public int aPercent => (int)(vFillGauge * 100 + .001f);

    public static FactorInfo NewInstance(VuzaCharacter pCharacter, FactorType pType)
    {
        var spec = pCharacter.aVuzaCharacterSpec.aUpgradeUISpec!;
        var (level, max, fills) = pType switch
        {
            FactorType.Jump => (pCharacter.aJumpFactor, spec.aJumpMaxGauge, spec.aJumpGauge),
            FactorType.Spring => (pCharacter.aSpringFactor, spec.aSpringMaxGauge, spec.aSpringGauge),
            FactorType.SkillA => (pCharacter.aSkillAFactor, spec.aSkillAMaxGauge, spec.aSkillAGauge),
            FactorType.SkillB => (pCharacter.aSkillBFactor, spec.aSkillBMaxGauge, spec.aSkillBGauge),
            _ => (pCharacter.aDelayFactor, spec.aDelayMaxGauge, spec.aDelayGauge),
        };
        return new(level, Math.Min(1, max / 100), Math.Min(1, fills[level] / 100));
    }

    /// <summary>The text key of a stat's name.</summary>
    public static string GetTitleKey(FactorType pType) => $"PlayerInfoPanel_Stat{(char)('A' + (int)pType)}";

    public static Sprite? GetIcon(VuzaCharacter pCharacter, FactorType pType) => pType switch
    {
        FactorType.Jump => Ui.SpriteAt("Item/Item_JumpBoost/item"),
        FactorType.Spring => Ui.SpriteAt("Item/Item_Spring/item"),
        FactorType.Delay => Ui.SpriteAt("Common/icon-fast"),
        _ => Spawner.sGetSkillIcon(pCharacter.aVuzaCharacterSpec.aComboSkillSpecs[pType - FactorType.SkillA]?.aIconName),
    };
}
