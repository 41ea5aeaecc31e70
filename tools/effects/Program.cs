/*
 * Draws the chosen effects into one PNG, one labelled row for each. Draw creates the sheet and
 * calls DrawRow, which starts a separate host, plays the effect beside a character and copies
 * eight frames into the row. Two cameras, one for each sky colour, film the same scene in the
 * upper and lower half of every frame, so both backgrounds show the same moment.
 */
using Climbrace.Game;
using Climbrace.Game.Battle;
using Climbrace.Game.Characters;
using Climbrace.Host;
using SkiaSharp;

if (args.Length == 0)
{
    Console.Error.WriteLine("""
        dotnet run -- SHEET.png [WORD …]    eight frames of every effect, or of those whose names contain a word,
                                            on a light and a dark background
        """);
    return 1;
}
// Effects and DrawRow both look in Templates, so the registration has to come first.
GameTemplates.Register();
// One matching word is enough, and upper and lower case count as different.
string[] effects = [.. EffectSheet.Effects.Where(name => args.Length == 1 || args.Skip(1).Any(name.Contains))];
if (effects.Length == 0)
{
    Console.Error.WriteLine($"There is no such effect; there are {string.Join(", ", EffectSheet.Effects)}.");
    return 1;
}
EffectSheet.Draw(args[0], effects);
return 0;

/// <summary>Draws a contact sheet of effects on a character, at their size in a 540 × 960 window.</summary>
internal static class EffectSheet
{
    private const int Cell = 150;
    private const int Row = 215;
    private const int Samples = 8;
    private const int Label = 16;
    private const float PixelsPerUnit = 300;
    private const float LastingSeconds = 2;
    private const float Ground = .09f;
    private const float Depth = .42f;
    private const float CenterX = 1;
    private const string Prefix = "Prefabs0/Fxs/Fx_";
    private const string SkillJump = "_Jump";

    private static readonly string[] Skies = ["#bfe6f7", "#2b2350"];

    public static IEnumerable<string> Effects =>
        Templates.Paths.Where(path => path.StartsWith(Prefix)).Select(path => path[Prefix.Length..]);

    public static void Draw(string file, string[] effects)
    {
        // Two effects need 1200 by 2 * (2 * 215 + 16) = 892 pixels.
        using var sheet = SKSurface.Create(
            new SKImageInfo(Samples * Cell, effects.Length * (Skies.Length * Row + Label)));
        using var font = new SKFont(SKTypeface.Default, 13);
        using var white = new SKPaint { Color = SKColors.White };
        foreach (var (row, effect) in effects.Index())
        {
            int top = row * (Skies.Length * Row + Label);
            // The row is drawn before its label because DrawRow returns the duration that the
            // label shows.
            float seconds = DrawRow(sheet.Canvas, Prefix + effect, top + Label);
            sheet.Canvas.DrawText($"{effect}  {seconds:0.##} s", 6, top + 12, SKTextAlign.Left, font, white);
        }
        using var image = sheet.Snapshot();
        ImageFile.Write(image, file);
    }

    /// <summary>Samples the effect from its first frame until shortly before its end.</summary>
    private static float DrawRow(SKCanvas canvas, string path, int top)
    {
        using var host = TestHost.Start(Cell, Skies.Length * Row);
        var fx = Templates.Load(path)!.Get<StageFx>()!;
        // Effects linked to the feet start at the character's origin, others 72 pixels above it.
        float height = fx.vPlayerLinkType == StageFx.PlayerLinkType.Foots ? 0 : 72;
        var vfx = Scenes.Instantiate(fx.vVfxPrefab).At(CenterX, height / Sprite.PixelsPerUnit);
        vfx.InChildren<TileAnimationParticle>()?.UpdateTile(1);
        var character = Scenes.Place(CharacterRig.Build("Runner_1").Scaled(.5f).At(CenterX, 0)).Transform;
        character.LocalEuler = new(0, -90, 0);
        float ground = path.EndsWith(SkillJump) ? Depth : Ground;
        // Both cameras hang under one object, so the loop can lift them together with the
        // character during a jump effect.
        var view = Scenes.Place(
            new SceneObject("View", Ui.Repeat(Skies.Length, i => Sky(i, Skies[i], ground))).At(CenterX, 0)).Transform;

        // An effect without a duration of its own is watched for 2 seconds, yet the method returns
        // its own value, so the label does not show the 2.
        float seconds = fx.vDurationTime > 0 ? fx.vDurationTime : LastingSeconds;
        int frames = (int)(seconds * 60);
        using var drawing = new FrameRenderer { IsExact = true };
        // The loop ends after eight samples, not after a number of frames; even a very short
        // effect fills its row, one sample per frame at most.
        for (int frame = 0, sample = 0; sample < Samples; frame++)
        {
            host.Step();
            // As in a race, the character moves away from unattached effects and rises with skill effects.
            if (!fx.vIsPlayerParent)
                character.Position += path.Contains("Move") ? new Vector3(.75f, 0, 0) / 60 : new Vector3(0, 1, 0) / 60;
            else if (path.EndsWith(SkillJump))
                character.Position =
                    view.Position = vfx.Transform.Position = character.Position + new Vector3(0, 3, 0) / 60;
            // For 2 seconds, or 120 frames, samples fall on frames 0, 15, 30 and so on to 105, so
            // the last lies before the end.
            if (frame < frames * sample / Samples)
                continue;
            using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
            drawing.Draw(surface.Canvas);
            canvas.DrawSurface(surface, sample * Cell, top);
            sample++;
        }
        return fx.vDurationTime;
    }

    /// <summary>
    /// OrthographicSize is half the visible height, 215 / 300 / 2 = .358 units. Raising the camera
    /// by that less ground puts the lower edge of the picture exactly ground units below the
    /// character's origin. Index 0 takes the upper half of the screen, the other the lower.
    /// </summary>
    private static INode Sky(int index, string color, float ground) => new SceneObject("Camera").With(new Camera
    {
        IsOrthographic = true,
        OrthographicSize = Row / PixelsPerUnit / 2,
        Background = Color.Parse(color),
        Viewport = new(0, index == 0 ? .5f : 0, 1, .5f),
    }).At(0, Row / PixelsPerUnit / 2 - ground, -2.8f);
}
