/*
 * Holds one row per final rank with a reward column for each league, so a reward is found in two
 * steps: the table gives the spec for the rank, then GetReward picks the column for the league
 * number.
 */
namespace Climbrace.Rules.Data;

/// <summary>The reward for one final rank in each league.</summary>
public sealed class VuzaLeagueRankRewardSpec(CSVRow pRow)
{
    public int aRank { get; } = pRow.GetIntValue("Reward_Rank");
    public int aBeginner { get; } = pRow.GetIntValue("Reward_Beginner");
    public int aBronze { get; } = pRow.GetIntValue("Reward_Bronze");
    public int aSilver { get; } = pRow.GetIntValue("Reward_Silver");
    public int aGold { get; } = pRow.GetIntValue("Reward_Gold");
    public int aPlatinum { get; } = pRow.GetIntValue("Reward_Platinum");
    public int aDiamond { get; } = pRow.GetIntValue("Reward_Diamond");
    public int aMaster { get; } = pRow.GetIntValue("Reward_Master");

    /// <summary>An unknown league gets the beginner league's reward.</summary>
    public int GetReward(int pLeague) => pLeague switch
    {
        2 => aBronze,
        3 => aSilver,
        4 => aGold,
        5 => aPlatinum,
        6 => aDiamond,
        7 => aMaster,
        _ => aBeginner,
    };
}

public sealed class VuzaLeagueRankRewardSpecTable()
    : CSVKeyedTable<VuzaLeagueRankRewardSpecTable, int, VuzaLeagueRankRewardSpec>(
        cCSVTablePath, static row => new(row), static spec => spec.aRank)
{
    public const string cCSVTablePath = "RankingRewardCSV";

    public Dictionary<int, VuzaLeagueRankRewardSpec> aLeagueRewardSpecDic => mSpecs;

    /// <summary>
    /// These bounds match GetReward, where 2 to 7 have their own arms and 1 takes the default one.
    /// A further league needs a column, an arm and a higher maximum.
    /// </summary>
    public int aMinimumLeague => 1;
    public int aMaximumLeague => 7;
}
