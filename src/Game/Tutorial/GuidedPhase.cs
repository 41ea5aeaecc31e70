namespace Climbrace.Game.Tutorial;

/// <summary>The phases of the guided first match, as its tutorial has them.</summary>
public enum GuidedPhase
{
    /// <summary>Ends with the landing after the first jump.</summary>
    Jump,

    /// <summary>Ends when the climber has walked off his platform.</summary>
    LandHigher,

    /// <summary>The only one whose touch leads straight to the next: nothing has to happen in between.</summary>
    LandLower,

    /// <summary>This and the next one end with the landing after a skill.</summary>
    Skill,
    GreatSkill,

    /// <summary>From here on the player is on his own.</summary>
    Race,
}
