/*
 * Starts rewarded videos and the offer wall, and pays out what they earned. The Show methods lead
 * to _StartAd, which puts up the loading cover and runs the steps from AdFlow in place of any
 * earlier ad routine. The handlers for finished ads take the amount from mFyber, show it, collect
 * it, reset mFyber and refresh the entries. A video for the free box also asks the server to
 * shorten the wait, and the reply starts the animation in that entry.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Rules.Protocol;
using static Climbrace.Game.Economy.RewardPopup;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;
using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;
using static Climbrace.Game.Services.GameFyber;

namespace Climbrace.Game.Services;

// Rewarded videos and the offer wall.
public sealed partial class OfferWallPopup
{
    private const float cOfferWallRewardCheckDelay = 5;

    private Routine? mAdRoutine;

    public void ShowAdMovie() => _StartVideo(RewardedVideoType.FreeCharge);

    public void ShowAdMovieAgain() => _StartVideo(RewardedVideoType.OneMore);

    public void ShowAdMovieFreebieBoxCooltime() => _StartVideo(RewardedVideoType.FreebieBox);

    public void ShowOfferWall() => _StartAd(AdFlow.ShowOfferWall(this, vLoading));

    private void _StartVideo(RewardedVideoType pType) => _StartAd(AdFlow.ShowVideo(this, vLoading, pType));

    private void _StartAd(IEnumerator pSteps)
    {
        // While mIsClickFacebook is set, no ad starts and the loading cover is left as it is.
        if (mIsClickFacebook)
            return;
        ShowLoadingObject();
        mAdRoutine?.Stop();
        mAdRoutine = Run(pSteps);
    }

    private void _OnRewardedVideoFinished(bool pIsFinished)
    {
        vLoading.Active = false;
        if (!pIsFinished)
            return;

        // Copied because the active type is set back to None at the end, while the steps in
        // between still depend on it.
        var type = mFyber.aActiveRewardedVideoType;
        if (type == RewardedVideoType.FreebieBox)
            aManager.vHttpNetwork.Request_FreebieBoxWatchAd(_OnFreebieBoxWatchAdReply);
        // A free-box video may bring no gold, as its reward is the shorter wait. For the other
        // types, zero is logged as an error.
        if (mFyber.aRewardedVideoRewardGold > 0)
            _ShowVideoGold(mFyber.aRewardedVideoRewardGold, type);
        else if (type != RewardedVideoType.FreebieBox)
            Logger.LogError("RewardGold zero...");
        mFyber.SetActiveRewardedVideoType(RewardedVideoType.None);
    }

    private void _ShowVideoGold(int pGold, RewardedVideoType pType)
    {
        const UIPopupRewardImageList image = UIPopupRewardImageList.GOLD;
        if (pType == RewardedVideoType.OneMore)
            ShowRewardPopup(pGold, REWARD_SIZE.SMALL, UIPopupState.OK, image)?.SetCloseButtonState(UIPopupState.OK);
        else if (pType == RewardedVideoType.FreeCharge)
        {
            // The video started from here runs as OneMore, whose own popup offers no further one,
            // so the chain ends after two. The callback may come after this popup is gone, hence
            // Alive.
            var popup = ShowRewardPopup(pGold, REWARD_SIZE.NORMAL, UIPopupState.OK, image,
                pOKCallback: _ => this.Alive()?.ShowAdMovieAgain());
            popup?.SetCloseButtonState(UIPopupState.CANCEL);
            if (aUser.GetLastOpenChannel()?.vVuzaMapSpec is { } map)
                popup?.SetWatchVideoAgain(map.aADSReward1);
        }

        // Also reached by a free-box video that brought gold: it opens no reward popup, but the
        // gold is collected.
        _Collect(pGold, GIFT_TYPE.GOLD);
        mFyber.ResetRewardedVideo();
        _RefreshEntries();
    }

    private void _OnFreebieBoxWatchAdReply(ERRCODE pError, JsonObject pReply)
    {
        if (pError == cERROR_SUCCESS)
            GameManager.TryApply(_ShortenFreeBoxWait, pReply);
        else
            Logger.Log($"Request_TreasureBoxWatchAd is Error! {(int)pError}");
    }

    private void _ShortenFreeBoxWait(JsonObject pReply)
    {
        var nextTime = pReply.GetDate("recv_date");
        // Has to be read before the next line overwrites the claim. Without a claim both times are
        // equal, and the animation has nothing to count down.
        var previousTime = aUser.GetFreeRewardData(FREE_REWARD_TYPE.FREE)?.nextRewardTime ?? nextTime;
        aUser.SetFreeRewardDataWatchAd(nextTime, pReply.GetNumber<byte>("freebiebox_watchad_flag"));
        listOffer[(int)OfferWallItem.OFFER_WALL_TYPE.FREE].Alive()?.StartReduceCooltimeEffect(previousTime, nextTime);
    }

    private void _OnOfferWallFinished(bool pIsFinished) => Run(_ShowOfferWallResult(pIsFinished));

    private IEnumerator _ShowOfferWallResult(bool pIsFinished)
    {
        vLoading.Active = false;
        mFyber.ResetTryCount();
        if (!pIsFinished)
            yield break;
        // The reward can arrive after the wall has closed, so an amount below 1 is checked a
        // second time after the delay.
        if (mFyber.aOfferWallRewardGold < 1)
            yield return new Wait(cOfferWallRewardCheckDelay);

        int diamonds = mFyber.aOfferWallRewardGold;
        if (diamonds > 0)
        {
            // The amount was copied above, so it can be cleared before the payout and is not paid
            // again next time.
            mFyber.ResetOfferWall();
            ShowRewardPopup(diamonds, REWARD_SIZE.SMALL, UIPopupState.OK, UIPopupRewardImageList.DIAMOND);
            _Collect(diamonds, GIFT_TYPE.DIAMOND);
            _RefreshEntries();
        }
        else if (mFyber.aIsCheckLatestClick == LatestClickType.OfferWall)
            CommonPopup.MessageBox("", AdFlow.cLateRewardKey, UIPopupState.OK);
    }
}
