/*
 * Lists the player's characters and tries to upgrade one of them. Upgrade looks up price and
 * chance for the character's present level, takes the payment, and only then draws whether a
 * factor rises. The reply carries the new balances, the character with a log of the attempt, and
 * the changed quests.
 */
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Backend.Requests;

internal static class CharacterRequests
{
    /// <summary>
    /// The number from RaiseRandomFactor is used as an index here, so the order has to match its
    /// numbering.
    /// </summary>
    private static readonly string[] FactorNames =
        ["jump_factor", "spring_factor", "skillA_factor", "skillB_factor", "delay_factor"];

    public static object List(Account account) => new { list = account.Characters.Owned.Select(Replies.Character) };

    /// <summary>A failed attempt costs the price as well.</summary>
    public static object Upgrade(Call call)
    {
        var currency = call.Form.Int("upgrade_type", min: 0, max: 1) == 0 ? Currency.Gold : Currency.Diamonds;
        var character = call.Account.Characters.Get(call.Int("char_number"));
        if (character.IsFullyUpgraded)
            throw new Refusal(MAX_UPGRADE_CHARACTER);

        var (price, chance) = NextUpgradeOf(character, currency);
        call.Wallet.Pay(currency, price, Reason.Upgrade);

        string outcome = "fail";
        // The draw is at least 0 and below 1, so a chance of 0 cannot succeed and a chance of 1
        // cannot fail.
        if (call.Services.Random.NextDouble() < chance)
        {
            outcome = FactorNames[character.RaiseRandomFactor(call.Services.Random)];
            call.Account.Quests.Count(QuestType.UpdateCharacter);
        }

        // Built after the attempt, so the level includes a raise that has just happened.
        var log = new { factor_name = outcome, factor = character.Level };
        return new
        {
            user = Replies.Balances(call.Wallet),
            character = WireJson.Merge(Replies.Character(character), new { log }),
            quests = Replies.ChangedQuests(call.Account),
        };
    }

    private static UpgradeAttempt NextUpgradeOf(Character character, Currency currency)
    {
        var spec = VuzaCharacterSpecTable.get.FindSpec(character.Number)
            ?? throw new Refusal(CANNOT_FIND_PVP_CHARACTER);
        return currency == Currency.Gold
            ? spec.GetGoldUpgrade(character.Level)
            : spec.GetDiamondUpgrade(character.Level);
    }
}
