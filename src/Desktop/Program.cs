/*
 * Starts the game, runs it until something ends it, and turns failures into an exit code. Play
 * locks the player's profile, starts a local backend unless a server was given, opens the
 * preferences, and only then loads a scene and enters ShowFrames. That loop replays scripted taps,
 * advances the scene and shows the result until the window closes, a signal arrives, the game
 * quits, the backend fails or the time is up. Expected exceptions come back to the top, which
 * prints them and returns 1.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Climbrace.Desktop;
using Climbrace.Game;
using Climbrace.Game.App;
using Climbrace.Host;
using Climbrace.Toolkit;

Terminal.Attach();
try
{
    if (Options.Read(args) is { } options)
        Play(options);
    return 0;
}
catch (Exception ex) when (ex is FormatException or NotSupportedException or IOException
    or UnauthorizedAccessException or InvalidDataException)
{
    Console.Error.WriteLine($"climbrace: {ex.Message}");
    // The raw arguments are searched because Options.Read may be what failed, which leaves no
    // options to ask.
    if (!args.Contains("--headless") && !Terminal.IsRead)
        GameWindow.ShowError(ex.Message);
    return 1;
}

static void Play(Options options)
{
    Log.IsVerbose = options.IsVerbose;
    Device.Language = SystemLocale.Read();
    if (options.Clock is { } date)
        HostTime.SetUtc(date);

    // DoNotVerify returns the path even if the folder does not exist yet; LockProfile creates it.
    string settings = Environment.GetFolderPath(
        Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify);
    // On macOS the backend's data is in the same folder, and an account could have the name of one of its files.
    string profile = Path.Combine(settings, "climbrace", OperatingSystem.IsMacOS() ? "settings" : "", options.Account);
    // Declared before the backend, so the lock is released only after the backend is disposed.
    using var profileLock = LockProfile(profile);
    if (profileLock is null)
    {
        if (options.IsHeadless)
            throw new IOException("another game is using this profile; use --account for a second one");
        LoadScene(ProfileInUseControl.cSceneName);
        ShowFrames(options, backend: null);
        return;
    }

    // The clock is passed on to the second, such as 2030-01-02T03:04:05Z.
    string[] backendOptions = options.Clock is null ? [] : ["--clock", $"{options.Clock:s}Z"];
    using var backend = options.Server is null
        ? new LocalBackend(LocalBackend.DefaultDataFolder, backendOptions)
        : null;
    Preferences.Open(Path.Combine(profile, "preferences.json"));
    // The address may still be pending here, so the first frames do not wait for the backend.
    LaunchOptions.main = new()
    {
        aServer = backend?.Address ?? Task.FromResult(options.Server!),
        aIsAutoplay = options.IsAutoplay,
    };
    LoadScene(options.Scene);
    ShowFrames(options, backend);
    // A failed backend ends the loop without an exception, so its error is raised here to reach
    // the exit code.
    if (backend?.Address.Exception is { } error)
        throw new IOException(error.GetBaseException().Message);
}

// Two games with one profile would end each other's sessions and overwrite each other's settings. The system releases
// the lock however the process ends. Returns null if another process holds it, and is not just quitting.
static FileStream? LockProfile(string folder)
{
    string file = Path.Combine(PrivateFiles.CreateFolder(folder).FullName, "preferences.lock");
    try
    {
        return LockedFile.Retry(file, () => new FileStream(file, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None));
    }
    catch (IOException) when (File.Exists(file))
    {
        // The file exists, so the failure counts as a held lock. Without the file, the exception
        // passes on to the top.
        return null;
    }
}

// The default is the launch scene.
static void LoadScene(string? name)
{
    Scenes.OnException = DataErrorControl.Report;
    GameTemplates.Register();
    ToolkitTemplates.Register();
    name ??= Scenes.Names.First();
    if (!Scenes.Names.Contains(name))
        throw new FormatException($"there is no scene {name}; there are {string.Join(", ", Scenes.Names)}");
    Scenes.Load(name);
}

static void ShowFrames(Options options, LocalBackend? backend)
{
    var taps = options.Taps is null ? null : new TapPlayer(options.Taps);
    if (options.Screenshots is not null)
        Directory.CreateDirectory(options.Screenshots);

    // By default these signals end the process at once. Ending the loop instead lets the game save.
    bool isSignalled = false;
    void End(PosixSignalContext signal) => signal.Cancel = isSignalled = true;
    using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    using var closeTerminal = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);

    using IGameWindow window = options.IsHeadless
        ? new HeadlessWindow(options.Size)
        : new GameWindow("Climbrace", options.Size);
    using var sound = options.IsHeadless ? null : new SoundOutput();
    var clock = Stopwatch.StartNew();
    double last = 0;
    bool hasShownFrame = false;
    int screenshots = 0;
    while (window.IsOpen && !isSignalled && !Device.Process.HasQuit && backend is not { Address.IsFaulted: true }
        && clock.Elapsed.TotalSeconds < options.Seconds)
    {
        window.ReadEvents();
        sound?.IsPaused = window.IsHidden;
        if (window.IsHidden)
        {
            // The time of the last frame is not updated, so after 5 s hidden the next frame gets a
            // step of over 5 s.
            Device.RaiseIdle();
            continue;
        }

        if (backend is not null && LaunchOptions.main.aServer != backend.Address)
            LaunchOptions.main = LaunchOptions.main with { aServer = backend.Address };

        double now = clock.Elapsed.TotalSeconds;
        taps?.Play(now);
        Scenes.Frame((float)(now - last));
        last = now;
        window.Show();
        if (!hasShownFrame)
            Log.Info("the first frame is shown");
        hasShownFrame = true;
        // One picture is due each second, and at most one is saved per frame. If now is 5.2 and
        // the next number is 2, the following frames save 2 to 5 in turn.
        if (options.Screenshots is not null && now >= screenshots)
            window.Save(Path.Combine(options.Screenshots, $"{screenshots++:0000}.png"));
    }
    Device.Quit();
}
