namespace Climbrace.Game.Tutorial;

/// <summary>The phases of the guided first match, in the order of the tutorial sheet.</summary>
public enum GuidedPhase
{
    /// <summary>Ends with the landing after the first jump.</summary>
    Jump,

    /// <summary>Ends when the player has walked off the platform.</summary>
    LandHigher,

    /// <summary>The only phase whose touch advances to the next one immediately.</summary>
    LandLower,

    /// <summary>This phase and the next end with the landing after a skill.</summary>
    Skill,
    HyperSkill,

    /// <summary>The guidance is over and the player races freely.</summary>
    Race,
}
