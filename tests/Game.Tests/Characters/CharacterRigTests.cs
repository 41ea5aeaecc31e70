/*
 * Renders a CharacterRig through a test host and judges it by the pixel rows it covers in a
 * screenshot. Both tests place an orthographic camera and a rig in the scene, then let DrawnRows
 * capture the host and return the first and last row that is not black. Row numbers grow
 * downwards, so a smaller number lies higher on the screen.
 */
using Climbrace.Game.Characters;
using SkiaSharp;

namespace Climbrace.Game.Tests.Characters;

public class CharacterRigTests
{
    /// <summary>For any yaw and pose. The ground is at the centre of the screen.</summary>
    [Theory]
    [InlineData("Runner_1", 180, 0, 0)]
    [InlineData("Hopper_2", -90, 60, -40)]
    [InlineData("Climber_1", 0, -30, 0)]
    [InlineData("Boulder_2", 130, 90, -90)]
    public void ARigsFeetTouchTheGround(string skin, float yaw, float leg, float knee)
    {
        using var host = TestHost.Start();
        Scenes.Place(new SceneObject("Camera").With(new Camera { IsOrthographic = true, OrthographicSize = 1.6f }));
        var rig = Scenes.Place(CharacterRig.Build(skin));
        rig.Transform.Position = new(0, 0, 1);
        rig.Transform.LocalEuler = new(0, yaw, 0);
        foreach (string side in (string[])["L", "R"])
        {
            rig.Object.FindDescendant("Leg" + side)!.Transform.LocalEuler = new(0, 0, leg);
            rig.Object.FindDescendant("Foot" + side)!.Transform.LocalEuler = new(0, 0, knee);
        }

        var (top, bottom) = DrawnRows(host);
        // Row 640 is the ground, so the lowest drawn row may lie at most 6 rows below it or 3
        // above: row 644 gives -4 and passes, row 636 gives 4 and fails.
        Assert.InRange(640 - bottom, -6, 3); // the outline may reach into the ground
        Assert.InRange(640 - top, 200, 400);
        Assert.Empty(host.Lines);
    }

    [Fact]
    public void ARimSurroundsTheRigUnlessItIsDissolved()
    {
        using var host = TestHost.Start();
        Scenes.Place(new SceneObject("Camera").With(new Camera { IsOrthographic = true, OrthographicSize = 1.6f }));
        var rig = Scenes.Place(CharacterRig.Build("Runner_1").At(0, 0, 1));
        var (top, bottom) = DrawnRows(host);

        rig.aRimColor = Color.White;
        var rim = DrawnRows(host);
        Assert.InRange(top - rim.Top, 4, 8);
        Assert.InRange(rim.Bottom - bottom, 4, 8);

        // Dissolving may remove pixels of the rig itself, so its top only has to be no higher than
        // it was without a rim.
        rig.OwnMaterial.SetFloat("_SliceAmount", .1f);
        Assert.True(DrawnRows(host).Top >= top);
    }

    private static (int Top, int Bottom) DrawnRows(TestHost host)
    {
        string file = Path.GetTempFileName();
        host.Screenshot(file);
        using var screenshot = SKBitmap.Decode(file);
        File.Delete(file);
        // The scan relies on a pure black background. If nothing is drawn, the list is empty and
        // rows[0] throws, which fails the test.
        int[] rows = [.. Enumerable.Range(0, screenshot.Height).Where(y =>
            Enumerable.Range(0, screenshot.Width).Any(x => screenshot.GetPixel(x, y) != SKColors.Black))];
        return (rows[0], rows[^1]);
    }
}
