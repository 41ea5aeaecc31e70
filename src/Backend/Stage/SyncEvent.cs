namespace Climbrace.Backend.Stage;

public enum SyncEventKind : ushort { None, Start, Jump, Dead, Record, TouchInput, Slow, HackCombo, BotRecord, BotDead, BotComplete, Finish }

/// <summary>Something that happened to a player at a time of his race, in milliseconds. The payload is passed on as it came.</summary>
public sealed record SyncEvent(SyncEventKind Kind, int Time, byte[] Payload)
{
    // Record: height and uses of both skills. Bots' events begin with the bot's seat, deaths end with their cause.
    private const int Record = 12, Seat = 2, Cause = 4;

    /// <summary>Clients read nothing after a finish, so in a list of events its payload would be taken for the next one.</summary>
    public ReadOnlySpan<byte> RelayedPayload => Kind == SyncEventKind.Finish ? [] : Payload;

    /// <summary>None when there is no such event.</summary>
    public static int? PayloadSize(SyncEventKind kind) => kind switch
    {
        SyncEventKind.None or SyncEventKind.Start or SyncEventKind.HackCombo => 0,
        SyncEventKind.TouchInput => 4,
        SyncEventKind.Slow => 8,
        SyncEventKind.Jump => 16,
        SyncEventKind.Record or SyncEventKind.Finish => Record,
        SyncEventKind.Dead => Record + Cause,
        SyncEventKind.BotRecord or SyncEventKind.BotComplete => Seat + Record,
        SyncEventKind.BotDead => Seat + Record + Cause,
        _ => null,
    };

    public bool IsSame(SyncEvent other) => Kind == other.Kind && Time == other.Time && Payload.AsSpan().SequenceEqual(other.Payload);
}
