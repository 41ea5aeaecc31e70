namespace Climbrace.Host;

public static class GlobalExtensions
{
    /// <summary>The first component wins and outlives scene changes; the object of a later one is switched off at once and destroyed.</summary>
    public static bool Claim<T>(this Global<T?> global, T component) where T : Component
    {
        if (global.Exists && global.Value != component)
        {
            component.Object.Active = false;
            Scenes.Destroy(component.Object);
            return false;
        }

        global.Value = component;
        if (component.Transform.Parent is null)
            Scenes.Keep(component.Object);
        return true;
    }
}
