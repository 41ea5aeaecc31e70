using System.ComponentModel;
using System.Diagnostics;

namespace Climbrace.Desktop;

/// <summary>
/// Holds a lease on the backend that all clients of this user share, and starts it if it is not running. The backend
/// ends by itself after its last lease.
/// </summary>
internal sealed class LocalBackend : IDisposable
{
    private const int FolderInUse = 3;

    private static readonly TimeSpan RetryInterval = TimeSpan.FromMilliseconds(20);

    /// <summary>The pause after a replacement that could not start.</summary>
    private static readonly TimeSpan RestartInterval = TimeSpan.FromSeconds(2);

    // The address of a killed backend may by now belong to a program that never answers.
    private static readonly TimeSpan LeaseTimeout = TimeSpan.FromSeconds(10);

    private readonly CancellationTokenSource _disposed = new();
    private readonly string _program = FindProgram();
    private readonly string _dataFolder;
    private readonly string[] _options;
    private volatile Task<Uri> _address;

    /// <param name="options">For the backend, if this client is the one to start it.</param>
    /// <exception cref="FileNotFoundException">The backend's program is missing.</exception>
    public LocalBackend(string dataFolder, params string[] options)
    {
        _dataFolder = dataFolder;
        _options = options;
        var first = new TaskCompletionSource<Uri>(TaskCreationOptions.RunContinuationsAsynchronously);
        _address = first.Task;
        _ = Task.Run(() => HoldLeases(first));
    }

    public static string DefaultDataFolder => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "climbrace");

    /// <summary>
    /// Completes with the first lease, or fails with the reason why no backend could start. It changes when a backend that
    /// died has been replaced.
    /// </summary>
    public Task<Uri> Address => _address;

    public void Dispose() => _disposed.Cancel();

    private async Task HoldLeases(TaskCompletionSource<Uri> first)
    {
        using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false, MaxResponseDrainSize = 0 })
        {
            Timeout = LeaseTimeout,
        };
        try
        {
            while (!first.Task.IsFaulted)
                await HoldLease(http, first);
        }
        catch (OperationCanceledException)
        {
            first.TrySetCanceled();
        }
    }

    /// <summary>Returns when the backend has ended or could not start.</summary>
    private async Task HoldLease(HttpClient http, TaskCompletionSource<Uri> first)
    {
        try
        {
            using var lease = await Attach(http);
            var address = new Uri(lease.RequestMessage!.RequestUri!, "/");
            if (!first.TrySetResult(address))
                _address = Task.FromResult(address);
            await lease.Content.CopyToAsync(Stream.Null, _disposed.Token)
                .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
        catch (Exception ex) when (ex is IOException or Win32Exception or UnauthorizedAccessException)
        {
            if (first.TrySetException(ex))
                return;
            Log.Error($"no local backend: {ex.Message}");
            await Task.Delay(RestartInterval, _disposed.Token);
        }
    }

    // Of two clients that start a backend at once, one loses the lock of the data folder. Both attach to the winner,
    // however long it takes to start.
    private async Task<HttpResponseMessage> Attach(HttpClient http)
    {
        Process? started = null;
        try
        {
            while (true)
            {
                if (await TryTakeLease(http) is { } lease)
                    return lease;
                if (started is { HasExited: true, ExitCode: not (0 or FolderInUse) and var exitCode })
                {
                    string reason = (await started.StandardError.ReadToEndAsync(_disposed.Token)).Trim();
                    throw new IOException(reason != "" ? reason : $"the backend ended with exit code {exitCode}");
                }
                if (started is not { HasExited: false })
                {
                    started?.Dispose();
                    started = Start();
                }
                await Task.Delay(RetryInterval, _disposed.Token);
            }
        }
        finally
        {
            started?.Dispose();
        }
    }

    private async Task<HttpResponseMessage?> TryTakeLease(HttpClient http)
    {
        try
        {
            string address = await File.ReadAllTextAsync(Path.Combine(_dataFolder, "address"), _disposed.Token);
            var response = await http.GetAsync(new Uri(address), HttpCompletionOption.ResponseHeadersRead, _disposed.Token);
            return response.EnsureSuccessStatusCode();
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException or HttpRequestException
            or UriFormatException or OperationCanceledException { InnerException: TimeoutException })
        {
            return null; // no address yet, or that of a backend that was killed
        }
    }

    // Its output is redirected so that it does not keep this client's terminal or pipes open.
    private Process Start() =>
        Process.Start(new ProcessStartInfo(_program, ["--attached", "--port", "0", "--data", _dataFolder, .. _options])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            CreateNoWindow = true,
        })!;

    /// <summary>Looks next to the client (published), then in the backend's build output (checkout).</summary>
    private static string FindProgram()
    {
        string name = OperatingSystem.IsWindows() ? "Climbrace.Backend.exe" : "Climbrace.Backend";
        if (Path.Combine(AppContext.BaseDirectory, name) is var published && File.Exists(published))
            return published;

        var build = new DirectoryInfo(AppContext.BaseDirectory);
        string relative = Path.Combine("src", "Backend", "bin", build.Parent!.Name, build.Name, name);
        for (var parent = build; parent is not null; parent = parent.Parent)
            if (Path.Combine(parent.FullName, relative) is var built && File.Exists(built))
                return built;
        bool isPublished = Directory.Exists(Path.Combine(AppContext.BaseDirectory, "content"));
        throw new FileNotFoundException(isPublished
            ? $"{name} is missing. A virus scanner may have removed it: restore it there, or install the game again."
            : "the backend was not found: build it, or pass --server");
    }
}
