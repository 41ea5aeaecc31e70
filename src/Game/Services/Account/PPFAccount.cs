/*
 * Gives keys, types and defaults to a set of device preferences: the account's guid and type, the
 * save and balance versions, country, platform, game mode and two display options. The guid is the
 * centre: it decides whether an account counts as logged in and forms the prefix of the
 * per-account keys. The keys used here carry no such prefix, so their values are shared by all
 * accounts on the device and stay when the guid is deleted.
 */
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Services;

/// <summary>The local account record. It has no state of its own: every call reads or writes one preference.</summary>
public sealed class PPFAccount
{
    public enum ACCOUNT_TYPE { LOCAL, GUEST, ONLINE }

    private const string cSaveVersionPrefKey = "SaveVersion";
    private const string cBalanceVersionPrefKey = "BalanceVersion";
    private const string cBalanceNoPrefKey = "BalanceNo";
    private const string cAccountGuidPrefKey = "AccountGuid";
    private const string cAccountType = "AccountType";
    private const string cCountry = "Country";
    private const string cPlatform = "Platform";
    private const string cEffectOptionPrefKey = "EffectOption";
    private const string cLightOptionPrefKey = "LightOption";
    private const string cGameModePrefKey = "GameMode";
    /// <summary>
    /// Stands for a missing guid and is only a read default: deleting the guid removes the key
    /// instead of storing this text. Without an account the key prefix is therefore "null_0_".
    /// </summary>
    private const string cNullAccountGuid = "null_0";
    private const GameMode cDefaultGameMode = GameMode.TimeAttack;

    public void SetSaveVersion(int pSaveVersion) => Preferences.SetInt(cSaveVersionPrefKey, pSaveVersion);
    public int GetSaveVersion() => Preferences.GetInt(cSaveVersionPrefKey);
    /// <summary>
    /// Tells a version that was never written apart from a stored one, which the number alone may
    /// not show.
    /// </summary>
    public bool HasSaveVersionKey() => Preferences.Has(cSaveVersionPrefKey);

    public void SetBalanceVersion(string pBalanceVersion) => Preferences.SetText(cBalanceVersionPrefKey, pBalanceVersion);
    public string GetBalanceVersion() => Preferences.GetText(cBalanceVersionPrefKey);
    public bool HasBalanceVersionKey() => Preferences.Has(cBalanceVersionPrefKey);

    public void SetBalanceNumber(int pBalanceNo) => Preferences.SetInt(cBalanceNoPrefKey, pBalanceNo);
    /// <summary>
    /// The default is read from the configuration at each call and is not stored, so a changed
    /// configuration takes effect until a number has been set.
    /// </summary>
    public int GetBalanceNumber() => Preferences.GetInt(cBalanceNoPrefKey, GameConfig.get.aDefaultBalanceNo);

    public void SetAccountGuid(string pAccountGuid) => Preferences.SetText(cAccountGuidPrefKey, pAccountGuid);
    public string GetAccountGuid() => Preferences.GetText(cAccountGuidPrefKey, cNullAccountGuid);
    public void DeleteAccountGuid() => Preferences.Delete(cAccountGuidPrefKey);

    /// <summary>Whether no account has logged in on this device yet, or the last one has logged out.</summary>
    public bool IsFirstPrefAccount() => GetAccountGuid() == cNullAccountGuid;

    /// <summary>The prefix of all per-account preference keys.</summary>
    public string GetAccountPrefPrefix() => GetAccountPrefPrefix(GetAccountGuid());

    /// <summary>
    /// Static, so that a caller can build the prefix of an account other than the current one.
    /// Changing the format would cut accounts off from the values stored under the old keys.
    /// </summary>
    public static string GetAccountPrefPrefix(string pAccountGuid) => $"{pAccountGuid}_";

    /// <summary>
    /// Stored by name, not by number: reordering the enum is harmless, but renaming a member
    /// changes how stored values are read.
    /// </summary>
    public void SetAccountType(ACCOUNT_TYPE pAccountType) => Preferences.SetText(cAccountType, $"{pAccountType}");

    /// <summary>
    /// A missing key reads as LOCAL, while stored text that is neither LOCAL nor GUEST reads as
    /// ONLINE.
    /// </summary>
    public ACCOUNT_TYPE GetAccountType() => Preferences.GetText(cAccountType, nameof(ACCOUNT_TYPE.LOCAL)) switch
    {
        nameof(ACCOUNT_TYPE.LOCAL) => ACCOUNT_TYPE.LOCAL,
        nameof(ACCOUNT_TYPE.GUEST) => ACCOUNT_TYPE.GUEST,
        _ => ACCOUNT_TYPE.ONLINE,
    };

    public void SetCountry(string pCountry) => Preferences.SetText(cCountry, pCountry);
    public string GetCountry() => Preferences.GetText(cCountry, "AX");

    public void SetPlatform(string pPlatform) => Preferences.SetText(cPlatform, pPlatform);
    public string GetPlatform() => Preferences.GetText(cPlatform, "guest");

    public void SetGameMode(string pGameMode) => Preferences.SetText(cGameModePrefKey, pGameMode);
    public string GetGameMode() => Preferences.GetText(cGameModePrefKey, $"{cDefaultGameMode}");

    /// <summary>Switches the effects on if the value is above 0.</summary>
    public void SetEffectOption(int pEffectOption) => Preferences.SetInt(cEffectOptionPrefKey, pEffectOption);
    public int GetEffectOption() => Preferences.GetInt(cEffectOptionPrefKey, 1);

    /// <summary>Switches the light on if the value is above 0.</summary>
    public void SetLightOption(int pLightOption) => Preferences.SetInt(cLightOptionPrefKey, pLightOption);
    public int GetLightOption() => Preferences.GetInt(cLightOptionPrefKey, 1);
}
