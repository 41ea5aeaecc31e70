namespace Climbrace.Backend.Accounts;

/// <summary>How a period ended for the player.</summary>
/// <param name="Height">The player's best height in metres.</param>
public sealed record LeagueResult(DateOnly Day, int Grade, int Height, int Rank);

/// <summary>
/// A player's standing in the leagues. Each day is one period, raced against a <see cref="LeagueGroup"/>.
/// </summary>
public sealed class League
{
    /// <summary>The local hour at which entries close; the next period begins at midnight.</summary>
    public const int ClosingHour = 23;

    private const int LastPromotedRank = 2;
    private const int FirstRelegatedRank = 5;

    public int Grade { get; set; } = 1;

    /// <summary>The current period.</summary>
    public DateOnly Day { get; set; }

    /// <summary>The number of races entered in the current period.</summary>
    public int Entries { get; set; }

    /// <summary>The player's best height in the current period, in metres.</summary>
    public int BestHeight { get; set; }

    public DateTime LastEntry { get; set; } = WireJson.Never;

    /// <summary>The entry before the last, which becomes the last again if a race is void.</summary>
    public DateTime PreviousEntry { get; set; } = WireJson.Never;

    public LeagueResult? LastResult { get; set; }

    /// <summary>Diamonds won and not yet claimed; null when no result is waiting to be seen.</summary>
    public int? UnclaimedPrize { get; set; }

    private VuzaLeagueSpec Spec => VuzaLeagueRankSpecTable.get.aLeagueSpecDic[Grade];

    /// <summary>Whether the map is this league's, the period is open and the fee, if any, is covered.</summary>
    public bool CanEnter(VuzaMapSpec map, Wallet wallet, PlayerTime time) =>
        map.aSpecNo == Spec.aMapID
        && time.Now < time.StartOf(Day) + LeagueGroup.Length
        && (long)wallet.Diamonds + wallet.PaidDiamonds >= FeeAt(time.Now);

    public void Enter(Wallet wallet, PlayerTime time)
    {
        wallet.Pay(Currency.Diamonds, FeeAt(time.Now), Reason.LeagueEntry);
        Entries++;
        PreviousEntry = LastEntry;
        LastEntry = time.Now;
    }

    /// <summary>Undoes the last entry; the caller refunds its fee.</summary>
    public void CancelEntry()
    {
        Entries = Math.Max(0, Entries - 1);
        LastEntry = PreviousEntry;
    }

    /// <summary>Does nothing if the period of the race's entry has ended meanwhile.</summary>
    public void RecordHeight(int height)
    {
        if (Entries > 0)
            BestHeight = Math.Max(BestHeight, height);
    }

    /// <returns>The prize in diamonds, which may be 0.</returns>
    public int ClaimPrize()
    {
        int prize = UnclaimedPrize ?? 0;
        UnclaimedPrize = null;
        return prize;
    }

    internal void LimitWaits(PlayerTime time)
    {
        Day = time.Limit(Day);
        LastEntry = time.Limit(LastEntry);
        PreviousEntry = time.Limit(PreviousEntry);
    }

    /// <summary>
    /// Ends the stored period if its day is over. A period without a height changes neither league nor result: its
    /// only race may still be open after a crash, and is then about to be void.
    /// </summary>
    internal void CatchUp(long account, PlayerTime time)
    {
        if (time.Today <= Day)
            return;
        if (BestHeight > 0)
            EndPeriod(account);
        Day = time.Today;
        Entries = 0;
        BestHeight = 0;
    }

    private int FeeAt(DateTime now) =>
        now < LastEntry.AddHours(GameConfig.get.aRankingEntranceCoolTimeHour) ? Spec.aEnterFee : 0;

    private void EndPeriod(long account)
    {
        var rewards = VuzaLeagueRankRewardSpecTable.get;
        int rank = new LeagueGroup(account, Day, Grade).FinalRankOf(BestHeight);
        LastResult = new(Day, Grade, BestHeight, rank);
        UnclaimedPrize = (UnclaimedPrize ?? 0) + (rewards.GetSpec(rank)?.GetReward(Grade) ?? 0);

        int step = rank <= LastPromotedRank ? 1 : rank >= FirstRelegatedRank ? -1 : 0;
        Grade = Math.Clamp(Grade + step, rewards.aMinimumLeague, rewards.aMaximumLeague);
    }
}
