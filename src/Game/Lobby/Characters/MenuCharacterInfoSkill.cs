using Climbrace.Rules.Sim;
using static Climbrace.Rules.Data.VuzaUpgradeUISpec;

namespace Climbrace.Game.Lobby;

/// <summary>Shows a combo skill and its height at the character's level.</summary>
public sealed class MenuCharacterInfoSkill
{
    public Image vIconSkill = null!;
    public Text vSkillName = null!;
    public Text vTextCombo = null!;
    public Text vDistance = null!;
    public Image? vDescIcon;
    public Text? vDesc;

    /// <param name="pType">Skill A or skill B.</param>
    public void Show(VuzaCharacter pCharacter, FactorType pType)
    {
        var skill = pCharacter.aVuzaCharacterSpec.aComboSkillSpecs[pType - FactorType.SkillA]!;
        int reach = _GetReach(skill, pCharacter.GetUpgradeFactor(skill));
        vIconSkill.Sprite = Spawner.sGetSkillIcon(skill.aIconName);
        vSkillName.Localize(skill.aLabelKey);
        vTextCombo.Localize("Ui_Char_Combo", skill.aComboCount);
        vDistance.Write($"{reach}m");
        vDescIcon?.Sprite = vIconSkill.Sprite;
        vDesc?.Localize(skill.aDescKey, reach);
    }

    /// <summary>How far the skill rises, in metres.</summary>
    private static int _GetReach(VuzaSkillSpec pSkill, int pLevel) => pLevel == 0
        ? pSkill.aSkillJumpParam!.aDisplayJumpUpDistance
        : GameConfig.get.GetRecordHeight(pSkill.aUpgradeValueSepc!.aUpgradeValue[pLevel - 1])
            * pSkill.aSkillJumpParam!.aMaxJumpCount;
}

/// <summary>Shows the rank letters of the jump, the spring and both skills.</summary>
public sealed class MenuCharacterInfoRank
{
    public const int cCount = 4;

    /// <summary>Indexed by <see cref="FactorType"/>, as are the ranks.</summary>
    public Image[] vIcons = [];

    public Image[] vRanks = [];

    public void Show(VuzaCharacter pCharacter)
    {
        for (int i = 0; i < cCount; i++)
        {
            vIcons[i].Sprite = FactorInfo.GetIcon(pCharacter, (FactorType)i);
            vRanks[i].Sprite = Spawner.sGetCharacterRankIcon(FactorInfo.NewInstance(pCharacter, (FactorType)i).vStatRank);
        }
    }
}
