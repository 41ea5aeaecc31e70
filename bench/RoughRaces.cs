/*
 * Plays complete races of the client in simulated time and sets the heights it showed against
 * those the server judged. The constructor patches the game tables, then sets up the lobby and the
 * local player; each Play opens a room on an in-process server and connects the client to it
 * through a RoughWire. One loop advances client, wire, opponent and server in turn. This object is
 * also the server's TimeProvider, so the rooms run on the host's clock. One Random, seeded per
 * race, is shared by the draws, the frame lengths and the network.
 */
using System.Text.RegularExpressions;
using Climbrace.Backend.Stage;
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.Data;
using Climbrace.Game.Foundation;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Match.Net;
using Climbrace.Host;
using Microsoft.Extensions.Logging.Abstractions;

namespace Climbrace.Bench;

/// <summary>
/// The whole client in races over a bad network, without a real clock: against an opponent whose race is known beforehand, or a bot.
/// </summary>
internal sealed class RoughRaces : TimeProvider, IDisposable
{
    /// <summary>Heights in meters: what the client showed at the end, what the server found, and how high the opponent came at his machine.</summary>
    public readonly record struct Outcome(int Own, int Other, int JudgedOwn, int JudgedOther, int PlayedOther)
    {
        /// <summary>
        /// Against a bot, Play fills PlayedOther with JudgedOther, so the last test then holds by
        /// itself.
        /// </summary>
        public bool IsInSync => Own == JudgedOwn && Other == JudgedOther && Other == PlayedOther;
    }

    private const double LongestRace = 120, ResultInterval = 2;
    private static readonly int[] Characters = [1001, 2001, 3001, 4001, 5001, 6001];

    private const string Room = "room", Own = "ann", Other = "bob";

    private readonly TestHost _host = TestHost.Start();
    private readonly RaceRunner _runner;
    private readonly GameSocketNetwork _lobby = new();

    /// <param name="seconds">Of each race.</param>
    public RoughRaces(int seconds)
    {
        // Both tables are changed before the runner and the game manager exist, so that these find
        // the new values.
        Change(GameConfig.cCSVTablePath, "(?<=TimeAttackModeTimeLimit,)[0-9]+", _ => $"{seconds}");
        // So short a race would hardly see the great skills, which are what a network can spoil most.
        Change("SkillTableCSV", "(?<=,Combo,[A-Za-z]+,true,)[0-9]+", combo => $"{int.Parse(combo.Value) / 4}");
        _runner = new();
        Logger.aLogFilter = 0;
        LaunchOptions.main = new() { aAccount = Own, aIsAutoplay = true };
        Scenes.Place(AppTemplates.GameManager());
        Scenes.Place(new SceneObject("GameSocketNetwork")).Add(_lobby);
        RaceLauncher.SetPlayer(LaunchOptions.main);
        // The room id must be the one that Play opens on the server.
        _lobby.OnMatchInfo($$"""{"stageserver":"127.0.0.1:1","roomid":"{{Room}}"}""");
    }

    /// <summary>
    /// The patterns match only the digits behind a lookbehind, so the rest of the row stays. The
    /// division drops the remainder: a combo number of 50 becomes 12.
    /// </summary>
    private static void Change(string sheet, string pattern, MatchEvaluator value) =>
        Resources.Files.With("Tables0/" + sheet, Regex.Replace(Resources.Load<string>("Tables0/" + sheet)!, pattern, value));

    /// <summary>
    /// Frequency and timestamp must use the same unit: 1.5 s on the host's clock gives 15,000,000
    /// ticks.
    /// </summary>
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => (long)(HostTime.RealSinceStart * TimeSpan.TicksPerSecond);
    public override DateTimeOffset GetUtcNow() => HostTime.UtcNow;

    public Outcome Play(int seed, Roughness roughness, Func<byte[], byte[]>? spoil = null)
    {
        var random = new Random(seed);
        // The upper bound is exclusive, hence the + 1 to include the last map. The order of draws
        // is part of what a seed means: a new draw here would shift all later ones.
        int map = random.Next(1, VuzaMapSpecTable.get.aSpecCount + 1);
        Racer[] racers = [.. new[] { Own, Other }.Select(account => new Racer(account) { Character = Characters[random.Next(Characters.Length)] })];
        var race = new Race(map, seed, racers);
        // Seeds divisible by four race a bot. Its jumps are computed beforehand and put into the
        // race before the room opens, so the server judges with them.
        bool isBot = seed % 4 == 0;
        if (isBot)
            race = race with { Racers = [racers[0], racers[1] with { JumpRecord = _runner.MakeJumpRecord(race, seat: 1) }] };
        GameManager.main.vUserData.SetStageVuzaMap(VuzaMapSpecTable.get.FindSpec(map)!);
        RaceResult? result = null;
        var rooms = new StageRooms(
            new() { TimeLimit = TimeSpan.FromMilliseconds(GameConfig.get.aTimeAttackModeTimeLimit) }, _runner.Judge, this, NullLogger<StageRooms>.Instance);
        rooms.Open(Room, race, end => result = end);

        var wire = new RoughWire(rooms, random, roughness, HostTime.RealSinceStart) { Spoil = spoil ?? (bytes => bytes) };
        // The client gets this same wire each time it asks for a socket, also when it connects
        // again.
        VozerNetworkManager.aNewSocket = () => wire;
        // Only the client's connection may be cut; the opponent shares the other conditions.
        var opponent = isBot ? null : new ScriptedOpponent(rooms, random, roughness with { CutAfter = double.PositiveInfinity }, race);

        // An earlier race may have left the manager in EndGame, which would end the loop below at
        // once.
        GameManager.main.SetGamePhase(GamePhase.NewGame);
        Scenes.Load(GameManager.main.vBattleStageSceneName);
        Stage? stage = null;
        int own = 0, other = 0;
        double end = HostTime.RealSinceStart + LongestRace;
        for (double nextWord = 0; GameManager.main.aGamePhase != GamePhase.EndGame;)
        {
            // With -1 as judged heights, IsInSync is false for any shown height from 0 up.
            if (HostTime.RealSinceStart > end)
                return new(own, other, -1, -1, -1); // the client waits for ever
            // Frames last 10 to 49 ms. The server ticks last, after this frame's traffic has run.
            _host.Step((float)(random.Next(10, 50) / 1000.0));
            wire.Run(HostTime.RealSinceStart);
            opponent?.Run(HostTime.RealSinceStart);
            rooms.Tick();
            if (result is not null && HostTime.RealSinceStart >= nextWord && wire.Age > ResultInterval) // he asks for it again and again
            {
                nextWord = HostTime.RealSinceStart + ResultInterval;
                wire.Tell(() => _lobby.OnResultInfo("{}"));
            }
            // The heights are copied in every frame because the stage may be destroyed before the
            // loop ends; the last copy counts.
            stage ??= Scenes.FindOfType<Stage>();
            if (stage?.aPlayers is [{ } ann, { } bob] && !stage.IsDestroyed)
                (own, other) = (ann.aVuzaPlayer.aRecordHeight, bob.aVuzaPlayer.aRecordHeight);
        }
        // The server orders the racers by result, so the account tells whose height is whose.
        // EndGame must not come before the server's result, or this line throws.
        var (first, second) = (result!.Winner, result.Loser);
        int judgedOwn = first.Account == Own ? first.Height : second.Height, judgedOther = first.Account == Own ? second.Height : first.Height;
        return new(own, other, judgedOwn, judgedOther, opponent?.Height ?? judgedOther);
    }

    public void Dispose() => _host.Dispose();
}
