using Climbrace.Game.App;
using Climbrace.Game.Sdk;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Services;

/// <summary>Schedules reminders when the player leaves the game, and cancels them when the player returns.</summary>
public sealed partial class LocalNotificationMgr : Component
{
    public enum LOCALPUSH_TYPE { LOCALPUSH_WITH_IMG, LOCALPUSH_NO_IMG }

    public const string cLocalPushAllow = "LOCAL_PUSH_ALLOW";
    public const string cLocalPushNight = "LOCAL_PUSH_NIGHT";
    public const string cLocalPushRanking = "LOCAL_PUSH_RANKING";

    /// <summary>True once the lobby has been entered. Nothing is scheduled or cancelled before that.</summary>
    public bool aIsRecvPacket { get; set; }

    /// <summary>Always cancelled, because an earlier run may have scheduled them.</summary>
    public int[] aArrAndroidSpecialPushIds { get; } =
        [cAfternoonId, cBoxId, cMorningId, cNightFreeEntryId, cNightOvertakeId];

    /// <summary>Turning it off also turns night and league reminders off.</summary>
    public bool aIsPushAllow
    {
        get => Preferences.GetInt(cLocalPushAllow, 1) != 0;
        set
        {
            Preferences.SetInt(cLocalPushAllow, value ? 1 : 0);
            if (value)
                return;
            aIsNightPush = false;
            aIsRankingPush = false;
            _CancelEarlierRuns();
        }
    }

    /// <summary>Whether reminders may be shown at night. Turning it on also turns reminders on.</summary>
    public bool aIsNightPush
    {
        get => Preferences.GetInt(cLocalPushNight, 0) != 0;
        set => _SetDependentSwitch(cLocalPushNight, value);
    }

    /// <summary>Whether the free league entry is announced. Turning it on also turns reminders on.</summary>
    public bool aIsRankingPush
    {
        get => Preferences.GetInt(cLocalPushRanking, 1) != 0;
        set => _SetDependentSwitch(cLocalPushRanking, value);
    }

    public int aNightPushHour => aIsKorean ? aConfig.aKoreaNightPushStartHour : aConfig.aNightPushStartHour;
    public int aNightPushMin => aIsKorean ? aConfig.aKoreaNightPushStartMin : aConfig.aNightPushStartMin;

    private static bool aIsKorean => LocalizingTable.GetLocalizingLanguage() == nameof(LocalizingLanguage.Korean);
    private static LocalPushConfig aConfig => LocalPushConfig.get;
    private static GameUserData aUser => GameManager.main.vUserData;

    private readonly OrderedDictionary<int, LocalNotificationInfo> mNotiInfoList = [];

    protected override void OnCreate() => _Init_Notification();

    protected override void OnAppFocus(bool focused)
    {
        _CancelAllNotification();
        if (!focused)
            _SetNotification();
    }

    protected override void OnAppQuit() => QuitNotiSetting();

    public void CancelNotification() => _CancelAllNotification();

    /// <summary>Replaces the scheduled reminders with a new set.</summary>
    public void QuitNotiSetting()
    {
        _CancelAllNotification();
        _SetNotification();
    }

    private static void _Init_Notification() => LXPlugController.Instance.SetLocalPushAllow(true);

    private void _SetDependentSwitch(string pKey, bool pIsOn)
    {
        Preferences.SetInt(pKey, pIsOn ? 1 : 0);
        if (pIsOn)
            aIsPushAllow = true;
    }

    private void _CancelAllNotification()
    {
        if (!aIsRecvPacket)
            return;
        foreach (int id in aArrAndroidSpecialPushIds.Concat(mNotiInfoList.Keys))
            LXPlugController.Instance.CancelAlarm(id);
        mNotiInfoList.Clear();
    }

    /// <summary>The list does not survive a restart, so reminders of the last run would outlive an opt-out.</summary>
    private void _CancelEarlierRuns()
    {
        if (!aIsRecvPacket)
            return;
        foreach (int id in _GetCalendarIds())
            LXPlugController.Instance.CancelAlarm(id);
    }

    private void _SetNotification()
    {
        if (!aIsPushAllow || !aIsRecvPacket)
            return;

        // The order matters: an overtake replaces the midday reminder, and the first to claim the afternoon or the
        // morning keeps it.
        _AddDailyReminders();
        _AddReturningPlayerReminders();
        _AddMiddayReminder();
        _AddOvertakeReminders();
        _AddBoxReminder();
        _AddFreeEntryReminders();
        _AddLeagueEndingReminders();
        _AddLeagueTallyReminders();

        foreach (var info in mNotiInfoList.Values)
            LXPlugController.Instance.RegisterAlarm(info.id, info.GetDateTimeToMilsec(), info.LocalNotiInfoToJson());
    }

    /// <summary>Adds or replaces a reminder, unless its time has passed or its text is null.</summary>
    private void _CreateLocalPushData(int pId, LOCALPUSH_TYPE pType, DateTime pDateTime, string? pContent)
    {
        if (aUser.aServerZoneTime >= pDateTime || pContent is null)
            return;

        bool hasImage = pType == LOCALPUSH_TYPE.LOCALPUSH_WITH_IMG;
        mNotiInfoList[pId] = new()
        {
            id = pId,
            title = LocalizingTable.get.GetLocalizingText("GameTitle"),
            body = pContent,
            title_color = hasImage ? aConfig.aDailyQuestTitleFontColor : aConfig.aBoxTitleFontColor,
            content_color = hasImage ? aConfig.aDailyQuestContentFontColor : aConfig.aBoxContentFontColor,
            noti_bg_color = hasImage ? aConfig.aDailyQuestContentBGColor : aConfig.aBoxContentBGColor,
            noti_bg_image_url = hasImage ? aConfig.aDailyQuestContentExpandImgURL : null,
            aTargetTime = pDateTime,
        };
    }

    /// <summary>Null if the text has a malformed placeholder, which must not cost the other reminders.</summary>
    private static string? _GetText(string pKey, params ReadOnlySpan<object> pArguments)
    {
        try
        {
            return string.Format(LocalizingTable.get.GetLocalizingText(pKey), pArguments);
        }
        catch (FormatException ex)
        {
            Logger.LogError($"can't format the reminder {pKey}: {ex.Message}");
            return null;
        }
    }

    private static DateTime _At(DateTime pDay, int pHour, int pMinute) => pDay.Date + new TimeSpan(pHour, pMinute, 0);

    private static DateTime _ToLocalTime(DateTime pUtcTime) => pUtcTime.AddMinutes(aUser.aTimeZoneOffset);

    private static DateTime _GetMorningTime(DateTime pDay) =>
        _At(pDay, aConfig.aMorningAlarmHour, aConfig.aMorningAlarmMin);

    /// <summary>A night that starts in hour 0 starts after the following midnight.</summary>
    private DateTime _GetNightTime(DateTime pDay) =>
        _At(pDay, aNightPushHour, aNightPushMin).AddDays(aNightPushHour == 0 ? 1 : 0);

    /// <summary>Uses today's bounds, so every time on a later day counts as night.</summary>
    private bool _CheckIsNightTime(DateTime pTime) =>
        pTime < _GetMorningTime(aUser.aServerZoneTime) || pTime >= _GetNightTime(aUser.aServerZoneTime);

    /// <summary>Moves a time at night to the end of that night.</summary>
    private DateTime _GetResultMorningTime(DateTime pTime)
    {
        var morning = _GetMorningTime(pTime);
        if (pTime <= morning)
            return morning;
        return pTime >= _GetNightTime(pTime) ? morning.AddDays(1) : pTime;
    }

    private bool _HasMorningNoti() => mNotiInfoList.ContainsKey(cMorningId);
}
