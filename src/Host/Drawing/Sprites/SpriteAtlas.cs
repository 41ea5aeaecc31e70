using System.Xml;

namespace Climbrace.Host;

/// <summary>The sprites of one folder, by name. <c>Atlas_Shop</c> is the folder "Images0/Shop".</summary>
public sealed class SpriteAtlas
{
    private const string ImageRoot = "Images0/";
    private const string Prefix = "Atlas_";

    private static readonly Global<Dictionary<string, Sprite?>> Loaded = new(() => new(StringComparer.Ordinal));

    private readonly string _folder;

    private SpriteAtlas(string folder) => _folder = folder;

    /// <summary>The sprite with the name, or null.</summary>
    public Sprite? this[string name] => Find(_folder + name);

    internal static SpriteAtlas? Load(string path)
    {
        int name = path.LastIndexOf('/') + 1;
        if (!path.AsSpan(name).StartsWith(Prefix))
            return null;
        string folder = $"{ImageRoot}{path[(name + Prefix.Length)..]}/";
        return ContentFiles.Current.Paths.Any(file => file.StartsWith(folder, StringComparison.Ordinal))
            ? new(folder)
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

    internal static Sprite? Find(string path)
    {
        var loaded = Loaded.Value;
        if (!loaded.TryGetValue(path, out var sprite))
        {
            if (!Read(path) && path.LastIndexOf('/') is > 0 and var end && !loaded.ContainsKey(path[..end]))
                Read(path[..end]);
            if (!loaded.TryGetValue(path, out sprite))
                loaded[path] = null;
        }
        if (sprite is not null)
            SpriteTextures.Prepare(sprite); // it may have been loaded along with another symbol of its file
        return sprite;
    }

    private static bool Read(string path)
    {
        if (ContentFiles.Current.Read(path) is not { } bytes)
            return false;

        var loaded = Loaded.Value;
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
