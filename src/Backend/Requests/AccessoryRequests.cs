/*
 * Answers the requests to list, draw, craft, dismantle and equip accessories. Apart from List, the
 * handlers read their fields, change the account and build the reply from its new state. A broken
 * rule throws a Refusal, which undoes the changes made so far, so a payment may come before a
 * later check. Quests are counted before the reply is built, because it reports the changed ones.
 */
using static Climbrace.Rules.Data.VuzaAccSpec;
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Backend.Requests;

internal static class AccessoryRequests
{
    private const int NoAccessory = 0;

    public static object List(Account account) => Replies.AccessoryList(account.Accessories.Owned);

    public static object Draw(Call call)
    {
        var gacha = VuzaAccGachaSpecTable.get.GetSpec(call.Int("gacha_index"))
            ?? throw new Refusal(CANNOT_INVALID_ACC_GACHA);
        // The price covers the whole draw and is paid once, however many accessories it gives.
        call.Wallet.Pay(gacha.aCostType, gacha.aCostValue, Reason.Gacha);
        var drawn = call.Account.Accessories.AddRange(call.Services.Loot.Draw(gacha, gacha.aGachaCount), call.Now);
        call.Account.Quests.Count(QuestType.GetAccessary, drawn.Count);
        return WireJson.Merge(
            Replies.AccessoryList(drawn),
            Replies.Balances(call.Wallet),
            new { updateQuests = Replies.ChangedQuests(call.Account) });
    }

    public static object Craft(Call call)
    {
        object crafted = Craft(call.Account, call.Int("acc_id"));
        // One craft counts towards two types of quest, crafting an accessory and getting one.
        call.Account.Quests.Count(QuestType.CRAFT_ACC);
        call.Account.Quests.Count(QuestType.GetAccessary);
        return new { acc = crafted, updateQuests = Replies.ChangedQuests(call.Account) };
    }

    /// <summary>Crafts without counting quests, which the tutorial's reply could not report.</summary>
    public static object Craft(Account account, int id)
    {
        var spec = VuzaAccSpecTable.get.GetSpec(id) ?? throw new Refusal(CANNOT_FIND_ACC);
        account.Wallet.Pay(Currency.CraftPoints, spec.aCraftPoint, Reason.Craft);
        var accessory = account.Accessories.Add(spec, account.Time.Now);
        // The craft points in the reply are the balance left after paying, not the price.
        return WireJson.Merge(Replies.Accessory(accessory), new { craft_point = account.Wallet.CraftPoints });
    }

    public static object Dismantle(Call call)
    {
        int[] serials = call.Form.List<int>("acc_sn_list");
        if (serials.Length is 0 or > RequestLimits.cMaxDismantleCount)
            throw new Refusal(CANNOT_FIND_ACC);

        // The dismantling runs here, in the order of the list, and is complete before the quests
        // are counted. If one serial is refused, those before it are undone too.
        object[] results = [.. serials.Select(serial => DismantleOne(call.Account, serial))];
        call.Account.Quests.Count(QuestType.DISMANTLE_ACC, serials.Length);
        return new { acc_list = results, updateQuests = Replies.ChangedQuests(call.Account) };
    }

    public static object Equip(Call call)
    {
        int serial = call.Int("acc_sn");
        var part = (Parts)call.Int("parts");
        var slot = new Slot(call.Account.Characters.Get(call.Int("char_number")), part);
        // The cast above accepts any number, so this check has to come before the slot is changed.
        if (part is < Parts.Necklace or > Parts.Ring_Right)
            throw new Refusal(CANNOT_EQUIP_INVALID_PARTS);

        // Stays null when the slot is only emptied or the accessory was not worn elsewhere; the
        // reply then names no previous place.
        Slot? previous = null;
        if (serial == NoAccessory)
            slot.Serial = NoAccessory;
        else
            previous = call.Account.Characters.Equip(slot, call.Account.Accessories.Get(serial));

        return WireJson.Merge(
            new { char_number = slot.Character.Number, parts = part, acc_sn = serial },
            previous is null ? null : new { prev_char_number = previous.Character.Number, prev_parts = previous.Part });
    }

    private static object DismantleOne(Account account, int serial)
    {
        var accessory = account.Accessories.Get(serial);
        // Taken off before it is removed, so that no character keeps the serial of an accessory
        // that is gone. The slot is null if nobody wore it, which the reply shows as character 0
        // and no part.
        var slot = account.Characters.TakeOff(accessory);
        account.Accessories.Owned.Remove(accessory);
        account.Wallet.Add(Currency.CraftPoints, accessory.Spec.aDismantlePoint, Reason.Dismantle);
        // Each result carries the running balance: from 100 points, two accessories worth 5 each
        // report 105 and 110.
        return new
        {
            acc_sn = serial,
            craft_point = account.Wallet.CraftPoints,
            char_number = slot?.Character.Number ?? 0,
            parts = slot?.Part ?? Parts.None,
        };
    }
}
