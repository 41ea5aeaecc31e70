/*
 * Shows a player's friendships and changes them. Both handlers work through the Friendships
 * service, and the relation words below serve in both directions: ChangeRelation reads them from
 * the request, and Entry writes them to the list. List also brings the friend quest up to date,
 * which ChangeRelation leaves to it.
 */
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Backend.Requests;

internal static class FriendRequests
{
    private const string Requested = "request";
    private const string Following = "following";
    private const string Rejected = "reject";

    public static object List(Call call)
    {
        string[] platformFriends = call.Form.List<string>("platform_friends");
        var friendships = call.Services.Friendships.Of(call.Account);

        // Counted here, because either side may have completed a friendship and only this reply carries quests.
        call.Account.Quests.RecordBest(QuestType.ADD_FRIEND, friendships.Count(friendship => friendship.IsAccepted));
        // ChangedQuests has to follow RecordBest, or a friend quest completed just now would be
        // missing from this reply.
        return new
        {
            list = friendships.ConvertAll(friendship => Entry(friendship, platformFriends, call.Now)),
            updateQuests = Replies.ChangedQuests(call.Account),
        };
    }

    public static object? ChangeRelation(Call call)
    {
        var friendships = call.Services.Friendships;
        // The word only selects the method here, and the call comes later. An unknown word is
        // therefore refused before the other account is looked up.
        Action<Account, Account> change = call.Text("relation_status") switch
        {
            Requested => friendships.Request,
            Following => friendships.Accept,
            Rejected => friendships.Remove,
            _ => throw Refusal.Malformed(),
        };

        var other = call.Services.Accounts.Find(call.Text("other_id"));
        // Accounts are compared by number, so players cannot befriend themselves. An unknown id
        // gets the same refusal.
        if (other is null || other.Number == call.Account.Number)
            throw new Refusal(CANNOT_FIND_PVP_FRIEND);
        change(call.Account, other);
        // With null the reply has no members besides "errcode", so the client sees the new
        // relation only when it asks for the list.
        return null;
    }

    /// <summary>
    /// A friendship that is not accepted is shown as a request. Removed ones have no word here, so
    /// "reject" occurs only in requests.
    /// </summary>
    private static object Entry(Friendship friendship, string[] platformFriends, DateTime now) => new
    {
        follower_id = $"{friendship.Other.Id}",
        nickname = friendship.Nickname,
        country = friendship.Other.Country,
        platform = friendship.Other.Platform,
        platform_id = friendship.Other.PlatformId,
        platform_friend = platformFriends.Contains(friendship.Other.FacebookUser),
        profile_image_url = friendship.Other.PortraitUrl,
        relation_status = friendship.IsAccepted ? Following : Requested,
        win = friendship.Wins,
        lose = friendship.Losses,
        draw = friendship.Draws,
        following_date = friendship.Since,
        login_date = friendship.LastLogin ?? now, // bots never log in and are always online
    };
}
