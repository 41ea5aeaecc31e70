/*
 * Drives a recycling grid frame by frame and compares the items on screen with the entries that
 * its scroll position calls for. Show builds the grid and records each item the list asks for in
 * _created, so the count reveals whether items are reused. VisibleIndices reads back what lies
 * inside the viewport. xUnit makes a new instance for each test case, so _created starts empty.
 */
namespace Climbrace.Game.Tests.Presentation;

public class ScrollViewRecycleListTests
{
    private const float Cell = 100;

    private readonly List<ScrollViewRecycleListItem> _created = [];

    /// <summary>A grid of four columns with three visible rows.</summary>
    private ScrollViewRecycleList Show(int entries)
    {
        var list = Ui.Grid("View", new ScrollViewRecycleList(), 4 * Cell, 3 * Cell, new(Cell), columns: 4);
        // The delegates must be in place before InitRecycleListItems, which needs them to create
        // and load items.
        list.aOnCreateListItemDelegate = content =>
        {
            _created.Add(Scenes.Place(Ui.Group("Item").With(new ScrollViewRecycleListItem()), content));
            return _created[^1];
        };
        // Spare items past the last entry are hidden, which keeps them out of VisibleIndices.
        list.aOnItemLoadedDelegate = item => item.Object.Active = item.aRecycleListIndex < entries;
        EmptyScreen.Show();
        Scenes.Place(list, EmptyScreen.Layer);
        list.InitRecycleListItems(entries);
        return list;
    }

    /// <summary>
    /// Positions are item centres, so an item up to half a cell outside still shows an edge: in a
    /// 300 high viewport, centres between -50 and 350 count. An index met twice fails the test.
    /// </summary>
    private static HashSet<int> VisibleIndices(ScrollViewRecycleList list)
    {
        var visible = new HashSet<int>();
        foreach (var item in list.vContent.Transform.Object.AllInChildren<ScrollViewRecycleListItem>())
        {
            float above = -item.aAnchoredPosition.Y - list.vContent.AnchoredPosition.Y;
            if (above > -Cell / 2 && above < list.vViewPort.Height + Cell / 2)
                Assert.True(visible.Add(item.aRecycleListIndex));
        }
        return visible;
    }

    [Fact]
    public void FlingingALongListReusesItemsAndLeavesNoGap()
    {
        using var host = TestHost.Start();
        var list = Show(10_000);
        Assert.Equal(28, _created.Count);

        foreach (float speed in new[] { 250f, 9_000, -400, -31_000, 140_000, -90_000 })
        {
            list.vScrollRect.Velocity = new(0, speed);
            for (int frames = 0; frames < 150; frames++)
            {
                host.Step();
                float top = list.vContent.AnchoredPosition.Y; // may be outside the list while it springs back
                // At top = 250, rows 2 to 5 must be present, so indices 8 to 23. The .01 forgives
                // a gap of up to one unit at the top edge, and 2,499 is the last of 10,000 / 4
                // rows.
                int first = Math.Max(0, (int)MathF.Floor(top / Cell + .01f));
                int last = Math.Min(2_499, (int)MathF.Floor((top + 299) / Cell));
                // Beyond either end, last can fall below first, and the clamp to 0 then expects
                // nothing. Superset takes the required indices first, so extra items at the edges
                // are allowed.
                Assert.Superset(
                    Enumerable.Range(first * 4, Math.Max(0, last - first + 1) * 4).ToHashSet(), VisibleIndices(list));
            }
        }
        Assert.Equal(28, _created.Count);
    }

    [Fact]
    public void FocusScrollsARowToTheTopOrTheListToItsEnd()
    {
        using var host = TestHost.Start();
        var list = Show(103);
        list.FocusListItem(41);
        // Entry 41 is in row 41 / 4 = 10.
        Assert.Equal(10 * Cell, list.vContent.AnchoredPosition.Y, .1);
        Assert.Equal(41, list.FindRecycleListItem(41)!.aRecycleListIndex);

        list.FocusListItem(102);
        // 103 entries fill 26 rows, so scrolling stops at 26 - 3 = 23 rows, and row 23 starts with
        // entry 92.
        Assert.Equal(23 * Cell, list.vContent.AnchoredPosition.Y, .1);
        Assert.Equal([.. Enumerable.Range(92, 11)], VisibleIndices(list));
        Assert.Null(list.FindRecycleListItem(0));
    }

    /// <summary>
    /// With 11 rows visible the end moves back to row 26 - 11 = 15, entry 60, while row 10 stays
    /// within reach and shows 40 to 83.
    /// </summary>
    [Theory]
    [InlineData(41, 40, 83)]
    [InlineData(102, 60, 102)] // scrolled to the end, which the taller viewport moves
    public void ATallerViewportIsFilled(int focused, int first, int last)
    {
        using var host = TestHost.Start();
        var list = Show(103);
        list.FocusListItem(focused);

        list.vViewPort.Height = 11 * Cell;
        host.Step(seconds: 3);

        Assert.Equal([.. Enumerable.Range(first, last - first + 1)], VisibleIndices(list));
    }

    [Theory]
    [InlineData(10, 10)]
    [InlineData(12, 28)]
    [InlineData(0, 0)]
    public void AShortListCreatesOnlyTheItemsItNeeds(int entries, int items)
    {
        using var host = TestHost.Start();
        var list = Show(entries);
        Assert.Equal((items, entries), (_created.Count, VisibleIndices(list).Count));

        int released = 0;
        list.aOnDestroyListItemDelegate = _ => released++;
        // Clearing hands each item to the delegate and leaves its fate to it. This one only
        // counts, so the items survive.
        list.ClearRecycleList();
        host.Step();
        Assert.Equal((items, false), (released, _created.Exists(item => item.IsDestroyed)));
    }
}
