/*
 * Draws characters into one PNG, choosing the layout from the arguments: a sheet name alone gives
 * every skin through DrawAll, and a skin name as well gives its clips through DrawClips. Both call
 * Begin for a host and a pixel-sized canvas, fill it through Place, which poses one character at
 * one moment of a clip, and then save a screenshot. Wrong arguments end in Fail, whose result
 * becomes the exit code.
 */
using Climbrace.Game.Battle;
using Climbrace.Game.Characters;
using Climbrace.Game.Lobby;
using Climbrace.Host;

if (args.Length == 0)
    return Fail("""
        dotnet run -- SHEET.png                                  every skin, large and at race size
        dotnet run -- SHEET.png SKIN [front|side|back] [CLIP …]  eight frames of every clip, or of the named ones
        """);

// The pattern fails when only the sheet name is given; past this block, skin is assigned.
if (args is not [_, var skin, ..])
{
    CharacterSheet.DrawAll(args[0]);
    return 0;
}
if (!CharacterSheet.Skins.Contains(skin))
    return Fail($"There is no skin {skin}; there are {string.Join(", ", CharacterSheet.Skins)}.");

// The view is read only from the place right after the skin; anything else there, or nothing,
// means a side view.
float yaw = args.ElementAtOrDefault(2) switch { "front" => 180, "back" => 0, _ => -90 };
string[] names = [.. args.Skip(2).Where(word => word is not ("front" or "side" or "back"))];
// Clip names must match exactly, and without names every clip is kept.
Clip[] clips = [.. CharacterSheet.Clips.Where(clip => names.Length == 0 || names.Contains(clip.Name))];
if (clips.Length == 0)
{
    var known = CharacterSheet.Clips.Select(clip => clip.Name).Distinct();
    return Fail($"There is no such clip; there are {string.Join(", ", known)}.");
}
CharacterSheet.DrawClips(args[0], skin, yaw, clips);
return 0;

static int Fail(string message)
{
    Console.Error.WriteLine(message);
    return 1;
}

/// <summary>Draws contact sheets of characters and their clips.</summary>
internal static class CharacterSheet
{
    private const int Cell = 170;
    private const int Row = 250;
    private const int Samples = 8;
    private const float Scale = .55f * Sprite.PixelsPerUnit;

    private static readonly string[] Names = ["Runner", "Hopper", "Climber", "Glider", "Spark", "Boulder"];

    /// <summary>Each character's two costumes.</summary>
    public static IEnumerable<string> Skins => Names.SelectMany(name => new[] { $"{name}_1", $"{name}_2" });

    /// <summary>
    /// Clips without length have nothing to sample, and Distinct drops those that several
    /// controllers share.
    /// </summary>
    public static IEnumerable<Clip> Clips =>
        new[] { CharacterControllers.Race, CharacterControllers.Lobby, CharacterControllers.Matching }
            .SelectMany(controller => controller.Clips).Where(clip => clip.Length > 0).Distinct();

    /// <summary>One row per clip, sampled from its start to its end.</summary>
    public static void DrawClips(string file, string skin, float yaw, Clip[] clips)
    {
        using var host = Begin(Samples * Cell, clips.Length * Row, out var sheet);
        foreach (var (row, clip) in clips.Index())
        {
            // Heights count up from the bottom of the sheet, so the first row gets the largest
            // value: with three clips it stands at 2 * 250 + 46 = 546.
            float ground = (clips.Length - row - 1) * Row + 46;
            Scenes.Place(
                Ui.Text("Name", $"{clip.Name}  {clip.Length:0.##} s", 14, Alignment.MiddleLeft).At(8, ground + 190),
                sheet);
            // Dividing by Samples - 1 puts the first sample at 0 and the eighth at the full
            // length. The product is a float, so no fraction is lost.
            for (int sample = 0; sample < Samples; sample++)
                Place(sheet, skin, yaw, clip, clip.Length * sample / (Samples - 1), Scale,
                    new((sample + .5f) * Cell, ground));
        }
        host.Screenshot(file);
    }

    /// <summary>Every skin on a light and a dark background: idle, and 40 pixels high in motion.</summary>
    public static void DrawAll(string file)
    {
        const int columns = 6, bands = 4;
        // The f matters: 40 / 300 in integers would be 0.
        const float small = 40 / 300f * Sprite.PixelsPerUnit;
        var idle = CharacterControllers.Lobby.Clips.First();
        Clip[] moves = [.. CharacterControllers.Race.Clips.Where(clip =>
            clip.Name is "Walk" or "JumpUp" or "Fall" or "Land").Distinct()];

        using var host = Begin(columns * Cell, bands * Row, out var sheet);
        for (int band = 0; band < bands; band++)
        {
            float ground = (bands - 1 - band) * Row;
            // Integer division gives 0 for the first two bands and 1 for the last two, while band
            // % 2 below alternates the costumes, so both costumes appear on both backgrounds.
            Scenes.Place(
                Ui.Image("Ground", "Common/shade", columns * Cell, Row).Tinted("#ffffff", band / 2)
                    .At(columns * Cell / 2, ground + Row / 2), sheet);
            foreach (var (column, name) in Names.Index())
            {
                string skin = $"{name}_{band % 2 + 1}";
                Place(sheet, skin, 180, idle, 0, Scale, new((column + .5f) * Cell, ground + 62));
                // Four moves stand at 25, 65, 105 and 145 within the 170-pixel cell, facing
                // alternate ways. A fifth would run into the next column.
                foreach (var (index, clip) in moves.Index())
                    Place(sheet, skin, index % 2 == 0 ? -90 : 90, clip, clip.Length * .4f, small,
                        new(column * Cell + 25 + index * 40, ground + 8));
            }
        }
        host.Screenshot(file);
    }

    /// <summary>
    /// The caller owns the returned host and must dispose it after the screenshot. The sheet is the
    /// canvas's corner group, so positions given to Place are pixels from that corner.
    /// </summary>
    private static TestHost Begin(int width, int height, out Transform sheet)
    {
        var host = TestHost.Start(width, height);
        Scenes.Place(new SceneObject("Sky").With(new Camera { Background = Color.Parse("#9fd0ee") }));
        var canvas = Ui.Canvas("Sheet", Ui.Group("Corner").Anchor(0, 0));
        canvas.IsInPixels = true;
        sheet = Scenes.Place(canvas).Transform.Child(0);
        return host;
    }

    private static void Place(Transform sheet, string name, float yaw, Clip clip, float time, float scale, Vector2 at)
    {
        var rig = Scenes.Place(CharacterRig.Build(name).Scaled(scale).At(at.X, at.Y), sheet);
        rig.With(new StagePlayerEventHandler());
        rig.With(new LobbyPlayerAnimEvent());
        rig.Transform.LocalEuler = new(0, yaw, 0);
        // With Speed at 0 the pose does not run on with the host's frames; the single Advance
        // below decides it.
        var animator = rig.With(new Animator(new() { { clip.Name, clip } }) { Speed = 0 });
        // The time stays a millisecond short of the end, so the last sample of a 1-second clip is
        // taken at .999.
        animator.Advance(Math.Min(time, clip.Length - .001f));
    }
}
