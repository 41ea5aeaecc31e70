using System.Text;

namespace Climbrace.Common;

/// <summary>The game's content files, addressed by case-sensitive path without extension.</summary>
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

    /// <summary>All paths, in no particular order.</summary>
    public IEnumerable<string> Paths => _files.Keys.Concat(_overrides.Keys).Distinct();

    /// <summary>
    /// Finds the "content" folder in or above the program's directory. <c>CLIMBRACE_CONTENT</c> overrides it.
    /// </summary>
    public static ContentFiles Locate()
    {
        if (Environment.GetEnvironmentVariable("CLIMBRACE_CONTENT") is { Length: > 0 } configured)
            return new(configured);
        for (var parent = new DirectoryInfo(AppContext.BaseDirectory); parent is not null; parent = parent.Parent)
            if (Path.Combine(parent.FullName, "content") is var folder && Directory.Exists(folder))
                return new(folder);
        throw new DirectoryNotFoundException("no \"content\" folder in or above the program's directory");
    }

    /// <summary>Adds or overrides a file in memory, so that a test can supply its own sheets.</summary>
    public ContentFiles With(string path, string text) => With(path, Encoding.UTF8.GetBytes(text));

    public ContentFiles With(string path, byte[] bytes)
    {
        _overrides[path] = bytes;
        return this;
    }

    public bool Has(string path) => _overrides.ContainsKey(path) || _files.ContainsKey(path);

    public byte[]? Read(string path) =>
        _overrides.TryGetValue(path, out byte[]? bytes) ? bytes
        : _files.TryGetValue(path, out string? file) ? File.ReadAllBytes(file)
        : null;

    /// <summary>Reads a UTF-8 file without its byte order mark; null if there is no such file.</summary>
    public string? ReadText(string path)
    {
        if (Read(path) is not { } bytes)
            return null;
        var preamble = Encoding.UTF8.Preamble;
        return Encoding.UTF8.GetString(bytes.AsSpan(bytes.AsSpan().StartsWith(preamble) ? preamble.Length : 0));
    }

    /// <summary>The file's path on disk, including its extension; null if it is not on disk.</summary>
    public string? GetFilePath(string path) => _files.GetValueOrDefault(path);
}
