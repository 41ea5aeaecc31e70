/*
 * Checks that the images, sounds and templates named by sheets or code exist. ImagesAndSounds
 * collects names through Named, which fills and expands the pattern tables and adds what Assets
 * finds in the sheets. NamedTemplates takes the same Assets, but looks for the templates
 * themselves. An asset in the bundle Prefabs0 is therefore tested twice: TemplatesOf turns its
 * path into template names and ImagesOf into the images it needs. When code starts to load another
 * asset by name, it belongs in the tables at the top.
 */
using System.Text.RegularExpressions;

namespace Climbrace.Game.Tests.Content;

/// <summary>Content rules for the images, sounds and templates that the sheets and the code refer to.</summary>
internal static partial class FileRules
{
    // Assets that the code refers to, as a path prefix and names. "01..06" expands to one name per number.
    // Placeholders such as {GradeIcon} are path prefixes from the tuning sheet.
    private static readonly (string Prefix, string Names)[] NamedByCode =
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
            Barrier BarrierAlarm BlockRectShine BoostJumpEffect ComboBoost ComboCount Equip_ComboSelectCount
            Equip_ComboShield Equip_HighSelectCount Equip_JumpUp Equip_Support GetBarrier GetCombo GetComboBoost
            GetJumpBoost GetSpring Hopper_SwordCast Hopper_WarpPoint Hopper_WarpTrail ItemGet JumpBoost JumpBoostAlarm
            JumpDust JumpMud MoveDust MoveMud
            """),
        ("Sounds0/", """
            10SEC_05_00 10SEC_10_06 30SEC_ALARM ACCESSORY_EFX ACCESSORY_EQUIP ACCESSORY_H_02 ACCESSORY_L_03
            ACCESSORY_OBJECT_EFX ACCESSORY_REMOVE ACCESSORY_R_01 BGM_FINAL_RESULT BGM_GAMEOVER_RESULT BGM_TOWER BTN_VS
            CLICK_ENTER CLICK_NORM ITEMBOX_01..06 ITEMBOX_BELLTREE ITEMBOX_BGM ITEMBOX_CLOSE ITEMBOX_ITEM_APPEAR
            ITEMBOX_ITEM_APPEAR_02 ITEMBOX_ITEM_CHECK ITEM_ASSEMBLE ITEM_DISASSEMBLE ITEM_DISASSEMBLE_PROGRESS
            PVP_BTN_STG QUEST_NEXT_EFX01..02 QUEST_NEXT_SLIDE RANKING_BE_1st RANKING_BE_2nd RANKING_BE_4th
            RANKING_DIAMOND RANKING_GRADE RANKING_MASTER RANKING_MEDAL RANKING_PLATINUM RANKING_POSITION RANKING_RESULT
            SE_OBJECT_JUMP_STONE SE_OBJECT_METAL SE_OBJECT_WOOD SFX_ATTENDANCE_COMPLETE TIME_OUT
            """),
    ];

    /// <summary>
    /// Assets that each row refers to, with column names in braces. Bundle and path column pairs need no entry.
    /// </summary>
    private static readonly (string Sheet, string Pattern)[] NamedByRows =
    [
        ("AccessoryCSV", "Images0/AccessoryItem/{Icon_Image}"), ("AccessoryGachaPageCSV", "Images0/Gacha/{Image}"),
        ("RankingCSV", "Images0/RankingIcons/{Icon_Image}"), ("FacebookCountryTableCSV", "{CountryIcon}{ingame_code}"),
        ("MapTableCSV", "{ShopIcon}{Insurance_Icon}"), ("CharacterTableCSV", "{CharUpgrade}{캐릭터 No}_01..06"),
        ("SkillTableCSV", "Sounds0/{캐스팅 사운드}"), ("SkillTableCSV", "Sounds0/{발동 사운드}"),
    ];

    // Indexed by shop item type.
    private static readonly string[][] NamedByShop =
    [
        ["{ShopCharIcon}{item_index}_05"],
        ["{ShopIcon}{item_icon_code}", "{ShopIcon}slot_{item_icon_code}"],
        ["{ShopIcon}{item_icon_code}", "{ShopIcon}slot_{item_icon_code}"],
        [],
        ["{BannerIcon}{item_icon_code}"],
    ];

    /// <summary>
    /// Endings of the sound names that each character needs. Named puts the character's name in
    /// capitals before them, so a new entry requires one more sound per character.
    /// </summary>
    private static readonly string[] Voices =
    [
        "BELT_MOVE", "DIE", "JUMP_NORMAL", "JUMP_NORMAL_BOOST", "JUMP_SPRING", "JUMP_SPRING_BOOST", "JUMP_START",
        "LAUGH", "MUD_MOVE",
    ];

    // Folders whose templates do not all exist yet. Remove a folder from this list once it is complete.
    private static readonly string[] TemplatesToCome = ["System"];

    /// <summary>
    /// Reports names without a file, then files that share a name.
    /// </summary>
    public static IEnumerable<string> ImagesAndSounds(GameContent content)
    {
        // Distinct drops repeats within a row, but a missing file that two rows use is reported
        // for both, so that each place can be corrected.
        foreach (var (location, name) in Named(content).Distinct().Where(named => !content.Files.Has(named.Name)))
            yield return $"{location}: {name} has no file";

        string folder = Path.GetDirectoryName(content.Files.GetFilePath("ConfigCSV"))!;
        // Groups by the path without its extension. "Fx/Dust.png" and "Fx/Dust.jpg" end up in one
        // group and are reported, since assets are named without an extension and the name would
        // be ambiguous.
        var names = Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .GroupBy(file => Path.ChangeExtension(file, null));
        foreach (var files in names.Where(files => files.Count() > 1))
            yield return $"{files.Count()} files are named {Path.GetRelativePath(folder, files.Key)}";
    }

    /// <summary>
    /// Reports missing templates except in the folders that are still incomplete, and also reports
    /// a folder that no longer belongs on that list.
    /// </summary>
    public static IEnumerable<string> NamedTemplates(GameContent content)
    {
        // Sheet paths lack the bundle and may stand for several templates, while the values of
        // ConfigCSV are complete paths already. The missing ones are grouped by the part after the
        // first '/', so "Prefabs0/System/Name" belongs to System.
        var missing = Assets(content).Where(asset => asset.Bundle == "Prefabs0")
            .SelectMany(asset => TemplatesOf(asset.Path).Select(path => (asset.Location, Path: $"Prefabs0/{path}")))
            .Concat(content["ConfigCSV"].Select(row => (row.Location, Path: row["Value"])))
            .Where(named => !Templates.Has(named.Path)).ToLookup(named => named.Path.Split('/')[1]);
        var unexpected = missing.Where(folder => !TemplatesToCome.Contains(folder.Key)).SelectMany(folder => folder);
        foreach (var (location, path) in unexpected)
            yield return $"{location}: there is no template {path}";
        // A listed folder without missing templates is an error, so the exception ends as soon as
        // it is no longer needed.
        foreach (string folder in TemplatesToCome.Where(folder => !missing.Contains(folder)))
            yield return $"all templates of {folder} exist: remove it from {nameof(TemplatesToCome)}";
    }

    /// <summary>The templates for a sheet's path. Platform paths in sheets omit the tile count and the trap.</summary>
    private static IEnumerable<string> TemplatesOf(string path)
    {
        // Ground platforms and other folders have one template with the path as its name. Moving
        // platforms and kinds other than "_Normal" have one for each tile count. A normal platform
        // adds four variants for each of three traps: "Platform/Forest_Normal" stands for 3 + 3 *
        // 4 = 15 templates.
        string[] suffixes = !path.StartsWith("Platform/") || path.EndsWith("_Ground") ? [""]
            : path.Contains("Move_") || !path.EndsWith("_Normal") ? ["3", "4", "5"]
            : ["3", "4", "5", .. ((string[])["TrapBlock", "TrapHole", "TrapSpring"]).SelectMany(TrapsOf)];
        return suffixes.Select(suffix => path + suffix);

        // With four tiles there are two variants, A and B; with three or five there is one.
        static string[] TrapsOf(string kind) => [$"3_{kind}", $"4_{kind}A", $"4_{kind}B", $"5_{kind}"];
    }

    /// <summary>Expands an entry such as "box_01..06" to one name per number.</summary>
    public static IEnumerable<string> ExpandRange(string name)
    {
        // A name without a range is returned as it is. In a range, the stem matches as little as
        // possible, so all digits before the dots belong to the first number: "box_01..06" splits
        // into "box_", "01" and "06".
        if (RangePattern().Match(name) is not { Success: true, Groups: var parts })
            return [name];
        int first = int.Parse(parts["first"].Value);
        int last = int.Parse(parts["last"].Value);
        // Both ends are included, and the numbers are padded to the length of the first. "01..06"
        // gives 01 to 06, "0..4" gives 0 to 4, and "8..10" gives 8, 9 and 10.
        return Enumerable.Range(first, last - first + 1)
            .Select(i => parts["stem"].Value + i.ToString($"D{parts["first"].Length}"));
    }

    /// <summary>
    /// Lists all names to look up, each with the place that needs it. Names from the tables are
    /// complete once their placeholders are filled; paths of templates go through ImagesOf first.
    /// </summary>
    private static IEnumerable<(string Location, string Name)> Named(GameContent content)
    {
        const string suffix = "PathPrefix";
        // A row named "GradeIconPathPrefix" becomes the entry "GradeIcon", which is what the
        // placeholder {GradeIcon} looks up.
        var prefixes = content["GameConfigTableCSV"].Where(row => row["Name"].EndsWith(suffix))
            .ToDictionary(row => row["Name"][..^suffix.Length], row => $"Images0/{row["Value0"]}");

        // There is no row here, so placeholders in NamedByCode must be path prefixes; a column
        // name would fail.
        foreach (var (prefix, names) in NamedByCode)
            foreach (string name in names.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries).SelectMany(ExpandRange))
                yield return ("the code", Fill(prefix, null) + name);
        // Placeholders are filled before the range is expanded, because a pattern may contain
        // both, as the one for the upgrade images does.
        foreach (var (sheet, pattern) in NamedByRows)
            foreach (var row in content[sheet])
                foreach (string name in ExpandRange(Fill(pattern, row)).Where(name => !name.EndsWith('/'))) // empty cell
                    yield return (row.Location, name);
        // The item type is used as an index, so a new type needs an entry in NamedByShop. Type 3
        // has an empty one and requires no image.
        foreach (var row in content["FE_CashStoreCSV"])
            foreach (string pattern in NamedByShop[row.Int("item_type")])
                yield return (row.Location, Fill(pattern, row));
        // The image is named after the enum member, not the number in the sheet, so renaming a
        // member changes the file that is expected.
        foreach (var row in content["QuestCSV"])
            yield return (row.Location, $"Images0/Quest/type_{(VuzaQuestSpec.QuestType)row.Int("Quest_Type")}");
        foreach (var row in content["CharacterTableCSV"])
            foreach (string voice in Voices)
                yield return (row.Location, $"Sounds0/{row["이름"].ToUpperInvariant()}_{voice}");
        // A template needs its images, while an asset of another bundle is looked up directly
        // under bundle and path.
        foreach (var (location, bundle, path) in Assets(content))
            foreach (string name in bundle == "Prefabs0" ? ImagesOf(content, path) : [$"{bundle}/{path}"])
                yield return (location, name);

        // Replaces each placeholder by a path prefix if there is one of that name, otherwise by
        // the row's cell in that column. A prefix thus hides a column with the same name.
        string Fill(string pattern, GameContent.Row? row) =>
            Regex.Replace(pattern, @"\{([^{}]*)\}",
                match => prefixes.GetValueOrDefault(match.Groups[1].Value) ?? row![match.Groups[1].Value]);
    }

    /// <summary>All assets that the sheets refer to by bundle and path.</summary>
    private static IEnumerable<(string Location, string Bundle, string Path)> Assets(GameContent content)
    {
        // Bundles and paths are in two separate rows and belong together by their position, from
        // Value0 to Value5.
        for (int i = 0; i < 6; i++)
            yield return ("GameConfigTableCSV",
                content.Setting("ItemPrefabBundles")[$"Value{i}"],
                content.Setting("ItemPrefabPaths")[$"Value{i}"]);
        // These settings hold the bundle in Value0 and the path in Value1.
        foreach (string sound in (string[])["DefaultBgm", "ItemGetSound", "TouchSound", "Ranking_Stage_BGM"])
            yield return ("GameConfigTableCSV", content.Setting(sound)["Value0"], content.Setting(sound)["Value1"]);

        // Finds the pairs by column name, so new columns are covered without a change here.
        // Cutting two characters keeps the space: "발판 번들" leads to "발판 경로" and, if that cell is
        // empty, to "발판 리소스". Rows in which both are empty refer to nothing and are skipped.
        foreach (var (sheet, kind) in content.Sheets)
            foreach (string column in Columns.Parse(kind).Keys.Where(column => column.EndsWith(" 번들")))
                foreach (var row in content[sheet])
                    if ((row[column[..^2] + "경로"] is { Length: > 0 } path ? path : row[column[..^2] + "리소스"])
                        is { Length: > 0 } named)
                        yield return (row.Location, row[column], named);
    }

    /// <summary>The images that a template uses; usually one with the same name.</summary>
    private static IEnumerable<string> ImagesOf(GameContent content, string path)
    {
        // The path needs at least a folder and a name, as in "Platform/Forest_Normal"; without a
        // '/' the second index fails.
        string folder = path.Split('/')[0];
        string name = path.Split('/')[1];
        string[] parts = name.Split('_');
        // Folder and number of name parts select the case. An effect loses its ending "_Cast" or
        // "_Jump", so both variants share an image. A character's number is replaced by its name
        // from the sheet. A moving platform needs a base and a surface image, and a normal
        // platform also needs the images of its three traps. Everything else uses an image with
        // the template's own path.
        string[] images = (folder, parts) switch
        {
            ("Fxs", _) => ["Fx/" + Regex.Replace(name, "_(Cast|Jump)$", "")],
            ("Character", [_, var number, var costume]) =>
                [$"Figures/{content.By("CharacterTableCSV", "캐릭터 No")[int.Parse(number)]["이름"]}_{costume}"],
            ("Platform", ["Move", var theme, var kind]) => [$"Platform/Move_{theme}", $"Platform/{theme}_{kind}"],
            ("Platform", [var theme, "Normal"]) =>
                [path, $"Platform/{theme}_TrapBlock", $"Platform/{theme}_TrapHole", $"Platform/{theme}_TrapSpring"],
            _ => [path],
        };
        return images.Select(image => $"Images0/{image}");
    }

    [GeneratedRegex(@"^(?<stem>.*?)(?<first>\d+)\.\.(?<last>\d+)$")]
    private static partial Regex RangePattern();
}
