/*
 * Checks that the cursor shows just those objects that touch a scroll window, given as a bottom, a
 * top and the last index of the list. The cursor works through callbacks, which here compute block
 * positions and record what is shown now and what was ever created.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class StageMapLoadingCursorTests
{
    // A stack of blocks, each 10 high.
    private const int Height = 10;
    private const int Count = 100;

    private readonly SortedSet<int> _shown = [];
    private readonly List<int> _created = [];
    private readonly StageMapLoadingCursor _cursor;

    public StageMapLoadingCursorTests()
    {
        // Block i covers i * 10 to i * 10 + 9, both included. A window from 30 to 50 thus shows 3,
        // 4 and 5, as block 5 begins at 50. Creating a shown block or removing a hidden one fails
        // at once.
        _cursor = new(
            (_, i) => i * Height, (_, i) => (i + 1) * Height - 1, (_, i) => _shown.Contains(i),
            (_, i) =>
            {
                Assert.True(_shown.Add(i));
                _created.Add(i);
            },
            (_, i) => Assert.True(_shown.Remove(i)));
    }

    [Theory]
    [InlineData(new[] { 0, 15, 30 }, "3 4 5")]
    [InlineData(new[] { 0, 700 }, "70 71 72")]
    [InlineData(new[] { 700, 0 }, "0 1 2")]
    [InlineData(new[] { 300, 280, 299, 281 }, "28 29 30")]
    [InlineData(new[] { 980 }, "98 99")]
    [InlineData(new[] { 2000, 40 }, "4 5 6")]
    public void ExactlyWhatTheWindowTouchesIsShown(int[] heights, string shown)
    {
        foreach (int height in heights)
            _cursor.UpdateScroll(height, height + 20, Count - 1);

        Assert.Equal(shown, string.Join(' ', _shown));
    }

    [Fact]
    public void ObjectsBetweenTwoDistantWindowsAreNeverCreated()
    {
        _cursor.UpdateScroll(0, 20, Count - 1);
        _cursor.UpdateScroll(700, 720, Count - 1);

        // Blocks 3 to 69 are missing although the window jumped over them.
        Assert.Equal([0, 1, 2, 70, 71, 72], _created);
    }

    [Fact]
    public void AListThatGrowsIntoTheWindowIsShownWithoutAMove()
    {
        // A last index of -1 is an empty list; the window then stays put while two blocks are
        // added.
        _cursor.UpdateScroll(0, 20, -1);
        _cursor.UpdateScroll(0, 20, 1);

        Assert.Equal([0, 1], _shown);
    }
}
