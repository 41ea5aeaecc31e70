using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Keeps the views of the background's blocks.</summary>
public sealed class StageMapBlockPool : Component;
