using Climbrace.Game.Characters;
using SkiaSharp;

namespace Climbrace.Game.Tests.Characters;

public class CharacterRigTests
{
    /// <summary>Seen from any side and in any pose; the ground is the middle of the screen.</summary>
    [Theory]
    [InlineData("Runner_1", 180, 0, 0)]
    [InlineData("Hopper_2", -90, 60, -40)]
    [InlineData("Climber_1", 0, -30, 0)]
    [InlineData("Boulder_2", 130, 90, -90)]
    public void AFigureStandsOnTheGround(string skin, float yaw, float leg, float knee)
    {
        using var host = TestHost.Start();
        Scenes.Place(new SceneObject("Camera").With(new Camera { IsOrthographic = true, OrthographicSize = 1.6f }));
        var figure = Scenes.Place(CharacterRig.Build(skin));
        figure.Transform.Position = new(0, 0, 1);
        figure.Transform.LocalEuler = new(0, yaw, 0);
        foreach (string side in (string[])["L", "R"])
        {
            figure.Object.FindDescendant("Leg" + side)!.Transform.LocalEuler = new(0, 0, leg);
            figure.Object.FindDescendant("Foot" + side)!.Transform.LocalEuler = new(0, 0, knee);
        }

        var (top, bottom) = Drawn(host);
        Assert.InRange(640 - bottom, -6, 3); // the outline may reach into the ground
        Assert.InRange(640 - top, 200, 400);
        Assert.Empty(host.Lines);
    }

    private static (int Top, int Bottom) Drawn(TestHost host)
    {
        string file = Path.GetTempFileName();
        host.Screenshot(file);
        using var picture = SKBitmap.Decode(file);
        File.Delete(file);
        int[] rows = [.. Enumerable.Range(0, picture.Height).Where(y => Enumerable.Range(0, picture.Width).Any(x => picture.GetPixel(x, y) != SKColors.Black))];
        return (rows[0], rows[^1]);
    }
}
