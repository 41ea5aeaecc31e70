/*
 * Lists and pays the rewards that a player can take for free at intervals. Claim first settles the
 * amount for the requested kind, then records the claim, then either opens a box or credits a
 * currency. The reply joins the claim's next date and count with the members of whichever payout
 * was made.
 */
namespace Climbrace.Backend.Requests;

internal static class FreeRewardRequests
{
    public static object List(Account account) => new
    {
        time_zone_offset = account.Progress.ZoneOffset,
        list = account.FreeRewards.Claims.Select(claim => new
        {
            free_reward_type = claim.Key,
            today_count = claim.Value.CountOn(account.Time.Today),
            recv_date = claim.Value.NextAt,
        }),
    };

    public static object Claim(Call call)
    {
        var kind = (FreeRewardKind)call.Int("free_reward_type");
        var spec = FreeRewards.SpecOf(kind);
        // AmountOf also holds the checks on the kind, so it runs before the claim is recorded.
        int amount = AmountOf(call, kind, spec);
        var claim = call.Account.FreeRewards.Claim(kind, call.Account.Time);
        return WireJson.Merge(
            new { recv_date = claim.NextAt, today_count = claim.Count },
            kind == FreeRewardKind.Box ? OpenBox(call) : Credit(call.Wallet, spec.aRewardType, amount));
    }

    /// <summary>
    /// The flag is 1 after the ad, and OpenBox sends it as 0 once the box has been claimed.
    /// </summary>
    public static object WatchBoxAd(Call call) =>
        new { recv_date = call.Account.FreeRewards.WatchBoxAd(call.Account.Time).NextAt, freebiebox_watchad_flag = 1 };

    private static int AmountOf(Call call, FreeRewardKind kind, VuzaFreeChargeSpec spec)
    {
        // This field is read for each kind of reward, though only the offer wall uses its value.
        int claimed = call.Int("delta_value");
        // The last open map sets the pay for both videos. Last throws on an empty sequence, so at
        // least one map must be open, whatever the kind.
        var bestMap = call.Account.Channels.OpenMaps.Last();
        // With a sheet value of 500, an offer wall claim of 1 to 500 is paid as claimed, while 0
        // or 501 is refused. Facebook login pays only once the member has a Facebook user.
        return kind switch
        {
            FreeRewardKind.Video => bestMap.aADSReward0,
            FreeRewardKind.SecondVideo => bestMap.aADSReward1,

            // Only the client talks to the offer wall, so its claim is trusted up to the sheet's limit.
            FreeRewardKind.OfferWall when claimed >= 1 && claimed <= spec.aRewardValue => claimed,
            FreeRewardKind.OfferWall => throw new Refusal(INVALID_PVP_FREE_CHARGE_TYPE),
            FreeRewardKind.FacebookLogin when call.Account.Member.FacebookUser is null =>
                throw new Refusal(INVALID_PVP_FREE_CHARGE_TYPE),
            _ => spec.aRewardValue,
        };
    }

    private static object OpenBox(Call call) => WireJson.Merge(
        Replies.Payout(call.Services.Loot.OpenBox(call.Account, FreeRewards.Box, Reason.FreeReward)),
        new { freebiebox_watchad_flag = 0 });

    // In this reply "free_reward_type" is the currency, not the kind that was asked for.
    private static object Credit(Wallet wallet, GIFT_TYPE type, int amount)
    {
        wallet.Add(type, amount, Reason.FreeReward);
        return new { free_reward_type = type, addValue = amount, resultValue = wallet[Wallet.CurrencyOf(type)] };
    }
}
