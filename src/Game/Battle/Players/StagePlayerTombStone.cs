namespace Climbrace.Game.Battle;

/// <summary>What is left of a climber.</summary>
public sealed class StagePlayerTombStone : Component
{
    /// <summary>Beside it stand his name and picture.</summary>
    public SceneObject UiPos = null!;

    protected override void OnCreate() => this.CheckLinks([UiPos]);
}
