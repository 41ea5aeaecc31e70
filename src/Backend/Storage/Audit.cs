namespace Climbrace.Backend.Storage;

/// <summary>
/// Checks the balances and the payouts of races against the ledger. Reads only columns that every version has, because
/// the database may not have been migrated.
/// </summary>
public static class Audit
{
    /// <returns>One line for each discrepancy.</returns>
    public static List<string> Run(Store store) => [.. CheckBalances(store), .. CheckRaces(store)];

    private static List<string> CheckBalances(Store store) => store.Query(
        $"""
        SELECT account, currency, sum(balance), sum(booked) FROM (
            SELECT account, currency, 0 AS balance, amount AS booked FROM ledger
            UNION ALL SELECT number, '{Currency.Gold}', gold, 0 FROM account
            UNION ALL SELECT number, '{Currency.Diamonds}', diamonds, 0 FROM account
            UNION ALL SELECT number, '{Currency.PaidDiamonds}', paid_diamonds, 0 FROM account
            UNION ALL SELECT number, '{Currency.CraftPoints}', craft_points, 0 FROM account)
        GROUP BY account, currency HAVING sum(balance) <> sum(booked)
        """,
        row => $"account {row[0]} holds {row[2]} {row[1]}, but its ledger adds up to {row[3]}");

    private static List<string> CheckRaces(Store store) => store.Query(
        $"""
        SELECT seat.race, seat.account, gold_change, coalesce(sum(amount), 0) AS paid
        FROM seat JOIN race ON race.id = seat.race
        LEFT JOIN ledger ON ledger.race = seat.race AND ledger.account = seat.account AND currency = '{Currency.Gold}'
        WHERE state <> 'open'
        GROUP BY seat.race, seat.account HAVING paid <> gold_change
        """,
        row => $"race {row[0]} awards account {row[1]} {row[2]} gold, but the ledger has {row[3]}");
}
