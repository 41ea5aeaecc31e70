using Climbrace.Game.App;

namespace Climbrace.Game.Tutorial;

/// <summary>The lobby's card that counts the tutorial wins.</summary>
public sealed class TutorialTrainingProgress : Component
{
    public Text vNowProgress = null!;
    public Text vGoalProgress = null!;
    public Slider vGauge = null!;

    protected override void OnCreate() => this.CheckLinks([vNowProgress, vGoalProgress, vGauge]);

    protected override void OnEnable()
    {
        int wins = GameManager.main.vUserData.aTutorialWinCount;
        int goal = GameConfig.get.aConfigTutorialWinCount;
        vNowProgress.Write($"{wins}");
        vGoalProgress.Write($"{goal}");
        vGauge.Value = wins * 100 / goal / 100f;
    }

    /// <summary>The card stays hidden once the tutorial is cleared.</summary>
    public void CheckSetActive(bool pActive) => Object.Active = pActive && !GameManager.main.vUserData.IsClearTutorial();
}
