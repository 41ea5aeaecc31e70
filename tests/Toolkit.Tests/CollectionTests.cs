/*
 * Checks the collection helpers: number encoding, an exchange sort, a path finder on a grid with
 * shifted columns, and a sorted dictionary that keeps several values per key. The path tests build
 * their grid from a small text map with CreateGrid and compare the cells written into a result
 * array, which run from the target back to the start. The dictionary is compared with a plain list
 * under random operations, and further tests cover its enumerators, live views and untyped
 * interface.
 */
using Climbrace.Toolkit.Collections;
using CsCheck;

namespace Climbrace.Toolkit.Tests;

public sealed class CollectionTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(int.MinValue)]
    public void AnObfuscatedNumberComesBackOnlyWithItsKey(int value)
    {
        int hidden = new XORConvert(0x5EED).XOREncode(value);

        Assert.NotEqual(value, new XORConvert(0).XORDecode(hidden));
        Assert.Equal(value, new XORConvert(0x5EED).XORDecode(hidden));
    }

    [Fact]
    public void TheExchangeSortReversesEqualElementsThatASmallerOnePasses()
    {
        List<string> items = ["b1", "b2", "a"];

        SortUtil.SortList(items, (x, y) => x[0].CompareTo(y[0]));

        // Exchanging a with b1 moves b1 behind b2, and equal elements aren't exchanged afterwards,
        // so the two end up reversed.
        Assert.Equal(["a", "b2", "b1"], items);
    }

    [Fact]
    public void TheExchangeSortUsesTheElementsOwnOrderOrAComparer()
    {
        List<int> numbers = [3, 1, 2];

        SortUtil.SortList(numbers);
        Assert.Equal([1, 2, 3], numbers);

        SortUtil.SortList(numbers, Comparer<int>.Create((x, y) => y - x));
        Assert.Equal([3, 2, 1], numbers);
    }

    // Rows are separated by blanks. S is the start, T the target, # a wall and a digit a weight.
    [Theory]
    [InlineData("S1 1T", "1,1 0,0")]
    [InlineData("1S T1", "1,0 1,1 0,1")]
    [InlineData("S#T 1#1 111", "0,2 1,2 2,1 1,0 0,0")]
    [InlineData("S191T 11111", "0,4 1,3 1,2 1,1 0,0")]
    [InlineData("S#T 1#1", "")]
    public void APathFollowsColumnParityWallsAndWeights(string map, string expected)
    {
        // Even columns lie half a cell lower, so (0,0) touches (1,1), while (0,1) does not touch
        // (1,0) and needs a step between. In the fourth map the way through row 1 avoids the
        // weight of 9. An unreachable target gives a count of 0 and so an empty string.
        var (finder, start, target) = CreateGrid(map);
        var path = new NodeWeight[10];

        // The search is broken off at its third weight query. The next search on the same finder
        // must not be disturbed by what was left behind.
        Assert.Throws<InvalidOperationException>(() => finder.Search(start, target, FailAfter(calls: 2), path, out _));
        finder.Search(start, target, null, path, out int count);

        Assert.Equal(expected, string.Join(' ', path[..count].Select(tile => $"{tile.aRow},{tile.aCol}")));
    }

    [Fact]
    public void AShortResultArrayGetsThePartNearestTheTarget()
    {
        var (finder, start, target) = CreateGrid("S11T");
        var path = new NodeWeight[2];

        int expansions = finder.Search(start, target, null, path, out int count);

        // The whole path has the four columns 3, 2, 1, 0. Only 3 and 2 fit, and the count is what
        // was written, not the full length.
        Assert.Equal((2, 2, 3, 2), (expansions, count, path[0].aCol, path[1].aCol));
    }

    [Fact]
    public void AStrongHeuristicHeadsStraightForTheTargetAndExpandsFewerCells()
    {
        var (finder, start, target) = CreateGrid("1111111 111S11T 1111111");
        var path = new NodeWeight[10];
        finder.SetHeuristicValue(0);
        int thorough = finder.Search(start, target, null, path, out _);

        finder.SetHeuristicValue(10);
        int direct = finder.Search(start, target, null, path, out int count);

        // The path has four cells, and the strong heuristic expands only as many cells as lie
        // between its ends. With a heuristic of 0 the search also spreads away from the target.
        Assert.Equal((2, 4), (direct, count));
        Assert.InRange(thorough, 3, 20);
    }

    /// <summary>
    /// A centre lies at x = 100 * col + 50 and z = 86 * row, plus 43 in even columns, so (1, 0)
    /// gives (50, 129). The map has one row, so the cell asked for need not exist.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 50, 129)]
    [InlineData(1, 1, 150, 86)]
    public void EvenColumnsAreShiftedByHalfACell(int row, int col, int x, int z) =>
        Assert.Equal(new(x, z), CreateGrid("ST").Finder.GetCellCenterCoord(row, col));

    /// <summary>
    /// Kinds 0 to 5 add, 6 to 8 remove one pair and 9 removes a whole key. The small ranges make
    /// repeated keys and pairs frequent.
    /// </summary>
    [Fact]
    public void TheDictionaryBehavesLikeAStablySortedListOfPairs() =>
        Gen.Select(Gen.Int[0, 9], Gen.Int[0, 4], Gen.Int[0, 2]).Array.Sample(operations =>
        {
            var dictionary = new MultiValueSortedDictionary<int, int>();
            var model = new List<KeyValuePair<int, int>>();
            foreach (var (kind, key, value) in operations)
            {
                var pair = KeyValuePair.Create(key, value);
                if (kind < 6)
                {
                    // Assigning through the indexer adds a further value and does not replace the
                    // existing one.
                    dictionary[key] = value;
                    model.Add(pair);
                }
                else if (kind < 9)
                    Assert.Equal(model.Remove(pair), dictionary.Remove(pair));
                else
                    Assert.Equal(model.RemoveAll(item => item.Key == key) > 0, dictionary.Remove(key));

                // OrderBy is stable, so pairs with equal keys must come in the order in which they
                // were added.
                Assert.Equal(model.OrderBy(item => item.Key), dictionary.Where(_ => true));
                Assert.Equal(model.Count, dictionary.Count);
                Assert.Equal(model.Exists(item => item.Key == key), dictionary.TryGetValue(key, out int first));
                // For a missing key Find gives a default pair, so the dictionary's out value has
                // to be 0 as well.
                Assert.Equal(model.Find(item => item.Key == key).Value, first);
                Assert.Equal(model.Exists(item => item.Value == value), dictionary.ContainsValue(value));
            }
        });

    [Fact]
    public void AChangeFailsAnEnumeratorUntilAnotherOneIsHandedOut()
    {
        var dictionary = new MultiValueSortedDictionary<string, int> { { "a", 1 }, { "b", 2 } };
        var walk = dictionary.GetEnumerator();
        Assert.Throws<InvalidOperationException>(() => walk.Current);
        walk.MoveNext();

        dictionary.Add("a", 3);
        dictionary.Add("0", 4);
        dictionary.Add("c", 5);

        Assert.Throws<InvalidOperationException>(() => walk.MoveNext());
        // Asking for another enumerator lets the old one go on from its place. The order is now
        // 0:4, a:1, a:3, b:2, c:5 and the walk stood on a:1, so it yields 3, 2 and 5 and misses
        // the 4 inserted before it.
        dictionary.GetEnumerator();
        var rest = new List<int>();
        while (walk.MoveNext())
            rest.Add(walk.Current.Value);
        Assert.Equal([3, 2, 5], rest);
    }

    [Fact]
    public void ReadsGiveTheFirstValueAndViewsAreLive()
    {
        // The comparer reverses the order, so b comes before a, and the values read 2, 1, 3 after
        // the addition.
        var dictionary = new MultiValueSortedDictionary<string, int>(
            new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 }, Comparer<string>.Create((x, y) => string.CompareOrdinal(y, x)));
        Assert.True(dictionary.TryGetValue("a", out IReadOnlyList<int>? values));
        var all = dictionary.Values;

        dictionary["a"] = 3;
        Assert.Equal((1, 3), (dictionary["a"], all.Count));
        Assert.Equal([1, 3], values);
        Assert.Equal([2, 1, 3], all);
        Assert.Throws<InvalidOperationException>(() => ((ICollection<int>)all).Add(4));

        var walk = dictionary.GetEnumerator();
        walk.MoveNext();
        walk.MoveNext();
        walk.Reset();
        // Reset leaves Current as it was; only the next MoveNext goes to the first pair.
        Assert.Equal("a", walk.Current.Key);
        walk.MoveNext();
        Assert.Equal("b", walk.Current.Key);

        dictionary.Clear();
        Assert.Empty(all);
        Assert.Throws<KeyNotFoundException>(() => dictionary["a"]);
    }

    [Fact]
    public void TheUntypedViewConvertsAndCopyingChecksItsRoom()
    {
        var dictionary = new MultiValueSortedDictionary<int, long>();
        ((IDictionary)dictionary).Add("2", 5);
        ((IDictionary)dictionary)[1] = "7";
        long[] values = new long[3];

        dictionary.Values.CopyTo(values, 1);

        // The keys 1 and 2 arrive as a number and as text but sort as numbers, so 7 comes before
        // 5. From index 2 only one slot is left for two values, which has to be refused.
        Assert.Equal([0, 7, 5], values);
        Assert.Throws<ArgumentException>("index", () => dictionary.Values.CopyTo(values, 2));
    }

    /// <summary>
    /// The returned delegate counts down its own captured copy of calls: with 2 it answers 1 twice
    /// and throws the third time.
    /// </summary>
    private static OnGetNodeWeightDelegate FailAfter(int calls) => _ => calls-- > 0 ? 1 : throw new InvalidOperationException();

    private static (AStarPathFinder<NodeWeight> Finder, NodeWeight Start, NodeWeight Target) CreateGrid(string map)
    {
        string[] rows = map.Split(' ');
        var tiles = new NodeWeight[rows.Length, rows[0].Length];
        // Rows must be as long as the first one. Of the digits only 9 has a weight of its own;
        // other characters, S and T included, weigh 1.
        for (int row = 0; row < rows.Length; row++)
            for (int col = 0; col < rows[0].Length; col++)
                tiles[row, col] = new(row, col, rows[row][col] switch { '#' => int.MaxValue, '9' => 9, _ => 1 });
        var finder = new AStarPathFinder<NodeWeight>();
        finder.InitNode(tiles, rows.Length, rows[0].Length, 100, 86, 50, 43, pHeuristicValue: 1);
        return (finder, Find('S'), Find('T'));

        // Single throws if the map lacks the mark or has it twice, so a mistyped map fails here.
        NodeWeight Find(char mark) => tiles.Cast<NodeWeight>().Single(tile => rows[tile.aRow][tile.aCol] == mark);
    }
}
