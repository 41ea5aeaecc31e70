namespace Climbrace.Rules.Data;

/// <summary>Readers for spec values that need more than plain cell parsing.</summary>
public static class SpecValues
{
    /// <summary>Reads a height in metres and converts it to course coordinates (thousandths of a world unit).</summary>
    public static int GetCourseHeightValue(this CSVRow pRow, string pColumn) =>
        ToCourseHeight(pRow.GetMilliIntValue(pColumn));

    // Integer arithmetic only: course sheets are joined to balance sheets by exactly equal heights.
    public static int ToCourseHeight(int pMilliMeters) => pMilliMeters * 1000 / GameConfig.get.aJumpHeightScale;

    /// <summary>Reads an asset key from two columns and appends the suffix to its path.</summary>
    public static AssetKey? GetAssetKeyValue(
        this CSVRow pRow, string pBundleColumn, string pPathColumn, string pPathSuffix = "") =>
        pRow.LogUnlessFound(pBundleColumn, AssetBundleTable.CreateAssetKey(
            pRow.GetStringValue(pBundleColumn), pRow.GetStringValue(pPathColumn) + pPathSuffix));

    /// <summary>Reads an optional asset key. Returns null without an error if either cell is the empty string.</summary>
    public static AssetKey? TryGetAssetKeyValue(this CSVRow pRow, string pBundleColumn, string pPathColumn)
    {
        string bundle = pRow.TryGetStringValue(pBundleColumn, "");
        string path = pRow.TryGetStringValue(pPathColumn, "");
        return bundle != "" && path != ""
            ? pRow.LogUnlessFound(pBundleColumn, AssetBundleTable.CreateAssetKey(bundle, path))
            : null;
    }

    /// <summary>The sprite name in a path of the form "atlas/name", or null if the path has no slash.</summary>
    public static string? GetSpriteName(string pPath) => pPath.Split('/') is [_, var name, ..] ? name : null;

    /// <summary>Parses an enum member by its exact name. Unlike Enum.TryParse, it rejects numbers and lists.</summary>
    public static bool TryParseName<T>(string pText, out T oValue) where T : struct, Enum =>
        Enum.TryParse(pText, out oValue) && oValue.ToString() == pText;

    /// <summary>Parses an enum member by its exact name, or logs an error and returns the default.</summary>
    public static T ParseName<T>(string pText, string pLabel, T pDefault) where T : struct, Enum
    {
        if (TryParseName(pText, out T value))
            return value;
        Logger.LogError($"invalid {pLabel} '{pText}'");
        return pDefault;
    }
}
