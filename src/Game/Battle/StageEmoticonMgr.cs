using Climbrace.Game.Data;
using Climbrace.Game.Foundation;
using Climbrace.Game.Match.Sim;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The small pictures that players send each other.</summary>
public sealed class StageEmoticonMgr : Component
{
    public StageUi_UGUI vStageUi = null!;

    protected override void OnCreate() => this.CheckLinks([vStageUi]);

    /// <summary>Called once before the race, when the views of all players are there.</summary>
    public void PreCreatePrefabs()
    {
    }

    /// <summary>Called when one of another player arrives. Both numbers come from the network.</summary>
    public void ShowEmoticon(int pPlayerIdx, int pEmoticonIdx)
    {
    }

    /// <summary>Climbers pass each other in slow motion, or have passed.</summary>
    public void OnEventSlow(bool pIsSlow)
    {
    }

    /// <summary>Called for each bot, which may now answer with one of its own.</summary>
    public void CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType pType, VuzaPlayer pVuzaPlayer, VuzaPlayer? pControlPlayer)
    {
    }
}
