using GameLog = Climbrace.Rules.Foundation.Logger;

namespace Climbrace.Backend.Startup;

/// <summary>
/// Loads the server's sheets at start, so that no request waits for one and their errors reach the log.
/// </summary>
internal sealed class SheetLoader(ILogger log) : Rules.Foundation.ILogger
{
    public void LoadAll()
    {
        GameLog.SetInstance(this);
        _ = new object[]
        {
            GameConfig.get, CountrySpecTable.get, VuzaMapSpecTable.get, VuzaCharacterSpecTable.get,
            VuzaAccSpecTable.get, VuzaAccGachaSpecTable.get, VuzaBoxRewardSpecTable.get, VuzaBoxRewardPatternSpecTable.get,
            VuzaItemSpecTable.get, VuzaFreeChargeSpecTable.get, VuzaShopItemSpecTable.get, VuzaRandomBoxSpecTable.get,
            VuzaQuestSpecTable.get, VuzaLeagueRankSpecTable.get, VuzaLeagueRankRewardSpecTable.get,
            VuzaTutorialCharacterSpecTable.get, VuzaMapSpecCharLimitTable.get,
        };
        GameLog.SetInstance(null);
    }

    public void Log(string message) => log.LogDebug("{Message}", message);

    public void LogWarning(string message) => log.LogWarning("{Message}", message);

    public void LogError(string message) => log.LogError("{Message}", message);
}
