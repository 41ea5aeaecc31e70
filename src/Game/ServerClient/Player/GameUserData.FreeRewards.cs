using System.Text.Json.Nodes;
using static Climbrace.Game.ServerClient.ReplyColumns;
using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>The state of one kind of timed free reward.</summary>
    public sealed class GameFreeRewardData(FREE_REWARD_TYPE pType, int pTodayCount, DateTime pNextRewardTime)
    {
        public enum FREE_REWARD_TYPE { FREE, AD_MOVIE, OFFER_WALL, FACEBOOK_LOGIN, FACEBOOK_SHARE, AD_MOVIE_AGAIN }

        public readonly FREE_REWARD_TYPE rewardType = pType;
        public int todayCount = pTodayCount;

        /// <summary>When the reward can be claimed again, in UTC.</summary>
        public DateTime nextRewardTime = pNextRewardTime;

        public bool IsAvailableReward() => nextRewardTime <= aMain.aServerUTCTime;

        /// <param name="pTimeZoneOffset">In milliseconds.</param>
        public string GetRewardRemainingTimeString(long pTimeZoneOffset) =>
            StringBuilderUtil.get.GetRemainTimeString(nextRewardTime.AddMilliseconds(-pTimeZoneOffset));
    }

    private readonly Dictionary<FREE_REWARD_TYPE, GameFreeRewardData> mDictFreeReward = [];

    /// <summary>Null for a kind that has never been taken.</summary>
    public GameFreeRewardData? GetFreeRewardData(FREE_REWARD_TYPE pType) => mDictFreeReward.GetValueOrDefault(pType);

    public void OnRecvFreeRewardData(JsonObject pRewards)
    {
        mDictFreeReward.Clear();
        aTimeZoneOffset = pRewards.GetLong("time_zone_offset");
        foreach (var info in pRewards.GetObjects("list"))
        {
            var reward = new GameFreeRewardData(
                (FREE_REWARD_TYPE)info.GetInt(FreeRewardInfo.cREWARD_TYPE),
                info.GetInt(FreeRewardInfo.cTODAY_COUNT),
                info.GetDate(FreeRewardInfo.cREWARD_DATE));
            if (!mDictFreeReward.TryAdd(reward.rewardType, reward))
                Logger.LogError("OnRecvFreeRewardData Invalid FreeRewardData!");
        }
    }

    /// <param name="pRecvTime">When the reward can be taken next, in UTC.</param>
    public void SetFreeRewardData(FREE_REWARD_TYPE pType, DateTime pRecvTime, int pCount)
    {
        if (GetFreeRewardData(pType) is { } reward)
        {
            reward.nextRewardTime = pRecvTime;
            reward.todayCount = pCount;
        }
        else
            mDictFreeReward.Add(pType, new(pType, pCount, pRecvTime));
    }

    /// <summary>A video has shortened the wait for the free box.</summary>
    public void SetFreeRewardDataWatchAd(DateTime pRecvTime, byte pFlag)
    {
        GetFreeRewardData(FREE_REWARD_TYPE.FREE)?.nextRewardTime = pRecvTime;
        aFreebieBoxWatchingAd = pFlag;
    }
}
