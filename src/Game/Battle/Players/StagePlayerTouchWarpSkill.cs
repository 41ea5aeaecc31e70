using Climbrace.Game.Match;

namespace Climbrace.Game.Battle;

/// <summary>A skill that jumps as often as the player taps while it gets ready. Each jump is a warp: only a trail is seen of it.</summary>
public sealed class StagePlayerTouchWarpSkill : StagePlayerSkill
{
    /// <summary>What the taps are for: more jumps, or to free oneself, which takes all that the skill asks for.</summary>
    public enum TouchType { JumpCount, EscapeCount }

    // One warp follows the other faster than their marks fade.
    private const int cWarpPointCount = 5;

    public TouchType vTouchType;

    public AssetInfo vTouchJumpUpAssetInfo = new("Fxs/Fx_Hopper_SwordCast", "Prefabs0");
    public AssetInfo vWarpPointAssetInfo = new("Fxs/Fx_Hopper_WarpPoint", "Prefabs0"), vWarpTrailAssetInfo = new("Fxs/Fx_Hopper_WarpTrail", "Prefabs0");

    /// <summary>Shown at every tap, if it names an effect.</summary>
    public AssetInfo vTouchFxAssetInfo = new("", "Prefabs0");

    public AudioClip? vWarpAudioClip;
    public NightHandControll? vNightHandControll;

    /// <summary>Nobody has to tap.</summary>
    public bool vIsAutoFullTouch;

    public bool vIsShakeOnTouch;

    /// <summary>Whether the climber is hidden on his way.</summary>
    public bool vIsStopAnimationInWarpScroll = true;

    private AssetKey? mTouchJumpUpAssetKey, mWarpPointAssetKey, mWarpTrailAssetKey, mTouchFxAssetKey;

    // 0 until it is decided.
    private int mJumpInputCount;

    private int mJumpUpIdx;
    private Vector3 mWarpTrailPositionOffset;
    private StageFx? mWarpTrailFx;
    private Routine? mWarpScrollRoutine;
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

    /// <summary>Makes as many ahead as can be seen at a time.</summary>
    private AssetKey? _Preload(AssetInfo pAssetInfo, int pCount)
    {
        AssetKey? key = null;
        for (; pCount > 0 && pAssetInfo.CheckValid(); pCount--)
            key = aStage.vFxManager.ValidateFxAssetKey(pAssetInfo, pPreLoading: true);
        return key;
    }

    public override void OnSkillCasting(VuzaSkillSpec pSkillSpec)
    {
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

    /// <summary>Shows each tap, until the panel for them closes.</summary>
    private IEnumerator _CountTouches(VuzaSkillSpec pSkillSpec)
    {
        var ui = aStage.vUi;
        ui.StartTouchInput(pSkillSpec);
        for (int touchCount = 0; ui.vTouchInputPanel.ActiveInHierarchy;)
        {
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

    /// <summary>Looks once in each cast. Of somebody at another machine only his count tells whether he has freed himself.</summary>
    public override void OnCheckSkillCancel(VuzaSkillSpec pSkillSpec)
    {
        if (mIsCheckSkillCancel)
            return;
        mIsCheckSkillCancel = true;
        int maxTouchCount = pSkillSpec.aSkillJumpParam!.aMaxTouchCount;
        if (maxTouchCount < 1)
            return;
        aIsCancel = vTouchType == TouchType.EscapeCount && vPlayer.aIsControlPlayer && !vIsAutoFullTouch && aStage.vUi.EndTouchInput() < maxTouchCount;
    }

    public override void OnTouchTouchInputEnd(VuzaSkillSpec pSkillSpec)
    {
        OnCheckSkillCancel(pSkillSpec);
        if (mJumpInputCount >= 1 && !vPlayer.aVuzaObject.aUseNetworkingJumpInput)
            return;

        mJumpInputCount = _DecideJumpCount(pSkillSpec.aSkillJumpParam!.aMaxJumpCount);
        vPlayer.vAnimator.SetInt("Count", mJumpInputCount);
        if (vPlayer.aIsControlPlayer)
            aStage.aVuzaProtocol.SyncEvent(SyncEventType.TouchInput, mJumpInputCount, 0);
    }

    private int _DecideJumpCount(int pMaxJumpCount)
    {
        if (vIsAutoFullTouch)
            return pMaxJumpCount;

        var body = vPlayer.aVuzaObject;
        if (vTouchType == TouchType.JumpCount)
        {
            // Until the taps of another machine are here, he may have tapped as often as he could. A bot does.
            int touchCount = body.aUseNetworkingJumpInput ? body.aNetworkingJumpInputCount
                : vPlayer.aIsControlPlayer ? aStage.vUi.EndTouchInput()
                : int.MaxValue;
            return Math.Min(Math.Max(touchCount, 1), pMaxJumpCount);
        }

        if (body.aUseNetworkingJumpInput)
            aIsCancel = body.aNetworkingJumpInputCount == 0;
        if (!aIsCancel)
            return pMaxJumpCount;
        vPlayer.SetCharacterView(StagePlayer.CharacterView.Side, .25f);
        return 0;
    }

    public override int OnGetSkillJumpCount(VuzaSkillSpec pSkillSpec)
    {
        OnTouchTouchInputEnd(pSkillSpec);
        return mJumpInputCount;
    }

    public override void OnSkillActivation(VuzaSkillSpec pSkillSpec)
    {
        base.OnSkillActivation(pSkillSpec);
        _HideTouches();
        mJumpUpIdx = 0;
        mWarpTrailPositionOffset = vPlayer.vTrailFxRoot.Position - vPlayer.Transform.Position;
    }

    private void _HideTouches()
    {
        vPlayer.ResetLinkPointFxs();
        vNightHandControll?.Object.Active = false;
    }

    /// <summary>The next warp begins, whether or not the last one has arrived. A clip may go on a little longer than the skill.</summary>
    public override void OnWarpPoint(VuzaSkillSpec pSkillSpec)
    {
        if (mJumpUpIdx >= mJumpInputCount)
            return;
        mWarpScrollRoutine?.Stop();
        mWarpScrollRoutine = Run(_WarpScroll(pSkillSpec.aSkillJumpParam!, mJumpUpIdx++));
    }

    private IEnumerator _WarpScroll(VuzaSkillSpec.SkillJumpParam pParam, int pWarpIdx)
    {
        while (vPlayer.aJumpUpCount < 1)
            yield return null;

        float sweepTime = pParam.aJumpUpTime / 1000f;
        Vector3 start = mWarpTrailPositionOffset, end = vPlayer.Transform.Position;
        if (vWarpAudioClip is not null)
            PlayCharacterSound(vWarpAudioClip);
        _SetHidden(true);
        // Also in the place of one whose warp was cut short.
        vPlayer.SetDurationFx(ref mWarpTrailFx, mWarpTrailAssetKey, 0);
        mWarpTrailFx?.Transform.LocalEuler = new(0, start.X < end.X ? 0 : 180, 0);

        for (float timer = 0; timer < sweepTime; timer += HostTime.Delta)
        {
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
        mJumpInputCount = 0;
        vPlayer.ShowControlUi(pIsShowGauge: true, pIsCutscene: false);
    }

    public override void OnInterrupted()
    {
        _HideTouches();
        if (vPlayer.aIsControlPlayer)
            aStage.vUi.EndTouchInput();
        mWarpScrollRoutine?.Stop();
        vPlayer.SetDurationFx(ref mWarpTrailFx, null, 0);
        _SetHidden(false);
    }
}
