/*
 * Checks that the texts the game needs exist and that each translation fits its English text.
 * UsedKeys gathers the needed keys from the sheets and from the UsedByCode list, together with the
 * placeholders supplied for each. Keys compares them with the rows of the Localizing sheets, and
 * Languages passes each language's cell to Validate. The two complement each other: Keys checks
 * only the English placeholders against the code, and Validate holds the other languages to the
 * English ones.
 */
using System.Text.RegularExpressions;

namespace Climbrace.Game.Tests.Content;

/// <summary>Content rules for the texts that the sheets and the code use, in every language.</summary>
internal static partial class TextRules
{
    /// <summary>
    /// The longest run of Thai characters that passes. Vowel signs and tone marks in the Thai range
    /// count as characters of their own.
    /// </summary>
    private const int MaxThaiWordLength = 18;

    // Keys that the code uses. ":n" means that it supplies {0} to {n-1}, and "1..4" expands to one key per number.
    private const string UsedByCode = """
        GameTitle Comm_PopUp_Title TempPanel_Ok QuitPanel_Info Popup_UnKnown_Error Popup_Network_Error_Restart_Status
        Popup_Network_Error_Retry_Status MyNetwork_Unstable OtherNetwork_Unstable Battle_Rewind Popup_Login_Confirm_Text
        PopUp_Login_Fail PopUp_Social_Login_Fail PopupUnRegist_Login_Warn PopUp_UpdateCompulsory_Info
        Maintenance_Remain:1 Maintenance_Notice:1 LocalPush_Agreed_Contents:1 LocalPush_Refused_Contents:1
        NightPush_Agreed_Contents:1 NightPush_Refused_Contents:1 NightPush_Refused_Popup_Title
        NightPush_Refused_Popup_Contents:2 Loading_Tip_1 InGame_OtherPlayer_GameOver_Message:1 Popup_PVP_GiveUp_Info
        Popup_PVP_GiveUp_Ok_Button Popup_PVP_GiveUp_Cancel_Button INVALID_PLAY_RESULT Matching_Opponent_Msg_1..3
        Matching_Finding_More Matching_Connecting Matching_Ready Offer_Acc_Upgrade_Contents Offer_Acc_Upgrade_Button_OK
        Offer_Acc_Upgrade_Button_Cancel Offer_Character_Upgrade_Contents Offer_Character_Upgrade_Button_OK
        Offer_Character_Upgrade_Button_Cancel Popup_ReuqestFriend_Success:1 Popup_ReuqestFriend_Fail
        Connected_Friend_Alarm:1 Connected_Friend Offline_Friend NoFriend NoRequestFriend Popup_Friend_Management
        Popup_Friend_Management_List Share_Desc_IOS:1 Share_Desc_AOS:1 Popup_CanNotRequest_MySelf Popup_NotFound_Friend
        Popup_Request_Play_Info:1 Popup_Request_Play_Reject:1 Popup_Choose_Play_Info:1 RequestFriendInfo:1
        Popup_Tutorial_Except_Msg_1 Popup_Tutorial_RefillGold_Msg Character_Exception_Msg_LimitChannel
        Character_Exception_Msg_NoCharacter Channel_Enter_Condition_Desc:1 Popup_Channel_Open_Desc:1 Ui_Char_Combo:1
        Lobby_Enter_Stage_Button Lobby_Enter_Stage_Limit SelectCharacter_Recommand_Contents_Upgrade:1
        PlayerInfoPanel_StatA PlayerInfoPanel_StatB PlayerInfoPanel_StatC PlayerInfoPanel_StatD PlayerInfoPanel_StatE
        OptionPanel_LanguageName PopupUnRegist_Warn PopupUnRegist_Confirm PopupUnRegist_Fail Popup_Account_Mapping_Fail
        Popup_Account_Mapping_Guest PopUp_NameChange_Info PopUp_NameChangeWarning_Info Gift_Popup_Empty_Gift_Msg
        Gift_Popup_AllGift_RecvMsg Gift_Popup_Error:1 AttendanceDay_Prefix:1 Daily_Quest_Popup_Title
        Daily_Quest_Popup_Title_Next Daily_Quest_Popup_RemainTime Daily_Quest_Popup_RemainTime_Next Daily_Quest_Count
        Achievement_Popup_Reward_Button Achievement_Popup_Complete_Button PopUp_RewardWanning_Info Popup_FB_Login
        Popup_FB_Share DodoRuvaPanel_Info DodoRuvaPanel_Download DodoRuvaPanel_Link DodoRuvaPanel_DodoRuvas
        DodoRuvaPanel_CommingSoon Ranking_Grade_0..6 Ranking_ImmediateStart_Popup_Title
        Ranking_ImmediateStart_Popup_Contents:1 Ranking_Info_Rule_Desc_1:1 Ranking_Tutorial_Enter:1
        Ranking_Result_Title:1 Ranking_Free_Notice_Popup_Off_Contents Ranking_Free_Notice_Popup_On_Contents_KR:1
        Ranking_Free_Notice_Popup_Off_Contents_KR:1 UI_OverHeightPrefix UI_OverHeightPostfix Local_Push_Dormant_User_0:1
        Local_Push_Dormant_User_1 Local_Push_Attendance_Reward:1 Local_Push_DailyQuest_Play
        Local_Push_DailyQuest_Clear1..2 Local_Push_DailyQuest_NotPlay Local_Push_Stage_Reward_Play
        Local_Push_Box_MissGetReward:1 Local_Push_Box_Complete:1 Local_Push_Morning_Box:1 Local_Push_Box_MissOpenBox
        LocalPush_Ranking_Reversal:1 LocalPush_FreeStart_Available LocalPush_Ranking_NoReward
        LocalPush_Ranking_NotParticipating LocalPush_Ranking_Tally2 Purchase_Price_Free ShopPurchasePanel_Free
        Shop_Category_Offer Shop_Item_Buy_Count Popup_Refresh_Shop_Info Popup_Purchase_Char_Except_Msg
        Popup_Char_Purchased Gold_NotEnough Diamond_NotEnough Special_Offer_Gold Special_Offer_Dia
        Popup_Reward_WatchAgain_Text:1 Popup_NoReward_Ads Popup_Coupon_FailMsg_Wrong Popup_Coupon_FailMsg_Duplicate
        Popup_Coupon_Noti Popup_Coupon_SuccessMsg Popup_Insurance_Fail Popup_TreasureBoxDetail_Title_1..4
        TreasureBox_RewardEffect_LabelGold TreasureBox_RewardEffect_LabelCrystal Popup_Immediately_Check_Title
        Popup_Immediately_Check_Msg Accessory_Gacha_Sale:1 AccGachaCount:1 AccGachaMinGrade:1 AccGacha_Popup_Message:1
        AccGacha_Title_Gold AccGacha_Title_Diamond Accessory_Equip Accessory_TakeOff Acc_Change Acc_Change_Confirm:2
        AccDetail_Desc_Effect AccDetail_Desc_Condition AccDetail_Desc_Limit AccCharacterAll AccGrade_0..4
        Acc_Grade_0..4:2 Acc_Parts_Necklace Acc_Parts_Ring AccDropdown_AllCharacter AccDropdown_AllParts
        AccDropdown_AllGrade AccDropdown_AllEffect AccDropdown_AllCondition AccDropdown_Condition_1..4 Buy_Character
        Upgrade_Character Acc_Equip_LowUpgrade Acc_Equip_LockCharacter AccCraft Acc_Popup_Craft AccCraftPoint_Current
        AccCraftPoint_Consumption AccCraftPoint_Acquisition AccCraftPoint_NotEnough AccDismantle Acc_Popup_Dismantle
        AccDismantle_Warning_Equip:1 AccDismantle_Warning_Grade:1 AccDismantleMulti AccDismantleMultiResult
        AccDismantleMultiCount Ui_Upgrade_Chance:1 Sim_Video_Remain:1 Sim_Achievements_Wins:1
        """;

    /// <summary>
    /// In the list below, "{0}" in the third place is filled with the cell's value to form the key,
    /// whereas the fourth place lists placeholders that may stand in the text itself.
    /// </summary>
    private static readonly string[] NoPlaceholders = [];
    /// <summary>
    /// Accessory texts take their values by name instead of by number, so these names must match
    /// the texts letter for letter.
    /// </summary>
    private static readonly string[] Effect = ["{Effect_Value_0}", "{Effect_Value_1}"];
    private static readonly string[] Condition = ["{Condition_Value_0}", "{Condition_Value_1}"];

    /// <summary>
    /// Columns that refer to texts: the key's format for a cell value, and the placeholders that the code supplies.
    /// </summary>
    private static readonly (string Sheet, string Column, string Key, string[] Placeholders)[] UsedBySheets =
    [
        ("MapTableCSV", "레이블 키", "{0}", NoPlaceholders),
        ("MapTableCSV", "설명 키", "{0}", NoPlaceholders),
        ("Upgrade_Costume", "레이블 키", "{0}", NoPlaceholders),
        ("SkillTableCSV", "레이블 키", "{0}", NoPlaceholders),
        ("SkillTableCSV", "설명 키", "{0}", ["{0}"]),
        ("RankingCSV", "Localizing_Key", "{0}", NoPlaceholders),
        ("AccessoryGachaPageCSV", "Title", "{0}", NoPlaceholders),
        ("AccessoryGachaPageCSV", "Desc", "{0}", NoPlaceholders),
        ("FE_CashStoreCSV", "item_name_text_code", "{0}", NoPlaceholders),
        ("FE_CashStoreCSV", "item_text_short_code", "{0}", NoPlaceholders),
        ("FE_CashStoreCSV", "item_text_long_code", "{0}", NoPlaceholders),
        ("QuestCSV", "Quest_Id", "Qn_{0}", NoPlaceholders),
        ("QuestCSV", "Quest_Id", "Qd_{0}", NoPlaceholders),
        ("QuestCSV", "Quest_Id", "Qp_{0}", NoPlaceholders),
        ("AccessoryCSV", "String_ID", "AccN_{0}", NoPlaceholders),
        ("AccessoryCSV", "String_ID", "AccP_{0}", Effect),
        ("AccessoryCSV", "String_ID", "AccE_{0}", Effect),
        ("AccessoryCSV", "String_ID", "AccPc_{0}", Condition),
        ("AccessoryCSV", "String_ID", "AccC_{0}", Condition),
        ("AccessoryCSV", "Dropdown_Effect", "AccDropdown_Effect_{0}", NoPlaceholders),
    ];

    // Words allowed in any language: names, and words that some languages share with English.
    private static readonly HashSet<string> UntranslatedWords =
    [
        "Climbrace", "Runner", "Hopper", "Climber", "Glider", "Spark", "Boulder", "Super", "Facebook", "ID", "OK",
        "MAX", "remove", "my", "account", "II", "III", "Bronze", "Gold", "Normal", "Rare", "Ring", "Training",
        "Trainer", "Coupon", "Double", "surprise", "SNS", "Trailer", "Offline",
        "Notifications", "Combo", "Shop", "Version",
    ];

    /// <summary>
    /// The inside of a regex character class for each language with a script of its own. A language
    /// without an entry is only checked for being identical to the English text.
    /// </summary>
    private static readonly Dictionary<string, string> Scripts = new()
    {
        ["중국어간체"] = @"\u4e00-\u9fff",
        ["중국어번체"] = @"\u4e00-\u9fff",
        ["HINDI"] = @"\u0900-\u097f",
        ["JP"] = @"\u3040-\u30ff\u4e00-\u9fff",
        ["KOR"] = @"\uac00-\ud7a3",
        ["RU"] = @"\u0400-\u04ff",
        ["THAI"] = @"\u0e00-\u0e7f",
    };

    public static IEnumerable<string> Keys(GameContent content)
    {
        var used = UsedKeys(content);
        // A lookup rather than a dictionary, because it accepts the duplicate keys that the next
        // check reports.
        var found = Texts(content).ToLookup(row => row["Key"]);
        // A key with several rows is reported once, at its last row, and the message points to the
        // first.
        foreach (var key in found.Where(rows => rows.Count() > 1))
            yield return key.Last().Error($"{key.Key} is also defined at {key.First().Location}");
        foreach (string key in used.Keys.Where(key => !found.Contains(key)))
            yield return $"the text {key} is missing";
        // A key that is not in use counts as having no placeholders supplied, so any placeholder
        // in its English text is reported.
        foreach (var row in Texts(content))
            foreach (string placeholder in Placeholders(row["ENG"]).Except(used.GetValueOrDefault(row["Key"], [])))
                yield return row.Error($"{row["Key"]}: the code does not supply {placeholder}");

        // Sorted as numbers, since as text 10 would come before 2. A suffix that is not a number
        // throws.
        int[] tips =
        [
            .. found.Where(rows => rows.Key.StartsWith("Loading_Tip_"))
                .Select(rows => int.Parse(rows.Key["Loading_Tip_".Length..]))
                .Order(),
        ];
        // Tips 1, 2 and 4 are compared with 1, 2, 3 and fail. The expected range takes its length
        // from the tips found, so only gaps, repeats and a wrong start can show.
        if (!tips.SequenceEqual(Enumerable.Range(1, tips.Length)))
            yield return "the tips must count up from Loading_Tip_1 without a gap";
    }

    public static IEnumerable<string> Languages(GameContent content)
    {
        foreach (var row in Texts(content))
            foreach (string language in Columns.Languages)
                if (Validate(row[language], language, row["ENG"]) is { } error)
                    yield return row.Error($"{row["Key"]} {language}: '{row[language]}' {error}");
    }

    /// <summary>
    /// Returns the first problem found, or null if the text passes. The order counts: the later
    /// steps rely on well-formed placeholders and line breaks.
    /// </summary>
    private static string? Validate(string text, string language, string english)
    {
        // Both sides are sorted and free of repeats, so a translation may reorder or repeat
        // placeholders but not drop or add one. A brace that remains after whole placeholders are
        // removed, as in "{0", is an error too.
        if (!Placeholders(text).Order().SequenceEqual(Placeholders(english).Order())
            || PlaceholderPattern().Replace(text, "").AsSpan().ContainsAny('{', '}'))
            return "lacks a placeholder of the English text, or has one too many";
        // The sheets write a line break as a backslash and an n, so a backslash before anything
        // else is reported.
        if (Regex.IsMatch(text, @"\\(?!n)"))
            return @"contains a stray backslash; a line break is written as \n";
        // English text needs only the checks above; the rest compares a translation with it.
        if (language == "ENG")
            return null;

        // Tags, placeholders and line breaks go first, as their letters are not words: "OK\nShop"
        // would otherwise yield "nShop", which is not an allowed word. The space keeps the
        // neighbours apart.
        string plainText = Regex.Replace(text, @"<[^<>]*>|\{[^{}]*\}|\\n", " ");
        string[] words = [.. Regex.Matches(plainText, "[A-Za-z]{2,}").Select(word => word.Value)];
        // Single letters are not matched, and the comparison respects case: "Gold" is allowed,
        // "gold" is not.
        bool hasLatinWords = words.Any(word => !UntranslatedWords.Contains(word));
        // Without a script to test for, only an exact copy of the English text shows that a
        // translation is missing. A copy made up of allowed words passes.
        if (!Scripts.TryGetValue(language, out string? script))
            return text == english && hasLatinWords ? "is still English" : null;
        if (hasLatinWords)
            return "still contains Latin words";
        // Catches, for example, an empty Korean cell beside the English "Shop". A text that
        // consists of allowed words such as "OK" has words and passes, and so does one whose
        // English text has no letters, such as a number.
        if (words.Length == 0 && Regex.IsMatch(english, "[A-Za-z]{2}") && !Regex.IsMatch(text, $"[{script}]"))
            return "is not written in the language's own script";
        // The doubled braces leave a quantifier, here {19,}, so 18 characters in a row pass and 19
        // fail. U+200B lies outside the Thai range and therefore ends a run.
        return language == "THAI" && Regex.IsMatch(text, $"[{script}]{{{MaxThaiWordLength + 1},}}")
            ? "needs zero-width spaces (U+200B) between its words, or it cannot wrap"
            : null;
    }

    /// <summary>
    /// Chains the rows of the sheets whose name starts with "Localizing", so a key defined in two
    /// of them counts as a duplicate.
    /// </summary>
    private static IEnumerable<GameContent.Row> Texts(GameContent content) =>
        content.Sheets.Keys.Where(sheet => sheet.StartsWith("Localizing")).SelectMany(sheet => content[sheet]);

    /// <summary>Every key that the game uses, with the placeholders supplied for it.</summary>
    private static Dictionary<string, string[]> UsedKeys(GameContent content)
    {
        // Later assignments replace earlier ones, so the special cases must follow the general
        // loop over UsedBySheets.
        var used = new Dictionary<string, string[]>();
        // A Quest_Id of 12 with the format "Qn_{0}" gives the key Qn_12. Empty cells refer to no
        // text.
        foreach (var (sheet, column, key, placeholders) in UsedBySheets)
            foreach (string value in content[sheet].Select(row => row[column]).Where(value => value != ""))
                used[string.Format(key, value)] = placeholders;
        // Replaces the empty list that the loop above stored for the same Qd_ key, so it has to
        // run after it.
        foreach (var quest in content["QuestCSV"].Where(row => row.Int("Quest_Type") == 8))
            used[$"Qd_{quest["Quest_Id"]}"] = ["{0}"]; // the goal in metres
        // Phases are counted from the rows that share an ID: three rows with ID 2 need Tuto_2_0,
        // Tuto_2_1 and Tuto_2_2.
        foreach (var tutorial in content["TutorialCSV"].GroupBy(row => row["ID"]))
            for (int phase = 0; phase < tutorial.Count(); phase++)
                used[$"Tuto_{tutorial.Key}_{phase}"] = [];
        // One text per entry of the list, numbered from 0: a value such as "a|b|c" needs the
        // suffixes 0, 1 and 2.
        for (int i = 0; i < content.Setting("SleepUserTargetDays")["Value0"].Split('|').Length; i++)
            used[$"Local_Push_Dormant_User_Reward_{i}"] = ["{0}"];
        // Here the setting's value is itself the key of a text.
        used[content.Setting("UserDisplayNameDefaultKey")["Value0"]] = [];
        foreach (string entry in UsedByCode.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries))
        {
            // "Acc_Grade_0..4:2" splits into a range and a count, and gives the five keys
            // Acc_Grade_0 to Acc_Grade_4 with {0} and {1} each. Without a colon there is one part
            // and no placeholder.
            string[] parts = entry.Split(':');
            foreach (string key in FileRules.ExpandRange(parts[0]))
                used[key] = parts is [_, var count]
                    ? [.. Enumerable.Range(0, int.Parse(count)).Select(i => $"{{{i}}}")]
                    : [];
        }
        return used;
    }

    /// <summary>
    /// Repeats are dropped, so a text may use the same placeholder twice.
    /// </summary>
    private static IEnumerable<string> Placeholders(string text) =>
        PlaceholderPattern().Matches(text).Select(match => match.Value).Distinct();

    /// <summary>
    /// Matches a pair of braces with no other brace between them, whether it holds a number or a
    /// name.
    /// </summary>
    [GeneratedRegex(@"\{[^{}]*\}")]
    private static partial Regex PlaceholderPattern();
}
