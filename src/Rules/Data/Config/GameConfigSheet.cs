namespace Climbrace.Rules.Data;

/// <summary>The tuning sheet, with readers for the value types that only this sheet uses.</summary>
public sealed class GameConfigSheet : ConfigSheet
{
    public int aJumpHeightScale { get; }
    public int aBalanceCount { get; }

    public GameConfigSheet() : base(GameConfig.cCSVTablePath, nameof(GameConfig))
    {
        aJumpHeightScale = GetMilliIntValue("JumpHeightScale");
        aBalanceCount = GetIntValue("BalanceCount");
        if (aJumpHeightScale == 0)
            throw new InvalidDataException(
                $"{GameConfig.cCSVTablePath}[JumpHeightScale] is 0, and every height is divided by it");
    }

    /// <summary>Reads the first <paramref name="pCount"/> values of a row.</summary>
    public T[] GetValues<T>(int pCount, string pRowName, Func<string, int, T> pGetValue)
    {
        if (pCount < 0)
            throw new InvalidDataException($"{GameConfig.cCSVTablePath}[{pRowName}] cannot have {pCount} values");

        var values = new T[pCount];
        for (int i = 0; i < pCount; i++)
            values[i] = pGetValue(pRowName, i);
        return values;
    }

    /// <summary>Reads one height per balance number and converts it from metres to course coordinates.</summary>
    public int[] GetBalanceHeights(string pRowName) => GetValues(aBalanceCount, pRowName, _GetRecordHeightValue);

    /// <summary>Reads one time per balance number and converts it from seconds to milliseconds.</summary>
    public int[] GetBalanceTimes(string pRowName) => GetValues(aBalanceCount, pRowName, GetMilliIntValue);

    /// <summary>Reads an asset key from the row's first two values: bundle and path.</summary>
    public AssetKey? GetAssetKeyValue(string pRowName) =>
        AssetBundleTable.CreateAssetKey(GetStringValue(pRowName), GetStringValue(pRowName, 1));

    internal IconSet GetIconSet(string pBundleRowName, string pPathPrefixRowName) =>
        new(GetStringValue(pBundleRowName), GetStringValue(pPathPrefixRowName));

    // Uses float arithmetic, so the result can differ by 1 from the integer conversion of other heights.
    private int _GetRecordHeightValue(string pRowName, int pIdx) =>
        (int)(GetFloatValue(pRowName, pIdx) / aJumpHeightScale * 1_000_000);
}
