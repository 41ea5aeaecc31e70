namespace Climbrace.Kit.Monkey;

/// <summary>Signing in with the simulated social network, logging out, and another device of the same player.</summary>
internal static class AccountEvents
{
    public static readonly MonkeyEvent[] All =
    [
        new("sign in with a social account", SignIn),
        new("sign in with a social account", SignIn),
        new("sign in with a social account", SignIn),
        new("log out", LogOut),
        new("delete the account", DeleteAccount),
        new("play on another device", PlayOnAnotherDevice),
    ];

    private static readonly (string Id, string Name)[] Users = [("9001", "Ann"), ("9002", "Bob"), ("9003", "Cleo")];

    private static void SignIn(MonkeyPlayer player)
    {
        player.CloseEverything();
        InterruptSomeRequest(player);
        player.TryTaps("LobbyButtons/FreeCharge", "Social/Go", $"SimulatedLogin/{player.Pick(Users).Name}");
    }

    private static void LogOut(MonkeyPlayer player)
    {
        player.CloseEverything();
        player.TryTaps("TopSection/Options", "LogOut");
        player.Tester.Wait(seconds: 5);
        InterruptSomeRequest(player);
        player.TryTaps(player.Pick("Ui_Login_Guest", "Ui_Login_Facebook"), $"SimulatedLogin/{player.Pick(Users).Name}");
    }

    private static void DeleteAccount(MonkeyPlayer player)
    {
        const int maxScrollFrames = 120;

        var driver = player.Client.Driver;
        player.CloseEverything();
        player.TryTaps("TopSection/Options");
        // The last row of a list. Each search for its position scrolls towards it.
        for (int frame = 0; frame < maxScrollFrames && driver.FindTapPosition("DeleteAccount") is null; frame++)
            player.Tester.Wait(TestWorld.FrameSeconds);
        player.TryTaps("DeleteAccount", "Popup_Common/Ok");
        InterruptSomeRequest(player);
        player.TryTaps("Popup_Common/Ok");
    }

    /// <summary>A sign-in takes about eight requests, of which each may fail or be the process's last.</summary>
    private static void InterruptSomeRequest(MonkeyPlayer player)
    {
        int after = player.Random.Next(9);
        player.Pick(
            () => { },
            () => player.Requests.Fail(count: 1, after),
            () => player.KillAfterRequest(frames: player.Random.Next(3), after))();
    }

    /// <summary>Takes over the user's session, or creates an account that conflicts with this player's.</summary>
    private static void PlayOnAnotherDevice(MonkeyPlayer player)
    {
        string user = player.Pick(Users).Id;
        string token;
        using (player.World.EnterBackend())
            token = player.World.Servers.Facebook.IssueToken(user);
        var device = new ApiPlayer(player.World.Handle);
        device.SignIn(new { provider = "FB", serial = user, token });
        device.LogIn();
    }
}
