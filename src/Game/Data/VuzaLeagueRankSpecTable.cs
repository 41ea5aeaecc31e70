/*
 * Loads the leagues of the ranking matches, one spec per sheet row, into a dictionary keyed by
 * league number.
 */
namespace Climbrace.Game.Data;

/// <summary>One league of the ranking matches.</summary>
public sealed class VuzaLeagueSpec(CSVRow pRow)
{
    public int aLeague { get; } = pRow.GetIntValue("League");

    /// <summary>In diamonds; asked for only while the entry cool-down runs.</summary>
    public int aEnterFee { get; } = pRow.GetIntValue("Enter_Fee");

    public string aIconImage { get; } = pRow.GetStringValue("Icon_Image");
    public string aLocalizingKey { get; } = pRow.GetStringValue("Localizing_Key");
    public int aMapID { get; } = pRow.GetIntValue("Map_ID");
}

public sealed class VuzaLeagueRankSpecTable : CSVTableSingleton<VuzaLeagueRankSpecTable>
{
    public const string cCSVTablePath = "RankingCSV";

    /// <summary>
    /// Filled while the constructor loads the sheet; if a league number occurs twice, the later row
    /// wins.
    /// </summary>
    public Dictionary<int, VuzaLeagueSpec> aLeagueSpecDic { get; } = [];

    public VuzaLeagueRankSpecTable() => Load(cCSVTablePath, (row, _) =>
    {
        var spec = new VuzaLeagueSpec(row);
        aLeagueSpecDic[spec.aLeague] = spec;
    });

    /// <summary>
    /// An unknown league gives null without logging, so callers must handle it.
    /// </summary>
    public VuzaLeagueSpec? GetSpec(int pLeague) => aLeagueSpecDic.GetValueOrDefault(pLeague);
}
