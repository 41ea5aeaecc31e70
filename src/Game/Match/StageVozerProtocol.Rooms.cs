using Climbrace.Rules.Protocol;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

// Synchronisation of remote rooms. They run slightly behind the events that drive them. A late event rewinds its room
// to the last snapshot, and the time since then is simulated again.
public sealed partial class StageVozerProtocol
{
    private const int cOtherRoomLatency = 320;

    /// <summary>The most time a lagging room may catch up in one frame, in ms.</summary>
    private const int cFastForwardTime = 80;

    /// <summary>A sent event, kept so that it can be resent after a reconnect.</summary>
    private readonly record struct SyncEventOutPacket(SyncEventType aEventType, int aSyncTime, OutPacket oPacket);

    private readonly List<SyncEventOutPacket> mSyncEventPackets = [];

    // Number of sent events that the server has confirmed. An echo also confirms all earlier events.
    private int mEchoedCount;

    private Routine? mProcessDelayedRoutine;
    private int mRewindCount;
    private int mFastForwardCount;

    private void OnBroadcastPacket_SyncEvent(InPacket pPacket)
    {
        // After a stall the backlog can arrive before the units exist. The events are requested again once they do.
        if (Array.TrueForAll(aProtocolUnit, static unit => unit is null))
        {
            mCanNetworkReceive = false;
            return;
        }

        int idx = pPacket.Decode2();
        if (idx >= aProtocolUnit.Length || aProtocolUnit[idx] is not { } unit)
        {
            Logger.LogError($"OnBroadcastPacket_SyncEvent, Invalid PlayerIdx = {idx}");
            return;
        }

        var syncEvent = VuzaSyncEventHelper.Decode(pPacket);
        if (aVuzaRooms[idx] == aControlVuzaRoom)
        {
            _OnEcho(syncEvent);
            return;
        }

        switch (syncEvent.aEventType)
        {
            case SyncEventType.Finish:
                unit.aVuzaPlayerSync.aFinishTime = syncEvent.aSyncTime;
                if (aGameState == GameState.Finish)
                    _FinishRoom(idx, syncEvent.aSyncTime);
                break;

            case SyncEventType.Start:
                Run(DelayedStartPlay(idx));
                break;

            default:
                _OnSyncEvent(idx, syncEvent);
                break;
        }
    }

    private void _OnEcho(VuzaSyncEventReceive pEcho)
    {
        for (int i = mSyncEventPackets.Count - 1; i >= mEchoedCount; i--)
            if (mSyncEventPackets[i].aEventType == pEcho.aEventType && mSyncEventPackets[i].aSyncTime == pEcho.aSyncTime)
            {
                mEchoedCount = i + 1;
                return;
            }
    }

    /// <summary>
    /// Queues an event and runs it if it is due, or rewinds if it is late. Early events stay queued, as do all events
    /// after the match, until that player's finish event arrives.
    /// </summary>
    private void _OnSyncEvent(int pPlayerIdx, VuzaSyncEventReceive pSyncEvent)
    {
        if (!aProtocolUnit[pPlayerIdx]!.aVuzaPlayerSync.TryAdd(pSyncEvent))
            return;
        int time = aVuzaRooms[pPlayerIdx].aSyncTime;
        if (time < 0 || aGameState == GameState.Finish)
            return;
        if (pSyncEvent.aSyncTime == time)
            aProtocolUnit[pPlayerIdx]!.UpdateSyncEvent();
        else if (pSyncEvent.aSyncTime < time)
            _RewindRoom(pPlayerIdx);
    }

    /// <summary>Starts a remote room once; its start event can arrive twice.</summary>
    private IEnumerator DelayedStartPlay(int pRoomIdx)
    {
        yield return new Wait(cOtherRoomLatency / 1000.0);
        var room = aVuzaRooms[pRoomIdx];
        if (room.aSyncTime >= 0)
            yield break;
        room.StartPlay();
        room.Backup();
        aProtocolUnit[pRoomIdx]!.UpdateSyncEvent();
    }

    /// <summary>Called every frame. While disconnected, only the local room advances.</summary>
    private void _UpdateRooms(int pTimeLimit)
    {
        for (int i = 0; i < aVuzaRooms.Length; i++)
        {
            var room = aVuzaRooms[i];
            bool isOwn = room == aControlVuzaRoom;
            if (!isOwn && !mCanNetworkSend
                || room.aSyncTime < 0 || room.aSyncTime + room.aFixedSyncDelta > pTimeLimit)
                continue;

            if (room.aRewindState == VuzaRoom.RewindState.ProcessDelayed)
            {
                if (!isOwn)
                    _RewindRoom(i);
                room.aRewindState = VuzaRoom.RewindState.Allow;
            }

            room.UpdatePlay(_GetControlVuzaPlayer(i));
            // A late event may be waiting for a skill jump to end; fast-forwarding would discard it.
            if (!isOwn && aProtocolUnit[i]!.aVuzaPlayerSync.aSyncEventReceiveList is { Count: > 0 } events
                && events[0].aSyncTime >= room.aSyncTime && events[^1].aSyncTime > room.aSyncTime + cOtherRoomLatency)
            {
                _Replay(aProtocolUnit[i]!, room.aSyncTime + cFastForwardTime);
                mFastForwardCount++;
            }
        }
        aStage.UpdatePlayTimeScale();
    }

    private void _RewindRoom(int pPlayerIdx)
    {
        var unit = aProtocolUnit[pPlayerIdx]!;
        var events = unit.aVuzaPlayerSync.aSyncEventReceiveList;
        var room = aVuzaRooms[pPlayerIdx];
        if (events.Count == 0 || room.aRewindState == VuzaRoom.RewindState.Prohibit
            || room.aRewindState == VuzaRoom.RewindState.ProcessDelayed && room.aSyncTime < events[0].aSyncTime)
            return;

        _ShowMessage("Battle_Rewind", pAutoHide: true);
        mRewindCount++;
        var player = unit.aVuzaPlayer;
        bool wasDead = player.aIsDead;
        int newestTime = events[^1].aSyncTime;
        int nextPlatformHeight = room.aMap.aNextPlatformHeight;

        _LoadBackup(unit);
        room.aIsRewinding = true;
        SyncLogger.Log(pPlayerIdx, $"Start Rewind, Loaded SyncTime = {room.aSyncTime}, Packet SyncTime = {newestTime}");
        _Replay(unit, newestTime - cOtherRoomLatency);
        room.aIsRewinding = false;

        if (wasDead && !player.aIsDead)
            unit.aStagePlayer.aHeightSlider?.vGameOverAni?.SetTrigger("Idle");
        // A local player who is out spectates this one, whose course may have been rewound too.
        if ((aControlVuzaPlayer!.aIsDead || aControlVuzaPlayer!.aGameOverState == VuzaPlayer.GameOverState.GiveUp)
            && player.aGameOverState == VuzaPlayer.GameOverState.None
            && (aStage.aViewPlayer != unit.aStagePlayer || room.aMap.aNextPlatformHeight < nextPlatformHeight))
            aStage.SetViewPlayer(unit.aStagePlayer);
    }

    /// <summary>
    /// Restores the snapshot, which discards the platforms that were built since. Their views must be gone by then,
    /// because the pool hands the same platforms out again.
    /// </summary>
    private void _LoadBackup(StageProtocolUnit pUnit)
    {
        var room = pUnit.aVuzaPlayer.aRoom;
        bool isShown = aStage.vMap.aVuzaMap == room.aMap;
        if (isShown)
            aStage.vMap.Reset();
        room.LoadBackup();
        if (isShown)
            aStage.vMap.Load(room.aMap);
        pUnit.aStagePlayer.RestorePose();
    }

    /// <summary>
    /// Simulates through the queued events, at most up to the limit, and takes a snapshot there. Events whose time has
    /// already passed are discarded.
    /// </summary>
    private static void _Replay(StageProtocolUnit pUnit, int pLimitSyncTime)
    {
        var events = pUnit.aVuzaPlayerSync.aSyncEventReceiveList;
        var room = pUnit.aVuzaPlayer.aRoom;
        while (events.Count > 0)
        {
            var next = events[0];
            while (room.aSyncTime + room.aFixedSyncDelta <= Math.Min(next.aSyncTime, pLimitSyncTime))
            {
                room.RewindPlay(pUnit.aVuzaPlayer, room.aFixedSyncDelta);
                pUnit.aStagePlayer.vAnimator.Advance(room.aFixedSyncDelta / 1000f);
            }
            if (room.aSyncTime + room.aFixedSyncDelta <= next.aSyncTime)
                break; // not due yet
            pUnit.UpdateSyncEvent(next);
            events.RemoveAt(0);
        }
        room.Backup();
    }

    /// <summary>
    /// Called when the local race is over. Moves each remote room, backwards or forwards, to the time at which its
    /// player finished, so that both clients show the same heights. The server stops a bot at the same time.
    /// </summary>
    private void _FinishRooms()
    {
        int ownTime = aControlVuzaRoom.aSyncTime;
        int botTime = mHasLeft ? ownTime : BotClock.GetRoomTime(ownTime, GameConfig.get.aTimeAttackModeTimeLimit);
        Logger.Log($"rewinds: {mRewindCount}, fast-forwards: {mFastForwardCount}");
        for (int i = 0; i < aProtocolUnit.Length; i++)
        {
            if (aProtocolUnit[i] is StageVozerUnit { aVuzaPlayerSync.aIsBot: true } bot)
            {
                bot.CompleteBotPlay(botTime);
                _FinishRoom(i, botTime);
            }
            else if (aProtocolUnit[i]?.aVuzaPlayerSync.aFinishTime is { } time)
                _FinishRoom(i, time);
        }
    }

    private void _FinishRoom(int pPlayerIdx, int pSyncTime)
    {
        var room = aVuzaRooms[pPlayerIdx];
        if (room.aSyncTime < 0)
            return; // it never started, so it has no snapshot
        var unit = aProtocolUnit[pPlayerIdx]!;
        int height = unit.aVuzaPlayer.aRecordHeight;
        unit.aVuzaPlayerSync.aSyncEventReceiveList.Add(new(SyncEventType.Finish, pSyncTime));
        _LoadBackup(unit);
        room.aIsRewinding = true;
        _Replay(unit, GameConfig.get.aTimeAttackModeTimeLimit);
        room.aIsRewinding = false;
        Logger.Log($"**** Finish Check! PrevHeight:{height}, FinalHeight:{unit.aVuzaPlayer.aRecordHeight}");
    }

    /// <summary>Resends the events that the server has not echoed. The server drops duplicates.</summary>
    private void SendMissingPackets()
    {
        for (int i = mEchoedCount; i < mSyncEventPackets.Count; i++)
            _Send(mSyncEventPackets[i].oPacket);
    }

    /// <summary>After a reconnect: enters the room again and exchanges the events that were missed.</summary>
    private IEnumerator ProcessDelayedPackets()
    {
        mCanNetworkReceive = false;
        yield return null;
        if (mCanNetworkSend && mCreationMapSpec is not null)
        {
            CreateOrJoinRoom(mCreationMapSpec, mControlPlayerName, mControlCharacter);
            if (aControlVuzaPlayer?.aIsReadyToPlay == true)
                SendReadyToPlay(); // if the first one was lost, the race would never start
            RequestEventList();
            if (mHasLeft)
                _Send(new(ECLIENTINTER.CI_ExitRoom));
            SendMissingPackets();
        }
        mProcessDelayedRoutine = null;
    }

    private void RequestEventList()
    {
        for (int i = 0; i < aProtocolUnit.Length; i++)
        {
            if (aProtocolUnit[i] is not { } unit || unit.aVuzaPlayer == aControlVuzaPlayer)
                continue;
            if (unit.aVuzaPlayer.aIsBot)
            {
                mCanNetworkReceive = true;
                continue;
            }
            var packet = new OutPacket(ECLIENTINTER.CI_EventList);
            packet.Encode2((short)i);
            packet.Encode4(aVuzaRooms[i].aBackSyncTime - 1); // two events can share a time, and only one may have arrived
            _Send(packet);
        }
    }

    private void OnReceiveEventList(InPacket pPacket)
    {
        pPacket.Decode2();
        int count = (int)pPacket.Decode4();
        for (int i = 0; i < count; i++)
            OnBroadcastPacket_SyncEvent(pPacket);
        mCanNetworkReceive = true;
    }

    /// <summary>Runs the bots' rooms like remote rooms, driven by recorded jumps.</summary>
    private void _StartBots()
    {
        for (int i = 0; i < aProtocolUnit.Length; i++)
            if (aProtocolUnit[i] is StageVozerUnit { aVuzaPlayerSync.aIsBot: true } bot)
            {
                Run(DelayedStartPlay(i));
                bot.StartBotPlay(_OnPlayBotRecord);
            }
    }

    /// <summary>Handles a bot's jump like one that the server has relayed.</summary>
    private void _OnPlayBotRecord(int pPlayerIdx, int pSyncTime) =>
        _OnSyncEvent(pPlayerIdx, new(SyncEventType.Jump, pSyncTime));

    /// <summary>Reports the bots' final heights to the server.</summary>
    private void CompleteBotPlay(int pTimeLimit)
    {
        for (int i = 0; i < aProtocolUnit.Length; i++)
        {
            if (aProtocolUnit[i] is not { aVuzaPlayer.aIsBot: true } unit)
                continue;
            SyncEvent(SyncEventType.BotRecord, i, 0);
            int remaining = pTimeLimit - (int)(aSlowTime * 1000) - aVuzaRooms[i].aSyncTime;
            if (!unit.aStopBotPlay && !unit.aVuzaPlayer.aIsDead && Math.Abs(remaining) < 1000)
                SyncEvent(SyncEventType.BotComplete, i, 0);
        }
    }
}
