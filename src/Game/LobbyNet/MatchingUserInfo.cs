namespace Climbrace.Game.LobbyNet;

/// <summary>One player's card in the matching scene.</summary>
public sealed class MatchingUserInfo : Component
{
    public enum ReMatchingState { Idle, Request, Exit }
}
