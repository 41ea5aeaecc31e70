/*
 * Runs the Facebook login and share of the offer wall popup. OnStart hooks the share callback and,
 * after a short delay, checks whether to open a prompt. A login or share takes the lock
 * mIsClickFacebook and waits for an answer. A successful share is claimed at the server and ends
 * in ShowSocialReward. A successful login hands over to the member login, with mFaceBookLogin
 * telling OnDestroy not to post the next lobby step.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Rules.Protocol;
using static Climbrace.Game.App.GamePlatformProtocol;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;
using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;

namespace Climbrace.Game.Services;

// The social rewards: a guest's first login, a linked player's share, and the prompt that advertises them.
public sealed partial class OfferWallPopup
{
    private const float cPromptDelay = .1f;
    private const float cPromptCloseDelay = 1;

    /// <summary>The template of the prompt.</summary>
    public FaceBookPopup vFaceBookPopup = null!;

    // From the registry: after a restart the scene also holds the new root's unused copy.
    private GameFaceBook? aFacebook => mFacebook ??= aManager.GetPlatformProtocol(PLATFORM_TYPE.FACEBOOK) as GameFaceBook;

    /// <summary>
    /// OnDestroy reads this field and not aFacebook, so it takes the callback off the instance that
    /// got it and looks nothing up during teardown.
    /// </summary>
    private GameFaceBook? mFacebook;
    private SceneObject? mFaceBookPopupInst;

    // A login or a share is under way, during which the entries and the close button do nothing.
    private bool mIsClickFacebook;

    // The member login is switching the account. It reloads the lobby, so the popup chain must not continue.
    private bool mFaceBookLogin;

    public void SetFacebookClickStatus(bool pState) => mIsClickFacebook = pState;

    public void LoginFaceBook()
    {
        // A missing Facebook protocol returns before the lock is taken, since no answer would come
        // to release it.
        if (mIsClickFacebook || aFacebook is not { } facebook)
            return;
        mIsClickFacebook = true;
        facebook.OnLogin(_OnCompletePlatformLogin);
    }

    public void ShareFeedFaceBook()
    {
        if (mIsClickFacebook || aFacebook is not { } facebook)
            return;
        mIsClickFacebook = true;
        facebook.RequestFeedShare(this);
        Run(_LimitShareTime());
    }

    private IEnumerator _LimitShareTime()
    {
        yield return AdFlow.WaitWhile(this, () => mIsClickFacebook);
        // A flag still set after the wait means that no result came, so a failed one is passed on
        // to release the lock.
        if (mIsClickFacebook)
            _OnFeedShareResult(new() { aError = "no answer" });
    }

    private void _SetFaceBookCallback()
    {
        if (aFacebook is { } facebook)
            facebook.OnFeedShareCallback = _OnFeedShareResult;
        else
            Logger.LogError("OfferWallItem::SetFaceBookCallback GameFaceBook is NULL!!");
    }

    /// <summary>
    /// A guest is prompted only while no login reward is recorded. For other players a missing
    /// share record makes the test null != false, which is true, so no record counts as available
    /// and only an answer of false stops the prompt.
    /// </summary>
    private void _CheckFaceBookPrompt()
    {
        if (aManager.aPlatformType == PLATFORM_TYPE.GUEST)
        {
            if (aUser.GetFreeRewardData(FREE_REWARD_TYPE.FACEBOOK_LOGIN) is not null || !aUser.IsShowLoginView())
                return;
            _OpenPrompt(FaceBookPopup.E_POPUP_TYPE.LOGIN);
            aUser.IncrementLoginViewCount();
        }
        else if (aUser.GetFreeRewardData(FREE_REWARD_TYPE.FACEBOOK_SHARE)?.IsAvailableReward() != false
            && aUser.IsShowShareView())
        {
            _OpenPrompt(FaceBookPopup.E_POPUP_TYPE.SHARE);
            aUser.IncrementShareViewCount();
        }
    }

    private void _OpenPrompt(FaceBookPopup.E_POPUP_TYPE pType)
    {
        var prompt = ObjectUtil.InstantiateComponentObject(vFaceBookPopup);
        prompt.Init(pType, this);
        mFaceBookPopupInst = prompt.Object;
    }

    private void _ClosePrompt()
    {
        if (mFaceBookPopupInst.Alive() is { } prompt)
            Scenes.Destroy(prompt);
        mFaceBookPopupInst = null;
    }

    private void _OnCompletePlatformLogin(ResponseData pResponse)
    {
        // The client may have restarted while the dialog was open.
        if (IsDestroyed)
            return;
        if (!pResponse.vSuccess)
        {
            _ShowLoginFailure();
            return;
        }

        // The handler and the flag are set before the login starts, so that both are in place
        // however soon it ends. On this path only a failure releases the click lock.
        aManager.vDuduPlus.aLoginFailuerAction = _OnMemberLoginFailure;
        mFaceBookLogin = true;
        _ResumeAlarms(pEnablesButtons: false);
        aManager.vDuduPlus.LoginByProviderSNS(aFacebook!);
    }

    private void _OnMemberLoginFailure()
    {
        // The popup lives on after a failure. Left set, the flag would keep OnDestroy from posting
        // the next lobby step.
        mFaceBookLogin = false;
        _ShowLoginFailure();
        _ResumeAlarms(pEnablesButtons: true);
    }

    private void _ShowLoginFailure()
    {
        mIsClickFacebook = false;
        _ClosePrompt();
        CommonPopup.MessageBox("", "PopUp_Social_Login_Fail", UIPopupState.OK, UIPopupImageList.WARNING,
            pOKCallback: _ => Logger.Log($"OnCompletePlatformLogin err - {this}"));
    }

    private static void _ResumeAlarms(bool pEnablesButtons)
    {
        aManager.vGameAlarm.ExecutePause(false);
        aManager.vGameAlarm.RecvAlarm(
            ButtonEnableAlarm.NewInstance(ButtonEnableAlarm.E_ENABLE_TYPE.E_POPUP_FLOW, pEnablesButtons));
    }

    private void _OnFeedShareResult(FacebookResult pResult)
    {
        // Facebook's callback and the time limit both end here, so the lock is released before the
        // result is looked at. After a failure the prompt stays open.
        mIsClickFacebook = false;
        if (!pResult.aIsSuccess)
        {
            Logger.Log($"_SetFaceBookCallback - failed feed share - {pResult.aError}");
            return;
        }

        aManager.vAnalytics.LogFaceBookFeedShare();
        aManager.aNetworkProtocol.Request_GetFreeChargeReward(
            (int)FREE_REWARD_TYPE.FACEBOOK_SHARE, pDeltaValue: 0, _OnShareRewardReply);
    }

    private void _OnShareRewardReply(ERRCODE pError, JsonObject pReply)
    {
        if (pError == cERROR_SUCCESS)
        {
            GameManager.TryApply(_ShowShareReward, pReply);
            return;
        }

        _ClosePrompt();
        CommonPopup.MessageBox($"error : {(int)pError}", pKey: null, UIPopupState.OK);
    }

    private void _ShowShareReward(JsonObject pReply)
    {
        // The reward message can outlive this popup, so the prompt's delayed closing is started
        // only if the popup is still alive.
        ShowSocialReward(FREE_REWARD_TYPE.FACEBOOK_SHARE, pReply,
            pOnClose: () => this.Alive()?.RunLater(_ClosePrompt, cPromptCloseDelay));
        _RefreshEntries();
    }

    /// <summary>Announces a claimed reward, and adds it to the balance when the player closes the message.</summary>
    /// <param name="pReply">The reply of "getfreechargereward".</param>
    internal static void ShowSocialReward(FREE_REWARD_TYPE pType, JsonObject pReply, Action? pOnClose = null)
    {
        // A type of 0 means gold, and 1 or more means diamonds.
        bool isGold = pReply.GetInt("free_reward_type") < 1;
        int amount = pReply.GetInt("addValue");
        aUser.SetFreeRewardData(pType, pReply.GetDate("recv_date"), pReply.GetInt("today_count"));
        RewardPopup.ShowRewardPopup(amount, RewardPopup.REWARD_SIZE.SMALL, UIPopupState.OK,
            isGold ? UIPopupRewardImageList.GOLD : UIPopupRewardImageList.DIAMOND,
            pOKCallback: Collect, pCancelCallback: Collect);

        // Bound to both OK and cancel, so the reward is credited whichever way the player closes
        // the message.
        void Collect(UIPopupState answer)
        {
            pOnClose?.Invoke();
            _Collect(amount, isGold ? GIFT_TYPE.GOLD : GIFT_TYPE.DIAMOND);
        }
    }
}
