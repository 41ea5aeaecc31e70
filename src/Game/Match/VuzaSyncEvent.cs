using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>Encodes, decodes and runs one event type. By default it has no payload and cannot be run.</summary>
public abstract class VuzaSyncEvent
{
    public virtual void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2)
    {
    }

    /// <summary>Reads the payload that follows the event's type and time.</summary>
    public virtual object? Decode(InPacket pPacket, int pSyncTime) => null;

    /// <summary>Applies the event to the local copy of the player. Returns false if it cannot be run.</summary>
    public virtual bool Run(VuzaSyncEventReceive pSyncEvent, VuzaPlayer pVuzaPlayer, StagePlayer? pStagePlayer) =>
        false;

    protected static void Encode_Record(VuzaPlayer pVuzaPlayer, OutPacket pPacket)
    {
        pPacket.Encode4(pVuzaPlayer.aRecordHeight);
        pPacket.Encode4(pVuzaPlayer.aSkillCounts[0]);
        pPacket.Encode4(pVuzaPlayer.aSkillCounts[1]);
    }
}

/// <summary>A jump. Its payload (random state, position, course height) only helps to diagnose a desync.</summary>
public sealed class VuzaSyncEvent_Jump : VuzaSyncEvent
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2)
    {
        var player = pProtocol.aControlVuzaPlayer!;
        pPacket.Encode4(player.aRoom.aSyncRandom.aCurStateIdx);
        pPacket.Encode4(player.aVuzaObject.aCoordX);
        pPacket.Encode4(player.aVuzaObject.aCoordY);
        pPacket.Encode4(player.aRoom.aMap.aNextPlatformHeight);
    }

    public override object? Decode(InPacket pPacket, int pSyncTime)
    {
        for (int i = 0; i < 4; i++)
            pPacket.Decode4();
        return null;
    }

    public override bool Run(VuzaSyncEventReceive pSyncEvent, VuzaPlayer pVuzaPlayer, StagePlayer? pStagePlayer)
    {
        pVuzaPlayer.Jump();
        return true;
    }
}

/// <summary>The player's death, with the final height and skill counts.</summary>
public sealed class VuzaSyncEvent_Dead : VuzaSyncEvent
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2)
    {
        Encode_Record(pProtocol.aControlVuzaPlayer!, pPacket);
        pPacket.Encode4((int)pProtocol.aControlVuzaPlayer!.aGameOverState);
    }

    public override object? Decode(InPacket pPacket, int pSyncTime)
    {
        int height = (int)pPacket.Decode4();
        int skillA = (int)pPacket.Decode4();
        int skillB = (int)pPacket.Decode4();
        var state = (VuzaPlayer.GameOverState)pPacket.Decode4();
        Logger.Log($"---- VuzaSyncEvent_Dead ---- Decode , {pSyncTime}, height - {height}, "
            + $"skill A - {skillA}, skill B - {skillB}");
        return state;
    }

    public override bool Run(VuzaSyncEventReceive pSyncEvent, VuzaPlayer pVuzaPlayer, StagePlayer? pStagePlayer)
    {
        Logger.Log("---- VuzaSyncEvent_Dead ---- Run");
        // The value comes from the other client and may be out of range.
        var state = (VuzaPlayer.GameOverState)pSyncEvent.aData!;
        if (state is < VuzaPlayer.GameOverState.TimeUp or > VuzaPlayer.GameOverState.GiveUp)
            return true;
        pVuzaPlayer.SetGameOverState(state);
        pVuzaPlayer.StopPlay();
        pStagePlayer?.ShowGameOverAction();
        return true;
    }
}

/// <summary>The player's best height and skill counts.</summary>
public sealed class VuzaSyncEvent_Record : VuzaSyncEvent
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2) =>
        Encode_Record(pProtocol.aControlVuzaPlayer!, pPacket);
}

/// <summary>The tap count, which decides how many times a tap skill rises.</summary>
public sealed class VuzaSyncEvent_TouchInput : VuzaSyncEvent
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2) =>
        pPacket.Encode4(pParam1);

    public override object? Decode(InPacket pPacket, int pSyncTime) => (int)pPacket.Decode4();

    public override bool Run(VuzaSyncEventReceive pSyncEvent, VuzaPlayer pVuzaPlayer, StagePlayer? pStagePlayer)
    {
        pVuzaPlayer.aVuzaObject.ReceiveJumpInput((int)pSyncEvent.aData!);
        return true;
    }
}

/// <summary>A change of the other client's slow motion.</summary>
public sealed class VuzaSyncEvent_Slow : VuzaSyncEvent
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2)
    {
        pPacket.Encode4((int)pProtocol.aControlVuzaPlayer!.aPassingSlowState);
        pPacket.Encode4(pProtocol.aControlVuzaPlayer.aPassingSlowMilliTimeScale);
    }

    public override object? Decode(InPacket pPacket, int pSyncTime) =>
        new[] { (int)pPacket.Decode4(), (int)pPacket.Decode4() };

    public override bool Run(VuzaSyncEventReceive pSyncEvent, VuzaPlayer pVuzaPlayer, StagePlayer? pStagePlayer)
    {
        int[] slow = (int[])pSyncEvent.aData!;
        pVuzaPlayer.aOnChangeTimeScaleDelegate?.Invoke((VuzaPlayer.SlowState)slow[0], slow[1], null);
        return true;
    }
}

/// <summary>A bot's best height, preceded by its index because its opponent's client reports it.</summary>
public class VuzaSyncEvent_BotRecord : VuzaSyncEvent
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2)
    {
        pPacket.Encode2((ushort)pParam1);
        Encode_Record(pProtocol.aProtocolUnit[pParam1]!.aVuzaPlayer, pPacket);
    }
}

/// <summary>A bot's death, with its final height.</summary>
public sealed class VuzaSyncEvent_BotDead : VuzaSyncEvent_BotRecord
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2)
    {
        base.Encode(pProtocol, pPacket, pParam1, pParam2);
        pPacket.Encode4((int)pProtocol.aProtocolUnit[pParam1]!.aVuzaPlayer.aGameOverState);
    }
}

/// <summary>A free combo point from the test menu or the tutorial.</summary>
public sealed class VuzaSyncEvent_HackCombo : VuzaSyncEvent
{
    public override bool Run(VuzaSyncEventReceive pSyncEvent, VuzaPlayer pVuzaPlayer, StagePlayer? pStagePlayer)
    {
        pVuzaPlayer.UpdateComboCount(1);
        return true;
    }
}
