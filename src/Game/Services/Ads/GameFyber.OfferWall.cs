/*
 * Runs the offer wall from request to reward. A request is repeated until the network answers, and
 * an arrived wall is held until it is shown. When the player closes it with status OK, a currency
 * query asks what was earned, and the answer is claimed from the game server. A failed query is
 * retried a few times. The waiting screen learns the outcome through the delegate, or has its
 * loading indicator ended when the retries run out.
 */
using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;

namespace Climbrace.Game.Services;

// The offer wall. The network keeps what the player earns there until a currency query collects it.
public sealed partial class GameFyber
{
    public enum OfferWallState { NoConnection, Ready, IsNotReady }

    public delegate void OnOfferWallFinishedDelegate(bool pIsFinidhed);

    private const string cCurrencyId = "jewel";
    private const string cCurrencyName = "Diamond";
    private const float cOfferWallRetryDelay = 6;
    private const float cCurrencyRetryDelay = 10;
    private const int cMaxCurrencyRetries = 2;

    /// <summary>
    /// Stays Ready from the wall's arrival until it reports its start or its end, so for a moment
    /// after opening it is Ready although no wall is held.
    /// </summary>
    public OfferWallState aOfferWallState { get; set; }
    public bool aIsOfferWallRequesting { get; set; }

    /// <summary>Whether a failed currency query is being retried.</summary>
    public bool aIsVirtualCurrencyRequest { get; set; }

    /// <summary>Diamonds that the server has confirmed and no screen has shown yet.</summary>
    public int aOfferWallRewardGold { get; set; }

    /// <summary>Raised with true when the server has confirmed diamonds.</summary>
    public OnOfferWallFinishedDelegate? aOnOfferWallFinishedDelegate { get; set; }

    /// <summary>
    /// The wall that has arrived and has not been opened yet; null otherwise.
    /// </summary>
    private IAd? mOfferWallAd;
    /// <summary>
    /// Counts the repeated queries since the last reset; the first query after closing the wall is
    /// not included.
    /// </summary>
    private int mTryCount;

    /// <summary>
    /// Can be called in each frame, as AdFlow does while it waits: a running request or a ready
    /// wall makes the call do nothing.
    /// </summary>
    public void RequestOfferWall()
    {
        if (aIsUsable && !aIsOfferWallRequesting && aOfferWallState != OfferWallState.Ready)
            Run(_RequestOfferWall());
    }

    public void ShowOfferWall()
    {
        if (!aIsUsable || aIsOfferWallRequesting)
            return;
        // Without a held wall this call only requests one, and the caller has to show it later.
        if (mOfferWallAd is not { } wall)
        {
            RequestOfferWall();
            return;
        }

        aIsCheckLatestClick = LatestClickType.OfferWall;
        // A handle serves for one showing, so it is dropped before the start.
        mOfferWallAd = null;
        wall.Start();
    }

    /// <summary>
    /// Returns at once. The answer comes later as a Currency or CurrencyError event.
    /// </summary>
    public void VirtualCurrencyRequest() => vNetwork.QueryCurrency(cCurrencyId);

    public void ResetOfferWall() => aOfferWallRewardGold = 0;

    /// <summary>Ends the retries of a currency query, and forgets which ad was opened last.</summary>
    public void ResetTryCount()
    {
        aIsVirtualCurrencyRequest = false;
        aIsCheckLatestClick = LatestClickType.None;
        mTryCount = 0;
    }

    private IEnumerator _RequestOfferWall()
    {
        aIsOfferWallRequesting = true;
        while (aIsOfferWallRequesting)
        {
            _Request(AdFormat.OfferWall);
            yield return new Wait(cOfferWallRetryDelay);
        }
    }

    /// <summary>
    /// Takes null when no wall is available; the request then ends and the state stays as it was.
    /// </summary>
    private void _OnOfferWallAnswer(IAd? pAd)
    {
        mOfferWallAd = pAd;
        aIsOfferWallRequesting = false;
        if (pAd is not null)
            aOfferWallState = OfferWallState.Ready;
    }

    private void _OnOfferWallStarted()
    {
        mOfferWallAd = null;
        aOfferWallState = OfferWallState.IsNotReady;
    }

    private void _OnOfferWallClosed(AdEvent.Finished pResult)
    {
        Logger.Log($"OfferWall closed with result: {pResult.aStatus} and message: {pResult.aMessage}");
        // A newer wall may have arrived while this one was open; the state must then stay Ready.
        if (mOfferWallAd is null)
            aOfferWallState = OfferWallState.IsNotReady;
        if (pResult.aStatus == AdStatus.OK)
            VirtualCurrencyRequest();
        else
            aOnOfferWallFinishedDelegate?.Invoke(false);
    }

    private void _OnCurrencyResponse(AdEvent.Currency pAnswer)
    {
        Logger.Log(
            $"OnCurrencyResponse() Delta of coins: {pAnswer.aDelta}. Transaction ID: {pAnswer.aTransactionId}.\n"
            + $"Curreny ID: {pAnswer.aId}. Currency Name: {pAnswer.aName}. "
            + $"Is the default currency?: {pAnswer.aIsDefault}");
        // The lower bound keeps an answer with nothing earned from becoming a claim.
        if (pAnswer is { aName: cCurrencyName, aDelta: >= 1 })
            _Claim(FREE_REWARD_TYPE.OFFER_WALL, (int)pAnswer.aDelta, vManager.vAnalytics.LogFreeDiamondPathOfferWall);
        else if (aIsCheckLatestClick == LatestClickType.OfferWall)
        {
            // Only a player who opened the wall last is told that there is nothing; other empty
            // answers pass silently.
            Logger.Log("OnCurrencyResponse OfferWall is no Value!");
            aOnOfferWallFinishedDelegate?.Invoke(false);
        }
    }

    private void _OnCurrencyError(AdEvent.CurrencyError pError)
    {
        Logger.LogWarning("OnCurrencyErrorResponse() Delta of coins request failed.\n"
            + $"Error Type: {pError.aType}\nError Code: {pError.aCode}\nError Message: {pError.aMessage}");
        // The flag keeps an error of a retry from starting a second loop beside the running one.
        if (aIsCheckLatestClick == LatestClickType.OfferWall && !aIsVirtualCurrencyRequest)
            Run(_RetryCurrencyRequest());
    }

    private IEnumerator _RetryCurrencyRequest()
    {
        // While this is set, AdFlow keeps its silence timer at zero, so the popup does not give up
        // during the retries.
        aIsVirtualCurrencyRequest = true;
        while (aIsVirtualCurrencyRequest)
        {
            // With a limit of 2 and a delay of 10 seconds, the query is repeated at 0 and 10
            // seconds, and the loop gives up at 20. A granted claim ends it earlier by clearing
            // the flag.
            if (mTryCount >= cMaxCurrencyRetries)
            {
                Logger.Log("CheckVirtualCurrencyRequest max try count!");
                _DisableLoading();
                ResetTryCount();
                yield break;
            }

            Logger.Log($"repeating the currency query: {mTryCount}");
            VirtualCurrencyRequest();
            mTryCount++;
            yield return new Wait(cCurrencyRetryDelay);
        }
    }
}
