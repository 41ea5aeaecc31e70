/*
 * Condenses the random box rows into one reward range per kind of box. Two dictionaries are built
 * when the view is created, one from rows for a first purchase and one from rows for repeat
 * purchases. GetInfos chooses between them by the number of earlier purchases, and GetInfo looks
 * up one kind in the chosen one.
 */
namespace Climbrace.Game.Data;

/// <summary>The minimum and maximum rewards of one kind of random box.</summary>
public sealed record VuzaRandomBoxSpecInfo(
    int aKindBox, int aPlayCount,
    int aRewardMinGold, int aRewardMaxGold, int aRewardMinDiamond, int aRewardMaxDiamond)
{
    public string aRewardGoldString => _GetRangeString(aRewardMinGold, aRewardMaxGold);
    public string aRewardDiamondString => _GetRangeString(aRewardMinDiamond, aRewardMaxDiamond);

    private static string _GetRangeString(int pMin, int pMax)
    {
        // Equal ends collapse into one number: 5 and 5 give "5", while 5 and 9 give "5 ~ 9".
        string max = StringBuilderUtil.get.GetNumberComma(pMax);
        return pMin == pMax ? max : $"{StringBuilderUtil.get.GetNumberComma(pMin)} ~ {max}";
    }
}

/// <summary>The reward ranges that the offer screens show for random boxes.</summary>
public sealed class VuzaRandomBoxView
{
    private static readonly Global<VuzaRandomBoxView> sInstance = new(() => new());

    public static VuzaRandomBoxView get => sInstance.Value;

    private readonly Dictionary<int, VuzaRandomBoxSpecInfo> mFirstInfos = _Collect(box => box.aPlayCount <= 0);
    private readonly Dictionary<int, VuzaRandomBoxSpecInfo> mSecondInfos = _Collect(box => box.aPlayCount > 0);

    /// <summary><paramref name="pPlayCount"/> is the number of earlier purchases of the offer.</summary>
    public VuzaRandomBoxSpecInfo? GetInfo(int pKindBox, int pPlayCount)
    {
        // A missing kind leaves info null, which is returned after the error is logged.
        if (!GetInfos(pPlayCount).TryGetValue(pKindBox, out var info))
            Logger.LogError($"GetInfo - not found random box - {pKindBox} - play count - {pPlayCount} - VuzaRandomBoxView");
        return info;
    }

    /// <summary>
    /// Every count above 0 gives the same ranges, so 1 and 7 do not differ.
    /// </summary>
    public IReadOnlyDictionary<int, VuzaRandomBoxSpecInfo> GetInfos(int pPlayCount) =>
        pPlayCount > 0 ? mSecondInfos : mFirstInfos;

    /// <summary>
    /// Gold and diamonds are ranged separately: rows of 100 gold with 5 diamonds and 300 gold with
    /// 2 give 100 to 300 and 2 to 5. A group has at least one row, so First, Min and Max have a
    /// value to return.
    /// </summary>
    private static Dictionary<int, VuzaRandomBoxSpecInfo> _Collect(Func<VuzaRandomBoxSpec, bool> pIsIncluded) =>
        VuzaRandomBoxSpecTable.get.aSpecs
            .Where(pIsIncluded)
            .GroupBy(box => box.aKindBox)
            .ToDictionary(boxes => boxes.Key, boxes => new VuzaRandomBoxSpecInfo(
                boxes.Key,
                boxes.First().aPlayCount,
                boxes.Min(box => box.aGoldCount),
                boxes.Max(box => box.aGoldCount),
                boxes.Min(box => box.aDiamondCount),
                boxes.Max(box => box.aDiamondCount)));
}
