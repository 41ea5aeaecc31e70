/*
 * Plays a random but repeatable session against a test world and throws when a check fails. Play
 * derives the scenario from the seed, Start prepares the accounts and wraps each client in a
 * player, and Run then hands out single moves, with a look at the backend's log after each. The
 * session's Random also seeds the players, so the order of its draws matters: one more draw
 * changes what an old seed replays.
 */
using Climbrace.Backend.Accounts;
using Climbrace.Backend.Storage;
using Climbrace.Game.Social;

namespace Climbrace.Kit.Monkey;

/// <summary>
/// One seeded play of the whole game by one or two <see cref="MonkeyPlayer"/>s. It ends in the lobby, with the backend's
/// audit.
/// </summary>
public sealed class MonkeySession
{
    public const int DefaultMoves = 300;

    private const int MovesPerDuel = 60;

    private readonly TestWorld _world;
    private readonly Random _random;
    private readonly List<MonkeyPlayer> _players = [];

    private MonkeySession(TestWorld world, int seed)
    {
        _world = world;
        _random = new(seed);
    }

    private enum Scenario { NewPlayer, MidGamePlayer, RichPlayer, TwoFriends }

    /// <summary>Plays one session. Consecutive seeds cycle through a new, a mid-game, a rich and two players.</summary>
    /// <exception cref="InvalidOperationException">A check failed. The message names the seed.</exception>
    public static MonkeyReport Play(int seed, int moves = DefaultMoves)
    {
        // Seed 6 gives 6 % 4 = 2, a rich player. A negative remainder names no scenario, and Start
        // then prepares a mid-game player.
        var scenario = (Scenario)(seed % Enum.GetValues<Scenario>().Length);
        try
        {
            // The setup has its own Random with the same seed, so its draws don't shift those of
            // the session.
            using var world = TestWorld.Start(seed, CreateSetup(new(seed)));
            var session = new MonkeySession(world, seed);
            session.Start(scenario);
            session.Run(moves);
            var user = world.Client.User;
            return new(world.Clock.Elapsed, world.Wire.Calls.Count, user.aPlayCount, user.aGold);
        }
        catch (Exception ex)
        {
            // The number of moves belongs to the replay, because it decides when the end checks
            // begin.
            throw new InvalidOperationException(
                $"Seed {seed} ({scenario}) failed; replay it with bench/monkey --seeds {seed} --moves {moves}\n"
                + ex.Message,
                ex);
        }
    }

    /// <summary>
    /// The zone is a whole number of hours from -11 to 13, as Next excludes its upper bound.
    /// </summary>
    private static ClientSetup CreateSetup(Random random) => new()
    {
        Height = random.GetItems([TestClient.StandardHeight, TestClient.TallHeight], 1)[0],
        Locale = random.GetItems(["en-US", "de-DE", "ja-JP", "th-TH", "pt-BR"], 1)[0],
        Zone = TimeZoneInfo.CreateCustomTimeZone("local", TimeSpan.FromHours(random.Next(-11, 14)), null, null),
    };

    private void Start(Scenario scenario)
    {
        var ann = _world.Client;
        switch (scenario)
        {
            case Scenario.NewPlayer:
                ann.RaceStyle = RaceStyle.Skilled; // only wins lead on
                ann.Launch();
                break;
            case Scenario.TwoFriends:
                var bob = _world.AddClient("bob", CreateSetup(_random));
                StartInLobby(ann, MakeMidGame);
                StartInLobby(bob, MakeMidGame);
                ann.Befriend(bob);
                break;
            default:
                StartInLobby(ann, scenario == Scenario.RichPlayer ? MakeRich : MakeMidGame);
                break;
        }
        // Creating a player hooks its checks into each frame of its client, so this follows the
        // setup, when both friends exist.
        _players.AddRange(_world.Clients.Select(client => new MonkeyPlayer(client, _random.Next())));
    }

    private void StartInLobby(TestClient client, Action<Account> prepare)
    {
        client.RaceStyle = _random.GetItems(Enum.GetValues<RaceStyle>(), 1)[0];
        client.StartInLobby(prepare);
        using var scope = client.Enter();
        Preferences.SetInt(FriendCounsel.cFriend_Counsel, 1);
    }

    private void MakeMidGame(Account account)
    {
        int gold = _random.GetItems([0, 800, 6000], 1)[0]; // a poor player is offered gold
        account.WithGold(gold).WithMoreDiamonds(80).WithStagesUpTo(4).WithDailyGoalsReached();
        account.Channels.Rewarded.Clear();
        foreach (var type in new[] { GIFT_TYPE.GOLD, GIFT_TYPE.DIAMOND, GIFT_TYPE.BOX })
            account.Mailbox.Add("Operator", "Enjoy", type, boxId: 101, count: 7);
    }

    private static void MakeRich(Account account)
    {
        account.WithGold(5_000_000).WithMoreDiamonds(50_000).WithStagesUpTo(8).InLeague(grade: 3, height: 200);
        account.Wallet.Add(Currency.CraftPoints, 20_000, Reason.TestGrant);
        // A fully upgraded character unlocks accessories.
        account.Dress(AccessoryActions.Runner, leftRing: AccessoryActions.Ring(1));
        account.Own(Enumerable.Range(0, 5).Select(grade => AccessoryActions.Ring(grade)));
    }

    private void Run(int moves)
    {
        for (int move = 0; move < moves; move++)
        {
            // A lone player doesn't match the pattern and so costs no draw. Two players get about
            // five duels in 300 moves.
            if (_players is [var host, var guest] && _random.Next(MovesPerDuel) == 0)
                StartDuel(host, guest);
            // The players share the moves: with two, each makes about half of them.
            _players[_random.Next(_players.Count)].Move();
            CheckBackendLog();
        }
        // Everyone is back in the lobby before the first end check, which may restart its client.
        _players.ForEach(player => player.ReturnToLobby());
        _players.ForEach(player => player.CheckEnd());
        // Catches what the return and the end checks made the backend log.
        CheckBackendLog();
    }

    /// <summary>Two players who act at random almost never race each other.</summary>
    private void StartDuel(MonkeyPlayer host, MonkeyPlayer guest)
    {
        // This also clears pending kills, request faults and clock errors, which could keep the
        // duel from starting.
        _players.ForEach(player => player.ReturnToLobby());
        if (_random.Next(2) == 0)
        {
            // Both finish this step before either goes on, so that their searches start close
            // together.
            _players.ForEach(player => player.TryTaps("BottomSection/Matching", "SelectStage/Enter"));
            _players.ForEach(player => player.TryTaps("SelectCharacter/Enter"));
        }
        else
        {
            host.TryTaps("TopSection/Friends", $"Friend{guest.Client.Id}/Play");
            guest.TryTaps("Popup_ChoosePlay/Accept");
        }
        // Waits 0 to 11 seconds, so the random moves set in at different stages of the duel.
        _world.Client.Driver.Wait(seconds: _random.Next(12));
    }

    /// <summary>
    /// Warnings pass. The first client's driver creates the failure, whichever player caused the
    /// error.
    /// </summary>
    private void CheckBackendLog()
    {
        if (_world.BackendLines.Where(line => line.Level >= LogSeverity.Error).ToList() is [var error, ..])
            throw _world.Client.Driver.CreateFailure($"The backend logged {error}");
    }
}

/// <summary>How a <see cref="MonkeySession"/> went for its first player. A replay gives an equal report.</summary>
public sealed record MonkeyReport(TimeSpan GameTime, int Requests, int Matches, int Gold);
