namespace Climbrace.Rules.Data;

/// <summary>One league of the ranking matches.</summary>
public sealed class VuzaLeagueSpec(CSVRow pRow)
{
    public int aLeague { get; } = pRow.GetIntValue("League");

    /// <summary>Entry fee in diamonds, charged only during the cooldown.</summary>
    public int aEnterFee { get; } = pRow.GetIntValue("Enter_Fee");

    public string aIconImage { get; } = pRow.GetStringValue("Icon_Image");
    public string aLocalizingKey { get; } = pRow.GetStringValue("Localizing_Key");
    public int aMapID { get; } = pRow.GetIntValue("Map_ID");

    /// <summary>In metres; the final heights of a group's bots are spread around it.</summary>
    public int aBotHeight { get; } = pRow.GetIntValue("Bot_Height");
}

public sealed class VuzaLeagueRankSpecTable()
    : CSVKeyedTable<VuzaLeagueRankSpecTable, int, VuzaLeagueSpec>(
        cCSVTablePath, static row => new(row), static spec => spec.aLeague)
{
    public const string cCSVTablePath = "RankingCSV";

    public Dictionary<int, VuzaLeagueSpec> aLeagueSpecDic => mSpecs;
}
