using Climbrace.Backend;

namespace Climbrace.Kit;

/// <summary>What goes wrong with one request on the <see cref="HttpWire"/>.</summary>
public sealed record Fault
{
    /// <summary>The connection fails before the request reaches the backend.</summary>
    public static Fault Drop { get; } = new() { ReachesBackend = false, BreaksConnection = true };

    /// <summary>The backend does the work, but the connection fails before the reply arrives.</summary>
    public static Fault LoseReply { get; } = new() { BreaksConnection = true };

    /// <summary>A frozen backend: no work, no reply and no error.</summary>
    public static Fault Silence { get; } = new() { ReachesBackend = false, ReplyDelay = double.PositiveInfinity };

    internal static Fault None { get; } = new();

    internal bool ReachesBackend { get; private init; } = true;

    internal bool BreaksConnection { get; private init; }

    internal double ReplyDelay { get; private init; }

    internal HttpReply? Reply { get; private init; }

    /// <summary>The backend does the work at once, and its reply arrives late.</summary>
    public static Fault Delay(double seconds) => new() { ReplyDelay = seconds };

    /// <summary>This HTTP status comes back instead; the backend does no work.</summary>
    public static Fault Status(int status) => new() { ReachesBackend = false, Reply = HttpReply.Plain(status, "") };

    /// <summary>This body comes back instead; the backend does no work.</summary>
    public static Fault Body(string text) => new() { ReachesBackend = false, Reply = HttpReply.JsonText(text) };

    /// <summary>The game server's refusal with this "errcode"; the backend does no work.</summary>
    public static Fault Refuse(int errorCode) => Body($$"""{"errcode":{{errorCode}}}""");
}
