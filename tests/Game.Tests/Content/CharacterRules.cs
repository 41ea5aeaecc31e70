/*
 * Checks the content sheets for rules that span several cells, rows or sheets, which a column type
 * alone cannot express. The public methods take a GameContent and are iterators: they run only
 * while their result is enumerated and yield a message where a rule is broken, so an empty result
 * means that the rules hold. Accessories has to go through AccessoryCSV before AccessoryGachaCSV,
 * because the first pass collects the parts per grade that the second one looks up.
 */
namespace Climbrace.Game.Tests.Content;

/// <summary>Content rules for characters, skills, upgrades and accessories.</summary>
internal static class CharacterRules
{
    private static readonly Dictionary<string, string[]> SkillEnumValues = new()
    {
        ["활성화 타입"] = ["Passive", "Combo"],
        ["이동 타입"] = ["Accelerated", "AcceleratedLanding", "Constant", "ConstantLanding"],
        ["효과"] = ["", "SkillJump", "JumpSpeedAdd"],
    };

    private const int MaxTaps = 10;

    // The work categories in which the simulation queries each effect type.
    private static readonly Dictionary<int, int[]> WorkCategories = new()
    {
        [1] = [0, 1],
        [2] = [2],
        [3] = [2],
        [4] = [3],
        [5] = [2],
        [6] = [4],
        [7] = [5],
        [8] = [7],
        [9] = [6],
    };

    public static IEnumerable<string> Characters(GameContent content)
    {
        // Characters refer to their skills by name, hence this index. Two skills with the same
        // name make ToDictionary throw, and a name missing here throws at the lookups below
        // instead of yielding a message.
        var skills = content["SkillTableCSV"].ToDictionary(row => row["이름"]);
        var skillUpgrades = content.By("Upgrade_SkillValue", "스킬 No");
        var upgrades = content.By("Upgrade_ValueCSV", "캐릭터인덱스");
        int[] characterNos = content.Ints("CharacterTableCSV", "캐릭터 No");
        if (characterNos.Length < 6
            || !characterNos.SequenceEqual(Enumerable.Range(1, characterNos.Length).Select(kind => kind * 1000 + 1)))
            yield return "CharacterTableCSV needs 1001, 2001 ... 6001 in this order: number = list index × 1000 + 1";

        foreach (var row in content["CharacterTableCSV"])
        {
            GameContent.Row[] combo = [skills[row["콤보 스킬 1"]], skills[row["콤보 스킬 2"]]];
            if (row["콤보 스킬 3"] != "" || combo[0]["연출 타입"] != "SuperJump" || combo[1]["연출 타입"] != "HyperJump")
                yield return row.Error("needs two combo skills, a SuperJump and a HyperJump");
            int[] counts = [.. combo.Select(skill => skill.Int("콤보 개수"))];
            // The first count is tested before the remainder is taken, which rules out a division
            // by zero. Counts of 10 and 20 pass; 10 and 15 leave a remainder of 5 and fail.
            if (counts[0] < 1 || counts[1] <= counts[0] || counts[1] % counts[0] != 0)
                yield return row.Error(
                    $"combo counts {counts[0]} and {counts[1]}: the second must be a multiple of the first");
            if (row.Int("캐릭터 No") == 1001 && counts is not [10, 20])
                yield return row.Error("the tutorial requires combo counts of 10 and 20");
            foreach (var skill in combo)
                if (skill["활성화 타입"] != "Combo"
                    || !IsAscending([skill.Number("효과 수치 1"), .. skillUpgrades[skill.Int("스킬 No")].Numbers("1강화", "2강화")]))
                    yield return skill.Error("must be a Combo skill whose height increases with each upgrade");
            foreach (string column in (string[])["슈퍼 스프링 점프 스킬", "보호막 점프 스킬"])
                if (skills[row[column]]["활성화 타입"] != "Passive")
                    yield return row.Error($"{row[column]} must be a Passive skill");
            // A deviation of up to 20 percent is accepted: a base speed of 2.5 gives 2500, so
            // factors from 2000 to 3000 pass.
            if (Math.Abs(row.Number("LandAnimationSpeedFactor") / (row.Number("기본 이동 속도") * 1000) - 1) > .2m)
                yield return row.Error("LandAnimationSpeedFactor is the walking speed in thousandths");

            var upgrade = upgrades[row.Int("캐릭터 No")];
            // Jump speed and spring height must grow with each upgrade, but the delay must shrink.
            // Its values are therefore listed backwards, from level 2 over level 1 to the base
            // value, so that the same ascending test fits.
            if (!IsAscending([row.Number("기본 점프 속도"), .. upgrade.Numbers("점프력 강화1", "점프력 강화2")])
                || !IsAscending([row.Number("스프링 점프 전체 높이 상승"), .. upgrade.Numbers("스프링1강화", "스프링2강화")])
                || !IsAscending([.. upgrade.Numbers("HoldMoveDelayOnJumping 2", "HoldMoveDelayOnJumping 1"),
                    row.Number("HoldMoveDelayOnJumping")]))
                yield return upgrade.Error("every upgrade must improve its stat");
        }
    }

    public static IEnumerable<string> Skills(GameContent content)
    {
        foreach (var row in content["SkillTableCSV"])
        {
            foreach (var (column, known) in SkillEnumValues)
                if (!known.Contains(row[column]))
                    yield return row.Error($"{column} '{row[column]}' is unknown");
            // The fourth value multiplies the height, and anything below 1 counts as 1. Values of
            // 30 and 3 give 90, which must be above the offset; an equal height is reported too.
            if (row["효과"] == "SkillJump"
                && row.Int("효과 수치 1") * Math.Max(1, row.Int("효과 수치 4")) <= content.Value("BigJumpHeightOffset"))
                yield return row.Error("a skill must jump higher than BigJumpHeightOffset");
            if (row["효과 수치 3"] != "" && row.Int("효과 수치 3") > MaxTaps)
                yield return row.Error($"the HUD can show at most {MaxTaps} taps");
            if (row["아이콘 경로"].Count(c => c == '/') != 1)
                yield return row.Error("the icon needs exactly one '/' in its path");
        }
    }

    public static IEnumerable<string> Upgrades(GameContent content)
    {
        var priceColumns = new[] { ("UpgradePrice_GOLDCSV", "골드가격"), ("UpgradePrice_CASH", "보석개수") };
        foreach (var (sheet, price) in priceColumns)
            foreach (var row in content[sheet])
                if (row.Ints(Columns.Numbers(1, 10).Select(level => $"{level} {price}")).ToArray() is var prices
                    && !prices.Order().SequenceEqual(prices))
                    yield return row.Error("the prices must not decrease");

        // Skips the two shared columns and the three rank columns. The remaining names form groups
        // of four: maximum, start, level 1 and level 2. This depends on the order of the entries
        // in Columns.OfSheet, so a column inserted there shifts the groups.
        string[] gauges = [.. Columns.Parse("Upgrade_UICSV").Keys.Skip(5)];
        foreach (var row in content["Upgrade_UICSV"])
            foreach (string[] gauge in gauges.Chunk(4))
            {
                decimal[] fills = [.. row.Numbers(gauge[1..])];
                if (!IsAscending(fills) || row.Number(gauge[0]) < fills[^1])
                    yield return row.Error($"the fill levels must increase and not exceed '{gauge[0]}'");
                // Repeats the division and multiplication in single precision and cuts off the
                // fraction. A whole number that lands just below itself is reported, and so is a
                // fractional level: 12.5 becomes 12.
                if (fills.Any(fill => (int)((float)fill / 100 * 100) != fill))
                    yield return row.Error($"a fill level of '{gauge[0]}' would be truncated by one percent");
            }
    }

    public static IEnumerable<string> Accessories(GameContent content)
    {
        int[] characters = content.Ints("CharacterTableCSV", "캐릭터 No");
        // One set per grade from 0 to 4, holding the part digits found in that grade.
        HashSet<int>[] partsOfGrade = [[], [], [], [], []];
        foreach (var row in content["AccessoryCSV"])
        {
            // The ID is read by its digits: 1203004 is part 1, grade 2 and kind 03, which belongs
            // to character 3001. Kind 0 refers to no character. The grade digit can reach 9, so it
            // must be checked before it indexes partsOfGrade.
            int part = row.Int("ID") / 1_000_000;
            int grade = row.Int("ID") / 100_000 % 10;
            int kind = row.Int("ID") / 1000 % 100;
            if (grade > 4 || kind > 0 && !characters.Contains(kind * 1000 + 1))
                yield return row.Error($"{row["ID"]} names an unknown grade or character");
            else
                partsOfGrade[grade].Add(part);
            // Compares two truth values, since < binds tighter than == and !=. Part 1 with group 6
            // is reported, as is part 2 with group 3.
            if (part == 1 != row.Int("Dropdown_Effect") < 6)
                yield return row.Error("effect groups 1 to 5 are necklaces, the others rings");
            if (!WorkCategories[row.Int("Effect_Type_0")].Contains(row.Int("WorkCategory")))
                yield return row.Error($"effect {row["Effect_Type_0"]} never triggers in category {row["WorkCategory"]}");
            if (row.Int("Make_Point") <= row.Int("Dismantle_Point"))
                yield return row.Error("dismantling must give fewer points than crafting costs");
        }

        int[] groups = [.. content.Ints("AccessoryCSV", "Dropdown_Effect").Distinct().Order()];
        if (!groups.SequenceEqual(Enumerable.Range(1, groups.Length)))
            yield return "AccessoryCSV: the effect groups must count up from 1 without a gap";
        var accessories = content.By("AccessoryCSV", "ID");
        // The integer division drops the final 1 of the character number: 6001 becomes 6000 and
        // leads to ID 1006004, which is part 1, grade 0, kind 6.
        foreach (int first in characters.Select(character => 1_000_004 + character / 1000 * 1000))
            if (!accessories.TryGetValue(first, out var row) || row.Int("Make_Point") != 50)
                yield return $"AccessoryCSV: the craft tutorial needs {first} at 50 points";

        foreach (var row in content["AccessoryGachaCSV"])
        {
            int[] shares = [.. row.Ints(Columns.Numbers(0, 4).Select(grade => $"Grade_{grade}"))];
            if (shares.Sum() != 1000)
                yield return row.Error($"the probabilities add up to {shares.Sum()} instead of 1000");
            // A grade that can be drawn needs both parts, so its set must hold two different
            // digits.
            for (int grade = 0; grade < shares.Length; grade++)
                if (shares[grade] > 0 && partsOfGrade[grade].Count < 2)
                    yield return row.Error($"grade {grade} lacks necklaces or rings");
            // With Min_Grade 3, shares of 600, 300, 100, 0, 0 sum to 0 from that grade up and are
            // reported.
            if (shares[row.Int("Min_Grade")..].Sum() == 0)
                yield return row.Error("no grade from Min_Grade up has a probability");
        }
        // Except leaves the required indexes that the sheet lacks. The list pattern needs at least
        // two pages and tests only the first two.
        if (((int[])[1, 2, 3, 4]).Except(content.Ints("AccessoryGachaCSV", "Index")).Any()
            || content.Ints("AccessoryGachaPageCSV", "OnOff") is not [1, 1, ..])
            yield return "AccessoryGachaPageCSV: the tutorial needs gachas 1 to 4 and both pages enabled";
    }

    /// <summary>
    /// Strictly ascending: sorting changes a wrong order and Distinct shortens a list with
    /// duplicates, so either differs from the input. 3, 3, 5 becomes 3, 5 and fails. An empty list
    /// passes.
    /// </summary>
    private static bool IsAscending(IReadOnlyList<decimal> values) => values.Order().Distinct().SequenceEqual(values);
}
