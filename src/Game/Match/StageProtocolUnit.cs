using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>Ties a player of the simulation to his view, and runs his events when their time has come.</summary>
public abstract class StageProtocolUnit : Component
{
    public VuzaPlayerSync aVuzaPlayerSync { get; private set; } = null!;
    public StagePlayer aStagePlayer { get; private set; } = null!;
    public VuzaPlayer aVuzaPlayer => aStagePlayer.aVuzaPlayer;

    /// <summary>The bot jumps no more: the player has given up.</summary>
    public bool aStopBotPlay { get; set; }

    protected Stage mStage = null!;

    public void InitPlayer(StagePlayer pStagePlayer, int pPlayerIdx, Stage pStage)
    {
        (aStagePlayer, mStage) = (pStagePlayer, pStage);
        Transform.SetParent(pStagePlayer.Transform, keepWorld: false);

        aVuzaPlayerSync = new();
        aVuzaPlayerSync.InitSync(aVuzaPlayer.aIsNetworkUpdating, aVuzaPlayer.aIsBot, aVuzaPlayer.aSyncEventJumpRecord);
        pStagePlayer.SetVuzaPlayerSync(aVuzaPlayerSync);
        aVuzaPlayerSync.aOnVuzaPlayerGameOverDelegate += pStage.OnVuzaPlayerGameOver;
    }

    /// <summary>Runs the events whose time is that of the room, and takes a snapshot after each. One that cannot run holds up all behind it.</summary>
    public void UpdateSyncEvent()
    {
        var events = aVuzaPlayerSync.aSyncEventReceiveList;
        while (events.Count > 0 && UpdateSyncEvent(events[0]))
        {
            aVuzaPlayer.aRoom.Backup();
            events.RemoveAt(0);
        }
    }

    /// <summary>False when it is not the event's time, or when it is of a kind that cannot be run.</summary>
    public bool UpdateSyncEvent(VuzaSyncEventReceive pSyncEvent) =>
        pSyncEvent.aSyncTime == aVuzaPlayer.aRoom.aSyncTime && VuzaSyncEventHelper.Run(pSyncEvent, aVuzaPlayer, aStagePlayer);

    /// <summary>Before the events of each step.</summary>
    public virtual void PreProcessSyncEvent()
    {
    }
}
