using Climbrace.Game.Foundation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The screens that come in while a climber plays a combo skill.</summary>
public sealed class StagePlayerSkillControl : Component
{
    public StageScrollCamera StageScrollCamera = null!;

    protected override void OnCreate() => this.CheckLinks([StageScrollCamera]);
}
