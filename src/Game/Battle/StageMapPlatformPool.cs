using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Keeps the views of platforms that left the screen.</summary>
public sealed class StageMapPlatformPool : Component;
