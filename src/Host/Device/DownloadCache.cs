namespace Climbrace.Host;

/// <summary>
/// A folder of files that can be downloaded again. Names may come from a server, so only plain file names are accepted.
/// Instances are thread-safe.
/// </summary>
public sealed class DownloadCache(string folder)
{
    private static readonly Global<string> RootFolder = new(() => Preferences.Folder is { } data
        ? Path.Combine(data, "Cache")
        : Directory.CreateTempSubdirectory("climbrace-cache-").FullName);

    /// <summary>The parent of the application's cache folders: beside the preferences, or a temporary folder.</summary>
    public static string Root { get => RootFolder.Value; set => RootFolder.Value = value; }

    /// <summary>Whether the name cannot leave its folder, either in a path or in a URL.</summary>
    public static bool IsPlainName(string name) =>
        name is [not '.', ..] && name.All(letter => char.IsLetterOrDigit(letter) || letter is '_' or '-' or '.');

    /// <summary>The file's content, or null if the name is not plain or the file cannot be read.</summary>
    public byte[]? Read(string name)
    {
        try
        {
            return IsPlainName(name) ? File.ReadAllBytes(Path.Combine(folder, name)) : null;
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>
    /// Replaces the file atomically. Returns false if the name is not plain or the file cannot be written.
    /// </summary>
    public bool Write(string name, byte[] bytes)
    {
        if (!IsPlainName(name))
            return false;
        try
        {
            Directory.CreateDirectory(folder);
            string partial = Path.Combine(folder, $".{name}.partial");
            File.WriteAllBytes(partial, bytes);
            File.Move(partial, Path.Combine(folder, name), overwrite: true);
            return true;
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public void Clear()
    {
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
    }
}
