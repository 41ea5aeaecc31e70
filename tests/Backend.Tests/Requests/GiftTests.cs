/*
 * Redeems coupons and collects the gifts they leave, on a server set up with four codes of three
 * kinds. It builds its own fixture because the coupons must be passed in when the server is
 * created. Redeeming puts gifts in a numbered list, from which getallgift and getgift pay them
 * out.
 */
using Climbrace.Backend.Accounts;
using Climbrace.Kit;
using Climbrace.Rules.Data;
using static Climbrace.Rules.Protocol.ERRCODE;

namespace Climbrace.Backend.Tests.Requests;

public sealed class GiftTests : IDisposable
{
    private readonly ServerFixture _server = new(new()
    {
        Coupons =
        [
            new("WORD", CouponKind.Word,
                [new(GIFT_TYPE.GOLD, 500), new(GIFT_TYPE.BOX, 1, 101), new(GIFT_TYPE.DIAMOND, 5)]),
            new("SERIAL", CouponKind.Serial, [new(GIFT_TYPE.GOLD, 1)]),
            new("SPRING1", CouponKind.Group, [new(GIFT_TYPE.GOLD, 1)], "spring"),
            new("SPRING2", CouponKind.Group, [new(GIFT_TYPE.GOLD, 1)], "spring"),
        ],
    });

    /// <summary>
    /// A word works once for each player, a serial once for a single player. Group codes are used
    /// up like serials, and a player may redeem just one of a group.
    /// </summary>
    [Fact]
    public void EachKindOfCouponHasItsOwnLimit()
    {
        var ann = _server.AddPlayer();
        var bob = _server.AddPlayer();
        foreach (string code in new[] { "WORD", "SERIAL", "SPRING1" })
            ann.Do("reqCouponReward", new { coupon_id = code });

        _server.AssertRefused(CANNOT_FIND_COUPON, ann, "reqCouponReward", "coupon_id=OTHER");
        _server.AssertRefused(INVALID_USED_COUPON_WORD, ann, "reqCouponReward", "coupon_id=WORD");
        _server.AssertRefused(INVALID_USED_COUPON_GROUP, ann, "reqCouponReward", "coupon_id=SPRING2");
        _server.AssertRefused(INVALID_USED_COUPON_SRL, bob, "reqCouponReward", "coupon_id=SERIAL");
        _server.AssertRefused(INVALID_USED_COUPON_SRL, bob, "reqCouponReward", "coupon_id=SPRING1");
        bob.Do("reqCouponReward", "coupon_id=WORD");
        // Three gifts from WORD and one from SPRING2. Bob's refused codes added nothing.
        Assert.Equal(4, bob.Do("reqCouponReward", "coupon_id=SPRING2").Items("list").Length);
    }

    [Fact]
    public void CollectingAllLeavesBoxesToBeOpenedOneByOne()
    {
        var ann = _server.AddPlayer();
        ann.Do("reqCouponReward", "coupon_id=WORD");

        // Gifts 1 and 3 are the gold and the diamonds. Gift 2 is the box, which stays behind and
        // makes a second getallgift fail.
        Assert.Equal(
            """{"errcode":0,"sumgold":500,"sumdiamond":5,"list":[1,3]}""", ann.Do("getallgift").ToJsonString());
        _server.AssertRefused(CANNOT_USE_PVP_GET_ALL_GIFT, ann, "getallgift");
        var box = ann.Do("getgift", "gsn=2");

        Assert.Single(box.Items("list"));
        // Starting gold, the coupon's 500 and whatever the box held.
        Assert.Equal(1500 + 500 + box.Int("reward_gold"), ann.Do("userinfo").Int("gold"));
        _server.AssertRefused(CANNOT_FIND_PVP_GIFT, ann, "getgift", "gsn=2");
    }

    public void Dispose() => _server.Dispose();
}
