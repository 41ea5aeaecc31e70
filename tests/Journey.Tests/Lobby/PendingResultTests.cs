/*
 * Leaves a match open by killing the client during a race or search, then launches it again and
 * checks how the lobby settles the matter: by waiting, updating the balance, retrying, restarting
 * or quitting. CrashDuringARace prepares the case in which a human opponent is still racing. The
 * other tests race a bot, stop before the race or withhold the lobby server's traffic through
 * IsHeld and Drops, which must be set before the launch to catch the first request.
 */
using Climbrace.Game.Lobby;
using Climbrace.Game.Matching;

namespace Climbrace.Journey.Tests.Lobby;

/// <summary>The chain's step that waits for a match that the player left unfinished.</summary>
public sealed class PendingResultTests : LobbyTest
{
    private const string RetryText = "Popup_Network_Error_Retry_Status";

    [Fact]
    public void APlayerWhoCrashedWaitsForTheResultAndThenGetsTheLobby()
    {
        var opponent = CrashDuringARace();
        // Written to the server's account while the client waits, so the win count of 1 asserted
        // below can only come from loading the player again after the result.
        Client.ChangeAccount(account => account.Channels.Wins[2] = 1); // as the race itself may change

        opponent.GiveUp();
        Driver.WaitUntil(() => Scenes.FindOfType<WaitResultPopup>() is null, timeoutSeconds: 150);
        Client.DismissLobbyPopups();

        Assert.Equal($"{Client.ReadAccount(account => account.Wallet.Gold):N0}", Driver.TextOf("GoldField/Amount"));
        Assert.Equal((1, 1), (User.aPlayCount, User.GetChannelData(2)!.vWin));
        AssertLobbyResponds();
    }

    /// <summary>A bot does not wait, so neither does the player. The run counts up to the crash.</summary>
    [Fact]
    public void AWinnerWhoCrashesInARaceAgainstABotFindsThePrizeInTheLobby()
    {
        Client.RaceStyle = RaceStyle.Skilled;
        Client.EnterLobby();
        int gold = User.aGold;
        Client.StartSearch();
        Client.WaitForRace();
        // The distance run by the time of the crash decides the race, so the skilled runner needs
        // this long to earn the prize.
        Driver.Wait(50);

        Client.Kill();
        Client.Launch();
        Client.WaitForLobby();

        Assert.Equal((gold + Duel.Profit, $"{gold + Duel.Profit:N0}"), (User.aGold, Driver.TextOf("GoldField/Amount")));
    }

    /// <summary>The login's balances still lack the stake, and no later reply would correct them.</summary>
    [Fact]
    public void ARaceThatEndsBetweenTheLoginAndTheLobbyIsAddedToTheBalance()
    {
        Client.EnterLobby();
        int gold = User.aGold;
        Client.StartSearch();
        Client.WaitForRace();
        Client.Kill();
        Client.Launch();
        // The first friend list request came from the earlier session and the second from this
        // launch. At that point the login's balances are in, but the lobby is not yet up.
        Driver.WaitUntil(() => Client.Wire.Count("friendlist") == 2);

        // Restarting the servers ends the open race and returns the stake, so the balance must be
        // back at its value before the search.
        World.RestartServers();
        Client.WaitForLobby();

        Assert.Equal((gold, $"{gold:N0}"), (User.aGold, Driver.TextOf("GoldField/Amount")));
    }

    [Fact]
    public void ARefundReachesAPlayerWhoHasLeftForTheShop()
    {
        Client.EnterLobby();
        Client.StartSearch();
        Driver.WaitUntil(() => Client.Lobby.Received.Any(frame => frame.Contains("matchinfo")));
        // The client dies after the match was announced but before it enters the race.
        Client.Kill(); // the race is refunded, because nobody enters it
        // Clears the first session's frames, so that the count below sees only requests made after
        // the launch.
        Client.Lobby.ClearRecords();
        Client.Lobby.Drops = frame => frame.Contains("matchsession");
        Client.Launch();
        Driver.WaitUntil(() => Client.Lobby.Count("matchsession") > 0, timeoutSeconds: 15);

        Driver.Tap("GoldField");
        // Frames pass again only once the player is in the shop, so the refund has to arrive
        // outside the main lobby menu.
        Client.Lobby.Drops = _ => false;
        Driver.Wait(8);

        Assert.Equal(Client.ReadAccount(account => account.Wallet.Gold), User.aGold);
    }

    [Fact]
    public void ReloadingThePlayerKeepsTheQuestPopupOfANewDay()
    {
        Client.LogIn();
        // The flag stands for a new day whose quest popup is still due, and reloading the player
        // must not clear it.
        User.SetReset(true);

        PVPLobbyMgr.ReloadUser(_ => { });
        Client.Settle();

        Assert.True(User.aIsReset);
    }

    [Theory]
    [InlineData("Popup_WaitResult/Close")]
    [InlineData(null)]
    public void NotWaitingQuits(string? button)
    {
        CrashDuringARace();

        TapOrPressBack(button);
        Driver.Wait(.5);

        Assert.Equal(["quit"], Client.Host.ProcessCalls);
    }

    [Fact]
    public void ANewDayEndsTheWaitWithoutQuitting()
    {
        Driver.ExpectedErrors.Add("RemoveItem()"); // clearing the popups logs it
        CrashDuringARace();

        // The day passes while the app is paused, so the client discovers it on resuming.
        Device.Pause(true);
        World.Skip(TimeSpan.FromHours(24));
        Device.Pause(false);
        // Login one is the first start, two the launch after the crash, and three the restart that
        // the new day causes.
        Driver.WaitUntil(() => Client.Wire.Count("login") == 3);
        Driver.Wait(1);

        Assert.Empty(Client.Host.ProcessCalls);
        Assert.True(Client.IsInLobby);
    }

    [Theory]
    [InlineData("Popup_Common/Ok")]
    [InlineData(null)]
    public void WithoutTheLobbyServerTheStepRetriesSilentlyAndThenAsks(string? button)
    {
        Client.Lobby.IsHeld = true;
        Client.StartInLobby();
        Driver.Wait(3);
        // After three seconds without a connection nothing may be shown yet. The question comes
        // only when the silent attempts are used up.
        Assert.False(Driver.IsVisible(RetryText));
        Driver.WaitFor(RetryText);

        TapOrPressBack(button);
        Driver.Wait(.5);
        // The server is still held, so answering the question only brings it back. The next answer
        // follows the release and succeeds.
        Assert.True(Driver.IsVisible(RetryText));

        Client.Lobby.IsHeld = false;
        Driver.Wait(.5);
        TapOrPressBack(button);
        Client.DismissLobbyPopups();
        // The attempts made while the server was held must not add requests of their own.
        Assert.Equal(1, Client.Lobby.Count("matchsession"));
        AssertLobbyResponds();
    }

    /// <summary>
    /// A player who stays logs in a second time, which shows the restart. One who has gone to the
    /// shop is left alone, so the first login remains the only one.
    /// </summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void NoAnswerRestartsTheClientUnlessThePlayerHasLeftForTheShop(bool opensShop, int logins)
    {
        Client.Lobby.Drops = frame => frame.Contains("matchsession");
        Client.StartInLobby();
        Driver.WaitUntil(() => Client.Lobby.Count("matchsession") == 1);

        if (opensShop)
            Driver.Tap("GoldField");
        Driver.Wait(2);
        Client.Lobby.Drops = _ => false;
        Driver.Wait(5);

        Assert.Equal(logins, Client.Wire.Count("login"));
        Client.DismissLobbyPopups();
    }

    /// <summary>Returns the opponent, who is still racing.</summary>
    private TestClient CrashDuringARace()
    {
        var opponent = World.AddClient("bob");
        opponent.RaceStyle = RaceStyle.Skilled;
        Client.EnterLobby();
        opponent.EnterLobby();
        Client.StartSearch();
        opponent.StartSearch();
        Client.WaitForRace();

        // Only this client dies. The opponent races on, which keeps the match open and the waiting
        // popup up.
        Client.Kill();
        Client.Launch();
        Driver.WaitFor("Popup_WaitResult", timeoutSeconds: 15);
        return opponent;
    }
}
