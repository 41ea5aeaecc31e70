/*
 * Loads the game configuration from the shipped sheet with a few rows replaced, and checks the
 * converted values, the errors that stop loading and those that are only logged. UseSheet has to
 * run after the host starts and before GameConfig.get is first read, since that access loads the
 * sheet.
 */
using Climbrace.Host;

namespace Climbrace.Rules.Tests.Data;

public class GameConfigTests
{
    /// <summary>Uses the shipped sheet with some rows changed. A null value removes the row.</summary>
    private static void UseSheet(params (string Row, string? Values)[] changes)
    {
        string path = "Tables0/" + GameConfig.cCSVTablePath;
        var lines = Resources.Load<string>(path)!.Split("\r\n").ToList();
        foreach (var (row, values) in changes)
        {
            // The comma keeps a row from matching a longer name that starts the same way. The row
            // must exist, as an index of -1 would throw below.
            int line = lines.FindIndex(text => text.StartsWith(row + ","));
            if (values is null)
                lines.RemoveAt(line);
            else
                lines[line] = $"{row},{values}"
                    + string.Concat(Enumerable.Repeat(",\"\"", 9 - values.Count(c => c == ',')));
        }
        ContentFiles.Current.With(path, string.Join("\r\n", lines));
    }

    [Fact]
    public void SheetUnitsAreConvertedToIntegers()
    {
        using var host = TestHost.Start();
        UseSheet(
            ("JumpHeightScale", "2"), ("LeftWallX", "-2.5"), ("RightWallX", "2.4"),
            ("PlatformScaleCorrection", "1.2,1,1"), ("PlatformTileWidth", "0.5"),
            ("BalanceCount", "2"), ("BottomFlameStartHeights", "10,11"), ("GameOverHeightOffset", "-3"),
            ("BlockLayerScrollPercent", "50,25,0"), ("SlowSnapDuration", "0.25"),
            ("UpdateRate", "0"), ("SleepUserTargetDays", "3|7||14"));
        var config = GameConfig.get;

        // Coordinates are in thousandths, and the centre is the middle of the walls: (-2500 +
        // 2400) / 2 = -50.
        Assert.Equal((-2500, 2400, -50), (config.aSideWallMinX, config.aSideWallMaxX, config.aCenterX));
        // The tile width includes the scale correction, 0.5 × 1.2 = 0.6 or 600. Platforms start
        // one tile inside the left wall: -2500 + 600 = -1900.
        Assert.Equal(
            (600, 300, -1900),
            (config.aPlatformTileWidth, config.aPlatformTileHalfWidth, config.aPlatformGenerationMinX));
        // Heights are divided by JumpHeightScale, here 2, so 10 gives 5000. The game-over offset
        // also changes its sign, so -3 becomes 1500.
        Assert.Equal([5000, 5500], config.aBottomFlameStartHeights);
        Assert.Equal(1500, config.aGameOverHeightOffset);
        Assert.Equal([.5f, .25f, 0], config.aBlockLayerScrollRatios);
        Assert.Equal(.25f, config.aSlowSnapDuration);
        // An update rate of 0 ends up as 3, and the empty entry in "3|7||14" is passed over.
        Assert.Equal(3, config.aUpdateRate);
        Assert.Equal([3, 7, 14], config.aSleepUserTargetDays);
        // The record height goes the other way and multiplies by the scale: 3,000,000 × 2 / 1000 =
        // 6000. The other two divide: 10 / 2 gives 5000 and 1.5 / 2 gives 750.
        Assert.Equal(
            (6000, 5000, 750),
            (config.GetRecordHeight(3_000_000), config.GetJumpHeight(10), config.GetMeterToCoord(1.5f)));
        Assert.Empty(host.Lines);
    }

    /// <summary>
    /// The reported row can differ from the changed one. BalanceCount sets how many flame heights
    /// are needed, so a count of 11 is reported at BottomFlameStartHeights.
    /// </summary>
    [Theory]
    [InlineData("DevelopServerUrl", null, "DevelopServerUrl")] // required although it is unused
    [InlineData("BalanceCount", "11", "BottomFlameStartHeights")]
    [InlineData("BlockLayerCount", "-1", "BlockLayerScrollPercent")]
    [InlineData("JumpHeightScale", "0", "JumpHeightScale")]
    public void AnIncompatibleSheetThrowsAndNamesTheRow(string row, string? value, string reportedRow)
    {
        using var host = TestHost.Start();
        UseSheet((row, value));

        var ex = Assert.Throws<InvalidDataException>(() => GameConfig.get);

        Assert.Contains(GameConfig.cCSVTablePath, ex.Message);
        Assert.Contains(reportedRow, ex.Message);
        // A failed load must not leave a half-filled configuration behind, so the second access
        // throws as well.
        Assert.Throws<InvalidDataException>(() => GameConfig.get);
    }

    [Theory]
    [InlineData("GameInputType", "touch", "invalid GameInputType:touch - GameConfig")]
    [InlineData("SleepUserTargetDays", "3|x|14", "INT PARSE ERROR!")]
    [InlineData("GameRankingDataCount", "9", "mRankingTexts.Length mismatch - GameConfig")]
    [InlineData("Gravity", "strong", "GameConfigTableCSV[Gravity] invalid Value0:'strong'")]
    [InlineData("TouchSound", "Sounds1,TOUCH", "invalid asset bundle name:'Sounds1' for 'TOUCH'")]
    public void ABadValueIsLoggedAndTheRestStillLoads(string row, string value, string line)
    {
        using var host = TestHost.Start();
        UseSheet((row, value));

        // Reading an unrelated value triggers the load and shows that the other rows survived the
        // bad one.
        Assert.Equal(60_000, GameConfig.get.aTimeAttackModeTimeLimit);
        Assert.Equal(new LogLine(LogSeverity.Error, line), Assert.Single(host.Lines));
    }

    [Fact]
    public void SpritesAreNamedWithoutTheirAtlas()
    {
        using var host = TestHost.Start();
        Assert.Equal("info_rank_02_1", GameConfig.get.GetCharacterRankIconName("APlus"));
        // The second number is padded to two digits, as is the treasure box number, so 3 becomes
        // 03 and 7 becomes 07.
        Assert.Equal("Upgrade_c_12_03", GameConfig.get.GetCharacterUpgradeSpriteName(12, 3));
        Assert.Equal("item_treasurebox07", GameConfig.get.GetTreasureBoxSpriteName(7));
        Assert.Empty(host.Lines);

        // An unknown rank gives null and one log line naming it. It comes last because the log has
        // to be empty for the valid names.
        Assert.Null(GameConfig.get.GetCharacterRankIconName("D"));
        Assert.Contains("D", Assert.Single(host.Lines).Text);
    }
}
