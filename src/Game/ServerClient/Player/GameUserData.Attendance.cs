using System.Text.Json.Nodes;
using static Climbrace.Game.ServerClient.ReplyColumns;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>One day of the attendance calendar.</summary>
    public sealed class GameUserDailyReward
    {
        public int vDayCount;
        public int vReward;

        /// <summary>Nonzero once the day's reward has been received.</summary>
        public int vReceived;

        /// <summary>When the day's reward was received, in the server's zone.</summary>
        public DateTime vRecvDate;

        public int vRewardType;
        public int vHighlightType;

        public GIFT_TYPE aCurrency => vRewardType == (int)GIFT_TYPE.DIAMOND ? GIFT_TYPE.DIAMOND : GIFT_TYPE.GOLD;

        /// <param name="pTimeZoneOffset">Of the server's zone, in minutes.</param>
        public static GameUserDailyReward GetInstance(JsonObject pInfo, long pTimeZoneOffset) => new()
        {
            vDayCount = pInfo.GetInt(DailyRewardInfo.cDAY_COUNT),
            vReward = pInfo.GetInt(DailyRewardInfo.cREWARD),
            vReceived = pInfo.GetInt(DailyRewardInfo.cRECEIVED),
            vRecvDate = pInfo.GetDate(DailyRewardInfo.cRECV_DATE).AddMinutes(pTimeZoneOffset),
            vRewardType = pInfo.GetInt(DailyRewardInfo.cREWARD_TYPE, 0),
            vHighlightType = pInfo.GetInt(DailyRewardInfo.cHIGHLIGHT, 0),
        };

        public bool IsRewardRecv() => vReceived != 0;

        /// <summary>From when the following day can be taken: the next midnight in the server's zone.</summary>
        public DateTime GetNextCheckTime() => DateTime.SpecifyKind(vRecvDate.Date.AddDays(1), DateTimeKind.Unspecified);

        public void Log() =>
            Logger.Log($"dailyReward - {vDayCount} - reward - {vReward} - recv - {vReceived} - {vRecvDate}");
    }

    /// <summary>The days of the calendar, by number and in the server's order.</summary>
    public OrderedDictionary<int, GameUserDailyReward> aDailyRewardDict { get; private set; } = [];

    /// <summary>Which calendar the player is on.</summary>
    public int aAttendanceIndex { get; private set; }

    public GameUserDailyReward? GetDailyRewardData(int pId) => aDailyRewardDict.GetValueOrDefault(pId);

    /// <summary>The first day that has not been received, or null.</summary>
    public GameUserDailyReward? GetRecentDailyRewardData()
    {
        foreach (var day in aDailyRewardDict.Values)
            if (!day.IsRewardRecv())
                return day;
        return null;
    }

    /// <summary>The number of that day; <see cref="int.MaxValue"/> when all have been received.</summary>
    public int GetRecentDailyRewardDay() => GetRecentDailyRewardData()?.vDayCount ?? int.MaxValue;

    /// <summary>Whether that day can be claimed now: the day before it was received on an earlier server day.</summary>
    public bool CanReceiveDailyReward() =>
        GetRecentDailyRewardData() is { } day
        && (GetDailyRewardData(day.vDayCount - 1) is not { } previous || previous.GetNextCheckTime() <= aServerZoneTime);

    public int GetDailyRewardCount() => aDailyRewardDict.Count;

    public void OnRecvDailyRewardData(JsonObject pDailyRewardInfo)
    {
        aDailyRewardDict = [];
        aAttendanceIndex = pDailyRewardInfo.GetInt("attendanceIndex");
        long offset = pDailyRewardInfo.GetLong("time_zone_offset");
        foreach (var info in pDailyRewardInfo.GetObjects("list"))
        {
            var day = GameUserDailyReward.GetInstance(info, offset);
            aDailyRewardDict.TryAdd(day.vDayCount, day);
        }
    }

    /// <param name="pDailyRewardInfo">The "dailyReward" object of a "receiveDailyReward" reply.</param>
    public void UpdateDailyRewardData(JsonObject pDailyRewardInfo)
    {
        if (GetDailyRewardData(pDailyRewardInfo.GetInt(DailyRewardInfo.cDAY_COUNT)) is not { } day)
            return;
        long offset = pDailyRewardInfo.GetLong("time_zone_offset");
        day.vReceived = pDailyRewardInfo.GetInt(DailyRewardInfo.cRECEIVED);
        day.vRecvDate = pDailyRewardInfo.GetDate(DailyRewardInfo.cRECV_DATE).AddMinutes(offset);
    }
}
