namespace Climbrace.Backend.Accounts;

public enum FreeRewardKind { Box, Video, OfferWall, FacebookLogin, FacebookShare, SecondVideo }

/// <summary>The last claim of one kind of free reward.</summary>
/// <param name="Count">The number of claims on that day.</param>
/// <param name="NextAt">When the reward can be claimed again.</param>
public sealed record FreeRewardClaim(DateOnly Day, int Count, DateTime NextAt)
{
    public int CountOn(DateOnly today) => today > Day ? 0 : Count;
}

/// <summary>The waits and daily limits of the rewards that cost nothing.</summary>
public sealed class FreeRewards
{
    private const int ForeverInYears = 100;

    private static readonly TimeSpan BoxInterval = TimeSpan.FromHours(4);

    public Dictionary<FreeRewardKind, FreeRewardClaim> Claims { get; init; } = [];
    public bool HasWatchedBoxAd { get; set; }

    /// <summary>Each video earns the right to one second video.</summary>
    public bool CanWatchSecondVideo { get; set; }

    public static VuzaBoxRewardSpec Box => VuzaBoxRewardSpecTable.get.GetSpec(SpecOf(FreeRewardKind.Box).aRewardValue)!;

    /// <summary>The second video shares the row of the first.</summary>
    public static VuzaFreeChargeSpec SpecOf(FreeRewardKind kind) =>
        VuzaFreeChargeSpecTable.get.GetSpec((int)(kind == FreeRewardKind.SecondVideo ? FreeRewardKind.Video : kind))
        ?? throw new Refusal(INVALID_PVP_FREE_CHARGE_TYPE);

    public FreeRewardClaim Claim(FreeRewardKind kind, PlayerTime time)
    {
        var last = Claims.GetValueOrDefault(kind);
        int count = (last?.CountOn(time.Today) ?? 0) + 1;
        bool isDue = kind == FreeRewardKind.SecondVideo
            ? CanWatchSecondVideo
            : (last is null || time.Now >= last.NextAt) && count <= SpecOf(kind).aTodayLimitCount;
        if (!isDue)
            throw new Refusal(INVALID_PVP_USER_FREE_CHARGE_DATE);

        if (kind is FreeRewardKind.Video or FreeRewardKind.SecondVideo)
            CanWatchSecondVideo = kind == FreeRewardKind.Video;
        if (kind == FreeRewardKind.Box)
            HasWatchedBoxAd = false;

        var nextAt = kind switch
        {
            FreeRewardKind.Box => time.Now + BoxInterval,
            FreeRewardKind.FacebookLogin => time.Now.AddYears(ForeverInYears),
            _ => time.Now,
        };
        var day = last?.Day > time.Today ? last.Day : time.Today;
        return Store(kind, new(day, count, nextAt), time);
    }

    /// <summary>Shortens the wait for the free box, once for each wait.</summary>
    public FreeRewardClaim WatchBoxAd(PlayerTime time)
    {
        if (HasWatchedBoxAd || !Claims.TryGetValue(FreeRewardKind.Box, out var last) || time.Now >= last.NextAt)
            throw new Refusal(INVALID_PVP_USER_FREE_CHARGE_DATE);
        HasWatchedBoxAd = true;
        return Store(FreeRewardKind.Box, last with { NextAt = Box.ShortenWait(last.NextAt, time.Now) }, time);
    }

    internal void LimitWaits(PlayerTime time)
    {
        foreach (var (kind, claim) in Claims.Where(claim => claim.Key != FreeRewardKind.FacebookLogin).ToList())
        {
            var day = time.Limit(claim.Day);
            var midnight = time.EndOf(day);
            var longestWait = midnight - time.Now > BoxInterval ? midnight - time.Now : BoxInterval;

            // After a journey to the west, a used-up reward has to wait for the new zone's midnight.
            Store(kind, claim with { Day = day, NextAt = time.Limit(claim.NextAt, longestWait) }, time);
        }
    }

    // The client looks only at the next time, so a reward at its daily limit has to wait for midnight.
    private FreeRewardClaim Store(FreeRewardKind kind, FreeRewardClaim claim, PlayerTime time)
    {
        var midnight = time.EndOf(claim.Day);
        bool isAtLimit = claim.Count >= SpecOf(kind).aTodayLimitCount;
        return Claims[kind] = isAtLimit && claim.NextAt < midnight ? claim with { NextAt = midnight } : claim;
    }
}
