using System.Diagnostics;
using System.Net;
using System.Text;
using Climbrace.Backend;

namespace Climbrace.Kit;

/// <summary>The real backend program, on free ports. Disposing kills it.</summary>
public sealed class BackendProcess : IDisposable
{
    private readonly Process _process;
    private readonly Task<string> _errors;
    private readonly HttpClient _http = new(new SocketsHttpHandler { UseCookies = false, UseProxy = false });

    /// <summary>Returns once the backend listens.</summary>
    public BackendProcess(string dataFolder, params string[] options)
        : this(dataFolder, options, content: null)
    {
    }

    /// <summary>Like the other constructor, with a content folder in place of the shipped one.</summary>
    public BackendProcess(string dataFolder, string[] options, string? content)
    {
        _process = Launch(["--port", "0", "--data", dataFolder, .. options], content);
        _errors = ReadOnOwnThread(_process.StandardError);
        string greeting = _process.StandardOutput.ReadLine()
            ?? throw new InvalidOperationException($"the backend did not start: {_errors.Result}");
        _http.BaseAddress = new(greeting.Split(' ')[1]);
    }

    public int Port => _http.BaseAddress!.Port;

    public long PeakMemoryBytes
    {
        get
        {
            _process.Refresh();
            return _process.PeakWorkingSet64;
        }
    }

    /// <summary>Runs the program to its end, for a command line that serves nothing.</summary>
    public static (int ExitCode, string Output, string Errors) Run(params string[] options)
    {
        using var process = Launch(options);
        return Finish(process, ReadOnOwnThread(process.StandardError));
    }

    /// <summary>Safe to call from several threads.</summary>
    /// <exception cref="HttpRequestException">The backend is gone.</exception>
    public HttpReply Send(HttpCall call)
    {
        using var request = new HttpRequestMessage(new(call.Method), call.PathAndQuery);
        request.Content = new StringContent(call.Body, Encoding.UTF8, "application/x-www-form-urlencoded");
        if (call.Cookie is not null)
            request.Headers.Add(nameof(Cookie), call.Cookie);

        using var response = _http.Send(request);
        using var body = new MemoryStream();
        response.Content.ReadAsStream().CopyTo(body);
        return new((int)response.StatusCode, $"{response.Content.Headers.ContentType}", body.ToArray())
        {
            SetCookie = response.Headers.TryGetValues("Set-Cookie", out var values) ? values.Single() : null,
        };
    }

    /// <summary>Sends SIGTERM and waits for the end. The output is what followed the address line.</summary>
    public (int ExitCode, string Output, string Errors) Terminate()
    {
        using var signal = Process.Start("sh", ["-c", $"kill -TERM {_process.Id}"]);
        return Finish(_process, _errors);
    }

    /// <summary>Sends SIGKILL and waits for the end.</summary>
    public void Kill()
    {
        _process.Kill();
        _process.WaitForExit();
    }

    public void Dispose()
    {
        Kill();
        _process.Dispose();
        _http.Dispose();
    }

    private static Process Launch(string[] options, string? content = null)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(Servers).Assembly.Location, .. options])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        if (content is not null)
            start.Environment["CLIMBRACE_CONTENT"] = content;
        return Process.Start(start)!;
    }

    private static Task<string> ReadOnOwnThread(StreamReader reader) =>
        Task.Factory.StartNew(reader.ReadToEnd, TaskCreationOptions.LongRunning);

    private static (int, string, string) Finish(Process process, Task<string> errors)
    {
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return (process.ExitCode, output, errors.Result);
    }
}
