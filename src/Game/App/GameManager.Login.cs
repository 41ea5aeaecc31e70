using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Services;
using Climbrace.Rules.Protocol;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;
using static Climbrace.Game.ServerClient.ReplyColumns;

namespace Climbrace.Game.App;

// Turns an SDK member login into an authenticated session on the game server.
public sealed partial class GameManager
{
    private const float cQuitDelay = .1f;

    /// <summary>Whether the login and its follow-up requests have succeeded.</summary>
    public bool aIsAuthenticated { get; private set; }

    public GamePlatformProtocol.PLATFORM_TYPE aPlatformType => GamePlatform.ConvertPlatformType(aAccountPlatform);

    public IGamePlatformProtocol? GetPlatformProtocol(GamePlatformProtocol.PLATFORM_TYPE pType) =>
        vGamePlatform.GetPlatformProtocol(pType);

    public IGamePlatformProtocol? GetMyPlatformProtocol() => GetPlatformProtocol(aPlatformType);

    /// <param name="pIsRelogin">Renews a running session, on a new day for example, and ends by loading the lobby.</param>
    public void Login(GameDuduPlus.DuduLoginInfo pInfo, bool pIsRelogin)
    {
        var platform = pInfo.aGamePlatformProtocol;
        Logger.Log($"Login - platform - {platform} - nickname - {platform.aNickname} - {this}");
        aIsAuthenticated = false;
        if (pIsRelogin)
        {
            _Login(pInfo, pIsRelogin: true);
            return;
        }

        aNetworkProtocol.Request_Check_PrevLogin(pInfo.aMemberId, (error, _) =>
        {
            if (error == cERROR_SUCCESS)
                _Login(pInfo, pIsRelogin: false);
            else if (error == ERRCODE.SESSION_DUPLICATED)
                _AskToEndOtherSession(pInfo);
            else
                ShowLoginFailed();
        });
    }

    /// <summary>Tells the player that the login failed, and quits.</summary>
    public void ShowLoginFailed()
    {
        vHttpNetwork._DisableLoadingCircle();
        CommonPopup.Alert("PopUp_Login_Fail", () => QuitApp(0));
    }

    /// <summary>Forgets the account on this device and restarts the client, which then offers the login choice.</summary>
    public void LogOut()
    {
        Logger.Log($"로그아웃합니다. - {aPlatformType}");
        if (aPlatformType == GamePlatformProtocol.PLATFORM_TYPE.FACEBOOK)
        {
            Logger.Log($"페이스북 로그아웃. - {aPlatformType}");
            vDuduPlus.LogoutByProviderSNS();
        }
        aIsNewAccount = true;
        mPPFAccount.DeleteAccountGuid();
        SetKoreaPrivacy(false);
        SavePlay();
        RestartLoading();
    }

    /// <summary>Whether a nickname has a forbidden character: an ASCII digit, a blank, or no word character.</summary>
    public static bool RegexMatchName(string pName) => _ForbiddenNameCharacter().IsMatch(pName);

    public static void DestroyGameSocketNetwork()
    {
        if (Scenes.FindOfType<GameSocketNetwork>() is { } socket)
            Scenes.Destroy(socket.Object);
    }

    /// <summary>Applies a "login" reply to the account record and the models.</summary>
    /// <exception cref="JsonException">The reply is malformed.</exception>
    public void _SetPlayerData(JsonObject pUserInfo)
    {
        // Read first: an incomplete reply must not replace the stored account.
        var characters = pUserInfo.GetObject("character");
        var tutorials = pUserInfo.GetObject("tutorials");
        var quests = pUserInfo.GetObject("quests");
        var accessories = pUserInfo.GetObject("accs");
        var channels = pUserInfo.GetObject("channel");

        _StoreAccount(
            pUserInfo.GetText(UserInfo.cID),
            (PPFAccount.ACCOUNT_TYPE)pUserInfo.GetInt(UserInfo.cACCOUNT_TYPE),
            pUserInfo.GetText(UserInfo.cCOUNTRY),
            pUserInfo.GetText(UserInfo.cPLATFORM),
            pKeepsPrefs: pUserInfo.GetObjectOrNull("conflict_info") is { Count: > 0 });
        vUserData.LoadPlayerVuzaMap();
        vUserData.SetServerUserData(pUserInfo);
        vUserData.LoadUserFBData();
        if (pUserInfo.GetObjectOrNull("shop") is { } shop)
            vGameShopData.RecvShopItemInfo(shop);
        if (pUserInfo.GetObjectOrNull("dailyReward") is { } attendance)
            vUserData.OnRecvDailyRewardData(attendance);
        vUserData.SetRewardData(pUserInfo);
        vUserData.SetServerCharData(characters);
        vUserData.OnRecvTutorialList(tutorials);
        vUserData.OnRecvQuestListData(quests);
        vUserData.OnRecvAccListData(accessories);
        vUserData.OnRecvChannelData(channels);
        if (pUserInfo.GetObjectOrNull("competition") is { } competition)
            vUserData.OnRecvCompetitionData(competition);
    }

    private void _AskToEndOtherSession(GameDuduPlus.DuduLoginInfo pInfo) =>
        CommonPopup.MessageBox("다른기기에서 접속중입니다. 이전 접속을 끊고 접속하시겠습니까?", "Popup_Login_Confirm_Text",
            UIPopupState.CANCEL, UIPopupImageList.WARNING,
            pOKCallback: _ => _Login(pInfo, pIsRelogin: false), pCancelCallback: _ => QuitApp(cQuitDelay));

    private void _Login(GameDuduPlus.DuduLoginInfo pInfo, bool pIsRelogin)
    {
        if (!aNetworkProtocol.aIsConnected)
        {
            _ReconnectAndLogin(pInfo, pIsRelogin);
            return;
        }

        aGameLatency.SetStart(GameLatency.ELATENCY_TYPE.LOGIN_GAME_SERVER);
        var platform = pInfo.aGamePlatformProtocol;
        aNetworkProtocol.Request_Login(
            pInfo.aMemberId,
            (int)PPFAccount.ACCOUNT_TYPE.ONLINE,
            $"{platform}",
            platform.aLoginId ?? "",
            platform.aNickname,
            pProfileImageURL: "",
            pInfo.aRegNation,
            pInfo.aConflictMemberId,
            (error, reply) => _OnLoginReply(error, reply, pIsRelogin));
    }

    /// <summary>After a failed request, such as one behind the sign-in dialog, a login would be dropped.</summary>
    private void _ReconnectAndLogin(GameDuduPlus.DuduLoginInfo pInfo, bool pIsRelogin) =>
        aNetworkProtocol.Request_Check_Alive((error, _) =>
        {
            if (error == cERROR_SUCCESS)
                _Login(pInfo, pIsRelogin);
            else
                _EndLogin(pIsOk: false, pIsRelogin);
        });

    private void _OnLoginReply(ERRCODE pError, JsonObject pReply, bool pIsRelogin)
    {
        Logger.Log($"{Object.Name} : ReLogin : Login Response Delegate");
        aGameLatency.SetEnd(GameLatency.ELATENCY_TYPE.LOGIN_GAME_SERVER);
        if (pError != cERROR_SUCCESS)
        {
            _EndLogin(pIsOk: false, pIsRelogin);
            return;
        }

        vGameAlarm.FlushAllAlarm();
        if (pIsRelogin)
            DestroyGameSocketNetwork();
        else
            vFyber.Connect();
        _CompareAccount(pReply, pIsRelogin);
    }

    private void _CompareAccount(JsonObject pUserInfo, bool pIsRelogin)
    {
        string previousAccount = aAccountGuid;
        if (!TryApply(_SetPlayerData, pUserInfo))
        {
            _EndLogin(pIsOk: false, pIsRelogin);
            return;
        }

        // A guest whose account is linked already doesn't take it along to another social user.
        bool isUnexpected = pIsRelogin && aAccountGuid != previousAccount && vUserData.aGameUserConflictInfo is null;
        Run(RequestServerDatas(new([_Request_FriendList]), isOk =>
        {
            if (isOk && isUnexpected)
                CommonPopup.Alert("Ui_Account_Other", () => _EndLogin(pIsOk: true, pIsRelogin), UIPopupImageList.NONE);
            else
                _EndLogin(isOk, pIsRelogin);
        }));
    }

    private void _Relogin() => Login(vDuduPlus.aDuduLoginInfo!, pIsRelogin: true);

    private static bool _IsNewDay(JsonObject pUserInfo)
    {
        bool isNewDay = pUserInfo.GetBool("past_day");
        Logger.Log($"Request_UserInfo  - pastday - {isNewDay}");
        return isNewDay;
    }

    private void _EndLogin(bool pIsOk, bool pIsRelogin)
    {
        if (!pIsOk)
        {
            if (pIsRelogin)
                RestartLoading();
            else
                ShowLoginFailed();
            return;
        }

        aIsAuthenticated = true;
        vUserData.UpdateQuestReset();
        vUserData.LoadAccEquipped();
        if (pIsRelogin)
            Scenes.Load(vBattleLobbySceneName);
    }

    /// <param name="pKeepsPrefs">Whether the player may still choose the previous account.</param>
    private void _StoreAccount(
        string pId, PPFAccount.ACCOUNT_TYPE pType, string pCountry, string pPlatform, bool pKeepsPrefs)
    {
        if (pId != aAccountGuid && !pKeepsPrefs)
            vUserData.ResetPlayerPrefs();
        mPPFAccount.SetAccountGuid(pId);
        mPPFAccount.SetAccountType(pType);
        mPPFAccount.SetCountry(pCountry);
        mPPFAccount.SetPlatform(pPlatform);
        SavePlay(); // after a crash, the next start must log in to the same account
    }

    // Most Hindi names contain spacing marks (Mc), which \w leaves out.
    [GeneratedRegex($@"[0-9{RequestLimits.cBlankCharacters}]|[^\w\p{{Mc}}]")]
    private static partial Regex _ForbiddenNameCharacter();
}
