namespace Climbrace.Host;

/// <summary>Opacity and input settings for an object and its descendants. Nested groups combine.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>If false, descendants receive no pointer events but still block them for what is behind.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>If false, touches pass through the whole group.</summary>
    public bool IsTouchable { get; set; } = true;

    internal static bool Allows(SceneObject item)
    {
        for (var at = item.Transform; at is not null; at = at.Parent)
            if (at.Object.IsPendingDestroy
                || at.Object.Get<CanvasGroup>() is { IsActiveAndEnabled: true, IsInteractable: false })
                return false;
        return true;
    }
}

/// <summary>Clips the drawing and the hit tests of its descendants to its rectangle.</summary>
public sealed class Mask : Component;
