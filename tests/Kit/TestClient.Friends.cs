using System.Text.Json.Nodes;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Social;

namespace Climbrace.Kit;

// The friend list and invitations.
public sealed partial class TestClient
{
    /// <summary>Befriends the two on the backend and updates both clients, which must be in the lobby.</summary>
    public void Befriend(TestClient other)
    {
        ReceiveFriendRequest(other.Id);
        other.ReceiveFriendRequest(Id);
        FetchFriends();
        other.FetchFriends();
    }

    /// <summary>Stores a request on the backend. If this player has asked the sender too, they become friends.</summary>
    public void ReceiveFriendRequest(string senderId)
    {
        var receiver = ReadAccount(account => account);
        using var scope = World.EnterBackend();
        var services = World.Servers.Services;
        services.Friendships.Request(services.Accounts.Find(senderId)!, receiver);
    }

    public void FetchFriends()
    {
        using var scope = Enter();
        User.SetFriendData(Ask((network, done) => network.Request_FriendList([], done)).Reply);
        GameSocketNetwork.main!.Request_ConnectedFriends();
        Driver.Wait(.2);
    }

    /// <summary>Replaces the client's friend table, without the backend. The ids count from 5001.</summary>
    public void PretendFriends(IEnumerable<string> nicknames, Action<int, JsonObject>? adjust = null)
    {
        using var scope = Enter();
        User.SetFriendData(new() { ["list"] = new JsonArray([.. nicknames.Select(Entry)]), ["updateQuests"] = null });

        JsonNode Entry(string nickname, int index)
        {
            var entry = new JsonObject
            {
                ["follower_id"] = $"{5001 + index}",
                ["nickname"] = nickname,
                ["country"] = "FR",
                ["platform"] = "guest",
                ["platform_id"] = "",
                ["platform_friend"] = false,
                ["profile_image_url"] = "",
                ["relation_status"] = "following",
                ["win"] = 12,
                ["lose"] = 8,
                ["draw"] = 1,
                ["following_date"] = "2026-03-01T09:00:00Z",
                ["login_date"] = "",
            };
            adjust?.Invoke(index, entry);
            return JsonNode.Parse(entry.ToJsonString())!;
        }
    }

    /// <summary>Opens the list as a player who has already seen its guide.</summary>
    public void OpenFriendList()
    {
        using var scope = Enter();
        Preferences.SetInt(FriendCounsel.cFriend_Counsel, 1);
        Driver.Tap("TopSection/Friends");
        Driver.WaitFor("Popup_FriendList/Find");
    }

    /// <summary>Searches for an id from the open friend list.</summary>
    public void SendFriendRequest(string id)
    {
        Driver.Tap("Popup_FriendList/Find");
        Driver.Type("FindFriendPopup/Input", id);
        Driver.Tap("FindFriendPopup/Find");
    }

    /// <summary>Invites a friend from the open friend list.</summary>
    public void Invite(string friendId) => Driver.Tap($"Friend{friendId}/Play");
}
