namespace Climbrace.Rules.Data;

/// <summary>What makes a runner jump: a tap, or a press that charges until it is let go.</summary>
public enum GameInputType { Touch, Charge }
