using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.Services;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>One player's entry in the standings: portrait, flag, best height and a bar.</summary>
public sealed class StagePlayerHeightSlider_UGUI : Component
{
    /// <summary>Indices into <see cref="vGauge"/> and <see cref="sliderColor"/>.</summary>
    public enum SLIDE_GAUGE_TYPE { MY, OTHER }

    // The bar's range above and below the players' average height, in metres.
    private const int cSliderScaleDistance = 500;

    // Between the markers of two players who are nearly as high: so much both are seen. And how fast they give way, in parts a second.
    private const float cMarkerDistance = 40;
    private const float cGiveWaySpeed = 8;

    private static readonly Color cNewPortraitColor = Color.Parse("#573b2e");
    private static readonly Color cMyHeightColor = Color.Parse("#ffcf3f");

    public Text vHeightLabel = null!;
    public Slider[] vHeightSliders = [];
    public Image vPortraitBG = null!;
    public Image vPortrait = null!;
    public Image vNationalFlag = null!;
    public Image vFill = null!;

    // Indexed by SLIDE_GAUGE_TYPE.
    public Sprite[] vGauge = [];
    public Color[] sliderColor = [];

    // Shown while the player's hyper skill runs.
    public SceneObject? vHyperGauge;
    public SceneObject? vHyperEffect;

    public Transform vEmoticonRoot = null!;

    /// <summary>All that stands at the player's height.</summary>
    public Transform vMarker = null!;

    /// <summary>The animator on this object: "GameOver" dims the entry, "Idle" restores it.</summary>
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

    /// <summary>Called once, when the player's view is created.</summary>
    public void Init(VuzaPlayer pVuzaPlayer)
    {
        aVuzaPlayer = pVuzaPlayer;
        aIsShowHeightSlider = false;
        ShowHeightSlider(true);
        vNationalFlag.Sprite = Spawner.sGetCountryIcon(pVuzaPlayer.aCountry);
        vNationalFlag.Object.Active = vNationalFlag.Sprite is not null;
        vPortraitBG.Color = cNewPortraitColor;
        vPortrait.Object.Get<DownloadProfileImage>()!.SetProfileData(
            pVuzaPlayer.aPlatformID, GamePlatform.ConvertPlatformType(pVuzaPlayer.aPlatform), pVuzaPlayer.aProfileUrl);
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
            vHeightLabel.Write($"{height:#,##0}m");
        }

        float half = GameConfig.get.GetJumpHeight(cSliderScaleDistance);
        float low = Math.Max(pAvgHeight - half, 0);
        float high = pAvgHeight + half;
        float value = (Math.Clamp(aVuzaPlayer.aMaxJumpHeight, low, high) - low) / (high - low);
        foreach (var slider in vHeightSliders)
            slider.Value = value;
    }

    /// <summary>Moves the marker up, or back, so that it does not hide behind that of the next lower player.</summary>
    public void KeepOff(StagePlayerHeightSlider_UGUI pLower)
    {
        float way = vHeightSliders[0].Transform.Rect!.Height * (vHeightSliders[0].Value - pLower.vHeightSliders[0].Value);
        _Lift(Math.Max(0, cMarkerDistance - way));
        pLower._Lift(0);
    }

    private void _Lift(float pHeight)
    {
        float now = vMarker.LocalPosition.Y;
        vMarker.LocalPosition = new(0, float.Lerp(now, pHeight, Math.Min(1, cGiveWaySpeed * HostTime.Delta)), 0);
    }

    /// <summary>Called every frame of the race.</summary>
    public void ChangeSliderImage(bool pIsMine)
    {
        int style = (int)(pIsMine ? SLIDE_GAUGE_TYPE.MY : SLIDE_GAUGE_TYPE.OTHER);
        vFill.Sprite = vGauge[style];
        vPortraitBG.Color = sliderColor[style];
        vHeightLabel.Color = pIsMine ? cMyHeightColor : Color.White;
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
