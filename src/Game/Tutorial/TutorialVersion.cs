namespace Climbrace.Game.Tutorial;

/// <summary>The three tutorial styles; the game config selects one.</summary>
public enum TutorialVersion
{
    /// <summary>The first match begins with six steps that the player takes one by one.</summary>
    Guided,

    /// <summary>The match pauses to explain each new mechanic.</summary>
    Explained,

    /// <summary>Pages before the first match, and missions during it.</summary>
    Pages,
}
