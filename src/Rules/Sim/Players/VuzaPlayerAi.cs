namespace Climbrace.Rules.Sim;

/// <summary>The simplest automatic player, for trying out a course or a rule: it attempts a jump on every step.</summary>
public sealed class VuzaPlayerAi(VuzaPlayer pPlayer)
{
    public VuzaPlayer aPlayer { get; } = pPlayer;
    public bool aIsTurnOn { get; private set; }

    public void TurnOn() => aIsTurnOn = true;

    public void TurnOff() => aIsTurnOn = false;

    /// <summary>Call before each step of the room.</summary>
    public void Update()
    {
        if (aIsTurnOn)
            aPlayer.Jump();
    }
}
