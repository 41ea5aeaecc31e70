using Climbrace.Game.Match.Net;

namespace Climbrace.Backend.Stage;

/// <summary>Something that happened to a player at a time of his race, in milliseconds. The payload is passed on as it came.</summary>
internal sealed record SyncEvent(SyncEventType Kind, int Time, byte[] Payload)
{
    // Record: height and uses of both skills. Bots' events begin with the bot's seat, deaths end with their cause.
    private const int Record = 12, Seat = 2, Cause = 4;

    private static readonly int[] PayloadSizes = [0, 0, 16, Record + Cause, Record, 4, 8, 0, Seat + Record, Seat + Record + Cause, Seat + Record, Record];

    public static bool IsKnown(SyncEventType kind) => (int)kind < PayloadSizes.Length;

    public static int PayloadSize(SyncEventType kind) => PayloadSizes[(int)kind];

    /// <summary>Clients read nothing after a finish, so in a list of events its payload would be taken for the next one.</summary>
    public ReadOnlySpan<byte> RelayedPayload => Kind == SyncEventType.Finish ? [] : Payload;

    public bool IsSame(SyncEvent other) => Kind == other.Kind && Time == other.Time && Payload.AsSpan().SequenceEqual(other.Payload);
}
