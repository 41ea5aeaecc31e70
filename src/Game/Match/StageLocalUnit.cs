namespace Climbrace.Game.Match;

/// <summary>Replays the recorded jumps of a tutorial opponent.</summary>
public sealed class StageLocalUnit : StageProtocolUnit
{
    /// <summary>Due jumps run in this step, even if the step length has changed since they were recorded.</summary>
    public override void PreProcessSyncEvent()
    {
        if (aStopBotPlay)
            return;
        var jumpTimes = aVuzaPlayerSync.aBotJumpRecordSyncTimeList;
        int now = aVuzaPlayer.aRoom.aSyncTime;
        while (jumpTimes.Count > 0 && jumpTimes[0] <= now)
        {
            aVuzaPlayerSync.aSyncEventReceiveList.Add(new(SyncEventType.Jump, now));
            jumpTimes.RemoveAt(0);
        }
    }
}
