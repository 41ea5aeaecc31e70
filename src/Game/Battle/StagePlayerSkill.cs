using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>How one combo skill of a character is shown.</summary>
public class StagePlayerSkill : Component
{
    /// <summary>0 for the smaller skill, 1 for the great one.</summary>
    public int aComboSkillIdx { get; private set; }

    public bool aIsHyperSkill => aComboSkillIdx != 0;

    public virtual void OnCreate(int pComboSkillIdx) => aComboSkillIdx = pComboSkillIdx;
}
