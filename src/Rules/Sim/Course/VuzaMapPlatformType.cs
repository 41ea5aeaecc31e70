namespace Climbrace.Rules.Sim;

/// <summary>Moving platforms use only the first five types. Ground is used only for the starting platform.</summary>
public enum VuzaMapPlatformType
{
    Normal,
    Spring,
    Mud,
    ConveyerLeft,
    ConveyerRight,
    TrapBlock,
    TrapHole,
    TrapSpring,
    Ground,
}

public enum VuzaMapPlatformTrapType
{
    Block,
    Hole,
    Spring,
    None,
}

/// <summary>A trap's effect on a body. Reaction is visual only, for example when an accessory blocks the trap.</summary>
public enum VuzaMapPlatformTrapEvent
{
    None,
    Fall,
    SuperJump,
    Reaction,
}
