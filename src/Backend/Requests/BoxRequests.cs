/*
 * Runs the treasure boxes, which wait on lines until they are ready. Each handler but List finds
 * its line by "line_id", changes it at the time of the call and replies with its new state, as
 * built by Line. Open and SkipWait end in the same private Open and differ in the price and in
 * whether a cooling box is refused.
 */
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Backend.Requests;

internal static class BoxRequests
{
    public static object List(Account account) => new { box_reward_list = account.Boxes.Lines.Select(Line) };

    public static object Start(Call call)
    {
        var line = LineOf(call);
        // The requested line is among those tested, so starting a box that is itself cooling is
        // refused here too.
        if (call.Account.Boxes.Lines.Any(other => other.IsCooling(call.Now)))
            throw new Refusal(CANNOT_START_BOX_REWARD_COOLTIME);
        line.Start(call.Now);
        return new { start_box_reward = Line(line) };
    }

    /// <summary>For a fee, starts a box while another one cools.</summary>
    public static object StartAnother(Call call)
    {
        var line = LineOf(call);
        int price = GameConfig.get.aTreasureBoxOneMoreCost;
        // A Refusal from this step or the payment skips the dispatcher's save of the account, so a
        // box is not started without its fee.
        line.Start(call.Now);
        call.Wallet.Pay(Currency.Diamonds, price, Reason.Box);
        return new { start_box_reward = Line(line), spendValue = price };
    }

    public static object Open(Call call)
    {
        var line = LineOf(call);
        return line.IsCooling(call.Now) ? throw new Refusal(INVALID_BOX_REWARD_COOLTIME) : Open(call, line, price: 0);
    }

    public static object SkipWait(Call call)
    {
        var line = LineOf(call);
        // The fee depends on the wait that is left, so it is worked out before the shared Open
        // takes the box.
        return Open(call, line, GameConfig.get.GetTreasureBoxSkipCost(line.ReadyAt - call.Now));
    }

    public static object WatchAd(Call call)
    {
        var line = LineOf(call);
        line.WatchAd(call.Now);
        return new { updateresult = Line(line) };
    }

    /// <summary>
    /// The quests are counted before the reply is built, because ChangedQuests has to see the new
    /// counts. A price of 0 goes through the same payment step as a fee.
    /// </summary>
    private static object Open(Call call, BoxLine line, int price)
    {
        var box = line.Take(call.Now);
        call.Wallet.Pay(Currency.Diamonds, price, Reason.Box);
        var payout = call.Services.Loot.OpenBox(call.Account, box, Reason.Box);
        call.Account.Quests.Count(QuestType.OPEN_BOX_REWARD);
        call.Account.Quests.Count(QuestType.GetAccessary, payout.Accessories.Count);
        return WireJson.Merge(
            Replies.Payout(payout, spent: price),
            new { updateresult = Line(line), updateQuests = Replies.ChangedQuests(call.Account) });
    }

    private static BoxLine LineOf(Call call) => call.Account.Boxes.Get(call.Int("line_id"));

    // The client recognises a started box by the two indexes differing.
    private static object Line(BoxLine line) => new
    {
        line_ID = line.Id,
        line_idx = line.Index,
        received_idx = line.IsStarted ? line.NextIndex : line.Index,
        box_cooltime = line.ReadyAt,
        ad_watch_flag = Replies.Flag(line.HasWatchedAd),
    };
}
