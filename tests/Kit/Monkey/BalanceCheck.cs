namespace Climbrace.Kit.Monkey;

/// <summary>Whenever the client rests in the lobby, it shows and has what the server has.</summary>
internal sealed class BalanceCheck(MonkeyPlayer player) : MonkeyCheck(player)
{
    private readonly record struct Balances(int Gold, int Diamonds, int CraftPoints, int Accessories, int Matches);

    private const int MovesPerCheck = 20;

    /// <summary>The lobby asks every few seconds whether a match that the player left is settled.</summary>
    private const double SettlementSeconds = 8;

    private Balances ClientBalances => new(
        Client.User.aGold,
        Client.User.aTotalCash,
        Client.User.aCraftPoint,
        Client.User.aAccDic.Count,
        Matches: Client.User.aPlayCount);

    private Balances ServerBalances => Client.ReadAccount(account => new Balances(
        account.Wallet.Gold,
        account.Wallet.Diamonds + account.Wallet.PaidDiamonds,
        account.Wallet.CraftPoints,
        account.Accessories.Owned.Count,
        Matches: account.Progress.Wins + account.Progress.Losses + account.Progress.Draws));

    // The next login would hide a difference, so the check cannot wait for the end of the session.
    public override void AfterMove()
    {
        if (Player.IsAtRest
            && (ClientBalances != ServerBalances || Player.Random.Next(MovesPerCheck) == 0)
            && Player.StaysAtRest())
        {
            InLobby();
        }
    }

    public override void InLobby()
    {
        if (ClientBalances != ServerBalances)
            Player.Tester.Wait(SettlementSeconds);
        CheckLabel("GoldField/Amount", Client.User.aGold);
        CheckLabel("CashField/Amount", Client.User.aTotalCash);
        if (ClientBalances == ServerBalances)
            return;
        var entries = Player.World.Store.Query(
            "SELECT time, amount, currency, reason FROM ledger WHERE account = $1 ORDER BY rowid DESC LIMIT 5",
            row => $"{row.GetString(0)} {row.GetInt32(1)} {row.GetString(2)} {row.GetString(3)}",
            Client.ReadAccount(account => account.Number));
        throw Player.CreateFailure(
            $"{Client} has {ClientBalances}, but {ServerBalances} on the server\n"
            + $"Latest ledger entries at {Player.World.Clock.UtcNow:s}: {string.Join("; ", entries)}");
    }

    private void CheckLabel(string selector, int amount)
    {
        if (Client.Driver.IsVisible(selector) && Client.Driver.TextOf(selector) != $"{amount:N0}")
            throw Player.CreateFailure($"{selector} shows {Client.Driver.TextOf(selector)} instead of {amount:N0}");
    }
}
