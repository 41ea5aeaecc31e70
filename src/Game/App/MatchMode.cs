namespace Climbrace.Game.App;

/// <summary>Against anybody, against somebody chosen, or for the league.</summary>
public enum MatchMode { PvP, PvPTarget, Ranking }
