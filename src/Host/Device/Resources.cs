using System.Text;

namespace Climbrace.Host;

/// <summary>Loads by resource path: texts, templates, pictures, sounds.</summary>
public static class Resources
{
    private static readonly Global<ContentFiles> Current = new(ContentFiles.FromProgram);

    public static ContentFiles Files { get => Current.Value; set => Current.Value = value; }

    /// <summary>The resource, or none when the path leads nowhere.</summary>
    public static T? Load<T>(string path) where T : class
    {
        if (typeof(T) == typeof(string))
            return Files.Read(path) is { } bytes ? (T)(object)ReadText(bytes) : null;
        if (typeof(T) == typeof(Sprite))
            return (T?)(object?)SpriteAtlas.LoadSprite(path);
        if (typeof(T) == typeof(SpriteAtlas))
            return (T?)(object?)SpriteAtlas.Load(path);
        if (typeof(T) == typeof(AudioClip))
            return (T?)(object?)AudioClip.Load(path);
        return Templates.Load(path)?.Get<T>();
    }

    /// <summary>Whether anything lies there, of whatever kind.</summary>
    public static bool Has(string path) => Templates.Has(path) || Files.Has(path);

    /// <summary>UTF-8; a byte order mark is no part of the text.</summary>
    private static string ReadText(byte[] bytes) => Encoding.UTF8.GetString(bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? bytes.AsSpan(3) : bytes);
}
