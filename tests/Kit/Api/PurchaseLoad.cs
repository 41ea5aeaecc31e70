using Climbrace.Backend.Accounts;

namespace Climbrace.Kit;

/// <summary>Players with played accounts who buy gold from a real backend process as fast as it answers.</summary>
public sealed class PurchaseLoad : IDisposable
{
    private const int StartDiamonds = 100_000_000;
    private const int TenDrawIndex = 4;
    private const int TenDraws = 10;
    private const int Upgrades = 10;

    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("climbrace-");
    private readonly ShopEntry _item = ShopEntry.All.First(entry => entry is { Type: ShopItemType.Gold, IsFreeGold: false });
    private readonly int[] _confirmed;
    private BackendProcess _backend;

    public PurchaseLoad(int playerCount)
    {
        _backend = new(_data.FullName, "--test");
        _confirmed = new int[playerCount];
        Players = [.. _confirmed.Select(_ => CreatePlayedAccount())];
    }

    public IReadOnlyList<ApiPlayer> Players { get; }

    /// <summary>The number of purchases whose replies have arrived.</summary>
    public int Confirmed => _confirmed.Sum();

    public void Buy(int player)
    {
        Players[player].Do("buyShopItem", _item.PurchaseForm());
        _confirmed[player]++;
    }

    /// <summary>Every player buys on a thread of its own until the time is up.</summary>
    public void BuyFor(TimeSpan duration)
    {
        using var timeUp = new CancellationTokenSource(duration);
        Task.WaitAll(StartBuyers(timeUp.Token));
    }

    /// <summary>
    /// Kills the backend under load and starts it again. Each player then resends the request that failed.
    /// </summary>
    public void KillAndRestart(int afterPurchases)
    {
        int goal = Confirmed + afterPurchases;
        var buyers = StartBuyers(CancellationToken.None);
        SpinWait.SpinUntil(() => Confirmed >= goal || buyers.Any(buyer => buyer.IsCompleted));
        _backend.Kill();
        foreach (var buyer in buyers)
            Assert.IsType<HttpRequestException>(Assert.Throws<AggregateException>(buyer.Wait).InnerException);

        _backend.Dispose();
        _backend = new(_data.FullName);
        for (int player = 0; player < Players.Count; player++)
            Buy(player);
    }

    /// <summary>Purchases that the server has lost or made twice, plus the findings of its audit.</summary>
    public int CountDiscrepancies()
    {
        var audit = BackendProcess.Run("--audit", "--data", _data.FullName);
        int findings = Math.Max(audit.Output.Count(letter => letter == '\n'), audit.ExitCode);
        return findings + Players.Select((player, index) => Math.Abs(StoredPurchases(player) - _confirmed[index])).Sum();
    }

    public void Dispose()
    {
        _backend.Dispose();
        _data.Delete(recursive: true);
    }

    private Task[] StartBuyers(CancellationToken stop) =>
    [
        .. Players.Select((_, player) => Task.Factory.StartNew(
            () =>
            {
                while (!stop.IsCancellationRequested)
                    Buy(player);
            },
            TaskCreationOptions.LongRunning)),
    ];

    private int StoredPurchases(ApiPlayer player) => player.Do("shopItemList").Items("items")
        .First(item => item.Int("item_type") == _item.Spec.aItemType && item.Int("item_index") == _item.Spec.aItemIdx)
        .Int("current_buy_count");

    // A played account has a large document, which every request loads and saves.
    private ApiPlayer CreatePlayedAccount()
    {
        var player = ApiPlayer.NewGuest(call => _backend.Send(call));
        player.Grant(diamond: StartDiamonds, trained: 1);
        for (int i = 0; i < TenDraws; i++)
            player.Do("accGacha", new { gacha_index = TenDrawIndex });
        for (int i = 0; i < Upgrades; i++)
            player.Do("charupgrade", new { char_number = 1001, upgrade_type = 1 });
        player.Do("reqstartboxreward", new { line_id = 0 });
        player.Do("getfreechargereward", new { free_reward_type = 0, delta_value = 0 });
        return player;
    }
}

public static class ShopEntryExtensions
{
    /// <summary>The fields with which the client buys this entry.</summary>
    public static string PurchaseForm(this ShopEntry entry) =>
        $"shop_category={(int)entry.Category}&item_type={entry.Spec.aItemType}&item_index={entry.Spec.aItemIdx}"
        + $"&item_kind1_count={entry.Spec.aItem1Count}&price={entry.Price}";
}
