namespace Climbrace.Rules.Sim;

/// <summary>Hooks through which a tutorial match assists its player.</summary>
public interface IVuzaPlayerTutorial
{
    /// <summary>Called when the run would end. Returns true to keep the player alive.</summary>
    bool CheckRevive();

    /// <summary>Called when a landing would break the combo. Returns true to keep the combo.</summary>
    bool CheckJump();

    /// <summary>Called when a combo skill fires. Returns true to postpone the skill.</summary>
    bool CheckSkillUse(VuzaSkillSpec pSkillSpec);

    void OnLanding(VuzaObject.JumpState pLastJumpState);

    void OnUpdateCombo(int pComboCount);

    /// <summary>Rescues the player from a fall.</summary>
    void OnTutorialRevive();

    /// <summary>Fires the postponed skill.</summary>
    void OnActiveTutorialSkill();
}
