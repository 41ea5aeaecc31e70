namespace Climbrace.Rules.Sim;

/// <summary>Wants to jump at every moment: the simplest player, to try out a course or a rule with.</summary>
public sealed class VuzaPlayerAi(VuzaPlayer pPlayer)
{
    public VuzaPlayer aPlayer { get; } = pPlayer;
    public bool aIsTurnOn { get; private set; }

    public void TurnOn() => aIsTurnOn = true;

    public void TurnOff() => aIsTurnOn = false;

    /// <summary>Before each step of the room.</summary>
    public void Update()
    {
        if (aIsTurnOn)
            aPlayer.Jump();
    }
}
