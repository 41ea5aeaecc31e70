using System.Text;

namespace Climbrace.Common;

/// <summary>The files that the game loads by path, without their endings. Paths are exact, upper and lower case included.</summary>
public sealed class ContentFiles
{
    private static readonly Global<ContentFiles> Instance = new(Locate);

    private readonly Dictionary<string, string> _files = new(StringComparer.Ordinal);
    private readonly Dictionary<string, byte[]> _overrides = new(StringComparer.Ordinal);

    public ContentFiles(string? folder = null)
    {
        if (folder is null)
            return;
        foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            _files[Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/')] = file;
    }

    public static ContentFiles Current { get => Instance.Value; set => Instance.Value = value; }

    /// <summary>All paths, in no order.</summary>
    public IEnumerable<string> Paths => _files.Keys.Concat(_overrides.Keys).Distinct();

    /// <summary>The folder "content" beside the program or above it, unless the environment names another.</summary>
    public static ContentFiles Locate()
    {
        if (Environment.GetEnvironmentVariable("CLIMBRACE_CONTENT") is { Length: > 0 } given)
            return new(given);
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
            if (Path.Combine(at.FullName, "content") is var folder && Directory.Exists(folder))
                return new(folder);
        throw new DirectoryNotFoundException("the folder \"content\" is neither beside the program nor above it");
    }

    /// <summary>Puts a text in the place of a file; a test brings its own sheets this way.</summary>
    public ContentFiles With(string path, string text)
    {
        _overrides[path] = Encoding.UTF8.GetBytes(text);
        return this;
    }

    public bool Has(string path) => _overrides.ContainsKey(path) || _files.ContainsKey(path);

    public byte[]? Read(string path) =>
        _overrides.TryGetValue(path, out byte[]? bytes) ? bytes
        : _files.TryGetValue(path, out string? file) ? File.ReadAllBytes(file)
        : null;

    /// <summary>Reads a UTF-8 file without its byte order mark; null if there is no such file.</summary>
    public string? ReadText(string path) => Read(path) is { } bytes
        ? Encoding.UTF8.GetString(bytes.AsSpan(bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Encoding.UTF8.Preamble.Length : 0))
        : null;

    /// <summary>The real file with its ending, where there is one.</summary>
    public string? GetFilePath(string path) => _files.GetValueOrDefault(path);
}
