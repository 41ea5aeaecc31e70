namespace Climbrace.Game.Match.Sim;

public enum VuzaMapItemType
{
    Spring,
    Slow,
    ComboUp,
    ComboBoost,
    Barrier,
    JumpBoost,
}
