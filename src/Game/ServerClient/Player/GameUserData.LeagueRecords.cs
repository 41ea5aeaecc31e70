using System.Text.Json.Nodes;
using Climbrace.Game.App;
using InfoKeys = Climbrace.Game.ServerClient.ReplyColumns.CompetitionInfo;
using ListKeys = Climbrace.Game.ServerClient.ReplyColumns.CompetitionList;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>One player of a league group.</summary>
    public sealed record CompetitionUser
    {
        public required string vID;
        public required string vNickname;
        public required string vImageURL;
        public required string vCountry;

        /// <summary>The best height of the period, in metres.</summary>
        public int vHeight;

        public int vCharNumber;

        // The worn accessories, by sheet id and not by serial.
        public int vAccNecklace;
        public int vAccLeftRing;
        public int vAccRightRing;

        public int vRank = 1;

        public static CompetitionUser GetInstance(JsonObject pInfo)
        {
            var user = pInfo.GetObject("userInfo");
            var character = pInfo.GetObject("charInfo");
            return new()
            {
                vID = user.GetText("ID"),
                vNickname = user.GetStringOrEmpty("NickName"),
                vImageURL = user.GetStringOrEmpty("Image"),
                vCountry = user.GetStringOrEmpty("Country"),
                vHeight = pInfo.GetInt("height"),
                vCharNumber = character.GetInt("char_no"),
                vAccNecklace = character.GetInt(ReplyColumns.CharacterInfo.cACC_NECKLACE),
                vAccLeftRing = character.GetInt(ReplyColumns.CharacterInfo.cACC_LEFT_RING),
                vAccRightRing = character.GetInt(ReplyColumns.CharacterInfo.cACC_RIGHT_RING),
            };
        }

        /// <summary>Assigns dense ranks (1, 1, 2, 3) to a list that is sorted by height, highest first.</summary>
        public static List<CompetitionUser> SetRank(List<CompetitionUser> pUsers)
        {
            for (int i = 0; i < pUsers.Count; i++)
                pUsers[i].vRank = i == 0 ? 1 : pUsers[i - 1].vRank + (pUsers[i].vHeight < pUsers[i - 1].vHeight ? 1 : 0);
            return pUsers;
        }

        internal static List<CompetitionUser> SortAndRank(IEnumerable<CompetitionUser> pUsers) =>
            SetRank([.. pUsers
                .OrderByDescending(user => user.vHeight)
                .ThenByDescending(user => user.vID, StringComparer.Ordinal)]);

        internal static List<CompetitionUser> ReadRanking(JsonObject pInfo, string pKey) =>
            SortAndRank(pInfo.GetObjects(pKey).Select(GetInstance));
    }

    /// <summary>The player's league, tries and last result.</summary>
    public sealed class CompetitionInfo
    {
        public int vCurrentGrade;
        public int vTryCount;
        public int vLastGrade;
        public int vLastRanking;

        /// <summary>Below 1 while the last period's reward is waiting.</summary>
        public int vLastReceivedReward;

        public required List<CompetitionUser> vLastCompetitionUsers;

        /// <summary>The time of the last entry, in UTC.</summary>
        public DateTime vLastTryTime;

        /// <summary>From when an entry is free again, in UTC.</summary>
        public DateTime vNextTryTime => vLastTryTime.AddHours(GameConfig.get.aRankingEntranceCoolTimeHour);

        public bool aIsRankingCoolTime => vNextTryTime > aMain.aServerUTCTime;

        public static CompetitionInfo GetInstance(JsonObject pInfo) => new()
        {
            vCurrentGrade = pInfo.GetInt(InfoKeys.cCURRENT_GRADE),
            vTryCount = pInfo.GetInt(InfoKeys.cCURRENT_TRY_COUNT),
            vLastGrade = pInfo.GetInt(InfoKeys.cLAST_GRADE),
            vLastRanking = pInfo.GetInt(InfoKeys.cLAST_RANKING),
            vLastReceivedReward = pInfo.GetInt(InfoKeys.cLAST_RECEIVED_REWARD),
            vLastCompetitionUsers = CompetitionUser.ReadRanking(pInfo, InfoKeys.cLAST_RANKING_LIST),
            vLastTryTime = pInfo.GetDate(InfoKeys.cLAST_TRY_TIME),
        };

        public void SetTryTime(DateTime pLastTryTime) => vLastTryTime = pLastTryTime;

        public string GetLocalizingCurrentGrade() =>
            LocalizingTable.get.GetLocalizingText($"Ranking_Grade_{vCurrentGrade - 1}");

        public void Log() => Logger.Log(
            $"CompetitionInfo - vCurrentGrade : {vCurrentGrade} - vTryCount : {vTryCount} - vLastGrade : {vLastGrade}"
            + $" - vLastRanking : {vLastRanking} - vLastReceivedReward : {vLastReceivedReward}");
    }

    /// <summary>The current ranking of the player's group, and its next announced change.</summary>
    public sealed class CompetitionList
    {
        public required List<CompetitionUser> vCompetitionUsers;
        public int vReverseTimes;
        public JsonObject? vNextReverseInfo;
        public DateTime vNextReverseTime;

        /// <summary>The "id" and new "height" of the competitor who improves next.</summary>
        public JsonObject? vNextPushInfo;

        /// <summary>When the next competitor improves, in UTC.</summary>
        public DateTime vNextPushTime;

        public static CompetitionList GetInstance(JsonObject pInfo) => new()
        {
            vCompetitionUsers = CompetitionUser.ReadRanking(pInfo, ListKeys.cRANKING_LIST),
            vReverseTimes = pInfo.GetInt(ListKeys.cCURRENT_REVERSE_TIMES),
            vNextReverseInfo = pInfo.GetObjectOrNull(ListKeys.cNEXT_REVERSE_INFO),
            vNextReverseTime = pInfo.GetDate(ListKeys.cNEXT_REVERSE_TIME),
            vNextPushInfo = pInfo.GetObjectOrNull(ListKeys.cNEXT_PUSH_INFO),
            vNextPushTime = pInfo.GetDate(ListKeys.cNEXT_PUSH_TIME),
        };

        public static List<CompetitionUser> CloneList(List<CompetitionUser> pUsers) =>
            pUsers.ConvertAll(user => user with { });

        /// <summary>The player's current rank, from 1; 0 when the player is not in the list.</summary>
        public int GetMyNowRank() => _GetMyRank(vCompetitionUsers);

        /// <summary>The player's rank after the next announced change.</summary>
        public int GetMyReverseRank()
        {
            if (vNextPushInfo is null)
                return GetMyNowRank();

            string id = vNextPushInfo.GetText("id");
            var users = CloneList(vCompetitionUsers);
            foreach (var user in users.Where(user => user.vID == id))
                user.vHeight = vNextPushInfo.GetInt("height");
            return _GetMyRank(CompetitionUser.SortAndRank(users));
        }

        private static int _GetMyRank(List<CompetitionUser> pUsers) =>
            pUsers.Find(user => user.vID == GameManager.main.vDuduPlus.aDuduLoginInfo?.aMemberId)?.vRank ?? 0;
    }

    /// <summary>The current league period. Its dates are in the server's zone.</summary>
    public sealed class CompetitionTime
    {
        public int vLeagueEndTime;

        /// <summary>The minutes between the end of one period and the start of the next.</summary>
        public int vLeaguStartMinOffset;

        public DateTime vStarted;
        public DateTime vEnded;

        public DateTime vRestart => vEnded.AddMinutes(vLeaguStartMinOffset);
        public bool aIsRankingEnd => vEnded < aMain.aServerZoneTime;

        public static CompetitionTime GetInstance(JsonObject pInfo) => new()
        {
            vLeagueEndTime = pInfo.GetInt("league_end_time"),
            vLeaguStartMinOffset = pInfo.GetInt("league_start_min_offset"),
            vStarted = pInfo.GetDate("started").AddMinutes(aMain.aTimeZoneOffset),
            vEnded = pInfo.GetDate("ended").AddMinutes(aMain.aTimeZoneOffset),
        };
    }

    /// <summary>One entry of the ranking as the player last saw it. The rank is 0 when it was not stored.</summary>
    public sealed record PrevCompetitionUser(string vID, int vHeight, int vRank);
}
