using Climbrace.Host;

namespace Climbrace.Game.Services;

/// <summary>What this device knows of the account that plays on it.</summary>
public sealed class PPFAccount
{
    private const string cAccountGuidKey = "AccountGuid", cGameModeKey = "GameMode";
    private const string cNoAccount = "null_0";

    public void SetAccountGuid(string pAccountGuid) => Preferences.SetText(cAccountGuidKey, pAccountGuid);
    public string GetAccountGuid() => Preferences.GetText(cAccountGuidKey, cNoAccount);

    public void SetGameMode(string pGameMode) => Preferences.SetText(cGameModeKey, pGameMode);
}
