using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>
/// The rooms of the other players. They run a little behind the events that drive them. An event that comes too late takes its room
/// back to the last snapshot, and the race since then is played again with it.
/// </summary>
public sealed partial class StageVozerProtocol
{
    private const int cOtherRoomLatency = 320;

    /// <summary>How much of its delay a room may make up for in one frame.</summary>
    private const int cFastForwardTime = 80;

    /// <summary>An event of the player here, kept for the case that it gets lost.</summary>
    private readonly record struct SyncEventOutPacket(SyncEventType aEventType, int aSyncTime, OutPacket oPacket);

    private readonly List<SyncEventOutPacket> mSyncEventPackets = [];

    // Of these the server has answered for all up to the newest one that came back.
    private int mEchoedCount;

    private Routine? mProcessDelayedRoutine;
    private int mRewindCount, mFastForwardCount; // how much the network asked of this match

    private void OnBroadcastPacket_SyncEvent(InPacket pPacket)
    {
        int idx = pPacket.Decode2();
        if (idx >= aProtocolUnit.Length || aProtocolUnit[idx] is not { } unit)
        {
            Logger.LogError($"OnBroadcastPacket_SyncEvent, Invalid PlayerIdx = {idx}");
            return;
        }

        var happened = VuzaSyncEventHelper.Decode(pPacket);
        var room = aVuzaRooms[idx];
        if (room == aControlVuzaRoom)
        {
            _OnEcho(happened);
            return;
        }

        switch (happened.aEventType)
        {
            case SyncEventType.Finish:
                unit.aVuzaPlayerSync.aFinishTime = happened.aSyncTime;
                if (aGameState == GameState.Finish)
                    _FinishRoom(idx, happened.aSyncTime);
                break;

            case SyncEventType.Start:
                Run(DelayedStartPlay(idx));
                break;

            default:
                if (unit.aVuzaPlayerSync.TryAdd(happened))
                    _OnSyncEvent(idx, happened);
                break;
        }
    }

    private void _OnEcho(VuzaSyncEventReceive pEcho)
    {
        int last = mSyncEventPackets.FindLastIndex(sent => sent.aEventType == pEcho.aEventType && sent.aSyncTime == pEcho.aSyncTime);
        mEchoedCount = Math.Max(mEchoedCount, last + 1);
    }

    /// <summary>What has come in time waits for its room, and what comes after the match for the word of that player's end.</summary>
    private void _OnSyncEvent(int pPlayerIdx, VuzaSyncEventReceive pSyncEvent)
    {
        int time = aVuzaRooms[pPlayerIdx].aSyncTime;
        if (time < 0 || aGameState == GameState.Finish)
            return;
        if (pSyncEvent.aSyncTime == time)
            aProtocolUnit[pPlayerIdx]!.UpdateSyncEvent();
        else if (pSyncEvent.aSyncTime < time)
            _RewindRoom(pPlayerIdx);
    }

    /// <summary>Starts the room of another player, once: the word of his start can come twice.</summary>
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

    /// <summary>Once a frame. Without a connection only the player's own room goes on.</summary>
    private void _UpdateRooms(int pTimeLimit)
    {
        for (int i = 0; i < aVuzaRooms.Length; i++)
        {
            var room = aVuzaRooms[i];
            bool isOwn = room == aControlVuzaRoom;
            if (!isOwn && !mCanNetworkSend || room.aSyncTime < 0 || room.aSyncTime + room.aFixedSyncDelta > pTimeLimit)
                continue;

            if (room.aRewindState == VuzaRoom.RewindState.ProcessDelayed)
            {
                if (!isOwn)
                    _RewindRoom(i);
                room.aRewindState = VuzaRoom.RewindState.Allow;
            }

            room.UpdatePlay(_GetControlVuzaPlayer(i));
            // An event that is late waits for the end of a skill jump. To go on now would lose it.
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
        bool wasOut = _IsOut(player);
        int newestTime = events[^1].aSyncTime;
        int nextPlatformHeight = room.aMap.aNextPlatformHeight;

        room.LoadBackup();
        room.aIsRewinding = true;
        SyncLogger.Log(pPlayerIdx, $"Start Rewind, Loaded SyncTime = {room.aSyncTime}, Packet SyncTime = {newestTime}");
        _Replay(unit, newestTime - cOtherRoomLatency);
        room.aIsRewinding = false;

        if (wasOut && !_IsOut(player))
            unit.aStagePlayer.aHeightSlider?.vGameOverAni?.SetTrigger("Idle");
        // Who is out himself watches this player. His course may have been taken back as well.
        if (aControlVuzaPlayer!.aGameOverState is VuzaPlayer.GameOverState.Falling or VuzaPlayer.GameOverState.FlameTouch or VuzaPlayer.GameOverState.GiveUp
            && player.aGameOverState == VuzaPlayer.GameOverState.None
            && (aStage.aViewPlayer != unit.aStagePlayer || room.aMap.aNextPlatformHeight < nextPlatformHeight))
            aStage.SetViewPlayer(unit.aStagePlayer);
    }

    private static bool _IsOut(VuzaPlayer pPlayer) =>
        pPlayer.aGameOverState is VuzaPlayer.GameOverState.Falling or VuzaPlayer.GameOverState.FlameTouch;

    /// <summary>
    /// Plays through the events that wait, at most up to the limit, and takes a snapshot there. Events of a time that has passed are
    /// given up.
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
                break; // its time is still to come
            pUnit.UpdateSyncEvent(next);
            events.RemoveAt(0);
        }
        room.Backup();
    }

    /// <summary>
    /// The player here is done. The others' rooms end where those players ended, be it before or behind the present moment here,
    /// so that both machines show the same heights. A bot ends with the player whom he races.
    /// </summary>
    private void _FinishRooms()
    {
        Logger.Log($"rewinds: {mRewindCount}, fast-forwards: {mFastForwardCount}");
        for (int i = 0; i < aProtocolUnit.Length; i++)
        {
            if (aProtocolUnit[i] is StageVozerUnit { aVuzaPlayerSync.aIsBot: true } bot)
            {
                bot.CompleteBotPlay(aControlVuzaRoom.aSyncTime);
                _FinishRoom(i, aControlVuzaRoom.aSyncTime);
            }
            else if (aProtocolUnit[i]?.aVuzaPlayerSync.aFinishTime is { } time)
                _FinishRoom(i, time);
        }
    }

    private void _FinishRoom(int pPlayerIdx, int pSyncTime)
    {
        var room = aVuzaRooms[pPlayerIdx];
        if (room.aSyncTime < 0)
            return; // it never ran, so there is nothing to go back to
        var unit = aProtocolUnit[pPlayerIdx]!;
        int height = unit.aVuzaPlayer.aRecordHeight;
        unit.aVuzaPlayerSync.aSyncEventReceiveList.Add(new(SyncEventType.Finish, pSyncTime));
        room.LoadBackup();
        room.aIsRewinding = true;
        _Replay(unit, GameConfig.get.aTimeAttackModeTimeLimit);
        room.aIsRewinding = false;
        Logger.Log($"**** Finish Check! PrevHeight:{height}, FinalHeight:{unit.aVuzaPlayer.aRecordHeight}");
    }

    /// <summary>Says again what the server has not answered for. It knows what it has already.</summary>
    private void SendMissingPackets()
    {
        for (int i = mEchoedCount; i < mSyncEventPackets.Count; i++)
            _Send(mSyncEventPackets[i].oPacket);
    }

    /// <summary>After a reconnect: what the others did meanwhile comes as a list.</summary>
    private IEnumerator ProcessDelayedPackets()
    {
        mCanNetworkReceive = false;
        yield return null;
        if (mCanNetworkSend && mCreationMapSpec is not null)
        {
            CreateOrJoinRoom(mCreationMapSpec, mControlPlayerName, mControlCharacter);
            if (aControlVuzaPlayer?.aIsReadyToPlay == true)
                SendReadyToPlay(); // the first word of it may have been lost, and everybody would wait
            RequestEventList();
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
            packet.Encode4(aVuzaRooms[i].aBackSyncTime - 1); // two events can have one time, and only the first has come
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

    /// <summary>Lets the bots' rooms run like those of other players, on jumps that were recorded.</summary>
    private void _StartBots()
    {
        for (int i = 0; i < aProtocolUnit.Length; i++)
            if (aProtocolUnit[i] is StageVozerUnit { aVuzaPlayerSync.aIsBot: true } bot)
            {
                Run(DelayedStartPlay(i));
                bot.StartBotPlay(_OnPlayBotRecord);
            }
    }

    /// <summary>A bot's jump, as if it had come from the server.</summary>
    private void _OnPlayBotRecord(int pPlayerIdx, int pSyncTime)
    {
        var packet = new OutPacket(ECLIENTINTER.CI_SyncEvent);
        packet.Encode2((ushort)pPlayerIdx);
        packet.Encode2((ushort)SyncEventType.Jump);
        packet.Encode4(pSyncTime);
        for (int i = 0; i < 4; i++)
            packet.Encode4(0);

        var received = new InPacket(packet.GetBuffer());
        received.Decode2(); // the packet's id
        OnBroadcastPacket_SyncEvent(received);
    }

    /// <summary>The server is told how the bots did.</summary>
    private void CompleteBotPlay(int pTimeLimit)
    {
        for (int i = 0; i < aProtocolUnit.Length; i++)
        {
            if (aProtocolUnit[i] is not { aVuzaPlayer.aIsBot: true } unit)
                continue;
            SyncEvent(SyncEventType.BotRecord, i, 0);
            int missing = pTimeLimit - (int)(aSlowTime * 1000) - aVuzaRooms[i].aSyncTime;
            if (!unit.aStopBotPlay && !_IsOut(unit.aVuzaPlayer) && Math.Abs(missing) < 1000)
                SyncEvent(SyncEventType.BotComplete, i, 0);
        }
    }
}
