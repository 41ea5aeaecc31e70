/*
 * Checks saved preferences, the device ID and the opening of web addresses. The preferences tests
 * work on real files: they open, change and flush, then open again or read the file to see what
 * reached the disk. A directory at the file's path plays the part of a file that can be neither
 * read nor replaced. Each test has its own host and temporary folder, and Dispose removes both.
 */
namespace Climbrace.Host.Tests;

public sealed class DeviceTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start();
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    /// <summary>
    /// The "player" folder does not exist at first, so saving has to create it. The name hides
    /// System.IO.File in this class, which is why that is written out in full.
    /// </summary>
    private string File => Path.Combine(_folder, "player", "preferences.json");

    public void Dispose()
    {
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void FlushedPreferencesSurviveAReload()
    {
        Preferences.Open(File);
        Preferences.SetInt("coins", -5);
        Preferences.SetFloat("volume", .1f);
        Preferences.SetText("name / 이름", "\"Ānna\"\n");
        Preferences.SetText("gone", "");
        Preferences.Delete("gone");
        Preferences.Delete("absent"); // leaves the earlier changes pending
        Preferences.Flush();
        Preferences.SetInt("coins", 6); // never flushed

        // Reading the file again drops the pending 6 and brings back -5.
        Preferences.Open(File);
        Assert.Equal((-5, .1f, "\"Ānna\"\n"),
            (Preferences.GetInt("coins"), Preferences.GetFloat("volume"), Preferences.GetText("name / 이름")));
        // A value of another type counts as missing: the text read as an integer gives the default
        // 7, and the integer read as text gives "none".
        Assert.Equal((false, 7, "none"),
            (Preferences.Has("gone"), Preferences.GetInt("name / 이름", 7), Preferences.GetText("coins", "none")));
        // No temporary file may remain beside the saved one.
        Assert.Equal([File], Directory.GetFiles(_folder, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void AnUnreadableFileIsKeptAside()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(File)!);
        // The first text is cut off, while the second is valid JSON but not an object. Both must
        // be set aside.
        foreach (string broken in (string[])["{\"coins\":", "[1]"])
        {
            System.IO.File.WriteAllText(File, broken);
            Preferences.Open(File);
            Preferences.SetInt("coins", 1);
            Preferences.Flush();
        }

        // The current file sorts before the two kept ones. The second round must not overwrite the
        // file kept in the first.
        Assert.Equal(["{\"coins\":1}", "{\"coins\":", "[1]"],
            Directory.GetFiles(Path.GetDirectoryName(File)!).Order().Select(System.IO.File.ReadAllText));
        Assert.All(_host.Lines, line => Assert.Equal(LogSeverity.Error, line.Level));
    }

    [Fact]
    public async Task PreferencesThatAnotherProgramLocksForAMomentAreSavedAndReadAfterwards()
    {
        Preferences.Open(File);
        Preferences.SetInt("coins", 1);
        Directory.CreateDirectory(File); // cannot be replaced, like a locked file on Windows
        await WaitsFor(() => Directory.Delete(File), Preferences.Flush);

        // Opened without sharing, so reading has to wait until the stream is disposed.
        var backup = new FileStream(File, FileMode.Open, FileAccess.Read, FileShare.None);
        await WaitsFor(backup.Dispose, () => Preferences.Open(File));

        Assert.Equal(1, Preferences.GetInt("coins"));
    }

    [Fact]
    public void OnlyTheFirstSaveWaitsForPreferencesThatCannotBeReplaced()
    {
        Preferences.Open(File);
        Preferences.SetInt("coins", 1);
        Directory.CreateDirectory(File);

        // The first flush waits, then gives up with an error; the second fails without waiting.
        // The change stays pending through both, so the third can save it once the directory is
        // gone.
        Preferences.Flush();
        Preferences.Flush();
        Directory.Delete(File);
        Preferences.Flush();
        Preferences.Open(File);

        Assert.Equal(1, Preferences.GetInt("coins"));
        Assert.Equal(
            [LogSeverity.Info, LogSeverity.Error, LogSeverity.Error], // the first line announces the wait
            _host.Lines.Select(line => line.Level));
    }

    [Fact]
    public void PreferencesThatCannotBeReadStopTheStart()
    {
        Directory.CreateDirectory(File);

        // The exception reaches the caller, so the program does not go on with empty preferences
        // that could later replace the real ones.
        Assert.Throws<UnauthorizedAccessException>(() => Preferences.Open(File));

        Assert.True(Directory.Exists(File));
    }

    [Fact]
    public void OtherUsersCannotReadThePreferences()
    {
        if (OperatingSystem.IsWindows())
            return; // the user's folders are private there
        const UnixFileMode ownerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Directory.CreateDirectory(Path.GetDirectoryName(File)!);
        foreach (string file in (string[])[File, File + ".new"]) // the latter remains after a crash
        {
            System.IO.File.WriteAllText(file, "{}");
            System.IO.File.SetUnixFileMode(file, ownerOnly | UnixFileMode.GroupRead | UnixFileMode.OtherRead);
        }

        // Opening alone takes the rights of other users away from an existing file.
        Preferences.Open(File);
        Assert.Equal(ownerOnly, System.IO.File.GetUnixFileMode(File));

        Preferences.SetInt("coins", 1);
        Preferences.Flush();
        // The saved file must not take over the wider rights of the leftover ".new" file.
        Assert.Equal(ownerOnly, System.IO.File.GetUnixFileMode(File));
    }

    [Fact]
    public void TheDeviceIdSurvivesClearingThePreferences()
    {
        Preferences.SetInt("device", 5); // not a valid ID
        // The stored number is not usable as an ID, so a new one of 32 characters is made, and it
        // outlives DeleteAll while "coins" does not.
        string id = Device.Id;
        Preferences.SetInt("coins", 1);
        Preferences.DeleteAll();
        Assert.Equal((32, id, false), (id.Length, Device.Id, Preferences.Has("coins")));
    }

    /// <summary>
    /// An accepted address is passed on in normalized form, as the lower-case scheme and added
    /// slash show. Other schemes, and text without one, start no process.
    /// </summary>
    [Theory]
    [InlineData("https://example.org/a?b=c&d=\"e f\"", "open https://example.org/a?b=c&d=\"e f\"")]
    [InlineData("HTTP://example.org", "open http://example.org/")]
    [InlineData("file:///etc/passwd", "")]
    [InlineData("app://run/1", "")]
    [InlineData("example.org; ls", "")]
    public void OnlyWebAddressesAreOpened(string address, string call)
    {
        Assert.Equal(call != "", Device.OpenUrl(address));
        Assert.Equal(call, string.Concat(_host.ProcessCalls));
    }

    /// <summary>Checks that the access waits, then lets it continue.</summary>
    private async Task WaitsFor(Action release, Action access)
    {
        int lines = _host.Lines.Count;
        // Runs on another thread because the access blocks until the release below.
        var accessing = Task.Run(access);
        // The second condition ends the spinning if the access finishes without ever waiting.
        SpinWait.SpinUntil(() => HasLogged() || accessing.IsCompleted);
        Assert.StartsWith("waiting for ", _host.Lines[lines].Text);
        release();
        // Rethrows whatever the access threw, so a failure is not lost on the other thread.
        await accessing;

        bool HasLogged()
        {
            // The accessing thread may be adding a line at this moment.
            lock (_host.Lines)
                return _host.Lines.Count > lines;
        }
    }
}
