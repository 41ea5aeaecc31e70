using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>How one kind of event is written, read and run. This one carries nothing and cannot be run.</summary>
public abstract class VuzaSyncEvent
{
    public virtual void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2)
    {
    }

    /// <summary>Reads what the event tells besides its kind and time.</summary>
    public virtual object? Decode(InPacket pPacket, int pSyncTime) => null;

    /// <summary>Does to the player here what happened to him there. False when there is nothing to do.</summary>
    public virtual bool Run(VuzaSyncEventReceive pSyncEvent, VuzaPlayer pVuzaPlayer, StagePlayer? pStagePlayer) => false;

    protected static void Encode_Record(VuzaPlayer pVuzaPlayer, OutPacket pPacket)
    {
        pPacket.Encode4(pVuzaPlayer.aRecordHeight);
        pPacket.Encode4(pVuzaPlayer.aSkillCounts[0]);
        pPacket.Encode4(pVuzaPlayer.aSkillCounts[1]);
    }
}

/// <summary>Besides the jump it tells where it was made, for whoever compares two machines.</summary>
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

/// <summary>The end of a run, with the record.</summary>
public sealed class VuzaSyncEvent_Dead : VuzaSyncEvent
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2)
    {
        Encode_Record(pProtocol.aControlVuzaPlayer!, pPacket);
        pPacket.Encode4((int)pProtocol.aControlVuzaPlayer!.aGameOverState);
    }

    public override object? Decode(InPacket pPacket, int pSyncTime)
    {
        int height = (int)pPacket.Decode4(), skillA = (int)pPacket.Decode4(), skillB = (int)pPacket.Decode4();
        var state = (VuzaPlayer.GameOverState)pPacket.Decode4();
        Logger.Log($"---- VuzaSyncEvent_Dead ---- Decode , {pSyncTime}, height - {height}, skill A - {skillA}, skill B - {skillB}");
        return state;
    }

    public override bool Run(VuzaSyncEventReceive pSyncEvent, VuzaPlayer pVuzaPlayer, StagePlayer? pStagePlayer)
    {
        Logger.Log("---- VuzaSyncEvent_Dead ---- Run");
        // The other player's machine wrote this number.
        var state = (VuzaPlayer.GameOverState)pSyncEvent.aData!;
        if (state is < VuzaPlayer.GameOverState.TimeUp or > VuzaPlayer.GameOverState.GiveUp)
            return true;
        pVuzaPlayer.SetGameOverState(state);
        pVuzaPlayer.StopPlay();
        pStagePlayer?.ShowGameOverAction();
        return true;
    }
}

/// <summary>How high the player has come.</summary>
public sealed class VuzaSyncEvent_Record : VuzaSyncEvent
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2) =>
        Encode_Record(pProtocol.aControlVuzaPlayer!, pPacket);
}

/// <summary>The taps that decide how often a skill jumps.</summary>
public sealed class VuzaSyncEvent_TouchInput : VuzaSyncEvent
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2) => pPacket.Encode4(pParam1);

    public override object? Decode(InPacket pPacket, int pSyncTime) => (int)pPacket.Decode4();

    public override bool Run(VuzaSyncEventReceive pSyncEvent, VuzaPlayer pVuzaPlayer, StagePlayer? pStagePlayer)
    {
        pVuzaPlayer.aVuzaObject.ReceiveJumpInput((int)pSyncEvent.aData!);
        return true;
    }
}

/// <summary>Slow motion at the other machine.</summary>
public sealed class VuzaSyncEvent_Slow : VuzaSyncEvent
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2)
    {
        pPacket.Encode4((int)pProtocol.aControlVuzaPlayer!.aPassingSlowState);
        pPacket.Encode4(pProtocol.aControlVuzaPlayer.aPassingSlowMilliTimeScale);
    }

    public override object? Decode(InPacket pPacket, int pSyncTime) => new[] { (int)pPacket.Decode4(), (int)pPacket.Decode4() };

    public override bool Run(VuzaSyncEventReceive pSyncEvent, VuzaPlayer pVuzaPlayer, StagePlayer? pStagePlayer)
    {
        int[] slow = (int[])pSyncEvent.aData!;
        pVuzaPlayer.aOnChangeTimeScaleDelegate?.Invoke((VuzaPlayer.SlowState)slow[0], slow[1], null);
        return true;
    }
}

/// <summary>How high a bot has come. Its number comes first, as the player's own client speaks for it.</summary>
public class VuzaSyncEvent_BotRecord : VuzaSyncEvent
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2)
    {
        pPacket.Encode2((ushort)pParam1);
        Encode_Record(pProtocol.aProtocolUnit[pParam1]!.aVuzaPlayer, pPacket);
    }
}

/// <summary>The end of a bot's run.</summary>
public sealed class VuzaSyncEvent_BotDead : VuzaSyncEvent_BotRecord
{
    public override void Encode(StageVozerProtocol pProtocol, OutPacket pPacket, int pParam1, int pParam2)
    {
        base.Encode(pProtocol, pPacket, pParam1, pParam2);
        pPacket.Encode4((int)pProtocol.aProtocolUnit[pParam1]!.aVuzaPlayer.aGameOverState);
    }
}

/// <summary>A combo that a tester or the training gives.</summary>
public sealed class VuzaSyncEvent_HackCombo : VuzaSyncEvent
{
    public override bool Run(VuzaSyncEventReceive pSyncEvent, VuzaPlayer pVuzaPlayer, StagePlayer? pStagePlayer)
    {
        pVuzaPlayer.UpdateComboCount(1);
        return true;
    }
}
