/*
 * Parses the command line, then either audits the database or serves until told to stop. Expected
 * exceptions become a message on the error stream and one of the exit codes below. Serve opens the
 * folder, the log, the sheets and the store, then starts the host with what CreateServers has
 * built. Its using declarations are disposed in reverse order, so the host ends before the store
 * and the folder that it depends on.
 */
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Climbrace.Backend;
using Climbrace.Backend.Startup;
using Climbrace.Backend.Transport;
using Microsoft.Data.Sqlite;

const int AuditFailed = 1;
const int CannotStart = 2;
const int FolderInUse = 3;

var command = new BackendCommand();
var line = command.Parse(args);
if (line.Errors is [var error, ..])
    return Fail(CannotStart, $"{error.Message} See --help.");
if (line.Action is not null)
    return line.Invoke(); // --help or --version

try
{
    var options = command.Read(line);
    return options.IsAudit ? RunAudit(options) : await Serve(options);
}
catch (FolderInUseException ex)
{
    return Fail(FolderInUse, ex.Message);
}
catch (SocketException ex)
{
    return Fail(CannotStart, $"cannot listen, check --listen and --port: {ex.Message}");
}
catch (SqliteException ex)
{
    // The options are out of scope here, so the line is read once more. That worked the first
    // time, or no database would have been opened.
    return Fail(CannotStart, $"cannot use the database in {command.Read(line).Data}: {ex.Message}");
}
catch (Exception ex) when (
    ex is ArgumentException or IOException or InvalidDataException or UnauthorizedAccessException)
{
    return Fail(CannotStart, ex.Message);
}

static int Fail(int exitCode, string message)
{
    Console.Error.WriteLine(message);
    return exitCode;
}

// Takes no lock, so that it can check the data of a running backend.
static int RunAudit(Options options)
{
    string database = DataFolder.DatabaseIn(options.Data);
    if (!File.Exists(database))
        throw new FileNotFoundException($"there is no database {database}");

    // Without migration, because a running backend may be using this database.
    using var store = Store.Open(database, migrates: false);
    var findings = Audit.Run(store);
    findings.ForEach(Console.WriteLine);
    // Findings get an exit code of their own, so that a script can tell them from an audit that
    // could not run.
    return findings.Count == 0 ? 0 : AuditFailed;
}

static async Task<int> Serve(Options options)
{
    // Without this option the whole shutdown after the await could run inside TrySetResult, on the
    // thread that handles the signal.
    var stop = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
    using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);

    // An attached backend shares the terminal of the client that started it, but may outlive that client.
    Action<PosixSignalContext> onTerminalSignal = options.IsAttached ? signal => signal.Cancel = true : Stop;
    // When attached, SIGINT and SIGHUP are cancelled without completing the stop task, so Ctrl+C
    // in the client's terminal leaves the backend running. Otherwise they stop it just as SIGTERM
    // does.
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, onTerminalSignal);
    using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, onTerminalSignal);
    var terminalLevel = options.IsAttached ? LogLevel.None : options.IsVerbose ? LogLevel.Information : LogLevel.Warning;

    using var folder = new DataFolder(options.Data);
    using var log = new BackendLog(folder.LogFile, terminalLevel);
    // Loads in the background while the store opens; both have to be finished before the servers
    // are created.
    var sheets = Task.Run(new SheetLoader(log.CreateLogger<SheetLoader>()).LoadAll);
    using var store = folder.OpenStore();
    await sheets;

    await using var host = await BackendHost.Start(CreateServers(options, folder, store, log), options);
    // Only a started host has an address that others can use.
    folder.PublishAddress(host.AttachAddress);
    Console.WriteLine($"requests {host.Address} stage {host.StageAddress}");

    // The checkpointer works on a store of its own. Both are declared after the host and so are
    // disposed before it.
    using var checkpoints = folder.OpenStore();
    using var checkpointer = new Checkpointer(checkpoints, log.CreateLogger<Checkpointer>());
    // An attached backend also ends once it is idle, any other only on a signal.
    await (options.IsAttached ? Task.WhenAny(stop.Task, host.WaitUntilIdle()) : stop.Task);
    return 0;

    void Stop(PosixSignalContext signal)
    {
        // Cancelling suppresses the default action, which would kill the process before anything
        // is disposed. A second signal does no harm, as TrySetResult then merely returns false.
        signal.Cancel = true;
        stop.TrySetResult();
    }
}

static Servers CreateServers(Options options, DataFolder folder, Store store, ILoggerFactory logs)
{
    var settings = options.Settings with
    {
        Coupons = folder.ReadCoupons(),
        Notices = folder.ReadNotices(),
        PatchFolder = folder.PatchFolder,
    };
    // The same seed gives the same sequence of random numbers.
    var servers = new Servers(store, TimeProvider.System, options.Seed is { } seed ? new(seed) : new(), settings, logs);
    // Done before the host starts, so the room is there for the first client.
    if (options.Room is not null)
        servers.ManualRooms.Open(options.Room, options.Map, options.Accounts);
    return servers;
}
