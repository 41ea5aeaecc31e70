namespace Climbrace.Game.Tutorial;

/// <summary>How the training teaches.</summary>
public enum TutorialVersion
{
    /// <summary>The first match begins with six steps that the player takes one by one.</summary>
    Guided,

    /// <summary>The match stops whenever there is something new to tell.</summary>
    Told,

    /// <summary>Pages to read before the first match, and a task in it.</summary>
    Read,
}
