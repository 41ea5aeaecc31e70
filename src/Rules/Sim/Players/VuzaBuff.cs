namespace Climbrace.Rules.Sim;

public enum VuzaBuffType
{
    Spring,
    Slow,
    JumpBoost,
    ComboBoost,
    Barrier,
}

/// <summary>
/// The timed effect of a collected item. It applies to the player or, for springs, to a section of the course.
/// </summary>
public sealed class VuzaBuff : PoolingObject, IVuzaBackup
{
    public VuzaBuffType aType { get; private set; }

    /// <summary>Null once the buff has ended. Restoring a snapshot can bring the buff back.</summary>
    public VuzaRoom? aRoom { get; private set; }

    /// <summary>The only affected player; null if the buff applies to all players.</summary>
    public VuzaPlayer? aExclusiveTargetPlayer { get; private set; }

    /// <summary>Time left in ms.</summary>
    public int aDurationTime { get; private set; }

    /// <summary>
    /// The remaining time in ms at which the expiry warning is raised; 0 if there is none or it was already raised.
    /// </summary>
    public int aAlarmTime { get; private set; }

    // Depending on the type: a speed scale, a combo bonus or the height of the changed course section.
    private int mValue;
    private int mBuffCoordY;
    private (VuzaRoom? Room, int DurationTime) mBackup;

    public static void CreateSpringBuff(VuzaRoom pRoom, int pBuffCoordY, int pDurationTime, int pChangeRange) =>
        _Create(VuzaBuffType.Spring, pRoom, null, pDurationTime, pChangeRange, pBuffCoordY);

    public static void CreateSlowBuff(VuzaRoom pRoom, VuzaPlayer pTargetPlayer, int pDurationTime, int pSpeedDownScale) =>
        _Create(VuzaBuffType.Slow, pRoom, pTargetPlayer, pDurationTime, pSpeedDownScale);

    public static void CreateJumpBoostBuff(VuzaRoom pRoom, VuzaPlayer pTargetPlayer, int pDurationTime, int pJumpUpScale) =>
        _Create(VuzaBuffType.JumpBoost, pRoom, pTargetPlayer, pDurationTime, pJumpUpScale);

    public static void CreateComboBoostBuff(VuzaRoom pRoom, VuzaPlayer pTargetPlayer, int pDurationTime, int pComboBoost) =>
        _Create(VuzaBuffType.ComboBoost, pRoom, pTargetPlayer, pDurationTime, pComboBoost);

    public static void CreateBarrierBuff(VuzaRoom pRoom, VuzaPlayer pTargetPlayer, int pDurationTime) =>
        _Create(VuzaBuffType.Barrier, pRoom, pTargetPlayer, pDurationTime);

    private static void _Create(
        VuzaBuffType pType, VuzaRoom pRoom, VuzaPlayer? pTargetPlayer, int pDurationTime,
        int pValue = 0, int pBuffCoordY = 0)
    {
        var buff = ObjectPool<VuzaBuff>.get.Allocate();
        buff.aType = pType;
        buff.aRoom = pRoom;
        buff.aExclusiveTargetPlayer = pTargetPlayer;
        buff.aDurationTime = pDurationTime;
        buff.aAlarmTime = pType is VuzaBuffType.JumpBoost or VuzaBuffType.Barrier ? GameConfig.get.aBuffEndAlarmTime : 0;
        buff.mValue = pValue;
        buff.mBuffCoordY = pBuffCoordY;

        pRoom.aBuffList.Add(buff);
        if (pType == VuzaBuffType.Spring)
            pRoom.aMap.ChangePlatformsType(pBuffCoordY, pBuffCoordY + pValue, VuzaMapPlatformType.Spring);
        pRoom.NotifyPlayerBuffUpdate(buff, pIsAddBuff: true);
    }

    public bool CheckTarget(VuzaPlayer pPlayer) => aExclusiveTargetPlayer is null || aExclusiveTargetPlayer == pPlayer;

    public void Update(int pUpdateDelta) => aDurationTime -= pUpdateDelta;

    public void SetAlarmed() => aAlarmTime = 0;

    /// <summary>Applies the buff. Speed scales multiply; of several combo bonuses only the largest applies.</summary>
    public void AffectPlayer(VuzaPlayer pPlayer)
    {
        var body = pPlayer.aVuzaObject;
        switch (aType)
        {
            case VuzaBuffType.Slow:
                body.aBuffMoveSpeedScale = body.aBuffMoveSpeedScale * mValue / 1000;
                break;
            case VuzaBuffType.JumpBoost:
                body.aBuffJumpSpeedScale = body.aBuffJumpSpeedScale * mValue / 1000;
                break;
            case VuzaBuffType.ComboBoost:
                body.aBuffJumpCountAdd = Math.Max(body.aBuffJumpCountAdd, mValue);
                break;
        }
    }

    public void OnDestroyBuff()
    {
        if (aRoom is not { } room)
            return;

        bool isRoomClosing = room.aSyncTime < 0;
        if (aType == VuzaBuffType.Spring && !isRoomClosing)
            room.aMap.RevertPlatformsType(mBuffCoordY, mBuffCoordY + mValue);
        room.NotifyPlayerBuffUpdate(this, pIsAddBuff: false);
        room.aBuffList.Remove(this);
        aRoom = null;
    }

    protected override void OnPoolingDispose()
    {
        OnDestroyBuff();
        aExclusiveTargetPlayer = null;
        mBackup = default;
    }

    public void Backup() => mBackup = (aRoom, aDurationTime);

    public void LoadBackup() => (aRoom, aDurationTime) = mBackup;

    public override string ToString() =>
        $"VuzaBuff<Type:{aType} TargetPlayer[{aExclusiveTargetPlayer?.aPlayerIdx}] DurationTime:{aDurationTime}>";
}
