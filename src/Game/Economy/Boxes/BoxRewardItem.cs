namespace Climbrace.Game.Economy;

/// <summary>An upcoming box of a line, on its plate.</summary>
public sealed class BoxRewardItem : Component
{
    private const int cSilverBoxId = 103;
    private const int cGoldenBoxId = 104;

    public Image vBoxImg = null!;
    public Image vPlatform = null!;
    public Sprite vNextPlatform = null!;
    public Sprite vNormalPlatform = null!;
    public SceneObject vBlinkEffect = null!;
    public SceneObject vBoxEffect = null!;

    /// <summary>Moves the box down by one row. It is enabled only while the line moves.</summary>
    public Animator vAnim = null!;

    /// <summary>Drops the box onto its plate each time its object is shown.</summary>
    public Animator vRootAnim = null!;

    private VuzaBoxRewardSpec? mSpec;
    private bool mIsNext;

    protected override void OnCreate() =>
        this.CheckLinks([vBoxImg, vPlatform, vNextPlatform, vNormalPlatform, vBlinkEffect, vBoxEffect, vAnim, vRootAnim]);

    /// <param name="pNextPlatform">Whether this is the box right after the current one.</param>
    public void Init(Sprite? pSprite, VuzaBoxRewardSpec pSpec, bool pNextPlatform)
    {
        mSpec = pSpec;
        mIsNext = pNextPlatform;
        vBoxImg.Sprite = pSprite;
        vPlatform.Sprite = pNextPlatform ? vNextPlatform : vNormalPlatform;
        vBlinkEffect.Active = pSpec.aId is cSilverBoxId or cGoldenBoxId;
        vBoxEffect.Active = pSpec.aId == cGoldenBoxId;
    }

    /// <summary>Hides the box and lets it drop in after the delay, in seconds.</summary>
    public void AnimPlay(float pDelay)
    {
        vRootAnim.Object.Active = false;
        RunLater(() =>
        {
            vRootAnim.Play("Action");
            vRootAnim.Object.Active = true;
        }, pDelay);
    }

    public void SetAnimEnable(bool pEnable)
    {
        // The line's button takes over the next box and lets it grow, so only its plate is left here.
        if (mIsNext)
        {
            vRootAnim.Object.Active = !pEnable;
            UGUITweenAlpha.Begin(vPlatform.Object, pDuration: .25f, pAlpha: pEnable ? 0 : 1);
        }
        vAnim.Enabled = pEnable;
    }

    public void OnClickRewardItem()
    {
        if (mSpec is not null)
            Object.InParents<BoxRewardPopup>()!.OnClickBoxListInfo(mSpec);
    }
}
