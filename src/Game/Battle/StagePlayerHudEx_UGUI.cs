using Climbrace.Game.Foundation;
using Climbrace.Game.Match.Sim;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>What floats beside a climber: the combo gauges of the player, name and picture of the opponent.</summary>
public sealed class StagePlayerHudEx_UGUI : Component
{
    public SceneObject vGaugeRoot = null!;

    public VuzaPlayer? aVuzaPlayer { get; private set; }
    public bool aIsShowGauge { get; private set; }

    protected override void OnCreate() => this.CheckLinks([vGaugeRoot]);

    /// <summary>Called once, when the player's view is made.</summary>
    public void Init(VuzaPlayer pVuzaPlayer) => aVuzaPlayer = pVuzaPlayer;

    public void ShowGauge(bool pIsShow)
    {
        aIsShowGauge = pIsShow;
        vGaugeRoot.Active = pIsShow;
    }
}
