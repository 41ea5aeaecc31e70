/*
 * Runs one race between two clients and checks that an accessory worn by one player acts alike in
 * both simulations. The test gives Bob the necklace on the server, has him equip it through the
 * menu, starts the search and polls two observers of Bob, one in either client, until the race
 * scene is gone in both. The observers keep their own count and peak height, so the results can
 * still be compared once the player object is gone.
 */
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Matching.MatchingMgr;
using static Climbrace.Kit.AccessoryActions;

namespace Climbrace.Journey.Tests.Economy;

public sealed class AccessoryRaceTests
{
    [Fact]
    public void AnAccessoryWorksInTheNextRaceOnBothClientsAndInTheServersReplay()
    {
        // It strengthens every jump, so a simulation without it misses the platforms that the player aims at.
        int necklace = Necklace(Runner, grade: 4, effect: 3);
        using var duel = new Duel(prepareBob: account =>
        {
            account.Dress(Runner);
            account.Own(necklace);
        });
        var bob = duel.Bob;
        bob.Driver.Tap("BottomSection/Accessory");
        bob.Driver.Wait(.5);
        bob.TapAccessory(necklace);
        bob.Driver.Tap("AccItemSelect/Action");
        bob.Driver.Tap("BottomSection/Matching");
        bob.RaceStyle = RaceStyle.Skilled;

        duel.Search();
        bob.WaitForRace();
        var onOwnClient = new Observer(bob, bob.Id);
        var onOpponentsClient = new Observer(duel.Ann, bob.Id);
        // The single & evaluates both sides, so both observers take a sample on each poll; &&
        // would leave the second without samples while the first still returns false.
        bob.Driver.WaitUntil(() => onOwnClient.Update() & onOpponentsClient.Update(), timeoutSeconds: 120);
        bob.WaitFor(MatchingState.GameEndEvent);
        bob.Driver.Wait(1.5);

        Assert.True(onOwnClient is { Activations: > 10, Height: > 100 });
        Assert.True(onOpponentsClient.Activations > 10);
        Assert.Equal(onOwnClient.Height, onOpponentsClient.Height);
        Assert.Equal($"Bob {onOwnClient.Height}m", bob.Driver.TextOf("First"));
    }

    /// <summary>Follows one player in one client's simulation.</summary>
    private sealed class Observer
    {
        private readonly TestClient _client;
        private readonly VuzaPlayer _player;

        public Observer(TestClient client, string playerId)
        {
            // StageProtocol.main is static, so it is read inside the scope of the client whose
            // simulation is to be followed.
            using var scope = client.Enter();
            _client = client;
            _player = StageProtocol.main!.aProtocolUnit.Select(unit => unit!.aVuzaPlayer)
                .Single(player => player.aDuduID == playerId);
            _player.aVuzaObject.aOnAccOptionActivationDelegate += (_, _, _, _) => Activations++;
        }

        public int Activations { get; private set; }
        public int Height { get; private set; }

        /// <summary>Returns true once the race's scene is gone, and with it the player.</summary>
        public bool Update()
        {
            if (_client.Scene != "BattleStage")
                return true;
            // Keeps the peak: readings of 90, 104 and 101 leave Height at 104.
            Height = Math.Max(Height, _player.aRecordHeight);
            return false;
        }
    }
}
