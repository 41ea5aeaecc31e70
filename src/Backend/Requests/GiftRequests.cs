/*
 * Shows the mailbox and moves gifts from it to the player. Collect takes one gift, which may be a
 * box to open, while CollectAll takes those that are plain currency. Coupons are redeemed by their
 * own service, and the reply is then the whole mailbox.
 */
namespace Climbrace.Backend.Requests;

internal static class GiftRequests
{
    public static object List(Account account) => new { list = account.Mailbox.Gifts.Select(Entry) };

    public static object Collect(Call call)
    {
        var gift = call.Account.Mailbox.Take(call.Int("gsn"));
        var used = new { usegiftinfo = Entry(gift) };
        if (gift.Type != GIFT_TYPE.BOX)
        {
            call.Wallet.Add(gift.Type, gift.Count, Reason.Gift);
            return used;
        }

        // The gift has already been taken at this point, but a refusal prevents the account from
        // being saved, so the gift is not lost.
        var box = VuzaBoxRewardSpecTable.get.GetSpec(gift.BoxId) ?? throw new Refusal(CANNOT_USE_PVP_GIFT);
        return WireJson.Merge(used, Replies.Payout(call.Services.Loot.OpenBox(call.Account, box, Reason.Gift)));
    }

    /// <summary>Boxes stay in the mailbox, because this reply cannot carry their accessories.</summary>
    public static object CollectAll(Call call)
    {
        // FindAll returns a new list, so taking gifts out of the mailbox in the loop does not
        // disturb the loop.
        var gifts = call.Account.Mailbox.Gifts.FindAll(gift => gift.Type != GIFT_TYPE.BOX);
        if (gifts.Count == 0)
            throw new Refusal(CANNOT_USE_PVP_GET_ALL_GIFT);

        // The sums are differences of balances. With 100 gold before and 350 after, the reply says
        // 250.
        int goldBefore = call.Wallet.Gold;
        int diamondsBefore = call.Wallet.Diamonds;
        foreach (var gift in gifts)
        {
            call.Account.Mailbox.Take(gift.Serial);
            call.Wallet.Add(gift.Type, gift.Count, Reason.Gift);
        }

        return new
        {
            sumgold = call.Wallet.Gold - goldBefore,
            sumdiamond = call.Wallet.Diamonds - diamondsBefore,
            list = gifts.Select(gift => gift.Serial),
        };
    }

    public static object RedeemCoupon(Call call)
    {
        call.Services.Coupons.Redeem(call.Account, call.Text("coupon_id"));
        return List(call.Account);
    }

    private static object Entry(Gift gift) => new
    {
        gsn = gift.Serial,
        sender_nickname = gift.Sender,
        gift_msg = gift.Message,
        gift_type = gift.Type,
        gift_var = gift.BoxId,
        gift_count = gift.Count,
    };
}
