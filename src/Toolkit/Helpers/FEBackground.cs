/*
 * Divides the screen size by the scale of the enclosing canvas and rounds up, so that no fraction
 * of a unit stays uncovered; without a canvas the graphic keeps its size.
 */
namespace Climbrace.Toolkit;

/// <summary>Sizes a graphic to cover the screen, in the first frame.</summary>
public sealed class FEBackground : Component
{
    public Graphic? vBackground;

    protected override void OnCreate()
    {
        if (vBackground is null)
            Log.Error($"Not Exist Background Texture - {Object.Name}");
    }

    protected override void OnStart()
    {
        if (vBackground is null || Object.InParents<Canvas>() is not { } root)
            return;
        var size = Screen.Size / root.Scale;
        vBackground.Size = new(MathF.Ceiling(size.X), MathF.Ceiling(size.Y));
    }
}
