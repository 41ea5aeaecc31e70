/*
 * Runs a skill in which taps made during the cast decide how often the body jumps, and warp events
 * of the clip then sweep a trail after the body. Casting clears the state of the last cast, and
 * the end of the input window or the request for a jump count sets mJumpInputCount. Activation
 * restarts the warp index and the trail offset, after which each accepted OnWarpPoint uses up one
 * jump in a _WarpScroll coroutine. Landing zeroes the count, and an interruption undoes what a
 * half-finished warp has changed.
 */
using Climbrace.Game.Match;

namespace Climbrace.Game.Battle;

/// <summary>A skill view that warps once for each tap made during the cast. A warp is shown as a trail.</summary>
public sealed class StagePlayerTouchWarpSkill : StagePlayerSkill
{
    /// <summary>JumpCount: each tap adds a jump. EscapeCount: the skill fails unless all taps are made.</summary>
    public enum TouchType { JumpCount, EscapeCount }

    // Warps follow each other faster than their markers fade, so several are visible at once.
    private const int cWarpPointCount = 5;

    public TouchType vTouchType;

    public AssetInfo vTouchJumpUpAssetInfo = new("Fxs/Fx_Hopper_SwordCast", "Prefabs0");
    public AssetInfo vWarpPointAssetInfo = new("Fxs/Fx_Hopper_WarpPoint", "Prefabs0");
    public AssetInfo vWarpTrailAssetInfo = new("Fxs/Fx_Hopper_WarpTrail", "Prefabs0");

    /// <summary>Optional effect for every tap.</summary>
    public AssetInfo vTouchFxAssetInfo = new("", "Prefabs0");

    public AudioClip? vWarpAudioClip;
    public NightHandControll? vNightHandControll;

    /// <summary>Counts as fully tapped, without any input.</summary>
    public bool vIsAutoFullTouch;

    public bool vIsShakeOnTouch;

    /// <summary>Whether the character is hidden and paused during a warp.</summary>
    public bool vIsStopAnimationInWarpScroll = true;

    private AssetKey? mTouchJumpUpAssetKey;
    private AssetKey? mWarpPointAssetKey;
    private AssetKey? mWarpTrailAssetKey;
    private AssetKey? mTouchFxAssetKey;

    // The number of jumps that the taps decide; 0 until then.
    private int mJumpInputCount;

    /// <summary>
    /// Zero-based index of the next warp. It restarts on activation, and warps are accepted only
    /// while it is below mJumpInputCount.
    /// </summary>
    private int mJumpUpIdx;
    /// <summary>
    /// Position of the trail root relative to the body. It outlives each warp, so the next one
    /// starts where the trail was left, even when the previous one was cut short.
    /// </summary>
    private Vector3 mWarpTrailPositionOffset;
    private StageFx? mWarpTrailFx;
    private Routine? mWarpScrollRoutine;
    /// <summary>
    /// Set by the first cancel check of a cast and cleared by the next cast, because both the end
    /// of input and the activation ask for the check.
    /// </summary>
    private bool mIsCheckSkillCancel;

    public override void OnCreate(int pComboSkillIdx)
    {
        base.OnCreate(pComboSkillIdx);
        mTouchJumpUpAssetKey = _Preload(vTouchJumpUpAssetInfo, vPlayer.vLinkPointRoots.Length);
        mWarpPointAssetKey = _Preload(vWarpPointAssetInfo, cWarpPointCount);
        mWarpTrailAssetKey = _Preload(vWarpTrailAssetInfo, 1);
        mTouchFxAssetKey = _Preload(vTouchFxAssetInfo, 1);
        vNightHandControll?.Object.Active = false;
    }

    /// <summary>Preloads as many instances as this player can show at once, and the same for the opponent.</summary>
    private AssetKey? _Preload(AssetInfo pAssetInfo, int pCount)
    {
        // Stays null when the asset info is invalid, since the loop then never runs. The null
        // checks before each effect turn that effect off.
        AssetKey? key = null;
        for (int i = 0; i < pCount * StagePlayer.cPlayersPerPool && pAssetInfo.CheckValid(); i++)
            key = aStage.vFxManager.ValidateFxAssetKey(pAssetInfo, pPreLoading: true);
        return key;
    }

    public override void OnSkillCasting(VuzaSkillSpec pSkillSpec)
    {
        // The base call also clears aIsCancel, so a failed escape does not carry over into this
        // cast.
        base.OnSkillCasting(pSkillSpec);
        mJumpInputCount = 0;
        mIsCheckSkillCancel = false;
        vNightHandControll?.Object.Active = vPlayer.aIsControlPlayer;
    }

    public override void OnTouchTouchInputStart(VuzaSkillSpec pSkillSpec)
    {
        if (!vIsAutoFullTouch)
            Run(_CountTouches(pSkillSpec));
    }

    /// <summary>Shows an effect for each tap until the input panel closes.</summary>
    private IEnumerator _CountTouches(VuzaSkillSpec pSkillSpec)
    {
        var ui = aStage.vUi;
        ui.StartTouchInput(pSkillSpec);
        for (int touchCount = 0; ui.vTouchInputPanel.ActiveInHierarchy;)
        {
            // Several taps can arrive between two frames. If the count goes from 1 to 3, this
            // shows taps 1 and 2 in the same frame, each at its own link point.
            while (touchCount < ui.vTouchInput.aTouchCount)
                _ShowTouch(touchCount++);
            _CenterOnPlayer(ui.vTouchInput.vMaxTouchObject.Transform);
            yield return null;
        }
    }

    private void _CenterOnPlayer(Transform pRing)
    {
        pRing.Position = aStage.vUi.GetUiPosition(vPlayer.vCenterFxRoot.Position);
        pRing.LocalPosition = pRing.LocalPosition with { Z = 0 };
    }

    private void _ShowTouch(int pIdx)
    {
        if (mTouchJumpUpAssetKey is not null)
            vPlayer.SetLinkPointFx(pIdx, mTouchJumpUpAssetKey);
        vNightHandControll?.InputEvent(pIdx + 1);
        if (mTouchFxAssetKey is not null)
            aStage.vFxManager.CreatePlayerFx(mTouchFxAssetKey, vPlayer, 0);
        if (vIsShakeOnTouch)
            aStage.vView.Shake();
    }

    /// <summary>
    /// Checks once per cast. For a remote player, only the received count shows whether the escape succeeded.
    /// </summary>
    public override void OnCheckSkillCancel(VuzaSkillSpec pSkillSpec)
    {
        if (mIsCheckSkillCancel)
            return;
        mIsCheckSkillCancel = true;
        int maxTouchCount = pSkillSpec.aSkillJumpParam!.aMaxTouchCount;
        if (maxTouchCount < 1)
            return;
        // The input is closed here only for the local player's escape; the other cases stop at an
        // earlier condition. With a maximum of 5, 4 taps fail and 5 succeed.
        aIsCancel = vTouchType == TouchType.EscapeCount && vPlayer.aIsControlPlayer && !vIsAutoFullTouch
            && aStage.vUi.EndTouchInput() < maxTouchCount;
    }

    public override void OnTouchTouchInputEnd(VuzaSkillSpec pSkillSpec)
    {
        // Must come before the count is decided, because _DecideJumpCount reads aIsCancel for an
        // escape.
        OnCheckSkillCancel(pSkillSpec);
        // A count of at least 1 is kept, so repeated calls in one cast agree. Once networked input
        // is in use the count is decided again, which lets a received value replace the assumed
        // maximum.
        if (mJumpInputCount >= 1 && !vPlayer.aVuzaObject.aUseNetworkingJumpInput)
            return;

        mJumpInputCount = _DecideJumpCount(pSkillSpec.aSkillJumpParam!.aMaxJumpCount);
        vPlayer.vAnimator.SetInt("Count", mJumpInputCount);
        if (vPlayer.aIsControlPlayer)
            aStage.aVuzaProtocol.SyncEvent(SyncEventType.TouchInput, mJumpInputCount, 0);
    }

    private int _DecideJumpCount(int pMaxJumpCount)
    {
        if (vIsAutoFullTouch || vPlayer.aIsBot)
            return pMaxJumpCount;

        var body = vPlayer.aVuzaObject;
        if (vTouchType == TouchType.JumpCount)
        {
            // Assume the maximum until a remote player's count arrives.
            int touchCount = body.aUseNetworkingJumpInput ? body.aNetworkingJumpInputCount
                : vPlayer.aIsControlPlayer ? aStage.vUi.EndTouchInput()
                : int.MaxValue;
            // At least one jump is made even without a tap. With a maximum of 5, 0 taps give 1, 3
            // give 3, and the assumed int.MaxValue gives 5.
            return Math.Min(Math.Max(touchCount, 1), pMaxJumpCount);
        }

        // A client sends the count it decided, which is 0 after a failed escape, so a received 0
        // means failure here.
        if (body.aUseNetworkingJumpInput)
            aIsCancel = body.aNetworkingJumpInputCount == 0;
        if (!aIsCancel)
            return pMaxJumpCount;
        // A failed escape turns the character to the side and yields no jumps, so OnWarpPoint
        // ignores the clip's warp events.
        vPlayer.SetCharacterView(StagePlayer.CharacterView.Side, .25f);
        return 0;
    }

    public override int OnGetSkillJumpCount(VuzaSkillSpec pSkillSpec)
    {
        // Decides the count first, so the result does not depend on the clip's input-end event
        // having fired already.
        OnTouchTouchInputEnd(pSkillSpec);
        return mJumpInputCount;
    }

    public override void OnSkillActivation(VuzaSkillSpec pSkillSpec)
    {
        base.OnSkillActivation(pSkillSpec);
        _HideTouches();
        mJumpUpIdx = 0;
        // Read after the base call, which has just moved the trail root to the body's centre. The
        // first warp therefore starts from there.
        mWarpTrailPositionOffset = vPlayer.vTrailFxRoot.Position - vPlayer.Transform.Position;
    }

    private void _HideTouches()
    {
        vPlayer.ResetLinkPointFxs();
        vNightHandControll?.Object.Active = false;
    }

    /// <summary>
    /// Starts the next warp, even if the previous one is still running. Ignores surplus events, since the clip can
    /// outlast the skill.
    /// </summary>
    public override void OnWarpPoint(VuzaSkillSpec pSkillSpec)
    {
        if (mJumpUpIdx >= mJumpInputCount)
            return;
        // Two warps at once would both write the trail position and its effect, so the old one is
        // stopped first.
        mWarpScrollRoutine?.Stop();
        mWarpScrollRoutine = Run(_WarpScroll(pSkillSpec.aSkillJumpParam!, mJumpUpIdx++));
    }

    private IEnumerator _WarpScroll(VuzaSkillSpec.SkillJumpParam pParam, int pWarpIdx)
    {
        // The warp event can fire before the body has begun to rise, so the sweep waits for the
        // first jump.
        while (vPlayer.aJumpUpCount < 1)
            yield return null;

        float sweepTime = pParam.aJumpUpTime / 1000f;
        Vector3 start = mWarpTrailPositionOffset, end = vPlayer.Transform.Position;
        if (vWarpAudioClip is not null)
            PlayCharacterSound(vWarpAudioClip);
        _SetHidden(true);
        // This also replaces the trail of an interrupted warp.
        vPlayer.SetDurationFx(ref mWarpTrailFx, mWarpTrailAssetKey, 0);
        mWarpTrailFx?.Transform.LocalEuler = new(0, start.X < end.X ? 0 : 180, 0);

        for (float timer = 0; timer < sweepTime; timer += HostTime.Delta)
        {
            // Measured again each frame because the body keeps moving. With a sweep of 200 ms, the
            // trail is a quarter of the way to the current centre after 50 ms.
            end = vPlayer.vCenterFxRoot.Position - vPlayer.Transform.Position;
            mWarpTrailPositionOffset = Vector3.Lerp(start, end, timer / sweepTime);
            vPlayer.vTrailFxRoot.Position = vPlayer.Transform.Position + mWarpTrailPositionOffset;
            vPlayer.SetAnimDirection(start.X > end.X ? StagePlayer.CharacterView.Left : StagePlayer.CharacterView.Right);
            yield return null;
        }

        mWarpTrailPositionOffset = end;
        vPlayer.SetDurationFx(ref mWarpTrailFx, null, 0);
        _SetHidden(false);
        yield return null;

        if (mWarpPointAssetKey is not null)
            aStage.vFxManager.CreatePlayerFx(mWarpPointAssetKey, vPlayer, 0);
        int[] pauses = pParam.aJumpUpIntervalTimes;
        if (pWarpIdx >= pauses.Length)
            Logger.LogWarning($"_WarpScroll, Over pWarpIdx ={pWarpIdx}");
        // Warps beyond the list reuse its last pause. With pauses of 200 and 300 ms, warp index 2
        // logs the warning and waits 0.3 s.
        yield return new Wait(pauses[Math.Min(pWarpIdx, pauses.Length - 1)] / 1000.0);
        mWarpScrollRoutine = null;
    }

    private void _SetHidden(bool pIsHidden)
    {
        if (!vIsStopAnimationInWarpScroll)
            return;
        vPlayer.ShowCharacter(!pIsHidden);
        vPlayer.vAnimator.Speed = pIsHidden ? 0 : 1;
    }

    public override void OnSkillEnd(VuzaSkillSpec? pSkillSpec)
    {
        base.OnSkillEnd(pSkillSpec);
        // With a count of 0, warp events that the clip still fires after landing are ignored.
        mJumpInputCount = 0;
        vPlayer.ShowControlUi(pIsShowGauge: true, pIsCutscene: false);
    }

    public override void OnInterrupted()
    {
        _HideTouches();
        if (vPlayer.aIsControlPlayer)
            aStage.vUi.EndTouchInput();
        // A stopped routine never reaches its own cleanup, so the trail is removed and the
        // character shown and unpaused here.
        mWarpScrollRoutine?.Stop();
        vPlayer.SetDurationFx(ref mWarpTrailFx, null, 0);
        _SetHidden(false);
    }
}
