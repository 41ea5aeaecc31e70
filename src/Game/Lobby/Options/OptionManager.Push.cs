/*
 * Handles the toggles for notifications and night notifications. Both end in _SaveOption, which
 * stores the value, saves and redraws the toggles, and then announce the new state. Switching
 * night notifications off first asks for confirmation.
 */
using Climbrace.Game.App;
using Climbrace.Game.Services;
using Climbrace.Game.Social;

namespace Climbrace.Game.Lobby;

// The consents to notifications. Night notifications imply notifications.
public sealed partial class OptionManager
{
    public Toggle vPushToogleOn = null!;
    public Toggle vPushToogleOff = null!;
    public Toggle vNightPushToggleOn = null!;
    public Toggle vNightPushToggleOff = null!;

    private static LocalNotificationMgr aNotifications => aManager.vLocalNotificationMgr;

    public void OnClickCheckBoxPush(bool pIsOn)
    {
        // _SaveOption has the same check, but without this one the announcement would still appear
        // whenever _RefreshToggles sets the toggles.
        if (mIsLoading)
            return;
        _SaveOption(isOn => aNotifications.aIsPushAllow = isOn, pIsOn);
        PushStateInfo.Announce(pIsOn, "LocalPush_Agreed_Contents", "LocalPush_Refused_Contents");
        if (!pIsOn)
            Scenes.FindOfType<RankingFreeEnterCheckBox>()?.Init();
    }

    public void OnClickCheckBoxNightPush(bool pIsOn)
    {
        // A choice equal to the stored value is dropped, so it neither opens the question nor
        // repeats the announcement.
        if (mIsLoading || pIsOn == aNotifications.aIsNightPush)
            return;
        if (pIsOn)
        {
            _SetNightPush(true);
            return;
        }

        // The tapped toggle has already changed while the stored value has not. Cancelling
        // therefore redraws the toggles from the stored value.
        var box = CommonPopup.MessageBox("", pKey: null, UIPopupState.CANCEL,
            pOKCallback: _ => _SetNightPush(false), pCancelCallback: _ => _RefreshToggles());
        var config = LocalPushConfig.get;
        box?.vTitle.Localize("NightPush_Refused_Popup_Title");
        // D2 pads to two digits, so hour 8 and minute 5 read 08:05.
        box?.aContents = LocalizingTable.get.FormatLocalizingText("NightPush_Refused_Popup_Contents",
            $"{aNotifications.aNightPushHour:D2}:{aNotifications.aNightPushMin:D2}",
            $"{config.aMorningAlarmHour:D2}:{config.aMorningAlarmMin:D2}");
    }

    private void _SetNightPush(bool pIsOn)
    {
        _SaveOption(isOn => aNotifications.aIsNightPush = isOn, pIsOn);
        PushStateInfo.Announce(pIsOn, "NightPush_Agreed_Contents", "NightPush_Refused_Contents");
    }
}
