using Climbrace.Backend;
using Climbrace.Kit.Screens;
using Climbrace.Rules.Protocol;

namespace Climbrace.Kit.Monkey;

/// <summary>
/// One client of a <see cref="MonkeySession"/>: a <see cref="MonkeyTester"/> operates it while the network, the calendar
/// and both processes misbehave. Whenever it rests in the lobby, its balances must equal the server's.
/// </summary>
internal sealed class MonkeyPlayer
{
    private readonly record struct Balances(int Gold, int Diamonds, int CraftPoints, int Accessories, int Matches);

    private const int MovesPerErrand = 20;
    private const int MovesPerCheck = 20;
    private const int MaxMovesToLobby = 1500;
    private const double RestSeconds = 4;

    /// <summary>The lobby asks every few seconds whether a match that the player left is settled.</summary>
    private const double SettlementSeconds = 8;

    /// <summary>Taps in the lobby that lead to what random taps seldom reach.</summary>
    private static readonly string[][] Errands =
    [
        ["BottomSection/Matching", "SelectStage/Enter", "SelectCharacter/Enter"],
        ["BottomSection/Ranking", "Entry/Race", "SelectCharacter/Enter"],
        ["BottomSection/CharacterInfo", "InfoTab/Upgrade", "Prices/Gold"],
        ["BottomSection/CharacterInfo", "Accessories/Ring_Right", "AccItem", "AccItemSelect/Action"],
        ["BottomSection/Accessory", "Tabs/Gacha", "GachaPage2/Multiple/Draw", "Popup_Cost/Ok"],
        ["BottomSection/Accessory", "AccItem", "AccItemSelect/Craft", "Popup_AccCraft/Craft", "Popup_Pay/Action"],
        ["BottomSection/Accessory", "AccItem", "AccItemSelect/Craft", "Popup_AccCraft/Dismantle", "Popup_Pay/Action"],
        ["LobbyButtons/TreasureBox", "Line0/Button", "WatchVideo"],
        ["LobbyButtons/FreeCharge", "FreeBox/Claim"],
        ["LobbyButtons/FreeCharge", "Video/Go"],
        ["TopSection/Options", "Popup_Option/Coupon", "Popup_Coupon/Input"],
    ];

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
    private readonly int _movesPerDisturbance;
    private readonly HashSet<string> _unansweredPaths = [];
    private int _requestsToFail;

    public MonkeyPlayer(TestClient client, int seed)
    {
        Client = client;
        _world = client.World;
        _random = new(seed);
        _monkey = new(Driver, _random.Next());
        _movesPerDisturbance = Pick(4, 12, 40);
        Driver.ExpectedErrors.AddRange(OrdinaryErrors);
        client.Wire.Faults = ChooseFault;
    }

    public TestClient Client { get; }

    private UiDriver Driver => Client.Driver;

    private bool IsAtRest =>
        Client.IsInLobby && Client.IsLobbyIdle && PopUpManager.main!.aStackCount == 0 && Client.Wire.IsIdle;

    private Balances ClientBalances => new(
        Client.User.aGold,
        Client.User.aTotalCash,
        Client.User.aCraftPoint,
        Client.User.aAccDic.Count,
        Matches: Client.User.aPlayCount);

    private Balances ServerBalances => Client.ReadAccount(account => new Balances(
        account.Wallet.Gold,
        account.Wallet.Diamonds + account.Wallet.PaidDiamonds,
        account.Wallet.CraftPoints,
        account.Accessories.Owned.Count,
        Matches: account.Progress.Wins + account.Progress.Losses + account.Progress.Draws));

    private long AccountNumber => Client.ReadAccount(account => account.Number);

    /// <summary>Performs one random action, now and then after a disturbance.</summary>
    public void Move()
    {
        using var scope = Client.Enter();
        if (_random.Next(_movesPerDisturbance) == 0)
            Disturb();
        if (_random.Next(MovesPerErrand) == 0)
            RunErrand();
        // Most controls of a match lead out of it, so most moves let it go on.
        if ((Client.IsRacing || Client.MatchingState is not null) && _random.Next(6) > 0)
            _monkey.Wait(_random.Next(1, 12));
        else
            _monkey.Run(actionCount: 1);
        // The next login would hide a difference, so the check cannot wait for the end of the session.
        if (IsAtRest && (ClientBalances != ServerBalances || _random.Next(MovesPerCheck) == 0) && StaysAtRest())
            CheckBalances();
    }

    /// <summary>Taps the selected controls in turn, as far as they can be tapped.</summary>
    public void TryTaps(params string[] selectors)
    {
        using var scope = Client.Enter();
        foreach (string selector in selectors)
        {
            _monkey.TryTap(selector);
            _monkey.Wait(seconds: .6);
        }
    }

    /// <summary>Plays on without disturbances, through the tutorial if need be, until the lobby stays quiet.</summary>
    public void ReturnToLobby()
    {
        using var scope = Client.Enter();
        Driver.Record("return to the lobby");
        _requestsToFail = 0;
        Client.RaceStyle = RaceStyle.Skilled; // the tutorial ends only with wins
        for (int move = 0; !StaysAtRest(); move++)
        {
            if (move == MaxMovesToLobby)
                throw Driver.CreateFailure($"The lobby was not reached within {MaxMovesToLobby} moves");

            if (Client.IsRacing)
                _monkey.Wait(seconds: 8);
            if (Client.Scene != "BattleStage" && _random.Next(2) == 0)
            {
                Driver.PressBack();
                _monkey.Wait(seconds: .3);
            }
            else
            {
                _monkey.Run(actionCount: 1);
            }
        }
        CheckBalances();
    }

    private void RunErrand()
    {
        for (int presses = 0; Client.IsInLobby && PopUpManager.main!.aStackCount > 0 && presses < 5; presses++)
        {
            Driver.PressBack();
            _monkey.Wait(seconds: .5);
        }
        TryTaps(Pick(Errands[0], Pick(Errands)));
        _monkey.Wait(Pick(0, 1, 16)); // a rewarded video lasts 15 s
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
            ("skip time", () => _world.Skip(TimeSpan.FromHours(Pick(1, 9, 24, 24, 8 * 24, 40 * 24)))),
            ("cut the lobby socket", () => Client.Lobby.Cut(Pick(0, 2, 12))),
            ("cut the stage socket", () => Client.Stage.Cut(Pick(0, 2, 12))),
            ("delay stage packets", () => Client.Stage.Conditions = new(MinDelay: .02, MaxDelay: Pick(.05, .3, 1.5))),
            ("restart the server", _world.RestartServers),
            ("restart the client", RestartClient),
            ("race differently", () => Client.RaceStyle = Pick(Enum.GetValues<RaceStyle>())),
        ];
        var (name, run) = Pick(disturbances);
        Driver.Record(name);
        run();
    }

    private void FailRequests() => _requestsToFail = Pick(1, 1, 2);

    private Fault? ChooseFault(HttpCall call)
    {
        Driver.Record($"request {call.Path}");
        bool isRetry = _unansweredPaths.Remove(call.Path);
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
        _unansweredPaths.Add(call.Path);
        return fault;

        // The game server never refuses a retry of work that it has done, and the outside services, whose paths have a
        // prefix, have no error codes.
        Fault Refuse(ERRCODE code) =>
            !isRetry && call.Path.LastIndexOf('/') == 0 ? Fault.Refuse((int)code) : Fault.Status(403);
    }

    /// <summary>A minimised client runs no frames, while its sockets and the servers keep working.</summary>
    private void Minimise(int seconds)
    {
        Device.Pause(true);
        var end = _world.Clock.Elapsed + TimeSpan.FromSeconds(seconds);
        while (_world.Clock.Elapsed < end)
        {
            foreach (var other in _world.Clients.Where(other => other != Client))
            {
                using var scope = other.Enter();
                other.Host.Step();
            }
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

    private bool StaysAtRest()
    {
        if (IsAtRest)
            _monkey.Wait(RestSeconds);
        return IsAtRest;
    }

    private void CheckBalances()
    {
        if (ClientBalances != ServerBalances)
            _monkey.Wait(SettlementSeconds);
        CheckLabel("GoldField/Amount", Client.User.aGold);
        CheckLabel("CashField/Amount", Client.User.aTotalCash);
        if (ClientBalances == ServerBalances)
            return;
        var entries = _world.Store.Query(
            "SELECT time, amount, currency, reason FROM ledger WHERE account = $1 ORDER BY rowid DESC LIMIT 5",
            row => $"{row.GetString(0)} {row.GetInt32(1)} {row.GetString(2)} {row.GetString(3)}",
            AccountNumber);
        throw Driver.CreateFailure(
            $"{Client} has {ClientBalances}, but {ServerBalances} on the server\n"
            + $"Latest ledger entries at {_world.Clock.UtcNow:s}: {string.Join("; ", entries)}");
    }

    private void CheckLabel(string selector, int amount)
    {
        if (Driver.IsVisible(selector) && Driver.TextOf(selector) != $"{amount:N0}")
            throw Driver.CreateFailure($"{selector} shows {Driver.TextOf(selector)} instead of {amount:N0}");
    }

    private T Pick<T>(params T[] choices) => choices[_random.Next(choices.Length)];
}
