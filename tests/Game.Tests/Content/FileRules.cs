using System.Text.RegularExpressions;

namespace Climbrace.Game.Tests.Content;

/// <summary>Pictures, sounds and templates that sheets and code name.</summary>
internal static partial class FileRules
{
    // What the code names itself: the common beginning, then the names; "01..06" is one for each number.
    // {GradeIcon} and its like are the path prefixes of the tuning sheet.
    private static readonly (string Beginning, string Names)[] NamedByCode =
    [
        ("{CountryIcon}", "0"),
        ("{GradeIcon}", "0..4"),
        ("{RankIcon}", "01..04 01_1 02_1 03_1 04_1"),
        ("{ShopIcon}item_shop_", "gold_00..05 diamond_00..05"),
        ("{TreasureBoxIcon}", "01..06"),
        ("{TreasureBoxFrontIcon}", "01..06"),
        ("Images0/AccessoryItem/", "Items_gold Items_crystal"),
        ("Images0/Emoticons/", "emoticon_00..04"),
        ("Images0/Gauge/gauge_", "arrow_01..02 bg_01..02 skill_01..02"),
        ("Images0/Stage/", "multi_icon_big_2"),
        ("Images0/Fx/Fx_", """
            Barrier BarrierAlarm BlockRectShine BoostJumpEffect ComboBoost ComboCount Equip_ComboSelectCount Equip_ComboShield Equip_HighSelectCount
            Equip_JumpUp Equip_Support GetBarrier GetCombo GetComboBoost GetJumpBoost GetSpring Hopper_SwordCast Hopper_WarpPoint Hopper_WarpTrail ItemGet
            JumpBoost JumpBoostAlarm JumpDust JumpMud MoveDust MoveMud
            """),
        ("Sounds0/", """
            10SEC_05_00 10SEC_10_06 30SEC_ALARM ACCESSORY_EFX ACCESSORY_EQUIP ACCESSORY_H_02 ACCESSORY_L_03 ACCESSORY_OBJECT_EFX ACCESSORY_REMOVE
            ACCESSORY_R_01 BGM_FINAL_RESULT BGM_GAMEOVER_RESULT BGM_TOWER BTN_VS CLICK_ENTER CLICK_NORM ITEMBOX_01..06 ITEMBOX_BELLTREE ITEMBOX_BGM
            ITEMBOX_CLOSE ITEMBOX_ITEM_APPEAR ITEMBOX_ITEM_APPEAR_02 ITEMBOX_ITEM_CHECK ITEM_ASSEMBLE ITEM_DISASSEMBLE ITEM_DISASSEMBLE_PROGRESS PVP_BTN_STG
            QUEST_NEXT_EFX01..02 QUEST_NEXT_SLIDE RANKING_BE_1st RANKING_BE_2nd RANKING_BE_4th RANKING_DIAMOND RANKING_GRADE RANKING_MASTER RANKING_MEDAL
            RANKING_PLATINUM RANKING_POSITION RANKING_RESULT SE_OBJECT_JUMP_STONE SE_OBJECT_METAL SE_OBJECT_WOOD SFX_ATTENDANCE_COMPLETE TIME_OUT
            """),
    ];

    /// <summary>The same for each row, with its cells in braces. Columns of a bundle and a path need no entry.</summary>
    private static readonly (string Sheet, string Pattern)[] NamedByRows =
    [
        ("AccessoryCSV", "Images0/AccessoryItem/{Icon_Image}"), ("AccessoryGachaPageCSV", "Images0/Gacha/{Image}"),
        ("RankingCSV", "Images0/RankingIcons/{Icon_Image}"), ("FacebookCountryTableCSV", "{CountryIcon}{ingame_code}"),
        ("MapTableCSV", "{ShopIcon}{Insurance_Icon}"), ("CharacterTableCSV", "{CharUpgrade}{캐릭터 No}_01..06"),
        ("SkillTableCSV", "Sounds0/{캐스팅 사운드}"), ("SkillTableCSV", "Sounds0/{발동 사운드}"),
    ];

    // By what is sold.
    private static readonly string[][] NamedByShop =
    [
        ["{ShopCharIcon}{item_index}_05"],
        ["{ShopIcon}{item_icon_code}", "{ShopIcon}slot_{item_icon_code}"],
        ["{ShopIcon}{item_icon_code}", "{ShopIcon}slot_{item_icon_code}"],
        [],
        ["{BannerIcon}{item_icon_code}"],
    ];

    private static readonly string[] Voices =
        ["BELT_MOVE", "DIE", "JUMP_NORMAL", "JUMP_NORMAL_BOOST", "JUMP_SPRING", "JUMP_SPRING_BOOST", "JUMP_START", "LAUGH", "MUD_MOVE"];

    // Folders whose templates are not all made yet. Whoever completes one takes it out.
    private static readonly string[] TemplatesToCome = ["LobbyStage", "System"];

    public static IEnumerable<string> PicturesAndSounds(GameContent content)
    {
        foreach (var (place, name) in Named(content).Distinct().Where(named => !content.Files.Has(named.Name)))
            yield return $"{place}: {name} has no file";

        string folder = Path.GetDirectoryName(content.Files.GetFilePath("ConfigCSV"))!;
        var names = Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).GroupBy(file => Path.ChangeExtension(file, null));
        foreach (var files in names.Where(files => files.Count() > 1))
            yield return $"{files.Count()} files are named {Path.GetRelativePath(folder, files.Key)}";
    }

    public static IEnumerable<string> NamedTemplates(GameContent content)
    {
        var missing = Assets(content).Where(asset => asset.Bundle == "Prefabs0")
            .SelectMany(asset => TemplatesOf(asset.Path).Select(path => (asset.Place, Path: $"Prefabs0/{path}")))
            .Concat(content["ConfigCSV"].Select(row => (row.Place, Path: row["Value"])))
            .Where(named => !Templates.Has(named.Path)).ToLookup(named => named.Path.Split('/')[1]);
        foreach (var (place, path) in missing.Where(folder => !TemplatesToCome.Contains(folder.Key)).SelectMany(folder => folder))
            yield return $"{place}: there is no template {path}";
        foreach (string folder in TemplatesToCome.Where(folder => !missing.Contains(folder)))
            yield return $"all templates of {folder} are made: take it out of {nameof(TemplatesToCome)}";
    }

    /// <summary>Sheets leave out how many tiles a platform has, and what trap is on it.</summary>
    private static IEnumerable<string> TemplatesOf(string path)
    {
        string[] endings = !path.StartsWith("Platform/") || path.EndsWith("_Ground") ? [""]
            : path.Contains("Move_") || !path.EndsWith("_Normal") ? ["3", "4", "5"]
            : ["3", "4", "5", .. ((string[])["TrapBlock", "TrapHole", "TrapSpring"]).SelectMany(TrapsOf)];
        return endings.Select(ending => path + ending);

        static string[] TrapsOf(string kind) => [$"3_{kind}", $"4_{kind}A", $"4_{kind}B", $"5_{kind}"];
    }

    /// <summary>All names that an entry like "box_01..06" stands for.</summary>
    public static IEnumerable<string> Spread(string name)
    {
        if (SpreadPattern().Match(name) is not { Success: true, Groups: var parts })
            return [name];
        int first = int.Parse(parts["first"].Value), last = int.Parse(parts["last"].Value);
        return Enumerable.Range(first, last - first + 1).Select(i => parts["stem"].Value + i.ToString($"D{parts["first"].Length}"));
    }

    private static IEnumerable<(string Place, string Name)> Named(GameContent content)
    {
        const string ending = "PathPrefix";
        var prefixes = content["GameConfigTableCSV"].Where(row => row["Name"].EndsWith(ending))
            .ToDictionary(row => row["Name"][..^ending.Length], row => $"Images0/{row["Value0"]}");

        foreach (var (beginning, names) in NamedByCode)
            foreach (string name in names.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries).SelectMany(Spread))
                yield return ("the code", Fill(beginning, null) + name);
        foreach (var (sheet, pattern) in NamedByRows)
            foreach (var row in content[sheet])
                foreach (string name in Spread(Fill(pattern, row)).Where(name => !name.EndsWith('/'))) // an empty cell names nothing
                    yield return (row.Place, name);
        foreach (var row in content["FE_CashStoreCSV"])
            foreach (string pattern in NamedByShop[row.Int("item_type")])
                yield return (row.Place, Fill(pattern, row));
        foreach (var row in content["QuestCSV"])
            yield return (row.Place, $"Images0/Quest/type_{(VuzaQuestSpec.QuestType)row.Int("Quest_Type")}");
        foreach (var row in content["CharacterTableCSV"])
            foreach (string voice in Voices)
                yield return (row.Place, $"Sounds0/{row["이름"].ToUpperInvariant()}_{voice}");
        foreach (var (place, bundle, path) in Assets(content))
            foreach (string name in bundle == "Prefabs0" ? DrawnBy(content, path) : [$"{bundle}/{path}"])
                yield return (place, name);

        string Fill(string pattern, GameContent.Row? row) =>
            Regex.Replace(pattern, @"\{([^{}]*)\}", match => prefixes.GetValueOrDefault(match.Groups[1].Value) ?? row![match.Groups[1].Value]);
    }

    /// <summary>Everything that a sheet names by bundle and path.</summary>
    private static IEnumerable<(string Place, string Bundle, string Path)> Assets(GameContent content)
    {
        for (int i = 0; i < 6; i++)
            yield return ("GameConfigTableCSV", content.Setting("ItemPrefabBundles")[$"Value{i}"], content.Setting("ItemPrefabPaths")[$"Value{i}"]);
        foreach (string sound in (string[])["DefaultBgm", "ItemGetSound", "TouchSound", "Ranking_Stage_BGM"])
            yield return ("GameConfigTableCSV", content.Setting(sound)["Value0"], content.Setting(sound)["Value1"]);

        foreach (var (sheet, kind) in content.Sheets)
            foreach (string column in Columns.Parse(kind).Keys.Where(column => column.EndsWith(" 번들")))
                foreach (var row in content[sheet])
                    if ((row[column[..^2] + "경로"] is { Length: > 0 } path ? path : row[column[..^2] + "리소스"]) is { Length: > 0 } named)
                        yield return (row.Place, row[column], named);
    }

    /// <summary>The pictures from which a template is drawn: as a rule one of the same name.</summary>
    private static IEnumerable<string> DrawnBy(GameContent content, string path)
    {
        string folder = path.Split('/')[0], name = path.Split('/')[1];
        string[] parts = name.Split('_');
        string[] pictures = (folder, parts) switch
        {
            ("Fxs", _) => ["Fx/" + Regex.Replace(name, "_(Cast|Jump)$", "")],
            ("Character", [_, var number, var costume]) => [$"Figures/{content.By("CharacterTableCSV", "캐릭터 No")[int.Parse(number)]["이름"]}_{costume}"],
            ("Platform", ["Move", var theme, var kind]) => [$"Platform/Move_{theme}", $"Platform/{theme}_{kind}"],
            ("Platform", [var theme, "Normal"]) => [path, $"Platform/{theme}_TrapBlock", $"Platform/{theme}_TrapHole", $"Platform/{theme}_TrapSpring"],
            _ => [path],
        };
        return pictures.Select(picture => $"Images0/{picture}");
    }

    [GeneratedRegex(@"^(?<stem>.*?)(?<first>\d+)\.\.(?<last>\d+)$")]
    private static partial Regex SpreadPattern();
}
