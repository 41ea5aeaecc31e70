using Climbrace.Backend.Accounts;

namespace Climbrace.Kit;

/// <summary>Two players in the lobby with the same gold, who race each other for the first stage's stake.</summary>
public sealed class Duel : IDisposable
{
    public const int StartGold = 1000;
    public const int Stake = 100;

    /// <summary>The pot without the fee and the winner's own stake.</summary>
    public const int Profit = 90;

    public Duel(Action<Account>? prepareBob = null)
    {
        Bob = World.AddClient("bob");
        Ann.EnterLobby(account => account.WithGold(StartGold));
        Bob.EnterLobby(account =>
        {
            account.WithGold(StartGold);
            prepareBob?.Invoke(account);
        });
    }

    public TestWorld World { get; } = TestWorld.Start();
    public TestClient Ann => World.Client;
    public TestClient Bob { get; }

    public void Search()
    {
        Ann.StartSearch();
        Bob.StartSearch();
    }

    /// <summary>Befriends the two. Then Ann invites Bob, who accepts.</summary>
    public void StartFriendMatch()
    {
        Ann.Befriend(Bob);
        Ann.OpenFriendList();
        Ann.Invite(Bob.Id);
        Bob.Driver.Tap("Popup_ChoosePlay/Accept");
    }

    /// <summary>Plays up to the rematch offer. Ann wins, because Bob gives up.</summary>
    public void PlayToRematchOffer()
    {
        Search();
        Bob.GiveUp();
        WaitForRematchOffers();
    }

    public void WaitForRematchOffers()
    {
        Ann.WaitForRematchOffer();
        Bob.WaitForRematchOffer();
    }

    /// <summary>Each client's model must hold this gold, and so must the server.</summary>
    public void AssertGold(int annChange, int bobChange)
    {
        int[] expected = [StartGold + annChange, StartGold + bobChange];
        Assert.Equal(expected, World.Clients.Select(client => client.ReadAccount(account => account.Wallet.Gold)));
        Assert.Equal(expected, World.Clients.Select(client => client.User.aGold));
    }

    /// <summary>Checks the gold as the scene settled it, then leaves and checks what both lobbies show.</summary>
    public void LeaveAndAssertGold(int annChange, int bobChange)
    {
        AssertGold(annChange, bobChange);
        foreach (var client in World.Clients)
        {
            client.LeaveMatching();
            Assert.Equal($"{client.User.aGold:N0}", client.Driver.TextOf("GoldField/Amount"));
        }
        AssertGold(annChange, bobChange);
    }

    public void Dispose() => World.Dispose();
}
