/*
 * Checks that walls, platforms, jumps and maps fit together so that a race can be played to the
 * end. The internal methods are iterators that take the loaded content and yield one message per
 * violation, so nothing runs until the caller enumerates them. They share no state, but several
 * build on the same helpers: UsedBalances limits checks to the balances that maps or the default
 * refer to, HeightsAscendFromZero validates lists of height bands, and Weights validates groups of
 * random weights. Maps passes each map on to Theme, which follows sheet names found in the map's
 * cells.
 */
namespace Climbrace.Game.Tests.Content;

/// <summary>Content rules that keep a race playable.</summary>
internal static class CourseRules
{
    public static IEnumerable<string> Tuning(GameContent content)
    {
        const string sheet = "GameConfigTableCSV";
        decimal left = content.Value("LeftWallX");
        decimal right = content.Value("RightWallX");
        decimal tile = content.Value("PlatformTileWidth");
        // The middle of the course is (left + right) / 2, so a sum of 2 puts it at x = 1. Walls at
        // -3 and 5 pass, for example.
        if (left + right != 2)
            yield return $"{sheet}: the walls must be symmetric around x = 1, as the camera and the spawns assume";
        if (content.Value("PlatformTileCountMax") * tile * content.Value("PlatformScaleCorrection") >= right - left)
            yield return $"{sheet}: the widest platform fills the course, leaving no room to move";
        // The ground consists of whole tiles and can be narrower than the course. With a course of
        // 10 and tiles of 3, 10 / 3 rounds to 3 tiles, which makes a ground of 9.
        decimal ground = Math.Round((right - left) / tile, MidpointRounding.AwayFromZero) * tile; // whole tiles
        // The uncovered width may be at most two collider widths, one for each side. With a ground
        // of 9 in a course of 10, a collider of 0.5 just passes, while 0.4 gives 9.8 and is
        // reported.
        foreach (var row in content["CharacterTableCSV"])
            if (ground + 2 * row.Number("ColliderWidth") < right - left)
                yield return row.Error("can walk off the ground and fall forever");
        // Both settings hold one value per balance, in Value0 up to Value(BalanceCount - 1), so
        // raising BalanceCount means extending both rows.
        for (int i = 0; i < content.Value("BalanceCount"); i++)
            if (content.Setting("BottomFlameShowStartHeights").Number($"Value{i}")
                >= content.Setting("BottomFlameShowEndHeights").Number($"Value{i}"))
                yield return $"{sheet}: the flame must rise, so its show start must be below its show end";
        if (content.Value("SlowMin") < content.Value("SlowMax"))
            yield return $"{sheet}: SlowMin is the weakest slow-down and must not be below SlowMax";
        if (content.Value("TimeAttackModeWarningTime") >= content.Value("TimeAttackModeTimeLimit"))
            yield return $"{sheet}: the warning must come before the time limit";
        // Balances are numbered from 0, so with a BalanceCount of 3 the highest valid number is 2.
        if (content.Value("DefaultBalanceNo") >= content.Value("BalanceCount"))
            yield return $"{sheet}: DefaultBalanceNo must be below BalanceCount";
        if (content["CharacterTableCSV"].All(row => row["이름"] != content.Setting("GivenCharacter")["Value0"]))
            yield return $"{sheet}: GivenCharacter is not a character";
        if (!content.Ints("MapTableCSV", "맵 번호").Contains((int)content.Value("FriendMatchMapSpecNo")))
            yield return $"{sheet}: FriendMatchMapSpecNo names no map";
    }

    /// <summary>
    /// Checks the height bands of the balances in use first, then the weights and ranges of all
    /// rows in the three balance sheets, including rows of balances that no map uses.
    /// </summary>
    public static IEnumerable<string> Bands(GameContent content)
    {
        foreach (int balance in UsedBalances(content))
        {
            if (balance >= content.Value("BalanceCount"))
                yield return $"MapTableCSV: balance {balance} must be below BalanceCount";
            string[] sheets = ["BalancePlatformTableCSV", "BalanceMovingPlatformTableCSV", "BalanceItemTableCSV"];
            // A balance without rows in one of the sheets fails here as well, because an empty
            // list does not start with 0.
            foreach (string sheet in sheets)
                if (!HeightsAscendFromZero(content[sheet].Where(row => row.Int("밸런스") == balance)))
                    yield return $"{sheet}: the heights of balance {balance} must ascend from 0";
        }

        foreach (var row in content["BalancePlatformTableCSV"])
        {
            string[] kinds = Columns.PlatformKinds;
            // A platform is picked in two steps, and each needs its own valid group of weights.
            // The first group chooses the kind, and then each kind has a group that chooses
            // between 3, 4 and 5 tiles.
            string[][] picks =
                [WeightColumns(kinds), .. kinds.Select(kind => WeightColumns([$"{kind} 3칸", $"{kind} 4칸", $"{kind} 5칸"]))];
            foreach (string error in picks.SelectMany(columns => Weights(row, columns)))
                yield return error;
            // Equal values are rejected too, so both ranges must have a real extent.
            if (row.Number("발판 X축 거리 최소") >= row.Number("발판 X축 거리 최대") || row.Number("가까운 높이") >= row.Number("먼 높이"))
                yield return row.Error("the minimum distance must be below the maximum");
            if (row.Int("이동 발판 확률") > 100)
                yield return row.Error("the share of moving platforms is a percentage");
        }
        foreach (var row in content["BalanceMovingPlatformTableCSV"])
            foreach (string error in Weights(row, WeightColumns(Columns.MovingKinds)))
                yield return error;
        foreach (var row in content["BalanceItemTableCSV"])
        {
            // The weight columns of this sheet have another ending than those of the platform
            // sheets, so WeightColumns cannot build their names.
            foreach (string error in Weights(row, [.. Columns.ItemKinds.Select(kind => $"{kind} 발생 비율")]))
                yield return error;
            // Unlike the platform distances, the two limits may be equal, which gives a fixed
            // gain.
            if (row.Int("콤보 UP 수치 MIN") > row.Int("콤보 UP 수치 MAX"))
                yield return row.Error("the minimum combo gain is above the maximum");
        }
    }

    /// <summary>
    /// Compares the height that each character reaches with the largest vertical gaps of the bands
    /// in use. Jumps must be high enough for normal platforms, for mud and for the tutorial, yet a
    /// fully normal jump must stay below the height at which it counts as a big one.
    /// </summary>
    public static IEnumerable<string> Jumps(GameContent content)
    {
        var used = UsedBalances(content);
        var bands = content["BalancePlatformTableCSV"].Where(row => used.Contains(row.Int("밸런스"))).ToArray();
        // The worst gap of all balances in use applies to each character, since a character may
        // meet any of them. Max throws if no band is left.
        decimal maxGap = bands.Max(row => row.Number("먼 높이"));
        // The lowest band of the first map's balance sets the gap for the tutorial check, which
        // concerns only the characters 1001 and 2001.
        decimal firstGap = bands
            .Where(row => row.Int("거리") == 0 && row.Int("밸런스") == content["MapTableCSV"][0].Int("밸런스"))
            .Max(row => row.Number("먼 높이"));
        var upgrades = content.By("Upgrade_ValueCSV", "캐릭터인덱스");
        foreach (var row in content["CharacterTableCSV"])
        {
            decimal jump = JumpHeight(row.Number("기본 점프 속도"));
            // Demands a reserve of a quarter above the largest gap. A gap of 4 needs a jump of at
            // least 5.
            if (jump < 1.25m * maxGap)
                yield return row.Error($"jumps {jump:0.00} m, too little for gaps of {maxGap} m");
            // In the first tutorial match, the first platform is 0.25 units higher than usual.
            if (row.Int("캐릭터 No") is 1001 or 2001 && jump <= firstGap + .25m * content.Value("JumpHeightScale"))
                yield return row.Error($"jumps {jump:0.00} m and cannot leave the ground in the first tutorial match");
            foreach (var band in bands)
            {
                // The factor scales the jump speed, and height grows with the square of the speed,
                // so it is applied twice. A factor of 0.8 leaves 0.64 of the height, which turns a
                // jump of 5 into 3.2.
                decimal mudScale = band.Number("진흙 점프 배율");
                if (jump * mudScale * mudScale <= band.Number("먼 높이"))
                    yield return row.Error($"gets stuck on mud ({band.Location})");
            }
            // Uses the speed from the upgrade sheet instead of the basic one, because an upgraded
            // character comes closest to the limit.
            if (JumpHeight(upgrades[row.Int("캐릭터 No")].Number("점프력 강화2")) >= content.Value("BigJumpHeightOffset"))
                yield return row.Error("a normal jump already counts as a big one");
        }

        // The peak of a throw is v² / 2g, then scaled. Gravity is stored as a negative number,
        // hence the minus sign. A speed of 10 with a gravity of -20 and a scale of 1 gives 100 /
        // 40 = 2.5.
        decimal JumpHeight(decimal speed) =>
            speed * speed / (2 * -content.Value("Gravity")) * content.Value("JumpHeightScale");
    }

    /// <summary>
    /// Ties each map to its position in the sheet. The channel counts from 0 and the map number
    /// from 1, so inserting or moving a row changes the numbers, unlock conditions and start
    /// packages expected of the rows after it.
    /// </summary>
    public static IEnumerable<string> Maps(GameContent content)
    {
        var rows = content["MapTableCSV"];
        if (rows.All(row => row["이름"] != "GreenValley"))
            yield return "MapTableCSV: the start map 'GreenValley' is missing";
        for (int channel = 0; channel < rows.Length; channel++)
        {
            var row = rows[channel];
            // The first map has no predecessor, so it refers to channel 0 itself. Channels 0, 1, 2
            // and 3 therefore give 0, 0, 1 and 2.
            int previous = Math.Max(channel - 1, 0);
            if (row.Int("맵 번호") != channel + 1)
                yield return row.Error($"must be map {channel + 1}: list, page and channel are tied together");
            if (row.Int("상금") != 2 * row.Int("베팅금액"))
                yield return row.Error("the prize must be twice the bet");
            // The bet must be covered on each map, but the increase is required only from the
            // third map on, because && binds tighter than ||. The first two maps may ask for the
            // same minimum.
            if (row.Int("입장가능최소금액") < row.Int("베팅금액")
                || channel > 1 && row.Int("입장가능최소금액") <= rows[previous].Int("입장가능최소금액"))
                yield return row.Error("the minimum gold must cover the bet and increase from map to map");
            if (row.Int("OpenCondition_Channel") != previous)
                yield return row.Error($"must be unlocked by wins in channel {previous}");
            // Compares two truth values: whether wins are required, and whether this is the third
            // map or a later one. The row is wrong when they differ, in either direction.
            if (row.Int("OpenCondition_Value") > 0 != channel > 1)
                yield return row.Error("the first two maps must be open from the start; the others must require wins");
            if (row.Int("StartPackage") != 40000 + channel)
                yield return row.Error($"the start package must be {40000 + channel}");
            if (row["매치 BG 리소스"].Count(c => c == '/') != 1)
                yield return row.Error("the match background needs exactly one '/' in its path");
            foreach (string error in Theme(content, row))
                yield return error;
        }
    }

    /// <summary>
    /// Checks which characters each map lets in. A list may allow more than is needed, but it must
    /// not name unknown characters.
    /// </summary>
    public static IEnumerable<string> CharacterLimits(GameContent content)
    {
        int[] known = content.Ints("CharacterTableCSV", "캐릭터 No");
        foreach (var row in content["LimitCharTypeCSV"])
        {
            // The cell must hold numbers separated by commas. An empty cell or a trailing comma
            // makes int.Parse throw, so the test fails with an exception instead of a message.
            int[] allowed = [.. row["characters"].Split(',').Select(int.Parse)];
            if (allowed.Except(known).Any())
                yield return row.Error("names an unknown character");
            // The selection for a league race applies the limits of the stage that the main menu shows, and offers a
            // barred character for sale even to its owner.
            int[] needed = row.Int("map_no") == 1 ? [1001, 2001, 3001] : known;
            if (needed.Except(allowed).Any())
                yield return row.Error($"must allow {string.Join(", ", needed)}");
        }
    }

    /// <summary>
    /// Follows a map to its environment sheet, from there to the block sheets, and finally to the
    /// two platform sheets of its theme. The cells hold the names of these sheets.
    /// </summary>
    private static IEnumerable<string> Theme(GameContent content, GameContent.Row map)
    {
        string environments = map["환경 테이블"];
        if (!HeightsAscendFromZero(content[environments]))
            yield return $"{environments}: the heights must ascend from 0";
        // Several environments may share a block sheet; Distinct keeps its errors from being
        // repeated within a map.
        foreach (string blocks in content[environments].Select(row => row["블럭 테이블"]).Distinct())
            for (int layer = 0; layer < content.Value("BlockLayerCount"); layer++)
            {
                // The order of the rows is kept, so weights[0] belongs to the first row of the
                // layer.
                int[] weights = [.. content[blocks].Where(row => row.Int("레이어") == layer).Select(row => row.Int("등장 비율"))];
                // A layer without rows also sums to 0, so the next branch can rely on weights[0]
                // being there.
                if (weights.Sum() == 0)
                    yield return $"{blocks}: layer {layer} has no block to pick";
                else if (weights[0] > 0)
                    yield return $"{blocks}: the first block of layer {layer} is the ground and must have weight 0";
            }

        (string, string)[] joins =
            [("발판 테이블", "BalancePlatformTableCSV"), ("이동 발판 테이블", "BalanceMovingPlatformTableCSV")];
        // Balance and theme sheets are joined by balance and height. Each band that the balance
        // sheet defines for this map needs a partner in the theme sheet.
        foreach (var (column, balance) in joins)
        {
            var present = content[map[column]].Select(row => (row.Int("밸런스"), row.Int("거리")));
            var required = content[balance]
                .Select(row => (row.Int("밸런스"), row.Int("거리")))
                .Where(band => band.Item1 == map.Int("밸런스"));
            // Works in one direction: bands that only the theme sheet has are not reported.
            foreach (var band in required.Except(present))
                yield return $"{map[column]} lacks the band {band} of {balance}";
        }
    }

    private static string[] WeightColumns(string[] kinds) => Array.ConvertAll(kinds, kind => $"{kind} 확률");

    /// <summary>
    /// Includes the default balance even if no map names it. The set removes duplicates, so a
    /// balance shared by several maps is checked once.
    /// </summary>
    private static HashSet<int> UsedBalances(GameContent content) =>
        [(int)content.Value("DefaultBalanceNo"), .. content.Ints("MapTableCSV", "밸런스")];

    private static bool HeightsAscendFromZero(IEnumerable<GameContent.Row> rows)
    {
        int[] heights = [.. rows.Select(row => row.Int("거리"))];
        // Sorting and removing duplicates must change nothing, so the heights have to rise
        // strictly. [0, 50, 100] passes; [0, 50, 50], [0, 100, 50], [10, 50] and an empty list
        // fail.
        return heights is [0, ..] && heights.Order().Distinct().SequenceEqual(heights);
    }

    /// <summary>
    /// Checks one group of weights from which a single entry is drawn. The weights need not add up
    /// to 100: a sum of 100 passes as 100 % 8 is 4, but 1000 is divisible by 8 and is reported.
    /// Changing one weight by 1 is enough to repair such a sum.
    /// </summary>
    private static IEnumerable<string> Weights(GameContent.Row row, string[] columns)
    {
        int sum = row.Ints(columns).Sum();
        if (sum == 0)
            yield return row.Error($"the weights in the group of {columns[0]} are all 0");
        else if (sum % 8 == 0)
            yield return row.Error($"the weights in the group of {columns[0]} add up to a multiple of 8, "
                + "for which a race's first random numbers pick only a few of the entries");
    }
}
