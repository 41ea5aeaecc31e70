using Climbrace.Game.Data;

namespace Climbrace.Game.App;

/// <summary>One step of loading the game's data: the sheet, and who reads it.</summary>
public sealed record DataTableJob(string vTableName, Action vOnLoadCSVDelegate)
{
    /// <summary>
    /// In their order. Tables that a later one needs are made on the way and replaced by their own step;
    /// the further texts join the table that the step before them made.
    /// </summary>
    public static readonly DataTableJob[] All =
    [
        new(Config.cCSVTablePath, Config.CreateSingleton),
        new(GameConfig.cCSVTablePath, GameConfig.CreateSingleton),
        new(VuzaBoxRewardSpecTable.cCSVTablePath, VuzaBoxRewardSpecTable.CreateSingleton),
        new(VuzaBoxRewardPatternSpecTable.cCSVTablePath, VuzaBoxRewardPatternSpecTable.CreateSingleton),
        new(CountrySpecTable.cCSVTablePath, CountrySpecTable.CreateSingleton),
        new(VuzaFreeChargeSpecTable.cCSVTablePath, VuzaFreeChargeSpecTable.CreateSingleton),
        new(VuzaItemSpecTable.cCSVTablePath, VuzaItemSpecTable.CreateSingleton),
        new(LocalizingTable.cCSVTablePath, LocalizingTable.CreateSingleton),
        new(LocalizingTable.cCSVQuestTablePath, () => LocalizingTable.get.LoadTable(LocalizingTable.cCSVQuestTablePath)),
        new(LocalizingTable.cCSVAccessoryTablePath, () => LocalizingTable.get.LoadTable(LocalizingTable.cCSVAccessoryTablePath)),
        new(LocalizingTable.cCSVShopTablePath, () => LocalizingTable.get.LoadTable(LocalizingTable.cCSVShopTablePath)),
        new(LocalPushConfig.cCSVTablePath, LocalPushConfig.CreateSingleton),
        new(VuzaMatchingEmoticonTable.cCSVTablePath, VuzaMatchingEmoticonTable.CreateSingleton),
        new(VuzaQuestSpecTable.cCSVTablePath, VuzaQuestSpecTable.CreateSingleton),
        new(VuzaTutorialSpecTable.cCSVTablePath, VuzaTutorialSpecTable.CreateSingleton),
        new(VuzaTutorialCharacterSpecTable.cCSVTablePath, VuzaTutorialCharacterSpecTable.CreateSingleton),
        new(VuzaLeagueRankRewardSpecTable.cCSVTablePath, VuzaLeagueRankRewardSpecTable.CreateSingleton),
        new(VuzaLeagueRankSpecTable.cCSVTablePath, VuzaLeagueRankSpecTable.CreateSingleton),
    ];
}
