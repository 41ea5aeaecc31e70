/*
 * Requests, shows and judges rewarded videos. An arrived video is held until a screen shows it and
 * names what it pays for. When the video closes, its message or the watch time decides whether it
 * counts as watched. Gold is then claimed from the server, and the delegate reports the result
 * after the reply; for the box types the delegate is called at once. Music is muted from the
 * video's start to its end.
 */
using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;

namespace Climbrace.Game.Services;

// Rewarded videos. A screen requests one, waits until the state is Ready, shows it and waits for the delegate.
public sealed partial class GameFyber
{
    public enum RewardedVideoState { NoConnection, Ready, IsNotReady }

    /// <summary>What the next finished video pays for. The two box types are claimed by their screens.</summary>
    public enum RewardedVideoType { None, FreeCharge, OneMore, TreasureBox, FreebieBox }

    public delegate void OnRewardedVideoFinishedDelegate(bool pIsFinidhed);

    private const float cRewardedVideoRetryDelay = 15;
    private const int cMaxVideoRequests = 2;

    private static readonly TimeSpan cMinWatchTime = TimeSpan.FromSeconds(15);

    public RewardedVideoState aRewardedVideoState { get; set; }
    public RewardedVideoType aActiveRewardedVideoType { get; set; }
    public bool aIsRewardedVideoRequesting { get; set; }

    /// <summary>Gold that the server has granted and no screen has shown yet.</summary>
    public int aRewardedVideoRewardGold { get; set; }

    /// <summary>Raised with true when a video has earned its reward; for gold, after the server's confirmation.</summary>
    public OnRewardedVideoFinishedDelegate? aOnRewardedVideoFinishedDelegate { get; set; }

    /// <summary>
    /// The video that has arrived and has not been shown yet; null otherwise.
    /// </summary>
    private IAd? mRewardedVideoAd;
    /// <summary>
    /// Counts requests since a video last arrived or a round was given up, and so limits how often
    /// refusals lead to a new request.
    /// </summary>
    private int mTryCountRewardedVideo;
    private DateTime mVideoWatchStartTime;
    private DateTime mVideoWatchEndTime;

    // The network's player covers the game, so the watch time is the time without focus.
    protected override void OnAppFocus(bool focused)
    {
        // Losing focus at 12:00:05 and regaining it at 12:00:25 gives 20 seconds. If focus is lost
        // several times, only the last absence is measured.
        if (focused)
            mVideoWatchEndTime = HostTime.SteadyUtcNow;
        else
            mVideoWatchStartTime = HostTime.SteadyUtcNow;
    }

    public void RequestRewardedVideo()
    {
        Logger.Log("RequestRewardedVideo()");
        // A held video blocks a new request even if the state does not say Ready.
        bool isReady = aRewardedVideoState == RewardedVideoState.Ready || mRewardedVideoAd is not null;
        if (_MayRequest(AdFormat.RewardedVideo, aIsRewardedVideoRequesting, isReady))
            Run(_RequestRewardedVideo());
    }

    public void ShowRewardedVideo(RewardedVideoType pType)
    {
        Logger.Log($"ShowRewardedVideo() pRewardedVideoType={pType}");
        if (!aIsUsable || aIsRewardedVideoRequesting)
            return;
        if (mRewardedVideoAd is not { } video)
        {
            Logger.LogError("mRewardedVideoAd is NULL!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!");
            // No result event will follow, so the loading indicator has to be ended here.
            _DisableLoading();
            return;
        }

        aIsCheckLatestClick = LatestClickType.Video;
        aActiveRewardedVideoType = pType;
        mVideoWatchStartTime = HostTime.SteadyUtcNow;
        // Equal times make the watch time zero. Otherwise the span of an earlier video could count
        // for this one if focus never changes.
        mVideoWatchEndTime = mVideoWatchStartTime;
        // The handle serves once. The state remains Ready until the network reports the start or
        // the end.
        mRewardedVideoAd = null;
        video.Start();
    }

    public void ResetRewardedVideo() => aRewardedVideoRewardGold = 0;

    public void SetActiveRewardedVideoType(RewardedVideoType pType) => aActiveRewardedVideoType = pType;

    private IEnumerator _RequestRewardedVideo()
    {
        // A refusal starts this routine again, so the count ends the chain: request 1 is refused,
        // request 2 is refused, and the third entry stops here. The count returns to 0, so a later
        // call begins a new round.
        if (mTryCountRewardedVideo >= cMaxVideoRequests)
        {
            Logger.Log("_RequestRewardedVideo FAIL! max try count!");
            mTryCountRewardedVideo = 0;
            yield break;
        }

        aIsRewardedVideoRequesting = true;
        // Sends the request again every 15 seconds while no answer comes. Whatever clears the flag
        // ends the loop at its next wake-up.
        while (aIsRewardedVideoRequesting)
        {
            _Request(AdFormat.RewardedVideo);
            mTryCountRewardedVideo++;
            yield return new Wait(cRewardedVideoRetryDelay);
        }
    }

    private void _OnVideoAvailable(IAd pAd)
    {
        mRewardedVideoAd = pAd;
        aRewardedVideoState = RewardedVideoState.Ready;
        aIsRewardedVideoRequesting = false;
        mTryCountRewardedVideo = 0;
    }

    private void _OnVideoNotAvailable()
    {
        mRewardedVideoAd = null;
        // Must be cleared before the new request, which would otherwise be refused because one is
        // still running.
        aIsRewardedVideoRequesting = false;
        RequestRewardedVideo();
    }

    private void _OnVideoStarted()
    {
        mRewardedVideoAd = null;
        aRewardedVideoState = RewardedVideoState.IsNotReady;
        _MuteMusic(true);
    }

    private void _OnVideoClosed(AdEvent.Finished pResult)
    {
        // Comes before the checks, so the music returns whether or not the video is rewarded.
        _MuteMusic(false);
        Logger.Log($"RewardedVideo closed with result: {pResult.aStatus} and message: {pResult.aMessage}");

        // A video that failed to start would otherwise stay "ready" without a handle, and block all further requests.
        if (mRewardedVideoAd is null)
            aRewardedVideoState = RewardedVideoState.IsNotReady;

        // Either sign is enough: the network's message, or at least 15 seconds away from the game.
        // An absence of 14 seconds without the message earns nothing.
        bool isWatched = pResult.aMessage == AdEvent.cWatchedToTheEnd
            || mVideoWatchEndTime - mVideoWatchStartTime >= cMinWatchTime;
        if (pResult.aStatus != AdStatus.OK || !isWatched)
        {
            aOnRewardedVideoFinishedDelegate?.Invoke(false);
            return;
        }

        Logger.Log($"the video has earned its reward: {aActiveRewardedVideoType}");
        switch (aActiveRewardedVideoType)
        {
            case RewardedVideoType.FreeCharge:
                _ClaimGold(FREE_REWARD_TYPE.AD_MOVIE, pAnalyticsType: "Normal");
                break;
            case RewardedVideoType.OneMore:
                _ClaimGold(FREE_REWARD_TYPE.AD_MOVIE_AGAIN, pAnalyticsType: "OneMore");
                break;
            case RewardedVideoType.TreasureBox or RewardedVideoType.FreebieBox:
                // Nothing is claimed here, so the screen hears of success before any server call
                // and makes the claim itself.
                aOnRewardedVideoFinishedDelegate?.Invoke(true);
                break;
        }
    }

    /// <summary>
    /// The analytics call is passed as an action because it may run only once the server has
    /// granted the gold.
    /// </summary>
    private void _ClaimGold(FREE_REWARD_TYPE pType, string pAnalyticsType) =>
        _Claim(pType, pDelta: 0, () => vManager.vAnalytics.LogFreeGoldPathAdReward(pAnalyticsType));

    /// <summary>
    /// Does nothing when there is no sound manager.
    /// </summary>
    private static void _MuteMusic(bool pIsMuted) => SoundManager.main?.vBgmAudio.Mute = pIsMuted;
}
