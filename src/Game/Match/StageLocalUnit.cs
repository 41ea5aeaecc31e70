namespace Climbrace.Game.Match;

/// <summary>Lets a recorded rival jump when he did.</summary>
public sealed class StageLocalUnit : StageProtocolUnit
{
    /// <summary>What is due runs in this step, also if the steps have become longer since the recording.</summary>
    public override void PreProcessSyncEvent()
    {
        if (aStopBotPlay)
            return;
        var (jumpTimes, now) = (aVuzaPlayerSync.aBotJumpRecordSyncTimeList, aVuzaPlayer.aRoom.aSyncTime);
        while (jumpTimes.Count > 0 && jumpTimes[0] <= now)
        {
            aVuzaPlayerSync.aSyncEventReceiveList.Add(new(SyncEventType.Jump, now));
            jumpTimes.RemoveAt(0);
        }
    }
}
