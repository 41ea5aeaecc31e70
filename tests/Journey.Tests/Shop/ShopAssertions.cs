namespace Climbrace.Journey.Tests.Shop;

internal static class ShopAssertions
{
    /// <summary>
    /// Lets the animations end, checks that the top bar, the model and the server agree, and returns the balances.
    /// </summary>
    public static (int Gold, int Diamonds) SettledBalances(this TestClient client)
    {
        client.Driver.Wait(4);
        var server = client.ReadAccount(account =>
            (account.Wallet.Gold, Diamonds: account.Wallet.Diamonds + account.Wallet.PaidDiamonds));
        Assert.Equal(server, (client.User.aGold, client.User.aTotalCash));
        Assert.Equal($"{server.Gold:N0}", client.Driver.TextOf("GoldField/Amount"));
        Assert.Equal($"{server.Diamonds:N0}", client.Driver.TextOf("CashField/Amount"));
        return server;
    }
}
