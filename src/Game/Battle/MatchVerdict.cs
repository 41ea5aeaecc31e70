namespace Climbrace.Game.Battle;

/// <summary>The outcome of a match for the local player.</summary>
public enum MatchVerdict { Win, Lose, Draw }
