using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// One player's HUD. The local player has the combo gauge, which flips between the faces of skills A and B, and
/// direction arrows; an opponent has a name tag that follows the character.
/// </summary>
public class StagePlayerHudEx_UGUI : StagePlayerHudBase
{
    /// <summary>Indices of a character's two combo skills.</summary>
    public enum SkillType { SkillA, SkillB }

    private const int cGaugeGridCount = 10;
    private const int cGaugeLineCount = 9;

    // Progress per second, 0 to 1.
    private const float cBarSpeed = 5;
    private const float cFailFadeSpeed = 4;

    // The shake of the combo number when the combo breaks: amplitude in units, and swings per flash.
    private const float cFailShakeDistance = 9;
    private const float cFailShakeCount = 3;

    /// <summary>Rotates to flip between the two faces.</summary>
    public Transform vGaugeRoot = null!;

    /// <summary>Face A: the combo's progress towards both skills.</summary>
    public SceneObject vSkillGaugeA = null!;
    public Slider vComboASliderA = null!;
    public Slider vComboASliderB = null!;
    public SceneObject[] vComboALineAs = [];
    public SceneObject[] vComboALineBs = [];
    public Text vComboACountLabel = null!;
    public Text vComboACountEffLabel = null!;
    public Transform vComboAActivationCircle = null!;
    public Animator vComboAAnim = null!;
    public Animator vComboACountAnim = null!;

    /// <summary>Face B: shown while skill B is next.</summary>
    public SceneObject vSkillGaugeB = null!;
    public Slider vComboBSliderB = null!;
    public SceneObject[] vComboBLineBs = [];
    public Text vComboBCountLabel = null!;
    public Text vComboBCountEffLabel = null!;
    public Transform vComboBActivationCircle = null!;
    public Animator vComboBRoot = null!;
    public Animator vComboBCountAnim = null!;
    public Transform vComboBEdgeB = null!;

    // Skill B has an icon on each face.
    public Image vSkillAIcon = null!;
    public Image vSkillBIcon = null!;
    public Image vSkillBFaceIcon = null!;

    // Overlays that flash when the combo breaks.
    public CanvasGroup vComboFailGaugeA = null!;
    public CanvasGroup vComboFailGaugeB = null!;

    /// <summary>Keeps face A and its circle up at the combo where skill A has just fired and B is next.</summary>
    public bool vIsShowMaxGauge = true;

    // Duration of the flip and the pause before it, in seconds.
    public float vGaugeModeChangeDelay = .4f;
    public float skillTransitionDelay = .5f;

    /// <summary>The rotation speed, in degrees per second.</summary>
    public float vActivationCircleRotationSpeed = 540;

    /// <summary>Parent of the elements that follow the character.</summary>
    public Transform vActorAnchor = null!;

    /// <summary>Marks the local player's character.</summary>
    public SceneObject vMyPlayerArrow = null!;

    public SceneObject vPlayerInfoRoot = null!;
    public CanvasGroup infoRootCanvas = null!;
    public DownloadProfileImage vPlayerIconTexture = null!;
    public Text vPlayerNameLabel = null!;

    // Offset of the name tag from the tombstone.
    public float infoOffsetXDie = -122;
    public float infoOffsetYDie = 145;

    public Transform vEmoticonRoot = null!;

    public VuzaPlayer? aVuzaPlayer { get; private set; }

    /// <summary>The transform that the player view moves to the character's screen position.</summary>
    public Transform aTransform => vActorAnchor;

    public bool aIsShowGauge { get; private set; }

    /// <summary>True while the combo gauge flips over, and during the pause before that.</summary>
    public bool isSkillCasting { get; private set; }

    private Bar[] mBars = [];
    private float mCountLabelX;
    private int mReadyToSkillIdx;
    private Vector2 mInfoPosition;
    private float mFailAlpha;
    private Routine? mFlipRoutine;

    // The gauge's rotation in degrees: 0 shows face A, 180 face B.
    private float mGaugeAngle;

    /// <summary>Whether the gauge shows face B or is flipping to it.</summary>
    protected bool aIsFaceB => mReadyToSkillIdx != 0;

    protected override bool aIsOpponent => aVuzaPlayer is { aIsNetworkUpdating: true } or { aIsBot: true };

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([
            vGaugeRoot, vComboAActivationCircle, vComboACountLabel, vComboASliderA, vComboASliderB,
            vComboBActivationCircle, vComboBCountLabel, vComboBSliderB, vComboBEdgeB, vPlayerInfoRoot,
            vPlayerIconTexture, vPlayerNameLabel]);
        this.CheckCount(vComboALineAs, cGaugeLineCount);
        this.CheckCount(vComboALineBs, cGaugeLineCount);
        this.CheckCount(vComboBLineBs, cGaugeLineCount);

        mBars =
        [
            new(vComboASliderA, vComboALineAs),
            new(vComboASliderB, vComboALineBs),
            new(vComboBSliderB, vComboBLineBs) { IsMarkedAtOnce = true },
        ];
        mInfoPosition = vPlayerInfoRoot.Transform.Rect!.AnchoredPosition;
        mCountLabelX = vComboACountLabel.Rect.AnchoredPosition.X;
        vComboACountAnim = vComboACountLabel.Object.Get<Animator>()!;
        vComboBCountAnim = vComboBCountLabel.Object.Get<Animator>()!;
        vSkillGaugeB.Active = false;
        vComboAActivationCircle.Object.Active = vComboBActivationCircle.Object.Active = false;
        vComboFailGaugeA.Alpha = vComboFailGaugeB.Alpha = 0;
        aIsShowGauge = true;
        ShowGauge(false);
    }

    /// <summary>Called once, when the player's view is created.</summary>
    public void Init(VuzaPlayer pVuzaPlayer)
    {
        Object.Active = true;
        aVuzaPlayer = pVuzaPlayer;
        var skills = pVuzaPlayer.aCharacterSpec.aComboSkillSpecs;
        _SetIcon(vSkillAIcon, skills[(int)SkillType.SkillA]);
        _SetIcon(vSkillBIcon, skills[(int)SkillType.SkillB]);
        _SetIcon(vSkillBFaceIcon, skills[(int)SkillType.SkillB]);

        vPlayerInfoRoot.Active = aIsOpponent;
        if (!aIsOpponent)
            return;
        PlayerIdentity.OfRacer(pVuzaPlayer).ShowPortrait(vPlayerIconTexture);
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
        float shake = MathF.Sin(mFailAlpha * cFailShakeCount * MathF.Tau) * cFailShakeDistance;
        var label = vComboACountLabel.Rect;
        label.AnchoredPosition = label.AnchoredPosition with { X = mCountLabelX + shake };
    }

    private void _Spin(Transform pCircle)
    {
        float degrees = vActivationCircleRotationSpeed * HostTime.Delta;
        if (pCircle.Object.ActiveInHierarchy)
            pCircle.LocalRotation *= Quaternion.FromEuler(new(0, 0, degrees));
    }

    /// <summary>Called whenever the combo changes, with the index of the skill that fires next.</summary>
    public void UpdateComboCount(VuzaSkillSpec?[] pVuzaSkillSpecs, int pReadyToSkillIdx, int pComboCount, bool pComboFail)
    {
        int countA = pVuzaSkillSpecs[(int)SkillType.SkillA]!.aComboCount;
        int countB = pVuzaSkillSpecs[(int)SkillType.SkillB]!.aComboCount;
        bool isFullA = vIsShowMaxGauge && pReadyToSkillIdx == 1
            && pComboCount % countA == 0 && pComboCount % countB != 0;
        int gaugeIdx = isFullA ? 0 : pReadyToSkillIdx;
        bool isFlipping = gaugeIdx != mReadyToSkillIdx;
        mReadyToSkillIdx = gaugeIdx;

        // Face A is still visible during the first half of a flip.
        if (gaugeIdx == 0 || isFlipping)
        {
            vComboACountLabel.Write($"{pComboCount}");
            _Trigger(vComboACountAnim, "Count");
            mBars[0].MoveTo(pComboCount % countA / (float)countA);
            mBars[1].MoveTo(pComboCount % countB / (float)countB);
        }
        if (gaugeIdx != 0)
        {
            if (isFlipping)
                vComboACountEffLabel.Write($"{pComboCount}");
            vComboBCountLabel.Write($"{pComboCount}");
            vComboBCountEffLabel.Write($"{pComboCount}");
            _Trigger(vComboBCountAnim, "Count");
            mBars[2].MoveTo(pComboCount % countB / (float)countB);
        }

        if (isFlipping)
        {
            mFlipRoutine?.Stop();
            mFlipRoutine = Run(_UpdateGaugeMode(gaugeIdx, pComboCount));
        }
        if (pComboFail)
            mFailAlpha = 1;
        vComboAActivationCircle.Object.Active = isFullA;
        vComboBActivationCircle.Object.Active = pReadyToSkillIdx == 1 && !isFullA;
    }

    /// <summary>Skips an inactive animator, which would keep the trigger until it is activated.</summary>
    private static void _Trigger(Animator pAnimator, string pTrigger)
    {
        if (pAnimator.IsActiveAndEnabled)
            pAnimator.SetTrigger(pTrigger);
    }

    /// <summary>Flips the gauge like a card. After a broken combo the flip starts without the pause.</summary>
    private IEnumerator _UpdateGaugeMode(int pChangeToSkillIdx, int pComboCount)
    {
        isSkillCasting = true;
        bool isToB = pChangeToSkillIdx == 1;
        if (pComboCount != 0)
        {
            _Trigger(isToB ? vComboAAnim : vComboBRoot, "Active");
            yield return new Wait(skillTransitionDelay);
        }

        // A combo that broke during the last flip may have stopped it anywhere, also before it began to turn.
        float from = mGaugeAngle;
        float to = isToB ? 180 : from < 180 ? 0 : 360;
        for (float timer = 0; mGaugeAngle != to;)
        {
            timer = Math.Min(timer + HostTime.Delta, vGaugeModeChangeDelay);
            mGaugeAngle = float.Lerp(from, to, timer / vGaugeModeChangeDelay);
            vGaugeRoot.LocalEuler = new(mGaugeAngle, 0, 0);
            vSkillGaugeB.Active = mGaugeAngle is > 90 and < 270;
            vSkillGaugeA.Active = !vSkillGaugeB.Active;
            yield return null;
        }
        mGaugeAngle %= 360;
        isSkillCasting = false;
    }

    /// <summary>Only the local player has a gauge.</summary>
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

    /// <summary>Moves the name tag to the tombstone, whose position is given in the UI camera's world space.</summary>
    public void TransInfoRootDie(Vector2 pos)
    {
        float x = vActorAnchor.Parent!.ToLocal(new(pos, 0)).X - vActorAnchor.LocalPosition.X;
        mInfoPosition = new(x + infoOffsetXDie, infoOffsetYDie);
    }

    /// <summary>Keeps the name tag inside the screen for as long as the character is.</summary>
    protected override void OnLateUpdate()
    {
        var info = vPlayerInfoRoot.Transform.Rect!;
        float halfWidth = Transform.Rect!.Width / 2;
        float limit = halfWidth - info.Width * vPlayerInfoRoot.Transform.LocalScale.X / 2;
        float x = vActorAnchor.LocalPosition.X;
        info.AnchoredPosition = Math.Abs(x) > halfWidth
            ? mInfoPosition
            : mInfoPosition with { X = Math.Clamp(x + mInfoPosition.X, -limit, limit) - x };
    }

    public void InfoHudOnOff(bool onOff) => infoRootCanvas.Alpha = onOff ? 1 : 0;

    /// <summary>Animates a slider to a new value and shows a mark for each tenth reached.</summary>
    private sealed class Bar(Slider pSlider, SceneObject[] pLines)
    {
        /// <summary>Updates the marks during the animation instead of at its end.</summary>
        public bool IsMarkedAtOnce { get; init; }

        private float mFrom;
        private float mTo;
        private float mProgress = 1;

        public void MoveTo(float pValue)
        {
            mFrom = pSlider.Value;
            mTo = pValue;
            mProgress = 0;
        }

        public void Update()
        {
            if (mProgress >= 1)
                return;
            mProgress = Math.Min(1, mProgress + cBarSpeed * HostTime.Delta);
            pSlider.Value = float.Lerp(mFrom, mTo, mProgress);
            if (mProgress < 1 && !IsMarkedAtOnce)
                return;
            int passed = (int)(mTo / (1f / cGaugeGridCount));
            for (int i = 0; i < pLines.Length; i++)
                pLines[i].Active = i < passed;
        }
    }
}
