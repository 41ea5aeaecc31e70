namespace Climbrace.Host;

/// <summary>Loads by resource path: texts, templates, pictures, sounds.</summary>
public static class Resources
{
    /// <summary>The resource, or none when the path leads nowhere.</summary>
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

    /// <summary>Whether anything lies there, of whatever kind.</summary>
    public static bool Has(string path) => Templates.Has(path) || ContentFiles.Current.Has(path);
}
