using System.Text.Json.Nodes;
using Climbrace.Game.Services;

namespace Climbrace.Game.ServerClient;

// Per-account preferences, and the one-time offers that they keep track of.
public sealed partial class GameUserData
{
    private const string cGameStartTimePrefKey = "GameStartTime";
    private const string cEvaluationStarPrefKey = "EvaluationStar";
    private const string cCharUpgradeOfferPrefKey = "CharUpgradeOffer";
    private const string cAccOfferPrefKey = "AccOffer";
    private const string cLoseOfferPrefKey = "LoseOffer";
    private const string cCharacterSpecNamePrefKey = "CharacterSpecName";
    private const string cPlayerCharacterPrefKey = "PlayerCharacterNo";
    private const string cPlayerVuzaMapPrefKey = "PlayerVuzaMap";
    private const string cOldGiftGSNPrefKey = "OldGiftGSN";
    private const string cCharAccOpenPrefKey = "CharAccOpen";

    private const int cLossesBetweenOffers = 5;

    /// <summary>The choices that belong to an account and not to the device.</summary>
    private static readonly string[] cAccountPrefKeys =
    [
        cEvaluationStarPrefKey, cCharacterSpecNamePrefKey, cPlayerCharacterPrefKey, cPlayerVuzaMapPrefKey,
        cGameStartTimePrefKey, cCharUpgradeOfferPrefKey, cAccOfferPrefKey, cLoseOfferPrefKey,
    ];

    public int GetPrefInt(string pKey, int pDefault) => Preferences.GetInt(_GetAccountKey(pKey), pDefault);

    public string GetPrefString(string pKey, string pDefault) => Preferences.GetText(_GetAccountKey(pKey), pDefault);

    /// <summary>Null unless the stored text is a JSON object.</summary>
    public JsonObject? GetPrefObject(string pPrefKey, string? pDefault) =>
        GetPrefString(pPrefKey, pDefault ?? "") is { Length: > 0 } text ? Json.ParseObject(text) : null;

    public void SetPrefInt(string pKey, int pValue) => Preferences.SetInt(_GetAccountKey(pKey), pValue);

    public void SetPrefString(string pKey, string pValue) => Preferences.SetText(_GetAccountKey(pKey), pValue);

    public void SetPrefObject(string pPrefKey, JsonObject pDict) => SetPrefString(pPrefKey, pDict.ToJsonString());

    public void DeletePrefObject(string pPrefKey) => SetPrefString(pPrefKey, "");

    public bool CheckPrefKey(string pKey) => Preferences.Has(_GetAccountKey(pKey));

    public void ResetPref(string pKey) => Preferences.Delete(_GetAccountKey(pKey));

    /// <summary>Forgets the choices of the stored account, before another one takes its place.</summary>
    public void ResetPlayerPrefs()
    {
        foreach (string key in cAccountPrefKeys)
            ResetPref(key);
    }

    /// <summary>Replaces this account's choices by those of another, whose data it has received.</summary>
    public void TakePlayerPrefs(string pAccountGuid)
    {
        foreach (string key in cAccountPrefKeys)
            Preferences.Move(PPFAccount.GetAccountPrefPrefix(pAccountGuid) + key, _GetAccountKey(key));
    }

    /// <summary>True once per account: the call records that the player was asked for a rating.</summary>
    public bool CheckNeedEvaluate()
    {
        if (GetEvalStatus() > 0)
            return false;
        SetEvalStatus();
        return true;
    }

    public int GetEvalStatus() => GetPrefInt(cEvaluationStarPrefKey, 0);

    public void SetEvalStatus() => SetPrefInt(cEvaluationStarPrefKey, 1);

    public bool CheckNeedCharUpgradeOffer() => _CheckNeedLoseOffer();

    public bool CheckNeedAccOffer() => _CheckNeedLoseOffer();

    /// <summary>The loss count at which the last offer was shown; 0 for never.</summary>
    public int GetLoseOfferStatus() => GetPrefInt(cLoseOfferPrefKey, 0);

    public void SetLoseOfferStatus() => SetPrefInt(cLoseOfferPrefKey, aLoseCount);

    public int GetCharOfferStatus() => GetPrefInt(cCharUpgradeOfferPrefKey, 0);

    public void SetCharOfferStatus() => SetPrefInt(cCharUpgradeOfferPrefKey, 1);

    public int GetAccOfferStatus() => GetPrefInt(cAccOfferPrefKey, 0);

    public void SetAccOfferStatus() => SetPrefInt(cAccOfferPrefKey, 1);

    // Both kinds of offer share one record, and a true answer counts as shown.
    private bool _CheckNeedLoseOffer()
    {
        int lastOffer = GetLoseOfferStatus();
        if (lastOffer > 0 && aLoseCount - lastOffer < cLossesBetweenOffers)
            return false;
        SetLoseOfferStatus();
        return true;
    }

    private string _GetAccountKey(string pKey) => vManager.aAccountPrefPrefix + pKey;
}
