using Microsoft.Data.Sqlite;

namespace Climbrace.Backend.Accounts;

/// <summary>Loads and saves accounts. Nothing is cached, so a rolled-back transaction leaves no trace.</summary>
public sealed class AccountStore(Store store, Calendar calendar)
{
    private const string Select =
        $"""
        SELECT {Member.Columns}, number, nickname, last_login,
            gold, diamonds, paid_diamonds, craft_points, progress
        FROM member JOIN account ON number = member.account
        """;

    /// <summary>Finds an account by the id that clients use; null if there is none.</summary>
    public Account? Find(string id) =>
        Member.ParseId(id) is { } member ? Load($"{Select} WHERE id = $1", member) : null;

    public Account Get(long number) =>
        Load($"{Select} WHERE number = $1", number) ?? throw new KeyNotFoundException($"there is no account {number}");

    /// <summary>Creates the member's account with the starting amounts and the first character.</summary>
    public Account Create(Member member, string nickname)
    {
        long number = store.QueryNumber("INSERT INTO account (nickname) VALUES ($1) RETURNING number", nickname)!.Value;
        store.Execute("UPDATE member SET account = $1 WHERE id = $2", number, member.Id);

        var account = Get(number);
        account.Wallet.Add(Currency.Gold, GameConfig.get.aStartGold, Reason.NewAccount);
        account.Wallet.Add(Currency.Diamonds, GameConfig.get.aStartDiamond, Reason.NewAccount);
        account.Wallet.Add(Currency.CraftPoints, GameConfig.get.aStartCraftPoint, Reason.NewAccount);
        account.Characters.Add(VuzaCharacterSpecTable.get.aSpecs[0].aSpecNo);
        return account;
    }

    /// <summary>
    /// Writes the account, if it has changed, and its new ledger entries. Call it inside the transaction that loaded the
    /// account.
    /// </summary>
    /// <param name="race">The race that the ledger entries belong to, if any.</param>
    public void Save(Account account, long? race = null)
    {
        var wallet = account.Wallet;
        byte[] progress = account.Progress.ToJson();
        store.Execute(
            """
            UPDATE account SET nickname = $2, last_login = $3, gold = $4, diamonds = $5, paid_diamonds = $6,
                craft_points = $7, progress = CAST($8 AS TEXT)
            WHERE number = $1 AND (nickname, last_login, gold, diamonds, paid_diamonds, craft_points, progress)
                IS NOT ($2, $3, $4, $5, $6, $7, CAST($8 AS TEXT))
            """,
            account.Number, account.Nickname, account.LastLogin,
            wallet.Gold, wallet.Diamonds, wallet.PaidDiamonds, wallet.CraftPoints, progress);

        foreach (var entry in wallet.UnsavedEntries)
            Ledger.Append(store, account.Number, account.Time.Now, entry, race);
        wallet.UnsavedEntries.Clear();
    }

    /// <summary>Loads, changes and saves an account in one transaction.</summary>
    /// <exception cref="Refusal">There is no such account.</exception>
    public Account Update(string id, Action<Account> change) => store.Transaction(() =>
    {
        var account = Find(id) ?? throw new Refusal(CANNOT_FIND_PVP_USER);
        change(account);
        Save(account);
        return account;
    });

    public bool IsInOpenRace(Account account) => store.Exists(
        "SELECT 1 FROM race CROSS JOIN seat ON seat.race = race.id WHERE state = 'open' AND account = $1", account.Number);

    /// <summary>Erases the progress and the friendships, books the balances out and unlinks the member.</summary>
    /// <exception cref="Refusal">A race has yet to be settled with this account.</exception>
    public void Delete(Account account)
    {
        if (IsInOpenRace(account))
            throw new Refusal(CANNOT_UPDATE_PVP_USER_LOGIN_INFO);
        account.Erase();
        Save(account);
        store.Execute("DELETE FROM friendship WHERE owner = $1 OR other = $1", account.Number);
        store.Execute("UPDATE member SET account = NULL WHERE account = $1", account.Number);
    }

    private Account? Load(string sql, long key) => store.Query(sql, Read, key).SingleOrDefault();

    private Account Read(SqliteDataReader row)
    {
        var wallet = new Wallet(row.GetInt32(7), row.GetInt32(8), row.GetInt32(9), row.GetInt32(10));
        return new(row.GetInt64(4), Member.Read(row), wallet, Progress.Parse(row.GetFieldValue<byte[]>(11)), calendar.Now)
        {
            Nickname = row.GetString(5),
            LastLogin = row.GetUtcOrNull(6),
        };
    }
}
