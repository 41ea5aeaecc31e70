/*
 * Keeps the list of active buffs, steps their timers, and lets the room take them back to a
 * snapshot. Each step runs _UpdateBuff, which updates and alarms buffs first and then removes the
 * expired ones. Removals go through _RemoveBuff, which either ends a buff that the snapshot holds
 * or disposes it. The active list and the snapshot list share the same buff objects, so a buff may
 * be disposed only once neither needs it.
 */
namespace Climbrace.Rules.Sim;

// The room's buffs, in the order in which they started.
public sealed partial class VuzaRoom
{
    public List<VuzaBuff> aBuffList { get; } = [];

    // Ended buffs are not disposed while the snapshot can still restore them.
    private readonly List<VuzaBuff> mBackupBuffList = [];

    public bool FindPlayerBuff(VuzaBuffType pBuffType, VuzaPlayer pPlayer)
    {
        foreach (var buff in aBuffList)
            if (buff.aType == pBuffType && buff.CheckTarget(pPlayer))
                return true;
        return false;
    }

    /// <summary>Called by a buff when it starts and when it ends.</summary>
    public void NotifyPlayerBuffUpdate(VuzaBuff pBuff, bool pIsAddBuff)
    {
        // The flag is set on both start and end, but only a start is announced here; _RemoveBuff
        // announces ends, because it knows the removal type.
        foreach (var player in aPlayers)
        {
            if (player is null || !pBuff.CheckTarget(player))
                continue;

            player.aIsBuffChanged = true;
            if (pIsAddBuff)
                player.aOnBuffAddDelegate?.Invoke(pBuff.aType);
        }
    }

    /// <summary>Removes the player's own buffs of a type, or all buffs of that type if the player is null.</summary>
    public void RemovePlayerBuffs(VuzaBuffType pBuffType, VuzaPlayer? pPlayer, VuzaPlayer.BuffRemoveType pBuffRemoveType) =>
        _RemoveBuffs(
            (pBuffType, pPlayer), pBuffRemoveType,
            static (buff, match) =>
                buff.aType == match.pBuffType && (match.pPlayer is null || buff.aExclusiveTargetPlayer == match.pPlayer));

    /// <summary>
    /// Matches the exclusive target only, so a buff that merely passes CheckTarget for this player
    /// stays.
    /// </summary>
    public void RemovePlayerBuffs(VuzaPlayer pPlayer, VuzaPlayer.BuffRemoveType pBuffRemoveType) =>
        _RemoveBuffs(pPlayer, pBuffRemoveType, static (buff, player) => buff.aExclusiveTargetPlayer == player);

    private void _RemoveBuffs<T>(T pArgument, VuzaPlayer.BuffRemoveType pBuffRemoveType, Func<VuzaBuff, T, bool> pMatch)
    {
        // The index stays put after a removal because the next buff moves into its place. This
        // relies on ending or disposing a buff taking it out of aBuffList; otherwise the loop
        // would not finish.
        for (int i = 0; i < aBuffList.Count;)
        {
            if (pMatch(aBuffList[i], pArgument))
                _RemoveBuff(aBuffList[i], pBuffRemoveType);
            else
                i++;
        }
    }

    private void _RemoveBuff(VuzaBuff pBuff, VuzaPlayer.BuffRemoveType pBuffRemoveType)
    {
        if (pBuffRemoveType != VuzaPlayer.BuffRemoveType.JustRemove)
            foreach (var player in aPlayers)
                if (player is not null && pBuff.CheckTarget(player))
                    player.aOnBuffRemoveDelegate?.Invoke(pBuff.aType, pBuffRemoveType);

        if (mBackupBuffList.Contains(pBuff))
            pBuff.OnDestroyBuff();
        else
            pBuff.Dispose();
    }

    private void _UpdateBuff(int pUpdateDelta)
    {
        foreach (var buff in aBuffList)
        {
            // A buff's timer is paused while its player is in a skill.
            if (buff.aExclusiveTargetPlayer?.aVuzaObject.aPlayingSkillSpec is not null)
                continue;

            buff.Update(pUpdateDelta);
            // The duration counts down: with an alarm time of 1000, the alarm is due once 1000 or
            // less remains. An alarm time of 0 gives none.
            if (buff.aAlarmTime > 0 && buff.aAlarmTime >= buff.aDurationTime)
                _AlarmBuff(buff);
        }
        // Expired buffs are removed after the loop, since changing the list while enumerating it
        // would throw.
        _RemoveBuffs(0, VuzaPlayer.BuffRemoveType.BuffEnd, static (buff, limit) => buff.aDurationTime <= limit);
    }

    private void _AlarmBuff(VuzaBuff pBuff)
    {
        foreach (var player in aPlayers)
            if (player is not null && pBuff.CheckTarget(player))
                player.aOnBuffAlarmDelegate?.Invoke(pBuff.aType);
        pBuff.SetAlarmed();
    }

    private void _BackupBuffs()
    {
        // Must precede the refill: buffs that ended since the previous snapshot can no longer be
        // restored once it is replaced.
        _DisposeEndedBuffs();
        foreach (var buff in aBuffList)
        {
            buff.Backup();
            mBackupBuffList.Add(buff);
        }
    }

    private void _LoadBuffs()
    {
        bool hadJumpBoost = _HasBuff(VuzaBuffType.JumpBoost);
        bool hadBarrier = _HasBuff(VuzaBuffType.Barrier);
        // Runs backwards so that a disposal that shortens the list skips no buff.
        for (int i = aBuffList.Count - 1; i >= 0; i--)
            if (!mBackupBuffList.Contains(aBuffList[i]))
                aBuffList[i].Dispose();

        // Refilling from the snapshot revives ended buffs and restores their order. The snapshot
        // list is kept, so it can be loaded again.
        aBuffList.Clear();
        foreach (var buff in mBackupBuffList)
        {
            buff.LoadBackup();
            aBuffList.Add(buff);
        }

        // These buffs have persistent visual effects, so the views must be notified when a rewind undoes them.
        if (hadJumpBoost && !_HasBuff(VuzaBuffType.JumpBoost))
            _NotifyUndoneBuff(VuzaBuffType.JumpBoost);
        if (hadBarrier && !_HasBuff(VuzaBuffType.Barrier))
            _NotifyUndoneBuff(VuzaBuffType.Barrier);
    }

    private bool _HasBuff(VuzaBuffType pBuffType)
    {
        foreach (var buff in aBuffList)
            if (buff.aType == pBuffType)
                return true;
        return false;
    }

    private void _NotifyUndoneBuff(VuzaBuffType pBuffType)
    {
        foreach (var player in aPlayers)
            player?.aOnBuffRemoveDelegate?.Invoke(pBuffType, VuzaPlayer.BuffRemoveType.JustRemove);
    }

    private void _ResetBuffs()
    {
        while (aBuffList.Count > 0)
            _RemoveBuff(aBuffList[^1], VuzaPlayer.BuffRemoveType.JustRemove);
        // With the active list now empty, every buff in the snapshot counts as ended and is
        // disposed here.
        _DisposeEndedBuffs();
    }

    private void _DisposeEndedBuffs()
    {
        foreach (var buff in mBackupBuffList)
            if (!aBuffList.Contains(buff))
                buff.Dispose();
        mBackupBuffList.Clear();
    }
}
