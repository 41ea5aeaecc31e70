using System.IO.Compression;

namespace Climbrace.Host;

/// <summary>
/// The sprites, sounds and texts of a zipped content folder. It is held in memory and never extracted.
/// </summary>
public sealed class AssetArchive
{
    // A small archive can declare huge entries.
    private const long MaxUnpackedBytes = 256 << 20;

    private static readonly uint[] CrcTable = [.. Enumerable.Range(0, 256).Select(CrcOfByte)];

    private readonly ContentFiles _files = new();
    private readonly Dictionary<string, Sprite?> _sprites = [];
    private readonly Dictionary<string, AudioClip?> _clips = [];

    private AssetArchive()
    {
    }

    /// <summary>
    /// Unpacks and verifies every entry. Returns null for missing, damaged or oversized data. Thread-safe.
    /// </summary>
    public static AssetArchive? Open(byte[]? bytes)
    {
        try
        {
            using var zip = new ZipArchive(new MemoryStream(bytes ?? []));
            var archive = new AssetArchive();
            long remaining = MaxUnpackedBytes;
            foreach (var entry in zip.Entries.Where(entry => entry.Name != ""))
            {
                if (entry.Length < 0 || (remaining -= entry.Length) < 0)
                    return null;
                byte[] content = new byte[entry.Length];
                using var stream = entry.Open();
                stream.ReadExactly(content);
                if (Crc32(content) != entry.Crc32)
                    return null;
                archive._files.With(Path.ChangeExtension(entry.FullName, null), content);
            }
            return archive;
        }
        catch (Exception ex) when (ex is InvalidDataException or IOException or NotSupportedException)
        {
            return null;
        }
    }

    /// <summary>Loads by a path within the archive, without extension. Returns null if there is no such asset.</summary>
    public T? Load<T>(string path) where T : class
    {
        if (typeof(T) == typeof(string))
            return _files.ReadText(path) as T;
        if (typeof(T) == typeof(Sprite))
            return FindSprite(path) as T;
        if (typeof(T) == typeof(SpriteAtlas))
            return SpriteAtlas.Load(path, _files, root: "", FindSprite) as T;
        if (typeof(T) == typeof(AudioClip))
            return (_clips.TryGetValue(path, out var clip) ? clip : _clips[path] = AudioClip.Read(_files, path)) as T;
        return null;
    }

    private Sprite? FindSprite(string path) => SpriteAtlas.Find(path, _files, _sprites);

    // ZipArchive stores this checksum but does not verify it.
    private static uint Crc32(byte[] content)
    {
        uint crc = uint.MaxValue;
        foreach (byte value in content)
            crc = CrcTable[(byte)crc ^ value] ^ crc >> 8;
        return ~crc;
    }

    private static uint CrcOfByte(int value)
    {
        uint crc = (uint)value;
        for (int bit = 0; bit < 8; bit++)
            crc = (crc & 1) == 0 ? crc >> 1 : 0xEDB88320 ^ crc >> 1;
        return crc;
    }
}
