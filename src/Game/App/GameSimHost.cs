/*
 * Answers the simulation's queries afresh from HostTime, GameManager.main and StageProtocol, and
 * stores nothing itself; GameManager.OnCreate installs it as SimHost.main.
 */
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.App;

/// <summary>Gives the simulation the client's clocks and settings.</summary>
public sealed class GameSimHost : SimHost
{
    public override float aSceneTime => HostTime.SinceSceneLoad;
    public override float aFrameTime => HostTime.Delta;
    /// <summary>
    /// The setter writes through to HostTime, so the simulation changes the client's own time
    /// scale.
    /// </summary>
    public override float aTimeScale { get => HostTime.Scale; set => HostTime.Scale = value; }
    public override long aUtcTicks => HostTime.SteadyUtcNow.Ticks;
    public override int aBalanceNo => GameManager.main.aBalanceNo;
    public override bool aIsFirstTutorial => GameManager.main.vUserData.IsFirstTutorial();
    public override bool aIsInMatch => StageProtocol.IsPlayingInRoom();
}
