namespace Climbrace.Rules.Sim;

/// <summary>The race rules for one player: height reached, items collected and the end of the run.</summary>
public sealed partial class VuzaPlayer : PoolingObject, IVuzaBackup
{
    public enum GameOverState { None, TimeUp, Falling, FlameTouch, GiveUp }

    /// <summary>Why a buff is removed: silently, because it expired, or because it was consumed.</summary>
    public enum BuffRemoveType { JustRemove, BuffEnd, BuffInvoke }

    private readonly record struct RaceState(
        int MaxJumpHeight, int RecordHeight, int PlayCenterCoordY, bool IsPlayCenterIsDown, GameOverState GameOverState,
        int PlayTime, int ItemUseCount, bool IsCharging, bool IsBuffChanged);

    public VuzaRoom aRoom { get; private set; } = null!;

    /// <summary>The player's index on the server, which is also the index of the player's room.</summary>
    public int aPlayerIdx { get; private set; }

    public VuzaPlayerProfile aProfile { get; private set; } = null!;
    public string aDuduID => aProfile.aDuduID;
    public string aCountry => aProfile.aCountry;
    public string aPlayerName => aProfile.aPlayerName;
    public string aPlatform => aProfile.aPlatform;
    public string aPlatformID => aProfile.aPlatformID;
    public string aProfileUrl => aProfile.aProfileUrl;

    public VuzaCharacter aCharacter { get; private set; } = null!;
    public VuzaCharacterSpec aCharacterSpec => aCharacter.aVuzaCharacterSpec;
    public VuzaObject aVuzaObject { get; private set; } = null!;

    /// <summary>Whether this is a remote player, driven only by received events.</summary>
    public bool aIsNetworkUpdating { get; private set; }
    public bool aIsBot { get; private set; }

    /// <summary>A bot's recorded jumps. Set by the match, as is <see cref="aIsReadyToPlay"/>.</summary>
    public string aSyncEventJumpRecord { get; set; } = "";
    public bool aIsReadyToPlay { get; set; }

    /// <summary>Null outside tutorial matches.</summary>
    public IVuzaPlayerTutorial? aTutorial { get; set; }

    public int aMaxJumpHeight { get; internal set; }

    /// <summary><see cref="aMaxJumpHeight"/> in the metres shown to the player.</summary>
    public int aRecordHeight { get; private set; }

    /// <summary>The height that the camera tracks. It follows the body up, but down only after a big jump.</summary>
    public int aPlayCenterCoordY { get; private set; }
    public bool aIsPlayCenterIsDown { get; private set; }

    public GameOverState aGameOverState { get; private set; }

    /// <summary>Whether the player has fallen or touched the flame.</summary>
    public bool aIsDead => aGameOverState is GameOverState.Falling or GameOverState.FlameTouch;
    public bool aIsPlaying { get; private set; }
    public int aPlayTime { get; private set; }
    public int aItemUseCount { get; private set; }

    /// <summary>Always 0, because nothing in a race awards gold.</summary>
    public int aRewardGold { get; private set; }

    /// <summary>Whether the player is holding the input to charge a jump.</summary>
    public bool aIsCharging { get; private set; }

    /// <summary>Set when a buff is added or removed, so that the body's stats are recalculated.</summary>
    public bool aIsBuffChanged { get; set; }

    /// <summary>A debug switch that has no effect on the simulation.</summary>
    public bool aTestIsBarrierOn { get; set; }

    public Action<VuzaMapItem>? aOnItemCaptureDelegate { get; set; }
    public Action<VuzaBuffType>? aOnBuffAddDelegate { get; set; }
    public Action<VuzaBuffType>? aOnBuffAlarmDelegate { get; set; }
    public Action<VuzaBuffType, BuffRemoveType>? aOnBuffRemoveDelegate { get; set; }
    public Action? aOnDieDelegate { get; set; }
    public Action<int>? aOnUpdateRewardGoldDelegate { get; set; }

    private (RaceState, ComboState, AccState) mBackup;

    private RaceState aRaceState
    {
        get => new(
            aMaxJumpHeight, aRecordHeight, aPlayCenterCoordY, aIsPlayCenterIsDown, aGameOverState,
            aPlayTime, aItemUseCount, aIsCharging, aIsBuffChanged);
        set => (
            aMaxJumpHeight, aRecordHeight, aPlayCenterCoordY, aIsPlayCenterIsDown, aGameOverState,
            aPlayTime, aItemUseCount, aIsCharging, aIsBuffChanged) = value;
    }

    public void OnCreatePlayer(
        VuzaRoom pRoom, int pPlayerIdx, VuzaPlayerProfile pProfile, VuzaCharacter pCharacter, CoordXY pSpawn,
        bool pIsNetworkUpdating, bool pIsBot)
    {
        aRoom = pRoom;
        aPlayerIdx = pPlayerIdx;
        aProfile = pProfile;
        aCharacter = pCharacter;
        aIsNetworkUpdating = pIsNetworkUpdating;
        aIsBot = pIsBot;
        aSyncEventJumpRecord = "";
        aIsReadyToPlay = false;
        aIsPlaying = false;
        aTestIsBarrierOn = false;

        // Players start by walking towards the centre.
        int velocityX = pSpawn.x > GameConfig.get.aCenterX ? -aCharacterSpec.aMoveSpeed : aCharacterSpec.aMoveSpeed;
        aVuzaObject = pRoom.CreateObject(pCharacter, pSpawn, velocityX, pIsNetworkUpdating, pIsBot);
        aVuzaObject.aOnBottomPlatformLandingDelegate = _OnBottomPlatformLanding;
        aVuzaObject.aOnGetAccOptionEffectAccumDelegate = _GetAccOptionEffectAccum;
        aVuzaObject.aOnUpdateNormalJumpCountDelegate = change => aNormalJumpCount += change;
        aVuzaObject.aOnUpdateLastBottomPlatformTileDelegate = _UpdateLastBottomPlatformTile;

        int y = aVuzaObject.aCoordY;
        aRaceState = new() { MaxJumpHeight = y, RecordHeight = GameConfig.get.GetRecordHeight(y), PlayCenterCoordY = y };
        _ResetCombo();
        _ResetAccOptions();
        _ResetPassingSlow();
        foreach (var skill in aCharacterSpec.aPassiveSkillSpecs)
            skill?.AffectPlayer(this);
    }

    public void StartPlay() => aIsPlaying = true;

    public void StopPlay() => aIsPlaying = false;

    /// <summary>Ends the run for an external reason, such as giving up or a report from a remote client.</summary>
    public void SetGameOverState(GameOverState pGameOverState) => aGameOverState = pGameOverState;

    public void StartCharge() => aIsCharging = true;

    /// <summary>Always 100, regardless of how long the charge was held.</summary>
    public int GetChargePercent() => 100;

    public bool Jump()
    {
        bool isAccepted = aVuzaObject.NormalJump(GetChargePercent(), pIsForceJump: false);
        aIsCharging = false;
        aIsPlaying = true;
        return isAccepted;
    }

    /// <summary>Applies the rules for one step. Call after the body has moved.</summary>
    public void Update(int pUpdateDelta)
    {
        if (aIsBuffChanged)
            _UpdateBuff();
        _UpdatePlayTime(pUpdateDelta);
        _UpdatePlayCenter();

        if (aPlayCenterCoordY > aMaxJumpHeight)
        {
            aMaxJumpHeight = aPlayCenterCoordY;
            aRecordHeight = GameConfig.get.GetRecordHeight(aMaxJumpHeight);
        }
        else if (aVuzaObject.aPlayingSkillSpec is null && _CheckGameOver())
        {
            return;
        }

        _CaptureItems();
        _ApplyAccComboUp();
    }

    private void _UpdateBuff()
    {
        aIsBuffChanged = false;
        aVuzaObject.ResetBuffStat();
        foreach (var buff in aRoom.aBuffList)
            buff.AffectPlayer(this);
    }

    private void _UpdatePlayTime(int pUpdateDelta)
    {
        if (aIsPlaying)
            aPlayTime += pUpdateDelta;

        int timeLimit = aRoom.aGameMode switch
        {
            GameMode.TimeAttack => GameConfig.get.aTimeAttackModeTimeLimit,
            GameMode.Tutorial => GameConfig.get.aTutorialLimitTime,
            _ => int.MaxValue,
        };
        if (aPlayTime >= timeLimit)
            aGameOverState = GameOverState.TimeUp;
    }

    private void _UpdatePlayCenter()
    {
        int y = aVuzaObject.aCoordY;
        aIsPlayCenterIsDown = y < aPlayCenterCoordY && aVuzaObject is { aVelocityY: < 0, aIsBigJump: true };
        if (y >= aPlayCenterCoordY || aIsPlayCenterIsDown)
            aPlayCenterCoordY = y;
    }

    /// <summary>
    /// Ends the run if the player fell too far or touched the flame, unless a barrier or the tutorial rescues them.
    /// Returns true only for a tutorial rescue, which also ends the step.
    /// </summary>
    private bool _CheckGameOver()
    {
        int y = aVuzaObject.aCoordY;
        bool isFalling = aPlayCenterCoordY - y >= GameConfig.get.aGameOverHeightOffset;
        if (!isFalling && aRoom.aMap.aBottomFlame.aCoordY < y)
            return false;

        if (aRoom.FindPlayerBuff(VuzaBuffType.Barrier, this))
        {
            aRoom.RemovePlayerBuffs(VuzaBuffType.Barrier, this, BuffRemoveType.BuffInvoke);
            aCharacterSpec.aBarrierJumpSkillSpec?.AffectPlayer(this);
            return false;
        }

        if (aTutorial?.CheckRevive() == true)
            return true;

        aGameOverState = isFalling ? GameOverState.Falling : GameOverState.FlameTouch;
        // A remote player's death is reported by that player's own client.
        if (!aIsNetworkUpdating || aIsBot)
            aOnDieDelegate?.Invoke();
        return false;
    }

    /// <summary>Collects the items that the body touches on its bottom platform and the two adjacent ones.</summary>
    private void _CaptureItems()
    {
        var body = aVuzaObject;
        if (body.aJumpState == VuzaObject.JumpState.SkillJump || body.aIsHoldingMove || aGameOverState != GameOverState.None)
            return;

        var platforms = aRoom.aMap.aPlatformList;
        int lastIdx = Math.Min(body.aBottomPlatform.aIdx + 1, platforms.Count - 1);
        for (int i = Math.Max(body.aBottomPlatform.aIdx - 1, 0); i <= lastIdx; i++)
            if (platforms[i].aDropItem is { } item && _IsTouching(item))
                UseItem(item);
    }

    private bool _IsTouching(VuzaMapItem pItem)
    {
        var body = aVuzaObject;
        return body.aCoordY + body.aHeight >= pItem.aCoordY && pItem.aCoordY + pItem.aHeight >= body.aCoordY
            && Math.Abs(body.aCoordX - pItem.aCoordX) <= body.aHalfWidth + pItem.aHalfWidth;
    }

    public void UseItem(VuzaMapItem pItem)
    {
        aItemUseCount++;
        aOnItemCaptureDelegate?.Invoke(pItem);
        var spec = pItem.aItemSpec;
        switch (pItem.aType)
        {
            case VuzaMapItemType.Spring:
                VuzaBuff.CreateSpringBuff(aRoom, pItem.aCoordY, spec.aSpringDurationTime, spec.aSpringChangeRange);
                break;
            case VuzaMapItemType.Slow:
                aRoom.RemovePlayerBuffs(VuzaBuffType.Slow, this, BuffRemoveType.JustRemove);
                VuzaBuff.CreateSlowBuff(aRoom, this, spec.aSlowDurationTime, spec.aSlowSpeedDownScale);
                break;
            case VuzaMapItemType.ComboUp:
                _CaptureComboUp(pItem);
                break;
            case VuzaMapItemType.ComboBoost:
                aRoom.RemovePlayerBuffs(VuzaBuffType.ComboBoost, this, BuffRemoveType.JustRemove);
                VuzaBuff.CreateComboBoostBuff(aRoom, this, spec.aComboBoostDurationTime, spec.aComboBoostValue);
                break;
            case VuzaMapItemType.Barrier:
                aRoom.RemovePlayerBuffs(VuzaBuffType.Barrier, this, BuffRemoveType.JustRemove);
                VuzaBuff.CreateBarrierBuff(aRoom, this, spec.aBarrierDurationTime);
                break;
            case VuzaMapItemType.JumpBoost:
                aRoom.RemovePlayerBuffs(VuzaBuffType.JumpBoost, this, BuffRemoveType.JustRemove);
                VuzaBuff.CreateJumpBoostBuff(aRoom, this, spec.aJumpBoostDurationTime, spec.aJumpBoostScale);
                break;
        }
        aRoom.aMap.DestroyItem(pItem.aIdx);
    }

    protected override void OnPoolingDispose()
    {
        aVuzaObject.Dispose();
        aRoom.OnDestroyPlayer(this);

        aTutorial = null;
        aOnItemCaptureDelegate = null;
        aOnComboCountUpdateDelegate = null;
        aOnBuffAddDelegate = null;
        aOnBuffAlarmDelegate = null;
        aOnBuffRemoveDelegate = null;
        aOnDieDelegate = null;
        aOnUpdateRewardGoldDelegate = null;
        aOnChangeTimeScaleDelegate = null;
        mTempLowerPlayer = null;
    }

    public void Backup()
    {
        aVuzaObject.Backup();
        mBackup = (aRaceState, aComboState, aAccState);
        aSkillCounts.CopyTo(mBackupSkillCounts);
        aComboBarrierCounts.CopyTo(mBackupComboBarrierCounts);
    }

    public void LoadBackup()
    {
        aVuzaObject.LoadBackup();
        (aRaceState, aComboState, aAccState) = mBackup;
        mBackupSkillCounts.CopyTo(aSkillCounts);
        mBackupComboBarrierCounts.CopyTo(aComboBarrierCounts);
    }

    public override string ToString() => $"VuzaPlayer[{aPlayerIdx}:{aPlayerName}] - {aVuzaObject}";

    /// <summary>Like <see cref="ToString"/>, but in world units.</summary>
    public string ToWorldString() => $"VuzaPlayer[{aPlayerIdx}:{aPlayerName}] - {aVuzaObject.ToWorldString()}";
}
