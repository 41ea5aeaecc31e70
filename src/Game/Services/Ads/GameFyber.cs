/*
 * Ties the ad formats together: lifecycle, event dispatch, shared request rules and reward claims.
 * Init sets the starting states and Connect starts the network. While the component is enabled,
 * the network's events reach one dispatcher, which hands them to the handler of their format.
 * Those handlers change the states and handles that requests and screens look at. Earned gold and
 * diamonds meet in one claim, which credits them only after the server's reply and then informs
 * the waiting screen.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;

namespace Climbrace.Game.Services;

/// <summary>
/// The game's wrapper of the ad network. It keeps one ready ad of each format, shows it on demand and claims its
/// reward from the game server.
/// </summary>
public sealed partial class GameFyber : Component
{
    /// <summary>The ad that the player opened last.</summary>
    public enum LatestClickType { None, Video, OfferWall }

    private static readonly TimeSpan cStartUpTime = TimeSpan.FromSeconds(10);

    public GameManager vManager = null!;
    public IAdNetwork vNetwork = null!;

    /// <summary>
    /// Decides whether an empty or failed currency query concerns the player: it does only while
    /// the offer wall is the ad opened last.
    /// </summary>
    public LatestClickType aIsCheckLatestClick;

    /// <summary>
    /// Judged by time alone: a Connect at 12:00:00 counts as complete from 12:00:10, without asking
    /// the network.
    /// </summary>
    public bool aIsFyberInit => HostTime.SteadyUtcNow - mFyberStartTime >= cStartUpTime;

    /// <summary>
    /// Requests run as routines of this component, so an active object is needed as well as a
    /// connection.
    /// </summary>
    private bool aIsUsable => vManager.vHttpNetwork.aIsConnected && Object.ActiveInHierarchy;

    private bool mIsInited;
    private DateTime mFyberStartTime;

    protected override void OnCreate() => this.CheckLinks([vManager, vNetwork]);

    protected override void OnEnable()
    {
        Logger.Log($"{this} subscribes to the ad network");
        // Paired with the removal in OnDisable. A missing removal would leave two subscriptions
        // after enabling again, and each event would be handled twice.
        vNetwork.Raised += _OnNetworkEvent;
    }

    protected override void OnDisable()
    {
        Logger.Log($"{this} unsubscribes from the ad network");
        vNetwork.Raised -= _OnNetworkEvent;
    }

    public void Init()
    {
        // Only the first call resets. A later one would wipe rewards that no screen has shown yet
        // and states of ads already held.
        if (mIsInited)
            return;
        mIsInited = true;
        aOfferWallState = OfferWallState.NoConnection;
        aRewardedVideoState = RewardedVideoState.NoConnection;
        aBannerState = BannerState.NoConnection;
        aActiveRewardedVideoType = RewardedVideoType.None;
        _StopRequesting();
        ResetOfferWall();
        ResetRewardedVideo();
        ResetTryCount();
    }

    public void Connect()
    {
        vNetwork.Start(GameConfig.get.aFyberAppIdAndroid, GameConfig.get.aFyberSecurityTokenAndroid);
        mFyberStartTime = HostTime.SteadyUtcNow;
        Logger.Log("the ad network is started");
    }

    public bool CheckConnected() => aIsUsable && aIsFyberInit;

    /// <summary>For a screen that has given up on a silent network: the next request starts from scratch.</summary>
    public void AbandonPendingAds()
    {
        // The flags end the request loops, and the reset below ends a currency retry.
        _StopRequesting();
        ResetTryCount();
        // Only a state without a held ad is taken back. Left at Ready, it would block the next
        // request, while an ad that did arrive can still be shown.
        if (mOfferWallAd is null)
            aOfferWallState = OfferWallState.IsNotReady;
        if (mRewardedVideoAd is null)
            aRewardedVideoState = RewardedVideoState.IsNotReady;
        // A silent network may never report the end of a video, so the music is restored here.
        _MuteMusic(false);
    }

    private void _OnNetworkEvent(AdEvent pEvent)
    {
        // After a restart only the new root may claim rewards.
        if (GameManager.main != vManager)
            return;

        if (pEvent is AdEvent.Available or AdEvent.NotAvailable or AdEvent.Started)
            Logger.Log($"ad network: {pEvent}");
        // Events that match no case are ignored. A new format needs its own cases for arrival,
        // refusal, start and end.
        switch (pEvent)
        {
            case AdEvent.Available(AdFormat.OfferWall, var ad): _OnOfferWallAnswer(ad); break;
            case AdEvent.Available(AdFormat.RewardedVideo, var ad): _OnVideoAvailable(ad); break;
            case AdEvent.Available(AdFormat.Banner, var ad): _OnBannerAvailable(ad); break;
            // A refusal goes to the same handler as an arrival, with null in place of the wall.
            case AdEvent.NotAvailable(AdFormat.OfferWall): _OnOfferWallAnswer(pAd: null); break;
            case AdEvent.NotAvailable(AdFormat.RewardedVideo): _OnVideoNotAvailable(); break;
            // Ends the request loop and also removes a banner that is still held.
            case AdEvent.NotAvailable(AdFormat.Banner): DestroyBanner(); break;
            case AdEvent.RequestFailed(var description): _OnRequestFailed(description); break;
            case AdEvent.Started(AdFormat.OfferWall): _OnOfferWallStarted(); break;
            case AdEvent.Started(AdFormat.RewardedVideo): _OnVideoStarted(); break;
            case AdEvent.Started(AdFormat.Banner): aBannerState = BannerState.IsNotReady; break;
            case AdEvent.Finished { aFormat: AdFormat.OfferWall } result: _OnOfferWallClosed(result); break;
            case AdEvent.Finished { aFormat: AdFormat.RewardedVideo } result: _OnVideoClosed(result); break;
            case AdEvent.Currency answer: _OnCurrencyResponse(answer); break;
            case AdEvent.CurrencyError error: _OnCurrencyError(error); break;
            case AdEvent.BannerClicked: Logger.Log("OnBannerAdClicked"); break;
            case AdEvent.BannerError(var text): Logger.Log($"OnBannerAdError Error : {text}"); break;
            case AdEvent.BannerLeftApplication: Logger.Log("OnBannerAdLeftApplication"); break;
            case AdEvent.BannerLoaded: Logger.Log("OnBannerAdLoaded"); break;
        }
    }

    private void _OnRequestFailed(string pDescription)
    {
        Logger.LogError($"OnRequestError: {pDescription}");
        // The event does not say which format failed, so the requests of all formats are stopped.
        _StopRequesting();
        _DisableLoading();
    }

    /// <summary>
    /// Only clears flags: a waiting loop notices at its next wake-up. A banner that arrives after
    /// this is destroyed, while a wall or a video is still accepted.
    /// </summary>
    private void _StopRequesting()
    {
        aIsOfferWallRequesting = false;
        aIsRewardedVideoRequesting = false;
        aIsBannerRequesting = false;
    }

    private bool _MayRequest(AdFormat pFormat, bool pIsRequesting, bool pIsReady)
    {
        // The first matching reason is the one logged. A lost connection is not among them; it is
        // refused in the return below without a log line.
        string? refusal = !Object.ActiveInHierarchy ? "the service is inactive"
            : pIsRequesting ? "a request is running"
            : pIsReady ? "an ad is ready"
            : null;
        if (refusal is not null)
            Logger.Log($"no {pFormat} is requested: {refusal}");
        return refusal is null && aIsUsable;
    }

    private void _Request(AdFormat pFormat)
    {
        Logger.Log($"requesting a {pFormat}");
        vNetwork.Request(pFormat);
    }

    /// <summary>Claims the reward of an ad and reports the outcome to the screen that waits for it.</summary>
    /// <param name="pDelta">The diamonds earned on the offer wall; 0 for a video, whose gold the server decides.</param>
    private void _Claim(FREE_REWARD_TYPE pType, int pDelta, Action pLogReward)
    {
        bool isOfferWall = pType == FREE_REWARD_TYPE.OFFER_WALL;
        vManager.aNetworkProtocol.Request_GetFreeChargeReward((int)pType, pDelta, (error, reply) =>
        {
            // The reply is applied only when the error code reports success, and the reward counts
            // as granted only if applying it succeeds too.
            bool isGranted =
                error == ServerClient.GameNetworkProtocol.cERROR_SUCCESS && GameManager.TryApply(Apply, reply);
            // Runs after the reply was applied, so a screen that hears true already finds the
            // amount in the matching reward property.
            if (isOfferWall)
                aOnOfferWallFinishedDelegate?.Invoke(isGranted);
            else
                aOnRewardedVideoFinishedDelegate?.Invoke(isGranted);
            if (!isGranted)
                return;
            // Also ends a running currency retry, so the query is not repeated for diamonds
            // already granted. A refused claim leaves the retry running.
            ResetTryCount();
            pLogReward();
        });

        void Apply(JsonObject granted)
        {
            // The server supplies the date and today's count, so the daily limits follow its
            // record and not the device's clock.
            vManager.vUserData.SetFreeRewardData(pType, granted.GetDate("recv_date"), granted.GetInt("today_count"));
            if (isOfferWall)
                _AddDiamonds(pDelta);
            else
                _AddGold(granted.GetInt("addValue"));
        }
    }

    // A waiting screen shows the reward and then credits it. Without one it is credited at once: kept for a later screen,
    // it would be added a second time once the balance has been refreshed.
    private void _AddGold(int pAmount)
    {
        // Looks at the listener when the reply arrives, not when the ad was opened, so a screen
        // closed in the meantime counts as absent.
        if (aOnRewardedVideoFinishedDelegate is not null)
        {
            // Adds up until the screen resets it: 300 not yet shown and 200 new give 500.
            aRewardedVideoRewardGold += pAmount;
            return;
        }
        vManager.vUserData.ChangeGold(pAmount);
        // The balance on screen is refreshed only on this path, since here no screen will present
        // the reward.
        TopUserInfo.UpdateBalance(GIFT_TYPE.GOLD);
    }

    private void _AddDiamonds(int pAmount)
    {
        if (aOnOfferWallFinishedDelegate is not null)
        {
            // Adding keeps diamonds of an earlier claim that the screen has not taken over yet.
            aOfferWallRewardGold += pAmount;
            Logger.Log($"aOfferWallRewardGold={aOfferWallRewardGold}");
            return;
        }
        vManager.vUserData.ChangeCash(pAmount);
        TopUserInfo.UpdateBalance(GIFT_TYPE.DIAMOND);
    }

    /// <summary>
    /// Tells an open offer wall popup that no reward will come; without one, nothing happens.
    /// Failed requests, missing videos and exhausted currency retries all end here.
    /// </summary>
    private static void _DisableLoading() => Scenes.FindOfType<OfferWallPopup>()?.ReqFyberRewardFail();
}
