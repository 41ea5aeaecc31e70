using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The root of every effect template: where the effect is placed and how long it lives.</summary>
public class StageFx : Component;
