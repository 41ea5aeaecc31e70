using Climbrace.Game.Match.Sim;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>A player's place on the ladder of heights.</summary>
public sealed class StagePlayerHeightSlider_UGUI : Component
{
    /// <summary>On the slider's own object. "GameOver" greys it, "Idle" brings it back.</summary>
    public Animator? vGameOverAni { get; private set; }

    public VuzaPlayer? aVuzaPlayer { get; private set; }
    public bool aIsShowHeightSlider { get; private set; }

    protected override void OnCreate() => vGameOverAni = Object.Get<Animator>();

    /// <summary>Called once, when the player's view is made.</summary>
    public void Init(VuzaPlayer pVuzaPlayer)
    {
        aVuzaPlayer = pVuzaPlayer;
        ShowHeightSlider(true);
    }

    public void ShowHeightSlider(bool pIsShow)
    {
        aIsShowHeightSlider = pIsShow;
        Object.Active = pIsShow;
    }

    /// <summary>Called every frame with the mean height of all climbers.</summary>
    public void UpdateHeight(int pAvgHeight)
    {
    }

    /// <summary>Marks the player while his great skill works.</summary>
    public void ActiveCombo2Skill(bool pActive)
    {
    }
}
