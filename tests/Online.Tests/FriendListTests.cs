/*
 * Works through the friend list of one client: searching, answering requests, the guide, long
 * lists and invitations. The constructor enters the lobby before each test. Some friends are known
 * to the server, such as the bot 17, while PretendFriends puts invented ones into the client's
 * list, numbered from 5001. Refusals are either queued on Client.Wire or follow from friends that
 * the server can't find.
 */
using Climbrace.Game.Social;

namespace Climbrace.Online.Tests;

public sealed class FriendListTests : LobbyTest
{
    public FriendListTests() => Client.EnterLobby();

    [Fact]
    public void ABotAcceptsARequestAndAnInvitation()
    {
        Client.OpenFriendList();
        Client.SendFriendRequest("17");
        Driver.Tap("TempPanel_Ok");
        Driver.WaitFor("Connected_Friend");
        string name = Driver.TextOf("Friend17/Name");
        // Compared again after the race, because a match against a friend must leave the gold as
        // it was.
        int gold = User.aGold;

        Client.Invite("17");
        Client.GiveUp();
        Client.WaitForRematchOffer();

        Assert.StartsWith("Bot", name);
        Assert.Equal(name, Driver.TextOf("Opponent/Name"));
        Client.LeaveMatching();
        Assert.Equal(gold, User.aGold);
        AssertLobbyResponds();
    }

    [Fact]
    public void TheSearchRefusesTheOwnIdLocallyAndReportsRefusals()
    {
        Client.OpenFriendList();
        // The trailing space must not hide that this is the player's own id. The count of zero
        // shows that the check happens before a request is sent.
        Client.SendFriendRequest($"{Client.Id} ");
        Driver.WaitFor("Popup_CanNotRequest_MySelf");
        Assert.Equal(0, Client.Wire.Count("requestfriend"));
        Driver.Tap("TempPanel_Ok");

        Driver.Type("FindFriendPopup/Input", "999");
        Driver.Tap("FindFriendPopup/Find");
        Driver.WaitFor("Popup_NotFound_Friend");
        Driver.Tap("TempPanel_Ok");

        Client.Wire.Next("requestfriend", Fault.Refuse(701));
        Client.SendFriendRequest("999");
        Driver.WaitFor("Ui_Friends_Full");
        Driver.Tap("TempPanel_Ok");

        Driver.Tap("Popup_FriendList/Close");
        AssertLobbyResponds();
    }

    [Fact]
    public void RequestsOpenFirstAndARefusedAnswerLeavesTheRow()
    {
        Client.ReceiveFriendRequest(World.AddClient("bob").Id);
        Client.FetchFriends();
        Client.OpenFriendList();
        Driver.Tap("Request/Reject");
        Driver.WaitFor("NoRequestFriend");
        // Fetched again so that the empty list is the server's answer and not just a row removed
        // on the screen.
        Client.FetchFriends();
        Assert.Empty(User.aPlayerFriendList);
        Driver.PressBack();

        // Ghost exists in the client's list alone, so accepting fails at the server. The row must
        // outlast this error and the queued refusal.
        Client.PretendFriends(["Ghost"], (_, friend) => friend["relation_status"] = "request");
        Client.OpenFriendList();
        Driver.Tap("Request/Accept");
        Driver.WaitFor("UNKNOWN ERROR : CANNOT_FIND_PVP_FRIEND");
        Driver.Tap("TempPanel_Ok");

        Client.Wire.Next("requestfriend", Fault.Refuse(701));
        Driver.Tap("Request/Accept");
        Driver.WaitFor("Ui_Friends_Full");
        Driver.Tap("TempPanel_Ok");
        Driver.WaitFor("Ghost");
    }

    [Fact]
    public void TheGuideIgnoresTapsWhileItFadesInAndIsShownOnce()
    {
        User.SetFriendListUpdate(true); // the list is fetched and refreshed below the guide
        Driver.Tap("TopSection/Friends");
        // The tap at .6 seconds falls into the fade and must not close the guide, which is closed
        // by its button afterwards. On the second visit Share is reached directly, with no guide
        // to close.
        Driver.Wait(.6);
        Driver.Tap(new System.Numerics.Vector2(360, 640));
        Driver.Wait(1.5);
        Driver.Tap("FriendCounsel/Close");
        Driver.Tap("Popup_FriendList/Close");

        Driver.Tap("TopSection/Friends");
        Driver.Tap("Share");
        Driver.WaitFor("Ui_Copied");
        Assert.EndsWith(Client.Id, Device.Process.Clipboard);
    }

    [Fact]
    public void PlatformFriendsComeFirstCannotBeRemovedAndALongListReusesItsRows()
    {
        // Index 0 becomes friend 5001 and index 999 friend 6000. The platform friend is thus last
        // in the data, and as the names are equal, only its kind can bring it to the top.
        Client.PretendFriends(
            Enumerable.Repeat("Pat", 1000), (index, friend) => friend["platform_friend"] = index == 999);
        Client.OpenFriendList();
        Driver.WaitFor("Friend6000/Name");
        Driver.Tap("Manage");
        Driver.WaitFor("Friend5001/Erase");

        var popup = Scenes.FindOfType<FriendListPopup>()!;
        // Zero is the lower end of the list: 5999 comes into view and 6000 leaves it.
        popup.vScrollViewRecycleList.aVerticalNormalizedPosition = 0;

        Driver.WaitFor("Friend5999/Erase");
        Assert.False(Driver.IsVisible("Friend6000/Name"));
        // A thousand friends must share fewer than thirty row objects, counting inactive ones.
        Assert.InRange(popup.Object.AllInChildren<FriendListItem>(includeInactive: true).Count, 5, 29);
    }

    [Fact]
    public void AFriendWhoComesOnlineCanBeInvitedAndMarkupInTheNameStaysText()
    {
        // Holds a tag and a placeholder, so it is spoiled if it is parsed as markup or formatted
        // twice.
        const string name = "</color><color=#FF0000>{0}";
        Client.PretendFriends([name]);
        Client.OpenFriendList();
        Driver.Wait(1);
        // The friend is still offline here, so the tap must send nothing until the injected alarm
        // reports the connection.
        Driver.Tap(Driver.PositionOf("Friend5001/Play"));
        Assert.Equal(0, Client.Lobby.Count("friendmatch"));
        Assert.Equal(name, Driver.TextOf("Friend5001/Name"));

        Client.Lobby.Inject("connectedalarm", """{"friendid":"5001"}""");
        Client.Invite("5001");

        Driver.WaitFor($"{name} cannot race right now.");
    }
}
