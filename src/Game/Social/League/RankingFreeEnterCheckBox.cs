/*
 * Shows whether the reminder is on and lets the player switch it. The setting lives in
 * vLocalNotificationMgr, and the sprites are redrawn from it after each change. A click leads to
 * SetPushState, directly when switching on but through a confirmation when switching off. Init
 * limits the explanation with two preferences, a count and the local time of the last showing.
 */
using System.Globalization;
using Climbrace.Game.App;

namespace Climbrace.Game.Social;

/// <summary>The switch of the reminder that a league entry is free again.</summary>
public sealed class RankingFreeEnterCheckBox : Component
{
    private const string cCountCheckBoxNotiPrefKey = "RANKING_CHECKBOX_NOTI_MSG_COUNT";
    private const string cTodayPrefKey = "RANKING_CHECKBOX_NOTI_MSG_TODAY";
    private const int cMaxCount = 5;

    public Image vFreeEnterPushCheckBox = null!;
    public Image vBell = null!;
    public SceneObject vExplainMsg = null!;

    private static GameManager aManager => GameManager.main;
    private static bool aIsOn => aManager.vLocalNotificationMgr.aIsRankingPush;

    protected override void OnCreate() => this.CheckLinks([vFreeEnterPushCheckBox, vBell, vExplainMsg]);

    protected override void OnEnable() => _Refresh();

    /// <summary>Shows the setting, and explains it during a cooldown: once a day at most, five times in all.</summary>
    public void Init()
    {
        _Refresh();
        int count = Preferences.GetInt(cCountCheckBoxNotiPrefKey);
        // With a count of 4 and the last showing 25 hours ago, the message appears a fifth time
        // and the count becomes 5, which blocks later ones. A missing or unreadable time counts as
        // not explained. The distance in time is absolute, so a clock set back by several days
        // does not block the message.
        if (count >= cMaxCount || _WasExplainedWithinADay())
            vExplainMsg.Active = false;
        else if (!aIsOn && aManager.vUserData.aCompetitionInfo is { aIsRankingCoolTime: true })
        {
            vExplainMsg.Active = true;
            // The round-trip format does not vary with the culture, which the invariant parsing of
            // this value relies on.
            Preferences.SetText(cTodayPrefKey, $"{HostTime.LocalNow:O}");
            Preferences.SetInt(cCountCheckBoxNotiPrefKey, count + 1);
        }
    }

    public void SetPushState(bool pIsOn)
    {
        // Must come before _Refresh, which reads the setting back through aIsOn to choose the
        // sprites.
        aManager.vLocalNotificationMgr.aIsRankingPush = pIsOn;
        vExplainMsg.Active = false;
        _Refresh();
        vBell.PlayMovement(UiMovement.Swing());
        PushStateInfo.Announce(
            pIsOn, "Ranking_Free_Notice_Popup_On_Contents_KR", "Ranking_Free_Notice_Popup_Off_Contents_KR");
    }

    public void OnClickFreeEnterNotiCheck()
    {
        if (aIsOn)
            CommonPopup.MessageBox("", "Ranking_Free_Notice_Popup_Off_Contents", UIPopupState.CANCEL,
                pOKCallback: _ => SetPushState(false));
        else
            SetPushState(true);
    }

    // Parsed with an offset, so that the stored wall-clock time is not converted to another zone.
    private static bool _WasExplainedWithinADay() =>
        DateTimeOffset.TryParse(Preferences.GetText(cTodayPrefKey),
            CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var last)
        && (HostTime.LocalNow - last.DateTime).Duration() < TimeSpan.FromDays(1);

    private void _Refresh()
    {
        vFreeEnterPushCheckBox.Sprite = Ui.SpriteAt(aIsOn ? "Common/toggle-on" : "Common/toggle");
        vBell.Sprite = Ui.SpriteAt(aIsOn ? "Common/icon-bell" : "Common/icon-bell-off");
    }
}
