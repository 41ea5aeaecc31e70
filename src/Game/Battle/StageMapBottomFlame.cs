using Climbrace.Game.Foundation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The flame that rises below the climbers.</summary>
public sealed class StageMapBottomFlame : Component
{
    public StageMap vMap = null!;

    protected override void OnCreate() => this.CheckLinks([vMap]);
}
