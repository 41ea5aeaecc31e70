namespace Climbrace.Game.Battle;

/// <summary>Marks where a player died.</summary>
public sealed class StagePlayerTombStone : Component
{
    /// <summary>Anchor for the player's name and portrait.</summary>
    public SceneObject UiPos = null!;

    protected override void OnCreate() => this.CheckLinks([UiPos]);
}
