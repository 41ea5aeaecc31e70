/*
 * Checks how friend requests are made, accepted, rejected and limited between Ann, other players
 * and bots. One request, requestfriend, carries each of these steps, told apart by
 * relation_status, and friendlist shows the outcome from either side. The limit on friends is
 * reached through FillFriendList, which writes most of the friendships straight into the store.
 */
using Climbrace.Kit;
using static Climbrace.Rules.Protocol.ERRCODE;

namespace Climbrace.Backend.Tests.Requests;

public class FriendTests : RequestTests
{
    /// <summary>
    /// Each step is a sender and a status, and the other player is the target. In "ann request, bob
    /// request" the crossing requests make both friends, just as an answer of "following" does. A
    /// reject clears both lists, even after acceptance.
    /// </summary>
    [Theory]
    [InlineData("ann request", "", "request")]
    [InlineData("ann request, ann request", "", "request")]
    [InlineData("ann request, bob following", "following", "following")]
    [InlineData("ann request, bob request", "following", "following")]
    [InlineData("ann request, bob following, ann request", "following", "following")]
    [InlineData("ann request, bob reject", "", "")]
    [InlineData("ann request, bob following, ann reject", "", "")]
    public void EachListShowsFriendsAndIncomingRequests(string steps, string annSees, string bobSees)
    {
        var bob = Server.AddPlayer();

        foreach (string[] step in steps.Split(", ").Select(step => step.Split(' ')))
        {
            var (sender, other) = step[0] == "ann" ? (Ann, bob) : (bob, Ann);
            sender.Do("requestfriend", new { other_id = other.Id, relation_status = step[1] });
        }

        Assert.Equal((annSees, bobSees), (Relations(Ann), Relations(bob)));

        // The statuses are joined without a separator, so a duplicate entry would show up as
        // "requestrequest" and fail the comparison.
        static string Relations(ApiPlayer player) => string.Concat(
            player.Do("friendlist", "platform_friends=[]").Items("list").Select(entry => entry.Text("relation_status")));
    }

    [Fact]
    public void APlayerCannotBefriendThemselvesOrAcceptTheirOwnRequest()
    {
        string bob = Server.AddPlayer().Id;
        // With Ann's own request waiting, the refusal below shows that only the other side may
        // accept it.
        Ann.Do("requestfriend", new { other_id = bob, relation_status = "request" });

        AssertRefused(
            CANNOT_UPDATE_PVP_FRIEND_STATUS, "requestfriend", new { other_id = bob, relation_status = "following" });
        AssertRefused(CANNOT_FIND_PVP_FRIEND, "requestfriend", new { other_id = Ann.Id, relation_status = "request" });
    }

    [Fact]
    public void AHundredRequestsCanWaitForOnePlayer()
    {
        string bob = Server.AddPlayer().Id;
        var request = new { other_id = bob, relation_status = "request" };
        // Each request needs a sender of its own, because a repeated one does not add an entry.
        // Ann's is then the 101st.
        for (int i = 0; i < 100; i++)
            Server.AddPlayer().Do("requestfriend", request);

        AssertRefused(CANNOT_CREATE_PVP_FRIEND, "requestfriend", request);
    }

    [Theory]
    [InlineData("ann", false, "bob", "request")]
    [InlineData("bob", false, "bob", "request")]
    [InlineData("ann", false, "bot", "request")]
    [InlineData("ann", true, "bob", "request")]
    [InlineData("ann", true, "bob", "following")]
    [InlineData("bob", true, "bob", "following")]
    public void NeitherSideCanGetMoreThan200Friends(string full, bool hasBobAsked, string target, string relation)
    {
        var bob = Server.AddPlayer();
        // Bob has to ask before the list is filled, since a full player can no longer be sent a
        // request.
        if (hasBobAsked)
            bob.Do("requestfriend", new { other_id = Ann.Id, relation_status = "request" });
        FillFriendList(full == "ann" ? Ann : bob);

        // Bot 17 is not yet a friend; FillFriendList has already used bot 1.
        string id = target == "bob" ? bob.Id : "17";
        AssertRefused(
            CANNOT_CREATE_PVP_FRIEND, "requestfriend", new { other_id = id, relation_status = relation });
    }

    [Fact]
    public void BotsAcceptAtOnceAndCountForTheAchievement()
    {
        // Nobody answers for the bots, yet three requests are enough to complete quest 30_601.
        foreach (string bot in new[] { "1", "17", "60" })
            Ann.Do("requestfriend", new { other_id = bot, relation_status = "request" });

        var reply = Ann.Do("friendlist", "platform_friends=[]");

        Assert.Equal(("Bot Pebble 60", "BOT"), (reply.Text("list.2.nickname"), reply.Text("list.2.platform")));
        Assert.Equal((30_601, 1), (reply.Int("updateQuests.0.quest_id"), reply.Int("updateQuests.0.complete")));
    }

    private void FillFriendList(ApiPlayer player)
    {
        long? owner = Server.Store.QueryNumber("SELECT account FROM member WHERE id = $1", player.Id);
        // Numbers 1001 to 1199 make 199 friends. The rows are written from the owner's side only.
        for (int friend = 1001; friend < 1200; friend++)
        {
            Server.Store.Execute("INSERT INTO account (number, nickname) VALUES ($1, '')", friend);
            Server.Store.Execute(
                "INSERT INTO friendship (owner, other, is_accepted, since) VALUES ($1, $2, 1, '')", owner, friend);
        }
        // Going through the server for the last one also proves that 200 friends are still
        // allowed.
        player.Do("requestfriend", new { other_id = "1", relation_status = "request" }); // the 200th
    }
}
