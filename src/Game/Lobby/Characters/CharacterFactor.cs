using Climbrace.Game.App;

namespace Climbrace.Game.Lobby;

/// <summary>The gauge of one stat of the player's chosen character. It animates the change after an upgrade.</summary>
public class CharacterFactor : Component
{
    private const float cFillTime = 1 / 3f;
    private const double cLightTime = 1.2;
    private const double cStampTime = .4;

    private static readonly UiMovement cFlip = new(.3f, static (pose, t) => pose.Scaled(t, 1 + .4f * (1 - t)));

    public VuzaUpgradeUISpec.FactorType vFactorType;
    public Image vIcon = null!;
    public Image vGauge = null!;
    public Image? vIconRank;

    /// <summary>A copy of the rank that flashes when the rank changes.</summary>
    public Image? vIconRankAdd;

    /// <summary>Covers for the gauge's quarters, from the lowest.</summary>
    public SceneObject[] vBlock = [];

    /// <summary>The crown on a stat that is fully upgraded.</summary>
    public Image vImageMax = null!;

    public Image vGaugeLight = null!;
    public UGUITweenColor vGauegeLightTweenColor = null!;
    public AssetInfo vSoundProgressBar = new("FX_GAUGE", "Sounds0");
    public AssetInfo vSoundChangeStat = new("FX_RANK", "Sounds0");

    protected FactorInfo? mFactorInfo;
    private FactorInfo? mPrevFactorInfo;

    protected virtual string aValueLog => $" : gauge amount : {mFactorInfo!.vFillGauge}";

    protected override void OnCreate()
    {
        Logger.Log($"vFactorType - {vFactorType} - {Object}");
        this.CheckLinks([vIcon, vGauge, vImageMax, vGaugeLight, vGauegeLightTweenColor]);
    }

    protected override void OnDisable() => Clear();

    public virtual void Initialize()
    {
        var character = GameManager.main.vUserData.aPlayerCharacter;
        mFactorInfo = FactorInfo.NewInstance(character, vFactorType);
        vIcon.Sprite = FactorInfo.GetIcon(character, vFactorType);
        _ShowGauge(mFactorInfo);
        _ShowRank(mFactorInfo);
        foreach (var (quarter, block) in vBlock.Index())
            block.Active = mFactorInfo.vMaxGauge <= quarter / 4f;
        vImageMax.Anchor(mFactorInfo.vFillGauge, .5f).Object.Active = mFactorInfo.aIsMax;
        Logger.Log($"name : {character.aVuzaCharacterSpec.aSpecName} : Factor stat : {vFactorType}"
            + $" : {mFactorInfo.vStatRank}{aValueLog}");
    }

    /// <summary>Ends the animation and forgets the previous values.</summary>
    public void Clear()
    {
        Stop(_AnimateChange);
        mPrevFactorInfo = null;
        vGaugeLight.Object.Active = false;
        vImageMax.Object.Active = false;
        vIconRankAdd?.Object.Active = false;
    }

    /// <summary>Call it before <see cref="Initialize"/>, to animate from the values shown so far.</summary>
    public void PushPrevData() => mPrevFactorInfo = mFactorInfo;

    /// <summary>Call it after <see cref="Initialize"/>. Without previous values it does nothing.</summary>
    public void SetGaugeAnim()
    {
        if (mPrevFactorInfo is not null && mPrevFactorInfo != mFactorInfo && IsActiveAndEnabled)
            Run(_AnimateChange);
    }

    private IEnumerator _AnimateChange()
    {
        var (before, after) = (mPrevFactorInfo!, mFactorInfo!);
        _ShowGauge(before);
        _ShowRank(before);
        vImageMax.Object.Active = before.aIsMax;
        yield return _FillGauge(after);

        if (after.aIsMax && !before.aIsMax)
        {
            vImageMax.Object.Active = true;
            vImageMax.PlayMovement(UiMovement.DropIn(pFromScale: 3));
            yield return new Wait(cStampTime);
        }
        if (vIconRank is null || after.vStatRank == before.vStatRank)
            yield break;

        SoundManager.main?.PlayFx(vSoundChangeStat);
        _ShowRank(after);
        vIconRank.PlayMovement(cFlip);
        vIconRankAdd?.Object.Active = true;
    }

    private IEnumerator _FillGauge(FactorInfo pTarget)
    {
        SoundManager.main?.PlayFx(vSoundProgressBar);
        vGauegeLightTweenColor.Enabled = false;
        vGauegeLightTweenColor.ResetToBeginning();
        vGaugeLight.Object.Active = true;
        yield return Sequence.Animate(cFillTime, progress => vGaugeLight.FillAmount = pTarget.vFillGauge * progress);

        _ShowGauge(pTarget);
        vGauegeLightTweenColor.PlayForward();
        yield return new Wait(cLightTime);
        vGaugeLight.Object.Active = false;
    }

    private void _ShowGauge(FactorInfo pInfo)
    {
        vGauge.FillAmount = pInfo.vFillGauge;
        vGauge.Sprite = Ui.SpriteAt(pInfo.aIsMax ? "Common/slider-fill-gold" : "Common/slider-fill");
    }

    private void _ShowRank(FactorInfo pInfo)
    {
        var rank = Spawner.sGetCharacterRankIcon(pInfo.vStatRank);
        vIconRank?.Sprite = rank;
        vIconRankAdd?.Sprite = rank;
    }
}

/// <summary>A stat gauge that shows a percentage, and covers exactly the part that it cannot reach.</summary>
public sealed class CharacterFactorPercent : CharacterFactor
{
    // Leaves a hairline between a full gauge and its cover.
    private const float cGap = .004f;

    public Text? vTextPercent;
    public Image vReverseGauge = null!;

    protected override string aValueLog => $": max gauge : {mFactorInfo!.vMaxGauge}: gauge amount : {mFactorInfo.vFillGauge}";

    public override void Initialize()
    {
        base.Initialize();
        vTextPercent?.Write($"+{mFactorInfo!.aPercent}%");
        vReverseGauge.FillAmount = Math.Max(0, 1 - mFactorInfo!.vMaxGauge - cGap);
    }
}
