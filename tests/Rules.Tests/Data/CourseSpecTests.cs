/*
 * Checks how the course sheets become specs for platforms, items, maps and scenery, and how
 * weighted random picks choose among them. Tests alter cells or whole sheets on a started host
 * before the first table access, then look at the spec and at the log. Two kinds of randomness are
 * pinned down: course picks take a SyncRandom with a fixed seed, and scenery picks use the host's
 * Random, replaced here by FixedRandom.
 */
using Climbrace.Host;
using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Tests.Data;

public class CourseSpecTests
{
    /// <summary>
    /// Two generators made here produce the same sequence, so one can serve as the reference for
    /// the other.
    /// </summary>
    private static SyncRandom Seeded()
    {
        var random = new SyncRandom();
        random.RandomizeStatic(5);
        return random;
    }

    /// <summary>
    /// The weights are laid end to end: 50, 30 and 20 cover 0 to 49, 50 to 79 and 80 to 99. A
    /// number at a border belongs to the next entry, so 79 gives entry 1 and 80 gives entry 2. An
    /// entry of weight 0 covers nothing and is passed over, even at the start.
    /// </summary>
    [Theory]
    [InlineData(new[] { 50, 30, 20, 0 }, 49, 0)]
    [InlineData(new[] { 50, 30, 20, 0 }, 79, 1)]
    [InlineData(new[] { 50, 30, 20, 0 }, 80, 2)]
    [InlineData(new[] { 0, 0, 5, 0 }, 0, 2)]
    [InlineData(new[] { 0, 0, 5, 0 }, 4, 2)]
    [InlineData(new[] { 0, 0, 0, 5 }, 0, 3)]
    public void ANumberSelectsTheEntryWhoseWeightRangeContainsIt(int[] ratios, int number, int entry) =>
        Assert.Equal(entry, new Ratios(ratios).Find(number));

    [Fact]
    public void EveryCoursePickConsumesOneRandomNumber()
    {
        using var host = TestHost.Start();
        var map = VuzaMapSpecTable.get.FindSpec(6)!;
        var platforms = map.aPlatformSpecTable.aSpecs[2].aBalanceSpec;
        var picked = Seeded();
        var reference = Seeded();

        platforms.GetRandomStaticPlatformType(picked);
        platforms.GetRandomTileCount(picked, VuzaMapPlatformType.Mud);
        map.aMovingPlatformSpecTable.aSpecs[2].aBalanceSpec.GetRandomMovingPlatformType(picked);
        map.aItemSpecTable.aSpecs[1].aBalanceSpec.GetRandomItemType(picked);

        // Four picks were made, so four numbers are skipped and the fifth must agree. A pick that
        // drew twice, or not at all, would shift all later numbers and with them the rest of the
        // course.
        for (int i = 0; i < 4; i++)
            reference.Generate();
        Assert.Equal(reference.Generate(), picked.Generate());
    }

    [Fact]
    public void SheetUnitsAreConvertedToIntegers()
    {
        using var host = TestHost.Start();
        Sheets.SetConfig("JumpHeightScale", "3");
        Sheets.Set("BalanceItemTableCSV", 0, "아이템 드랍 확률", "12.5");
        Sheets.Set("BalanceItemTableCSV", 0, "점프 부스트 성능 ratio", "2");
        Sheets.Set("BalancePlatformTableCSV", 0, "가까운 높이", "2.5");
        Sheets.Set("BalancePlatformTableCSV", 0, "기본 발판 확률", "2");
        Sheets.Set("BalancePlatformTableCSV", 0, "이동 발판 확률", "1");

        var item = VuzaBalanceItemSpecTable.get.GetSpec(0)![0];
        var platform = VuzaBalancePlatformSpecTable.get.GetSpec(0, 0)!;

        // Chances are in ten-thousandths, so 12.5 percent gives 1250. The boost keeps the square
        // root of its ratio in thousandths: √2 gives 1414.
        Assert.Equal((1250, 1414), (item.aItemDropProb, item.aJumpBoostScale));
        // The height is divided by JumpHeightScale, 2500 / 3 = 833. The platform chances are
        // relative weights, so 1 out of 2 + 1 gives 3333.
        Assert.Equal((833, 3333), (platform.aNextPlatformHeightMin, platform.aMovingPlatformProb));
        Assert.Empty(host.Lines);
    }

    [Fact]
    public void TrapsOnEvenPlatformsHaveLeftAndRightVariants()
    {
        using var host = TestHost.Start();
        var keys = VuzaMapSpecTable.get.FindSpec(1)!.aPlatformSpecTable.aSpecs[0].aStaticPlatformAssetKeys;

        // The indices are variant, platform type and width in tiles. A trap on 4 tiles has no
        // middle tile and so has variants A and B, while one on 5 tiles has a single asset. The
        // ground is stored under width 0, and a width without a prefab stays null.
        Assert.Equal(
            [
                "Platform/A_Normal4_TrapHoleA", "Platform/A_Normal4_TrapHoleB", "Platform/A_Normal5_TrapHole",
                "Platform/A_Mud4", "Platform/A_Ground", null,
            ],
            [
                keys[0, (int)VuzaMapPlatformType.TrapHole, 4]?.aAssetPath,
                keys[1, (int)VuzaMapPlatformType.TrapHole, 4]?.aAssetPath,
                keys[1, (int)VuzaMapPlatformType.TrapHole, 5]?.aAssetPath,
                keys[1, (int)VuzaMapPlatformType.Mud, 4]?.aAssetPath,
                keys[1, (int)VuzaMapPlatformType.Ground, 0]?.aAssetPath,
                keys[0, (int)VuzaMapPlatformType.Normal, 2]?.aAssetPath,
            ]);
    }

    // Rows that would hang or crash a race must never reach the tables.
    [Theory]
    [InlineData("BalancePlatformTableCSV", 1, "가까운 높이", "0")]
    [InlineData("BalancePlatformTableCSV", 1, "거리", "far")]
    [InlineData("BalanceMovingPlatformTableCSV", 1, "기본 발판 이동 속도", "0")]
    [InlineData("BalanceItemTableCSV", 1, "콤보 UP 수치 MAX", "0")]
    [InlineData("MapPlatform_ACSV", 1, "거리", "31")]
    [InlineData("MapMovingPlatform_ACSV", 1, "밸런스", "")]
    [InlineData("MapBlock_ACSV", 1, "레이어", "3")]
    [InlineData("MapBlock_ACSV", 1, "세로 유니티 길이", "tall")]
    [InlineData("MapEnv_FirstHillCSV", 1, "FX1 알파", "x")]
    [InlineData("MapPlatform_ACSV", 1, "진흙 프리팹 번들", "Prefabs9")]
    public void AnInvalidCellIsLoggedWithItsRowAndColumn(string sheet, int row, string column, string cell)
    {
        using var host = TestHost.Start();
        Sheets.Set(sheet, row, column, cell);

        var map = VuzaMapSpecTable.get.FindSpec(1)!;

        // The log has to name the row and the column, so that whoever edits the sheet can find the
        // cell.
        Assert.Contains(
            host.Lines,
            line => line.Level == LogSeverity.Error && line.Text.Contains($"[{row}]") && line.Text.Contains(column));
        // The map still loads, and what remains in it has positive heights. Code that stacks
        // platforms or blocks up to a given height would not get anywhere with a height of 0.
        Assert.All(map.aPlatformSpecTable.aSpecs, spec => Assert.True(spec.aBalanceSpec.aNextPlatformHeightMin > 0));
        var layers = map.aEnvironmentSpecTable.aSpecs.SelectMany(spec => spec.aBlockSpecTable.aLayerSpecs);
        Assert.All(layers.SelectMany(layer => layer.aBlockSpecs), block => Assert.True(block.aBlockHeight > 0));
    }

    [Fact]
    public void OnlyPlayableStagesAreListed()
    {
        using var host = TestHost.Start();
        // Four rows are spoiled in different ways: a repeated number, a repeated name, no number
        // and a missing platform sheet. The row without a number is skipped silently, and the last
        // one logs both the missing sheet and its own removal.
        Sheets.Set("MapTableCSV", 1, "맵 번호", "1");
        Sheets.Set("MapTableCSV", 2, "이름", "FirstHill");
        Sheets.Set("MapTableCSV", 3, "맵 번호", "\"\"");
        Sheets.Set("MapTableCSV", 4, "발판 테이블", "MapPlatform_ZCSV");
        var maps = VuzaMapSpecTable.get;

        Assert.Equal([1, 6, 7, 8], maps.aSpecs.Select(map => map.aSpecNo));
        // The index counts the listed maps, not the sheet rows: map 6 comes second and has index
        // 1. With four maps the indices run from 0 to 3, so -1 and 4 give null without a log line.
        Assert.Equal((1, "match_bg_6"), (maps.FindSpec(6)!.aIdx, maps.FindSpec(6)!.aMatchBGName));
        Assert.Null(maps.GetSpecByIdx(-1) ?? maps.GetSpecByIdx(4));
        Assert.Equal(
        [
            "VuzaMapSpecTable[1] duplicate SpecNo '1'",
            "VuzaMapSpecTable[3] duplicate Name 'FirstHill'",
            "can't find sheet:MapPlatform_ZCSV",
            "MapTableCSV[IceTower] is left out: its '발판 테이블' leads to no rows of a course",
        ], host.Lines.Select(line => line.Text));

        // Looked up only after the log was compared, because a failed search by number adds a line
        // of its own.
        Assert.Null(maps.FindSpec(3));
        Assert.Equal("can't find pSpecNo:3 - VuzaMapSpecTable", host.Lines[^1].Text);
    }

    /// <summary>
    /// Returns the chosen number only if it lies within the requested range and throws otherwise,
    /// so a pick that asks for too small a range fails. Only this overload is fixed, so the picking
    /// code has to call Next with both bounds.
    /// </summary>
    private sealed class FixedRandom(int number) : Random
    {
        public override int Next(int minValue, int maxValue) =>
            minValue <= number && number < maxValue ? number : throw new ArgumentOutOfRangeException();
    }

    /// <summary>
    /// The weights 2, 3 and 5 cover 0 to 1, 2 to 4 and 5 to 9, so 1 picks block 0 and 9 picks block
    /// 2. When all weights are 0 the last block is taken, and a layer without rows gives null.
    /// </summary>
    [Theory]
    [InlineData("2,3,5", 1, "0")]
    [InlineData("2,3,5", 9, "2")]
    [InlineData("0,3,5", 0, "1")] // the first block is only the ground
    [InlineData("0,3,5", 7, "2")]
    [InlineData("0", 0, "0")]
    [InlineData("0,0,0", 0, "2")]
    [InlineData("", 0, null)]
    public void SceneryIsPickedByWeight(string ratios, int number, string? block)
    {
        using var host = TestHost.Start();
        host.Random = new FixedRandom(number);
        // Each weight becomes a row of layer 1 whose prefab path is its position, so the path
        // tells which block was picked. An empty string yields no rows at all.
        var rows = ratios.Split(',', StringSplitOptions.RemoveEmptyEntries)
            .Select((ratio, i) => $"1,Images0,{i},3.2,{ratio}\n");
        Sheets.Use("Blocks", "레이어,프리팹 번들,프리팹 경로,세로 유니티 길이,등장 비율\n" + string.Concat(rows));

        var layer = new VuzaMapBlockSpecTable("Environment", "Blocks").aLayerSpecs[1];

        Assert.Equal(block, layer.GetRandomBlockSpec()?.aPrefabAssetKey?.aAssetPath);
        // The ground is the first row whatever its weight, even when a weight of 0 keeps it out of
        // the random picks.
        Assert.Equal(block is null ? null : "0", layer.aGroundBlockSpec?.aPrefabAssetKey?.aAssetPath);
        Assert.Empty(host.Lines);
    }
}
