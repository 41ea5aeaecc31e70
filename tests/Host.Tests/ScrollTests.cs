/*
 * Tests scroll views, scroll bars and pagers by feeding pointer and wheel input to a test host and
 * reading where the content ends up. Positions are checked as the content's anchored position: Y
 * grows as a list scrolls down, X falls as a strip or pager moves on. Input is followed by steps
 * or a timed run, because dragging, coasting and springing back happen frame by frame. Helpers
 * build a list of equal rows or a pager that logs its events, and the expected numbers follow from
 * their sizes.
 */
namespace Climbrace.Host.Tests;

public sealed class ScrollTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start();

    public void Dispose() => _host.Dispose();

    /// <summary>A viewport of 400 × 400 with rows 100 high.</summary>
    private static ScrollView List(int rows) =>
        Ui.ScrollView("List", 400, 400, Ui.Column("Rows", 0, Ui.Repeat(rows, i => Ui.TouchArea($"Row{i}", 400, 100))));

    /// <summary>
    /// Drags from the middle of the view in equal parts, one frame each. A positive distance moves
    /// the pointer up and the list towards its end. The rest is counted in frames of 1/60 second
    /// before the release: with 0 the list keeps its speed and is flung, with 30 it is let go at a
    /// standstill.
    /// </summary>
    private void Drag(float y, int steps = 6, int rest = 0)
    {
        _host.PointerDown(360, 640);
        for (int i = 1; i <= steps; i++)
        {
            _host.PointerMove(360, 640 + y * i / steps);
            _host.Step();
        }
        _host.Run(rest / 60.0);
        _host.PointerUp(360, 640 + y);
        _host.Step();
    }

    [Fact]
    public void AFlungListCoastsSpringsBackAndReportsEachMove()
    {
        var list = List(40);
        Scenes.Place(Ui.Canvas("Canvas", list));
        _host.Step();
        int changes = 0;
        list.Changed += () => changes++;
        // A vertical position of 1 is the top and 0 the bottom, the reverse of the content's Y.
        Assert.Equal((1, 0), (list.VerticalPosition, list.Content.AnchoredPosition.Y));

        Drag(120);
        float dropped = list.Content.AnchoredPosition.Y;
        _host.Run(3);
        Assert.InRange(list.Content.AnchoredPosition.Y, dropped + 100, 1500);
        // The drag takes 7 steps and the run about 180 frames, so the upper limit allows roughly
        // one report per frame, not several.
        Assert.InRange(changes, 60, 190);
        Assert.Equal(default, list.Velocity);

        list.VerticalPosition = 1;
        // The list is at its top, so pulling down drags it past the end. The rest removes the
        // speed, leaving only the spring to bring it back.
        Drag(-200, rest: 30);
        Assert.InRange(list.Content.AnchoredPosition.Y, -150, -60); // overscrolls by less than the drag
        _host.Run(1);
        Assert.Equal(0, list.Content.AnchoredPosition.Y, .01);

        // A list at rest must stay silent, or listeners would do work in every frame.
        changes = 0;
        _host.Run(1);
        Assert.Equal(0, changes);
    }

    /// <summary>
    /// With 40 rows the content is 4000 high and the view 400, which leaves a range of 3600;
    /// position .5 gives (1 - .5) × 3600 = 1800. The value 7 is limited to 1, the top.
    /// </summary>
    [Theory]
    [InlineData(40, 0, 3600)]
    [InlineData(40, .5f, 1800)]
    [InlineData(40, 7, 0)]
    [InlineData(2, 0, 0)] // all in view: stays at the top
    public void ThePositionIsAFractionOfTheScrollRange(int rows, float position, float expected)
    {
        var list = List(rows);
        Scenes.Place(Ui.Canvas("Canvas", list));
        list.VerticalPosition = position;
        Assert.Equal(expected, list.Content.AnchoredPosition.Y);
        // The second check shows that neither layout nor spring moves the list away from a
        // position set by code.
        _host.Run(1);
        Assert.Equal(expected, list.Content.AnchoredPosition.Y);
    }

    [Fact]
    public void ClippedRowsCannotBeTappedUntilTheWheelScrollsThemIn()
    {
        string tapped = "";
        var list = List(40);
        foreach (var row in list.Content.Transform.Object.AllInChildren<TouchArea>(includeInactive: true))
            row.With(new Button(() => tapped += row.Object.Name));
        Scenes.Place(Ui.Canvas("Canvas", list));
        // The fifth row begins 400 below the top, exactly where the view ends, so the first tap
        // must hit nothing. One wheel notch moves about 120, more than a row's height, and brings
        // it in. The wheel needs the pointer over the list.
        var fifth = list.Content.Transform.Child(4).Object;
        _host.Tap(fifth);
        _host.PointerMove(360, 640);
        _host.Scroll(-1);
        _host.Run(1);
        _host.Tap(fifth);
        Assert.Equal("Row4", tapped);
    }

    [Fact]
    public void AStripFollowsTheWheelAndCentersAChild()
    {
        var row = Ui.Row("Cards", 0, Ui.Repeat(12, i => Ui.Group($"Card{i}").Sized(100, 100)));
        var strip = Ui.ScrollView("Strip", 400, 100, row);
        (strip.IsHorizontal, strip.IsVertical, strip.WheelScrollsHorizontally) = (true, false, true);
        // Anchor and pivot at the left edge make X = 0 the start of the strip.
        row.Anchor(0, .5f).Pivot(0, .5f).At(0, 0);
        Scenes.Place(Ui.Canvas("Canvas", strip));
        _host.PointerMove(360, 640);
        _host.Scroll(-1);
        _host.Run(1);
        Assert.InRange(strip.Content.AnchoredPosition.X, -121, -119);

        // Twelve cards of 100 in a view of 400 leave a range of 800. Card 6 has its centre at 650,
        // and 650 - 200 = 450. Card 11 would need 950 and is limited to 800; card 0 would need
        // -150 and stays at 0.
        foreach (var (card, expected) in ((int, float)[])[(6, -450), (11, -800), (0, 0)])
        {
            strip.CenterOn(row.Transform.Child(card));
            _host.Run(1);
            Assert.Equal(expected, strip.Content.AnchoredPosition.X, .5f);
        }
    }

    [Fact]
    public void AScrollBarShowsAndSetsThePosition()
    {
        var list = List(16);
        var bar = Widgets.ScrollBar("Bar", "", "", 400, list).Sized(20, 400);
        Scenes.Place(Ui.Canvas("Canvas", list, bar));
        _host.Step();
        // The view shows 400 of 1600, a quarter, so the thumb is a quarter of the bar: 100. At the
        // top its centre lies (400 - 100) / 2 = 150 above the middle.
        Assert.Equal((100, 150), (bar.Thumb.Height, bar.Thumb.AnchoredPosition.Y));

        _host.PointerDown(360, 640 + 170); // grabs the thumb above its centre
        // The thumb was grabbed 20 above its centre and keeps that distance, so a pointer at 20
        // puts its centre at 0, halfway.
        _host.PointerMove(360, 640 + 20);
        _host.Step();
        Assert.Equal((.5f, 0f), (list.VerticalPosition, bar.Thumb.AnchoredPosition.Y));

        // Three rows are 300 high and fit into the view, so there is nothing to scroll and the
        // thumb is hidden.
        bar.View = Scenes.Place(List(3), list.Transform.Parent);
        _host.Step();
        Assert.False(bar.Thumb.Transform.Object.Active);
    }

    [Fact]
    public void AStripInAListTakesOnlyHorizontalDrags()
    {
        var strip = Ui.Pages("Strip", 400, 100, Ui.Repeat(3, i => Ui.Group($"Page{i}"))).Object.Get<ScrollView>()!;
        var list = Ui.ScrollView("List", 400, 400, Ui.Column("Rows", 0, strip, Ui.Group("Rest").Sized(400, 1000)));
        Scenes.Place(Ui.Canvas("Canvas", list));
        _host.Step();

        // The first move is mainly vertical and belongs to the list, the second mainly horizontal
        // and belongs to the strip inside it. The other view must stay still each time.
        foreach (var move in (Vector2[])[new(10, 60), new(-60, 10)])
        {
            var at = _host.PixelOf(strip);
            _host.PointerDown(at.X, at.Y);
            _host.PointerMove(at.X + move.X, at.Y + move.Y);
            _host.PointerMove(at.X + move.X * 2, at.Y + move.Y * 2);
            _host.Step();
            Assert.Equal((move.Y == 60, move.X == -60),
                (list.Content.AnchoredPosition.Y > 1, strip.Content.AnchoredPosition.X < -1));
            _host.PointerUp(at.X + move.X * 2, at.Y + move.Y * 2);
            _host.Step();
            // Back to the top, so that the second drag does not begin with a list that has already
            // moved.
            list.VerticalPosition = 1;
        }
    }

    /// <summary>
    /// Four pages, 720 apart, starting at page 1, so the content starts at X = -720. The handlers
    /// are attached before the pager is placed; tests that compare the log clear it afterwards to
    /// leave out whatever placing it raised.
    /// </summary>
    private PageScroller Pages(List<string> lines)
    {
        var pages = Ui.Pages("Pages", 720, 400, Ui.Repeat(4, i => Ui.TouchArea($"Page{i}", 700, 400)));
        pages.StartingPage = 1;
        pages.ChangeStarted += () => lines.Add("start");
        pages.PageChanged += page => lines.Add($"page {page}");
        pages.ChangeEnded += page => lines.Add($"end {page}");
        Scenes.Place(Ui.Canvas("Canvas", pages));
        return pages;
    }

    /// <summary>
    /// Half a page is 360: a slow drag of 400 passes it and turns the page, one of 200 falls back.
    /// A fling of 200 turns the page all the same.
    /// </summary>
    [Theory]
    [InlineData(-400, 30, 2, false)] // more than half a page, then held still
    [InlineData(-200, 30, 1, false)]
    [InlineData(-200, 0, 2, true)] // a fling
    [InlineData(400, 0, 0, true)]
    public void PagesStopAtTheNearestOne(float x, int rest, int expected, bool isFling)
    {
        var lines = new List<string>();
        var pages = Pages(lines);
        Assert.Equal(("Page1", -720), (pages.CurrentPageObject!.Name, pages.Object.Get<ScrollView>()!.Content.AnchoredPosition.X));
        lines.Clear();

        _host.PointerDown(360, 640);
        for (int i = 1; i <= 8; i++)
        {
            _host.PointerMove(360 + x * i / 8, 640);
            _host.Step();
        }
        // This last movement goes one pixel back against the drag. The release below repeats the
        // same point, so it adds no movement of its own.
        if (rest > 0)
            _host.PointerMove(360 + x + 1, 640); // the last movement was a small one
        _host.Run(rest / 60.0);
        _host.PointerUp(360 + x + (rest > 0 ? 1 : 0), 640);
        _host.Step();
        bool wasFling = pages.IsInputDrag;
        _host.Run(3);

        Assert.Equal((expected, isFling, false), (pages.CurrentPage, wasFling, pages.IsInputDrag));
        Assert.Equal(-720 * expected, pages.Object.Get<ScrollView>()!.Content.AnchoredPosition.X);
        // Falling back to the same page reports a start and an end but no page change.
        Assert.Equal(
            expected == 1 ? "start, end 1" : $"start, page {expected}, end {expected}", string.Join(", ", lines));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnInactivePagerShowsTheRequestedPageWhenActivated(bool wasActiveBefore)
    {
        // Covers a pager that is placed inactive and one that was active first. Either way the
        // request for page 2 is kept, the one for page 9 is ignored because the pages end at 3,
        // and activation shows the result without a step.
        var pages = Ui.Pages("Pages", 720, 400, Ui.Repeat(4, i => Ui.Group($"Page{i}")));
        pages.Object.Active = wasActiveBefore;
        Scenes.Place(Ui.Canvas("Canvas", pages));
        pages.Object.Active = false;

        pages.UpdateLayout();
        pages.GoTo(2);
        pages.GoTo(9);
        pages.Object.Active = true;

        Assert.Equal((2, -1440), (pages.CurrentPage, pages.Object.Get<ScrollView>()!.Content.AnchoredPosition.X));
    }

    [Fact]
    public void OneWheelGestureTurnsOnePage()
    {
        var pages = Pages([]);
        _host.PointerMove(360, 640);

        // Five notches in consecutive frames count as one gesture, so the pager goes from page 1
        // to 2 and no further.
        for (int i = 0; i < 5; i++)
        {
            _host.Scroll(-1);
            _host.Step();
        }
        _host.Run(2);

        Assert.Equal((2, -1440), (pages.CurrentPage, pages.Object.Get<ScrollView>()!.Content.AnchoredPosition.X));
    }

    [Fact]
    public void ACallMovesThePagesEvenlyOrWithEasing()
    {
        var lines = new List<string>();
        var pages = Pages(lines);
        var content = pages.Object.Get<ScrollView>()!.Content;
        lines.Clear();
        (pages.IsStageSlider, pages.TransitionSpeed) = (true, 2);

        // Valid pages are 0 to 3; requests outside them are dropped without an event.
        pages.GoTo(4);
        pages.GoTo(-1);
        Assert.Empty(lines);
        pages.GoTo(3);
        // At speed 2 this move takes half a second, so after a quarter the content has covered
        // half of the 1440 between pages 1 and 3.
        _host.Run(.25);
        Assert.Equal(-720 - 720, content.AnchoredPosition.X, .1);
        _host.Run(.25);
        Assert.Equal("start, page 3, end 3", string.Join(", ", lines));

        pages.Object.Active = false;
        pages.Object.Active = true;
        Assert.Equal((3, -2160), (pages.CurrentPage, content.AnchoredPosition.X));

        pages.IsStageSlider = false;
        pages.GoTo(2);
        // One single long step: .25 × 2 is half of the 720 to go, hence 360.
        _host.Step(.25f);
        Assert.Equal(-2160 + 360, content.AnchoredPosition.X, .1);

        // The pager stood on a later page, so with one new page left its current page must drop to
        // 0.
        pages.RemoveAll();
        Scenes.Place(Ui.TouchArea("New", 700, 400), content.Transform);
        pages.UpdateLayout();
        Assert.Equal((1, 0, "New"), (pages.Pages.Count, pages.CurrentPage, pages.CurrentPageObject!.Name));
    }
}
