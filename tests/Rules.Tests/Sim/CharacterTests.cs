/*
 * Checks how a VuzaCharacter is built from a JSON profile or by Bind, and how its upgrades,
 * accessories and costume follow from the values given. Read parses a profile and hands it to
 * NewIntance, which returns null and logs a line if the profile or character number is unusable.
 * The tests start a TestHost first, because the match flag in SimHost.main and the log belong to
 * it.
 */
using System.Text.Json;
using Climbrace.Host;
using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Tests.Sim;

public class CharacterTests
{
    /// <summary>
    /// The numbers are JSON strings, as the reader requires; a bare number is rejected.
    /// </summary>
    private const string Profile = """
        {"nickname":"A","jump_factor":"2","spring_factor":"1","skillA_factor":"2","skillB_factor":"0","delay_factor":"3",
        "acc_necklace":"1001003","acc_left_ring":"1001003","acc_right_ring":"7"}
        """;

    private static VuzaCharacter? Read(string profile, int specNo = 1001) =>
        VuzaCharacter.NewIntance(specNo, JsonDocument.Parse(profile).RootElement);

    [Fact]
    public void AProfileGivesUpgradesAndAccessories()
    {
        using var host = TestHost.Start();
        var runner = Read(Profile)!;
        var spec = runner.aVuzaCharacterSpec;
        var upgrades = spec.aUpgradeValueSpec!;

        // Factors count from 1 and the value lists from 0, so jump factor 2 reads entry 1 and
        // spring factor 1 reads entry 0.
        Assert.Equal(
            (upgrades.aJumpValue[1], upgrades.aSpringValue[0]),
            (runner.aNormalJumpSpeed, runner.aSpringJumpSpeed));
        Assert.Equal(spec.aHoldMoveDelayOnLanding, runner.aJumpDelayFactor.aHoldMoveDelayOnLanding); // there is no level 3
        VuzaSkillSpec[] skills = [spec.aComboSkillSpecs[0]!, spec.aComboSkillSpecs[1]!, spec.aBarrierJumpSkillSpec!];
        // skillA_factor belongs to the first combo skill and skillB_factor to the second; the
        // barrier jump has no factor in the profile and gives 0.
        Assert.Equal([2, 0, 0], skills.Select(runner.GetUpgradeFactor));
        // The same accessory worn in two places contributes its option twice. Accessory 7 adds
        // none here but still counts as equipped.
        Assert.Equal(
            [1001003, 1001003],
            runner.GetAccOptions(VuzaAccSpec.WorkCategory.NormalJump)!.Select(option => option.aId));
        Assert.Equal(VuzaAccSpec.Parts.Ring_Right, runner.GetEquippedParts(7));
    }

    [Fact]
    public void AccessoriesWorkOnlyInAMatch()
    {
        using var host = TestHost.Start();
        // Outside a match the result is null rather than an empty list, so callers have to check
        // for it.
        SimHost.main.aIsInMatch = false;
        Assert.Null(Read(Profile)!.GetAccOptions(VuzaAccSpec.WorkCategory.NormalJump));
    }

    [Theory]
    [InlineData("\"jump_factor\":\"2\"", "\"jump_factor\":\"two\"", 1001)]
    [InlineData("\"jump_factor\":\"2\"", "\"jump_factor\":2", 1001)]
    [InlineData("\"acc_right_ring\":\"7\"", "\"acc\":\"7\"", 1001)]
    [InlineData("", "", 4711)]
    public void AnInvalidProfileGivesNoCharacter(string original, string replacement, int specNo)
    {
        using var host = TestHost.Start();
        // Replace throws on an empty search text, so an empty original marks the case that keeps
        // the profile and changes only the character number.
        Assert.Null(Read(original == "" ? Profile : Profile.Replace(original, replacement), specNo));
        Assert.Single(host.Lines);
    }

    [Theory]
    [InlineData(2, true), InlineData(1, false)]
    public void TheSpecialCostumeComesWithTheLastUpgrade(int lastFactor, bool isSpecial)
    {
        using var host = TestHost.Start();
        var runner = VuzaCharacter.NewIntance(1001);
        // With the other four factors at 2, lowering the fifth to 1 is enough to lose the maximum
        // level and with it the special costume.
        runner.Bind(2, 2, 2, 2, lastFactor, 0, 0, 0);
        var costume = isSpecial ? runner.aVuzaCharacterSpec.aSpecialCostumeSpec : runner.aVuzaCharacterSpec.aBaseCostumeSpec;
        Assert.Equal((isSpecial, costume!.aIconName), (runner.aIsMaxLv, runner.aIconName));
    }
}
