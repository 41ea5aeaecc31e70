namespace Climbrace.Game.App;

// Loads the data sheets.
public sealed partial class GamePatchManager
{
    public sealed record DataTableJob(string vTableName, Action vOnLoadCSVDelegate);

    /// <summary>
    /// In loading order. A table that an earlier job needs is created on first use, and again by its own job. The
    /// further text sheets are added to the localisation table.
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
        _AddTexts(LocalizingTable.cCSVQuestTablePath),
        _AddTexts(LocalizingTable.cCSVAccessoryTablePath),
        _AddTexts(LocalizingTable.cCSVShopTablePath),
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

    /// <summary>The text of a sheet; null if there is no such sheet.</summary>
    public static string? LoadCSVText(string pTableName) => CSVObject.LoadSheetText(pTableName);

    /// <summary>
    /// Loads one sheet per frame and reports (index, count) after each, then (count, count). A sheet that fails to
    /// load ends the game with an error box.
    /// </summary>
    public void StartLoadDataTable(Action<int, int> pProgressCallback) => Run(_StartLoadDataTable(pProgressCallback));

    /// <summary>Loads the two configuration sheets, which the root object reads before any job runs.</summary>
    public static bool LoadRootDataTables() => cDataTableJobs.Take(2).All(LoadDataTable);

    /// <summary>Logs whatever a damaged sheet makes its table throw, and returns false.</summary>
    public static bool LoadDataTable(DataTableJob pJob)
    {
        try
        {
            pJob.vOnLoadCSVDelegate();
            return true;
        }
        catch (Exception ex)
        {
            Logger.LogError($"can't load {pJob.vTableName}: {ex.GetBaseException().Message}");
            if (ex is not InvalidDataException)
                Logger.LogException(ex);
            return false;
        }
    }

    private static DataTableJob _AddTexts(string pSheet) => new(pSheet, () => LocalizingTable.get.LoadTable(pSheet));

    private static IEnumerator _StartLoadDataTable(Action<int, int> pProgressCallback)
    {
        var jobs = cDataTableJobs;
        for (int i = 0; i < jobs.Length; i++)
        {
            if (!LoadDataTable(jobs[i]))
            {
                NoticeErrorAppQuit();
                yield break;
            }
            pProgressCallback(i, jobs.Length);
            yield return null;
        }
        pProgressCallback(jobs.Length, jobs.Length);
    }
}
