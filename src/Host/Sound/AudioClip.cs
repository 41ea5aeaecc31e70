namespace Climbrace.Host;

/// <summary>
/// A sound. Its length is known at once; its samples are decoded in the background on first playback.
/// </summary>
public sealed class AudioClip
{
    // Longer clips are music: their samples are large, so they are collected once they stop playing.
    private const int KeptSeconds = 10;

    private static readonly Global<Dictionary<string, AudioClip?>> Loaded = new(() => []);

    private readonly Func<byte[]> _read;
    private readonly SoundFormat _format;
    private readonly WeakReference<Samples?> _decoded = new(null);
    private Samples? _kept;

    private AudioClip(string name, Func<byte[]> read) => (Name, _read, _format) = (name, read, SoundFormat.Read(read()));

    /// <summary>The file name, without its folder.</summary>
    public string Name { get; }

    /// <summary>The duration in seconds.</summary>
    public float Length => (float)_format.Frames / _format.Rate;

    /// <summary>The cached clip for the path, or null if it is missing or invalid.</summary>
    internal static AudioClip? Load(string path)
    {
        var loaded = Loaded.Value;
        return loaded.TryGetValue(path, out var clip) ? clip : loaded[path] = Read(ContentFiles.Current, path);
    }

    /// <summary>A new clip, or null if the file is missing or invalid.</summary>
    internal static AudioClip? Read(ContentFiles files, string path)
    {
        try
        {
            return files.Has(path) ? new(path[(path.LastIndexOf('/') + 1)..], () => files.Read(path)!) : null;
        }
        catch (InvalidDataException ex)
        {
            Log.Error($"{path}: {ex.Message}");
            return null;
        }
    }

    internal Samples Decode()
    {
        if (_decoded.TryGetTarget(out var samples))
            return samples;
        samples = new(_format);
        _decoded.SetTarget(samples);
        if (Length <= KeptSeconds)
            _kept = samples;
        Task.Run(() => samples.Decode(Name, _read()));
        return samples;
    }

    public override string ToString() => Name;
}
