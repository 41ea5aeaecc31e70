namespace Climbrace.Game.Tests.Content;

/// <summary>What keeps a race playable.</summary>
internal static class CourseRules
{
    public static IEnumerable<string> Tuning(GameContent content)
    {
        const string sheet = "GameConfigTableCSV";
        decimal left = content.Value("LeftWallX"), right = content.Value("RightWallX"), tile = content.Value("PlatformTileWidth");
        if (left + right != 2)
            yield return $"{sheet}: the walls must lie evenly around x = 1, where the camera and the spawn sides are";
        if (content.Value("PlatformTileCountMax") * tile * content.Value("PlatformScaleCorrection") >= right - left)
            yield return $"{sheet}: the widest platform fills the course, and moving ones have nowhere to go";
        decimal ground = Math.Round((right - left) / tile, MidpointRounding.AwayFromZero) * tile; // whole tiles
        foreach (var row in content["CharacterTableCSV"])
            if (ground + 2 * row.Number("ColliderWidth") < right - left)
                yield return row.Says("can walk beside the ground and falls for ever");
        for (int i = 0; i < content.Value("BalanceCount"); i++)
            if (content.Setting("BottomFlameShowStartHeights").Number($"Value{i}") >= content.Setting("BottomFlameShowEndHeights").Number($"Value{i}"))
                yield return $"{sheet}: a flame must rise, so its show start lies below its show end";
        if (content.Value("SlowMin") < content.Value("SlowMax"))
            yield return $"{sheet}: SlowMin is the weakest slow-down and must not lie below SlowMax";
        if (content.Value("TimeAttackModeWarningTime") >= content.Value("TimeAttackModeTimeLimit"))
            yield return $"{sheet}: the warning comes before the time limit";
        if (content.Value("DefaultBalanceNo") >= content.Value("BalanceCount"))
            yield return $"{sheet}: DefaultBalanceNo must lie below BalanceCount";
        if (content["CharacterTableCSV"].All(row => row["이름"] != content.Setting("GivenCharacter")["Value0"]))
            yield return $"{sheet}: GivenCharacter is no character";
        if (!content.Ints("MapTableCSV", "맵 번호").Contains((int)content.Value("FriendMatchMapSpecNo")))
            yield return $"{sheet}: FriendMatchMapSpecNo names no map";
    }

    public static IEnumerable<string> Bands(GameContent content)
    {
        foreach (int balance in UsedBalances(content))
        {
            if (balance >= content.Value("BalanceCount"))
                yield return $"MapTableCSV: balance {balance} must lie below BalanceCount";
            foreach (string sheet in (string[])["BalancePlatformTableCSV", "BalanceMovingPlatformTableCSV", "BalanceItemTableCSV"])
                if (!RisesFromZero(content[sheet].Where(row => row.Int("밸런스") == balance)))
                    yield return $"{sheet}: the heights of balance {balance} must rise from 0";
        }

        foreach (var row in content["BalancePlatformTableCSV"])
        {
            string[] kinds = Columns.PlatformKinds;
            string[][] picks = [Chances(kinds), .. kinds.Select(kind => Chances([$"{kind} 3칸", $"{kind} 4칸", $"{kind} 5칸"]))];
            foreach (string fault in picks.SelectMany(columns => Weights(row, columns)))
                yield return fault;
            if (row.Number("발판 X축 거리 최소") >= row.Number("발판 X축 거리 최대") || row.Number("가까운 높이") >= row.Number("먼 높이"))
                yield return row.Says("the smallest distance must lie below the largest");
            if (row.Int("이동 발판 확률") > 100)
                yield return row.Says("the share of moving platforms is a percentage");
        }
        foreach (string fault in content["BalanceMovingPlatformTableCSV"].SelectMany(row => Weights(row, Chances(Columns.MovingKinds))))
            yield return fault;
        foreach (var row in content["BalanceItemTableCSV"])
        {
            foreach (string fault in Weights(row, [.. Columns.ItemKinds.Select(kind => $"{kind} 발생 비율")]))
                yield return fault;
            if (row.Int("콤보 UP 수치 MIN") > row.Int("콤보 UP 수치 MAX"))
                yield return row.Says("the smallest combo gain lies above the largest");
        }
    }

    public static IEnumerable<string> Jumps(GameContent content)
    {
        var used = UsedBalances(content);
        var bands = content["BalancePlatformTableCSV"].Where(row => used.Contains(row.Int("밸런스"))).ToArray();
        decimal farthest = bands.Max(row => row.Number("먼 높이"));
        decimal first = bands.Where(row => row.Int("거리") == 0 && row.Int("밸런스") == content["MapTableCSV"][0].Int("밸런스")).Max(row => row.Number("먼 높이"));
        var upgrades = content.By("Upgrade_ValueCSV", "캐릭터인덱스");
        foreach (var row in content["CharacterTableCSV"])
        {
            decimal jump = Rise(row.Number("기본 점프 속도"));
            if (jump < 1.25m * farthest)
                yield return row.Says($"jumps {jump:0.00} m, too little for gaps of {farthest} m");
            // In the first training match the first platform stands 0.25 units higher than drawn.
            if (row.Int("캐릭터 No") is 1001 or 2001 && jump <= first + .25m * content.Value("JumpHeightScale"))
                yield return row.Says($"jumps {jump:0.00} m and never leaves the ground of the first training match");
            foreach (var band in bands)
            {
                decimal share = band.Number("진흙 점프 배율");
                if (jump * share * share <= band.Number("먼 높이"))
                    yield return row.Says($"stays stuck on mud ({band.Place})");
            }
            if (Rise(upgrades[row.Int("캐릭터 No")].Number("점프력 강화2")) >= content.Value("BigJumpHeightOffset"))
                yield return row.Says("a normal jump already counts as a big one");
        }

        decimal Rise(decimal speed) => speed * speed / (2 * -content.Value("Gravity")) * content.Value("JumpHeightScale");
    }

    public static IEnumerable<string> Maps(GameContent content)
    {
        var rows = content["MapTableCSV"];
        if (rows.All(row => row["이름"] != "GreenValley"))
            yield return "MapTableCSV: the start map 'GreenValley' is missing";
        for (int channel = 0; channel < rows.Length; channel++)
        {
            var row = rows[channel];
            int before = Math.Max(channel - 1, 0);
            if (row.Int("맵 번호") != channel + 1)
                yield return row.Says($"must be map {channel + 1}: list, page and channel are tied together");
            if (row.Int("상금") != 2 * row.Int("베팅금액"))
                yield return row.Says("the prize is twice the stake");
            if (row.Int("입장가능최소금액") < row.Int("베팅금액") || channel > 1 && row.Int("입장가능최소금액") <= rows[before].Int("입장가능최소금액"))
                yield return row.Says("the least gold must cover the stake and rise from map to map");
            if (row.Int("OpenCondition_Channel") != before)
                yield return row.Says($"must open by wins in channel {before}");
            if (row.Int("OpenCondition_Value") > 0 != channel > 1)
                yield return row.Says("the first two maps are open from the start, the others ask for wins");
            if (row.Int("StartPackage") != 40000 + channel)
                yield return row.Says($"the start package must be {40000 + channel}");
            if (row["매치 BG 리소스"].Count(letter => letter == '/') != 1)
                yield return row.Says("the match background needs exactly one '/' in its path");
            foreach (string fault in Theme(content, row))
                yield return fault;
        }
    }

    public static IEnumerable<string> Admission(GameContent content)
    {
        int[] known = content.Ints("CharacterTableCSV", "캐릭터 No"), free = [1001, .. content.Ints("TutorialFreeCharacterCSV", "CharacterID")];
        foreach (var row in content["LimitCharTypeCSV"])
        {
            int[] allowed = [.. row["characters"].Split(',').Select(int.Parse)];
            if (allowed.Except(known).Any())
                yield return row.Says("names an unknown character");
            if (!allowed.Intersect(free).Any())
                yield return row.Says("names no character that everyone gets for free");
            if (row.Int("map_no") == 1 && ((int[])[1001, 2001, 3001]).Except(allowed).Any())
                yield return row.Says("the training map must admit 1001, 2001 and 3001");
        }
    }

    private static IEnumerable<string> Theme(GameContent content, GameContent.Row map)
    {
        string environments = map["환경 테이블"];
        if (!RisesFromZero(content[environments]))
            yield return $"{environments}: the heights must rise from 0";
        foreach (string blocks in content[environments].Select(row => row["블럭 테이블"]).Distinct())
            for (int layer = 0; layer < content.Value("BlockLayerCount"); layer++)
            {
                int[] weights = [.. content[blocks].Where(row => row.Int("레이어") == layer).Select(row => row.Int("등장 비율"))];
                if (weights.Sum() == 0)
                    yield return $"{blocks}: layer {layer} has no block to pick";
                else if (weights[0] > 0)
                    yield return $"{blocks}: the first block of layer {layer} is the ground and has the weight 0";
            }

        foreach (var (own, balance) in ((string, string)[])[("발판 테이블", "BalancePlatformTableCSV"), ("이동 발판 테이블", "BalanceMovingPlatformTableCSV")])
        {
            var drawn = content[map[own]].Select(row => (row.Int("밸런스"), row.Int("거리")));
            var wanted = content[balance].Select(row => (row.Int("밸런스"), row.Int("거리"))).Where(band => band.Item1 == map.Int("밸런스"));
            foreach (var band in wanted.Except(drawn))
                yield return $"{map[own]} lacks the band {band} of {balance}";
        }
    }

    private static string[] Chances(string[] kinds) => Array.ConvertAll(kinds, kind => $"{kind} 확률");

    private static HashSet<int> UsedBalances(GameContent content) => [(int)content.Value("DefaultBalanceNo"), .. content.Ints("MapTableCSV", "밸런스")];

    private static bool RisesFromZero(IEnumerable<GameContent.Row> rows)
    {
        int[] heights = [.. rows.Select(row => row.Int("거리"))];
        return heights is [0, ..] && heights.Order().Distinct().SequenceEqual(heights);
    }

    private static IEnumerable<string> Weights(GameContent.Row row, string[] columns)
    {
        int sum = row.Ints(columns).Sum();
        if (sum == 0)
            yield return row.Says($"the weights of {columns[0]} and its like are all 0");
        else if (sum % 8 == 0)
            yield return row.Says($"the weights of {columns[0]} and its like add up to a multiple of 8: the first draws of a race use few of them");
    }
}
