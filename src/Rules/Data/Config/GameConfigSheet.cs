namespace Climbrace.Rules.Data;

/// <summary>The tuning sheet with the kinds of values that only it has.</summary>
public sealed class GameConfigSheet : ConfigSheet
{
    public int aJumpHeightScale { get; }
    public int aBalanceCount { get; }

    public GameConfigSheet() : base(GameConfig.cCSVTablePath, nameof(GameConfig))
    {
        aJumpHeightScale = GetMilliIntValue("JumpHeightScale");
        aBalanceCount = GetIntValue("BalanceCount");
        if (aJumpHeightScale == 0)
            throw new InvalidDataException($"{GameConfig.cCSVTablePath}[JumpHeightScale] is 0, and every height is divided by it");
    }

    /// <summary>One value for each of so many columns.</summary>
    public T[] GetValues<T>(int pCount, string pRowName, Func<string, int, T> pGetValue)
    {
        var values = new T[pCount >= 0 ? pCount : throw new InvalidDataException($"{GameConfig.cCSVTablePath}[{pRowName}] cannot have {pCount} values")];
        for (int i = 0; i < pCount; i++)
            values[i] = pGetValue(pRowName, i);
        return values;
    }

    /// <summary>A height in meters for each balance number, as course coordinates.</summary>
    public int[] GetBalanceHeights(string pRowName) => GetValues(aBalanceCount, pRowName, _GetRecordHeightValue);

    /// <summary>A time in seconds for each balance number, in milliseconds.</summary>
    public int[] GetBalanceTimes(string pRowName) => GetValues(aBalanceCount, pRowName, GetMilliIntValue);

    /// <summary>Bundle and path stand in the first two columns.</summary>
    public AssetKey? GetAssetKeyValue(string pRowName) => AssetBundleTable.CreateAssetKey(GetStringValue(pRowName), GetStringValue(pRowName, 1));

    internal IconSet GetIconSet(string pBundleRowName, string pPathPrefixRowName) => new(GetStringValue(pBundleRowName), GetStringValue(pPathPrefixRowName));

    // Other heights are converted in whole numbers and may come out one apart.
    private int _GetRecordHeightValue(string pRowName, int pIdx) => (int)(GetFloatValue(pRowName, pIdx) / aJumpHeightScale * 1_000_000);
}
