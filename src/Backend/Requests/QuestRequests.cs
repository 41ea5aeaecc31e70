/*
 * Lists an account's quests and pays the rewards of those that the client claims, answering with
 * the totals and the changed quests.
 */
namespace Climbrace.Backend.Requests;

internal static class QuestRequests
{
    /// <param name="isReset">Makes the client show the daily quests.</param>
    public static object List(Account account, bool isReset) => new
    {
        reset = isReset,
        servertime = account.Time.Now,
        time_zone_offset = account.Progress.ZoneOffset,
        list = account.Quests.All.Select(Replies.Quest),
    };

    public static object Claim(Call call)
    {
        // The spread runs Claim once per id here; a lazy query would claim again at each later
        // enumeration.
        VuzaQuestSpec[] quests = [.. call.Form.List<int>("quests").Select(call.Account.Quests.Claim)];
        if (quests.Length == 0)
            throw new Refusal(CANNOT_FIND_QUEST);

        foreach (var quest in quests)
            call.Wallet.Add(quest.aRewardType, quest.aRewardValue, Reason.Quest);
        return new
        {
            rewardgold = Total(GIFT_TYPE.GOLD),
            rewarddiamond = Total(GIFT_TYPE.DIAMOND),
            list = Replies.ChangedQuests(call.Account),
        };

        // Claims worth 100 gold, 50 gold and 5 diamonds give totals of 150 and 5.
        int Total(GIFT_TYPE type) => quests.Where(quest => quest.aRewardType == type).Sum(quest => quest.aRewardValue);
    }
}
