/*
 * Builds the JSON blocks that the request classes put into their replies, so that a wallet,
 * character, accessory or quest looks the same wherever it appears. Success and Refused produce
 * the finished text with its errcode, while the other methods return objects that callers nest or
 * merge. The member names are what the client reads, so renaming one changes the protocol.
 */
namespace Climbrace.Backend.Requests;

/// <summary>The reply blocks that several subjects share.</summary>
public static class Replies
{
    public static string Success(object? members = null) =>
        WireJson.Serialize(WireJson.Merge(new { errcode = 0 }, members));

    public static string Refused(Refusal refusal) => WireJson.Serialize(new { errcode = refusal.Code });

    /// <summary>
    /// Turns a bool into the number 1 or 0, the form that the flags in these blocks take.
    /// </summary>
    public static int Flag(bool value) => value ? 1 : 0;

    public static object Balances(Wallet wallet) =>
        new { gold = wallet.Gold, diamond = wallet.Diamonds, pay_diamond = wallet.PaidDiamonds };

    /// <summary>
    /// The positions in Factors and Slots carry the meaning: reordering either array would silently
    /// swap values between members.
    /// </summary>
    public static object Character(Character character) => new
    {
        char_number = character.Number,
        jump_factor = character.Factors[0],
        spring_factor = character.Factors[1],
        skillA_factor = character.Factors[2],
        skillB_factor = character.Factors[3],
        delay_factor = character.Factors[4],
        acc_necklace = character.Slots[0],
        acc_left_ring = character.Slots[1],
        acc_right_ring = character.Slots[2],
    };

    public static object Accessory(Accessory accessory) =>
        new { acc_sn = accessory.Serial, acc_id = accessory.Id, create_date = accessory.Created };

    /// <summary>
    /// The query is lazy, so the accessories are enumerated only when the reply is serialized.
    /// </summary>
    public static object AccessoryList(IEnumerable<Accessory> accessories) =>
        new { list = accessories.Select(Accessory) };

    /// <param name="spent">The diamonds that the client is to subtract.</param>
    public static object Payout(Payout payout, int spent = 0) => new
    {
        reward_gold = payout.Gold,
        reward_diamond = payout.Diamonds,
        spendValue = spent,
        list = payout.Accessories.Select(Accessory),
    };

    public static object Quest(Quest quest)
    {
        // The progress value goes into one of two members and the other is 0. A value of 7 gives
        // optional_data 7 and current_count 0 for a cumulative quest, and the reverse for any
        // other.
        bool isCumulative = quest.Spec.aIsCumulative;
        return new
        {
            quest_id = quest.Spec.aId,
            current_count = isCumulative ? 0 : quest.State.Value,
            complete = Flag(quest.IsComplete),
            complete_count = quest.State.Completions,
            complete_goal = quest.Goal,
            optional_data = isCumulative ? quest.State.Value : 0,
            reward = Flag(quest.State.IsRewarded),
        };
    }

    /// <summary>
    /// Builds the array at once, so it shows the quests as they are at the time of the call; call
    /// it after the changes.
    /// </summary>
    public static object[] ChangedQuests(Account account) => [.. account.Quests.Changed.Select(Quest)];

    public static object Channel(Channels channels, VuzaMapSpec map) => new
    {
        channel = Channels.ChannelOf(map),
        win = channels.WinsOn(map),
        open = Flag(channels.IsOpen(map)),
        recv_reward = Flag(channels.IsRewarded(map)),
    };

    public static object[] AllChannels(Account account) =>
        [.. VuzaMapSpecTable.get.aSpecs.Select(map => Channel(account.Channels, map))];
}
