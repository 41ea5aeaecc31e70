/*
 * Adds percentages to the inherited gauge. The new UpdateComboCount first passes its values to the
 * inherited overload, with pComboFail off, and then writes the labels of the face that aIsFaceB
 * reports.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Toolkit;

/// <summary>
/// The game's two-faced combo gauge with a percentage for each bar, and without the flash for a broken combo.
/// </summary>
public sealed class StagePlayerHudEx : StagePlayerHudEx_UGUI
{
    public Text vComboAPercentLabelA = null!;
    public Text vComboAPercentLabelB = null!;
    public Text vComboBPercentLabelB = null!;

    protected override void OnCreate()
    {
        this.CheckLinks([vComboAPercentLabelA, vComboAPercentLabelB, vComboBPercentLabelB]);
        base.OnCreate();
    }

    public void UpdateComboCount(VuzaSkillSpec?[] pVuzaSkillSpecs, int pReadyToSkillIdx, int pComboCount)
    {
        UpdateComboCount(pVuzaSkillSpecs, pReadyToSkillIdx, pComboCount, pComboFail: false);
        // Face B has a label for skill B only, so the entry for skill A may be null here while
        // that face shows.
        if (!aIsFaceB)
            _WritePercent(vComboAPercentLabelA, pVuzaSkillSpecs[(int)SkillType.SkillA]!, pComboCount);
        _WritePercent(
            aIsFaceB ? vComboBPercentLabelB : vComboAPercentLabelB, pVuzaSkillSpecs[(int)SkillType.SkillB]!, pComboCount);
    }

    /// <summary>
    /// The remainder restarts the percentage after each full round: with 5 combos per skill, a
    /// count of 7 leaves 2 and shows 40%, and a count of 10 shows 0%.
    /// </summary>
    private static void _WritePercent(Text pLabel, VuzaSkillSpec pSkill, int pComboCount) =>
        pLabel.Write($"{MathF.Round(pComboCount % pSkill.aComboCount * 100f / pSkill.aComboCount)}%");
}
