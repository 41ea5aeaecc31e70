/*
 * Plays the character upgrade and accessory requests as Ann and checks both the replies and the
 * state read back afterwards. Accessories come from gacha, from crafting or straight from Own, and
 * are then named by serial number. Wear builds the form that puts a serial into a slot of
 * character 1001, and Slots reads the three slots back. Wearing is refused until the character is
 * upgraded, so those tests call UpgradeFully first.
 */
using System.Text.Json.Nodes;
using Climbrace.Kit;
using Climbrace.Rules.Data;
using static Climbrace.Rules.Protocol.ERRCODE;

namespace Climbrace.Backend.Tests.Requests;

public class EquipmentTests : RequestTests
{
    private const int Ring = 2_000_006;
    private const int OwnNecklace = 1_001_004;
    /// <summary>
    /// Character 1001 may not wear this one, even in the necklace slot.
    /// </summary>
    private const int ForeignNecklace = 1_002_004;

    [Fact]
    public void GoldUpgradesMayFailAndCostTheLevelsPriceEitherWay()
    {
        int[] prices = VuzaUpgradePriceGoldSpecTable.get.FindSpec(1001)!.aGold;
        var upgrade = new { char_number = 1001, upgrade_type = 0 };
        Ann.Grant(gold: 1_000_000);
        int gold = Balances().Gold;
        int failures = 0;

        // The level rises only on success, so a failed try is repeated at the same price. The loop
        // ends after one success per price.
        for (int level = 0; level < prices.Length;)
        {
            var reply = Ann.Do("charupgrade", upgrade);
            gold -= prices[level];
            if (reply.Text("character.log.factor_name") == "fail")
                failures++;
            else
                level++;
            // The reply must show the price gone whether or not the try failed, and the factor
            // unchanged after a failure.
            Assert.Equal((gold, level), (reply.Int("user.gold"), reply.Int("character.log.factor")));
        }

        Assert.True(failures > 0);
        var factors = Ann.Do("charlist").At("list.0").AsObject().Where(member => member.Key.EndsWith("_factor"));
        Assert.Equal([2, 2, 2, 2, 2], factors.Select(factor => (int)factor.Value!));
        AssertRefused(MAX_UPGRADE_CHARACTER, "charupgrade", upgrade);
    }

    [Fact]
    public void TenDrawsFollowTheOddsAndAlwaysHoldTheGuaranteedGrade()
    {
        // This pays for exactly 100 rounds at 27,000. The 1,500 starting gold cannot buy another,
        // hence the refusal at the end.
        Ann.Grant(gold: 100 * 27_000);

        // The spread and ToArray send each request once, before the asserts go over the results
        // repeatedly. The grade is the sixth digit from the right: 1_001_004 / 100_000 is 10, and
        // 10 % 10 gives grade 0.
        int[][] draws =
        [
            .. Enumerable.Range(0, 100).Select(_ => Ann.Do("accGacha", new { gacha_index = 2 }).Items("list")
                .Select(accessory => accessory.Int("acc_id") / 100_000 % 10).ToArray()),
        ];

        Assert.All(draws, grades => Assert.True(grades.Length == 10 && grades.Max() >= 1));
        // Of 1,000 accessories, 65 to 75 percent must be grade 0.
        Assert.InRange(draws.Sum(grades => grades.Count(grade => grade == 0)), 650, 750);
        AssertRefused(NOT_ENOUGH_GOLD, "accGacha", new { gacha_index = 2 });
    }

    [Fact]
    public void CraftingSpendsPointsAndCountsTheQuest()
    {
        var reply = Ann.Do("accCraft", new { acc_id = OwnNecklace });

        Assert.Equal((OwnNecklace, 0), (reply.Int("acc.acc_id"), reply.Int("acc.craft_point")));
        Assert.Equal((30_801, 1), (reply.Int("updateQuests.0.quest_id"), reply.Int("updateQuests.0.current_count")));
        AssertRefused(CANNOT_CREATE_ACC, "accCraft", new { acc_id = OwnNecklace });
    }

    [Fact]
    public void AnAccessoryFitsOnlyItsSlotAndCharacterAndIsWornOnce()
    {
        // Serials follow the order of the ids: the ring is 1, the necklaces 2 and 3, and 4 does
        // not exist.
        Own(Ring, OwnNecklace, ForeignNecklace);
        AssertRefused(CANNOT_EQUIP_LOW_CHAR_UPGRADE, "charAcc", Wear(serial: 1, slot: 2));
        UpgradeFully(1001);
        AssertRefused(CANNOT_EQUIP_INVALID_PARTS, "charAcc", Wear(serial: 1, slot: 1));
        AssertRefused(CANNOT_EQUIP_INVALID_PARTS, "charAcc", Wear(serial: 2, slot: 3));
        AssertRefused(CANNOT_EQUIP_INVALID_PARTS, "charAcc", Wear(serial: 3, slot: 1));
        AssertRefused(CANNOT_FIND_ACC, "charAcc", Wear(serial: 4, slot: 1));

        Ann.Do("charAcc", Wear(serial: 2, slot: 1));
        Ann.Do("charAcc", Wear(serial: 1, slot: 2));
        Assert.Null(Ann.Do("charAcc", Wear(serial: 1, slot: 2))["prev_char_number"]);
        // Wearing the ring in another slot moves it: the reply names the slot it left, and slot 2
        // ends up empty.
        Assert.Equal(2, Ann.Do("charAcc", Wear(serial: 1, slot: 3)).Int("prev_parts"));
        Assert.Equal((2, 0, 1), Slots());

        Ann.Do("charAcc", Wear(serial: 0, slot: 1));
        Assert.Equal((0, 0, 1), Slots());
    }

    [Fact]
    public void DismantlingIsAllOrNothingAndEmptiesTheSlot()
    {
        Own(Ring, OwnNecklace);
        UpgradeFully(1001);
        Ann.Do("charAcc", Wear(serial: 1, slot: 3));
        // The second "1" finds nothing left to dismantle. The next request still finds serial 1,
        // so the refusal undid the first.
        AssertRefused(CANNOT_FIND_ACC, "accDismantleMulti", new { acc_sn_list = new[] { "1", "1" } });

        var results = Ann.Do("accDismantleMulti", new { acc_sn_list = new[] { "1", "2" } }).Items("acc_list");

        Assert.Equal([(60, 1001, 3), (70, 0, 0)], results.Select(Summary));
        Assert.Equal((0, 0, 0), Slots());
        // Serials 1 and 2 are gone but not given out again.
        Assert.Equal(3, Ann.Do("accCraft", new { acc_id = Ring }).Int("acc.acc_sn"));

        static (int, int, int) Summary(JsonNode result) =>
            (result.Int("craft_point"), result.Int("char_number"), result.Int("parts"));
    }

    /// <summary>
    /// Serial 0 takes off whatever is in the slot.
    /// </summary>
    private static object Wear(int serial, int slot) => new { char_number = 1001, acc_sn = serial, parts = slot };

    private void Own(params int[] ids) => Server.Change(Ann, account =>
        account.Accessories.AddRange(ids.Select(id => VuzaAccSpecTable.get.GetSpec(id)!), account.Time.Now));

    /// <summary>
    /// Gives the serials worn in slots 1, 2 and 3, with 0 for an empty slot.
    /// </summary>
    private (int, int, int) Slots()
    {
        var character = Ann.Do("charlist").At("list.0");
        return (character.Int("acc_necklace"), character.Int("acc_left_ring"), character.Int("acc_right_ring"));
    }
}
