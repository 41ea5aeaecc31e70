namespace Climbrace.Host;

/// <summary>Loads texts, templates, sprites and sounds by resource path.</summary>
public static class Resources
{
    /// <summary>The start of the warning about a sprite or sound path that does not exist. Tests fail on it.</summary>
    public const string MissingWarning = "missing resource";

    /// <summary>Returns the resource, or null if the path does not exist.</summary>
    public static T? Load<T>(string path) where T : class
    {
        if (typeof(T) == typeof(string))
            return (T?)(object?)ContentFiles.Current.ReadText(path);
        if (typeof(T) == typeof(Sprite))
            return (T?)(object?)SpriteAtlas.LoadSprite(path);
        if (typeof(T) == typeof(SpriteAtlas))
            return (T?)(object?)SpriteAtlas.Load(path);
        if (typeof(T) == typeof(AudioClip))
            return (T?)(object?)AudioClip.Load(path);
        return Templates.Load(path)?.Get<T>();
    }

    /// <summary>Whether a resource of any type exists at the path.</summary>
    public static bool Has(string path) => Templates.Has(path) || ContentFiles.Current.Has(path);
}
