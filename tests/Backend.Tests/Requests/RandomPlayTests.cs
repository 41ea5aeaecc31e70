/*
 * Plays the same thirty days twice, once undisturbed and once with lost replies and server
 * restarts, and expects identical database dumps. Play drives three players, ChooseRequest picks
 * what they send, and LoseReply disturbs a request before it is sent again. This catches a retry
 * that is carried out twice or forgotten after a restart.
 */
using Climbrace.Backend.Accounts;
using Climbrace.Kit;

namespace Climbrace.Backend.Tests.Requests;

public class RandomPlayTests
{
    [Fact]
    public void LostRepliesAndRestartsChangeNothingInThirtyDaysOfPlay()
    {
        var reliable = Play(faultChance: 0);
        var faulty = Play(faultChance: .2);

        Assert.Equal(reliable, faulty);
        Assert.InRange(reliable.Count, 700, int.MaxValue); // the requests did succeed and fill the ledger
    }

    private static List<string> Play(double faultChance)
    {
        using var server = new ServerFixture();
        // Faults draw from their own generator. Sharing one would shift the choices in the faulty
        // run, and the dumps would differ for that reason alone.
        var choices = new Random(1);
        var faults = new Random(2);
        ApiPlayer[] players = [server.AddPlayer(), server.AddPlayer(), server.AddPlayer()];
        for (int day = 0; day < 30; day++)
        {
            foreach (var player in players)
            {
                player.LogIn();
                player.Grant(gold: 5000, diamond: 100);
                for (int i = 0; i < 16; i++)
                {
                    var (name, fields) = ChooseRequest(choices, day);
                    // One request can lose several replies in a row. At chance 0 the loop never
                    // runs, as NextDouble is never below 0.
                    while (faults.NextDouble() < faultChance)
                        LoseReply(server, player, name, fields, faults);
                    player.Try(name, fields);
                    // Three players with 16 half-hour steps each make 24 hours, so a round of the
                    // outer loop is one day.
                    server.Skip(hours: .5);
                }
            }
        }
        return server.Dump();
    }

    private static void LoseReply(ServerFixture server, ApiPlayer player, string name, object fields, Random faults)
    {
        player.SendAndLoseReply(name, fields);
        if (faults.Next(3) == 0)
            player.Do("questlist"); // overtakes the retry
        if (faults.Next(10) == 0)
            server.Restart();
    }

    private static (string Name, object Fields) ChooseRequest(Random random, int day)
    {
        ShopEntry[] stock = [.. ShopEntry.All];
        var line = new { line_id = random.Next(3) };
        // The range grows with play: day 0 gives only 1, day 29 gives 1 to 88, so some serials may
        // not exist.
        int serial = random.Next(1, 3 * day + 2);
        (string, object)[] requests =
        [
            ("buyShopItem", stock[random.Next(stock.Length)].PurchaseForm()),
            ("charupgrade", new { char_number = 1001, upgrade_type = random.Next(2) }),
            ("accGacha", new { gacha_index = random.Next(1, 5) }),
            ("accCraft", new { acc_id = 2_000_006 }),
            ("accDismantleMulti", new { acc_sn_list = new[] { $"{serial}" } }),
            ("charAcc", new { char_number = 1001, acc_sn = serial, parts = random.Next(1, 4) }),
            ("reqstartboxreward", line),
            ("reqonemoreopenbox", line),
            ("reqTreasureBoxWatchAd", line),
            ("getboxreward", line),
            ("getimmediatelyboxreward", line),
            ("getfreechargereward", new { free_reward_type = random.Next(6), delta_value = 3 }),
            ("receiveDailyReward", new { type = 1, day_count = 1 + day / 4 }),
            ("getquestreward", new { quests = new[] { 30_501 + 100 * random.Next(4) } }),
        ];
        // Every entry has drawn its random values by now, so adding or reordering entries changes
        // the whole sequence of play.
        return requests[random.Next(requests.Length)];
    }
}
