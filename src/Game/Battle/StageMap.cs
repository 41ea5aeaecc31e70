using Climbrace.Game.Foundation;
using Climbrace.Game.Match.Sim;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Shows the course of the climber that is followed.</summary>
public sealed class StageMap : Component
{
    public Stage vStage = null!;

    /// <summary>The object of the pool has the views on the screen below its second child.</summary>
    public StageMapPlatformPool vPlatformPool = null!;

    public StageMapItemPool vItemPool = null!;
    public StageMapBlockPool vBlockPool = null!;
    public StageMapBottomFlame vBottomFlame = null!;

    /// <summary>None before the first load.</summary>
    public VuzaMap? aVuzaMap { get; private set; }

    protected override void OnCreate() => this.CheckLinks([vStage, vPlatformPool, vItemPool, vBlockPool, vBottomFlame]);

    /// <summary>Called when the room is entered, and whenever another climber is followed.</summary>
    public void Load(VuzaMap pVuzaMap) => aVuzaMap = pVuzaMap;

    /// <summary>Fills the pools over many frames, before the race.</summary>
    public IEnumerator PreCreatePrefabs()
    {
        yield return null;
    }
}
