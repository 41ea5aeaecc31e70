namespace Climbrace.Backend.Stage;

public enum SyncEventKind : ushort
{
    None, Start, Jump, Dead, Record, TouchInput, Slow, HackCombo, BotRecord, BotDead, BotComplete, Finish,
}

/// <summary>A player's race event at a room time in ms. The payload is relayed unchanged.</summary>
public sealed record SyncEvent(SyncEventKind Kind, int Time, byte[] Payload)
{
    // Sizes in bytes. A record is the height and both skill counts. Bot events start with the bot's seat; deaths end
    // with their cause.
    private const int Record = 12;
    private const int Seat = 2;
    private const int Cause = 4;

    /// <summary>Clients read no payload for a finish, so in an event list it would corrupt the next event.</summary>
    public ReadOnlySpan<byte> RelayedPayload => Kind == SyncEventKind.Finish ? [] : Payload;

    /// <summary>Null for an unknown kind.</summary>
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
}
