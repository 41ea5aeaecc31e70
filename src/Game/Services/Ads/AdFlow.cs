using Climbrace.Game.App;
using static Climbrace.Game.Services.GameFyber;

namespace Climbrace.Game.Services;

/// <summary>
/// The routines with which a popup shows an ad behind its loading indicator. The popup's result listener hides the
/// indicator; if the network stays silent, the routine does and tells the player.
/// </summary>
public static class AdFlow
{
    public const string cLateRewardKey = "PopUp_RewardWanning_Info";

    private const string cNoVideoKey = "Popup_NoReward_Ads";
    private const float cTimeout = 10;

    private static GameFyber aFyber => GameManager.main.vFyber;

    public static IEnumerator ShowVideo(IPopUpItem pPopup, SceneObject pLoading, RewardedVideoType pType)
    {
        aFyber.RequestRewardedVideo();
        yield return WaitWhile(pPopup, () => aFyber.aRewardedVideoState != RewardedVideoState.Ready);
        if (aFyber.aRewardedVideoState != RewardedVideoState.Ready)
        {
            _GiveUp(pLoading, cNoVideoKey);
            yield break;
        }

        aFyber.ShowRewardedVideo(pType);
        yield return _AwaitResult(pPopup, pLoading, cNoVideoKey);
    }

    public static IEnumerator ShowOfferWall(IPopUpItem pPopup, SceneObject pLoading)
    {
        yield return WaitWhile(pPopup, () =>
        {
            aFyber.RequestOfferWall();
            return aFyber.aOfferWallState != OfferWallState.Ready;
        });
        if (aFyber.aOfferWallState != OfferWallState.Ready)
        {
            _GiveUp(pLoading, "Ui_FreeCharge_Offline");
            yield break;
        }

        aFyber.ShowOfferWall();
        yield return _AwaitResult(pPopup, pLoading, cLateRewardKey);
    }

    /// <summary>
    /// Waits for an outside service, for at most ten seconds of real time. They start again while the service's panel
    /// or a message box is open above the popup, and while a currency query is being retried.
    /// </summary>
    public static IEnumerator WaitWhile(IPopUpItem pPopup, Func<bool> pIsWaiting)
    {
        for (float silence = 0; silence < cTimeout && pIsWaiting(); silence += HostTime.UnscaledDelta)
        {
            if (PopUpManager.main?.PeekItem() != pPopup || aFyber.aIsVirtualCurrencyRequest)
                silence = 0;
            yield return null;
        }
    }

    private static IEnumerator _AwaitResult(IPopUpItem pPopup, SceneObject pLoading, string pFailureKey)
    {
        yield return WaitWhile(pPopup, () => pLoading.Active);
        if (pLoading.Active)
            _GiveUp(pLoading, pFailureKey);
    }

    private static void _GiveUp(SceneObject pLoading, string pMessageKey)
    {
        pLoading.Active = false;
        aFyber.AbandonPendingAds();
        CommonPopup.MessageBox("", pMessageKey, UIPopupState.OK);
    }
}
