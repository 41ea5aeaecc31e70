using Climbrace.Game.App;
using Climbrace.Game.Services;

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
        if (mIsLoading)
            return;
        _SaveOption(isOn => aNotifications.aIsPushAllow = isOn, pIsOn);
        _SetPushState(pIsOn, "LocalPush_Agreed_Contents", "LocalPush_Refused_Contents");
    }

    public void OnClickCheckBoxNightPush(bool pIsOn)
    {
        if (mIsLoading || pIsOn == aNotifications.aIsNightPush)
            return;
        if (pIsOn)
        {
            _SetNightPush(true);
            return;
        }

        var box = CommonPopup.MessageBox("", pKey: null, UIPopupState.CANCEL,
            pOKCallback: _ => _SetNightPush(false), pCancelCallback: _ => _RefreshToggles());
        var config = LocalPushConfig.get;
        box?.vTitle.Localize("NightPush_Refused_Popup_Title");
        box?.aContents = string.Format(LocalizingTable.get.GetLocalizingText("NightPush_Refused_Popup_Contents"),
            $"{aNotifications.aNightPushHour:D2}:{aNotifications.aNightPushMin:D2}",
            $"{config.aMorningAlarmHour:D2}:{config.aMorningAlarmMin:D2}");
    }

    private void _SetNightPush(bool pIsOn)
    {
        _SaveOption(isOn => aNotifications.aIsNightPush = isOn, pIsOn);
        _SetPushState(pIsOn, "NightPush_Agreed_Contents", "NightPush_Refused_Contents");
    }

    /// <summary>Confirms the choice with today's date, for Korean players only.</summary>
    private static void _SetPushState(bool pIsOn, string pAgreedKey, string pRefusedKey)
    {
        if (LocalizingTable.get.aLanguage != LocalizingLanguage.Korean)
            return;

        // The toast outlives this popup, so a later one finds it in the scene. It must be drawn above that one, too.
        var layer = Scenes.Find(Theme.PopupLayer)!;
        var toast = layer.InChildren<PushStateInfo>(includeInactive: true)
            ?? Scenes.Instantiate(Resources.Load<PushStateInfo>(PushStateInfo.cPath)!, layer.Transform);
        toast.Transform.SiblingIndex = layer.Transform.ChildCount - 1;
        toast.Init(pIsOn, pAgreedKey, pRefusedKey);
        toast.StartInActiveTimer();
    }
}
