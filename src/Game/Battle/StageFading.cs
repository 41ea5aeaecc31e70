using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>A screen that darkens or lights the course while a skill is shown.</summary>
public sealed class StageFading : Component
{
    /// <summary>Covers the picture, or opens it again.</summary>
    public void FadeOut(bool pIsFadeOut, bool pActive)
    {
    }
}
