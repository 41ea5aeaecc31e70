using Climbrace.Backend;
using Climbrace.Backend.Accounts;
using Climbrace.Backend.Storage;
using Climbrace.Rules.Protocol;

namespace Climbrace.Kit.Screens;

/// <summary>
/// One seeded play of the whole game: a <see cref="MonkeyTester"/> operates a client while the network, the calendar
/// and both processes misbehave. At the end the client's balances must equal the server's, and the audit must be clean.
/// </summary>
public sealed class MonkeySession
{
    public const int DefaultMoves = 300;

    private const int MovesPerDisturbance = 12;
    private const int MaxMovesToLobby = 1500;
    private const double RestSeconds = 4;

    /// <summary>Errors that the game logs in ordinary play.</summary>
    private static readonly string[] OrdinaryErrors =
    [
        "_InitCategory not matched item count", // a shop category has more slots than items on sale
    ];

    /// <summary>Errors that report a failed request. They are accepted once a request has been made to fail.</summary>
    private static readonly string[] RequestErrors =
    [
        "promotion request failed",
        "_Request_UpdateRankEnterCoolTime is Error!",
        "_Request_CompetitionInfo is Error!",
        "Request_LastRankReward Error",
    ];

    private readonly TestWorld _world;
    private readonly Random _random;
    private readonly MonkeyTester _monkey;
    private int _requestsToFail;

    private MonkeySession(TestWorld world, int seed)
    {
        _world = world;
        _random = new(seed);
        _monkey = new(Driver, _random.Next());
        Driver.ExpectedErrors.AddRange(OrdinaryErrors);
        world.Wire.Faults = ChooseFault;
    }

    private enum Player { New, MidGame, Rich }

    private TestClient Client => _world.Client;

    private UiDriver Driver => Client.Driver;

    private bool IsAtRest =>
        Client.IsInLobby && Client.IsLobbyIdle && PopUpManager.main!.aStackCount == 0 && _world.Wire.IsIdle;

    /// <summary>Plays one session. The seed also chooses the account: new, mid-game or rich, in turn.</summary>
    /// <exception cref="InvalidOperationException">A check failed. The message names the seed.</exception>
    public static MonkeyReport Play(int seed, int moves = DefaultMoves)
    {
        var player = (Player)(seed % 3);
        try
        {
            using var world = TestWorld.Start(seed);
            new MonkeySession(world, seed).Run(player, moves);
            return new(world.Clock.Elapsed, world.Wire.Calls.Count, world.Client.User.aGold);
        }
        catch (Exception ex)
        {
            throw new InvalidOperationException(
                $"Seed {seed} ({player} account) failed; replay it with bench/monkey --seeds {seed}-{seed} "
                + $"--moves {moves}\n{ex.Message}",
                ex);
        }
    }

    private void Run(Player player, int moves)
    {
        Client.RaceStyle = player == Player.New ? RaceStyle.Skilled : Pick(Enum.GetValues<RaceStyle>());
        if (player == Player.New)
            Client.Launch();
        else
            Client.StartInLobby(player == Player.Rich ? MakeRich : MakeMidGame);

        for (int move = 0; move < moves; move++)
        {
            if (_random.Next(MovesPerDisturbance) == 0)
                Disturb();
            _monkey.Run(actionCount: 1);
            CheckBackendLog();
        }

        _requestsToFail = 0;
        ReturnToLobby();
        CheckBackendLog();
        CheckBalances();
    }

    private static void MakeMidGame(Account account) =>
        account.WithGold(6000).WithMoreDiamonds(80).WithStagesUpTo(3).WithDailyGoalsReached();

    private static void MakeRich(Account account)
    {
        account.WithGold(5_000_000).WithMoreDiamonds(50_000).WithStagesUpTo(8);
        account.Wallet.Add(Currency.CraftPoints, 20_000, Reason.TestGrant);
    }

    private void Disturb()
    {
        (string Name, Action Run)[] disturbances =
        [
            ("fail requests", FailRequests),
            ("fail requests", FailRequests),
            ("fail requests", FailRequests),
            ("idle", () => _monkey.Wait(_random.Next(2, 15))),
            ("minimise", () => Minimise(Pick(1, 10, 100))),
            ("skip time", () => _world.Skip(TimeSpan.FromHours(Pick(1, 9, 24, 24, 8 * 24)))),
            ("cut the lobby socket", () => Client.Lobby.Cut(Pick(0, 2, 12))),
            ("cut the stage socket", () => Client.Stage.Cut(Pick(0, 2, 12))),
            ("restart the server", _world.RestartServers),
            ("restart the client", RestartClient),
        ];
        var (name, run) = Pick(disturbances);
        Driver.Record(name);
        run();
    }

    private void FailRequests() => _requestsToFail = Pick(1, 1, 2);

    private Fault? ChooseFault(HttpCall call)
    {
        Driver.Record($"request {call.Path}");
        if (_requestsToFail == 0)
            return null;
        _requestsToFail--;
        Driver.ExpectedErrors.AddRange(RequestErrors.Except(Driver.ExpectedErrors));

        var (name, fault) = Pick(
            ("drop", Fault.Drop),
            ("lose the reply to", Fault.LoseReply),
            ("lose the reply to", Fault.LoseReply),
            ("delay", Fault.Delay(seconds: 2)),
            ("delay", Fault.Delay(seconds: 2)),
            ("time out", Fault.Delay(seconds: 60)),
            ("answer 503 to", Fault.Status(503)),
            ("refuse", Refuse(ERRCODE.CANNOT_FIND_PVP_USER)),
            ("expire the session at", Refuse(ERRCODE.SESSION_EXPIRED)));
        Driver.Record($"{name} {call.Path}");
        return fault;

        // Only the game server has error codes. The outside services, whose paths have a prefix, use the status.
        Fault Refuse(ERRCODE code) => call.Path.LastIndexOf('/') == 0 ? Fault.Refuse((int)code) : Fault.Status(403);
    }

    /// <summary>A minimised client runs no frames, while its sockets and the servers keep working.</summary>
    private void Minimise(int seconds)
    {
        Device.Pause(true);
        var end = _world.Clock.Elapsed + TimeSpan.FromSeconds(seconds);
        while (_world.Clock.Elapsed < end)
        {
            _world.StepServers();
            Client.Host.Utc = _world.Clock.UtcNow;
            Device.RaiseIdle();
        }
        Device.Pause(false);
    }

    private void RestartClient()
    {
        Pick<Action>(Client.Quit, Client.Kill)();
        Client.Launch();
    }

    /// <summary>Plays on without disturbances, through the tutorial if need be, until the lobby stays quiet.</summary>
    private void ReturnToLobby()
    {
        Driver.Record("return to the lobby");
        for (int move = 0; move < MaxMovesToLobby; move++)
        {
            if (IsAtRest)
            {
                _monkey.Wait(RestSeconds);
                if (IsAtRest)
                    return;
            }
            else if (Client.IsRacing)
            {
                _monkey.Wait(seconds: 2);
            }

            if (Client.Scene != "BattleStage" && _random.Next(2) == 0)
            {
                Driver.PressBack();
                _monkey.Wait(seconds: .3);
            }
            else if (!Client.IsRacing || _random.Next(4) == 0)
            {
                _monkey.Run(actionCount: 1);
            }
        }
        throw Driver.CreateFailure($"The lobby was not reached within {MaxMovesToLobby} moves");
    }

    private void CheckBackendLog()
    {
        foreach (var line in _world.BackendLines.Where(line => line.Level >= LogSeverity.Error))
            throw Driver.CreateFailure($"The backend logged {line}");
    }

    private void CheckBalances()
    {
        var user = Client.User;
        var shown = (user.aGold, user.aTotalCash, user.aCraftPoint);
        var wallet = Client.ReadAccount(account => account.Wallet);
        var stored = (wallet.Gold, wallet.Diamonds + wallet.PaidDiamonds, wallet.CraftPoints);
        if (shown != stored)
            throw Driver.CreateFailure($"Gold, diamonds and craft points are {shown}, but {stored} on the server");
    }

    private T Pick<T>(params T[] choices) => choices[_random.Next(choices.Length)];
}

/// <summary>How a <see cref="MonkeySession"/> went. A replay of its seed gives an equal report.</summary>
public sealed record MonkeyReport(TimeSpan GameTime, int Requests, int Gold);
