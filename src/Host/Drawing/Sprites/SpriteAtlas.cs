using System.Xml;

namespace Climbrace.Host;

/// <summary>The sprites of one folder, by name. <c>Atlas_Shop</c> is the folder "Images0/Shop".</summary>
public sealed class SpriteAtlas
{
    private const string ImageRoot = "Images0/";
    private const string Prefix = "Atlas_";

    private static readonly Global<Dictionary<string, Sprite?>> Loaded = new(() => new(StringComparer.Ordinal));

    private readonly string _folder;
    private readonly Func<string, Sprite?> _find;

    private SpriteAtlas(string folder, Func<string, Sprite?> find) => (_folder, _find) = (folder, find);

    /// <summary>The sprite with the name, or null.</summary>
    public Sprite? this[string name] => _find(_folder + name);

    internal static SpriteAtlas? Load(string path) => Load(path, ContentFiles.Current, ImageRoot, Find);

    internal static SpriteAtlas? Load(string path, ContentFiles files, string root, Func<string, Sprite?> find)
    {
        int name = path.LastIndexOf('/') + 1;
        if (!path.AsSpan(name).StartsWith(Prefix))
            return null;
        string folder = $"{root}{path[(name + Prefix.Length)..]}/";
        return files.Paths.Any(file => file.StartsWith(folder, StringComparison.Ordinal))
            ? new(folder, find)
            : null;
    }

    /// <summary>
    /// Loads a file ("Images0/Shop/chest") or a symbol in a file ("Images0/Fx/Fx_Win/rays"). A missing sprite is logged
    /// once.
    /// </summary>
    internal static Sprite? LoadSprite(string path)
    {
        bool isNew = !Loaded.Value.ContainsKey(path);
        var sprite = Find(path);
        if (sprite is null && isNew)
            Log.Warning($"{Resources.MissingWarning} {path}");
        return sprite;
    }

    /// <summary>Every sprite of the game's content, ordered by path.</summary>
    public static IEnumerable<Sprite> LoadAllSprites()
    {
        var files = ContentFiles.Current;
        var loaded = Loaded.Value;
        foreach (string path in files.Paths)
            if (files.GetFilePath(path)?.EndsWith(".svg") == true && !loaded.ContainsKey(path))
                Read(path, files, loaded);
        return loaded.OrderBy(entry => entry.Key, StringComparer.Ordinal).Select(entry => entry.Value).OfType<Sprite>();
    }

    internal static Sprite? Find(string path) => Find(path, ContentFiles.Current, Loaded.Value);

    /// <summary>Looks the sprite up in <paramref name="loaded"/>, and reads its file into that if necessary.</summary>
    internal static Sprite? Find(string path, ContentFiles files, Dictionary<string, Sprite?> loaded)
    {
        if (!loaded.TryGetValue(path, out var sprite))
        {
            if (!Read(path, files, loaded) && path.LastIndexOf('/') is > 0 and var end
                && !loaded.ContainsKey(path[..end]))
                Read(path[..end], files, loaded);
            if (!loaded.TryGetValue(path, out sprite))
                loaded[path] = null;
        }
        if (sprite is not null)
            SpriteTextures.Prepare(sprite); // a sprite is also loaded along with other symbols of its file
        return sprite;
    }

    private static bool Read(string path, ContentFiles files, Dictionary<string, Sprite?> loaded)
    {
        if (files.Read(path) is not { } bytes)
            return false;

        loaded.TryAdd(path, null);
        var file = new SvgFile(path, bytes);
        try
        {
            foreach (var (name, bounds, slices) in file.ReadHeaders())
            {
                string full = name == "" ? path : $"{path}/{name}";
                loaded[full] = new(full, bounds, slices, canvas => file.Draw(name, canvas));
            }
        }
        catch (Exception ex) when (ex is XmlException or FormatException or IndexOutOfRangeException)
        {
            Log.Error($"sprite {path} cannot be read: {ex.Message}");
        }
        return true;
    }
}
