/*
 * Takes a coupon code, normalizes it and sends it to the server, from either the button or the
 * field's submit event. OnUpdate keeps the field trimmed and in upper case while the player types,
 * and _OnReply turns the answer into a message. A success hands the reply to the user data and
 * closes the popup after its message; a refusal returns the player to the field.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Social;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.Economy;

/// <summary>Redeems a coupon code. Its rewards go to the mailbox.</summary>
public sealed class CouponPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_Coupon";

    private const string cWrongCodeKey = "Popup_Coupon_FailMsg_Wrong";

    public InputField vInput = null!;

    /// <summary>
    /// Mirrors the field after normalizing, so the field is rewritten only when it differs: " ab1"
    /// becomes "AB1" once, and the next frame finds them equal.
    /// </summary>
    private string mNormalizedCode = "";

    protected override void OnCreate()
    {
        this.CheckLinks([vInput]);
        vInput.Submitted += OnClickRequestCoupon;
    }

    protected override void OnStart() => vInput.Edit();

    protected override void OnUpdate() => _NormalizeCode();

    public void OnClickRequestCoupon()
    {
        Logger.Log($"OnRequestCoupon - {this}");
        // The text may have changed since the last update, so it is normalized again. Blanks alone
        // end up empty and are refused without a request.
        _NormalizeCode();
        if (mNormalizedCode == "")
            _Reject(cWrongCodeKey);
        else
            GameManager.main.vHttpNetwork.Request_CouponReward(mNormalizedCode, _OnReply);
    }

    // Invariant, because a Turkish "i" would otherwise never match.
    private void _NormalizeCode()
    {
        if (vInput.Value != mNormalizedCode)
            vInput.Value = mNormalizedCode = vInput.Value.Trim().ToUpperInvariant();
    }

    private void _OnReply(ERRCODE pError, JsonObject pReply)
    {
        switch (pError)
        {
            case GameNetworkProtocol.cERROR_SUCCESS:
                _OnRedeemed(pReply); break;
            case ERRCODE.CANNOT_FIND_COUPON:
                _Reject(cWrongCodeKey); break;
            case ERRCODE.INVALID_USED_COUPON_WORD or ERRCODE.INVALID_USED_COUPON_SRL:
                _Reject("Popup_Coupon_FailMsg_Duplicate"); break;
            case ERRCODE.INVALID_USED_COUPON_GROUP:
                _Reject("Popup_Coupon_Noti"); break;
        }
    }

    private void _OnRedeemed(JsonObject pReply)
    {
        GameManager.main.vUserData.OnRecvGiftData(pReply);
        GiftPopup.UpdateGiftStatus();
        CommonPopup.Alert("Popup_Coupon_SuccessMsg", _AutoCouponPopupClose, UIPopupImageList.NONE);
    }

    /// <summary>
    /// Runs once the message is dismissed, by which time the popup may be gone; hence the Alive
    /// check.
    /// </summary>
    private void _AutoCouponPopupClose() => this.Alive()?.RunLater(OnClickDestroy, seconds: .1);

    // The field shakes when the message box no longer hides it.
    private void _Reject(string pMessageKey) => CommonPopup.Alert(pMessageKey, () =>
    {
        vInput.Alive()?.Edit();
        vInput.Alive()?.PlayMovement(UiMovement.Shake());
    });
}
