namespace Climbrace.Backend.Accounts;

/// <summary>
/// One line of timed boxes. Its current box is started, cools down and is opened; then the next one follows.
/// </summary>
public sealed record BoxLine(int Id)
{
    /// <summary>The position of the current box in the line's pattern.</summary>
    public int Index { get; set; }

    public bool IsStarted { get; set; }
    public DateTime ReadyAt { get; set; } = WireJson.Never;
    public bool HasWatchedAd { get; set; }

    public int NextIndex => (Index + 1) % Pattern.Count;

    private List<int> Pattern => VuzaBoxRewardPatternSpecTable.get.GetSpec(Id)!;

    private VuzaBoxRewardSpec Spec => VuzaBoxRewardSpecTable.get.GetSpec(Pattern[Index % Pattern.Count])!;

    public bool IsCooling(DateTime now) => IsStarted && now < ReadyAt;

    public void Start(DateTime now)
    {
        if (IsStarted)
            throw new Refusal(CANNOT_UPDATE_BOX_REWARD);
        IsStarted = true;
        ReadyAt = now.AddSeconds(Spec.aCooltimeSec);
    }

    internal void LimitWait(PlayerTime time) =>
        ReadyAt = time.Limit(ReadyAt, longestWait: TimeSpan.FromSeconds(Spec.aCooltimeSec));

    public void WatchAd(DateTime now)
    {
        if (!IsCooling(now) || HasWatchedAd)
            throw new Refusal(INVALID_BOX_REWARD_COOLTIME);
        HasWatchedAd = true;
        ReadyAt = Spec.ShortenWait(ReadyAt, now);
    }

    /// <summary>Takes the started box out of the line, even while it cools.</summary>
    public VuzaBoxRewardSpec Take(DateTime now)
    {
        if (!IsStarted)
            throw new Refusal(INVALID_BOX_REWARD_IDX);
        var box = Spec;
        Index = NextIndex;
        IsStarted = false;
        HasWatchedAd = false;
        ReadyAt = now;
        return box;
    }
}

/// <summary>A player's three lines of timed boxes.</summary>
public sealed class Boxes
{
    public BoxLine[] Lines { get; init; } = [new(0), new(1), new(2)];

    public BoxLine Get(int id) => Lines.ElementAtOrDefault(id) ?? throw new Refusal(CANNOT_FIND_BOX_REWARD);

    internal void LimitWaits(PlayerTime time)
    {
        foreach (var line in Lines)
            line.LimitWait(time);
    }
}

internal static class BoxSpecExtensions
{
    /// <summary>The end of a box's wait after a rewarded video.</summary>
    public static DateTime ShortenWait(this VuzaBoxRewardSpec box, DateTime end, DateTime now)
    {
        var shortened = end.AddSeconds(-box.aReduceTimeSec);
        return shortened > now ? shortened : now;
    }
}
