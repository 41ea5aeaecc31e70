/*
 * Checks two lists of sheet columns: Unique names those that must not repeat a value, and Links
 * those whose values must occur in a key column of another sheet. Keys and Rows walk these lists
 * and lazily yield one message per finding, located at a row. Values are compared as text, exactly
 * as the cells hold them. A new key or reference needs only another entry in a list, not new code.
 */
using static Climbrace.Game.Tests.Content.Columns;

namespace Climbrace.Game.Tests.Content;

/// <summary>Content rules for unique keys and for references between sheets.</summary>
internal static class ReferenceRules
{
    /// <summary>
    /// The character table and the upgrade sheets use different headers for the same number, so
    /// links between them must name both.
    /// </summary>
    private const string Character = "캐릭터 No";
    private const string UpgradedCharacter = "캐릭터인덱스";

    /// <summary>
    /// Must stay above Unique and Links: static fields are initialized in textual order, and both
    /// lists select from this one. Links uses it in both directions, so a character without an
    /// upgrade row is reported, and so is an upgrade row without a character.
    /// </summary>
    private static readonly string[] UpgradeSheets =
        ["Upgrade_ValueCSV", "UpgradePrice_GOLDCSV", "UpgradePrice_CASH", "Upgrade_UICSV"];

    /// <summary>Columns whose values must be unique.</summary>
    private static readonly (string Sheet, string Column)[] Unique =
    [
        ("MapTableCSV", "맵 번호"), ("MapTableCSV", "이름"), ("LimitCharTypeCSV", "map_no"),
        ("CharacterTableCSV", Character), ("CharacterTableCSV", "이름"),
        ("SkillTableCSV", "스킬 No"), ("SkillTableCSV", "이름"), ("Upgrade_SkillValue", "스킬 No"), ("Upgrade_Costume", "코스튬인덱스"),
        .. UpgradeSheets.Select(sheet => (sheet, UpgradedCharacter)),
        ("AccessoryCSV", "ID"), ("AccessoryGachaCSV", "Index"), ("AccessoryGachaPageCSV", "Index"),
        ("ItemCSV", "ID"), ("BoxRewardCSV", "Box_Id"),
        ("FreeChargeConfigTableCSV", "type"), ("RandomBox", "index"), ("FE_CashStoreCSV", "index"),
        ("QuestCSV", "Quest_Id"), ("RankingCSV", "League"),
        ("RankingRewardCSV", "Reward_Rank"),
        ("TutorialFreeCharacterCSV", "CharacterID"), ("TutorialFreeCharacterCSV", "Order"),
        ("Matching_EmoticonCSV", "Index"),
        ("FacebookCountryTableCSV", "facebook_code"), ("FacebookCountryTableCSV", "ingame_code"),
    ];

    /// <summary>Columns that refer to another sheet's key. 0 and the empty string mean no reference.</summary>
    private static readonly (string Sheet, string[] Columns, string Target, string Key)[] Links =
    [
        ("CharacterTableCSV", ["슈퍼 스프링 점프 스킬", "보호막 점프 스킬"], "SkillTableCSV", "이름"),
        ("CharacterTableCSV", ["패시브 스킬 1", "패시브 스킬 2", "패시브 스킬 3"], "SkillTableCSV", "이름"),
        ("CharacterTableCSV", ["콤보 스킬 1", "콤보 스킬 2", "콤보 스킬 3"], "SkillTableCSV", "이름"),
        ("CharacterTableCSV", ["기본코스튬 인덱스", "스페셜코스튬 인덱스"], "Upgrade_Costume", "코스튬인덱스"),
        .. UpgradeSheets.Select(sheet => ("CharacterTableCSV", (string[])[Character], sheet, UpgradedCharacter)),
        .. UpgradeSheets.Select(sheet => (sheet, (string[])[UpgradedCharacter], "CharacterTableCSV", Character)),
        ("Upgrade_SkillValue", ["스킬 No"], "SkillTableCSV", "스킬 No"),
        ("TutorialFreeCharacterCSV", ["CharacterID"], "CharacterTableCSV", Character),
        ("MapTableCSV", ["맵 번호"], "LimitCharTypeCSV", "map_no"),
        ("LimitCharTypeCSV", ["map_no"], "MapTableCSV", "맵 번호"),
        ("MapTableCSV", ["StartPackage"], "RandomBox", "kindbox"),
        ("MapTableCSV", ["StartPackage"], "FE_CashStoreCSV", "item_index"),
        ("RankingCSV", ["Map_ID"], "MapTableCSV", "맵 번호"),
        ("ItemCSV", ["AccGacha_ID"], "AccessoryGachaCSV", "Index"),
        ("AccessoryGachaPageCSV", ["Button1", "Button2"], "AccessoryGachaCSV", "Index"),
        ("BoxRewardCSV", Numbers(0, 9).Select(i => $"Reward_{i}").ToArray(), "ItemCSV", "ID"),
        ("BoxRewardPatternCSV", ["BoxLine_0", "BoxLine_1", "BoxLine_2"], "BoxRewardCSV", "Box_Id"),
    ];

    public static IEnumerable<string> Keys(GameContent content)
    {
        // Reports a repeated value once, at its last row, however often it occurs. Empty cells
        // form a group too, so two of them in a unique column are a violation.
        foreach (var (sheet, column) in Unique)
            foreach (var rows in content[sheet].GroupBy(row => row[column]).Where(rows => rows.Count() > 1))
                yield return rows.Last().Error($"{column} {rows.Key} occurs in {rows.Count()} rows");
    }

    public static IEnumerable<string> Rows(GameContent content)
    {
        // A column listed with two targets, such as StartPackage, must be found in both. Skills
        // are linked by name, so renaming one means changing the character table too.
        foreach (var (sheet, columns, target, key) in Links)
        {
            // A set of the target's keys, built once per link, so that each cell needs only one
            // lookup.
            var known = content[target].Select(row => row[key]).ToHashSet();
            foreach (var row in content[sheet])
                foreach (string column in columns)
                    if (row[column] is not ("" or "0") && !known.Contains(row[column]))
                        yield return row.Error($"{column} {row[column]} has no row in {target}");
        }
    }
}
