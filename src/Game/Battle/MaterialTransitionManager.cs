using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Leads the look of the scene through a few stages.</summary>
public sealed class MaterialTransitionManager : Component;
