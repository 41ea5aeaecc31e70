namespace Climbrace.Common;

/// <summary>
/// Files and folders that only their owner can open. On Windows, this already applies to all of a user's own folders.
/// </summary>
public static class PrivateFiles
{
    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Creates the folder for its owner only. An existing one keeps its permissions.</summary>
    public static DirectoryInfo CreateFolder(string path) => OperatingSystem.IsWindows()
        ? Directory.CreateDirectory(path)
        : Directory.CreateDirectory(path, OwnerOnly | UnixFileMode.UserExecute);

    /// <summary>
    /// Replaces the file through a temporary one, so that a crash leaves the old one, and nobody else can open it.
    /// </summary>
    /// <param name="waits">Whether to wait if another program locks the file.</param>
    public static void Write(string file, ReadOnlySpan<byte> bytes, bool waits = true)
    {
        string temporary = file + ".new";
        File.Delete(temporary); // one that a crash left behind would keep its permissions
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = OwnerOnly;
        using (var stream = new FileStream(temporary, options))
        {
            stream.Write(bytes);
            stream.Flush(flushToDisk: true);
        }
        if (waits)
            LockedFile.Move(temporary, file, overwrite: true);
        else
            File.Move(temporary, file, overwrite: true);
    }

    /// <summary>Withdraws other users' access to an existing file, if the file system allows that.</summary>
    public static void Protect(string file)
    {
        if (OperatingSystem.IsWindows())
            return;
        try
        {
            File.SetUnixFileMode(file, OwnerOnly);
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"other users may be able to read {file}: {ex.Message}");
        }
    }
}
