using Climbrace.Game.Services;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.App;

// The local account record and the player's options.
public sealed partial class GameManager
{
    public const string cKoreaFirstPlay = "KOREA_FIRST_PLAY";

    /// <summary>Whether no account id was stored when the client started, or the player has logged out.</summary>
    public bool aIsNewAccount { get; private set; }

    /// <summary>The id by which all servers know the player.</summary>
    public string aAccountGuid => mPPFAccount.GetAccountGuid();

    public string aAccountPrefPrefix => mPPFAccount.GetAccountPrefPrefix();
    public string aAccountCountry => mPPFAccount.GetCountry();
    public string aAccountPlatform => mPPFAccount.GetPlatform();
    public PPFAccount.ACCOUNT_TYPE aAccountType => mPPFAccount.GetAccountType();

    public GameMode aGameMode { get; private set; }
    public bool aIsEffectOn { get; private set; }
    public bool aIsLightOn { get; private set; }

    private readonly PPFAccount mPPFAccount = new();

    /// <summary>Reads the local state. Preferences of another version or of another account are cleared first.</summary>
    /// <param name="pAccountGuid">The account that is expected; null accepts the stored one.</param>
    public void LoadPlay(string? pAccountGuid)
    {
        bool isAnyAccount = string.IsNullOrEmpty(pAccountGuid);
        bool isOldSave = mPPFAccount.HasSaveVersionKey() && mPPFAccount.GetSaveVersion() != cGameVersionValue;
        bool isOldBalance =
            mPPFAccount.HasBalanceVersionKey() && mPPFAccount.GetBalanceVersion() != GameConfig.get.aBalanceVersion;
        bool isOldUser = !isAnyAccount && pAccountGuid != aAccountGuid;
        aIsNewAccount = !isAnyAccount || mPPFAccount.IsFirstPrefAccount();
        if (isOldSave || isOldBalance || isOldUser)
        {
            Logger.LogWarning($"clearing the preferences - old save version: {isOldSave}, "
                + $"old balance version: {isOldBalance}, old user: {isOldUser}");
            Preferences.DeleteAll();
        }

        aIsEffectOn = mPPFAccount.GetEffectOption() > 0;
        aIsLightOn = mPPFAccount.GetLightOption() > 0;
        aGameMode = vUserData.IsClearTutorial() ? GameMode.TimeAttack : GameMode.Tutorial;
        aIsAuthenticated = false;
        aIsCompletedStage = false;
        SetFriendMatch(pIsFriendMatch: false, pTargetDuduId: "");
        aFriendMatchMatchingState = default;
        mLastPauseTime = HostTime.LocalNow;
    }

    /// <summary>Stamps the account record with the current versions, which <see cref="LoadPlay"/> checks.</summary>
    public void InitAccount()
    {
        mPPFAccount.SetSaveVersion(cGameVersionValue);
        mPPFAccount.SetBalanceVersion(GameConfig.get.aBalanceVersion);
        mPPFAccount.SetAccountType(PPFAccount.ACCOUNT_TYPE.LOCAL);
        SavePlay();
    }

    public void SavePlay() => Preferences.Flush();

    public void ResetPlay() => Logger.Log("ResetPlay()");

    public void SetAccountGuid(string pAccountGuid) => mPPFAccount.SetAccountGuid(pAccountGuid);

    public void SetLocalizingLanguage(LocalizingLanguage pLanguage) => LocalizingTable.get.SetLanguage(pLanguage);

    public void SetEffectOption(bool pIsOn)
    {
        aIsEffectOn = pIsOn;
        mPPFAccount.SetEffectOption(pIsOn ? 1 : 0);
    }

    public void SetLightOption(bool pIsOn)
    {
        aIsLightOn = pIsOn;
        mPPFAccount.SetLightOption(pIsOn ? 1 : 0);
    }

    public void SetGameMode(GameMode pGameMode)
    {
        aGameMode = pGameMode;
        mPPFAccount.SetGameMode($"{pGameMode}");
    }

    /// <summary>Whether the Korean terms have been accepted on this device.</summary>
    public bool GetKoreaPrivacy() => Preferences.GetInt(cKoreaFirstPlay) != 0;

    public void SetKoreaPrivacy(bool pIsAgreed) => Preferences.SetInt(cKoreaFirstPlay, pIsAgreed ? 1 : 0);
}
