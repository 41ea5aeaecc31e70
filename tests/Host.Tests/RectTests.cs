/*
 * Checks that a UI rectangle's anchors, offsets, pivot, size and local position agree after one of
 * them or the parent changes. The first tests work through single cases with exact numbers, and
 * the last applies random changes to trees of rectangles and recomputes the corners independently.
 * Local positions are measured from the parent's pivot, which is why moving a pivot shifts the
 * expected values.
 */
namespace Climbrace.Host.Tests;

public class RectTests
{
    [Theory]
    [InlineData(.5f, .5f, .5f, .5f, 110, 65)] // anchored to a point: keeps its size and offset
    [InlineData(1, 1, 1, 1, 210, 115)]
    [InlineData(0, 0, 1, 1, 110, 65)] // stretches: keeps its margins
    [InlineData(0, 1, 1, 1, 110, 115)]
    public void ARectangleFollowsItsAnchorsWhenItsParentGrows(
        float minX, float minY, float maxX, float maxY, float x, float y)
    {
        using var host = TestHost.Start();
        var child = Ui.Group("Part").At(10, 15);
        var parent = Ui.Frame("Parent", 100, 60, child);
        var rect = child.Transform.Rect!;
        // Changing the anchors keeps the anchored position of (10, 15), which the expected
        // positions build on.
        rect.SetAnchors(new(minX, minY), new(maxX, maxY));
        var (lower, upper) = (rect.LowerLeftOffset, rect.UpperRightOffset);

        parent.Size = new(200, 100);
        // With the pivot in the lower left corner, the parent's area runs from (0, 0) to (200,
        // 100). A child anchored to the middle is then at (100 + 10, 50 + 15) = (110, 65), and one
        // anchored to the upper right corner at (210, 115).
        parent.Rect.Pivot = Vector2.Zero;

        Assert.Equal(new(x, y, 0), child.Transform.LocalPosition);
        Assert.Equal((lower, upper), (rect.LowerLeftOffset, rect.UpperRightOffset));
        // The group has no size of its own, so its size is the share of the parent between its
        // anchors: zero for a point, 200 × 100 for a full stretch.
        Assert.Equal(new Vector2(maxX - minX, maxY - minY) * new Vector2(200, 100), rect.Size);
    }

    [Fact]
    public void LocalAndAnchoredPositionStayInSync()
    {
        using var host = TestHost.Start();
        var child = Ui.Image("Part", "", 40, 20).Anchor(1, 1).At(-30, -10);
        var parent = Ui.Frame("Parent", 200, 100, child);
        // The parent's upper right corner is (100, 50) from its centre; the offset (-30, -10)
        // leads to (70, 40).
        Assert.Equal(new(70, 40, 0), child.Transform.LocalPosition);

        child.Transform.LocalPosition = Vector3.Zero;
        Assert.Equal(new(-100, -50), child.Rect.AnchoredPosition);

        // The anchored position (-100, -50) is kept and the corner moves to (50, 25), so the local
        // position follows to (-50, -25).
        parent.Size = new(100, 50);
        Assert.Equal(new(-50, -25, 0), child.Transform.LocalPosition);
    }

    [Fact]
    public void OneCornerMovesWithoutTheOther()
    {
        using var host = TestHost.Start();
        var child = Ui.Image("Part", "", 40, 20).Pivot(.25f, 1);
        Ui.Frame("Parent", 200, 100, child);
        var upper = child.Rect.UpperRightOffset;

        child.Rect.LowerLeftOffset = new(-50, -60);

        // Both anchors are at one point, so the size is simply the upper offset minus the lower.
        // The uneven pivot makes this harder: the position has to move along with the size for the
        // upper corner to stay.
        Assert.Equal((upper, upper - new Vector2(-50, -60)), (child.Rect.UpperRightOffset, child.Size));
    }

    [Fact]
    public void AStretchedObjectFitsItsNewParentAndCanKeepItsWorldPosition()
    {
        using var host = TestHost.Start();
        var popup = Scenes.Place(Ui.Frame("Popup", 10, 10, Ui.Group("Blocker")).Stretch());
        var layer = Scenes.Place(Ui.Canvas("Canvas"));

        // Keeping the world position must not keep the old 10 × 10 size: a stretched object takes
        // its size from the new parent.
        popup.Transform.SetParent(layer.Transform, keepWorld: true);

        Assert.Equal(new(720, 1280), popup.Size);
        Assert.Equal(Vector3.Zero, popup.Transform.Position);
    }

    [Fact]
    public void ACloneOfALiveObjectHasItsRectangle()
    {
        using var host = TestHost.Start();
        var parent = Scenes.Place(Ui.Canvas("Canvas")).Transform;
        // Anchors, pivot, position and size are changed after placing, so a clone built from the
        // template's initial values would differ from the live object.
        var original = Scenes.Place(Templates.Build(() => Ui.Image("Badge", "", 40, 20)), parent)
            .Anchor(1, 0).Pivot(0, 1).At(-50, 60).Sized(30, 30);
        original.Transform.LocalScale = new(2);

        var copy = Scenes.Instantiate(original, parent);

        Assert.Equal(
            (original.Transform.Position, original.Size, original.Transform.LocalScale),
            (copy.Transform.Position, copy.Size, copy.Transform.LocalScale));
    }

    [Fact]
    public void RectanglesMatchTheirAnchorsAfterRandomChanges()
    {
        using var host = TestHost.Start();
        // A fixed seed repeats the same changes in each run, so the tree and step in a failure
        // message can be reproduced.
        var random = new Random(1);
        for (int tree = 0; tree < 50; tree++)
        {
            var rects = Ui.Repeat(10, i => Scenes.Place(Ui.Group($"{i}")).Transform.Rect!);
            for (int step = 0; step < 100; step++)
            {
                Change(rects[random.Next(10)], rects[random.Next(10)]);
                // All ten are checked after each change, because a change to a parent also affects
                // its descendants.
                foreach (var rect in rects)
                    Check(rect, $"tree {tree}, step {step}");
            }
        }

        Vector2 Any(float max) => new(random.NextSingle() * max, random.NextSingle() * max);

        void Change(UiRect rect, UiRect other)
        {
            switch (random.Next(8))
            {
                case 0: rect.Size = Any(100); break;
                case 1: rect.Pivot = Any(1); break;
                // The lower anchor stays below .5 and the upper starts there, so they never cross.
                case 2: rect.SetAnchors(Any(.5f), Any(.5f) + new Vector2(.5f)); break;
                case 3: rect.AnchoredPosition = Any(100); break;
                case 4: rect.Transform.LocalPosition = new(Any(100), 3); break;
                case 5: rect.LowerLeftOffset = Any(20); break;
                case 6: rect.UpperRightOffset = Any(20); break;
                // An object can't move under its own descendant, as that would close a loop. In
                // that case no branch applies and the step changes nothing.
                case 7 when !other.Transform.IsWithin(rect.Transform):
                    rect.Transform.SetParent(other.Transform, keepWorld: random.Next(2) == 0);
                    break;
            }
        }

        static void Check(UiRect rect, string when)
        {
            // A rectangle without a parent is measured against an empty area at the origin, so its
            // offsets alone give its corners.
            var parentArea = rect.Transform.Parent?.Rect?.Area ?? default;
            var origin = new Vector2(parentArea.Left, parentArea.Bottom);
            var lower = origin + parentArea.Size * rect.AnchorMin + rect.LowerLeftOffset;
            var upper = origin + parentArea.Size * rect.AnchorMax + rect.UpperRightOffset;
            var position = new Vector2(rect.Transform.LocalPosition.X, rect.Transform.LocalPosition.Y);
            Assert.True(Vector2.Distance(upper - lower, rect.Size) < .01f, when);
            // The pivot is a fraction of the size counted from the lower left corner, and the
            // local position is where that point lies.
            Assert.True(Vector2.Distance(lower + rect.Size * rect.Pivot, position) < .01f, when);
        }
    }
}
