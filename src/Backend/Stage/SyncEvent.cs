using Climbrace.Game.Match.Net;

namespace Climbrace.Backend.Stage;

/// <summary>Something that happened to a player at a time of his race, in milliseconds. The payload is passed on as it came.</summary>
internal sealed record SyncEvent(SyncEventType Kind, int Time, byte[] Payload)
{
    // Record: height and uses of both skills. Bots' events begin with the bot's seat, deaths end with their cause.
    private const int Record = 12, Seat = 2, Cause = 4;

    /// <summary>Clients read nothing after a finish, so in a list of events its payload would be taken for the next one.</summary>
    public ReadOnlySpan<byte> RelayedPayload => Kind == SyncEventType.Finish ? [] : Payload;

    /// <summary>None when there is no such event.</summary>
    public static int? PayloadSize(SyncEventType kind) => kind switch
    {
        SyncEventType.None or SyncEventType.Start or SyncEventType.HackCombo => 0,
        SyncEventType.TouchInput => 4,
        SyncEventType.Slow => 8,
        SyncEventType.Jump => 16,
        SyncEventType.Record or SyncEventType.Finish => Record,
        SyncEventType.Dead => Record + Cause,
        SyncEventType.BotRecord or SyncEventType.BotComplete => Seat + Record,
        SyncEventType.BotDead => Seat + Record + Cause,
        _ => null,
    };

    public bool IsSame(SyncEvent other) => Kind == other.Kind && Time == other.Time && Payload.AsSpan().SequenceEqual(other.Payload);
}
