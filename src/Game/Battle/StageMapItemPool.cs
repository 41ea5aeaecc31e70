using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Keeps the views of items that left the screen or were taken.</summary>
public sealed class StageMapItemPool : Component;
