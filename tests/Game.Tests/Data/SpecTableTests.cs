/*
 * Checks the rules by which the spec tables turn sheet rows into specs: which duplicate wins,
 * which cells are skipped, and what an unknown key returns. A test first puts its rows in place,
 * either as a whole sheet through Start or cell by cell through Sheets.Set, and then reads the
 * table through its static get. The host collects log lines, so many tests also assert which rows
 * or lookups were reported and which passed silently.
 */
namespace Climbrace.Game.Tests.Data;

public class SpecTableTests
{
    /// <summary>
    /// Replaces one sheet under Tables0 and hands the running host to the caller, who must dispose
    /// it. Line ends are normalised to CRLF because a raw string takes those of the source file.
    /// Call it before the first use of the table under test.
    /// </summary>
    private static TestHost Start(string sheet, string text)
    {
        var host = TestHost.Start();
        ContentFiles.Current.With("Tables0/" + sheet, text.ReplaceLineEndings("\r\n") + "\r\n");
        return host;
    }

    [Fact]
    public void ABoxListsItsNonZeroRewards()
    {
        using var host = Start("BoxRewardCSV", """
            Box_Id,Box_Prefab_ID,Cooltime,ReduceTime,Reward_0,Reward_1,Reward_2,Reward_3,Reward_4,Reward_5,Reward_6,Reward_7,Reward_8,Reward_9
            5,1,10,1,1,0,0,0,0,0,0,0,0,0
            5,1,10,1,11,0,12,0,0,0,0,0,0,0
            """);
        // The later row of box 5 wins without a log line: reward 1 of the first row is gone, and
        // the zeros between 11 and 12 are dropped.
        Assert.Equal([11, 12], VuzaBoxRewardSpecTable.get.GetSpec(5)!.aRewardList);
        Assert.Null(VuzaBoxRewardSpecTable.get.GetSpec(6));
        Assert.Empty(host.Lines);
    }

    [Fact]
    public void ABoxLineListsItsBoxesInRowOrder()
    {
        using var host = Start("BoxRewardPatternCSV", "BoxLine_0,BoxLine_1,BoxLine_2\n101,102,103\n104,101,102");
        // A line is a column and not a row: BoxLine_1 reads 102 from the first row and 101 from
        // the second.
        Assert.Equal([102, 101], VuzaBoxRewardPatternSpecTable.get.GetSpec(1));
        Assert.Equal(0, VuzaBoxRewardPatternSpecTable.get.GetLineRewardID(3, 0));
        Assert.Equal("GetLineRewardID PatternList NULL!", Assert.Single(host.Lines).Text);
    }

    [Fact]
    public void TheFirstFreeRewardOfATypeWins()
    {
        using var host = Start(
            "FreeChargeConfigTableCSV", "type,reward_type,reward_value,today_limit_count\n1,0,200,5\n1,0,300,5");
        // The row worth 300 repeats type 1, so it is dropped and logged while 200 stays.
        Assert.Equal(200, VuzaFreeChargeSpecTable.get.GetSpec(1)!.aRewardValue);
        Assert.Equal("Duplicate FreeCharge Table", Assert.Single(host.Lines).Text);
    }

    [Fact]
    public void QuestsAreFoundByCategoryAndMap()
    {
        using var host = Start("QuestCSV", """
            Quest_Id,Quest_Group,Quest_Type,Condition_Count,Add_Condition_Min_1,Add_Condition_Max_1,Add_Condition_Min_2,Add_Condition_Max_2,Reward_Type,Reward_Value,Reward_Count,Repeat_Type
            10001,1,2,3,3,0,0,0,0,100,1,0
            10002,1,2,3,7,0,0,0,0,100,1,0
            30005,1,18,3,0,0,0,0,1,5,1,0
            """);
        var quests = VuzaQuestSpecTable.get;
        Assert.Equal(
            [10001, 10002],
            quests.GetQuestCategory(VuzaQuestSpec.QuestCategory.Main)!.Select(quest => quest.aId));
        // A category without quests gives null, not an empty list.
        Assert.Null(quests.GetQuestCategory(VuzaQuestSpec.QuestCategory.Daily));
        // Map 7 matches the condition 3 to 7 of quest 10002 but not the 3 to 3 of quest 10001; map
        // 9 lies beyond both.
        Assert.Equal(10002, quests.GetMainQuestByMap(7)!.aId);
        Assert.Null(quests.GetMainQuestByMap(9));
        Assert.Equal(VuzaQuestSpec.QuestType.CRAFT_ACC, quests.GetSpec(30005)!.aType);
    }

    [Fact]
    public void AnUnknownLeagueGetsTheBeginnerReward()
    {
        using var host = TestHost.Start();
        var rewards = VuzaLeagueRankRewardSpecTable.get.GetSpec(1)!;
        // League 9 has no reward of its own and falls back to that of league 1, without failing.
        Assert.Equal(
            (rewards.aBeginner, rewards.aMaster, rewards.aBeginner),
            (rewards.GetReward(1), rewards.GetReward(7), rewards.GetReward(9)));
    }

    [Fact]
    public void TutorialStepsNeedNotBeAdjacentRows()
    {
        using var host = Start("TutorialCSV", """
            ID,NextId,Start_Delay,Msg_Delay,Touch_Delay,Disappear_AddObj_Delay,Input,EndFunction,ExceptionFunction
            4,0,0,0,0,0,0,"",""
            1,0,0,0,0,0,0,"",""
            4,0,0.5,0,0,0,0,Jump,""
            """);
        var tutorials = VuzaTutorialSpecTable.get;
        // Ids come in order of first appearance, and tutorial 4 is listed once although its rows
        // are split by tutorial 1.
        Assert.Equal([4, 1], tutorials.GetAllTutorialID());
        // Step indexes are counted within a tutorial, so step 1 of tutorial 4 is the third row,
        // with its delay of 0.5.
        var second = tutorials.GetTutorial(4, 1)!;
        Assert.Equal((1, .5f, "Jump"), (second.aIdx, second.aStartDelay, second.aExcuteFunction));
        Assert.Null(tutorials.GetTutorial(9, 0));
        Assert.Equal("GetTutorial NULL!", Assert.Single(host.Lines).Text);
    }

    [Fact]
    public void ADuplicateFreeCharacterFailsTheLoad()
    {
        using var host = Start("TutorialFreeCharacterCSV", "CharacterID,Order\n1001,1\n1001,2");
        // The first access to get loads the sheet, and here a repeated character throws instead of
        // being logged. GetBaseException looks through any wrapping of that exception.
        var ex = Record.Exception(() => VuzaTutorialCharacterSpecTable.get);
        Assert.Contains("TutorialFreeCharacterCSV[1]", ex!.GetBaseException().Message);
    }

    [Fact]
    public void EmoticonProbabilitiesAreTruncatedToPercent()
    {
        using var host = Start("Matching_EmoticonCSV", """
            Index,사용 확률,Min_Time,Max_Time,Emoticon_00,Emoticon_01,Emoticon_02,Emoticon_03,Emoticon_04
            2,0.53,1,2,0.29,0.2,0.2,0.2,0.2
            """);
        var spec = VuzaMatchingEmoticonTable.get.GetSpec(VuzaMatchingEmoticonSpec.InvokeType.UserGameOver)!;
        // In float arithmetic 0.53 times 100 stays just below 53 and truncates to 52, while 0.29
        // times 100 rounds to exactly 29. Changing the precision or rounding would shift such
        // values.
        Assert.Equal(52, spec.aInvokePercent);
        Assert.Equal([29, 20, 20, 20, 20], spec.aEmoticonPercent);
    }

    [Fact]
    public void CountryLookupIgnoresCase()
    {
        using var host = Start("FacebookCountryTableCSV", """
            facebook_code,ingame_code,korean_country_name,country_name
            us,1,미국,USA
            "",2,x,y
            US,3,x,y
            kr,4,한국,Korea
            """);
        var countries = CountrySpecTable.get;
        // Codes are stored in upper case and looked up in any case, so the later US row is a
        // duplicate of us and the first row stays.
        Assert.Equal((1, "US"), (countries.FindSpec("Us")!.aIngameCode, countries.FindSpec("us")!.aCountryCode));
        // The row with an empty code is skipped silently, which leaves us and kr, with kr at index
        // 1.
        Assert.Equal((2, 4), (countries.aSpecCount, countries.aSpecs[1].aIngameCode));
        Assert.Null(countries.FindSpec("XX"));
        Assert.Equal(
            ["CountrySpecTable[US] duplicate CouuntryCode 'US'", "can't find pCountryCode:XX - CountrySpecTable"],
            host.Lines.Select(line => line.Text));
    }

    /// <summary>
    /// Only the exact name counts: a lower-case letter or a number falls back to S and logs one
    /// error, even if the number could be a valid enum value.
    /// </summary>
    [Theory]
    [InlineData("APlus", VuzaUpgradeUISpec.StatRank.APlus, 0)]
    [InlineData("a", VuzaUpgradeUISpec.StatRank.S, 1)]
    [InlineData("1", VuzaUpgradeUISpec.StatRank.S, 1)]
    public void ARankIsParsedByItsExactName(string name, VuzaUpgradeUISpec.StatRank rank, int errorCount)
    {
        using var host = TestHost.Start();
        Assert.Equal(rank, VuzaUpgradeUISpecTable.ParseStatRank(name));
        Assert.Equal(errorCount, host.Lines.Count);
    }

    [Fact]
    public void AGaugeFillsWithItsUpgrades()
    {
        using var host = TestHost.Start();
        foreach (var spec in VuzaUpgradeUISpecTable.get.aSpecs)
        {
            (float[], float)[] gauges =
        [
            (spec.aJumpGauge, spec.aJumpMaxGauge),
            (spec.aSkillBGauge, spec.aSkillBMaxGauge),
            (spec.aDelayGauge, spec.aDelayMaxGauge),
        ];
            // A gauge must equal its own sorted copy, so its values may repeat but never drop from
            // one upgrade to the next.
            Assert.All(
                gauges,
                gauge => Assert.Equal(gauge.Item1.Order().Append(gauge.Item2), [.. gauge.Item1, gauge.Item2]));
        }
    }

    [Fact]
    public void ARandomBoxReportsItsRewardRanges()
    {
        using var host = Start("RandomBox", """
            index,kindbox,play_count,grade,probability,gold_count,diamond_count
            1,3,0,1,9,2500,0
            2,3,0,2,1,1000,0
            3,3,2,1,1,0,7
            3,3,0,1,1,9999,9
            """);
        // Rows with the same kind and play count form one range, from 1,000 to 2,500 gold. Equal
        // ends collapse to a single number, hence the plain 0 for diamonds. The second row with
        // index 3 is dropped; otherwise 9,999 would be the upper end.
        var first = VuzaRandomBoxView.get.GetInfo(3, 0)!;
        Assert.Equal(("1,000 ~ 2,500", "0"), (first.aRewardGoldString, first.aRewardDiamondString));
        // Play count 5 has no rows of its own and uses those of play count 2.
        Assert.Equal("7", VuzaRandomBoxView.get.GetInfo(3, 5)!.aRewardDiamondString);
        Assert.Null(VuzaRandomBoxView.get.GetInfo(4, 0));
        Assert.Equal(
            [
                "VuzaRandomBoxSpecTable[3] duplicate SpecNo '3'",
                "GetInfo - not found random box - 4 - play count - 0 - VuzaRandomBoxView",
            ],
            host.Lines.Select(line => line.Text));
    }

    [Fact]
    public void TheFirstShopItemOfATypeAndIndexWins()
    {
        using var host = TestHost.Start();
        // Rows 2 and 3 now share type 3 and index 77, so the lookup by that pair must return the
        // earlier one, and without a log line.
        foreach (int row in new[] { 2, 3 })
        {
            Sheets.Set("FE_CashStoreCSV", row, "item_type", "3");
            Sheets.Set("FE_CashStoreCSV", row, "item_index", "77");
        }
        // Row 4 has an empty item_index and is skipped as a whole, so row 5 can use index 999 and
        // moves up to position 4.
        Sheets.Set("FE_CashStoreCSV", 4, "index", "999");
        Sheets.Set("FE_CashStoreCSV", 4, "item_index", "\"\"");
        Sheets.Set("FE_CashStoreCSV", 5, "index", "999");
        var shop = VuzaShopItemSpecTable.get;

        Assert.Same(shop.GetSpecByIdx(2), shop.GetSpec(3, 77));
        Assert.Same(shop.GetSpecByIdx(4), shop.FindSpec(999)); // the skipped row does not reserve 999
        Assert.Empty(host.Lines);
        Assert.Null(shop.GetSpec(9, 1));
        Assert.Equal("can't find shop item spec - item type - 9 - item index - 1", Assert.Single(host.Lines).Text);
    }

    [Fact]
    public void AStageAllowsTheCharactersOfItsRow()
    {
        using var host = Start("LimitCharTypeCSV", "map_no,characters\n2,\" 1001,all,2001,1001\"\n3,\"\"\n2,3001");
        var limits = VuzaMapSpecCharLimitTable.get;
        // The first row for stage 2 stays and 3001 is not added. Its cell is trimmed, the
        // non-numeric word all is ignored silently, and the repeated 1001 counts once.
        Assert.Equal([1001, 2001], limits.GetMapSpecCharLimit(2)!.aDictCharacterLimit.Order());
        // An empty cell gives a spec with an empty set, whereas the unlisted stage 4 gives null.
        Assert.Empty(limits.GetMapSpecCharLimit(3)!.aDictCharacterLimit);
        Assert.Null(limits.GetMapSpecCharLimit(4));
        Assert.Equal(
            ["VuzaMapSpecCharLimitTable[2] duplicate StageNo '2'", "can't find VuzaMapSpecCharLimit:4 - "],
            host.Lines.Select(line => line.Text));
    }

    [Fact]
    public void AGachaParsesItsTargetCharactersAndGrades()
    {
        using var host = TestHost.Start();
        Sheets.Set("AccessoryGachaCSV", 0, "Target_Character", "1,x,5");
        Sheets.Set("AccessoryGachaCSV", 0, "Target_Grade", "4");
        Sheets.Set("AccessoryGachaPageCSV", 0, "OnOff", "2");
        var gacha = VuzaAccGachaSpecTable.get.GetSpec(1)!;
        // The unreadable x is logged and skipped, and the numbers around it are kept.
        Assert.Equal([1, 5], gacha.aTargetCharacter);
        Assert.Equal([VuzaAccSpec.Grade.Grade_4], gacha.aTargetGrade);
        // An OnOff value of 2 reads as off.
        Assert.Equal([false, true], VuzaAccGachaPageTable.get.aAccGachaPageList.Select(page => page.aIsOn));
        Assert.Contains("[0] invalid Target_Character:'x'", Assert.Single(host.Lines).Text);
    }
}
