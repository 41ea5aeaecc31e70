/*
 * Checks the rewards a player collects over time: treasure boxes, free rewards, channel openings
 * and insurance. The server's clock starts at 01:00 UTC and is moved by Server.Skip, which is why
 * exact due times can be compared. ClaimFree and AssertNotDue send the same request for a kind of
 * free reward, one expecting payment and the other a refusal. Wins, races and seats are written
 * directly where playing for them would take too long.
 */
using System.Text.Json.Nodes;
using Climbrace.Kit;
using static Climbrace.Rules.Protocol.ERRCODE;

namespace Climbrace.Backend.Tests.Requests;

public class RewardTests : RequestTests
{
    private static readonly object FirstLine = new { line_id = 0 };
    private static readonly object SecondLine = new { line_id = 1 };

    [Fact]
    public void ABoxCoolsIsShortenedOnceByAVideoAndGivesWayToTheNext()
    {
        AssertRefused(INVALID_BOX_REWARD_IDX, "getboxreward", FirstLine);
        Assert.Equal(
            "2026-03-02T04:00:00.000Z", Ann.Do("reqstartboxreward", FirstLine).Text("start_box_reward.box_cooltime"));
        // Only one box may cool at a time without a fee.
        AssertRefused(CANNOT_START_BOX_REWARD_COOLTIME, "reqstartboxreward", SecondLine);
        Assert.Equal(
            "2026-03-02T03:00:00.000Z", Ann.Do("reqTreasureBoxWatchAd", FirstLine).Text("updateresult.box_cooltime"));
        AssertRefused(INVALID_BOX_REWARD_COOLTIME, "reqTreasureBoxWatchAd", FirstLine);
        AssertRefused(INVALID_BOX_REWARD_COOLTIME, "getboxreward", FirstLine);

        // The box takes three hours and the video cut one, so after two hours it is due to the
        // minute.
        Server.Skip(hours: 2);
        AssertRefused(CANNOT_UPDATE_BOX_REWARD, "reqstartboxreward", FirstLine);
        // The first box has cooled but is still unopened, and that no longer blocks the second
        // line.
        Ann.Do("reqstartboxreward", SecondLine);
        var opened = Ann.Do("getboxreward", FirstLine);

        // The line has moved on to position 1, and the flag is 0 although a video was watched for
        // the opened box.
        Assert.Equal((1, 0), (opened.Int("updateresult.line_idx"), opened.Int("updateresult.ad_watch_flag")));
        Assert.InRange(opened.Int("reward_gold"), 150, 300);
        Assert.Equal(StartGold + opened.Int("reward_gold"), Balances().Gold);
        AssertRefused(INVALID_BOX_REWARD_IDX, "getboxreward", FirstLine);
    }

    /// <summary>
    /// A box takes 180 minutes, so skipping at once costs 18. After 2.575 hours 25.5 minutes
    /// remain, which is three tenths begun. After five hours nothing remains, yet the price is
    /// still 1.
    /// </summary>
    [Theory]
    [InlineData(0, 18)]
    [InlineData(2.575, 3)]
    [InlineData(5, 1)]
    public void SkippingCostsADiamondForEachTenMinutesBegun(double hours, int price)
    {
        Ann.Do("reqstartboxreward", FirstLine);
        Server.Skip(hours);

        Assert.Equal(price, Ann.Do("getimmediatelyboxreward", FirstLine).Int("spendValue"));
        Assert.Equal(StartDiamonds - price, Balances().Diamonds);
    }

    [Fact]
    public void AFeeStartsASecondBoxAndALineWrapsAround()
    {
        Ann.Do("reqstartboxreward", FirstLine);
        Ann.Do("reqonemoreopenbox", SecondLine);
        // What the first fee leaves of the 30 diamonds does not cover another.
        AssertRefused(NOT_ENOUGH_DIAMOND, "reqonemoreopenbox", new { line_id = 2 });
        Ann.Grant(diamond: 1000);

        List<int> next = [];
        for (int i = 0; i < 7; i++)
        {
            Ann.Do("getimmediatelyboxreward", FirstLine);
            // The box in the second line keeps cooling because no time passes, so each new box
            // here needs the fee too. After 7 the index returns to 0.
            next.Add(Ann.Do("reqonemoreopenbox", FirstLine).Int("start_box_reward.received_idx"));
        }
        Assert.Equal([2, 3, 4, 5, 6, 7, 0], next);
    }

    [Fact]
    public void TheFreeBoxReturnsAfterFourHoursOrThreeWithAVideo()
    {
        // A video can only shorten a wait that a claim has begun.
        AssertRefused(INVALID_PVP_USER_FREE_CHARGE_DATE, "reqFreebieBoxWatchAd");
        Assert.Equal("2026-03-02T05:00:00.000Z", ClaimFree(0).Text("recv_date"));
        Assert.Equal("2026-03-02T04:00:00.000Z", Ann.Do("reqFreebieBoxWatchAd").Text("recv_date"));
        AssertRefused(INVALID_PVP_USER_FREE_CHARGE_DATE, "reqFreebieBoxWatchAd");
        AssertNotDue(0);

        Server.Skip(hours: 3);
        Assert.Single(ClaimFree(0).Items("list"));
        Ann.Do("reqFreebieBoxWatchAd");
    }

    [Fact]
    public void VideosPayByTheBestOpenMapUpToTheDailyLimit()
    {
        // Five wins in channel 1 open channel 2, which sets the amounts paid here.
        Server.Change(Ann, account => account.Channels.Wins[1] = 5);
        for (int i = 0; i < 10; i++)
        {
            AssertNotDue(5);
            // The tuple is evaluated from left to right, and the order matters: each claim of kind
            // 5 must follow one of kind 1.
            Assert.Equal((200, 250), (ClaimFree(1).Int("addValue"), ClaimFree(5).Int("addValue")));
        }

        AssertNotDue(1);
        Assert.Equal("2026-03-03T00:00:00.000Z", Ann.Do("freerewardlist").Text("list.0.recv_date"));
        // From 01:00, 23 hours lead exactly to midnight, when the count starts again.
        Server.Skip(hours: 23);
        Assert.Equal(1, ClaimFree(1).Int("today_count"));
    }

    [Fact]
    public void AfterAJourneyWestAUsedUpRewardWaitsForTheNewZonesMidnight()
    {
        // Offsets are in minutes. Ten hours later it is 11:00 UTC, past midnight at +14 hours but
        // still 01:00 on the first day at -10. The next midnight there is 10:00 UTC.
        Ann.LogIn(zoneOffset: 840);
        ClaimFree(4);
        Server.Skip(hours: 10);

        var rewards = Ann.LogIn(zoneOffset: -600).At("freechargeRewards");

        AssertNotDue(4);
        Assert.Equal("2026-03-03T10:00:00.000Z", rewards.Text("list.0.recv_date"));
    }

    [Fact]
    public void TheFacebookLoginPaysOnceAndSharingOnceADay()
    {
        AssertRefused(
            INVALID_PVP_FREE_CHARGE_TYPE, "getfreechargereward", new { free_reward_type = 3, delta_value = 0 });
        Server.SignInWithFacebook(Ann, "9001");
        // The reply's free_reward_type is not the kind requested: kinds 3 and 4 come back as 1 and
        // 0.
        Assert.Equal((1, 0), (ClaimFree(3).Int("free_reward_type"), ClaimFree(4).Int("free_reward_type")));
        AssertNotDue(4);

        Server.Skip(hours: 24);
        AssertNotDue(3);
        ClaimFree(4);
        ClaimFree(2, delta: 7);
        // The 17 diamonds are two shares at 5 each and the delta of 7.
        Assert.Equal((StartGold + 1000, StartDiamonds + 17), Balances());
    }

    [Fact]
    public void AChannelOpensByWinsAndPaysOnce()
    {
        Server.Change(Ann, account => account.Channels.Wins[1] = 4);
        AssertRefused(CANNOT_UPDATE_PVP_USER_GOLD, "getChannelOpenReward", new { channel = 2 });

        Server.Change(Ann, account => account.Channels.Wins[1] = 5);
        var reply = Ann.Do("getChannelOpenReward", new { channel = 2 });

        Assert.Equal((StartGold + 1000, 1), (reply.Int("gold"), reply.Int("channel.recv_reward")));
        AssertRefused(CANNOT_UPDATE_PVP_USER_GOLD, "getChannelOpenReward", new { channel = 2 });
    }

    [Fact]
    public void InsuranceIsPaidOnceADayToAPlayerWhoCannotAffordAnOpenMap()
    {
        // All refusals here carry the same error code, so each step leaves just one reason for it.
        // This time Ann still has her starting gold.
        AssertUninsured(1000);
        Ann.Grant(gold: -StartGold);
        // Ann now has no gold, but the amount asked for is not the 1000 that is paid.
        AssertUninsured(1500);

        Assert.Equal(1000, Ann.Do("getInsurance", new { insurance = 1000 }).Int("gold"));
        Ann.Grant(gold: -1000);
        // Just short of 24 hours. The skip of .2 below passes the limit, leaving the race as the
        // only obstacle.
        Server.Skip(hours: 23.9);
        AssertUninsured(1000);
        Assert.Equal("2026-03-02T01:00:00.000Z", Ann.LogIn().Text("insurance"));

        Server.Skip(hours: .2);
        Server.Store.Execute("INSERT INTO race (id, mode, map, seed, stake) VALUES (1, 0, 2, 0, 100)");
        // A seat in an unfinished race blocks the payment until the race is void.
        Server.Store.Execute("INSERT INTO seat (race, account) VALUES (1, $1)", Ann.Do("userinfo").Int("gsn"));
        AssertUninsured(1000);
        Server.Store.Execute("UPDATE race SET state = 'void'");
        Ann.Do("getInsurance", new { insurance = 1000 });

        void AssertUninsured(int insurance) =>
            AssertRefused(CANNOT_UPDATE_PVP_USER_GOLD, "getInsurance", new { insurance });
    }

    private JsonNode ClaimFree(int kind, int delta = 0) =>
        Ann.Do("getfreechargereward", new { free_reward_type = kind, delta_value = delta });

    private void AssertNotDue(int kind) =>
        AssertRefused(
            INVALID_PVP_USER_FREE_CHARGE_DATE, "getfreechargereward", new { free_reward_type = kind, delta_value = 0 });
}
