
/*
 * Checks how a player's name is typed, refused, sent and shown. The constructor enters the lobby
 * and opens the name popup before every test case, so each begins with the popup in front; the
 * client, driver and user come from RewardTest.
 */
namespace Climbrace.Online.Tests;

public sealed class NicknameTests : RewardTest
{
    public NicknameTests()
    {
        Client.EnterLobby();
        Driver.Tap("TopSection/Profile");
    }

    /// <summary>
    /// A double tap must send one request. The last case shows the length limit: 16 typed letters
    /// are stored as the first 12.
    /// </summary>
    [Theory]
    [InlineData("Mira_Bel", "Mira_Bel")]
    [InlineData("किरण", "किरण")] // contains a spacing mark
    [InlineData("Abcdefghijklmnop", "Abcdefghijkl")]
    public void ANameIsSentOnceAndShownInTheTopBar(string typed, string stored)
    {
        Driver.Type("Popup_ChangeName/Input", typed);
        Driver.DoubleTap("Popup_ChangeName/Ok");
        Driver.WaitUntilGone("Popup_ChangeName/Ok");

        Driver.WaitFor(stored);
        Assert.Equal(stored, Client.ReadAccount(account => account.Nickname));
        Assert.Equal(1, Client.Wire.Count("changenickname"));
        AssertLobbyResponds();
    }

    [Fact]
    public void ARefusedNameIsNotSentUntilItIsCorrected()
    {
        foreach (string name in new[] { "Mira 7", "a-b", "<b>", "😀" })
        {
            Driver.Type("Popup_ChangeName/Input", name);
            Driver.Tap("Popup_ChangeName/Ok");
            Driver.WaitFor("PopUp_NameChangeWarning_Info");
            // Typing after a refusal must replace the warning with the normal hint. "Mira" is
            // never confirmed, so the request count stays 0.
            Driver.Type("Mira");
            Driver.WaitFor("PopUp_NameChange_Info");
        }

        Driver.Tap("Popup_ChangeName/Edit");
        Driver.Tap("Popup_ChangeName/Close");
        Assert.Equal((0, "Ann"), (Client.Wire.Count("changenickname"), User.aDisplayName));
        AssertLobbyResponds();
    }

    [Fact]
    public void TypingReplacesTheFirstNameOfAGuest()
    {
        // Types without choosing a field first, so the popup must already be taking input. The
        // exact comparison fails if the text is added to the old name.
        Client.Host.Type("Mira");
        Driver.Press(Key.Return);

        Driver.WaitUntil(() => User.aDisplayName == "Mira");
    }

    [Fact]
    public void EscapeLeavesAGuestsFirstNameWithoutRefusingIt()
    {
        Driver.Tap("Popup_ChangeName/Close");
        using (Client.Enter())
            User.SetDisplayName("Player0042");
        Driver.Tap("TopSection/Profile");
        Driver.WaitFor("Popup_ChangeName/Ok");
        Client.Host.Type("Mi");

        // The first press only ends the typing, and the hint must not turn into a warning; the
        // second closes the popup.
        Driver.PressBack();
        Driver.WaitFor("PopUp_NameChange_Info");
        Driver.PressBack();
        Driver.WaitUntilGone("Popup_ChangeName/Ok");
    }
}
