using Climbrace.Kit;

namespace Climbrace.Bench;

/// <summary>The real backend program, over loopback HTTP and with its database on disk.</summary>
internal static class BackendBenchmarks
{
    private const int Clients = 16;

    private static readonly TimeSpan WarmUp = TimeSpan.FromSeconds(4);

    /// <summary>
    /// Confirmed purchases that are missing or doubled after ten kills under load, plus audit findings.
    /// </summary>
    public static double LostCoins()
    {
        using var load = new PurchaseLoad(Clients);
        for (int kill = 0; kill < 10; kill++)
            load.KillAndRestart(afterPurchases: 150);
        return load.CountDiscrepancies();
    }

    public static double RequestsPerSecond()
    {
        using var load = new PurchaseLoad(Clients);
        load.BuyFor(WarmUp);
        int before = load.Confirmed;
        double milliseconds = Measure.Milliseconds(() => load.BuyFor(TimeSpan.FromSeconds(5)));
        return (load.Confirmed - before) * 1000 / milliseconds;
    }

    /// <summary>
    /// Median time of a purchase over that of "alive", whose handler is empty. One client alternates the two.
    /// </summary>
    public static double RequestRatio()
    {
        using var load = new PurchaseLoad(playerCount: 1);
        load.BuyFor(WarmUp);
        (double Purchase, double Empty)[] times =
        [
            .. Enumerable.Range(0, 3000).Select(_ =>
                (Measure.Milliseconds(() => load.Buy(0)), Measure.Milliseconds(() => load.Players[0].Do("alive")))),
        ];
        return times.Select(time => time.Purchase).Median() / times.Select(time => time.Empty).Median();
    }

    /// <summary>Median time from the launch to the address line, each time with a new data folder.</summary>
    public static double StartMilliseconds() => Enumerable.Range(0, 5).Select(_ =>
    {
        var data = Directory.CreateTempSubdirectory("climbrace-");
        BackendProcess? backend = null;
        double milliseconds = Measure.Milliseconds(() => backend = new(data.FullName));
        backend!.Dispose();
        data.Delete(recursive: true);
        return milliseconds;
    }).Median();
}
