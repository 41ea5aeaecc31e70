/*
 * Draws the gauge along two separate paths. UpdateJumpCharge moves the bar and the needle from one
 * percentage, while UpdateComboCount writes the labels, lights the dial's steps and, if the next
 * skill has changed, swaps the gauge's sprites. The paths share no state, so their calls may come
 * in any order.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Toolkit;

/// <summary>
/// A dial that shows the combo's progress towards the next skill, with a needle and a bar for the jump charge.
/// </summary>
public sealed class StagePlayerHud : StagePlayerHudBase
{
    private const string cSpriteFolder = "Gauge/";

    public SceneObject vGaugeRoot = null!;
    public Slider vChargeGauge = null!;

    // The bar's values at 0 and 100 per cent of charge.
    public float vChargeGaugeMin = .4f;
    public float vChargeGaugeMax = .92f;

    public Text vComboCountLabel = null!;
    public Text vComboPercentLabel = null!;
    public Image vSkillGaugeBackground = null!;
    public Transform vSkillGaugeArrowRoot = null!;
    public Image vSkillGaugeArrow = null!;

    // The needle's angles at 0 and 100 per cent of charge, in degrees.
    public float vSkillGaugeArrowRotationMin;
    public float vSkillGaugeArrowRotationMax = -180;

    /// <summary>The dial's steps, in the order in which they light up.</summary>
    public Image[] vSkillGaugeGradationSprites = [];

    // The sprites of the gauge, indexed by the skill that fires next.
    public string[] vSkillGaugeBackgroundSpriteNames = ["gauge_bg_01", "gauge_bg_02", "gauge_bg_02"];
    public string[] vSkillGaugeArrowSpriteNames = ["gauge_arrow_01", "gauge_arrow_02", "gauge_arrow_02"];
    public string[] vSkillGaugeGradationSpriteNames = ["gauge_skill_01", "gauge_skill_02", "gauge_skill_02"];

    public bool aIsShowGauge => vGaugeRoot.Active;

    /// <summary>
    /// The skill whose sprites are showing. The initial -1 matches no valid index, so the first
    /// UpdateComboCount loads the sprites.
    /// </summary>
    private int mReadyToSkillIdx = -1;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([
            vGaugeRoot, vChargeGauge, vComboCountLabel, vComboPercentLabel, vSkillGaugeBackground,
            vSkillGaugeArrowRoot, vSkillGaugeArrow]);
        if (vSkillGaugeGradationSprites.Length == 0)
            Logger.LogError($"vSkillGaugeGradationSprites is empty - {this}");
        this.CheckCount(vSkillGaugeBackgroundSpriteNames, VuzaCharacterSpec.cMaxComboSkillCount);
        this.CheckCount(vSkillGaugeArrowSpriteNames, VuzaCharacterSpec.cMaxComboSkillCount);
        this.CheckCount(vSkillGaugeGradationSpriteNames, VuzaCharacterSpec.cMaxComboSkillCount);
        ShowGauge(true);
    }

    public void ShowGauge(bool pIsShow) => vGaugeRoot.Active = pIsShow;

    public void UpdateJumpCharge(int pChargePercent)
    {
        // Dividing by 100f keeps the fraction that an integer division would lose. The clamp holds
        // bar and needle within their end values, so 130 per cent looks like 100.
        float charge = Math.Clamp(pChargePercent / 100f, 0, 1);
        // With the default limits, a charge of 50 per cent sets the bar to .66 and turns the
        // needle to -90 degrees.
        vChargeGauge.Value = float.Lerp(vChargeGaugeMin, vChargeGaugeMax, charge);
        vSkillGaugeArrowRoot.LocalEuler =
            new(0, 0, float.Lerp(vSkillGaugeArrowRotationMin, vSkillGaugeArrowRotationMax, charge));
    }

    public void UpdateComboCount(int pComboCount, int pReadyToSkillIdx, int pReadyToSkillPercent)
    {
        // Sprites are looked up only when the skill changes, as this method may be called for each
        // change of the count.
        if (pReadyToSkillIdx != mReadyToSkillIdx)
            _UpdateReadyToSkill(pReadyToSkillIdx);
        vComboCountLabel.Write($"{pComboCount}");
        vComboPercentLabel.Write($"{pReadyToSkillPercent}%");

        // Multiplies before the integer division, which rounds down: with 10 steps, 57 per cent
        // gives 570 / 100 = 5 lit steps, and the last step lights only at 100. Dividing first
        // would give 0 for anything below 100.
        int litCount = pReadyToSkillPercent * vSkillGaugeGradationSprites.Length / 100;
        for (int i = 0; i < vSkillGaugeGradationSprites.Length; i++)
            vSkillGaugeGradationSprites[i].Object.Active = i < litCount;
    }

    /// <summary>
    /// The index is used unchecked in the three name arrays, so it must be valid in each of them;
    /// -1 would throw.
    /// </summary>
    private void _UpdateReadyToSkill(int pReadyToSkillIdx)
    {
        mReadyToSkillIdx = pReadyToSkillIdx;
        vSkillGaugeBackground.Show(cSpriteFolder + vSkillGaugeBackgroundSpriteNames[pReadyToSkillIdx]);
        vSkillGaugeArrow.Sprite = Ui.SpriteAt(cSpriteFolder + vSkillGaugeArrowSpriteNames[pReadyToSkillIdx]);
        foreach (var step in vSkillGaugeGradationSprites)
            step.Sprite = Ui.SpriteAt(cSpriteFolder + vSkillGaugeGradationSpriteNames[pReadyToSkillIdx]);
    }
}
