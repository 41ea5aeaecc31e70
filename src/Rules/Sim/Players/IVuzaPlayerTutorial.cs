namespace Climbrace.Rules.Sim;

/// <summary>The help that a training match gives its player. Everybody else has none.</summary>
public interface IVuzaPlayerTutorial
{
    /// <summary>Asked when the run would end; true when it goes on.</summary>
    bool CheckRevive();

    /// <summary>Asked when a landing would break the combo; true when it is kept.</summary>
    bool CheckJump();

    /// <summary>Asked when a combo skill fires; true when it has to wait.</summary>
    bool CheckSkillUse(VuzaSkillSpec pSkillSpec);

    void OnLanding(VuzaObject.JumpState pLastJumpState);

    void OnUpdateCombo(int pComboCount);

    /// <summary>Lifts him out of his fall.</summary>
    void OnTutorialRevive();

    /// <summary>Fires the skill that had to wait.</summary>
    void OnActiveTutorialSkill();
}
