namespace Climbrace.Game.Foundation;

public static class SingletonExtensions
{
    /// <summary>Returns the singleton, or logs an error and returns null if there is none.</summary>
    public static T? GetOrLogError<T>(this Global<T?> pSingleton) where T : Component
    {
        if (!pSingleton.Exists)
            Logger.LogError("cSingleton == null");
        return pSingleton.Value;
    }
}
