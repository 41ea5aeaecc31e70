using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Services;
using static Climbrace.Game.ServerClient.ReplyColumns;

namespace Climbrace.Game.ServerClient;

/// <summary>
/// The model of the logged-in player, filled from the game server's replies. A malformed reply throws a
/// <see cref="System.Text.Json.JsonException"/>; what was applied before that point stays.
/// </summary>
public sealed partial class GameUserData : Component
{
    public delegate void OnUpdateBestHeightDelegate(int pBestHeight);

    /// <summary>The value of <see cref="aIsSleepUser"/> for a player who has not been away.</summary>
    public const int cNotSleepUser = -1;

    public GameManager vManager = null!;
    public int vDefaultPlayerCharacter = 1001;
    public string vDefaultPlayerVuzaMapName = "GreenValley";

    public string aDisplayName { get; set; } = "";

    /// <summary>Whole days since the account's first session on this device.</summary>
    public int aPlayDay { get; set; }

    /// <summary>The same span in whole hours.</summary>
    public int aPlayTime { get; set; }

    public int aWinCount { get; set; }
    public int aLoseCount { get; set; }
    public int aDrawCount { get; set; }
    public int aPlayCount => aWinCount + aLoseCount + aDrawCount;

    public int aGold { get; set; }

    /// <summary>Free diamonds.</summary>
    public int aCash { get; set; }

    /// <summary>Paid diamonds.</summary>
    public int aPayCash { get; set; }

    public int aTotalCash => _AddClamped(aCash, aPayCash);
    public int aCraftPoint { get; set; }

    /// <summary>In UTC; the default value when the insurance was never taken.</summary>
    public DateTime aLastInsuranceDate { get; set; }

    /// <summary>The index of the returning-player reward, or <see cref="cNotSleepUser"/>.</summary>
    public int aIsSleepUser { get; set; } = cNotSleepUser;

    /// <summary>Nonzero once a video has shortened the current wait for the free box.</summary>
    public byte aFreebieBoxWatchingAd { get; set; }

    public string aSessionId { get; set; } = "";

    /// <summary>1 or more while the account is being deleted.</summary>
    public int aUnRegist { get; set; }

    public OnUpdateBestHeightDelegate? aOnUpdateBestHeightDelegate { get; set; }

    private static GameUserData aMain => GameManager.main.vUserData;

    // The preferences read here are still those of the previous session's account.
    protected override void OnCreate()
    {
        this.CheckLinks([vManager]);
        aPlayerCharacter = aPrevPlayerCharacter = _NewUnownedCharacter(GetPlayerCharacter());
        aFriendMatchVuzaMapSpec = VuzaMapSpecTable.get.FindSpec(GameConfig.get.aFriendMatchVuzaMapSepcNo)!;
        LoadPlayerVuzaMap();
    }

    /// <summary>Applies the user info of a "login" or "userinfo" reply.</summary>
    public void SetServerUserData(JsonObject pUserInfo)
    {
        aDisplayName = pUserInfo.GetNode(UserInfo.cNICNAME)?.ToString() ?? "";
        aGold = pUserInfo.GetInt(UserInfo.cGOLD);
        aCash = pUserInfo.GetInt(UserInfo.cDIAMOND);
        aPayCash = pUserInfo.GetInt(UserInfo.cPAY_DIAMOND);
        aCraftPoint = pUserInfo.GetInt(UserInfo.cCRAFT_POINT);
        if (pUserInfo.ContainsKey(UserInfo.cTUTORIAL_WIN_COUNT))
            aTutorialWinCount = pUserInfo.GetNumber<byte>(UserInfo.cTUTORIAL_WIN_COUNT);
        aWinCount = pUserInfo.GetInt(UserInfo.cWIN, aWinCount);
        aLoseCount = pUserInfo.GetInt(UserInfo.cLOSE, aLoseCount);
        aDrawCount = pUserInfo.GetInt(UserInfo.cDRAW, aDrawCount);
        aIsSleepUser = pUserInfo.GetInt(UserInfo.cSLEEP_USER_FLAG, cNotSleepUser);
        if (pUserInfo.ContainsKey(UserInfo.cGSN))
            _ChooseTutorialVariant(pUserInfo.GetLong(UserInfo.cGSN));
        aLastInsuranceDate = pUserInfo.ContainsKey(UserInfo.cINSURANCE) ? pUserInfo.GetDate(UserInfo.cINSURANCE) : default;
        aFreebieBoxWatchingAd = pUserInfo.GetNumber<byte>(UserInfo.cFREEBIEBOX_WATCH_AD_FLAG);
        aUnRegist = pUserInfo.GetInt(UserInfo.cUNREGIST, aUnRegist);
        if (pUserInfo.GetArrayOrNull("updated_quests") is { } quests)
            SetTempLoginQuest(quests);
        if (pUserInfo.ContainsKey("sessionid"))
            aSessionId = pUserInfo.GetText("sessionid");
        _UpdatePlayTime();
        aGameUserConflictInfo = pUserInfo.GetObjectOrNull("conflict_info") is { Count: > 0 } other ? new(other) : null;
    }

    /// <summary>Applies the free rewards, gifts and box lines of a "login" or "userinfo" reply.</summary>
    public void SetRewardData(JsonObject pUserInfo)
    {
        if (pUserInfo.GetObjectOrNull("freechargeRewards") is { } freeRewards)
            OnRecvFreeRewardData(freeRewards);
        if (pUserInfo.GetObjectOrNull("gifts") is { } gifts)
            OnRecvGiftData(gifts);
        if (pUserInfo.GetObjectOrNull("boxRewards") is { } boxes)
            OnRecvBoxRewardList(boxes);
    }

    public void SetDisplayName(string pDisplayName) => aDisplayName = pDisplayName;

    public void ChangeGold(int pChange)
    {
        if (pChange != 0)
            aGold = _AddClamped(aGold, pChange);
    }

    /// <param name="pReason">Documents the call; the server keeps the ledger.</param>
    public void ChangeGold(GameNetworkProtocol.GoldChangeType pReason, int pChange) => ChangeGold(pChange);

    public void ChangeCash(int pChange) => aCash = _AddClamped(aCash, pChange);

    public void ChangePayCash(int pChange) => aPayCash = _AddClamped(aPayCash, pChange);

    public void AddWinCount() => aWinCount++;

    public void AddLoseCount() => aLoseCount++;

    public void AddDrawCount() => aDrawCount++;

    /// <summary>Reports each milestone of played matches to the attribution tracker, once per device.</summary>
    public void SetPlayCount()
    {
        if (AppsFlyerTrackerCallbacks.main is not { } tracker)
            return;
        if (aPlayCount >= 3 && !tracker.aIsPlayed3Stages)
            tracker.SetEvent_Played3Stages();
        if (aPlayCount >= 5 && !tracker.aIsPlayed5Stages)
            tracker.SetEvent_Played5Stages();
        if (aPlayCount >= 10 && !tracker.aIsPlayed10Stages)
            tracker.SetEvent_Played10Stages();
    }

    /// <summary>Whether the loss insurance can be offered again.</summary>
    public bool CheckInsurance() =>
        aServerUTCTime - aLastInsuranceDate >= TimeSpan.FromHours(GameConfig.get.aInsuranceInterval);

    public void SetLastInsurance(DateTime pDate) => aLastInsuranceDate = pDate;

    private static int _AddClamped(int pAmount, int pChange) => (int)Math.Clamp((long)pAmount + pChange, 0, int.MaxValue);

    private static void _ChooseTutorialVariant(long pAccountNumber)
    {
        if (GameConfig.get.aForceSelectTutorialType == 0)
            GameConfig.get.SetTutorialABTest(long.IsEvenInteger(pAccountNumber) ? 0 : 2);
    }

    private void _UpdatePlayTime()
    {
        string key = _GetAccountKey(cGameStartTimePrefKey);
        var now = HostTime.LocalNow;
        if (DatePreferences.Get(key) is not { } start || start > now)
            DatePreferences.Set(key, start = now);
        aPlayDay = (now - start).Days;
        aPlayTime = (int)(now - start).TotalHours;
    }
}
