namespace Climbrace.Game.Battle;

/// <summary>The camera that climbs, with the one behind it that shows sky and scenery.</summary>
public sealed class StageScrollCamera : Component
{
    public Camera vMainCamera = null!, vBackgroundCamera = null!;

    /// <summary>The layers that the main camera shows: always, and while the player's own skill is shown.</summary>
    public int basicMask, skillMask;

    protected override void OnCreate() => this.CheckLinks([vMainCamera, vBackgroundCamera]);

    public void SetSkillLayer() => vMainCamera.CullingMask = skillMask;

    public void SetBasicLayer() => vMainCamera.CullingMask = basicMask;
}
