/*
 * Kinds of course item; each item draws its kind when created.
 */
namespace Climbrace.Rules.Sim;

public enum VuzaMapItemType
{
    Spring,
    Slow,
    ComboUp,
    ComboBoost,
    Barrier,
    JumpBoost,
}
