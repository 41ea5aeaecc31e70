using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>One player's entry in the standings: portrait, flag, best height and a bar.</summary>
public sealed class StagePlayerHeightSlider_UGUI : Component
{
    /// <summary>Indices into <see cref="vGauge"/> and <see cref="sliderColor"/>.</summary>
    public enum SLIDE_GAUGE_TYPE { MY, OTHER }

    // The bar's range above and below the players' average height, in metres.
    private const int cSliderScaleDistance = 500;

    // Rows swap over their 76 units in 0.2 s.
    private const float cSwapSpeed = 380;

    private static readonly Color cNewPortraitColor = Color.Parse("#573b2e");
    private static readonly Color cGold = Color.Parse(Theme.Gold);

    public Text vHeightLabel = null!;
    public Slider[] vHeightSliders = [];
    public Image vPortraitBG = null!;
    public Image vPortrait = null!;
    public Image vNationalFlag = null!;
    public Image vFill = null!;

    // The sprites and colours of the gauge, indexed by SLIDE_GAUGE_TYPE.
    public Sprite[] vGauge = [];
    public Color[] sliderColor = [];

    // Shown while the player's hyper skill runs.
    public SceneObject? vHyperGauge;
    public SceneObject? vHyperEffect;

    public Transform vEmoticonRoot = null!;

    /// <summary>The animator on this object: "GameOver" shakes the row, "Idle" stops that.</summary>
    public Animator? vGameOverAni { get; private set; }

    public VuzaPlayer? aVuzaPlayer { get; private set; }
    public bool aIsShowHeightSlider { get; private set; }

    /// <summary>The portrait's tint once the player is out.</summary>
    public Color aGrayColor { get; set; } = new(.2f, .3f, .4f);

    private int mShownHeight = -1;

    protected override void OnCreate()
    {
        this.CheckLinks([vHeightLabel, vPortraitBG, vPortrait, vNationalFlag]);
        vGameOverAni = Object.Get<Animator>();
        ActiveCombo2Skill(false);
    }

    /// <summary>After a change of slot, slides the row from its old position into the new one.</summary>
    protected override void OnLateUpdate()
    {
        float y = MathUtil.ApproachValue(Transform.LocalPosition.Y, 0, cSwapSpeed * HostTime.UnscaledDelta);
        Transform.LocalPosition = new(0, y, 0);
    }

    /// <summary>Called once, when the player's view is created.</summary>
    public void Init(VuzaPlayer pVuzaPlayer)
    {
        aVuzaPlayer = pVuzaPlayer;
        aIsShowHeightSlider = false;
        ShowHeightSlider(true);
        vPortraitBG.Color = cNewPortraitColor;
        PlayerIdentity.OfRacer(pVuzaPlayer).ShowFace(vNationalFlag, vPortrait.Object.Get<DownloadProfileImage>()!);
    }

    public void ShowHeightSlider(bool pIsShow)
    {
        if (pIsShow == aIsShowHeightSlider)
            return;
        aIsShowHeightSlider = pIsShow;
        Object.Active = pIsShow;
    }

    /// <summary>Called every frame with the average of the players' current heights.</summary>
    public void UpdateHeight(int pAvgHeight)
    {
        int height = Math.Abs(GameConfig.get.GetRecordHeight(aVuzaPlayer!.aMaxJumpHeight));
        if (height != mShownHeight)
        {
            mShownHeight = height;
            vHeightLabel.Write($"{height:N0}m");
        }

        float half = GameConfig.get.GetJumpHeight(cSliderScaleDistance);
        float low = Math.Max(pAvgHeight - half, 0);
        float high = pAvgHeight + half;
        float value = (Math.Clamp(aVuzaPlayer.aMaxJumpHeight, low, high) - low) / (high - low);
        foreach (var slider in vHeightSliders)
            slider.Value = value;
    }

    /// <summary>Called every frame of the race.</summary>
    public void ChangeSliderImage(bool pIsMine)
    {
        int style = (int)(pIsMine ? SLIDE_GAUGE_TYPE.MY : SLIDE_GAUGE_TYPE.OTHER);
        vFill.Sprite = vGauge[style];
        vPortraitBG.Color = sliderColor[style];
        vHeightLabel.Color = pIsMine ? cGold : Color.White;
    }

    public void GameOverSliderAnimation()
    {
        vPortrait.Color = aGrayColor;
        vGameOverAni?.SetTrigger("GameOver");
    }

    public void ActiveCombo2Skill(bool pActive)
    {
        vHyperGauge?.Active = pActive;
        vHyperEffect?.Active = pActive;
    }
}
