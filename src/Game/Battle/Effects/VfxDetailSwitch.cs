using Climbrace.Game.App;

namespace Climbrace.Game.Battle;

/// <summary>
/// Deactivates its object at creation if the effects option is off. Put it on an object that nothing else activates.
/// </summary>
public sealed class VfxDetailSwitch : Component
{
    protected override void OnCreate()
    {
        if (GameManager.main is { aIsEffectOn: false })
            Object.Active = false;
    }
}
