/*
 * Shows the friend list first empty, then with pretended friends, and finally with a real second
 * client that answers and sends invitations. FriendList fills the client with made-up entries,
 * which is enough for pictures of rows and tabs. FriendInvitations needs finn as a live client,
 * because the request, the acceptance and the invitations pass between two players. Latin is
 * handed to the captures that show nicknames or scores.
 */
namespace Climbrace.Kit.Screens;

/// <summary>Tours of the friend list, invitations and the nickname change.</summary>
internal static class FriendTours
{
    // Nicknames and the score's "W: L: D:" are the same in every language.
    private const IssueKind Latin = IssueKind.Untranslated;

    [Tour]
    public static void FriendList(Tour tour)
    {
        var (client, driver) = (tour.Client, tour.Driver);
        client.EnterLobby();
        driver.Tap("TopSection/Friends");
        driver.Wait(1);
        tour.Capture("FriendCounsel", IssueKind.TextCovered, IssueKind.TextOverlap);
        driver.Tap("FriendCounsel/Close");
        tour.Capture("Popup_FriendList-empty");
        driver.Tap("Popup_FriendList/Find");
        driver.Type("FindFriendPopup/Input", "1073926408");
        tour.Capture("FindFriendPopup");
        driver.Tap("FindFriendPopup/Close");
        driver.Tap("Popup_FriendList/Close");

        // Matched by index with the nicknames below, so both lists need the same length and order.
        // Index 0 gives Finn, GB, as the one platform friend; index 6 gives Ploy, JP, as the one
        // open request.
        string[] countries = ["GB", "KR", "DE", "BR", "FR", "TH", "JP"];
        client.PretendFriends(["Finn", "Yuna", "Oskar", "Thiago", "Camille", "WWWWWWWWWWWW", "Ploy"], (index, friend) =>
        {
            friend["country"] = countries[index];
            friend["platform_friend"] = index == 0;
            friend["relation_status"] = index < 6 ? "following" : "request";
        });
        client.Lobby.Inject("connectedfriend", """{"friendid":"5001"}""");
        client.Lobby.Inject("connectedfriend", """{"friendid":"5002"}""");
        client.OpenFriendList();
        tour.Capture("Popup_FriendList-requests", Latin);
        driver.Tap("Tabs/Friends");
        tour.Capture("Popup_FriendList", Latin);
        driver.Tap("Manage");
        tour.Capture("Popup_FriendList-managing", Latin);
        // A second tap on the same button leaves managing mode before the next step.
        driver.Tap("Manage");
        driver.Tap("Share");
        tour.Capture("Popup_FriendList-copied", Latin, IssueKind.TextCovered, IssueKind.TextOverlap);
        driver.PressBack();

        driver.Tap("TopSection/Profile");
        tour.Capture("Popup_ChangeName", Latin);
        driver.Type("Popup_ChangeName/Input", "Mira 7!");
        tour.Capture("Popup_ChangeName-refused", Latin);
    }

    [Tour]
    public static void FriendInvitations(Tour tour)
    {
        var (client, driver) = (tour.Client, tour.Driver);
        var finn = tour.World.AddClient("finn");
        client.ReceiveFriendRequest(finn.Id);
        client.EnterLobby();
        finn.EnterLobby();
        client.OpenFriendList();
        driver.Tap("Request/Accept");
        tour.Capture("AcceptFriendPopup", Latin);
        driver.Tap("AcceptFriendPopup/Ok");
        driver.Tap("Tabs/Friends");
        finn.OpenFriendList();
        client.Invite(finn.Id);
        tour.Capture("RequestPlayPopup");
        finn.Driver.Tap("Popup_ChoosePlay/Reject");
        driver.Tap("TempPanel_Ok");
        driver.PressBack();

        // Now finn invites, so the client's own screen shows the choice that finn was given
        // before. The refusal and its panel have to be cleared first.
        finn.Invite(client.Id);
        tour.Capture("Popup_ChoosePlay");
    }
}
