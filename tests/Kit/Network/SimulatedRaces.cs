using System.Text.Json;
using System.Text.RegularExpressions;
using Climbrace.Backend.Stage;
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.Match;
using Microsoft.Extensions.Logging.Abstractions;

namespace Climbrace.Kit;

/// <summary>
/// Runs the whole client through races on a simulated network and clock, against a scripted opponent or a bot.
/// </summary>
public sealed class SimulatedRaces : TimeProvider, IDisposable
{
    /// <summary>
    /// Heights in metres: as the client showed them, as the server judged them, and as the opponent really played.
    /// </summary>
    public readonly record struct Outcome(int Own, int Other, int JudgedOwn, int JudgedOther, int PlayedOther)
    {
        public bool IsInSync => Own == JudgedOwn && Other == JudgedOther && Other == PlayedOther;
    }

    private const double MaxRaceSeconds = 120;
    private const double ResultInterval = 2;

    // Seconds between two emoticons of the local player.
    private const int EmoticonInterval = 5;

    private static readonly int[] Characters = [1001, 2001, 3001, 4001, 5001, 6001];

    private const string Room = "room";
    private const string Own = "ann";
    private const string Other = "bob";

    private readonly RaceRunner _runner;
    private readonly LobbyWire _lobby;

    private StageRooms _rooms = null!;
    private SimulatedConnection _connection = null!;
    private ScriptedOpponent? _opponent;
    private StageAutoPlayer? _player;
    private RaceResult? _result;
    private double _nextResultTime;
    private int _own;
    private int _other;
    private int _emoticons;

    /// <param name="seconds">Length of each race; null for the full length.</param>
    public SimulatedRaces(int? seconds = null)
    {
        if (seconds is not null)
        {
            EditSheet(GameConfig.cCSVTablePath, "(?<=TimeAttackModeTimeLimit,)[0-9]+", _ => $"{seconds}");
            // A short race would rarely reach a combo skill, where synchronisation is hardest.
            EditSheet("SkillTableCSV", "(?<=,Combo,[A-Za-z]+,true,)[0-9]+", combo => $"{int.Parse(combo.Value) / 4}");
        }
        _runner = new();
        LaunchOptions.main = new() { aIsAutoplay = true };
        _lobby = OfflineClient.Start(Host, Room);
    }

    public TestHost Host { get; } = TestHost.Start();

    /// <summary>Null until the race is loaded.</summary>
    public Stage? Stage => field is { IsDestroyed: false } ? field : field = Scenes.FindOfType<Stage>();

    /// <summary>The countdown is over and the result has not arrived yet.</summary>
    public bool IsRacing => !IsOver && Stage?.aVuzaProtocol is { aIsPlayStarted: true };

    public bool IsOver => GameManager.main.aGamePhase == GamePhase.EndGame;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => (long)(HostTime.RealSinceStart * TimeSpan.TicksPerSecond);
    public override DateTimeOffset GetUtcNow() => HostTime.UtcNow;

    private static void EditSheet(string sheet, string pattern, MatchEvaluator value) =>
        ContentFiles.Current.With(
            "Tables0/" + sheet, Regex.Replace(Resources.Load<string>("Tables0/" + sheet)!, pattern, value));

    /// <param name="pauses">Minimises the window: times since the start, and durations, both in ms.</param>
    public Outcome Play(
        int seed,
        NetworkConditions conditions,
        Func<byte[], byte[]>? corrupt = null,
        ReadOnlySpan<(int Start, int Duration)> pauses = default)
    {
        var random = Begin(seed, conditions, corrupt);
        for (double end = HostTime.RealSinceStart + MaxRaceSeconds; !IsOver;)
        {
            if (HostTime.RealSinceStart > end)
                return new(_own, _other, -1, -1, -1); // the client is stuck
            if (pauses is [var (start, duration), ..] && IsRacing && Stage!.aServerPlayTime >= start)
            {
                Minimise(duration);
                pauses = pauses[1..];
            }
            else
            {
                Host.Step((float)(random.Next(10, 50) / 1000.0));
            }
            StepServers();
        }
        Host.Step(); // loads the result scene
        var (own, other) = _result!.Winner.Account == Own
            ? (_result.Winner, _result.Loser)
            : (_result.Loser, _result.Winner);
        return new(_own, _other, own.Height, other.Height, _opponent?.Height ?? other.Height);
    }

    /// <summary>No frames run while the window is minimised, so the next one takes the whole time.</summary>
    private void Minimise(int milliseconds)
    {
        Device.Pause(true);
        Host.Step(milliseconds / 1000f);
        Device.Pause(false);
    }

    /// <summary>Opens a room and loads the race. Call <see cref="StepServers"/> after each client frame.</summary>
    /// <param name="mapNumber">Null for a map chosen by the seed.</param>
    public Random Begin(
        int seed, NetworkConditions conditions, Func<byte[], byte[]>? corrupt = null, int? mapNumber = null)
    {
        Host.ClearRecords();
        var random = new Random(seed);
        int map = mapNumber ?? random.Next(1, VuzaMapSpecTable.get.aSpecCount + 1);
        RacePlayer[] players = [.. new[] { Own, Other }.Select(account =>
            new RacePlayer(account) { Character = Characters[random.Next(Characters.Length)] })];
        var race = new Race(map, seed, players);
        bool isBot = seed % 4 == 0;
        if (isBot)
        {
            string jumps = _runner.MakeJumpRecord(race, seat: 1);
            race = race with { Players = [players[0], players[1] with { JumpRecord = jumps }] };
        }
        GameManager.main.vUserData.SetStageVuzaMap(VuzaMapSpecTable.get.FindSpec(map)!);
        _result = null;
        _player = null;
        var rules = new StageRules { TimeLimit = TimeSpan.FromMilliseconds(GameConfig.get.aTimeAttackModeTimeLimit) };
        _rooms = new StageRooms(rules, _runner.Judge, this, NullLogger<StageRooms>.Instance);
        _rooms.Open(Room, race, end => _result = end);

        _connection = new SimulatedConnection(_rooms, random, conditions, HostTime.RealSinceStart)
        {
            Corrupt = corrupt ?? (bytes => bytes),
        };
        VozerNetworkManager.aNewSocket = () => _connection;
        _opponent = isBot
            ? null
            : new ScriptedOpponent(_rooms, random, conditions with { CutAfter = double.PositiveInfinity }, race);

        GameManager.main.SetGamePhase(GamePhase.NewGame);
        GameManager.main.LoadStage();
        _nextResultTime = 0;
        _own = 0;
        _other = 0;
        _emoticons = 0;
        return random;
    }

    /// <summary>
    /// Plays the local player's input, with an occasional emoticon, between two frames, so that a measured frame does
    /// not include the auto-player.
    /// </summary>
    public void PlayInput()
    {
        if (!IsRacing)
            return;
        _player ??= Scenes.FindOfType<StageAutoPlayer>()!;
        _player.Enabled = false;
        _player.Play();
        if (Stage!.aServerPlayTime / 1000 / EmoticonInterval > _emoticons)
            Stage.vUi.vEmoticonMgr.OnClickEmoticon(_emoticons++ % Stage.vUi.vEmoticonMgr.vArrEmoticonPrefab.Length);
    }

    /// <summary>Advances the network, the server and the opponent to the client's time.</summary>
    public void StepServers()
    {
        _connection.Run(HostTime.RealSinceStart);
        _opponent?.Run(HostTime.RealSinceStart);
        _rooms.Tick();
        _connection.IsSteady = _result is not null;
        // The client polls for the result, so it is sent repeatedly.
        if (_result is { } result && HostTime.RealSinceStart >= _nextResultTime && _connection.Age > ResultInterval)
        {
            _nextResultTime = HostTime.RealSinceStart + ResultInterval;
            string resultInfo = JsonSerializer.Serialize(ManualRooms.ToResultInfo(result));
            _connection.PostToClient(() => _lobby.Inject("resultinfo", resultInfo));
        }
        if (Stage?.aPlayers is [{ } ann, { } bob])
            (_own, _other) = (ann.aVuzaPlayer.aRecordHeight, bob.aVuzaPlayer.aRecordHeight);
    }

    public void Dispose() => Host.Dispose();
}
