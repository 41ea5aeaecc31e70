namespace Climbrace.Host;

/// <summary>Rules for an object and all below it. Groups inside one another add up.</summary>
public sealed class CanvasGroup : Component
{
    /// <summary>Opacity.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Off, nothing in it hears the pointer. It keeps its touches from what lies below.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Off, touches go through all of it to what lies below.</summary>
    public bool IsTouchable { get; set; } = true;

    internal static bool Allows(SceneObject item)
    {
        for (var at = item.Transform; at is not null; at = at.Parent)
            if (at.Object.IsPendingDestroy || at.Object.Get<CanvasGroup>() is { IsActiveAndEnabled: true, IsInteractable: false })
                return false;
        return true;
    }
}

/// <summary>Cuts off what lies below its object and outside its rectangle, for the eye and for the finger.</summary>
public sealed class Mask : Component;
