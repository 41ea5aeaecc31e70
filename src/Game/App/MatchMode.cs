namespace Climbrace.Game.App;

/// <summary>A match against a random opponent, against a chosen one, or for the league.</summary>
public enum MatchMode { PvP, PvPTarget, Ranking }
