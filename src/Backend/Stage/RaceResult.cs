namespace Climbrace.Backend.Stage;

/// <summary>What happened in a race: for each seat the events, the room time at which it was over, and whether the player gave up or stayed away.</summary>
public sealed record RaceRecord(Race Race, IReadOnlyList<RaceRecord.Run> Runs)
{
    public sealed record Run(IReadOnlyList<SyncEvent> Events, int End, bool HasLeft);
}

/// <summary>How a race ended. The better one comes first: nobody loses to one who left.</summary>
public sealed record RaceResult(RaceResult.Standing Winner, RaceResult.Standing Loser)
{
    /// <summary>The height is in meters.</summary>
    public sealed record Standing(string Account, int Height, bool HasLeft);

    public bool IsDraw => Winner.Height == Loser.Height && Winner.HasLeft == Loser.HasLeft;

    public static RaceResult Of(IEnumerable<Standing> places) =>
        places.OrderBy(place => place.HasLeft).ThenByDescending(place => place.Height).ToArray() is [var winner, var loser]
            ? new(winner, loser)
            : throw new ArgumentException("a race has two places");
}
