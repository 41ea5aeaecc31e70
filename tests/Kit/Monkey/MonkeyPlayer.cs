using Climbrace.Kit.Screens;

namespace Climbrace.Kit.Monkey;

/// <summary>
/// One client of a <see cref="MonkeySession"/>: a <see cref="MonkeyTester"/> operates it while events disturb it, and
/// checks compare what the player sees with the truth.
/// </summary>
internal sealed class MonkeyPlayer
{
    private const int MovesPerErrand = 20;
    private const int MaxMovesToLobby = 1500;
    private const double RestSeconds = 4;

    private static readonly MonkeyEvent[] Events =
    [
        .. NetworkEvents.All,
        .. ClockEvents.All,
        .. ProcessEvents.All,
        .. AccountEvents.All,
        new("race differently", player => player.Client.RaceStyle = player.Pick(Enum.GetValues<RaceStyle>())),
    ];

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
        ["LobbyButtons/TreasureBox", "Line0/Button", "PopupOpenTreasureBox/Start"],
        ["LobbyButtons/TreasureBox", "Line0/Button", "WatchVideo"],
        ["LobbyButtons/TreasureBox", "Line0/Button", "PopupOpenTreasureBox/Skip"],
        ["LobbyButtons/FreeCharge", "FreeBox/Claim"],
        ["LobbyButtons/FreeCharge", "Video/Go"],
        ["TopSection/Options", "Popup_Option/Coupon", "Popup_Coupon/Input"],
    ];

    /// <summary>Errors that the game logs in ordinary play.</summary>
    private static readonly string[] OrdinaryErrors =
    [
        "_InitCategory not matched item count", // a shop category has more slots than items on sale
        "RemoveItem() invalid item", // a new day closes all popups at once
    ];

    private readonly int _movesPerEvent;
    private readonly MonkeyCheck[] _checks;
    private int? _framesToLive;
    private int? _framesAfterRequest;
    private int _requestsBeforeKill;

    public MonkeyPlayer(TestClient client, int seed)
    {
        Client = client;
        Random = new(seed);
        Tester = new(Driver, Random.Next());
        Requests = new(this);
        _movesPerEvent = Pick(4, 12, 40);
        _checks =
        [
            new BalanceCheck(this), new LobbyCheck(this), new PressCheck(this), new AccountCheck(this), new RewardCheck(this),
        ];
        Driver.ExpectedErrors.AddRange(OrdinaryErrors);
        Driver.AfterFrame = AfterFrame;
    }

    public TestClient Client { get; }

    public TestWorld World => Client.World;

    public MonkeyTester Tester { get; }

    public RequestFaults Requests { get; }

    public Random Random { get; }

    /// <summary>Whether the lobby is shown and nothing is in progress.</summary>
    public bool IsAtRest =>
        Client.IsInLobby && Client.IsLobbyIdle && PopUpManager.main!.aStackCount == 0 && Client.Wire.IsIdle;

    private UiDriver Driver => Client.Driver;

    /// <summary>Performs one random action, now and then after an event.</summary>
    public void Move()
    {
        using var scope = Client.Enter();
        if (Random.Next(_movesPerEvent) == 0)
        {
            var chosen = Pick(Events);
            Driver.Record(chosen.Name);
            chosen.Run(this);
        }
        if (Random.Next(MovesPerErrand) == 0)
            RunErrand();
        // Most controls of a match lead out of it, so most moves let it go on.
        if ((Client.IsRacing || Client.MatchingState is not null) && Random.Next(6) > 0)
            Tester.Wait(Random.Next(1, 12));
        else
            Tester.Run(actionCount: 1);
        foreach (var check in _checks)
            check.AfterMove();
    }

    /// <summary>Taps the selected controls in turn, as far as they can be tapped.</summary>
    public void TryTaps(params string[] selectors)
    {
        using var scope = Client.Enter();
        foreach (string selector in selectors)
        {
            Tester.TryTap(selector);
            Tester.Wait(seconds: .6);
        }
    }

    /// <summary>Plays on without events, through the tutorial if need be, until the lobby stays quiet.</summary>
    public void ReturnToLobby()
    {
        using var scope = Client.Enter();
        Driver.Record("return to the lobby");
        Requests.Stop();
        _framesToLive = _framesAfterRequest = null;
        Client.ClockError = TimeSpan.Zero;
        Client.RaceStyle = RaceStyle.Skilled; // the tutorial ends only with wins
        for (int move = 0; !StaysAtRest(); move++)
        {
            if (move == MaxMovesToLobby)
                throw CreateFailure($"The lobby was not reached within {MaxMovesToLobby} moves");

            if (Client.IsRacing)
                Tester.Wait(seconds: 8);
            if (Client.Scene != "BattleStage" && Random.Next(2) == 0)
            {
                Driver.PressBack();
                Tester.Wait(seconds: .3);
            }
            else
            {
                Tester.Run(actionCount: 1);
            }
        }
        foreach (var check in _checks)
            check.InLobby();
    }

    /// <summary>Ends the client's process after this many frames and starts it again.</summary>
    public void KillAfterFrames(int frames) => _framesToLive = frames;

    /// <summary>Does so after a request: with 0 frames, before the game can act on an immediate reply.</summary>
    /// <param name="after">How many requests precede that one.</param>
    public void KillAfterRequest(int frames, int after = 0) => (_framesAfterRequest, _requestsBeforeKill) = (frames, after);

    public void OnRequest()
    {
        if (_framesAfterRequest is { } frames && _requestsBeforeKill-- == 0)
            (_framesToLive, _framesAfterRequest) = (frames, null);
    }

    /// <summary>Presses the back key until the lobby has no popup, as far as that leads there.</summary>
    public void CloseEverything()
    {
        for (int presses = 0; Client.IsInLobby && PopUpManager.main!.aStackCount > 0 && presses < 8; presses++)
        {
            Tester.TryTap("BoxOpening/Next");
            Driver.PressBack();
            Tester.Wait(seconds: .5);
        }
    }

    /// <summary>Runs the checks that take a quiet lobby and may play on.</summary>
    public void CheckEnd()
    {
        using var scope = Client.Enter();
        foreach (var check in _checks)
            check.AtEnd();
    }

    public bool StaysAtRest()
    {
        if (IsAtRest)
            Tester.Wait(RestSeconds);
        return IsAtRest;
    }

    public Exception CreateFailure(string reason) => Driver.CreateFailure(reason);

    public T Pick<T>(params T[] choices) => choices[Random.Next(choices.Length)];

    private void AfterFrame()
    {
        foreach (var check in _checks)
            check.AfterFrame();
        if (_framesToLive is null || _framesToLive-- > 0)
            return;
        _framesToLive = null;
        Driver.Record("killed");
        Client.Kill();
        Client.Launch();
    }

    private void RunErrand()
    {
        CloseEverything();
        TryTaps(Pick(Errands[0], Pick(Errands)));
        Tester.Wait(Pick(0, 1, 16)); // a rewarded video lasts 15 s
    }
}
