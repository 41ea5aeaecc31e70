/*
 * Exercises the server's request handling from the client's side: which requests are refused, how
 * long a session lives, and how a request whose reply was lost is answered when it comes again.
 * Tests send calls through `Ann` or further players of `Server`, then compare error codes,
 * balances or rows of the store. `Do` stands for a request whose reply arrives, `SendAndLoseReply`
 * for one whose reply the client never confirms, so the order of these two decides whether the
 * next identical request is a repeat or a new one. Time passes only through `Server.Skip`, and
 * `Server.Restart` keeps nothing but the store and the clock.
 */
using Climbrace.Kit;
using Climbrace.Rules.Protocol;
using static Climbrace.Rules.Protocol.ERRCODE;

namespace Climbrace.Backend.Tests.Requests;

public class SessionTests : RequestTests
{
    /// <summary>
    /// Names the item without count and price, so that the theory below can pair it with wrong
    /// ones: a price of 0 or a count of 9999 finds no item.
    /// </summary>
    private const string GoldItem = "shop_category=4&item_type=1&item_index=1";
    /// <summary>
    /// The matching form: 5000 gold for 20 diamonds, which the 30 diamonds of a new account pay for
    /// once but not twice.
    /// </summary>
    private const string BuyGold = $"{GoldItem}&item_kind1_count=5000&price=20";

    /// <summary>
    /// The cases come in pairs around a limit. 2147483647 still fits an int, so the request gets as
    /// far as looking for the accessory, while 2147483648 already fails as a field. Likewise `[]`
    /// is a valid list that finds nothing, but `[null]` is not valid. Among the nicknames, `+`
    /// decodes to a single space and `ThirteenChars` is 13 characters long.
    /// </summary>
    [Theory]
    [InlineData("nothing", "", INVALID_USERINFO)]
    [InlineData("showmethemoney", "", INVALID_USERINFO)]
    [InlineData("gmCouponCreateSpecialWord", "coupon_id=FREE&reward_gold=9", INVALID_USERINFO)]
    [InlineData("accCraft", "", INVALID_USERINFO)]
    [InlineData("accCraft", "acc_id", INVALID_USERINFO)]
    [InlineData("accCraft", "acc_id=1001004&acc_id=1001004", INVALID_USERINFO)]
    [InlineData("accCraft", "acc_id=1e3", INVALID_USERINFO)]
    [InlineData("accCraft", "acc_id=2147483648", INVALID_USERINFO)]
    [InlineData("accCraft", "acc_id=2147483647", CANNOT_FIND_ACC)]
    [InlineData("accGacha", "gacha_index=-2147483648", CANNOT_INVALID_ACC_GACHA)]
    [InlineData("accDismantleMulti", "acc_sn_list=[null]", INVALID_USERINFO)]
    [InlineData("accDismantleMulti", "acc_sn_list=[]", CANNOT_FIND_ACC)]
    [InlineData("friendlist", "platform_friends=null", INVALID_USERINFO)]
    [InlineData("lobbynotice", """lang=english&latencys=[{"latency":"\ud800"}]""", INVALID_USERINFO)]
    [InlineData("getquestreward", "quests=[20000", INVALID_USERINFO)]
    [InlineData("getquestreward", "quests=[7]", CANNOT_FIND_QUEST)]
    [InlineData("reqstartboxreward", "line_id=-1", CANNOT_FIND_BOX_REWARD)]
    [InlineData("charAcc", "char_number=1001&acc_sn=0&parts=4", CANNOT_EQUIP_INVALID_PARTS)]
    [InlineData("charupgrade", "char_number=1001&upgrade_type=2", INVALID_USERINFO)]
    [InlineData("charupgrade", "char_number=3001&upgrade_type=0", CANNOT_FIND_PVP_CHARACTER)]
    [InlineData("getfreechargereward", "free_reward_type=6&delta_value=0", INVALID_PVP_FREE_CHARGE_TYPE)]
    [InlineData("getfreechargereward", "free_reward_type=2&delta_value=2147483647", INVALID_PVP_FREE_CHARGE_TYPE)]
    [InlineData("getfreechargereward", "free_reward_type=2&delta_value=-5", INVALID_PVP_FREE_CHARGE_TYPE)]
    [InlineData("receiveDailyReward", "type=1&day_count=7", CANNOT_FIND_DAILY_RESET)]
    [InlineData("buyShopItem", $"{GoldItem}&item_kind1_count=5000&price=0", CANNOT_FIND_SHOP_ITEM)]
    [InlineData("buyShopItem", $"{GoldItem}&item_kind1_count=9999&price=20", CANNOT_FIND_SHOP_ITEM)]
    [InlineData("requestfriend", "other_id=1%20OR%201&relation_status=request", CANNOT_FIND_PVP_FRIEND)]
    [InlineData("changenickname", "nickname=Bot%20Pip", CANNOT_UPDATE_PVP_USER_NICKNAME)]
    [InlineData("changenickname", "nickname=%3Cb%3EAnn", CANNOT_UPDATE_PVP_USER_NICKNAME)]
    [InlineData("changenickname", "nickname=ThirteenChars", CANNOT_UPDATE_PVP_USER_NICKNAME)]
    [InlineData("changenickname", "nickname=+", CANNOT_UPDATE_PVP_USER_NICKNAME)]
    [InlineData("changenickname", "nickname=Bot%E2%A0%80Pip", CANNOT_UPDATE_PVP_USER_NICKNAME)] // a blank Braille cell
    [InlineData("changenickname", "nickname=%E3%85%A4", CANNOT_UPDATE_PVP_USER_NICKNAME)] // a letter without a shape
    [InlineData("changenickname", "nickname=%E2%80%AEnnA", CANNOT_UPDATE_PVP_USER_NICKNAME)] // drawn from right to left
    [InlineData("changenickname", "nickname=Ann%E2%80%8D", CANNOT_UPDATE_PVP_USER_NICKNAME)] // an emoji's joiner
    [InlineData("changenickname", "nickname=Ann%F3%A0%84%80", CANNOT_UPDATE_PVP_USER_NICKNAME)] // a variation selector
    public void ABadRequestChangesNothingAndTheSessionGoesOn(string name, string fields, ERRCODE code)
    {
        AssertRefused(code, name, fields);

        Assert.Equal((StartGold, StartDiamonds), Balances());
    }

    /// <summary>
    /// Eve takes over Ann's id but keeps her own device id and session. Ann's last request shows
    /// that Eve's failed login has not ended Ann's session.
    /// </summary>
    [Fact]
    public void AMemberIdIsWorthlessWithoutItsDeviceOrSession()
    {
        var eve = Server.AddPlayer();
        eve.Id = Ann.Id;

        Server.AssertRefused(SESSION_EXPIRED, eve, "buyShopItem", BuyGold);
        Assert.Equal(INVALID_USERINFO, eve.Try("checkprevlogin", new { udid = eve.Udid }).Code);
        Assert.Equal(INVALID_USERINFO, eve.LogIn().Code);
        Ann.Do("userinfo");
    }

    /// <summary>
    /// Each round idles for 167 hours, one short of the limit. Two rounds make 334 hours, so the
    /// session survives only if each request renews it, and only if it is stored, because a restart
    /// builds new `Servers`. Exactly 168 idle hours are already too many.
    /// </summary>
    [Fact]
    public void ASessionSurvivesRestartsUntilItIsIdleForSevenDays()
    {
        for (int week = 0; week < 2; week++)
        {
            Server.Skip(hours: 7 * 24 - 1);
            Server.Restart();
            Ann.Do("userinfo");
        }

        Server.Skip(hours: 7 * 24);
        AssertRefused(SESSION_EXPIRED, "userinfo");
    }

    /// <summary>
    /// After eight days the 25 players have been idle too long, and so has Ann, whose login
    /// replaces her session. Bob was active on day four, so his session and the one receipt of his
    /// renaming must outlast the cleanup.
    /// </summary>
    [Fact]
    public void LoginsDeleteExpiredSessionsWithTheirKeptReplies()
    {
        var bob = Server.AddPlayer();
        for (int i = 0; i < 25; i++)
            Server.AddPlayer().SendAndLoseReply("changenickname", "nickname=Eve");
        Server.Skip(hours: 4 * 24);
        bob.Do("changenickname", "nickname=Bob");
        Server.Skip(hours: 4 * 24);

        for (int i = 0; i < 4; i++)
            Ann.LogIn();

        Assert.Equal(2, Server.Store.QueryNumber("SELECT count(*) FROM session"));
        Assert.Equal(1, Server.Store.QueryNumber("SELECT count(*) FROM receipt"));
        bob.Do("userinfo");
    }

    [Fact]
    public void ALoginEndsTheOldSessionAndOnlyItsOwnCookieLogsItOut()
    {
        // The copy has to be taken before Ann logs in again, as it must hold the session and
        // cookie which that login replaces.
        var earlier = Server.AddDevice();
        (earlier.Id, earlier.SessionId, earlier.Cookie) = (Ann.Id, Ann.SessionId, Ann.Cookie);
        Ann.LogIn();

        Server.AssertRefused(SESSION_EXPIRED, earlier, "userinfo");
        // A logout with the outdated cookie must leave the new session alone, which Ann's next
        // request proves.
        earlier.Post("logout", "httpseq=1");
        Ann.Do("userinfo");

        Ann.Post("logout", "httpseq=2");
        AssertRefused(SESSION_EXPIRED, "userinfo");
    }

    /// <summary>
    /// Both devices belong to the same Facebook user. Ann's own device passes the check, the tablet
    /// is warned, and .1 hours, or six minutes, later it passes too.
    /// </summary>
    [Fact]
    public void OnlyAnotherDeviceIsWarnedOfARecentLogin()
    {
        var tablet = Server.AddDevice();
        Server.SignInWithFacebook(Ann, "9001");
        Server.SignInWithFacebook(tablet, "9001");

        Ann.Do("checkprevlogin", new { udid = Ann.Udid });
        Server.AssertRefused(SESSION_DUPLICATED, tablet, "checkprevlogin", new { udid = tablet.Udid });
        Server.Skip(hours: .1);
        tablet.Do("checkprevlogin", new { udid = tablet.Udid });
    }

    /// <summary>
    /// The purchase is sent three times but paid once: both repeats get the stored reply, even with
    /// another request and a restart in between. Only the third reply counts as received, which is
    /// why the fourth identical request buys again and brings the gain to 10,000.
    /// </summary>
    [Fact]
    public void AResentRequestIsExecutedOnceEvenAfterAnotherOvertookIt()
    {
        Ann.Grant(diamond: 100);
        string first = Ann.SendAndLoseReply("buyShopItem", BuyGold).Text;
        Ann.Do("userinfo");
        Server.Restart();

        Assert.Equal(first, Ann.SendAndLoseReply("buyShopItem", BuyGold).Text);
        Assert.Equal(StartGold + 5000, Ann.Do("buyShopItem", BuyGold).Int("updated.gold"));

        // That reply arrived, so the same fields are a new purchase now.
        Assert.Equal(StartGold + 10_000, Ann.Do("buyShopItem", BuyGold).Int("updated.gold"));
        // Going back two numbers gives one that is over and done with, so the server refuses it
        // instead of repeating a reply.
        Ann.Sequence -= 2;
        AssertRefused(INVALID_HTTP_SEQ, "buyShopItem", BuyGold);
    }

    /// <summary>The server keeps each lost reply, so a client that never confirms any would fill the disk.</summary>
    [Fact]
    public void AClientThatLosesEveryReplyHasToLogInAgain()
    {
        // Counts from 0 to 100, hence 101 lost replies, after which even a plain `userinfo` is
        // refused. The login then clears the receipts, and the `userinfo` after it adds none.
        for (int i = 0; i <= 100; i++)
            Ann.SendAndLoseReply("changenickname", $"nickname=Ann{i}");
        AssertRefused(INVALID_HTTP_SEQ, "userinfo");

        Ann.LogIn();
        Ann.Do("userinfo");
        Assert.Equal(0, Server.Store.QueryNumber("SELECT count(*) FROM receipt"));
    }

    /// <summary>
    /// Without diamonds the purchase is refused, and neither this refusal nor the `userinfo` may be
    /// kept as a reply. A stored one would still show 0 diamonds after the grant of 20 and would
    /// block the purchase that they now pay for.
    /// </summary>
    [Fact]
    public void ARequestThatChangedNothingRunsAgainIfItsReplyWasLost()
    {
        Ann.Grant(diamond: -StartDiamonds);
        Ann.SendAndLoseReply("userinfo");
        Ann.SendAndLoseReply("buyShopItem", BuyGold); // refused
        Ann.Grant(diamond: 20);

        Assert.Equal(20, Ann.Do("userinfo").Int("diamond"));
        Assert.Equal(StartGold + 5000, Ann.Do("buyShopItem", BuyGold).Int("updated.gold"));
    }

    /// <summary>
    /// The trigger makes storing the receipt fail, so an unchanged dump shows that purchase and
    /// receipt are written together or not at all. Without this, the retry would pay a second time.
    /// </summary>
    [Fact]
    public void AnUnexpectedErrorUndoesThePurchaseAndAllowsARetry()
    {
        var before = Server.Dump();
        Server.Store.Execute("CREATE TRIGGER broken BEFORE INSERT ON receipt BEGIN SELECT RAISE(ABORT, 'broken'); END");

        Assert.Equal(500, Ann.SendAndLoseReply("buyShopItem", BuyGold).Status);
        Assert.Equal(before, Server.Dump());

        Server.Store.Execute("DROP TRIGGER broken");
        Assert.Equal(StartGold + 5000, Ann.Do("buyShopItem", BuyGold).Int("updated.gold"));
    }

    [Theory]
    [InlineData("udid=short&provider=GUEST")]
    [InlineData("udid=0123456789abcdef0123456789abcdef&provider=OTHER")]
    [InlineData("udid=0123456789abcdef0123456789abcdef&provider=FB&serial=9001&token=guessed")]
    public void AMemberLoginWithoutAValidCredentialFails(string form) =>
        Assert.Equal("""{"response_code":300,"result_msg":"LOGIC_FAIL"}""", Ann.Post("sdk/login", form).Text);

    [Fact]
    public void TheRoutesWithoutProtectionAreClosedToOtherMachines()
    {
        // The token is genuine, so that only the caller's origin can be the reason for the
        // refusal.
        string facebook = $"udid={Ann.Udid}&provider=FB&serial=9001&token={Server.Servers.Facebook.IssueToken("9001")}";

        // These calls skip the player and leave `IsLoopback` unset. The test routes themselves are
        // enabled, as the next test uses them.
        Assert.Equal(404, Server.Servers.Handle(new("POST", $"/test/grant?id={Ann.Id}&gold=1")).Status);
        Assert.Equal(404, Server.Servers.Handle(new("POST", "/stage/rooms?map=1&accounts=a,b")).Status);
        Assert.Contains("LOGIC_FAIL", Server.Servers.Handle(new("POST", "/sdk/login", facebook)).Text);
    }

    [Fact]
    public void TheTestRoutesMoveTheCalendarAndKeepBalancesInRange()
    {
        Assert.Equal("""{"now":"2026-03-03T01:00:00.000Z"}""", Ann.Post("test/clock?add=86400", "").Text);
        Assert.Equal(400, Ann.Post("test/clock?add=-1", "").Status);
        Assert.Equal(400, Ann.Post("test/grant?id=404&gold=1", "").Status);
        // 30 free diamonds less 31 would be below zero, and the 5 paid ones do not make up for it.
        // The whole grant is dropped: the next reply still shows `pay_diamond` as 0.
        Assert.Equal(400, Ann.Post($"test/grant?id={Ann.Id}&gold=1&diamond=-31&paid=5", "").Status);
        Assert.Equal(
            """{"gold":2147483647,"diamond":0,"pay_diamond":0,"craft_point":50}""",
            Ann.Post($"test/grant?id={Ann.Id}&gold=2147483647&diamond=-30", "").Text);
    }
}
