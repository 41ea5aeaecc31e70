namespace Climbrace.Backend.Storage;

// The ledger stores the names of these two enums, so renaming a member needs a migration.
public enum Currency { Gold, Diamonds, PaidDiamonds, CraftPoints }

public enum Reason
{
    NewAccount, Deletion, TestGrant, Tutorial, Comeback, Attendance, Quest, ChannelOpened, Insurance, FreeReward,
    Gift, Shop, Box, Upgrade, Gacha, Craft, Dismantle, LeaguePrize, LeagueEntry, Stake, Prize, Refund,
}

/// <summary>One change of a balance; a payment is negative.</summary>
public readonly record struct LedgerEntry(Currency Currency, int Amount, Reason Reason);

/// <summary>The append-only history of every balance.</summary>
internal static class Ledger
{
    public static void Append(Store store, long account, DateTime time, LedgerEntry entry, long? race) => store.Execute(
        "INSERT INTO ledger (account, time, currency, amount, reason, race) VALUES ($1, $2, $3, $4, $5, $6)",
        account, time, entry.Currency.ToString(), entry.Amount, entry.Reason.ToString(), race);
}
