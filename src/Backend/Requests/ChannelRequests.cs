namespace Climbrace.Backend.Requests;

/// <summary>The gold that the maps pay outside of races.</summary>
internal static class ChannelRequests
{
    public static object ClaimOpeningReward(Call call)
    {
        var channels = call.Account.Channels;
        var map = channels.ClaimOpeningReward(call.Int("channel"));
        call.Wallet.Add(Currency.Gold, map.aOpenRewardValue, Reason.ChannelOpened);
        return new { addgold = map.aOpenRewardValue, gold = call.Wallet.Gold, channel = Replies.Channel(channels, map) };
    }

    /// <summary>Helps a player who can no longer afford an open map. The client names the map by its amount.</summary>
    public static object ClaimInsurance(Call call)
    {
        var account = call.Account;
        int amount = call.Int("insurance");
        bool isShortOfGold = amount > 0 && account.Channels.OpenMaps.Any(map =>
            map.aInsuranceReward == amount && call.Wallet.Gold < map.aMinBettingEntrance);
        bool isTooSoon = call.Now < account.Progress.LastInsurance?.AddHours(GameConfig.get.aInsuranceInterval);

        // During a race the gold is low only because the stake is held.
        if (!isShortOfGold || isTooSoon || call.Services.Accounts.IsInOpenRace(account))
            throw new Refusal(CANNOT_UPDATE_PVP_USER_GOLD);

        account.Progress.LastInsurance = call.Now;
        call.Wallet.Add(Currency.Gold, amount, Reason.Insurance);
        return new { addgold = amount, gold = call.Wallet.Gold, reset_date = call.Now };
    }
}
