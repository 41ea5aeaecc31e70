using Climbrace.Game.Foundation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The camera that climbs, with the one behind it that shows the sky.</summary>
public sealed class StageScrollCamera : Component
{
    public Camera vMainCamera = null!, vBackgroundCamera = null!;

    public int basicMask, skillMask;

    /// <summary>While the player's own skill is shown, his rival is not.</summary>
    public void SetSkillLayer() => vMainCamera.CullingMask = skillMask;

    public void SetBasicLayer() => vMainCamera.CullingMask = basicMask;

    protected override void OnCreate() => this.CheckLinks([vMainCamera, vBackgroundCamera]);
}
