namespace Climbrace.Game.Services;

/// <summary>What this device knows of the account that plays on it.</summary>
public sealed class PPFAccount
{
    private const string cAccountGuidKey = "AccountGuid", cGameModeKey = "GameMode", cEffectOptionKey = "EffectOption";
    private const string cNoAccount = "null_0";

    public void SetAccountGuid(string pAccountGuid) => Preferences.SetText(cAccountGuidKey, pAccountGuid);
    public string GetAccountGuid() => Preferences.GetText(cAccountGuidKey, cNoAccount);

    public void SetGameMode(string pGameMode) => Preferences.SetText(cGameModeKey, pGameMode);

    /// <summary>Above 0 means on.</summary>
    public void SetEffectOption(int pEffectOption) => Preferences.SetInt(cEffectOptionKey, pEffectOption);
    public int GetEffectOption() => Preferences.GetInt(cEffectOptionKey, 1);
}
