namespace Climbrace.Game.App;

/// <summary>How the matching or the battle scene was entered.</summary>
public enum GamePhase { None, NewGame, RetryGame, StageTest, EndGame }
