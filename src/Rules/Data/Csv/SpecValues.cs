namespace Climbrace.Rules.Data;

/// <summary>What spec rows read from more than a plain cell.</summary>
public static class SpecValues
{
    /// <summary>The sheets hold heights in meters, a course counts in thousandths of a world unit.</summary>
    public static int GetCourseHeightValue(this CSVRow pRow, string pColumn) => ToCourseHeight(pRow.GetMilliIntValue(pColumn));

    // Whole numbers all the way: by their heights the sheets of a balance find each other's rows.
    public static int ToCourseHeight(int pMilliMeters) => pMilliMeters * 1000 / GameConfig.get.aJumpHeightScale;

    /// <summary>The ending is what the sheet leaves out of the path.</summary>
    public static AssetKey? GetAssetKeyValue(this CSVRow pRow, string pBundleColumn, string pPathColumn, string pPathEnding = "") =>
        pRow.LogUnlessFound(pBundleColumn, AssetBundleTable.CreateAssetKey(pRow.GetStringValue(pBundleColumn), pRow.GetStringValue(pPathColumn) + pPathEnding));

    /// <summary>None in silence when one of the cells is an empty text.</summary>
    public static AssetKey? TryGetAssetKeyValue(this CSVRow pRow, string pBundleColumn, string pPathColumn)
    {
        var (bundle, path) = (pRow.TryGetStringValue(pBundleColumn, ""), pRow.TryGetStringValue(pPathColumn, ""));
        return bundle != "" && path != "" ? pRow.LogUnlessFound(pBundleColumn, AssetBundleTable.CreateAssetKey(bundle, path)) : null;
    }

    /// <summary>A sprite's path begins with its atlas; none when there is no name after it.</summary>
    public static string? GetSpriteName(string pPath) => pPath.Split('/') is [_, var name, ..] ? name : null;

    /// <summary>The member of exactly that name; numbers and lists, which .NET would take as well, are none.</summary>
    public static bool TryParseName<T>(string pText, out T oValue) where T : struct, Enum =>
        Enum.TryParse(pText, out oValue) && oValue.ToString() == pText;

    /// <summary>The same, or another one after an error line that says what was to be named.</summary>
    public static T ParseName<T>(string pText, string pWhat, T pOtherwise) where T : struct, Enum
    {
        if (TryParseName(pText, out T value))
            return value;
        Logger.LogError($"invalid {pWhat} '{pText}'");
        return pOtherwise;
    }
}
