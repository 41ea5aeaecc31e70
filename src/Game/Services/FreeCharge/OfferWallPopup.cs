using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;
using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;

namespace Climbrace.Game.Services;

/// <summary>The lobby's list of free rewards: the free box, videos, the offer wall and the social rewards.</summary>
public sealed partial class OfferWallPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_OfferWall";

    /// <summary>The entries of the list, indexed by <see cref="OfferWallItem.OFFER_WALL_TYPE"/>.</summary>
    public List<OfferWallItem> listOffer = [];

    /// <summary>Covers the whole screen while an ad is fetched or watched.</summary>
    public SceneObject vLoading = null!;

    private static GameManager aManager => GameManager.main;
    private static GameUserData aUser => aManager.vUserData;

    private GameFyber mFyber = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vLoading, vFaceBookPopup]);
        mFyber = aManager.vFyber;

        // Collects the diamonds of offers that were credited after the last visit.
        mFyber.VirtualCurrencyRequest();
    }

    protected override void OnEnable()
    {
        mFyber.aOnOfferWallFinishedDelegate += _OnOfferWallFinished;
        mFyber.aOnRewardedVideoFinishedDelegate += _OnRewardedVideoFinished;
        base.OnEnable();
    }

    protected override void OnStart()
    {
        for (int i = 0; i < listOffer.Count; i++)
            listOffer[i].Init(this, (OfferWallItem.OFFER_WALL_TYPE)i);
        _SetFaceBookCallback();
        RunLater(_CheckFaceBookPrompt, cPromptDelay);
    }

    protected override void OnDisable()
    {
        mFyber.aOnOfferWallFinishedDelegate -= _OnOfferWallFinished;
        mFyber.aOnRewardedVideoFinishedDelegate -= _OnRewardedVideoFinished;
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        mFacebook?.OnFeedShareCallback -= _OnFeedShareResult;
        mFyber.ResetTryCount();
        _ClosePrompt(); // it can open during a press on the close button, and its own buttons need this popup
        if (GameManager.main is not { } manager)
            return;

        manager.vGameAlarm.ExecutePause(false);
        if (mFaceBookLogin)
            return;
        const LobbyPopupFlowAlarm.E_FLOW_TYPE nextStep = LobbyPopupFlowAlarm.E_FLOW_TYPE.E_DAILY_CHALLENGE;
        Logger.Log($"offer wall popup - {nextStep}");
        LobbyPopupFlowAlarm.Post(nextStep);
    }

    public override void OnClickDestroy()
    {
        if (!mIsClickFacebook)
            base.OnClickDestroy();
    }

    public void RequestFreeGold()
    {
        if (mIsClickFacebook)
            return;
        aManager.aNetworkProtocol.Request_GetFreeChargeReward((int)FREE_REWARD_TYPE.FREE, pDeltaValue: 0, _OnFreeBoxReply);
    }

    public void ShowLoadingObject() => vLoading.Active = true;

    public void ReqFyberRewardFail() => vLoading.Active = false;

    /// <summary>Adds a reward that the server has already granted to the player's balance.</summary>
    public static void PlayRecvEffect(int pGold, int pDiamond)
    {
        if (Scenes.FindOfType<TopUserInfo>() is null)
            return;
        if (pGold != 0)
            aUser.ChangeGold(pGold);
        if (pDiamond != 0)
            aUser.ChangeCash(pDiamond);
    }

    private void _OnFreeBoxReply(ERRCODE pError, JsonObject pReply)
    {
        Logger.Log($"{Object.Name} : Request_GetFreeGold Response Delegate : {(int)pError}");
        if (pError != cERROR_SUCCESS)
        {
            string message = GameHttpNetwork.GetERRMessage(pError, "Request_GetFreeGold");
            CommonPopup.MessageBox(message, pKey: null, UIPopupState.OK);
            return;
        }

        aManager.vAnalytics.LogFreeGoldPathFreeCharge();
        GameManager.TryApply(_OpenFreeBox, pReply);
    }

    private void _OpenFreeBox(JsonObject pReply)
    {
        var nextTime = pReply.GetDate("recv_date");
        int todayCount = pReply.GetInt("today_count");
        byte watchAdFlag = (byte)pReply.GetInt("freebiebox_watchad_flag", defaultValue: 0);

        aUser.OnRecvBoxRewardUserInfo(pReply, out int gold, out int diamonds);
        Scenes.FindOfType<BoxRewardOpenMgr>()?.StartBoxEffect(pBoxPrefab: 0, gold, diamonds, pReply);
        aUser.SetFreeRewardData(FREE_REWARD_TYPE.FREE, nextTime, todayCount);
        aUser.SetFreeRewardDataWatchAd(nextTime, watchAdFlag);
        _RefreshEntries();
    }

    /// <summary>Credits a reward and lets its icons fly to the top bar.</summary>
    private static void _Collect(int pAmount, GIFT_TYPE pType)
    {
        bool isGold = pType == GIFT_TYPE.GOLD;
        int before = isGold ? aUser.aGold : aUser.aTotalCash;
        PlayRecvEffect(pGold: isGold ? pAmount : 0, pDiamond: isGold ? 0 : pAmount);
        RewardEffect.ShowRewardffect(before, pAmount, pType);
    }

    /// <summary>Shows a claim at once, so that its entry cannot be pressed again before the next timer tick.</summary>
    private void _RefreshEntries()
    {
        if (!IsDestroyed)
            listOffer.ForEach(entry => entry.Refresh());
    }
}
