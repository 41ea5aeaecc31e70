using Climbrace.Game.App;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// The view of one player. It follows the simulation and reacts to its notifications; the only thing it feeds back is a
/// skill's jump count.
/// </summary>
public sealed partial class StagePlayer : Component
{
    /// <summary>The side of the character that faces the camera. Side follows the direction of movement.</summary>
    public enum CharacterView { Side, Front, OppositeSide, Left, Right, Back }

    /// <summary>How a player left the room, as reported by the server.</summary>
    public enum USEROUTTYPE { NONE, DISCONNECT, EXITROOM, TIMEOUT }

    /// <summary>The point on the model that the player's HUD follows.</summary>
    public Transform vHudRoot = null!;

    /// <summary>Rotated according to <see cref="aCharacterView"/>; inactive once the character has vanished.</summary>
    public Transform vCharacterRoot = null!;

    public float vFrontViewRotationY = 180;
    public float vLeftViewRotationY = 90;
    public float vRightViewRotationY = -90;
    public float vBackViewRotationY;

    public Animator vAnimator = null!;

    /// <summary>Whether the walk animation's speed follows the ground speed.</summary>
    public bool vIsSyncStepAnimation = true;

    /// <summary>The point that the cut-in camera looks at.</summary>
    public SceneObject headPos = null!;

    /// <summary>Extra objects that move to the opponent layer together with the model.</summary>
    public SceneObject[] changeLayerSubjects = [];

    public Stage aStage { get; private set; } = null!;
    public VuzaPlayer aVuzaPlayer { get; private set; } = null!;
    public VuzaRoom aVuzaRoom { get; private set; } = null!;
    public VuzaObject aVuzaObject { get; private set; } = null!;
    public VuzaPlayerSync? aVuzaPlayerSync { get; private set; }

    /// <summary>Whether this is the local player; false until all players are ready.</summary>
    public bool aIsControlPlayer { get; private set; }

    public bool aIsBot { get; private set; }
    public USEROUTTYPE aUserOutType { get; set; }
    public CharacterView aCharacterView { get; private set; }

    /// <summary>Left or Right, for effects that have a direction.</summary>
    public CharacterView animDirection { get; private set; } = CharacterView.Right;

    /// <summary>Whether the last turn towards the centre of the course faced left.</summary>
    public bool isInversRot { get; private set; }

    public StagePlayerHudEx_UGUI aHud { get; private set; } = null!;

    /// <summary>The player's entry in the standings; null in a league match.</summary>
    public StagePlayerHeightSlider_UGUI? aHeightSlider { get; private set; }

    /// <summary>The arrow to the opponent while off screen; null for the local player.</summary>
    public StagePlayerIndicator_UGUI? aIndicator { get; private set; }

    private readonly StepInterpolator mInterpolator = new();
    private float mCharacterRotationY;
    private bool mIsFlipped;

    // The running turn. It is no routine, because that would allocate in every jump.
    private bool mIsTurning;
    private float mTurnRotationY;
    private float mTurnTime;
    private float mTurnTimer;

    /// <summary>Starts disabled; <see cref="OnCreatePlayer"/> enables it.</summary>
    public StagePlayer() => Enabled = false;

    protected override void OnCreate()
    {
        this.CheckLinks([
            vSuperSkill, vHyperSkill, vHudRoot, vCharacterRoot, vAnimator,
            vCenterFxRoot, vCenterStackFxRoot, vHeadFxRoot, vFootsFxRoot, vTrailFxRoot, vChestFxRoot]);
        for (int i = 0; i < vLinkPointRoots.Length; i++)
            if (vLinkPointRoots[i] is null)
                Logger.LogError($"vLinkPointRoots[{i}] is empty - {this}");

        _CreateCutscenes();
        _ApplyRotation(vRightViewRotationY);
        mLinkPointFxs = new StageFx?[vLinkPointRoots.Length];
        _DetachBoostMaterials();
    }

    /// <summary>Called by the stage in the frame that instantiates the view.</summary>
    public void OnCreatePlayer(Stage pStage, VuzaPlayer pVuzaPlayer)
    {
        aStage = pStage;
        aVuzaPlayer = pVuzaPlayer;
        aVuzaRoom = pVuzaPlayer.aRoom;
        aVuzaObject = pVuzaPlayer.aVuzaObject;
        Transform.Position = CoordXY.ToWorld(aVuzaObject.aCoord);
        _UpdateFlip();
        Run(_Follow());

        _BindHud(pStage.vUi);
        _BindNotifications();
        _OnComboCountUpdate(pComboFail: false);
        vSuperSkill?.OnCreate(0);
        vHyperSkill?.OnCreate(1);
        Enabled = true;
    }

    private void _BindHud(StageUi_UGUI pUi)
    {
        int idx = aVuzaPlayer.aPlayerIdx;
        aHud = pUi.vPlayerHuds[idx];
        aHud.Init(aVuzaPlayer);
        if (!aStage.aIsPvp)
            return;

        if (GameManager.main.aMatchMode != MatchMode.Ranking)
        {
            aHeightSlider = pUi.vPlayerHeightSliders[idx];
            aHeightSlider.Init(aVuzaPlayer);
        }
        if (aVuzaPlayer.aIsNetworkUpdating || aVuzaPlayer.aIsBot)
        {
            aIndicator = pUi.vPlayerIndicators[idx];
            aIndicator.aIsShowIndicator = false;
            aIndicator.ShowIndicator(true);
        }
    }

    private void _BindNotifications()
    {
        aVuzaObject.aOnJumpingDelegate = _OnJumping;
        aVuzaObject.aOnTakingOffDelegate = _OnTakingOff;
        aVuzaObject.aOnFallingDelegate = _OnFalling;
        aVuzaObject.aOnPreLandingDelegate = _OnPreLanding;
        aVuzaObject.aOnLandingDelegate = _OnLanding;
        aVuzaObject.aOnSkillCastingDelegate = _OnSkillCasting;
        aVuzaObject.aOnGetSkillJumpCountDelegate = _OnGetSkillJumpCount;
        aVuzaObject.aOnSkillActivationDelegate = _OnSkillActivation;
        aVuzaObject.aOnAccOptionActivationDelegate = _OnAccOptionActivation;
        aVuzaPlayer.aOnItemCaptureDelegate = _OnItemCapture;
        aVuzaPlayer.aOnComboCountUpdateDelegate = _OnComboCountUpdate;
        aVuzaPlayer.aOnBuffAddDelegate = _OnBuffAdd;
        aVuzaPlayer.aOnBuffAlarmDelegate = _OnBuffAlarm;
        aVuzaPlayer.aOnBuffRemoveDelegate = _OnBuffRemove;
        aVuzaPlayer.aOnDieDelegate = _OnDie;
        aVuzaPlayer.aOnChangeTimeScaleDelegate = _OnChangeTimeScale;
    }

    /// <summary>Keeps the accessory notification, whose effects are still shown after a death.</summary>
    private void _ReleaseNotifications()
    {
        aVuzaObject.aOnJumpingDelegate = null;
        aVuzaObject.aOnTakingOffDelegate = null;
        aVuzaObject.aOnFallingDelegate = null;
        aVuzaObject.aOnPreLandingDelegate = null;
        aVuzaObject.aOnLandingDelegate = null;
        aVuzaObject.aOnSkillCastingDelegate = null;
        aVuzaObject.aOnGetSkillJumpCountDelegate = null;
        aVuzaObject.aOnSkillActivationDelegate = null;
        aVuzaPlayer.aOnItemCaptureDelegate = null;
        aVuzaPlayer.aOnComboCountUpdateDelegate = null;
        aVuzaPlayer.aOnBuffAddDelegate = null;
        aVuzaPlayer.aOnBuffAlarmDelegate = null;
        aVuzaPlayer.aOnBuffRemoveDelegate = null;
        aVuzaPlayer.aOnDieDelegate = null;
        aVuzaPlayer.aOnChangeTimeScaleDelegate = null;
    }

    /// <summary>Called when all players are ready; decides whether this is the local player.</summary>
    public void SetVuzaPlayerSync(VuzaPlayerSync? pVuzaPlayerSync)
    {
        aVuzaPlayerSync = pVuzaPlayerSync;
        if (pVuzaPlayerSync is null)
            return;

        aIsControlPlayer = !pVuzaPlayerSync.aIsNetworkUpdating && !pVuzaPlayerSync.aIsBot;
        aIsBot = pVuzaPlayerSync.aIsBot;
        if (aIsControlPlayer)
        {
            _HighlightLocalPlayer();
            return;
        }
        foreach (var renderer in vCharacterRenderers)
            renderer.Object.Layer = RenderLayer.cOpponent;
        foreach (var subject in changeLayerSubjects)
            subject.Layer = RenderLayer.cOpponent;
    }

    /// <summary>
    /// Follows the simulated body, lagging in slow motion. It is a routine so that it runs after the match's routines
    /// have moved the body.
    /// </summary>
    private IEnumerator _Follow()
    {
        while (true)
        {
            yield return null;
            var position = mInterpolator.Interpolate(aVuzaRoom.aSyncTime, CoordXY.ToWorld(aVuzaObject.aCoord));
            float factor = HostTime.ScaleLerpFactor(Math.Clamp(HostTime.Scale, 0, 1));
            Transform.Position = Vector3.Lerp(Transform.Position, position, factor);
        }
    }

    protected override void OnUpdate()
    {
        if (mIsFlipped != aVuzaObject.aVelocityX < 0)
            _Turn();
        _UpdateTurn();
        // A skill that hides the character may have paused its animator.
        if (vIsSyncStepAnimation && aIsShowCharacter)
            vAnimator.Speed = aVuzaObject.aIsBottomLanding ? _GetStepSpeed() : 1;
        aHeightSlider?.UpdateHeight(aStage.aPlayerHeightAverage);
        _UpdateIndicator();
        _UpdateAccEffectQueue();
    }

    /// <summary>Never negative: the body's speed is signed until its first simulation step.</summary>
    private float _GetStepSpeed() =>
        Math.Abs(aVuzaObject.aObjectSpeedX) * aVuzaObject.aCharacter.aJumpDelayFactor.aLandAnimationSpeedScale;

    private void _UpdateIndicator()
    {
        if (aIndicator is null || aStage.aControlPlayer is not { } own || own == this)
            return;
        float y = Transform.Position.Y;
        var view = aStage.vView;
        float distance = y > view.aViewAreaTop
            ? y - view.aViewAreaTop
            : y < view.aViewAreaBottom ? y - view.aViewAreaBottom : 0;
        aIndicator.UpdateDistance(distance, aVuzaPlayer.aRecordHeight - own.aVuzaPlayer.aRecordHeight);
    }

    protected override void OnLateUpdate()
    {
        var hud = aHud.aTransform;
        hud.Position = aStage.vUi.GetUiPosition(vHudRoot.Position);
        hud.LocalPosition = hud.LocalPosition with { Z = 0 };
    }

    protected override void OnDisable()
    {
        _ClearFxs();
        aHud.Object.Active = false;
        aHeightSlider?.Object.Active = false;
        aIndicator?.Object.Active = false;
    }

    /// <summary>Flips the character, with a skid animation if it is on the ground.</summary>
    private void _Turn()
    {
        _UpdateFlip();
        if (aVuzaObject.aIsBottomLanding)
            _SetTurnFlags(pIsLeft: mIsFlipped, pIsRight: !mIsFlipped);
    }

    private void _SetTurnFlags(bool pIsLeft, bool pIsRight)
    {
        vAnimator.SetBool("turnR", pIsRight);
        vAnimator.SetBool("turnL", pIsLeft);
    }

    private void _UpdateFlip()
    {
        mIsFlipped = aVuzaObject.aVelocityX < 0;
        if (aCharacterView == CharacterView.Side)
            _ApplyRotation(_GetSideRotationY());
    }

    private float _GetSideRotationY() => mIsFlipped ? vLeftViewRotationY : vRightViewRotationY;

    private void _ApplyRotation(float pRotationY)
    {
        mCharacterRotationY = pRotationY;
        vCharacterRoot.LocalEuler = new(0, pRotationY, 0);
    }

    /// <summary>Turns the character. A new turn cancels one that is still running.</summary>
    public void SetCharacterView(CharacterView pCharacterView, float pRotationTime)
    {
        if (pCharacterView == aCharacterView)
            return;
        aCharacterView = pCharacterView;
        mTurnRotationY = _GetViewRotationY(pCharacterView);
        mTurnTime = pRotationTime;
        mTurnTimer = 0;
        mIsTurning = true;
        _UpdateTurn();
    }

    private float _GetViewRotationY(CharacterView pCharacterView)
    {
        switch (pCharacterView)
        {
            case CharacterView.Side:
                isInversRot = false;
                return _GetSideRotationY();
            case CharacterView.Front:
                return vFrontViewRotationY;
            case CharacterView.OppositeSide when aVuzaObject.aCoordX >= GameConfig.get.aCenterX:
                isInversRot = true;
                return vLeftViewRotationY;
            case CharacterView.OppositeSide or CharacterView.Right:
                return vRightViewRotationY;
            case CharacterView.Left:
                return vLeftViewRotationY;
            default:
                return vBackViewRotationY;
        }
    }

    private void _UpdateTurn()
    {
        if (!mIsTurning)
            return;
        mTurnTimer += HostTime.Delta;
        if (mTurnTimer < mTurnTime)
        {
            _ApplyRotation(MathUtil.LerpDegree(mCharacterRotationY, mTurnRotationY, mTurnTimer / mTurnTime));
            return;
        }
        mIsTurning = false;
        _ApplyRotation(mTurnRotationY);
        _UpdateFlip();
    }

    public void SetAnimDirection(CharacterView pDirection) => animDirection = pDirection;

    /// <summary>Shows or hides the combo gauges, unless the popup panel is open.</summary>
    /// <param name="pIsCutscene">Has no effect.</param>
    public void ShowControlUi(bool pIsShowGauge, bool pIsCutscene)
    {
        if (!aStage.aIsPopUp)
            aHud.ShowGauge(pIsShowGauge);
    }

    public static bool HasParameter(string pName, Animator pAnimator) => pAnimator.Has(pName);
}
