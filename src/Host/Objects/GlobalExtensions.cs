namespace Climbrace.Host;

public static class GlobalExtensions
{
    /// <summary>
    /// Makes the component the singleton, which survives scene changes. If there already is one, the component's object
    /// is deactivated and destroyed, and the result is false.
    /// </summary>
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
