/*
 * Connects the game to the platform SDK through the shared bridge: member login, logout, customer
 * centre and event tracking. A login runs from LoginByProviderSNS to OnLoginSuccess, which parses
 * the member record, stores it in aDuduLoginInfo and passes it on to the game server login; a
 * failure, a timeout or an unreadable record ends in OnLoginFailure. _AwaitLogin makes sure that
 * only the first of these outcomes counts. OnCreate must have run first, since it fetches the
 * bridge.
 */
using System.Text.Json;
using Climbrace.Game.App;
using Climbrace.Game.Sdk;

namespace Climbrace.Game.Services;

/// <summary>The game's wrapper of the platform SDK, whose members are the game's accounts.</summary>
public sealed partial class GameDuduPlus : Component
{
    private const double cLoginTimeoutSeconds = 15;

    public GameManager vManager = null!;

    /// <summary>Runs when the member login fails. Without one the game quits.</summary>
    public Action? aLoginFailuerAction { get; set; }

    public int aAppId { get; private set; }

    /// <summary>The result of the last successful SDK login; null before the first.</summary>
    public DuduLoginInfo? aDuduLoginInfo { get; set; }

    /// <summary>
    /// The identity of the login in progress. OnLoginSuccess puts it into the member record, as the
    /// SDK's answer carries only text.
    /// </summary>
    private IGamePlatformProtocol mGamePlatformProtocol = null!;
    private LXPlugController mBridge = null!;

    protected override void OnCreate()
    {
        this.CheckLinks([vManager]);
        mBridge = LXPlugController.Instance;
        mBridge.OnViewClose += OnViewClose;
        aAppId = DuduPlusSettings.DuduAppId;
    }

    /// <summary>
    /// The bridge is a shared instance, so a handler left on it would keep this component
    /// referenced and still be called after its end.
    /// </summary>
    protected override void OnDestroy() => mBridge.OnViewClose -= OnViewClose;

    public void Init()
    {
        LXUtils.Log("LX::Init");
        mBridge.Initialize(PropertyBuilder.FromSettings().ShareUdid(false).ToJSON());
    }

    /// <summary>Logs in as the member behind the platform's identity, and then at the game server.</summary>
    public void LoginByProviderSNS(IGamePlatformProtocol pPlatform)
    {
        LXUtils.Log("LX::LoginByProviderSNS");
        // Must be set before the SDK is called, because the answer's handler reads it.
        mGamePlatformProtocol = pPlatform;
        LXUtils.Log($"LX::loginByProviderSNS - provider - {pPlatform.aProvider}");
        vManager.aGameLatency.SetStart(GameLatency.ELATENCY_TYPE.LOGIN_MEMBER);
        // _AwaitLogin is evaluated as an argument, so its time limit is already running when the
        // SDK receives the request.
        mBridge.LoginByProviderSNS(
            pPlatform.aProvider, pPlatform.aLoginId, pPlatform.aAccessToken, pPlatform.aAccessTokenSecret, _AwaitLogin());
    }

    public void LogoutByProviderSNS()
    {
        LXUtils.Log("LX::LogOutByProviderSNS");
        _CallSdk("LX::small logoutByProviderSNS", mBridge.LogoutByProviderSNS);
    }

    public void LogoutWithGooglePlay()
    {
        LXUtils.Log("LX::LogoutWithGooglePlay");
        _CallSdk("LX::small logoutWithGooglePlay", () => mBridge.LogoutWithGooglePlay(new(OnLogoutSuccess, OnLogoutFailure)));
    }

    public void OpenCustomerCenter() => mBridge.OpenCustomerCenter();

    public void LogTrackingEvent(string pCategory, string pAction)
    {
        Logger.Log($"LogTrackingEvent() pCategory={pCategory} pAction={pAction}");
        mBridge.LogTrackingEvent(pCategory, pAction);
    }

    public void OnLoginSuccess(string pMessage)
    {
        vManager.aGameLatency.SetEnd(GameLatency.ELATENCY_TYPE.LOGIN_MEMBER);
        LXUtils.Log($"Login succ: {LXUtils.ArrangeJSON(pMessage)}");
        var info = new DuduLoginInfo();
        try
        {
            // The member record is nested as value.member. A reply without a JSON object at the
            // top is turned into the same exception as a malformed record, so one handler covers
            // both.
            var answer = Json.ParseObject(pMessage) ?? throw new JsonException("the answer is not a JSON object");
            info.Init(mGamePlatformProtocol, answer.GetObject("value").GetObject("member"));
        }
        catch (JsonException ex)
        {
            Logger.LogError($"can't read the member record: {ex.Message}");
            // An unreadable record counts as a failed login: the player must not go on without a
            // member id.
            OnLoginFailure(pMessage);
            return;
        }

        // Replaced only by a fully read record, so a failed login leaves the previous one in
        // place. It is set before the game server login starts, and later logins reuse it.
        aDuduLoginInfo = info;
        // A login that completes while the battle lobby is the active scene counts as a relogin.
        vManager.Login(info, pIsRelogin: Scenes.ActiveName == vManager.vBattleLobbySceneName);
    }

    public void OnLoginFailure(string pMessage)
    {
        LXUtils.Log($"Login fail: {LXUtils.ArrangeJSON(pMessage)}");
        if (aLoginFailuerAction is null)
            vManager.QuitApp(0);
        else
            aLoginFailuerAction();
    }

    /// <summary>
    /// The game restarts from loading, where a new login can begin.
    /// </summary>
    public void OnLogoutSuccess(string pMessage) => vManager.RestartLoading();

    public void OnLogoutFailure(string pMessage) => LXUtils.Log(LXUtils.ArrangeJSON(pMessage));

    public void OnViewClose(string pMessage) => LXUtils.Log($"OnViewClose{LXUtils.ArrangeJSON(pMessage)}");

    public void OnProfileChange(string pMessage) => LXUtils.Log($"OnProfileChange{LXUtils.ArrangeJSON(pMessage)}");

    /// <summary>Ends one login exactly once: by its answer, or as a failure if the SDK stays silent.</summary>
    private LXEventHandler _AwaitLogin()
    {
        // Shared by the timer and both handlers of this one call; each login gets its own flag.
        bool isOver = false;
        // The timer is not cancelled by an answer. It still fires after 15 seconds, finds the
        // login over and does nothing.
        RunLater(() => End(OnLoginFailure, Constants.RESPONSE_TIMEOUT), cLoginTimeoutSeconds);
        return new(message => End(OnLoginSuccess, message), message => End(OnLoginFailure, message));

        void End(Action<string> listener, string message)
        {
            // An answer after 16 seconds is dropped, because the timeout has already reported the
            // failure. The second test keeps late events from reaching a destroyed manager.
            if (isOver || vManager.IsDestroyed)
                return;
            // Set before the listener runs, so that an event raised from within it cannot end the
            // same login twice.
            isOver = true;
            listener(message);
        }
    }

    /// <summary>The SDK is foreign code: whatever it throws is logged, and the game goes on.</summary>
    private static void _CallSdk(string pLogLine, Action pCall)
    {
        try
        {
            LXUtils.Log(pLogLine);
            pCall();
        }
        catch (Exception ex)
        {
            Logger.LogError(ex);
        }
    }
}
