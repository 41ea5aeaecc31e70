/*
 * Turns events of the simulated body and player into animator flags, sounds, effects and HUD
 * changes. The jump, fall and landing handlers share the animator flags "jump", "MaxHeight" and
 * "land", so a change to one handler has to fit the others; RestorePose rebuilds the same flags
 * from the body's state. Buff handlers move each buff from its normal effect to an alarm effect,
 * where it has one, and then to removal, with one field for each effect. Accessory activations
 * create a hidden effect and put it in mAccEffectQueue. Several handlers undo what the skill code
 * did at the cast, such as hiding the alarm effects.
 */
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

// Reactions to jumps, landings, items and combo changes. The handlers run inside simulation steps, often several per
// frame, so they must be cheap and must not depend on the frame time.
public sealed partial class StagePlayer
{
    // Tile order of the distance strip: the digits 1 to 9, then 0, the unit and a blank.
    private const int cZeroTile = 9;
    private const int cUnitTile = 11;
    private const int cBlankTile = 12;
    /// <summary>
    /// With four positions, three digits still leave room for the unit; a four-digit number fills
    /// the strip with digits alone.
    /// </summary>
    private const int cDistanceTileCount = 4;

    /// <summary>Number of rises in the current jump; 0 on the ground.</summary>
    public int aJumpUpCount { get; private set; }

    // Body height when an accessory last helped on a platform; reset to 0 by a fall.
    private int mLastAccEffectHeight;

    /// <summary>
    /// Value of HostTime.Frame at the last footstep effect, compared and set by PlayStepVfx.
    /// </summary>
    private int mLastStepFrame;

    /// <summary>
    /// Depends on the body's current bottom platform, so at a jump it must be read while that is
    /// still the platform being left.
    /// </summary>
    private bool aIsOnMud => aVuzaObject.aBottomPlatform.aType == VuzaMapPlatformType.Mud;

    private void _OnJumping(VuzaSkillSpec? pSkillSpec, int pJumpCount)
    {
        // Kept for readers outside the handler; _OnLanding sets it back to 0.
        aJumpUpCount = pJumpCount;
        vAnimator.SetInt("Count", pJumpCount);
        _SetTurnFlags(pIsLeft: false, pIsRight: false);
        // A passive skill of a character with aIsPassiveJumpUp fires a one-shot trigger and leaves
        // "jump" as it was. Other jumps, with or without a skill, set the lasting flag that
        // _OnLanding clears.
        if (pSkillSpec is { aActivationType: VuzaSkillActivationType.Passive }
            && aVuzaPlayer.aCharacterSpec.aIsPassiveJumpUp)
            vAnimator.SetTrigger("jumpUp");
        else
            vAnimator.SetBool("jump", true);
        vAnimator.SetBool("land", false);
        // A jump can start during a fall, when this flag is still set.
        vAnimator.SetBool("MaxHeight", false);

        _PlayFx(aIsOnMud ? mJumpMudAssetKey : mJumpDustAssetKey);
        if (aVuzaObject.CheckIsJumpBoost())
            _PlayFx(mBoostJumpEffectAssetKey);
        PlaySound(vPlatformAudioSource, null);
        if (pSkillSpec is null && vJumpStartAudioClip is not null)
            PlaySound(vCharacterAudioSource, vJumpStartAudioClip);
    }

    /// <summary>
    /// Picks one of four clips from two questions: is the platform a spring, and is the jump
    /// boosted. A spring with a scale of 1200 gives vSpringBoostJumpAudioClip, a normal platform
    /// with 1000 gives vNormalJumpAudioClip. Skill jumps get no clip here.
    /// </summary>
    private void _OnTakingOff(VuzaSkillSpec? pSkillSpec)
    {
        if (pSkillSpec is not null)
            return;
        // The comparison is strict, so a scale of exactly 1000 counts as not boosted.
        bool isBoosted = aVuzaObject.aBuffJumpSpeedScale > 1000;
        PlaySound(vCharacterAudioSource, aVuzaObject.aBottomPlatform.aType == VuzaMapPlatformType.Spring
            ? isBoosted ? vSpringBoostJumpAudioClip : vSpringJumpAudioClip
            : isBoosted ? vNormalBoostJumpAudioClip : vNormalJumpAudioClip);
    }

    private void _OnFalling()
    {
        mLastAccEffectHeight = 0;
        vAnimator.SetBool("MaxHeight", true);
        vAnimator.SetBool("land", false);
        // Brings back the buff effects that _OnSkillCasting hides for a skill with a cutscene.
        ShowBuffEffect(true);
        PlaySound(vPlatformAudioSource, null);
        // The arrow appears only in the fall of a combo skill without landing movement. A
        // horizontal velocity of 0 counts as right.
        if (aVuzaObject.aPlayingSkillSpec is { aActivationType: VuzaSkillActivationType.Combo, aIsLandingMovement: false })
            aHud.ShowDirectionArrow(pIsLeft: aVuzaObject.aVelocityX < 0);
    }

    /// <summary>
    /// Raises "land" ahead of the touchdown. _OnLanding sets it again, so the flag is right even if
    /// this notification did not come first.
    /// </summary>
    private void _OnPreLanding() => vAnimator.SetBool("land", true);

    private void _OnLanding(VuzaSkillSpec? pSkillSpec)
    {
        // Ends the slow state that _OnChangeTimeScale reports to the emoticon manager, also for
        // the local player only.
        if (aIsControlPlayer)
            aStage.vUi.vEmoticonMgr.OnEventSlow(false);
        // _EndComboSkill sets aComboSkill to null, so the test must come before it. The control UI
        // is restored in this method only when no combo skill view was running.
        if (aComboSkill is not null)
            _EndComboSkill(pSkillSpec);
        else if (aIsControlPlayer)
            ShowControlUi(pIsShowGauge: true, pIsCutscene: false);

        aJumpUpCount = 0;
        // Counterpart of _ShowAlarmFxs(false) in _OnSkillCasting; without it, alarm effects hidden
        // by a cast would stay hidden after the landing.
        _ShowAlarmFxs(true);
        vAnimator.SetBool("MaxHeight", false);
        vAnimator.SetBool("land", true);
        _SetTurnFlags(pIsLeft: false, pIsRight: false);
        vAnimator.SetBool("jump", false);
        var platformType = aVuzaObject.aBottomPlatform.aType;
        // The animator receives the enum's number, so renumbering VuzaMapPlatformType would change
        // which landing it sees.
        vAnimator.SetInt("Platform", (int)platformType);

        PlayStepVfx();
        PlaySoundOneShot(vItemAudioSource, vLandAudioClip);
        PlaySound(vPlatformAudioSource, platformType switch
        {
            VuzaMapPlatformType.Mud => vMudMoveAudioClip,
            VuzaMapPlatformType.ConveyerLeft or VuzaMapPlatformType.ConveyerRight => vBeltMoveAudioClip,
            _ => null,
        });
        // Also true when there is no skill. Only a skill with landing movement keeps the arrow.
        if (pSkillSpec is not { aIsLandingMovement: true })
            aHud.HideDirectionArrow();
    }

    /// <summary>
    /// Sets the pose from the body, because a restored snapshot raises no notifications. The poses of death and of the
    /// outcome stay.
    /// </summary>
    public void RestorePose()
    {
        if (isDead || mIsWinner is not null)
            return;
        // A body in the air with a vertical velocity of exactly 0, at the top of its jump, already
        // counts as falling.
        bool isFalling = !aVuzaObject.aIsBottomLanding && aVuzaObject.aVelocityY <= 0;
        vAnimator.SetBool("jump", !aVuzaObject.aIsBottomLanding);
        vAnimator.SetBool("MaxHeight", isFalling);
        vAnimator.SetBool("land", aVuzaObject.aIsBottomLanding);
        // Enters the state directly, in addition to the flags. On the ground this gives "Walk"
        // with only "land" set, on the way up "Rise" with only "jump", and on the way down "Fall"
        // with "jump" and "MaxHeight".
        vAnimator.Play(aVuzaObject.aIsBottomLanding ? "Walk" : isFalling ? "Fall" : "Rise");
    }

    /// <summary>
    /// Changes visibility only and keeps the effects in their fields. A buff that is not in its
    /// alarm stage has null there and is passed over.
    /// </summary>
    private void _ShowAlarmFxs(bool pIsShow)
    {
        mJumpBoostAlarmFx?.Show(pIsShow);
        mBarrierAlarmFx?.Show(pIsShow);
    }

    /// <summary>Plays a footstep effect, at most once per frame: a rewind replays many steps in one frame.</summary>
    public void PlayStepVfx()
    {
        // _OnLanding also comes through here, so a landing and a step in the same frame share one
        // effect.
        if (mLastStepFrame == HostTime.Frame)
            return;
        mLastStepFrame = HostTime.Frame;
        _PlayFx(aIsOnMud ? mMoveMudAssetKey : mMoveDustAssetKey);
    }

    private void _OnItemCapture(VuzaMapItem pItem)
    {
        // A rewind runs past captures again; returning here keeps their effects and sound from
        // being repeated.
        if (aVuzaRoom.aIsRewinding)
            return;
        // Tiles count from 0, so an item worth 1 combo shows tile 0. This effect comes in addition
        // to the two below.
        if (pItem.aType == VuzaMapItemType.ComboUp)
            _PlayFx(mComboCountAssetKey)?.UpdateTile(pItem.aComboUpCount - 1);
        _PlayFx(mItemGetAssetKey);
        _PlayFx(pItem.aType switch
        {
            VuzaMapItemType.Spring => mGetSpringAssetKey,
            VuzaMapItemType.ComboUp => mGetComboAssetKey,
            VuzaMapItemType.ComboBoost => mGetComboBoostAssetKey,
            VuzaMapItemType.Barrier => mGetBarrierAssetKey,
            VuzaMapItemType.JumpBoost => mGetJumpBoostAssetKey,
            _ => null,
        });
        aStage.PlayItemCaptureSound(pItem.aType, this);
    }

    private void _OnComboCountUpdate(bool pComboFail) =>
        aHud.UpdateComboCount(
            aVuzaPlayer.aCharacterSpec.aComboSkillSpecs, aVuzaPlayer.aReadyToSkillIdx, aVuzaPlayer.aComboCount,
            pComboFail);

    private void _OnBuffAdd(VuzaBuffType pBuffType)
    {
        // The null test keeps a running effect when the same buff is gained again, instead of
        // starting it anew.
        if (pBuffType == VuzaBuffType.JumpBoost && mJumpBoostFx is null)
            SetDurationFx(ref mJumpBoostFx, mJumpBoostAssetKey, 0);
        else if (pBuffType == VuzaBuffType.ComboBoost && mComboBoostFx is null)
            SetDurationFx(ref mComboBoostFx, mComboBoostAssetKey, 0);
        else if (pBuffType == VuzaBuffType.Barrier && mBarrierFx is null)
            SetDurationFx(ref mBarrierFx, mBarrierAssetKey, 0);
    }

    /// <summary>
    /// Replaces the normal effect with the alarm effect. ComboBoost has no alarm stage and is
    /// ignored.
    /// </summary>
    private void _OnBuffAlarm(VuzaBuffType pBuffType)
    {
        if (pBuffType == VuzaBuffType.JumpBoost)
        {
            SetDurationFx(ref mJumpBoostFx, null, 0);
            SetDurationFx(ref mJumpBoostAlarmFx, mJumpBoostAlarmAssetKey, 0);
        }
        else if (pBuffType == VuzaBuffType.Barrier)
        {
            SetDurationFx(ref mBarrierFx, null, 0);
            SetDurationFx(ref mBarrierAlarmFx, mBarrierAlarmAssetKey, 0);
        }
    }

    private void _OnBuffRemove(VuzaBuffType pBuffType, VuzaPlayer.BuffRemoveType pRemoveType)
    {
        switch (pBuffType)
        {
            case VuzaBuffType.JumpBoost:
                // The buff can end before or after its alarm, so both fields are cleared.
                SetDurationFx(ref mJumpBoostFx, null, 0);
                SetDurationFx(ref mJumpBoostAlarmFx, null, 0);
                // Empties the boost slot of each renderer that has a boost material; the material
                // itself stays in mBoostMaterials for the next boost.
                _SetBoostMaterials(false);
                break;
            case VuzaBuffType.ComboBoost:
                SetDurationFx(ref mComboBoostFx, null, 0);
                break;
            case VuzaBuffType.Barrier:
                SetDurationFx(ref mBarrierFx, null, 0);
                SetDurationFx(ref mBarrierAlarmFx, null, 0);
                break;
        }
    }

    private void _OnChangeTimeScale(
        VuzaPlayer.SlowState pPassingSlowState, int pMilliTimeScale, VuzaPlayer? pOvertakingPlayer)
    {
        Logger.LogWarning(
            $"_OnChangeTimeScale() pPassingSlowState={(int)pPassingSlowState} pMilliTimeScale={pMilliTimeScale}");
        // The slow state matters only to the local player's screen, whereas the snap below is
        // handled for opponents too.
        if (pPassingSlowState == VuzaPlayer.SlowState.Slow && aIsControlPlayer)
        {
            aStage.vUi.vEmoticonMgr.OnEventSlow(true);
            // The skill's culling mask would hide the opponent being passed.
            aStage.stagePlayerSkillControl.StageScrollCamera.SetBasicLayer();
        }
        if (pPassingSlowState != VuzaPlayer.SlowState.Snap)
            return;

        // The overtaking player laughs.
        if (pOvertakingPlayer is not null && vLaughAudioClip is not null
            && aStage.aPlayers[pOvertakingPlayer.aPlayerIdx]?.vLaughAudioClip is { } laugh)
            SoundManager.main?.PlayFx(laugh);
        Logger.Log("Slow State Snap ~");
        if (aVuzaPlayer.aIsBot)
            aStage.vUi.vEmoticonMgr.CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType.SlowSnap, aVuzaPlayer, null);
    }

    private void _OnAccOptionActivation(
        VuzaAccSpec.WorkCategory pWorkCategory, VuzaAccOptionEffectAccum pEffects,
        VuzaAccOptionEffect.EffectType pEffectType, int pValue)
    {
        var fx = _CreateAccFx(pEffectType, pValue);
        // Null means that there is nothing to show, either for an unhandled type or for a repeated
        // help, and then the sound is skipped as well.
        if (fx is null)
            return;
        bool isHelp = pEffectType is VuzaAccOptionEffect.EffectType.Delay or VuzaAccOptionEffect.EffectType.TrapBlockPass
            or VuzaAccOptionEffect.EffectType.TrapHoleFix or VuzaAccOptionEffect.EffectType.MudPass;
        PlaySoundOneShot(vItemAudioSource, aStage.FindSound(isHelp ? "ACCESSORY_OBJECT_EFX" : "ACCESSORY_EFX"));
        // The sound plays at once, but the effect is hidden and waits in the queue; this handler
        // does not show it again. The picture comes from the first accessory in the list, which
        // must therefore not be empty.
        fx.Show(false);
        fx.UpdateEffectFx(pEffects.aAccSpecList[0]);
        mAccEffectQueue.Enqueue(fx);
    }

    private StageFx? _CreateAccFx(VuzaAccOptionEffect.EffectType pEffectType, int pValue)
    {
        switch (pEffectType)
        {
            case VuzaAccOptionEffect.EffectType.JumpDistance:
                var distance = _PlayFx(mAccJumpDistanceAssetKey);
                for (int i = 0; i < cDistanceTileCount; i++)
                    distance?.UpdateOtherTile(i, GetDistanceTile(pValue, i));
                return distance;

            case VuzaAccOptionEffect.EffectType.JumpSpeedPercent or VuzaAccOptionEffect.EffectType.SpringSpeedPercent:
                return _PlayFx(mAccJumpSpeedPercentAssetKey);

            case VuzaAccOptionEffect.EffectType.Delay:
                return _PlayFx(mAccSupportAssetKey);

            case VuzaAccOptionEffect.EffectType.Combo:
                var combo = _PlayFx(mAccComboUpAssetKey);
                combo?.UpdateTile(pValue - 1);
                return combo;

            case VuzaAccOptionEffect.EffectType.TrapBlockPass or VuzaAccOptionEffect.EffectType.TrapHoleFix
                or VuzaAccOptionEffect.EffectType.MudPass:
                // The effect is shown once between two falls, however often the accessory helps.
                if (mLastAccEffectHeight == aVuzaObject.aHeight)
                    return null;
                // The height is compared for equality, so repeats are suppressed at the same
                // height, while help at a different height shows the effect again.
                mLastAccEffectHeight = aVuzaObject.aHeight;
                return _PlayFx(mAccSupportAssetKey);

            case VuzaAccOptionEffect.EffectType.ComboBarrier:
                var barrier = _PlayFx(mAccComboBarrierAssetKey);
                // The two tiles act as steps: a total of 1 gives 0 and 0, 2 gives 1 and 0, and 3
                // or more gives 1 and 1.
                barrier?.UpdateTile(aVuzaPlayer.aTotalComboBarrierCount > 1 ? 1 : 0);
                barrier?.UpdateOtherTile(0, aVuzaPlayer.aTotalComboBarrierCount > 2 ? 1 : 0);
                return barrier;

            default:
                return null;
        }
    }

    /// <summary>The tile at one position of a positive number that is followed by its unit.</summary>
    public static int GetDistanceTile(int pValue, int pPosition)
    {
        // Position 0 is the leftmost digit. For 120 the four positions give tiles 0, 1, 9 and the
        // unit; for 25 they give 1, 4, the unit and a blank.
        int digitCount = 1;
        for (int rest = pValue; rest >= 10; rest /= 10)
            digitCount++;
        if (pPosition >= digitCount)
            return pPosition == digitCount ? cUnitTile : cBlankTile;
        // Drops the digits to the right of the wanted one: for 120 at position 1, one division
        // leaves 12, whose last digit is 2.
        for (int i = digitCount - 1; i > pPosition; i--)
            pValue /= 10;
        return pValue % 10 is 0 ? cZeroTile : pValue % 10 - 1;
    }

    /// <summary>Plays an effect for an animation event.</summary>
    public void PlayEventFx(int pIdx)
    {
        // The index applies to both mEventFxAssetKeys and vEventFxNodes, so the two arrays must
        // stay in step. An entry with a null key plays nothing.
        if (!aVuzaRoom.aIsRewinding && mEventFxAssetKeys[pIdx] is { } key)
            aStage.vFxManager.CreateFx(key, vEventFxNodes[pIdx].Position, vEventFxNodes[pIdx]);
    }
}
