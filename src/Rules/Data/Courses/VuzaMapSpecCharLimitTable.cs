/*
 * Maps a map number to the set of character numbers listed for it in a sheet. The constructor
 * reads the whole sheet once, and each row parses its own list. Lookups then use only the
 * dictionary.
 */
using System.Globalization;

namespace Climbrace.Rules.Data;

/// <summary>The characters allowed on a stage.</summary>
public sealed class VuzaMapSpecCharLimit(CSVRow pRow)
{
    public int aMapNo { get; } = pRow.GetIntValue("map_no");

    /// <summary>The numbers of the allowed characters.</summary>
    public HashSet<int> aDictCharacterLimit { get; } = _ReadCharacters(pRow.GetStringValue("characters"));

    private static HashSet<int> _ReadCharacters(string pText)
    {
        var characters = new HashSet<int>();
        // Parts that are not integers are dropped without a log entry: "1, 2,x,2" gives 1 and 2.
        foreach (string part in pText.Split(','))
            if (int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out int character))
                characters.Add(character);
        return characters;
    }
}

/// <summary>The stages that allow only certain characters. A stage without a row allows all of them.</summary>
public sealed class VuzaMapSpecCharLimitTable : CSVTableSingleton<VuzaMapSpecCharLimitTable>
{
    private readonly Dictionary<int, VuzaMapSpecCharLimit> mCharLimitDic = [];

    public VuzaMapSpecCharLimitTable()
    {
        // Rows without a map number are skipped. For a duplicate the first row stays and the later
        // one is logged.
        foreach (var row in CSVObject.LoadSheet("LimitCharTypeCSV"))
            if (row.TryIntValue("map_no", out int mapNo) && !mCharLimitDic.TryAdd(mapNo, new(row)))
                Logger.LogError($"VuzaMapSpecCharLimitTable[{mapNo}] duplicate StageNo '{mapNo}'");
    }

    /// <summary>
    /// Null means that no row has this number, whereas an empty set means that its row lists no
    /// readable number.
    /// </summary>
    public VuzaMapSpecCharLimit? GetMapSpecCharLimit(int pMapSpecNo)
    {
        if (!mCharLimitDic.TryGetValue(pMapSpecNo, out var limit))
            Logger.LogError($"can't find VuzaMapSpecCharLimit:{pMapSpecNo} - ");
        return limit;
    }
}
