namespace Climbrace.Rules.Sim;

/// <summary>Decides the time limit of a race and whose clock it follows.</summary>
public enum GameMode
{
    TimeAttack,
    NoLimit,
    Tutorial,
}
