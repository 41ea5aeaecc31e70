/*
 * Adds one offset to the local position at start: padPos up to the short limit, s8Pos from the
 * long limit, and nothing in between.
 */
namespace Climbrace.Toolkit;

/// <summary>Offsets its object on short and on very tall screens.</summary>
public sealed class UIMoveByAspect : Component
{
    public Vector3 padPos;
    public Vector3 s8Pos;

    protected override void OnStart()
    {
        // Without a SetCanvasMatchMod in the scene the object stays put.
        if (Scenes.FindOfType<SetCanvasMatchMod>()?.GetRatio() is not { } ratio)
            return;
        Logger.Log(ratio);
        Transform.LocalPosition += ratio switch
        {
            <= SetCanvasMatchMod.cShortRatio => padPos,
            >= SetCanvasMatchMod.cLongRatio => s8Pos,
            _ => default,
        };
    }
}
