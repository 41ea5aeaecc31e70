namespace Climbrace.Rules.Data;

/// <summary>How the player jumps: by tapping, or by holding to charge and releasing.</summary>
public enum GameInputType { Touch, Charge }
