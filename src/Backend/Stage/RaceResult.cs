namespace Climbrace.Backend.Stage;

/// <summary>The input of the replay: one run for each seat.</summary>
public sealed record RaceRecord(Race Race, IReadOnlyList<RaceRecord.Run> Runs)
{
    /// <param name="End">Room time at which the run ended, in ms.</param>
    /// <param name="HasLeft">The player gave up or disconnected for good.</param>
    public sealed record Run(IReadOnlyList<SyncEvent> Events, int End, bool HasLeft);
}

/// <summary>The outcome of a race. A player who left loses to one who stayed, whatever their heights.</summary>
public sealed record RaceResult(RaceResult.Standing Winner, RaceResult.Standing Loser)
{
    /// <param name="Height">In metres.</param>
    public sealed record Standing(string Account, int Height, bool HasLeft, int MaxCombo = 0);

    /// <summary>The race never started or could not be judged. It is reported as a draw but counts for nothing.</summary>
    public bool IsVoid { get; private init; }

    public bool IsDraw => Winner.Height == Loser.Height && Winner.HasLeft == Loser.HasLeft;

    public static RaceResult Void(Race race) => Void(race.Players.Select(player => player.Account));

    public static RaceResult Void(IEnumerable<string> accounts) =>
        Of(accounts.Select(account => new Standing(account, Height: 0, HasLeft: false))) with { IsVoid = true };

    public static RaceResult Of(IEnumerable<Standing> standings) =>
        standings.OrderBy(standing => standing.HasLeft).ThenByDescending(standing => standing.Height).ToArray()
            is [var winner, var loser]
            ? new(winner, loser)
            : throw new ArgumentException("a race has two players");
}
