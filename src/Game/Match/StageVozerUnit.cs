using Climbrace.Rules.Protocol;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>Replays a bot's jump record and reports its height, since a bot has no client of its own.</summary>
public sealed class StageVozerUnit : StageProtocolUnit
{
    // In the last 2000 ms every new height is reported, so that the result includes the last jump.
    private const int cHurryupDuration = 2000;
    private const float cReportInterval = 3;
    private const float cHurryupReportInterval = .03f;

    private int mHurryupTime;
    private int mLastRecordHeight;
    private float mSyncEventTimer;
    private Action<int, int>? mOnPlayBotRecordDelegate;

    protected override void OnStart() => mHurryupTime = GameConfig.get.aTimeAttackModeTimeLimit - cHurryupDuration;

    /// <summary>Calls back with the bot's index and the jump time shortly before each jump is due.</summary>
    public void StartBotPlay(Action<int, int> pOnPlayBotRecord)
    {
        if (!aVuzaPlayerSync.aIsBot)
            return;
        mOnPlayBotRecordDelegate = pOnPlayBotRecord;
        Run(_StartBotPlay());
    }

    private IEnumerator _StartBotPlay()
    {
        var jumpTimes = aVuzaPlayerSync.aBotJumpRecordSyncTimeList;
        var protocol = mStage.aVuzaProtocol;
        var room = protocol.aControlVuzaRoom;
        int timeLimit = GameConfig.get.aTimeAttackModeTimeLimit;
        while (aVuzaPlayer.aGameOverState == VuzaPlayer.GameOverState.None && !aStopBotPlay
            && jumpTimes.Count > 0 && protocol.aGameState != StageProtocol.GameState.Finish)
        {
            int playTime = Math.Min(mStage.aServerPlayTime, timeLimit);
            int now = BotClock.GetRoomTime(room.aSyncTime, playTime) + room.aFixedSyncDelta;
            if (protocol.aIsNetworkOK && now >= jumpTimes[0])
                _PlayNextJump();
            else
                yield return null;
        }
    }

    private void _PlayNextJump()
    {
        var jumpTimes = aVuzaPlayerSync.aBotJumpRecordSyncTimeList;
        mOnPlayBotRecordDelegate!(aVuzaPlayer.aPlayerIdx, jumpTimes[0]);
        jumpTimes.RemoveAt(0);
    }

    /// <summary>Emits all remaining jumps before the time limit at once.</summary>
    public void CompleteBotPlay(int pTimeLimit)
    {
        while (aVuzaPlayerSync.aBotJumpRecordSyncTimeList is [var next, ..] && next < pTimeLimit
            && mOnPlayBotRecordDelegate is not null)
            _PlayNextJump();
    }

    protected override void OnUpdate()
    {
        if (mStage.aVuzaProtocol.aGameState != StageProtocol.GameState.Play || !aStagePlayer.aIsBot
            || aVuzaPlayer.aGameOverState != VuzaPlayer.GameOverState.None)
            return;

        mSyncEventTimer += HostTime.UnscaledDelta;
        bool isHurrying = mStage.aServerPlayTime > mHurryupTime && mSyncEventTimer >= cHurryupReportInterval
            && aVuzaPlayer.aRecordHeight != mLastRecordHeight;
        if (mSyncEventTimer < cReportInterval && !isHurrying)
            return;
        mSyncEventTimer = 0;
        mLastRecordHeight = aVuzaPlayer.aRecordHeight;
        mStage.aVuzaProtocol.SyncEvent(SyncEventType.BotRecord, aVuzaPlayer.aPlayerIdx, 0);
    }
}
