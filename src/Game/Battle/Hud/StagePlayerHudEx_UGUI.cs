using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.Services;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// What belongs to one climber: for the player himself the combo gauge, which turns from the face of skill A to that of skill B,
/// and arrows beside his figure; for an opponent his name and portrait, which follow his figure.
/// </summary>
public sealed class StagePlayerHudEx_UGUI : Component
{
    private const int cGaugeGridCount = 10;
    private const int cGaugeLineCount = 9;
    private const float cDirectionArrowHideDelay = .5f;

    // At the right edge.
    private const float cLadderWidth = 52;

    // In parts of the whole way a second.
    private const float cBarSpeed = 5;
    private const float cFailFadeSpeed = 4;

    /// <summary>Turns over between its faces.</summary>
    public Transform vGaugeRoot = null!;

    /// <summary>The face of skill A: how far the combo has come towards both skills.</summary>
    public SceneObject vSkillGaugeA = null!;
    public Slider vComboASliderA = null!;
    public Slider vComboASliderB = null!;
    public SceneObject[] vComboALineAs = [];
    public SceneObject[] vComboALineBs = [];
    public Text vComboACountLabel = null!;
    public Text vComboACountEffLabel = null!;
    public Transform vComboAActivationCircle = null!;
    public Animator vComboAAnim = null!;

    /// <summary>The face of skill B, while that comes next.</summary>
    public SceneObject vSkillGaugeB = null!;
    public Slider vComboBSliderB = null!;
    public SceneObject[] vComboBLineBs = [];
    public Text vComboBCountLabel = null!;
    public Text vComboBCountEffLabel = null!;
    public Transform vComboBActivationCircle = null!;
    public Animator vComboBRoot = null!;

    /// <summary>Skill B stands on both faces.</summary>
    public Image vSkillAIcon = null!;
    public Image vSkillBIcon = null!;
    public Image vSkillBFaceIcon = null!;

    /// <summary>Flash over the faces when the combo breaks.</summary>
    public CanvasGroup vComboFailGaugeA = null!;
    public CanvasGroup vComboFailGaugeB = null!;

    /// <summary>Face A stays, full and with its circle, when its skill has just fired and the other one comes next.</summary>
    public bool vIsShowMaxGauge = true;

    /// <summary>Seconds in which the gauge turns over, and for which it waits before that.</summary>
    public float vGaugeModeChangeDelay = .4f;
    public float skillTransitionDelay = .5f;

    /// <summary>Degrees a second.</summary>
    public float vActivationCircleRotationSpeed = 540;

    /// <summary>Holds all that follows the figure: the parts below.</summary>
    public Transform vActorAnchor = null!;

    public SceneObject vLeftArrowObject = null!;
    public SceneObject vRightArrowObject = null!;
    public SceneObject vNewRecordFxObject = null!;
    public float vNewRecordFxShowDelay = 3;

    /// <summary>Points at the player's own figure until his first touch.</summary>
    public SceneObject vMyPlayerArrow = null!;

    public SceneObject vPlayerInfoRoot = null!;
    public CanvasGroup infoRootCanvas = null!;
    public DownloadProfileImage vPlayerIconTexture = null!;
    public Text vPlayerNameLabel = null!;

    /// <summary>Where name and portrait stand from the tomb.</summary>
    public float infoOffsetXDie = -122;
    public float infoOffsetYDie = 145;

    public Transform vEmoticonRoot = null!;

    public VuzaPlayer? aVuzaPlayer { get; private set; }

    /// <summary>What the climber's view moves after his figure.</summary>
    public Transform aTransform => vActorAnchor;

    public bool aIsShowGauge { get; private set; }
    public bool aIsShowDirectionArrow { get; private set; }

    /// <summary>The gauge is about to turn over, or does so.</summary>
    public bool isSkillCasting { get; private set; }

    private Bar[] mBars = [];
    private Animator mComboACountAnim = null!;
    private Animator mComboBCountAnim = null!;
    private int mReadyToSkillIdx;
    private Vector2 mInfoPlace;
    private float mFailAlpha;
    private bool mIsLeftDirectionArrow;

    private bool aIsOpponent => aVuzaPlayer is { aIsNetworkUpdating: true } or { aIsBot: true };

    protected override void OnCreate()
    {
        this.CheckLinks([
            vGaugeRoot, vComboAActivationCircle, vComboACountLabel, vComboASliderA, vComboASliderB, vComboBActivationCircle, vComboBCountLabel,
            vComboBSliderB, vLeftArrowObject, vRightArrowObject, vNewRecordFxObject, vPlayerInfoRoot, vPlayerIconTexture, vPlayerNameLabel]);
        this.CheckCount(vComboALineAs, cGaugeLineCount);
        this.CheckCount(vComboALineBs, cGaugeLineCount);
        this.CheckCount(vComboBLineBs, cGaugeLineCount);

        mBars = [new(vComboASliderA, vComboALineAs), new(vComboASliderB, vComboALineBs), new(vComboBSliderB, vComboBLineBs) { IsMarkedAtOnce = true }];
        mInfoPlace = vPlayerInfoRoot.Transform.Rect!.AnchoredPosition;
        mComboACountAnim = vComboACountLabel.Object.Get<Animator>()!;
        mComboBCountAnim = vComboBCountLabel.Object.Get<Animator>()!;
        vSkillGaugeB.Active = false;
        vLeftArrowObject.Active = vRightArrowObject.Active = vNewRecordFxObject.Active = false;
        vComboAActivationCircle.Object.Active = vComboBActivationCircle.Object.Active = false;
        vComboFailGaugeA.Alpha = vComboFailGaugeB.Alpha = 0;
        aIsShowGauge = true;
        ShowGauge(false);
    }

    /// <summary>Called once, when the player's view is made.</summary>
    public void Init(VuzaPlayer pVuzaPlayer)
    {
        Object.Active = true;
        aVuzaPlayer = pVuzaPlayer;
        var skills = pVuzaPlayer.aCharacterSpec.aComboSkillSpecs;
        _SetIcon(vSkillAIcon, skills[0]);
        _SetIcon(vSkillBIcon, skills[1]);
        _SetIcon(vSkillBFaceIcon, skills[1]);

        vPlayerInfoRoot.Active = aIsOpponent;
        if (!aIsOpponent)
            return;
        vPlayerIconTexture.SetProfileData(pVuzaPlayer.aPlatformID, GamePlatform.ConvertPlatformType(pVuzaPlayer.aPlatform), pVuzaPlayer.aProfileUrl);
        vPlayerNameLabel.Write(pVuzaPlayer.aPlayerName);
        vGaugeRoot.Object.Active = false;
        vMyPlayerArrow.Active = false;
    }

    private static void _SetIcon(Image pIcon, VuzaSkillSpec? pSkill)
    {
        if (pSkill?.aIconName is { } name)
            pIcon.Sprite = Spawner.sGetSkillIcon(name);
    }

    protected override void OnUpdate()
    {
        foreach (var bar in mBars)
            bar.Update();
        _Spin(vComboAActivationCircle);
        _Spin(vComboBActivationCircle);

        if (mFailAlpha <= 0)
            return;
        mFailAlpha = Math.Max(0, mFailAlpha - cFailFadeSpeed * HostTime.Delta);
        vComboFailGaugeA.Alpha = vComboFailGaugeB.Alpha = mFailAlpha;
    }

    private void _Spin(Transform pCircle)
    {
        if (pCircle.Object.ActiveInHierarchy)
            pCircle.LocalRotation *= Quaternion.FromEuler(new(0, 0, vActivationCircleRotationSpeed * HostTime.Delta));
    }

    /// <summary>Called at each change of the combo, with the skill that fires next and whether the combo broke.</summary>
    public void UpdateComboCount(VuzaSkillSpec?[] pVuzaSkillSpecs, int pReadyToSkillIdx, int pComboCount, bool pComboFail)
    {
        int countA = pVuzaSkillSpecs[0]!.aComboCount, countB = pVuzaSkillSpecs[1]!.aComboCount;
        bool isFullA = vIsShowMaxGauge && pReadyToSkillIdx == 1 && pComboCount % countA == 0 && pComboCount % countB != 0;
        int gaugeIdx = isFullA ? 0 : pReadyToSkillIdx;
        bool isTurning = gaugeIdx != mReadyToSkillIdx;
        mReadyToSkillIdx = gaugeIdx;

        // Face A goes on while it turns away.
        if (gaugeIdx == 0 || isTurning)
        {
            vComboACountLabel.Write($"{pComboCount}");
            _Trigger(mComboACountAnim, "Count");
            mBars[0].MoveTo(pComboCount % countA / (float)countA);
            mBars[1].MoveTo(pComboCount % countB / (float)countB);
        }
        if (gaugeIdx != 0)
        {
            if (isTurning)
                vComboACountEffLabel.Write($"{pComboCount}");
            vComboBCountLabel.Write($"{pComboCount}");
            vComboBCountEffLabel.Write($"{pComboCount}");
            _Trigger(mComboBCountAnim, "Count");
            mBars[2].MoveTo(pComboCount % countB / (float)countB);
        }

        if (isTurning)
            Run(_UpdateGaugeMode(gaugeIdx, pComboCount));
        if (pComboFail)
            mFailAlpha = 1;
        vComboAActivationCircle.Object.Active = isFullA;
        vComboBActivationCircle.Object.Active = pReadyToSkillIdx == 1 && !isFullA;
    }

    /// <summary>A hidden animator would keep the trigger until it is shown again.</summary>
    private static void _Trigger(Animator pAnimator, string pTrigger)
    {
        if (pAnimator.IsActiveAndEnabled)
            pAnimator.SetTrigger(pTrigger);
    }

    /// <summary>Turns the gauge like a card; a broken combo makes it hurry.</summary>
    private IEnumerator _UpdateGaugeMode(int pChangeToSkillIdx, int pComboCount)
    {
        isSkillCasting = true;
        bool isToB = pChangeToSkillIdx == 1;
        if (pComboCount != 0)
        {
            _Trigger(isToB ? vComboAAnim : vComboBRoot, "Active");
            yield return new Wait(skillTransitionDelay);
        }

        for (float timer = 0; timer < vGaugeModeChangeDelay;)
        {
            timer = Math.Min(timer + HostTime.Delta, vGaugeModeChangeDelay);
            float part = timer / vGaugeModeChangeDelay;
            vGaugeRoot.LocalEuler = new((isToB ? 0 : 180) + 180 * part, 0, 0);
            if (part > .5f)
                (vSkillGaugeA.Active, vSkillGaugeB.Active) = (!isToB, isToB);
            yield return null;
        }
        isSkillCasting = false;
    }

    /// <summary>Only the player himself has a gauge.</summary>
    public void ShowGauge(bool pIsShow)
    {
        if (pIsShow == aIsShowGauge)
            return;
        aIsShowGauge = pIsShow;
        Run(_ShowGauge(pIsShow));
    }

    private IEnumerator _ShowGauge(bool pIsShow)
    {
        yield return new Wait(!pIsShow && isSkillCasting ? .5 : 0);
        if (!aIsOpponent)
            vGaugeRoot.Object.Active = pIsShow;
    }

    /// <summary>To which side the player falls after a skill.</summary>
    public void ShowDirectionArrow(bool pIsLeft)
    {
        if (aIsOpponent || aIsShowDirectionArrow && pIsLeft == mIsLeftDirectionArrow)
            return;
        (aIsShowDirectionArrow, mIsLeftDirectionArrow) = (true, pIsLeft);
        (vLeftArrowObject.Active, vRightArrowObject.Active) = (pIsLeft, !pIsLeft);
    }

    public void HideDirectionArrow()
    {
        if (!aIsShowDirectionArrow)
            return;
        aIsShowDirectionArrow = false;
        RunLater(() => vLeftArrowObject.Active = vRightArrowObject.Active = false, cDirectionArrowHideDelay);
    }

    public void ShowNewRecord()
    {
        if (aIsOpponent)
            return;
        vNewRecordFxObject.Active = true;
        RunLater(() => vNewRecordFxObject.Active = false, vNewRecordFxShowDelay);
    }

    /// <summary>Name and portrait move beside the tomb, which is seen at this place of the interface.</summary>
    public void TransInfoRootDie(Vector2 pos)
    {
        float x = vActorAnchor.Parent!.ToLocal(new(pos, 0)).X - vActorAnchor.LocalPosition.X;
        mInfoPlace = new(x + infoOffsetXDie, infoOffsetYDie);
    }

    /// <summary>The figure has been followed by now. While it is seen, a name that would leave the picture stays at its edge.</summary>
    protected override void OnLateUpdate()
    {
        var info = vPlayerInfoRoot.Transform.Rect!;
        float width = Transform.Rect!.Width, room = (width - info.Width * vPlayerInfoRoot.Transform.LocalScale.X) / 2, x = vActorAnchor.LocalPosition.X;
        info.AnchoredPosition = Math.Abs(x) > width / 2 ? mInfoPlace : mInfoPlace with { X = Math.Clamp(x + mInfoPlace.X, -room, room - cLadderWidth) - x };
    }

    public void InfoHudOnOff(bool onOff) => infoRootCanvas.Alpha = onOff ? 1 : 0;

    /// <summary>A bar on its way to a new value, with marks at the tenths that it has passed.</summary>
    private sealed class Bar(Slider pSlider, SceneObject[] pLines)
    {
        /// <summary>Else the marks wait until the bar is there.</summary>
        public bool IsMarkedAtOnce { get; init; }

        private float mFrom;
        private float mTo;
        private float mWay = 1;

        public void MoveTo(float pValue) => (mFrom, mTo, mWay) = (pSlider.Value, pValue, 0);

        public void Update()
        {
            if (mWay >= 1)
                return;
            mWay = Math.Min(1, mWay + cBarSpeed * HostTime.Delta);
            pSlider.Value = float.Lerp(mFrom, mTo, mWay);
            if (mWay < 1 && !IsMarkedAtOnce)
                return;
            int passed = (int)(mTo / (1f / cGaugeGridCount));
            for (int i = 0; i < pLines.Length; i++)
                pLines[i].Active = i < passed;
        }
    }
}
