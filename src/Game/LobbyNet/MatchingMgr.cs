namespace Climbrace.Game.LobbyNet;

/// <summary>The controller of the matching scene.</summary>
public sealed class MatchingMgr : Component
{
    public enum ResultType { Clear, Win, Lose, Draw }
}
