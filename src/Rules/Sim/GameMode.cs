namespace Climbrace.Rules.Sim;

/// <summary>Selects a race's time limit and the clock that drives it.</summary>
public enum GameMode
{
    TimeAttack,
    NoLimit,
    Tutorial,
}
