using System.Diagnostics;

namespace Climbrace.Desktop;

/// <summary>
/// Runs the local backend as a child process. It exits when its standard input closes, so it never outlives the game.
/// </summary>
internal sealed class ServerProcess : IDisposable
{
    private const string AddressPrefix = "requests ";

    private readonly Process _process;
    private readonly TaskCompletionSource<Uri> _address = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <exception cref="FileNotFoundException">The backend has not been built.</exception>
    public ServerProcess(params string[] options)
    {
        _process = new()
        {
            StartInfo = new(Find(), ["--attached", "--port", "0", .. options])
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
            },
            EnableRaisingEvents = true,
        };
        _process.OutputDataReceived += (_, line) => OnOutput(line.Data);
        _process.Exited += (_, _) => _address.TrySetException(new IOException("the backend has exited"));
        _process.Start();
        _process.BeginOutputReadLine();
    }

    /// <summary>Completes when the backend is listening, at about the time of the first frame.</summary>
    public Task<Uri> Address => _address.Task;

    /// <summary>Looks next to the client (published), then in the backend's build output (checkout).</summary>
    private static string Find()
    {
        string name = OperatingSystem.IsWindows() ? "Climbrace.Backend.exe" : "Climbrace.Backend";
        if (Path.Combine(AppContext.BaseDirectory, name) is var published && File.Exists(published))
            return published;

        var build = new DirectoryInfo(AppContext.BaseDirectory);
        string relative = Path.Combine("src", "Backend", "bin", build.Parent!.Name, build.Name, name);
        for (var parent = build; parent is not null; parent = parent.Parent)
            if (Path.Combine(parent.FullName, relative) is var built && File.Exists(built))
                return built;
        throw new FileNotFoundException("the backend was not found: build it, or pass --server");
    }

    private void OnOutput(string? line)
    {
        if (line?.StartsWith(AddressPrefix) == true)
            _address.TrySetResult(new(line.Split(' ')[1]));
        else if (line is not null)
            Console.WriteLine(line);
    }

    public void Dispose()
    {
        _process.StandardInput.Close();
        if (!_process.WaitForExit(TimeSpan.FromSeconds(3)))
            _process.Kill();
        _process.Dispose();
    }
}
