/*
 * Checks how objects and widgets fit different windows: stretching, depth sorting, coordinate
 * conversion, reparenting, canvas matching and text truncation. There is no shared scene, so a
 * test starts its own host, often with a chosen window size, and builds the few objects it needs.
 * Where a component works during frames, the host is stepped before the result is read.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class FittingTests
{
    [Theory]
    [InlineData(900, ScreenStretch.Side.Vertical, 1 / .9f)]
    [InlineData(900, ScreenStretch.Side.Horizontal, .9f)]
    [InlineData(1200, ScreenStretch.Side.Horizontal, 1.2f)]
    [InlineData(1200, ScreenStretch.Side.None, 1)]
    public void TheScaleFollowsTheWindowShape(int width, ScreenStretch.Side side, float scale)
    {
        using var host = TestHost.Start(width, height: 1600);
        var item = Scenes.Place(new SceneObject("Item").With(new ScreenStretch { vSide = side })).Transform;
        host.Step();

        Assert.Equal(0, Vector3.Distance(new(scale, scale, 1), item.LocalScale), .001f);
    }

    [Fact]
    public void NearerObjectsAreDrawnOnTopAndAreSortedAgainAfterMoving()
    {
        using var host = TestHost.Start();
        var tags = Ui.Repeat(3, i => Ui.Solid($"Tag{i}", Theme.White));
        Scenes.Place(Ui.Canvas("Canvas", tags));
        Scenes.Place(new SceneObject("Camera") { Tag = Camera.MainTag }.With(new Camera()));
        float[] distances = [3, 9, 6];
        var owners = Ui.Repeat(3, i => Scenes.Place(
            new SceneObject("Owner").At(0, 0, distances[i]).With(new UIWidgetSorter { vSortingItems = [new(tags[i])] })));

        host.Run(.1);
        // A higher sibling index is drawn later and so on top. Distances 3, 9 and 6 give indices
        // 2, 0 and 1.
        Assert.Equal([2, 0, 1], tags.Select(tag => tag.Transform.SiblingIndex));

        owners[1].At(0, 0, 1);
        // After the move the distances are 3, 1 and 6; the run leaves time for the next sorting.
        host.Run(1.5);
        Assert.Equal([1, 2, 0], tags.Select(tag => tag.Transform.SiblingIndex));
    }

    [Fact]
    public void AWorldPointBecomesCanvasUnitsWhateverTheWindowSize()
    {
        using var host = TestHost.Start(width: 360, height: 640);
        var canvas = Scenes.Place(Ui.Canvas("Canvas"));
        var camera = Scenes.Place(new SceneObject("Camera")
            .With(new Camera { IsOrthographic = true, OrthographicSize = 5 }));

        // The camera shows 10 world units over a canvas height of 1280, so one world unit is 128
        // canvas units. The point (1, 5) becomes (128, 640) from the center, and its depth is
        // dropped.
        Assert.Equal(0,
            Vector3.Distance(new(128, 640, 0), LegacyWidgetUtil.WorldToUIPoint(canvas, camera, new(1, 5, 3))), .01f);
    }

    [Fact]
    public void LocalPositionsAreSummedUpToTheAncestorAndAStrangerIsReported()
    {
        using var host = TestHost.Start();
        var child = new SceneObject("Child").At(1, 0).Transform;
        var parent = new SceneObject("Parent", child).At(10, 0).Transform;
        Scenes.Place(new SceneObject("Root", parent).At(100, 0));

        Assert.Equal(11, LegacyWidgetUtil.GetLocalPositionFromParent(child, parent).X);
        Assert.Empty(host.Lines);
        // With an unrelated ancestor the sum runs up to the root, 1 + 10 + 100 = 111, and the
        // mismatch is logged once.
        Assert.Equal(111, LegacyWidgetUtil.GetLocalPositionFromParent(child, new SceneObject("Other").Transform).X);
        Assert.Contains("can't find pParentTransform:Other from pChildTransform:Child", Assert.Single(host.Lines).Text);
    }

    [Fact]
    public void ReparentingKeepsTheLocalScaleAndAnchoringFollowsTheTarget()
    {
        using var host = TestHost.Start();
        var target = Ui.Group("Target").Sized(300, 100).Scaled(2);
        var canvas = Scenes.Place(Ui.Canvas("Canvas", target));
        var template = Templates.Of(() => Ui.Solid("Widget", Theme.White).Stretch(left: 10));
        var moved = LegacyWidgetUtil.InstantiateWidget(canvas.Object, template);
        var anchored = LegacyWidgetUtil.InstantiateWidget(canvas.Object, template);

        LegacyWidgetUtil.SetParent(moved.Transform, target.Transform);
        LegacyWidgetUtil.SetAnchorTarget(anchored, target.Transform);
        anchored.With(new FitUIToCanvas());

        // The local scale stays 1 although the new parent is scaled by 2.
        Assert.Equal(Vector3.One, moved.Transform.LocalScale);
        // The logged sizes fit a widget that fills the target less its left margin: 300 - 10 = 290
        // wide and 100 high, not counting the target's scale.
        Assert.Collection(host.Lines, line => Assert.EndsWith("290", line.Text), line => Assert.EndsWith("100", line.Text));
    }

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
        // Starts between the two extremes, so the cases expecting 0 and 1 prove that the match was
        // changed.
        canvas.Match = .5f;
        var layer = canvas.Object.FindDescendant("CanvasTransRoot")!.Transform.Rect!;
        var fit = Scenes.Place(canvas.With(new SetCanvasMatchMod
        {
            canvasTransRoot = layer,
            offsetTopBottom = new(30, 30),
            fitTargets = [mover.Transform.Rect!],
        }));
        host.Step();

        Assert.Equal(new(ratioX, ratioY), fit.ratio);
        Assert.Equal((match, offset), (canvas.Match, mover.Transform.LocalPosition.X));
        Assert.Equal(new(720, 1280), mover.Transform.Rect!.Size);
        // Only the tallest screen insets the layer, by 30 at the top and 30 at the bottom.
        Assert.Equal(inset, canvas.Transform.Rect!.Height - layer.Height, .01);
    }

    [Theory]
    [InlineData("Mirabel", "Mirabel")]
    [InlineData("Mirabel the Unstoppable", "Mirabel...")]
    [InlineData("👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀", null)]
    public void ALongNameIsTruncatedAtATextElement(string name, string? shown)
    {
        using var host = TestHost.Start();
        var text = Ui.Text("Name", name);
        var box = Ui.Group("Box").Sized(140, 40).Transform.Rect!;
        var clamped = Scenes.Place(text.With(new RectClampText { vText = text, vRectTransform = box }));
        if (shown is not null)
            Assert.Equal(shown, clamped.text);
        else
            Assert.Equal(0, clamped.text.Replace("...", "").Length % "👩‍🚀".Length);
    }
}
