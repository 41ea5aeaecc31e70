using Climbrace.Game.App;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// The body of one climber on the screen. It follows the simulation, is told by it what happens, and changes nothing there
/// but the number of jumps that a skill makes.
/// </summary>
public sealed partial class StagePlayer : Component
{
    /// <summary>From where the climber is seen. Side shows the way that he goes.</summary>
    public enum CharacterView { Side, Front, OppositeSide, Left, Right, Back }

    /// <summary>How a player left the room, as the server says it.</summary>
    public enum USEROUTTYPE { NONE, DISCONNECT, EXITROOM, TIMEOUT }

    /// <summary>The point of the model at which the interface floats.</summary>
    public Transform vHudRoot = null!;

    /// <summary>Turned to the side that is seen; off when the climber has vanished.</summary>
    public Transform vCharacterRoot = null!;

    public float vFrontViewRotationY = 180, vLeftViewRotationY = 90, vRightViewRotationY = -90, vBackViewRotationY;

    public Animator vAnimator = null!;

    /// <summary>Whether the steps keep up with the ground.</summary>
    public bool vIsSyncStepAnimation = true;

    /// <summary>Where the camera of the rival's cut-in looks.</summary>
    public SceneObject headPos = null!;

    /// <summary>What is drawn with the model, and goes to the rival's layer with it.</summary>
    public SceneObject[] changeLayerSubjects = [];

    public Stage aStage { get; private set; } = null!;
    public VuzaPlayer aVuzaPlayer { get; private set; } = null!;
    public VuzaRoom aVuzaRoom { get; private set; } = null!;
    public VuzaObject aVuzaObject { get; private set; } = null!;
    public VuzaPlayerSync? aVuzaPlayerSync { get; private set; }

    /// <summary>The player at this machine; false until all players are ready.</summary>
    public bool aIsControlPlayer { get; private set; }

    public bool aIsBot { get; private set; }
    public USEROUTTYPE aUserOutType { get; set; }
    public CharacterView aCharacterView { get; private set; }

    /// <summary>Left or Right, for effects that have a direction.</summary>
    public CharacterView animDirection { get; private set; } = CharacterView.Right;

    /// <summary>The last turn to the middle of the course looked to the left.</summary>
    public bool isInversRot { get; private set; }

    public StagePlayerHudEx_UGUI aHud { get; private set; } = null!;

    /// <summary>None in a league's match.</summary>
    public StagePlayerHeightSlider_UGUI? aHeightSlider { get; private set; }

    /// <summary>Only opponents have one.</summary>
    public StagePlayerIndicator_UGUI? aIndicator { get; private set; }

    private readonly StepInterpolator mInterpolator = new();
    private float mCharacterRotationY;
    private bool mIsFlipped;

    /// <summary>It wakes when it has a player to follow.</summary>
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

    /// <summary>Called by the stage in the frame in which it makes the view.</summary>
    public void OnCreatePlayer(Stage pStage, VuzaPlayer pVuzaPlayer)
    {
        (aStage, aVuzaPlayer, aVuzaRoom, aVuzaObject) = (pStage, pVuzaPlayer, pVuzaPlayer.aRoom, pVuzaPlayer.aVuzaObject);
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

    /// <summary>Accessories go on: what they have done is still shown after a death.</summary>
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

    /// <summary>Called when all players are ready: from then on the view knows whether it is the player's own.</summary>
    public void SetVuzaPlayerSync(VuzaPlayerSync? pVuzaPlayerSync)
    {
        aVuzaPlayerSync = pVuzaPlayerSync;
        if (pVuzaPlayerSync is null)
            return;

        aIsControlPlayer = !pVuzaPlayerSync.aIsNetworkUpdating && !pVuzaPlayerSync.aIsBot;
        aIsBot = pVuzaPlayerSync.aIsBot;
        if (aIsControlPlayer)
            return;
        foreach (var renderer in vCharacterRenderers)
            renderer.Object.Layer = RenderLayer.cOpponent;
        foreach (var subject in changeLayerSubjects)
            subject.Layer = RenderLayer.cOpponent;
    }

    /// <summary>A routine, as those of the match have just moved the body. In slow motion the view trails behind it.</summary>
    private IEnumerator _Follow()
    {
        while (true)
        {
            yield return null;
            var place = mInterpolator.Interpolate(aVuzaRoom.aSyncTime, CoordXY.ToWorld(aVuzaObject.aCoord));
            Transform.Position = Vector3.Lerp(Transform.Position, place, Math.Clamp(HostTime.Scale, 0, 1));
        }
    }

    protected override void OnUpdate()
    {
        if (mIsFlipped != aVuzaObject.aVelocityX < 0)
            _Turn();
        // A skill that hides him may have stopped his clips.
        if (vIsSyncStepAnimation && aIsShowCharacter)
            vAnimator.Speed = aVuzaObject.aIsBottomLanding ? _GetStepSpeed() : 1;
        aHeightSlider?.UpdateHeight(aStage.aPlayerHeightAverage);
        _UpdateIndicator();
        _UpdateAccEffectQueue();
    }

    /// <summary>Before its first step a body has a speed with a sign: no clip may run backwards for that.</summary>
    private float _GetStepSpeed() => Math.Abs(aVuzaObject.aObjectSpeedX) * aVuzaObject.aCharacter.aJumpDelayFactor.aLandAnimationSpeedScale;

    private void _UpdateIndicator()
    {
        if (aIndicator is null || aStage.aControlPlayer is not { } own || own == this)
            return;
        float y = Transform.Position.Y;
        var view = aStage.vView;
        float distance = y > view.aViewAreaTop ? y - view.aViewAreaTop : y < view.aViewAreaBottom ? y - view.aViewAreaBottom : 0;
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

    /// <summary>On the ground he skids round; in the air only the picture turns.</summary>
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

    /// <summary>Turns the climber. The newest turn counts, also when it is the quicker one.</summary>
    public void SetCharacterView(CharacterView pCharacterView, float pRotationTime)
    {
        if (pCharacterView == aCharacterView)
            return;
        aCharacterView = pCharacterView;
        Run(_RotateCharacter(pCharacterView, _GetViewRotationY(pCharacterView), pRotationTime));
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

    private IEnumerator _RotateCharacter(CharacterView pCharacterView, float pRotationY, float pRotationTime)
    {
        for (float timer = HostTime.Delta; timer < pRotationTime; timer += HostTime.Delta)
        {
            _ApplyRotation(MathUtil.LerpDegree(mCharacterRotationY, pRotationY, timer / pRotationTime));
            yield return null;
            if (aCharacterView != pCharacterView)
                yield break;
        }
        _ApplyRotation(pRotationY);
        _UpdateFlip();
    }

    public void SetAnimDirection(CharacterView pDirection) => animDirection = pDirection;

    /// <summary>The combo gauges. They stay hidden while the panel of the waiting match is open.</summary>
    public void ShowControlUi(bool pIsShowGauge, bool pIsCutscene)
    {
        if (!aStage.aIsPopUp)
            aHud.ShowGauge(pIsShowGauge);
    }

    public static bool HasParameter(string pName, Animator pAnimator) => pAnimator.Has(pName);
}
