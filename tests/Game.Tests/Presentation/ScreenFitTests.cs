/*
 * Places a canvas with a stretched layer and a movable button at three window sizes, then checks,
 * after a single frame, the canvas match, the layer's inset and the button's size and position.
 */
namespace Climbrace.Game.Tests.Presentation;

public class ScreenFitTests
{
    [Theory]
    [InlineData(1080, 1920, 9, 16, 0, 0, 0)]
    [InlineData(1536, 2048, 3, 4, 1, 0, 5)]
    [InlineData(1080, 2340, 6, 13, .5, 60, 7)]
    public void TheCanvasAdaptsToTheAspectRatio(
        int width, int height, float ratioX, float ratioY, float match, float inset, float offset)
    {
        using var host = TestHost.Start(width, height);
        var mover = new UIMoveByAspect { padPos = new(5, 0, 0), s8Pos = new(7, 0, 0) };
        var canvas = Ui.Canvas("Canvas", Ui.Group("CanvasTransRoot").Stretch(), Ui.Group("Button").With(mover));
        // Differs from the 0 and 1 expected for 9:16 and 3:4, so those rows prove that the
        // component wrote a value.
        canvas.Match = .5f;
        var layer = canvas.Object.FindDescendant("CanvasTransRoot")!.Transform.Rect!;
        var fit = Scenes.Place(canvas.With(new SetCanvasMatchMod
        {
            canvasTransRoot = layer,
            offsetTopBottom = new(30, 30),
            fitTargets = [mover.Transform.Rect!],
        }));
        host.Step();

        // For 1080 by 2340 the common factor is 180, which gives 6:13. Only that row loses 30 + 30
        // = 60 of layer height.
        Assert.Equal(new(ratioX, ratioY), fit.ratio);
        Assert.Equal((match, offset), (canvas.Match, mover.Transform.LocalPosition.X));
        Assert.Equal(new(720, 1280), mover.Transform.Rect!.Size);
        Assert.Equal(inset, canvas.Transform.Rect!.Height - layer.Height, .01);
    }
}
