/*
 * Turns the sheet's columns into one list per reward line, so that a box is found by its line and
 * its position, which is the row index in the sheet.
 */
namespace Climbrace.Rules.Data;

/// <summary>The sequence of boxes awarded on each of the three reward lines.</summary>
public sealed class VuzaBoxRewardPatternSpecTable : CSVTableSingleton<VuzaBoxRewardPatternSpecTable>
{
    public const string cCSVTablePath = "BoxRewardPatternCSV";

    private const int cLineCount = 3;

    private readonly Dictionary<int, List<int>> mLines = [];

    public VuzaBoxRewardPatternSpecTable() => Load(cCSVTablePath, (row, _) =>
    {
        for (int line = 0; line < cLineCount; line++)
        {
            // Creates the list on the first row and leaves it alone on later ones.
            mLines.TryAdd(line, []);
            mLines[line].Add(row.GetIntValue($"BoxLine_{line}"));
        }
    });

    public List<int>? GetSpec(int pLine) => mLines.GetValueOrDefault(pLine);

    public int GetLineRewardID(int pLine, int pPosition)
    {
        // Only an unknown line gives 0; a position outside the list throws.
        if (GetSpec(pLine) is { } boxes)
            return boxes[pPosition];
        Logger.LogError("GetLineRewardID PatternList NULL!");
        return 0;
    }
}
