namespace Climbrace.Game.App;

public sealed partial class GamePatchManager
{
    /// <summary>One step of loading the game's data: a sheet, and who reads it.</summary>
    public sealed record DataTableJob(string vTableName, Action vOnLoadCSVDelegate);

    /// <summary>
    /// In their order. A table that an earlier one needs is made on the way, and afresh by its own step.
    /// The texts of the further sheets join the table of the step before them.
    /// </summary>
    public static readonly DataTableJob[] cDataTableJobs =
    [
        new("ConfigCSV", Config.CreateSingleton),
        new("GameConfigTableCSV", GameConfig.CreateSingleton),
        new("AccessoryCSV", VuzaAccSpecTable.CreateSingleton),
        new("AccessoryGachaCSV", VuzaAccGachaSpecTable.CreateSingleton),
        new("AccessoryGachaPageCSV", VuzaAccGachaPageTable.CreateSingleton),
        new("BalanceItemTableCSV", VuzaBalanceItemSpecTable.CreateSingleton),
        new("BalanceMovingPlatformTableCSV", VuzaBalanceMovingPlatformSpecTable.CreateSingleton),
        new("BalancePlatformTableCSV", VuzaBalancePlatformSpecTable.CreateSingleton),
        new("BoxRewardCSV", VuzaBoxRewardSpecTable.CreateSingleton),
        new("BoxRewardPatternCSV", VuzaBoxRewardPatternSpecTable.CreateSingleton),
        new("CharacterTableCSV", VuzaCharacterSpecTable.CreateSingleton),
        new("FacebookCountryTableCSV", CountrySpecTable.CreateSingleton),
        new("FE_CashStoreCSV", VuzaShopItemSpecTable.CreateSingleton),
        new("FreeChargeConfigTableCSV", VuzaFreeChargeSpecTable.CreateSingleton),
        new("ItemCSV", VuzaItemSpecTable.CreateSingleton),
        new("LimitCharTypeCSV", VuzaMapSpecCharLimitTable.CreateSingleton),
        new(LocalizingTable.cCSVTablePath, LocalizingTable.CreateSingleton),
        new(LocalizingTable.cCSVQuestTablePath, () => LocalizingTable.get.LoadTable(LocalizingTable.cCSVQuestTablePath)),
        new(LocalizingTable.cCSVAccessoryTablePath, () => LocalizingTable.get.LoadTable(LocalizingTable.cCSVAccessoryTablePath)),
        new(LocalizingTable.cCSVShopTablePath, () => LocalizingTable.get.LoadTable(LocalizingTable.cCSVShopTablePath)),
        new("LocalPushConfigTableCSV", LocalPushConfig.CreateSingleton),
        new("MapTableCSV", VuzaMapSpecTable.CreateSingleton),
        new("Matching_EmoticonCSV", VuzaMatchingEmoticonTable.CreateSingleton),
        new("QuestCSV", VuzaQuestSpecTable.CreateSingleton),
        new("RandomBox", VuzaRandomBoxSpecTable.CreateSingleton),
        new("SkillTableCSV", VuzaSkillSpecTable.CreateSingleton),
        new("UpgradePrice_CASH", VuzaUpgradePriceCashSpecTable.CreateSingleton),
        new("UpgradePrice_GOLDCSV", VuzaUpgradePriceGoldSpecTable.CreateSingleton),
        new("Upgrade_Costume", VuzaUpgradeCostumeSpecTable.CreateSingleton),
        new("Upgrade_SkillValue", VuzaUpgradeSkillValueSpecTable.CreateSingleton),
        new("Upgrade_UICSV", VuzaUpgradeUISpecTable.CreateSingleton),
        new("Upgrade_ValueCSV", VuzaUpgradeCharValueSpecTable.CreateSingleton),
        new("TutorialCSV", VuzaTutorialSpecTable.CreateSingleton),
        new("TutorialFreeCharacterCSV", VuzaTutorialCharacterSpecTable.CreateSingleton),
        new("RankingRewardCSV", VuzaLeagueRankRewardSpecTable.CreateSingleton),
        new("RankingCSV", VuzaLeagueRankSpecTable.CreateSingleton),
    ];
}
