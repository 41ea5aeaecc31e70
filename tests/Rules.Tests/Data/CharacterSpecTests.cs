/*
 * Changes single cells of the character, skill and upgrade sheets and checks the specs built from
 * them. A test starts a host, sets its cells and only then asks a table for a spec, because the
 * values have to be in place when the table is read. The host's log is part of the result: a clean
 * sheet must leave it empty, a bad cell must leave exact lines. Sheet rows are counted from 0, so
 * Runner is row 0 and Hopper, number 2001, is row 1 of the character sheet.
 */
using Climbrace.Host;

namespace Climbrace.Rules.Tests.Data;

public class CharacterSpecTests
{
    [Fact]
    public void SheetUnitsAreConvertedToIntegers()
    {
        using var host = TestHost.Start();
        Sheets.Set("CharacterTableCSV", 1, "ColliderWidth", "0.501");
        Sheets.Set("CharacterTableCSV", 1, "HoldMoveDelayOnJumping", "0.101");
        Sheets.Set("CharacterTableCSV", 1, "HoldMoveDelayOnLanding", "0.1");
        Sheets.Set("CharacterTableCSV", 1, "LandAnimationSpeedFactor", "2");
        Sheets.Set("CharacterTableCSV", 1, "PvP 슬로우 시작 상대 속도", "1.5");
        var hopper = VuzaCharacterSpecTable.get.FindSpec(2001)!;

        // Lengths become thousandths: 0.501 gives 501, and half of it in whole numbers is 250. The
        // range of movement is narrower than the walls by that half width on both sides.
        Assert.Equal(
            (250, 250, 250),
            (hopper.aColliderHalfWidth,
                hopper.aMoveMinX - GameConfig.get.aSideWallMinX,
                GameConfig.get.aSideWallMaxX - hopper.aMoveMaxX));
        // The two delays sit on either side of a limit: 101 lets the platform move the character,
        // while 0.1, or 100, does not.
        Assert.Equal(
            (101, true, false),
            (hopper.aHoldMoveDelayOnJumping, hopper.aIsPlatformMoveOnJumping, hopper.aIsPlatformMoveOnLanding));
        // The speed factor turns into its inverse, so 2 gives a scale of 0.5. The velocity is kept
        // in hundredths, so 1.5 gives 150.
        Assert.Equal((.5f, 150), (hopper.aLandAnimationSpeedScale, hopper.aPassingSlowStartVelocity));
        // The number 2001 yields type 2, rank 1 and code 21.
        Assert.Equal((2, 1, 21), (hopper.aCharacterType, hopper.aCharacterRank, hopper.aCharacterCode));
        Assert.Empty(host.Lines);
    }

    // The order matters because the first skill is upgraded as skill A.
    [Theory]
    [InlineData("Runner_B", "Runner_A", "\"\"", "Runner_A Runner_B -")]
    [InlineData("\"\"", "Runner_B", "Runner_A", "Runner_A Runner_B -")]
    [InlineData("Runner_B", "Hopper_B", "Runner_A", "Runner_A Hopper_B Runner_B")] // the sort is not stable
    [InlineData("Nobody", "Runner_B", "\"\"", "Runner_B - -")]
    public void ComboSkillsAreSortedByComboCount(string first, string second, string third, string order)
    {
        using var host = TestHost.Start();
        string[] skills = [first, second, third];
        // The skill columns are numbered from 1, the array from 0.
        for (int i = 0; i < skills.Length; i++)
            Sheets.Set("CharacterTableCSV", 0, $"콤보 스킬 {i + 1}", skills[i]);

        var sorted = VuzaCharacterSpecTable.get.FindSpec("Runner")!.aComboSkillSpecs;
        Assert.Equal(order, string.Join(' ', sorted.Select(skill => skill?.aSpecName ?? "-")));
        string[] errors = first == "Nobody"
            ? ["can't find pSpecName:Nobody - VuzaSkillSpecTable", "can't find character skill of Runner - 콤보 스킬 1"]
            : [];
        Assert.Equal(errors, host.Lines.Select(line => line.Text));
    }

    [Fact]
    public void AJumpSkillRisesFurtherWithEveryTap()
    {
        using var host = TestHost.Start();
        Sheets.Set("SkillTableCSV", 2, "효과 수치 1", "2");
        Sheets.Set("SkillTableCSV", 2, "효과 수치 2", "1.5");
        Sheets.Set("SkillTableCSV", 2, "효과 수치 4", "3");
        Sheets.Set("SkillTableCSV", 2, "효과 시간", "0.7");
        Sheets.Set("Upgrade_SkillValue", 0, "2강화", "2.555");
        var skill = VuzaSkillSpecTable.get.FindSpec("Runner_A")!;
        var jump = skill.aSkillJumpParam!;

        Assert.Equal((200, 150, 6), (jump.aBaseJumpUpDistance, jump.aTouchJumpUpDistance, jump.aDisplayJumpUpDistance));
        // The first tap rises by the base distance and each further one by the touch distance: 200
        // + 2 × 150 = 500 for three taps. The time grows by 0.7 seconds per tap: 3 × 700 = 2100.
        Assert.Equal(
            (500, 2100),
            (VuzaSkillSpec.SkillJumpParam.GetJumpUpDistance(3, 200, 150), jump.GetTotalJumpUpTime(3)));
        // The second upgrade is at index 1, and 2.555 becomes 255 in hundredths, not 256.
        Assert.Equal(255, skill.aUpgradeValueSepc!.aUpgradeValue[1]);
        Assert.Equal("skill_10011", skill.aIconName);
        Assert.Empty(host.Lines);
    }

    // Skills that would cause an endless loop or a division by zero in a race are skipped.
    [Theory]
    [InlineData("콤보 개수", "0", false, "SkillTableCSV[Runner_A] is left out: '콤보 개수' must be above 0")]
    [InlineData("효과 시간", "\"\"", false, "SkillTableCSV[Runner_A] is left out: '효과 시간' must be above 0")]
    [InlineData("효과", "\"\"", true)]
    [InlineData("효과", "None", true, "not implemented None")]
    [InlineData("효과", "Fly", true, "SkillTable[10011] invalid EffectFunction 'Fly'", "not implemented Fly")]
    [InlineData("활성화 타입", "1", true, "SkillTable[10011] invalid SkillActivationType '1'")]
    [InlineData("활성 전 딜레이", "soon", true, "SkillTableCSV[Runner_A] invalid 활성 전 딜레이:'soon'")]
    public void AnInvalidSkillIsLogged(string column, string cell, bool isKept, params string[] lines)
    {
        using var host = TestHost.Start();
        Sheets.Set("SkillTableCSV", 2, column, cell);

        // This lookup loads the table, so the log is read after it. It adds no line for a missing
        // skill, which keeps the left-out cases at one.
        Assert.Equal(isKept, VuzaSkillSpecTable.get.TryFindSpec("Runner_A") is not null);
        Assert.Equal(lines, host.Lines.Select(line => line.Text));
    }

    [Fact]
    public void ACharacterFindsItsUpgradesPricesAndCostumes()
    {
        using var host = TestHost.Start();
        Sheets.Set("Upgrade_ValueCSV", 1, "점프력 강화1", "12.5");
        Sheets.Set("Upgrade_ValueCSV", 1, "HoldMoveDelayOnJumping 2", "0.25");
        Sheets.Set("Upgrade_ValueCSV", 1, "HoldMoveDelayOnLanding 2", "0.5");
        Sheets.Set("Upgrade_ValueCSV", 1, "LandAnimationSpeedFactor 2", "1.25");
        Sheets.Set("UpgradePrice_GOLDCSV", 1, "2 골드가격", "300");
        Sheets.Set("Upgrade_Costume", 3, "아이콘 경로", "plain");
        var hopper = VuzaCharacterSpecTable.get.FindSpec(2001)!;

        // Upgrade 1 is at index 0 and upgrade 2 at index 1. Jump values and delays are in
        // thousandths, so 12.5 gives 12,500 and 0.25 gives 250, while the speed factor 1.25 is
        // inverted to 0.8.
        Assert.Equal(12_500, hopper.aUpgradeValueSpec!.aJumpValue[0]);
        Assert.Equal(new(250, 500, .8f), hopper.aUpgradeValueSpec.aDelayValue[1]);
        Assert.Equal(300, hopper.aUpgradeGoldSpec!.aGold[1]);
        // An icon path that cannot be used gives a null name and one log line, and the costume
        // itself is still found.
        Assert.Equal(("char_2001_1", null), (hopper.aBaseCostumeSpec!.aIconName, hopper.aSpecialCostumeSpec!.aIconName));
        Assert.Equal("invalid character icon path - plain", Assert.Single(host.Lines).Text);
    }
}
