using Climbrace.Game.App;
using Climbrace.Game.Services;

namespace Climbrace.Kit;

// The simulated ad and social networks, and the way to them through the free-reward popup.
public sealed partial class TestClient
{
    public AdNetworkSimulator AdNetwork => (AdNetworkSimulator)Manager.vFyber.vNetwork;

    public GameFaceBook Facebook
    {
        get
        {
            using var scope = Enter();
            return (GameFaceBook)Manager.GetPlatformProtocol(GamePlatformProtocol.PLATFORM_TYPE.FACEBOOK)!;
        }
    }

    /// <summary>Opens the free-reward popup from the lobby, and closes the social prompt if it appears.</summary>
    public void OpenFreeRewards()
    {
        Driver.Tap("LobbyButtons/FreeCharge");
        Driver.Wait(.5);
        if (Driver.IsVisible("FaceBookPopup"))
            Driver.Tap("FaceBookPopup/Close");
    }

    /// <summary>Signs a guest in the lobby in as a simulated user, and steps until the lobby has been reloaded.</summary>
    public void LinkSocialAccount(string user)
    {
        OpenFreeRewards();
        Driver.Tap("Social/Go");
        Driver.Tap($"SimulatedLogin/{user}");
        Driver.WaitUntil(() => Scenes.FindOfType<OfferWallPopup>() is null);
    }

    /// <summary>Links the account and collects the reward for the first social login, if it is due.</summary>
    public void EnterLobbyAs(string user)
    {
        LinkSocialAccount(user);
        DismissLobbyPopups();
        Driver.Wait(.5);
        if (Driver.IsVisible("Popup_Reward_Small"))
            Driver.Tap("Popup_Reward_Small/Ok");
    }
}
