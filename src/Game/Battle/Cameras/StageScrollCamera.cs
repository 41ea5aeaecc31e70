namespace Climbrace.Game.Battle;

/// <summary>The scrolling main camera, and the background camera for sky and scenery.</summary>
public sealed class StageScrollCamera : Component
{
    public Camera vMainCamera = null!;
    public Camera vBackgroundCamera = null!;

    // Culling masks of the main camera: the normal one, and the one for the local player's skill.
    public int basicMask;
    public int skillMask;

    protected override void OnCreate() => this.CheckLinks([vMainCamera, vBackgroundCamera]);

    public void SetSkillLayer() => vMainCamera.CullingMask = skillMask;

    public void SetBasicLayer() => vMainCamera.CullingMask = basicMask;
}
