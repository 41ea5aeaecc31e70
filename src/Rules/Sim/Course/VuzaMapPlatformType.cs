namespace Climbrace.Rules.Sim;

/// <summary>Moving platforms take the first five, random static ones all but the last; the ground lies only under the start.</summary>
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

/// <summary>What a trap does to a body. A reaction is only shown: the body's accessory has overcome the trap.</summary>
public enum VuzaMapPlatformTrapEvent
{
    None,
    Fall,
    SuperJump,
    Reaction,
}
