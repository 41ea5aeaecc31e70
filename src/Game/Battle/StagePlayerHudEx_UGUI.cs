using Climbrace.Game.Data;
using Climbrace.Game.Foundation;
using Climbrace.Game.Match.Sim;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>What floats beside a climber: the combo gauges of the player, name and picture of the opponent.</summary>
public sealed class StagePlayerHudEx_UGUI : Component
{
    public SceneObject vGaugeRoot = null!;

    /// <summary>Fades name and picture of the opponent.</summary>
    public CanvasGroup infoRootCanvas = null!;

    /// <summary>Moved after the climber in every frame.</summary>
    public Transform aTransform => Transform;

    /// <summary>Points at the player until he jumps for the first time.</summary>
    public SceneObject? vMyPlayerArrow;

    public VuzaPlayer? aVuzaPlayer { get; private set; }
    public bool aIsShowGauge { get; private set; }

    protected override void OnCreate() => this.CheckLinks([vGaugeRoot, infoRootCanvas]);

    /// <summary>Called once, when the player's view is made.</summary>
    public void Init(VuzaPlayer pVuzaPlayer) => aVuzaPlayer = pVuzaPlayer;

    public void ShowGauge(bool pIsShow)
    {
        aIsShowGauge = pIsShow;
        vGaugeRoot.Active = pIsShow;
    }

    /// <summary>Called at every change of the combo, and once at the beginning.</summary>
    public void UpdateComboCount(VuzaSkillSpec?[] pVuzaSkillSpecs, int pReadyToSkillIdx, int pComboCount, bool pComboFail)
    {
    }

    /// <summary>A skill carries the climber aside.</summary>
    public void ShowDirectionArrow(bool pIsLeft)
    {
    }

    public void HideDirectionArrow()
    {
    }

    /// <summary>Moves name and picture beside the tomb.</summary>
    public void TransInfoRootDie(Vector2 pPosition)
    {
    }
}
