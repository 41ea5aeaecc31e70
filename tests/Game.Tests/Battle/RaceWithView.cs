/*
 * Builds a battle scene around one simulated player and the StagePlayer that displays it, so tests
 * can drive both without a match. The factories start a host with a course and pass it to the
 * private constructor, which places the managers and stage, creates the player in a room, then
 * attaches its view. Run advances the room by fixed steps and renders frames in between, while a
 * RecordingProtocol takes the calls meant for the network.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Tests.Battle;

/// <summary>One player and its view in the battle scene, without a match protocol. The test steps both.</summary>
internal sealed class RaceWithView : RaceFixture
{
    public enum Role { Own, Remote, Bot }

    private readonly IDisposable _course;

    /// <summary>
    /// The factories start the host while evaluating the constructor's argument, so Current is
    /// already set when this initializer runs.
    /// </summary>
    public TestHost Host { get; } = TestHost.Current!;
    public Stage Stage { get; }
    public RecordingProtocol Protocol { get; } = new();
    public override VuzaRoom Room { get; } = ObjectPool<VuzaRoom>.get.Allocate();
    public override VuzaPlayer Player { get; }
    public StagePlayer View { get; }

    private RaceWithView(IDisposable course, Role role, int character, int seed)
    {
        _course = course;
        Scenes.Place(AppTemplates.Managers());
        GameManager.main.SetGameMode(GameMode.TimeAttack);
        var roots = BattleTemplates.BattleStage();
        Stage = roots[0].Object.Get<Stage>()!;
        // Must come before the roots are placed, or the stage could become active first.
        Stage.Enabled = false; // it would try to join a match
        Scenes.Place(roots);
        Stage.aVuzaProtocol = Protocol;

        Room.Init(GameMode.TimeAttack, VuzaMapSpecTable.get.FindSpec(1)!, null, seed);
        // Own gives false for both flags, Remote is network-updated only, and Bot is both
        // network-updated and a bot.
        Player = Room.CreatePlayer(
            0, new() { aPlayerName = "Finn" }, VuzaCharacter.NewIntance(character),
            pIsNetworkUpdating: role != Role.Own, pIsBot: role == Role.Bot);
        var template = AssetManager.get.Load<SceneObject>(Player.aCharacter.aStagePrefabAssetKey)!;
        View = Scenes.Instantiate(template).Get<StagePlayer>()!;
        View.OnCreatePlayer(Stage, Player);
        var sync = new VuzaPlayerSync();
        sync.InitSync(Player.aIsNetworkUpdating, Player.aIsBot, "");
        // The sync object takes its flags from the player, so it can be set up only after the
        // player exists. The view gets it before play starts.
        View.SetVuzaPlayerSync(sync);
        View.PreCreatePrefabs(pFullPreload: false);
        Player.StartPlay();
        Room.StartPlay();
        View.vAnimator.Play("Walk");
    }

    /// <summary>Starts on a small course of identical platforms.</summary>
    public static RaceWithView Start(
        Role role = Role.Own,
        int character = 1001,
        VuzaMapPlatformType kind = VuzaMapPlatformType.Normal,
        int tiles = 4,
        params (string Sheet, int Row, string Column, string Cell)[] cells) =>
        new(SmallRace.Start(kind, tiles, cells: cells), role, character, seed: 0);

    public static RaceWithView OnShippedCourse(int character, int seed) =>
        new(TestHost.Start(), Role.Own, character, seed);

    /// <summary>The jump times of a skilled player on the shipped course.</summary>
    public static List<int> PlanJumps(int character, int seed)
    {
        // Plans in a separate race with the same map, seed and character, so the jump times fit a
        // race from OnShippedCourse with the same arguments.
        using var plan = new SoloRace(VuzaMapSpecTable.get.FindSpec(1)!, seed, VuzaCharacter.NewIntance(character));
        return new LookAheadPlayer(plan, LookAheadPlayer.cSkilled, seed).Play();
    }

    /// <summary>Runs one frame per simulation step.</summary>
    public override void Run(int milliseconds) => Run(milliseconds, framesPerStep: 1);

    public void Run(int milliseconds, int framesPerStep)
    {
        // Time is rounded up to whole steps: with a delta of 16, Run(20) makes two steps, or 32
        // ms. Zero makes none.
        for (; milliseconds > 0; milliseconds -= Room.aFixedSyncDelta)
        {
            Room.RewindPlay(Player, Room.aFixedSyncDelta);
            // The frames share the step's duration, so two frames per step each last half of it
            // and the clock keeps pace with the room.
            for (int frame = 0; frame < framesPerStep; frame++)
                Host.Step(Room.aFixedSyncDelta / 1000f / framesPerStep);
        }
    }

    public override void Dispose()
    {
        // The room goes first, while the host owned by the course is still running.
        Room.Dispose();
        _course.Dispose();
    }
}
