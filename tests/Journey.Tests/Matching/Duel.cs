using Climbrace.Backend.Accounts;
using Climbrace.Game.LobbyNet;

namespace Climbrace.Journey.Tests.Matching;

/// <summary>Two players in the lobby with the same gold, who race each other for the first stage's stake.</summary>
internal sealed class Duel : IDisposable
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

    /// <summary>Befriends the two and does what the invitation's popups do when Bob accepts.</summary>
    public void StartFriendMatch()
    {
        var (ann, bob) = (Ann.ReadAccount(account => account), Bob.ReadAccount(account => account));
        using (World.EnterBackend())
        {
            World.Servers.Services.Friendships.Request(ann, bob);
            World.Servers.Services.Friendships.Accept(bob, ann);
        }
        Bob.User.SetFriendData(Bob.Ask((network, done) => network.Request_FriendList([], done)).Reply);
        Bob.Manager.vGameAlarm.ExecutePause(true);

        GameSocketNetwork.main!.Request_FriendMatch(bob.Id, Ann.User.aPlayerCharacter);
        World.Run(.2);
        using (Bob.Enter())
            GameSocketNetwork.main!.Request_ResultFriendMatch(ann.Id, pResult: 0, Bob.User.aPlayerCharacter);
        World.Run(.2);
        foreach (var (client, friend) in new[] { (Ann, bob), (Bob, ann) })
        {
            using var scope = client.Enter();
            client.User.SetPlayerVuzaMap(client.User.aFriendMatchVuzaMapSpec, pIsFriendMatch: true);
            client.Manager.SetFriendMatch(true, friend.Id);
            client.Manager.StartGame();
        }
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
