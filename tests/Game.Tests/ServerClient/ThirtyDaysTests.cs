/*
 * Plays thirty simulated days with two clients in fixed time zones, under injected network faults
 * and server restarts, and checks that the client's model keeps matching the server's account. A
 * visit refreshes the client and then lets its RandomSpender act; around these actions the two
 * Describe overloads flatten both sides into string lists that must be equal. One Random, seeded
 * with 30, is shared by both spenders and the fault chooser, so an added or removed draw changes
 * the rest of the run. At the end, the requests listed for coverage must have been granted to at
 * least one player.
 */
using Climbrace.Backend.Accounts;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Tests.ServerClient;

public class ThirtyDaysTests
{
    /// <summary>
    /// These make 30 × 4 = 120 visits per client with 8 actions each, so 960 actions per client.
    /// </summary>
    private const int Days = 30;
    private const int VisitsPerDay = 4;
    private const int ActionsPerVisit = 8;

    // A run in which one of these never succeeds would prove nothing about it.
    private static readonly string[] RequestsToCover =
    [
        "buyShopItem", "charupgrade", "accGacha", "accCraft", "charAcc", "accDismantleMulti", "reqstartboxreward",
        "reqonemoreopenbox", "reqTreasureBoxWatchAd", "getboxreward", "getimmediatelyboxreward", "getfreechargereward",
        "getquestreward", "receiveDailyReward", "getChannelOpenReward", "getgift", "getallgift", "requestfriend",
        "reqCouponReward", "getInsurance", "getCompetition", "updateCompetitionCoolTime", "receiveLastRankReward",
    ];

    [Fact]
    public void TheModelEqualsTheServerAfterEveryReplyDespiteLostRepliesAndRestarts()
    {
        using var world = TestWorld.Start(seed: 30);
        world.AddClient("bob", new() { Zone = FixedZone(hours: 9) });
        world.AddClient("cleo", new() { Zone = FixedZone(hours: -3.5) });
        var random = new Random(30);
        // LogIn returns its client, which becomes the key, so building the dictionary also logs
        // both clients in, before any fault is installed.
        var players = world.Clients.ToDictionary(client => client.LogIn(), client => new RandomSpender(client, random));
        foreach (var (client, player) in players)
        {
            using var scope = client.Enter();
            // Set before FinishTutorial, so the tutorial's own requests already run under faults.
            client.Wire.Faults = _ => ChooseFault(world, random);
            player.FinishTutorial();
        }

        for (int visit = 0; visit < Days * VisitsPerDay; visit++)
        {
            // A quarter of a day, 6 hours, passes once for both players; skipping inside the inner
            // loop would double the simulated time.
            world.Skip(TimeSpan.FromDays(1) / VisitsPerDay);
            foreach (var (client, player) in players)
                Visit(client, player);
        }

        // Except leaves the names that neither player was granted, so a failure lists exactly what
        // the run did not cover.
        Assert.Empty(RequestsToCover.Except(players.Values.SelectMany(player => player.Granted)));
        Assert.All(world.Clients, client => Assert.True(client.Wire.Count("login") > Days));
    }

    private static void Visit(TestClient client, RandomSpender player)
    {
        using var scope = client.Enter();
        player.Refresh();
        for (int i = 0; i < ActionsPerVisit; i++)
        {
            // Compared before an action and once more after the loop, which gives nine comparisons
            // for eight actions. The first one judges Refresh alone, and a mismatch points to the
            // action just before it.
            Assert.Equal(client.ReadAccount(Describe), Describe(client.User));
            player.Act();
        }
        Assert.Equal(client.ReadAccount(Describe), Describe(client.User));
        Assert.Empty(client.Host.Lines.Problems());
        client.Host.ClearRecords();
    }

    // Also restarts the backend now and then, which may be between a lost reply and its resend.
    private static Fault? ChooseFault(TestWorld world, Random random)
    {
        // This draw is separate from the one below, so a restart can coincide with a fault or with
        // an undisturbed request.
        if (random.Next(40) == 0)
            world.RestartServers();
        // Arms are tried in order, so "< 50" means 1 to 49. Of 400 draws, 1 is delayed to one past
        // the network timeout, 49 lose the reply, 15 are dropped, 10 get status 500 and 325 pass
        // untouched.
        return random.Next(400) switch
        {
            0 => Fault.Delay(HttpConnector.cNetworkTimeOut + 1),
            < 50 => Fault.LoseReply,
            < 65 => Fault.Drop,
            < 75 => Fault.Status(500),
            _ => null,
        };
    }

    /// <summary>
    /// The server's side of the comparison. Texts and line order must match the overload for
    /// GameUserData, because the arrays are compared element by element; a field added here has to
    /// be added there too. Dates are printed with "s", to the whole second.
    /// </summary>
    private static string[] Describe(Account account) =>
    [
        $"money {account.Wallet.Gold} {account.Wallet.Diamonds} {account.Wallet.PaidDiamonds} {account.Wallet.CraftPoints}",
        .. account.Characters.Owned.Select(character =>
            $"character {character.Number} {string.Join(' ', character.Factors)} {string.Join(' ', character.Slots)}"),
        .. account.Accessories.Owned.Select(accessory => $"accessory {accessory.Serial} {accessory.Id}"),
        .. account.Boxes.Lines.Select(line => $"box {line.Index} {line.IsStarted} {line.ReadyAt:s} {line.HasWatchedAd}"),
        .. account.Quests.All.Select(quest =>
            $"quest {quest.Spec.aId} {quest.State.Value} {quest.IsComplete} {quest.State.IsRewarded}"),
        .. account.Mailbox.Gifts.Select(gift => $"gift {gift.Serial}"),
        $"attendance {account.Attendance.Index} {account.Attendance.Claims.Count}",
        $"insurance {account.Progress.LastInsurance.GetValueOrDefault():s}",
        $"league entry {account.League.LastEntry:s}",
    ];

    /// <summary>
    /// The client's side, which translates its own encoding: a box counts as started when its line
    /// index differs from the received index, quest progress is the sum of two counters, and
    /// numeric flags become booleans by comparison with zero.
    /// </summary>
    private static string[] Describe(GameUserData user) =>
    [
        $"money {user.aGold} {user.aCash} {user.aPayCash} {user.aCraftPoint}",
        .. user.aPlayerCharacterDict.Values.Select(record => record.vVuzaCharacter!).Select(c =>
            $"character {c.aCharNumber} {c.aJumpFactor} {c.aSpringFactor} {c.aSkillAFactor} {c.aSkillBFactor} {c.aDelayFactor}"
            + $" {c.aAccNecklace} {c.aAccLeftRing} {c.aAccRightRing}"),
        .. user.aAccDic.Values.Select(accessory => $"accessory {accessory.aAccSN} {accessory.aAccId}"),
        .. Enumerable.Range(0, user.GetBoxDictCount()).Select(id => user.GetBoxRewardById((byte)id)!).Select(line =>
            $"box {line.vLineIdx} {line.vLineIdx != line.vReceivedIdx} {line.vCooltime:s} {line.vWatchAd != 0}"),
        .. user.aQuestDic.Values.Select(quest =>
            $"quest {quest.aId} {quest.aCurrentCount + quest.aOptionalData} {quest.aCompleted > 0} {quest.aRewarded > 0}"),
        .. user.GetDictGiftData().Keys.Select(serial => $"gift {serial}"),
        $"attendance {user.aAttendanceIndex} {user.aDailyRewardDict.Values.Count(day => day.IsRewardRecv())}",
        $"insurance {user.aLastInsuranceDate:s}",
        $"league entry {user.aCompetitionInfo!.vLastTryTime:s}",
    ];

    /// <summary>
    /// A custom zone without adjustment rules has no daylight saving, so the offset holds for the
    /// whole run; -3.5 becomes -03:30.
    /// </summary>
    private static TimeZoneInfo FixedZone(double hours) =>
        TimeZoneInfo.CreateCustomTimeZone($"{hours}", TimeSpan.FromHours(hours), null, null);
}
