using Climbrace.Host;

namespace Climbrace.Game.Social;

/// <summary>Leads new players through the game.</summary>
public sealed class TutorialManager : Component
{
    /// <summary>What guides the player now.</summary>
    public TutorialUIControl? aActiveTutorial { get; set; }
}

/// <summary>Plays the phases of one tutorial.</summary>
public sealed class TutorialUIControl : Component;
