using System.Diagnostics;

namespace Climbrace.Desktop;

/// <summary>The game's own servers, for a player who names no others. They end with the game, whatever ends that.</summary>
internal sealed class ServerProcess : IDisposable
{
    private const string Greeting = "requests ";

    private readonly Process _process;
    private readonly TaskCompletionSource<Uri> _address = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <exception cref="FileNotFoundException">They were not built.</exception>
    public ServerProcess(params string[] options)
    {
        _process = new()
        {
            StartInfo = new(Find(), ["--attached", "--port", "0", .. options]) { RedirectStandardInput = true, RedirectStandardOutput = true },
            EnableRaisingEvents = true,
        };
        _process.OutputDataReceived += (_, line) => Hear(line.Data);
        _process.Exited += (_, _) => _address.TrySetException(new IOException("the servers have ended"));
        _process.Start();
        _process.BeginOutputReadLine();
    }

    /// <summary>Known when they are ready: that takes about as long as the first picture.</summary>
    public Task<Uri> Address => _address.Task;

    /// <summary>Beside the program, or where the same build has put them.</summary>
    private static string Find()
    {
        string name = OperatingSystem.IsWindows() ? "Climbrace.Backend.exe" : "Climbrace.Backend";
        if (Path.Combine(AppContext.BaseDirectory, name) is var beside && File.Exists(beside))
            return beside;

        var build = new DirectoryInfo(AppContext.BaseDirectory);
        string place = Path.Combine("src", "Backend", "bin", build.Parent!.Name, build.Name, name);
        for (var at = build; at is not null; at = at.Parent)
            if (Path.Combine(at.FullName, place) is var built && File.Exists(built))
                return built;
        throw new FileNotFoundException("the servers are not there: build them, or name others by --server");
    }

    private void Hear(string? line)
    {
        if (line?.StartsWith(Greeting) == true)
            _address.TrySetResult(new(line.Split(' ')[1]));
        else if (line is not null)
            Log.Info(line);
    }

    public void Dispose()
    {
        _process.StandardInput.Close();
        if (!_process.WaitForExit(TimeSpan.FromSeconds(3)))
            _process.Kill();
        _process.Dispose();
    }
}
