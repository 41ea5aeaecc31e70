/*
 * Maps each event type to one codec object and forwards encoding, decoding and running to it.
 * Encode writes the type and the time, then lets the codec append its payload. Decode reads them
 * back in that order and keeps the codec's result in aData, which Run later hands to the same
 * codec, so a codec's Decode must return the type that its Run casts to.
 */
using System.Collections.Frozen;
using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>Encodes, decodes and runs events by type. Types that are not listed have no payload.</summary>
public static class VuzaSyncEventHelper
{
    /// <summary>
    /// Calls share these objects, so a codec must keep no state between events. BotComplete and
    /// Finish reuse the record codecs, which inherit the default Decode and Run.
    /// </summary>
    private static readonly FrozenDictionary<SyncEventType, VuzaSyncEvent> cSyncEventClasses =
        new Dictionary<SyncEventType, VuzaSyncEvent>
        {
            [SyncEventType.Jump] = new VuzaSyncEvent_Jump(),
            [SyncEventType.Dead] = new VuzaSyncEvent_Dead(),
            [SyncEventType.Record] = new VuzaSyncEvent_Record(),
            [SyncEventType.TouchInput] = new VuzaSyncEvent_TouchInput(),
            [SyncEventType.Slow] = new VuzaSyncEvent_Slow(),
            [SyncEventType.BotRecord] = new VuzaSyncEvent_BotRecord(),
            [SyncEventType.BotComplete] = new VuzaSyncEvent_BotRecord(),
            [SyncEventType.BotDead] = new VuzaSyncEvent_BotDead(),
            [SyncEventType.Finish] = new VuzaSyncEvent_Record(),
            [SyncEventType.HackCombo] = new VuzaSyncEvent_HackCombo(),
        }.ToFrozenDictionary();

    /// <summary>Builds the packet of an event, stamped with the local room's current time.</summary>
    public static OutPacket Encode(StageVozerProtocol pProtocol, SyncEventType pEventType, int pParam1, int pParam2)
    {
        var packet = new OutPacket(ECLIENTINTER.CI_SyncEvent);
        packet.Encode2((ushort)pEventType);
        packet.Encode4(pProtocol.aControlVuzaRoom.aSyncTime);
        // An unlisted type sends just the six header bytes.
        cSyncEventClasses.GetValueOrDefault(pEventType)?.Encode(pProtocol, packet, pParam1, pParam2);
        return packet;
    }

    public static VuzaSyncEventReceive Decode(InPacket pPacket)
    {
        var type = (SyncEventType)pPacket.Decode2();
        int time = (int)pPacket.Decode4();
        return new(type, time) { aData = cSyncEventClasses.GetValueOrDefault(type)?.Decode(pPacket, time) };
    }

    /// <summary>
    /// False means an unlisted type or a codec without its own Run, such as Record.
    /// </summary>
    public static bool Run(VuzaSyncEventReceive pSyncEvent, VuzaPlayer pVuzaPlayer, StagePlayer? pStagePlayer) =>
        cSyncEventClasses.TryGetValue(pSyncEvent.aEventType, out var codec)
        && codec.Run(pSyncEvent, pVuzaPlayer, pStagePlayer);
}
