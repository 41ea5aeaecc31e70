using Climbrace.Game.Foundation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Makes the short effects of a race and keeps them for the next use.</summary>
public sealed class StageFxManager : Component
{
    public Stage vStage = null!;

    /// <summary>Parents of effects that no climber carries, and of those that are made ahead.</summary>
    public Transform vGlobalFxRoot = null!, vPreLoadingFxRoot = null!;

    protected override void OnCreate() => this.CheckLinks([vStage, vGlobalFxRoot, vPreLoadingFxRoot]);
}
