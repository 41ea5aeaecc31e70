using System.Text.Json;
using System.Text.RegularExpressions;
using Climbrace.Backend.Stage;
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Match;
using Microsoft.Extensions.Logging.Abstractions;

namespace Climbrace.Kit;

/// <summary>
/// The whole client in races over a bad network, without a real clock: against an opponent whose race is known beforehand, or a bot.
/// </summary>
public sealed class SimulatedRaces : TimeProvider, IDisposable
{
    /// <summary>Heights in meters: what the client showed at the end, what the server found, and how high the opponent came at his machine.</summary>
    public readonly record struct Outcome(int Own, int Other, int JudgedOwn, int JudgedOther, int PlayedOther)
    {
        public bool IsInSync => Own == JudgedOwn && Other == JudgedOther && Other == PlayedOther;
    }

    private const double LongestRace = 120, ResultInterval = 2;

    // Between two emoticons of the player here, in seconds of the race.
    private const int EmoticonInterval = 5;

    private static readonly int[] Characters = [1001, 2001, 3001, 4001, 5001, 6001];

    private const string Room = "room", Own = "ann", Other = "bob";

    private readonly RaceRunner _runner;

    private StageRooms _rooms = null!;
    private SimulatedConnection _wire = null!;
    private ScriptedOpponent? _opponent;
    private StageAutoPlayer? _player;
    private RaceResult? _result;
    private double _nextWord;
    private int _own, _other, _emoticons;

    /// <param name="seconds">Of each race; none for races of full length.</param>
    public SimulatedRaces(int? seconds = null)
    {
        if (seconds is not null)
        {
            Change(GameConfig.cCSVTablePath, "(?<=TimeAttackModeTimeLimit,)[0-9]+", _ => $"{seconds}");
            // So short a race would hardly see the great skills, which are what a network can spoil most.
            Change("SkillTableCSV", "(?<=,Combo,[A-Za-z]+,true,)[0-9]+", combo => $"{int.Parse(combo.Value) / 4}");
        }
        _runner = new();
        LaunchOptions.main = new() { aAccount = Own, aIsAutoplay = true };
        Scenes.Place(AppTemplates.Managers());
        RaceLauncher.SetPlayer(LaunchOptions.main);
        GameSocketNetwork.main!.OnMatchInfo($$"""{"stageserver":"127.0.0.1:1","roomid":"{{Room}}"}""");
    }

    public TestHost Host { get; } = TestHost.Start();

    /// <summary>None before the race is loaded.</summary>
    public Stage? Stage => field is { IsDestroyed: false } ? field : field = Scenes.FindOfType<Stage>();

    /// <summary>The countdown is over and the result not yet there.</summary>
    public bool IsRacing => !IsOver && Stage?.aVuzaProtocol is { aIsPlayStarted: true };

    public bool IsOver => GameManager.main.aGamePhase == GamePhase.EndGame;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => (long)(HostTime.RealSinceStart * TimeSpan.TicksPerSecond);
    public override DateTimeOffset GetUtcNow() => HostTime.UtcNow;

    private static void Change(string sheet, string pattern, MatchEvaluator value) =>
        ContentFiles.Current.With("Tables0/" + sheet, Regex.Replace(Resources.Load<string>("Tables0/" + sheet)!, pattern, value));

    public Outcome Play(int seed, NetworkConditions roughness, Func<byte[], byte[]>? spoil = null)
    {
        var random = Begin(seed, roughness, spoil);
        for (double end = HostTime.RealSinceStart + LongestRace; !IsOver;)
        {
            if (HostTime.RealSinceStart > end)
                return new(_own, _other, -1, -1, -1); // the client waits for ever
            Host.Step((float)(random.Next(10, 50) / 1000.0));
            StepServers();
        }
        Host.Step(); // the first screen shows the result
        var (first, second) = (_result!.Winner, _result.Loser);
        int judgedOwn = first.Account == Own ? first.Height : second.Height, judgedOther = first.Account == Own ? second.Height : first.Height;
        return new(_own, _other, judgedOwn, judgedOther, _opponent?.Height ?? judgedOther);
    }

    /// <summary>Opens a room and sends the client there. After each of its frames the world around it has to <see cref="StepServers"/>.</summary>
    public Random Begin(int seed, NetworkConditions roughness, Func<byte[], byte[]>? spoil = null)
    {
        Host.ClearRecords();
        var random = new Random(seed);
        int map = random.Next(1, VuzaMapSpecTable.get.aSpecCount + 1);
        RacePlayer[] racers = [.. new[] { Own, Other }.Select(account => new RacePlayer(account) { Character = Characters[random.Next(Characters.Length)] })];
        var race = new Race(map, seed, racers);
        bool isBot = seed % 4 == 0;
        if (isBot)
            race = race with { Players = [racers[0], racers[1] with { JumpRecord = _runner.MakeJumpRecord(race, seat: 1) }] };
        GameManager.main.vUserData.SetStageVuzaMap(VuzaMapSpecTable.get.FindSpec(map)!);
        (_result, _player) = (null, null);
        _rooms = new StageRooms(
            new() { TimeLimit = TimeSpan.FromMilliseconds(GameConfig.get.aTimeAttackModeTimeLimit) }, _runner.Judge, this, NullLogger<StageRooms>.Instance);
        _rooms.Open(Room, race, end => _result = end);

        _wire = new SimulatedConnection(_rooms, random, roughness, HostTime.RealSinceStart) { Corrupt = spoil ?? (bytes => bytes) };
        VozerNetworkManager.aNewSocket = () => _wire;
        _opponent = isBot ? null : new ScriptedOpponent(_rooms, random, roughness with { CutAfter = double.PositiveInfinity }, race);

        GameManager.main.SetGamePhase(GamePhase.NewGame);
        GameManager.main.LoadStage();
        _nextWord = _own = _other = _emoticons = 0;
        return random;
    }

    /// <summary>Plays for the client between two of its frames, so that they cost what those of a player do. Now and then he sends an emoticon.</summary>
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

    /// <summary>Moves the network, the server and the opponent on to the client's time.</summary>
    public void StepServers()
    {
        _wire.Run(HostTime.RealSinceStart);
        _opponent?.Run(HostTime.RealSinceStart);
        _rooms.Tick();
        _wire.IsSteady = _result is not null;
        if (_result is { } result && HostTime.RealSinceStart >= _nextWord && _wire.Age > ResultInterval) // he asks for it again and again
        {
            _nextWord = HostTime.RealSinceStart + ResultInterval;
            _wire.PostToClient(() => GameSocketNetwork.main!.OnResultInfo(JsonSerializer.Serialize(StageRequests.ToResultInfo(result))));
        }
        if (Stage?.aPlayers is [{ } ann, { } bob])
            (_own, _other) = (ann.aVuzaPlayer.aRecordHeight, bob.aVuzaPlayer.aRecordHeight);
    }

    public void Dispose() => Host.Dispose();
}
