using System.Net;
using Climbrace.Backend;

namespace Climbrace.Kit;

/// <summary>
/// Carries one client's HTTP requests to the backend's core. Replies complete between frames, on the test's thread.
/// A request's name is its path without the leading slash, such as "accCraft" or "sdk/login".
/// </summary>
public sealed class HttpWire : HttpMessageHandler
{
    private sealed class Exchange(HttpCall call, Fault fault)
    {
        public HttpCall Call => call;
        public Fault Fault => fault;
        public TaskCompletionSource<HttpResponseMessage> Response { get; } = new();
        public HttpReply? Reply { get; set; } = fault.Reply;
        public double? DueAt { get; set; }
    }

    private readonly List<HttpCall> _calls = [];
    private readonly List<Exchange> _exchanges = [];
    private readonly List<(string Name, Fault Fault)> _script = [];

    /// <summary>Every request that the client has sent, in order.</summary>
    public IReadOnlyList<HttpCall> Calls => _calls;

    /// <summary>Chooses the fault, or null, for each request that <see cref="Next"/> did not script.</summary>
    public Func<HttpCall, Fault?> Faults { get; set; } = _ => null;

    public bool IsIdle => _exchanges.Count == 0;

    /// <summary>Scripts a fault for the next request of this name. Repeated calls queue up.</summary>
    public void Next(string name, Fault fault) => _script.Add((name, fault));

    /// <summary>How many requests of this name the client has sent.</summary>
    public int Count(string name) => _calls.Count(call => call.Path == "/" + name);

    public void ClearCalls() => _calls.Clear();

    /// <summary>Hands new requests to the backend and completes the replies that are due.</summary>
    internal void Deliver(Func<HttpCall, HttpReply> backend, double now, DateTimeOffset date)
    {
        if (IsIdle)
            return;
        foreach (var exchange in _exchanges.ToArray())
        {
            if (exchange.DueAt is null && exchange.Fault.ReachesBackend)
                exchange.Reply = backend(exchange.Call);
            exchange.DueAt ??= now + exchange.Fault.ReplyDelay;
            if (exchange.DueAt > now && !exchange.Response.Task.IsCanceled)
                continue;

            _exchanges.Remove(exchange);
            if (exchange.Fault.BreaksConnection)
                exchange.Response.TrySetException(new HttpRequestException("the connection was reset"));
            else if (exchange.Reply is { } reply)
                exchange.Response.TrySetResult(ToResponse(reply, date));
        }
    }

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        string body = request.Content is null ? "" : new StreamReader(request.Content.ReadAsStream(cancellationToken)).ReadToEnd();
        var call = new HttpCall(request.Method.Method, request.RequestUri!.PathAndQuery, body)
        {
            Cookie = request.Headers.NonValidated.TryGetValues("Cookie", out var cookie) ? cookie.ToString() : null,
            IsLoopback = true,
        };
        var exchange = new Exchange(call, TakeFault(call));
        cancellationToken.Register(() => exchange.Response.TrySetCanceled());
        _calls.Add(call);
        _exchanges.Add(exchange);
        return exchange.Response.Task;
    }

    private Fault TakeFault(HttpCall call)
    {
        int index = _script.FindIndex(entry => call.Path == "/" + entry.Name);
        if (index < 0)
            return Faults(call) ?? Fault.None;
        var fault = _script[index].Fault;
        _script.RemoveAt(index);
        return fault;
    }

    private static HttpResponseMessage ToResponse(HttpReply reply, DateTimeOffset date)
    {
        var response = new HttpResponseMessage((HttpStatusCode)reply.Status) { Content = new ByteArrayContent(reply.Body) };
        response.Headers.Date = date;
        response.Content.Headers.TryAddWithoutValidation("Content-Type", reply.ContentType);
        if (reply.SetCookie is not null)
            response.Headers.TryAddWithoutValidation("Set-Cookie", reply.SetCookie);
        return response;
    }
}
