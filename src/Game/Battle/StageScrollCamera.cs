using Climbrace.Game.Foundation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The camera that climbs, with the one behind it that shows the sky.</summary>
public sealed class StageScrollCamera : Component
{
    public Camera vMainCamera = null!, vBackgroundCamera = null!;

    protected override void OnCreate() => this.CheckLinks([vMainCamera, vBackgroundCamera]);
}
