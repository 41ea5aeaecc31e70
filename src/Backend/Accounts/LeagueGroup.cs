namespace Climbrace.Backend.Accounts;

/// <summary>
/// The five bots of a player's league period. They are derived from the account and the day, so they need no storage
/// and cannot react to the player's results.
/// </summary>
public sealed class LeagueGroup
{
    /// <summary>A bot's new best height in metres, at a time counted from the start of the period.</summary>
    public sealed record Rise(int Bot, TimeSpan Time, int Height);

    public static readonly TimeSpan Length = TimeSpan.FromHours(League.ClosingHour);

    // Each bot's final height as a fraction of the league's typical one.
    private static readonly double[] Strengths = [.45, .7, .9, 1.1, 1.35];

    // A bot's successive heights as fractions of its final one.
    private static readonly double[] Steps = [.55, .8, 1];

    public LeagueGroup(long account, DateOnly day, int grade)
    {
        var random = new Random(unchecked((int)(account * 1_000_003) + day.DayNumber * 7919));
        int[] bots = [.. Enumerable.Range(1, Accounts.Bots.Count)];
        random.Shuffle(bots);
        Bots = bots[..Strengths.Length];

        int typicalHeight = VuzaLeagueRankSpecTable.get.GetSpec(grade)!.aBotHeight;
        Rises =
        [
            .. Bots.Zip(Strengths, (bot, strength) => DrawRises(bot, typicalHeight * strength, random))
                .SelectMany(rises => rises)
                .OrderBy(rise => rise.Time),
        ];
    }

    /// <summary>The account numbers of the five bots.</summary>
    public IReadOnlyList<int> Bots { get; }

    /// <summary>In the order of time. Every bot has one at the very start, so the board is never empty.</summary>
    public IReadOnlyList<Rise> Rises { get; }

    public int HeightOf(int bot, TimeSpan time) =>
        Rises.LastOrDefault(rise => rise.Bot == bot && rise.Time <= time)?.Height ?? 0;

    /// <summary>Equal heights share a rank, and no rank is skipped after them.</summary>
    public int FinalRankOf(int height) =>
        1 + Bots.Select(bot => HeightOf(bot, Length)).Distinct().Count(other => other > height);

    private static IEnumerable<Rise> DrawRises(int bot, double expectedHeight, Random random)
    {
        double finalHeight = expectedHeight * (.9 + .2 * random.NextDouble());
        int[] minutes = [0, .. Steps.Skip(1).Select(_ => random.Next(1, (int)Length.TotalMinutes)).Order()];
        return Steps.Zip(minutes, (step, minute) =>
            new Rise(bot, TimeSpan.FromMinutes(minute), (int)(finalHeight * step)));
    }
}
