using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>Links a simulated player to its view and runs the player's sync events when they are due.</summary>
public abstract class StageProtocolUnit : Component
{
    public VuzaPlayerSync aVuzaPlayerSync { get; private set; } = null!;
    public StagePlayer aStagePlayer { get; private set; } = null!;
    public VuzaPlayer aVuzaPlayer => aStagePlayer.aVuzaPlayer;

    /// <summary>Stops the bot's jumps; set when the local player gives up.</summary>
    public bool aStopBotPlay { get; set; }

    protected Stage mStage = null!;

    public void InitPlayer(StagePlayer pStagePlayer, int pPlayerIdx, Stage pStage)
    {
        aStagePlayer = pStagePlayer;
        mStage = pStage;
        Transform.SetParent(pStagePlayer.Transform, keepWorld: false);

        aVuzaPlayerSync = new();
        aVuzaPlayerSync.InitSync(aVuzaPlayer.aIsNetworkUpdating, aVuzaPlayer.aIsBot, aVuzaPlayer.aSyncEventJumpRecord);
        pStagePlayer.SetVuzaPlayerSync(aVuzaPlayerSync);
        aVuzaPlayerSync.aOnVuzaPlayerGameOverDelegate += pStage.OnVuzaPlayerGameOver;
    }

    /// <summary>
    /// Runs the events stamped with the room's current time and takes a snapshot after each. An event that cannot run
    /// blocks the queue.
    /// </summary>
    public void UpdateSyncEvent()
    {
        var events = aVuzaPlayerSync.aSyncEventReceiveList;
        while (events.Count > 0 && UpdateSyncEvent(events[0]))
        {
            aVuzaPlayer.aRoom.Backup();
            events.RemoveAt(0);
        }
    }

    /// <summary>Returns false if the event is not due now or its type cannot be run.</summary>
    public bool UpdateSyncEvent(VuzaSyncEventReceive pSyncEvent) =>
        pSyncEvent.aSyncTime == aVuzaPlayer.aRoom.aSyncTime
        && VuzaSyncEventHelper.Run(pSyncEvent, aVuzaPlayer, aStagePlayer);

    /// <summary>Called in each simulation step, before the step's events are run.</summary>
    public virtual void PreProcessSyncEvent()
    {
    }
}
