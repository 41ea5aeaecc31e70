using System.Text;

namespace Climbrace.Host;

/// <summary>
/// A running HTTP request: poll <see cref="IsDone"/> once per frame, or yield the request from a routine. It has no
/// time limit of its own; disposing aborts it. Main thread only.
/// </summary>
/// <remarks>
/// The tasks are polled and never awaited, so no continuation can move to the thread pool: a reply that a test
/// completes between two frames always arrives in the next one.
/// </remarks>
public sealed class HttpRequest : WaitCondition, IDisposable
{
    private readonly CancellationTokenSource _abort = new();
    private readonly Task<HttpResponseMessage> _response;
    private Task<byte[]>? _body;

    internal HttpRequest(
        HttpMethod method, string url, HttpContent? content, ReadOnlySpan<(string Name, string Value)> headers)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            _response = Task.FromException<HttpResponseMessage>(new HttpRequestException($"not an HTTP URL: {url}"));
            return;
        }

        var message = new HttpRequestMessage(method, uri) { Content = content };
        foreach (var (name, value) in headers)
            message.Headers.TryAddWithoutValidation(name, value);
        using var invoker = new HttpMessageInvoker(Http.Handler, disposeHandler: false);
        _response = invoker.SendAsync(message, _abort.Token);
    }

    /// <summary>Whether the whole reply has arrived or the request has failed.</summary>
    public bool IsDone
    {
        get
        {
            if (!_response.IsCompletedSuccessfully)
                return _response.IsCompleted;
            _body ??= _response.Result.Content.ReadAsByteArrayAsync(_abort.Token);
            return _body.IsCompleted;
        }
    }

    /// <summary>Why the request failed (no connection, a broken transfer, a status other than 2xx), or null.</summary>
    public string? Error
    {
        get
        {
            if (!IsDone)
                return null;
            if ((_body ?? (Task)_response) is { IsCompletedSuccessfully: false } failed)
                return failed.Exception?.InnerException?.Message ?? "the request was aborted";
            return _response.Result.IsSuccessStatusCode ? null : $"HTTP {(int)_response.Result.StatusCode}";
        }
    }

    /// <summary>The reply's body; empty until it has arrived.</summary>
    public byte[] Bytes => IsDone && _body is { IsCompletedSuccessfully: true } ? _body.Result : [];

    /// <summary>The reply's body, decoded as UTF-8.</summary>
    public string Text => Encoding.UTF8.GetString(Bytes);

    internal override bool IsOver => IsDone;

    /// <summary>For a routine to yield. It also ends after this many seconds of real time.</summary>
    public WaitUntil UntilDone(double timeoutSeconds)
    {
        double deadline = HostTime.RealSinceStart + timeoutSeconds;
        return new(() => IsDone || HostTime.RealSinceStart > deadline);
    }

    /// <summary>The unparsed value of a reply header, or null. The name is case-insensitive.</summary>
    public string? GetHeader(string name)
    {
        if (!_response.IsCompletedSuccessfully)
            return null;
        var response = _response.Result;
        bool isFound = response.Headers.NonValidated.TryGetValues(name, out var values)
            || response.Content.Headers.NonValidated.TryGetValues(name, out values);
        return isFound ? values.ToString() : null;
    }

    /// <summary>
    /// Blocks until the server has answered, for a last request before the process ends. Returns at once under a
    /// stepped clock, where nothing can arrive during a frame.
    /// </summary>
    public void BlockUntilAnswered(TimeSpan timeout)
    {
        if (!HostTime.IsManual)
            Task.WaitAny([_response], timeout);
    }

    public void Dispose()
    {
        if (!IsDone)
            _abort.Cancel();
        if (_response.IsCompletedSuccessfully)
            _response.Result.Dispose();
    }
}
