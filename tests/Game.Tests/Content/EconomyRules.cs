/*
 * Checks the data behind rewards, purchases, quests, the tutorial and some settings. Each internal
 * method is an iterator over the loaded content that yields one message per violation and can run
 * without the others. The rules mostly compare sheets with each other, by way of lookups keyed by
 * the numbers that other rows refer to: shop rows point to characters, boxes or offers, free
 * charges point to boxes, and main quests point to maps. Other rules pin down exact numbers,
 * counts or an order of rows, so adding a row can require a change here as well.
 */
namespace Climbrace.Game.Tests.Content;

/// <summary>Content rules for boxes, the shop, offers, quests, leagues and the tutorial.</summary>
internal static class EconomyRules
{
    // Shop item types.
    private const int Character = 0;
    private const int Gold = 1;
    private const int Diamond = 2;
    private const int Package = 3;
    private const int Offer = 4;

    // Actions that a step of the tutorial may name.
    private static readonly HashSet<string> Actions =
    [
        .. """
        CheckTutorialScene CheckTutorialLobby OpenFreeCharacterPopup LoadTutorialPrefab ShowJumpInfo TutorialFirstJump
        ResetTutorialLayer TutorialComboCharge TutorialRevive UnLockTouch ActiveSkill CloseComboFailInfo RestoreAnimator
        ClickRefillTutorialGold ExceptDisableMask TutorialRemaching StartTutorialMatching SelectTutorialCharacter
        GotoMatching GotoLobby ClickTutorialTreasureBoxBtn ExceptTutorialTreasureBoxBtn ClickLastTreasureBoxBtn
        ClickOpenTreasureBoxBtn ClickReqTutorialBoxReward OpenQuestPopup GotoAccessaryTab GotoGachaTab ClickFreeGachaBtn
        ClickPopupFreeGachaOK FindTutorialItem ClickRingSlot ClickAccEquipButton ClickAccEquipEndButton GotoInventoryTab
        TutorialCraftSetting ClickCraftButton ClickPopupCraftButton ClickReqTutorialCraft
        """.Split([' ', '\n']),
    ];

    /// <summary>
    /// Checks reward items, the boxes that hold them and the free charges that hand out boxes.
    /// </summary>
    public static IEnumerable<string> Boxes(GameContent content)
    {
        // The second half compares two truth values, because > and the first == are evaluated
        // before !=. An item of type 2 with AccGacha_ID 0 is reported, and so is an item of type 1
        // with AccGacha_ID 5.
        foreach (var row in content["ItemCSV"])
            if (row.Int("Value_Min") > row.Int("Value_Max") || row.Int("Type") == 2 != row.Int("AccGacha_ID") > 0)
                yield return row.Error("Value_Min is above Value_Max, or only one of Type 2 and AccGacha_ID is set");

        var boxes = content.By("BoxRewardCSV", "Box_Id");
        // Looks only for missing numbers; further boxes are allowed.
        if (((int[])[0, 101, 102, 103, 104]).Except(boxes.Keys).Any())
            yield return "BoxRewardCSV needs the boxes 0 and 101 to 104";
        foreach (var row in boxes.Values)
        {
            // One positive reward column is enough, as the sum is 0 only for a box without any.
            if (row.Ints(Columns.Numbers(0, 9).Select(i => $"Reward_{i}")).Sum() == 0)
                yield return row.Error("the box is empty");
            if (row.Int("ReduceTime") > row.Int("Cooltime"))
                yield return row.Error("ReduceTime is longer than Cooltime");
        }
        if (content["BoxRewardPatternCSV"].Length < 6)
            yield return "BoxRewardPatternCSV: six upcoming boxes are shown, so it needs at least six rows";

        var charges = content.By("FreeChargeConfigTableCSV", "type");
        // The types may be in any order, but none may be missing or extra. This test must come
        // first: || stops at a mismatch, so charges[0] is read only when type 0 exists. Its
        // reward_value is the number of a box.
        if (!charges.Keys.Order().SequenceEqual(Enumerable.Range(0, 5))
            || boxes[charges[0].Int("reward_value")].Int("ReduceTime") == 0)
            yield return "FreeChargeConfigTableCSV needs the types 0 to 4, and for type 0 a box with a ReduceTime";
    }

    /// <summary>
    /// Checks that offers and shop rows refer to each other correctly, and that gold and diamonds
    /// cannot be exchanged in a circle at a profit.
    /// </summary>
    public static IEnumerable<string> Shop(GameContent content)
    {
        var offers = content["RandomBox"].ToLookup(row => row.Int("kindbox"));
        // An offer needs both kinds of rows, so it fails if all its rows have a positive
        // play_count or if all have 0.
        foreach (var offer in offers)
            if (offer.All(row => row.Int("play_count") > 0) || offer.All(row => row.Int("play_count") == 0))
                yield return $"RandomBox: {offer.Key} needs rows for the first purchase (play_count 0) and for later ones";
        foreach (var row in content["RandomBox"])
            if (row.Int("gold_count") + row.Int("diamond_count") == 0)
                yield return row.Error("gives nothing");

        // Type and index together identify a shop row, so the same index may occur under different
        // types.
        var items = content["FE_CashStoreCSV"].ToLookup(row => (Type: row.Int("item_type"), Index: row.Int("item_index")));
        foreach (var item in items.Where(rows => rows.Count() > 1))
            yield return item.Last().Error($"type {item.Key.Type}, index {item.Key.Index} occurs in {item.Count()} rows");
        // The reverse of the Offer case below: here each offer needs a shop row, there each shop
        // row needs its offer.
        foreach (var offer in offers.Where(offer => !items.Contains((Offer, offer.Key))))
            yield return $"RandomBox: {offer.Key} is not sold";
        foreach (var row in content["FE_CashStoreCSV"])
        {
            int index = row.Int("item_index");
            // The type decides which sheet item_index refers to. Gold and diamonds have no such
            // sheet, so their index is accepted as it is.
            bool exists = row.Int("item_type") switch
            {
                Character => content.Ints("CharacterTableCSV", "캐릭터 No").Contains(index),
                Package => content.Ints("BoxRewardCSV", "Box_Id").Contains(index),
                Offer => offers.Contains(index),
                _ => true,
            };
            if (!exists)
                yield return row.Error($"sells {index}, which does not exist");
            if (row.Int("item_type") == Character && row.Int("item_kind1_count") != index)
                yield return row.Error("a character must have its own number as item_kind1_count");
        }

        // Free rows are left out, as they are no exchange and their price of 0 would be a divisor.
        // A pay_type of 0 means payment in gold, 1 in diamonds.
        var trades = content["FE_CashStoreCSV"].Where(row => row.Number("price") > 0)
            .ToLookup(row => (Type: row.Int("item_type"), PaidIn: row.Int("pay_type")));
        // The best rate for selling diamonds: 1000 gold for 10 diamonds gives 100 gold per
        // diamond. Max and Min throw on an empty group, so each direction needs at least one
        // priced row.
        decimal gained = trades[(Gold, 1)].Max(row => row.Int("item_kind1_count") / row.Number("price"));
        // The best rate for buying diamonds: 5 diamonds for 600 gold cost 120 gold each. With 100
        // gained and 120 paid, the circle loses gold and passes; equal rates are already reported.
        decimal paid = trades[(Diamond, 0)].Min(row => row.Number("price") / row.Int("item_kind1_count"));
        if (gained >= paid)
            yield return $"FE_CashStoreCSV: a money loop, as a diamond buys {gained:0} gold and costs {paid:0}";
    }

    public static IEnumerable<string> Quests(GameContent content)
    {
        // The leading digit of a five-digit number gives the kind: 10003 / 10000 is 1 for a main
        // quest, 20001 gives 2 for a daily quest and 30005 gives 3 for an achievement.
        var quests = content["QuestCSV"].ToLookup(row => row.Int("Quest_Id") / 10_000);
        // The first map needs no quest. With the maps 1 to 4, the main quests must name 2, 3 and 4
        // in this order.
        if (!quests[1].Select(row => row.Int("Add_Condition_Min_1"))
            .SequenceEqual(content.Ints("MapTableCSV", "맵 번호")[1..]))
            yield return "QuestCSV needs one main quest for each map but the first, in their order";
        // Numbers and types are both compared by position, so the rows must stay in order. The
        // first three may share a type, but the fourth must have type 10.
        if (!quests[2].Select(row => row.Int("Quest_Id")).SequenceEqual([20000, 20001, 20002, 20003])
            || quests[2].Select(row => row.Int("Quest_Type")).ToArray() is not [2 or 3 or 8, 2 or 3 or 8, 2 or 3 or 8, 10])
            yield return "QuestCSV: the daily quests are 20000 to 20002 of the types 2, 3 or 8 and 20003 of type 10";
        foreach (var steps in quests[3].GroupBy(row => row["Quest_Group"]))
        {
            // The goal of a step can be in either column, so the larger value counts. Goals of 5,
            // 10 and 20 pass, while 5, 10 and 10 fail because a step must ask for more than the
            // one before.
            int[] goals = [.. steps.Select(row => Math.Max(row.Int("Condition_Count"), row.Int("Add_Condition_Min_1")))];
            if (!goals.Order().Distinct().SequenceEqual(goals))
                yield return $"QuestCSV: the steps of achievement {steps.Key} must increase";
        }
        // Both lists must match in the order of their rows, not just in their content.
        if (!content.Ints("RankingCSV", "League").SequenceEqual(Enumerable.Range(1, 7))
            || content.Ints("RankingRewardCSV", "Reward_Rank") is not [1, 2, 3])
            yield return "RankingCSV needs the leagues 1 to 7 and rewards for the ranks 1 to 3";
    }

    /// <summary>
    /// Checks that the steps name known actions and that certain tutorials have a fixed number of
    /// steps. A new action must be added to Actions before a sheet can use it.
    /// </summary>
    public static IEnumerable<string> Tutorial(GameContent content)
    {
        var tutorials = content["TutorialCSV"].ToLookup(row => row.Int("ID"));
        foreach (var row in content["TutorialCSV"])
            foreach (string action in (string[])[row["EndFunction"], row["ExceptionFunction"]])
                if (action != "" && !Actions.Contains(action))
                    yield return row.Error($"the action '{action}' is unknown");
        // Pairs of tutorial number and required row count. A missing tutorial counts as 0 rows and
        // is reported in the same way.
        foreach (var (tutorial, phases) in ((int, int)[])[(14, 1), (40, 3), (50, 1), (10000, 4), (10001, 5), (20000, 4)])
            if (tutorials[tutorial].Count() != phases)
                yield return $"TutorialCSV: tutorial {tutorial} needs {phases} rows, one for each phase on screen";
        // The delay must be longer than the Cooltime of box 0; an equal value is reported.
        if (tutorials[50].First().Number("Touch_Delay") <= content.By("BoxRewardCSV", "Box_Id")[0].Int("Cooltime"))
            yield return "TutorialCSV: tutorial 50 must wait until its box (0) is open";
    }

    public static IEnumerable<string> SmallSheets(GameContent content)
    {
        if (!content.Ints("Matching_EmoticonCSV", "Index").Order().SequenceEqual([0, 1, 2, 3]))
            yield return "Matching_EmoticonCSV needs the rows 0 to 3";
        foreach (var row in content["Matching_EmoticonCSV"])
        {
            // The first element is the probability of using an emoticon at all, and the others are
            // those of the single emoticons. Only the others are added up below, so the order
            // matters.
            decimal[] shares = [.. row.Numbers(["사용 확률", .. Columns.Numbers(0, 4).Select(i => $"Emoticon_0{i}")])];
            if (row.Int("Min_Time") > row.Int("Max_Time") || shares[1..].Sum() > 1)
                yield return row.Error("Min_Time is above Max_Time, or the probabilities add up to more than 1");
            // Repeats a conversion to whole percent that cuts off the fraction. 0.125 becomes 12.5
            // and then 12, so it is reported, as is a value whose float product ends up just below
            // the whole number.
            if (shares.Any(share => (int)((float)share * 100) != share * 100))
                yield return row.Error("a probability would be truncated by one percent");
        }
        foreach (string code in (string[])["AX", "00"])
            if (content["FacebookCountryTableCSV"].All(row => row["facebook_code"] != code))
                yield return $"FacebookCountryTableCSV needs '{code}', which stands for an unknown country";
    }

    /// <summary>
    /// Checks settings whose text must have a certain form, or which must agree with each other.
    /// </summary>
    public static IEnumerable<string> Settings(GameContent content)
    {
        const string config = "GameConfigTableCSV";
        const string push = "LocalPushConfigTableCSV";
        foreach (string name in (string[])["PVPDevelopServerUrl", "PVPLiveServerUrl"])
            if (content.Setting(name)["Value0"] is var address && !(address.EndsWith('/') && address.Contains(":38400")))
                yield return $"{config}: {name} must end with '/' and name port 38400, which the review server replaces";
        string[] sleepUserRows = ["SleepUserTargetDays", "SleepUserRewardType", "SleepUserRewardValue"];
        // Each of these cells holds a list such as "7|14|30". More than one distinct length means
        // that the lists do not match.
        if (sleepUserRows.Select(name => List(config, name).Length).Distinct().Count() > 1)
            yield return $"{config}: the three SleepUser rows need the same number of entries";
        // Takes the first row that contains the text anywhere, so a name such as "NoIntroSkip"
        // further up would be found instead and is reported.
        if (!content[config].First(row => row["Name"].Contains("IntroSkip"))["Name"].StartsWith("IntroSkip"))
            yield return $"{config}: IntroSkip is found by its text, so no earlier line may contain it";

        decimal morning = content.Value("MorningAlarmHour", push), midday = content.Value("DailyQuestMidDayHour", push);
        // The earlier of the two night hours counts, so both must be after 16. The hours 9, 12 and
        // 21 pass.
        decimal night = Math.Min(content.Value("NightPushStartHour", push), content.Value("KoreaNightPushStartHour", push));
        if (morning >= midday || midday >= 16 || night <= 16)
            yield return $"{push}: the hours must be in this order: morning, midday, 16, start of the night";
        // The smallest entry decides, so a single 0 in the list is reported.
        foreach (string name in (string[])["DailyQuestTargetDays", "RankingPrevEndDays", "RankingEndDays"])
            if (List(push, name).Min() < 1)
                yield return $"{push}: the days of {name} count from 1";
        // Needs '#' and exactly six hexadecimal digits, so the short form "#FFF" and forms with an
        // alpha value fail.
        foreach (var row in content[push].Where(row => row["Name"].EndsWith("Color")))
            if (!System.Text.RegularExpressions.Regex.IsMatch(row["Value0"], "^#[0-9A-Fa-f]{6}$"))
                yield return row.Error($"'{row["Value0"]}' is not a colour");

        // Reads a cell with numbers separated by '|'. An empty entry makes int.Parse throw.
        int[] List(string sheet, string name) => [.. content.Setting(name, sheet)["Value0"].Split('|').Select(int.Parse)];
    }
}
