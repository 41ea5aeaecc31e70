namespace Climbrace.Game.Presentation;

/// <summary>Scales a background up, keeping its proportions, until it covers its canvas.</summary>
public sealed class CoverCanvas : Component
{
    // The first frame is drawn before the first late update.
    protected override void OnEnable() => OnLateUpdate();

    protected override void OnLateUpdate()
    {
        if (Object.InParents<Canvas>() is not { } canvas || Transform.Rect is not { Width: > 0, Height: > 0 } rect)
            return;
        var ratio = canvas.Transform.Rect!.Size / rect.Size;
        float scale = Math.Max(1, Math.Max(ratio.X, ratio.Y));
        if (scale != Transform.LocalScale.Y)
            Transform.LocalScale = new(scale);
    }
}
