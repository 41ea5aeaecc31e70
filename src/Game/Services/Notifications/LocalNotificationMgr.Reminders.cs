/*
 * Works out which reminders to schedule, when, and with what text. _SetNotification calls the
 * builders in a fixed order, and they pass their reminders to _CreateLocalPushData, which stores
 * them in mNotiInfoList by id and drops those whose time has passed or whose text is null. Some
 * builders share the midday, afternoon or morning id, so a later one either replaces the earlier
 * reminder or first checks that the slot is free.
 */
using static Climbrace.Game.Services.LocalNotificationMgr.LOCALPUSH_TYPE;

namespace Climbrace.Game.Services;

// One builder for each family of reminders. All times are local.
public sealed partial class LocalNotificationMgr
{
    /// <summary>
    /// An id also serves to cancel its reminder, so the ranges must not meet. Daily reminders have
    /// 1 to 99 before they reach cMiddayId. Returning players' ids run 701, 703, 705, so a 51st
    /// entry would land on 801.
    /// </summary>
    private const int cFirstDailyId = 1;
    private const int cMiddayId = 100;
    private const int cAfternoonId = 200;
    private const int cBoxId = 300;
    private const int cMorningId = 400;
    private const int cFirstReturningPlayerId = 701;
    private const int cReturningPlayerIdStep = 2;
    private const int cFirstLeagueEndingId = 801;
    private const int cNightFreeEntryId = 820;
    private const int cNightOvertakeId = 830;
    private const int cFirstLeagueTallyId = 841;
    private const byte cBoxLineCount = 3;

    private static DateTime aToday => aUser.aServerZoneTime.Date;
    private static DateTime aMidday => _At(aToday, aConfig.aDailyQuestMidDayHour, aConfig.aDailyQuestMidDayMin);
    private static DateTime aAfternoon => aToday.AddHours(16);

    /// <summary>Every id that the builders use, apart from <see cref="aArrAndroidSpecialPushIds"/>.</summary>
    private static int[] _GetCalendarIds() =>
    [
        .. Enumerable.Range(cFirstDailyId, aConfig.aDailyQuestListTargetDays.Count),
        cMiddayId,
        .. GameConfig.get.aSleepUserTargetDays.Select((_, i) => cFirstReturningPlayerId + cReturningPlayerIdStep * i),
        .. Enumerable.Range(cFirstLeagueEndingId, aConfig.aRankingPrevEndDays.Count),
        .. Enumerable.Range(cFirstLeagueTallyId, aConfig.aRankingEndDays.Count),
    ];

    private void _AddDailyReminders()
    {
        string? text = aUser.GetRecentDailyRewardData() is { } attendance
            ? _GetText("Local_Push_Dormant_User_0", attendance.vReward)
            : _GetText("Local_Push_Dormant_User_1");
        // Days count from today: 0 is today's midday, which is dropped once it has passed, and 1
        // is tomorrow's.
        foreach (var (i, days) in aConfig.aDailyQuestListTargetDays.Index())
            _CreateLocalPushData(cFirstDailyId + i, LOCALPUSH_WITH_IMG, aMidday.AddDays(days), text);
    }

    private void _AddReturningPlayerReminders()
    {
        var rewards = GameConfig.get.aSleepUserRewardValue;
        foreach (var (i, days) in GameConfig.get.aSleepUserTargetDays.Index())
        {
            // Days and rewards are separate lists paired by index. A day without a reward is
            // logged and skipped, and the others keep their reminders.
            if (i >= rewards.Count)
            {
                Logger.LogError($"SleepUserRewardValue has no entry for day {days}");
                continue;
            }
            _CreateLocalPushData(cFirstReturningPlayerId + cReturningPlayerIdStep * i, LOCALPUSH_WITH_IMG,
                aMidday.AddDays(days), _GetText($"Local_Push_Dormant_User_Reward_{i}", rewards[i]));
        }
    }

    private void _AddMiddayReminder()
    {
        // From midday on, today's slot would be dropped as past, so the reminder moves to
        // tomorrow. The count of cleared quests is today's, so it picks the text only for a
        // reminder shown today.
        bool isTomorrow = aUser.aServerZoneTime >= aMidday;
        string? text = aUser.CanReceiveDailyReward()
            ? _GetText("Local_Push_Attendance_Reward", aUser.GetRecentDailyRewardData()!.vReward)
            : _GetText(isTomorrow ? "Local_Push_DailyQuest_NotPlay" : _GetDailyQuestKey());
        _CreateLocalPushData(cMiddayId, LOCALPUSH_WITH_IMG, aMidday.AddDays(isTomorrow ? 1 : 0), text);
    }

    private static string _GetDailyQuestKey() => aUser.GetClearDailyQuest() switch
    {
        0 => "Local_Push_DailyQuest_Play",
        1 => "Local_Push_DailyQuest_Clear1",
        2 => "Local_Push_DailyQuest_Clear2",
        _ => "Local_Push_Stage_Reward_Play",
    };

    private void _AddOvertakeReminders()
    {
        if (aUser.aCompetitionList is not { vNextPushInfo: not null } ranking || aUser.aCompetitionInfo is not { } league)
            return;

        var time = _ToLocalTime(ranking.vNextPushTime);
        string? text = _GetText("LocalPush_Ranking_Reversal", league.GetLocalizingCurrentGrade());
        bool changesRank = ranking.GetMyNowRank() != ranking.GetMyReverseRank();
        // With midday at 12:00, an overtake at 11:00 takes both the midday and the afternoon slot,
        // and one at 14:00 only the afternoon. Once midday has passed, this call is dropped and
        // tomorrow's reminder under the same id stays.
        if (changesRank && time <= aMidday)
            _CreateLocalPushData(cMiddayId, LOCALPUSH_NO_IMG, aMidday, text);
        if (changesRank && time <= aAfternoon)
            _CreateLocalPushData(cAfternoonId, LOCALPUSH_NO_IMG, aAfternoon, text);
        if (!_CheckIsNightTime(time))
            return;

        if (aIsNightPush)
            _CreateLocalPushData(cNightOvertakeId, LOCALPUSH_NO_IMG, time, text);
        else
            _TryAddMorningReminder(time, text);
    }

    /// <summary>
    /// Writes at most one reminder, for the first case that fits: a box ready to collect, no active
    /// box, or the opening time of the active box.
    /// </summary>
    private void _AddBoxReminder()
    {
        for (byte id = 0; id < cBoxLineCount; id++)
        {
            if (aUser.GetBoxRewardById(id) is { aCanReceiveReward: true } ready)
            {
                _AddIdleBoxReminder(_GetText("Local_Push_Box_MissGetReward", ready.aBoxName));
                return;
            }
        }

        if (aUser.GetNowActiveBox() is not { } box)
        {
            _AddIdleBoxReminder(_GetText("Local_Push_Box_MissOpenBox"));
            return;
        }

        var openTime = _ToLocalTime(box.vCooltime);
        // Measured against the bounds of the opening day, where _CheckIsNightTime uses today's.
        // With a night from 21:00 to 8:00, an opening at 14:00 tomorrow is daytime here and is
        // announced at that time.
        bool opensAtNight = openTime <= _GetMorningTime(openTime) || openTime >= _GetNightTime(openTime);
        if (opensAtNight && !aIsNightPush)
            _TryAddMorningReminder(openTime, _GetText("Local_Push_Morning_Box", box.aBoxName));
        else
            _CreateLocalPushData(cBoxId, LOCALPUSH_NO_IMG, openTime, _GetText("Local_Push_Box_Complete", box.aBoxName));
    }

    private void _AddIdleBoxReminder(string? pText)
    {
        var time = aUser.aServerZoneTime.AddMinutes(aConfig.aBoxGetRewardMissMin);
        // At night without the night switch the reminder is dropped, not postponed, which leaves
        // the morning slot to others.
        if (aIsNightPush || !_CheckIsNightTime(time))
            _CreateLocalPushData(cBoxId, LOCALPUSH_NO_IMG, time, pText);
    }

    private void _AddFreeEntryReminders()
    {
        if (aUser.aCompetitionInfo is not { } league || !aIsRankingPush)
            return;

        var time = _ToLocalTime(league.vNextTryTime);
        string? text = _GetText("LocalPush_FreeStart_Available");
        if (league.aIsRankingCoolTime && _CheckIsNightTime(time))
        {
            // If the morning slot is taken, the method ends without an afternoon reminder too.
            if (aIsNightPush)
                _CreateLocalPushData(cNightFreeEntryId, LOCALPUSH_NO_IMG, time, text);
            else if (!_TryAddMorningReminder(time, text))
                return;
        }

        // An overtake that already holds the afternoon keeps it. An entry that is free at 15:00 is
        // announced at 16:00.
        if (!mNotiInfoList.ContainsKey(cAfternoonId) && time < aAfternoon)
            _CreateLocalPushData(cAfternoonId, LOCALPUSH_NO_IMG, aAfternoon, text);
    }

    // In the two league day lists, 1 is today.
    private void _AddLeagueEndingReminders()
    {
        if (aUser.aCompetitionList is null || aUser.aCompetitionInfo is not { } league)
            return;

        foreach (var (i, day) in aConfig.aRankingPrevEndDays.Index())
        {
            var time = _At(aToday.AddDays(day - 1), aConfig.aRankingPrevEndHour, aConfig.aRankingPrevEndMin);
            // The try count matters only for the first day in the list. Later days use the same
            // text for all players.
            string key = league.vTryCount >= 1 && i == 0
                ? "LocalPush_Ranking_NoReward"
                : "LocalPush_Ranking_NotParticipating";
            _CreateLocalPushData(cFirstLeagueEndingId + i, LOCALPUSH_NO_IMG, time, _GetText(key));
        }
    }

    private void _AddLeagueTallyReminders()
    {
        if (aUser.aCompetitionList is null || aUser.aCompetitionInfo is not { vTryCount: >= 1 })
            return;

        foreach (var (i, day) in aConfig.aRankingEndDays.Index())
        {
            var time = _At(aToday.AddDays(day - 1), aConfig.aRankingEndHour, aConfig.aRankingEndMin);
            _CreateLocalPushData(cFirstLeagueTallyId + i, LOCALPUSH_NO_IMG, time, _GetText("LocalPush_Ranking_Tally2"));
        }
    }

    /// <summary>Postpones a reminder to the end of the night. False if another one already has that slot.</summary>
    private bool _TryAddMorningReminder(DateTime pTime, string? pText)
    {
        if (_HasMorningNoti())
            return false;
        // With a night from 21:00 to 8:00, a reminder for 23:00 moves to 8:00 the next day, and
        // one for 3:00 to 8:00 the same day.
        _CreateLocalPushData(cMorningId, LOCALPUSH_NO_IMG, _GetResultMorningTime(pTime), pText);
        return true;
    }
}
