/*
 * Shows either the login or the share panel and passes the player's click on to the popup that
 * owns the offers. Init has to run before a click, as it stores that owner, chooses the panel and
 * fills in both rewards. The click handlers close the prompt first and then start the login or the
 * sharing on the owner.
 */
using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;

namespace Climbrace.Game.Services;

/// <summary>The prompt that advertises the reward for the social login or, once linked, for sharing.</summary>
public sealed class FaceBookPopup : PopUpManagerObject
{
    public enum E_POPUP_TYPE { LOGIN, SHARE }

    public SceneObject vPanelLogin = null!;
    public SceneObject vPanelShare = null!;
    public Text vTextLoginReward = null!;
    public Text vTextShareReward = null!;

    public E_POPUP_TYPE aPopupType { get; set; }
    public OfferWallPopup aOfferWallPopup { get; set; } = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vPanelLogin, vPanelShare, vTextLoginReward, vTextShareReward]);
    }

    public void Init(E_POPUP_TYPE pPopupType, OfferWallPopup pOfferwallPopup)
    {
        aPopupType = pPopupType;
        aOfferWallPopup = pOfferwallPopup;
        // The two conditions are opposites, so exactly one panel is visible.
        vPanelLogin.Active = pPopupType != E_POPUP_TYPE.SHARE;
        vPanelShare.Active = pPopupType == E_POPUP_TYPE.SHARE;
        _ShowReward(vTextLoginReward, FREE_REWARD_TYPE.FACEBOOK_LOGIN);
        _ShowReward(vTextShareReward, FREE_REWARD_TYPE.FACEBOOK_SHARE);
    }

    public void OnClickLogin()
    {
        Logger.Log($"OnClickLogin() - {this}");
        OnClickDestroy();
        aOfferWallPopup.LoginFaceBook();
    }

    public void OnClickShare()
    {
        Logger.Log($"OnClickShare() - {this}");
        OnClickDestroy();
        aOfferWallPopup.ShareFeedFaceBook();
    }

    /// <summary>
    /// The spec must exist, as a missing one would throw here. N0 groups the digits by the current
    /// culture, so 1500 may read "1,500".
    /// </summary>
    private static void _ShowReward(Text pText, FREE_REWARD_TYPE pType) =>
        pText.Write($"{VuzaFreeChargeSpecTable.get.GetSpec((int)pType)!.aRewardValue:N0}");
}
