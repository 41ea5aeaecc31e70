using GameLog = Climbrace.Rules.Foundation.Logger;

namespace Climbrace.Backend.Startup;

/// <summary>
/// Loads the server's sheets at start, so that no request waits for one and a damaged one stops the start.
/// </summary>
internal sealed class SheetLoader(ILogger log) : Rules.Foundation.ILogger
{
    private string? _firstError;

    /// <exception cref="InvalidDataException">A sheet is missing or damaged.</exception>
    public void LoadAll()
    {
        GameLog.SetInstance(this);
        try
        {
            _ = new object[]
            {
                GameConfig.get, CountrySpecTable.get, VuzaMapSpecTable.get, VuzaCharacterSpecTable.get,
                VuzaAccSpecTable.get, VuzaAccGachaSpecTable.get, VuzaBoxRewardSpecTable.get,
                VuzaBoxRewardPatternSpecTable.get, VuzaItemSpecTable.get, VuzaFreeChargeSpecTable.get,
                VuzaShopItemSpecTable.get, VuzaRandomBoxSpecTable.get, VuzaQuestSpecTable.get,
                VuzaLeagueRankSpecTable.get, VuzaLeagueRankRewardSpecTable.get, VuzaTutorialCharacterSpecTable.get,
                VuzaMapSpecCharLimitTable.get,
            };
        }
        catch (Exception ex) // whatever a damaged sheet makes its table throw
        {
            LogError(ex.GetBaseException().Message);
        }
        GameLog.SetInstance(null);

        if (_firstError is not null)
            throw new InvalidDataException($"the data sheets are damaged: {_firstError}");
    }

    public void Log(string message) => log.LogDebug("{Message}", message);

    public void LogWarning(string message) => log.LogWarning("{Message}", message);

    public void LogError(string message)
    {
        _firstError ??= message;
        log.LogError("{Message}", message);
    }
}
