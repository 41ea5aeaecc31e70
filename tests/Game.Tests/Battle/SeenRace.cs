/*
 * Sets up a climber, its room and its view in the battle scene, and lets a test move simulation
 * and display in lockstep. A factory starts the course and host, then the constructor places the
 * scene, creates the player and connects the view to it. Run and RunUntil advance the race from
 * there, and events sent through the stage's protocol collect in Events. Disposing the race
 * releases the room and the host.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.Data;
using Climbrace.Game.Foundation;
using Climbrace.Game.Match.Net;
using Climbrace.Game.Match.Sim;
using Climbrace.Game.Presentation;
using Climbrace.Game.Tests.Match.Sim;
using Climbrace.Host;

namespace Climbrace.Game.Tests.Battle;

/// <summary>A climber with his view in the battle scene, without a match around him: the test moves both.</summary>
internal sealed class SeenRace : IDisposable
{
    public enum Role { Own, Remote, Bot }

    /// <summary>Writes down what would go to the other machines.</summary>
    private sealed class Protocol(List<(SyncEventType, int)> events) : StageProtocol
    {
        /// <summary>
        /// Only the first parameter is kept; the second is dropped.
        /// </summary>
        public override void SyncEvent(SyncEventType pEventType, int pParam1, int pParam2) => events.Add((pEventType, pParam1));
    }

    private readonly IDisposable _course;

    /// <summary>
    /// Relies on the host having been started by the factory's argument before construction begins.
    /// </summary>
    public TestHost Host { get; } = TestHost.Current!;
    public Stage Stage { get; }
    public VuzaRoom Room { get; } = ObjectPool<VuzaRoom>.get.Allocate();
    public VuzaPlayer Player { get; }
    public VuzaObject Body => Player.aVuzaObject;
    public StagePlayer View { get; }
    /// <summary>
    /// Initialized before the constructor body, which hands this same list to the protocol; events
    /// therefore appear here as they are sent.
    /// </summary>
    public List<(SyncEventType Type, int Value)> Events { get; } = [];

    private SeenRace(IDisposable course, Role role, int character, int seed)
    {
        _course = course;
        Scenes.Place(AppTemplates.GameManager());
        Scenes.Place(PresentationTemplates.SoundManager());
        var roots = BattleTemplates.BattleStage();
        Stage = roots[0].Object.Get<Stage>()!;
        // Disabled before placement so that it is never active in the scene.
        Stage.Enabled = false; // it would look for a match
        foreach (var root in roots)
            Scenes.Place(root);
        Stage.aVuzaProtocol = new Protocol(Events);

        Room.Init(GameMode.TimeAttack, VuzaMapSpecTable.get.FindSpec(1)!, null, seed);
        // The role becomes two flags: Own sets neither, Remote sets only network updating, Bot
        // sets both.
        Player = Room.CreatePlayer(
            0, new() { aPlayerName = "Finn" }, VuzaCharacter.NewIntance(character),
            pIsNetworkUpdating: role != Role.Own, pIsBot: role == Role.Bot);
        View = Scenes.Instantiate(AssetManager.get.Load<SceneObject>(Player.aCharacter.aStagePrefabAssetKey)!).Get<StagePlayer>()!;
        View.OnCreatePlayer(Stage, Player);
        var sync = new VuzaPlayerSync();
        sync.InitSync(Player.aIsNetworkUpdating, Player.aIsBot, "");
        View.SetVuzaPlayerSync(sync);
        View.PreCreatePrefabs(pFullPreload: false);
        // Play begins only after the view has its player, sync object and prefabs, so it is
        // complete for the first step.
        Player.StartPlay();
        Room.StartPlay();
        View.vAnimator.Play("Walk");
    }

    /// <summary>On a small course of equal platforms.</summary>
    public static SeenRace Start(
        Role role = Role.Own, int character = 1001, VuzaMapPlatformType kind = VuzaMapPlatformType.Normal, int tiles = 4,
        params (string Sheet, int Row, string Column, string Cell)[] cells) => new(SmallRace.Start(kind, tiles, cells: cells), role, character, seed: 0);

    public static SeenRace OnShippedCourse(int character, int seed) => new(TestHost.Start(), Role.Own, character, seed);

    /// <summary>Usually a frame for each step of the race.</summary>
    public void Run(int milliseconds, int framesPerStep = 1)
    {
        // Only whole steps are run, so a remainder is rounded up: with a delta of 16, Run(40)
        // advances 48 ms.
        for (; milliseconds > 0; milliseconds -= Room.aFixedSyncDelta)
        {
            Room.RewindPlay(Player, Room.aFixedSyncDelta);
            // Simulation comes first, then the frames that show it. Each frame gets an equal share
            // of the step, in seconds.
            for (int frame = 0; frame < framesPerStep; frame++)
                Host.Step(Room.aFixedSyncDelta / 1000f / framesPerStep);
        }
    }

    /// <summary>
    /// The condition is tested before the first step, so nothing moves if it already holds.
    /// Otherwise it is tested again after each step, which stops the race at the first step that
    /// meets it.
    /// </summary>
    public void RunUntil(Func<bool> isReached)
    {
        while (!isReached())
        {
            // Turns an endless wait into a failed test. The limit applies to the room's total sync
            // time, including time spent before this call.
            Assert.True(Room.aSyncTime < 60_000, "it never came to that");
            Run(Room.aFixedSyncDelta);
        }
    }

    public void Dispose()
    {
        Room.Dispose();
        _course.Dispose();
    }
}
