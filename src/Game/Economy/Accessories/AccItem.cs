using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>Shows one accessory in the frame of its grade. Screens borrow it from <see cref="AccItemPool"/>.</summary>
public class AccItem : ScrollViewRecycleListItem
{
    public const string cClickMessage = "OnClickAccItem";

    private static readonly Color sEquippedSelectedColor = Color.Parse("#ffc600");
    private static readonly Color sEquippedOtherColor = Color.Parse("#6b6b6b");

    public Button vButton = null!;
    public Image vSlotBg = null!;
    public Image vSlotLine = null!;
    public Image vAccIcon = null!;
    public SceneObject? vEquippedObj;
    public Text? vEquippedText;
    public SceneObject? vMask;
    public SceneObject? vNewImg;
    public SceneObject vGradeEffect = null!;

    // The parts of the frame, indexed by grade.
    public Sprite?[] vSprGradeBg = [];
    public Sprite?[] vSprGradeLine = [];
    public SceneObject[] vGradeEffectList = [];

    /// <summary>The serial of the owned accessory that is shown; 0 for one that the player does not own.</summary>
    public long aAccSN { get; private set; }

    public VuzaAccSpec? aAccSpec { get; private set; }
    public bool aIsEquiped { get; private set; }

    /// <summary>Receives <see cref="cClickMessage"/> with this view as the argument.</summary>
    public SceneObject? aClickReceiver { get; set; }

    protected override void OnCreate() => this.CheckLinks([vButton, vSlotBg, vSlotLine, vAccIcon, vGradeEffect]);

    /// <summary>Shows a kind of accessory without any badge or effect. Null hides the view.</summary>
    public void SetAccSpec(VuzaAccSpec? pAccSpec)
    {
        aAccSN = 0;
        aAccSpec = pAccSpec;
        Object.Active = pAccSpec is not null;
        if (pAccSpec is null)
            return;

        SetGradeBG((int)pAccSpec.aGrade);
        vAccIcon.Sprite = Spawner.sGetAccIcon(pAccSpec.aIconImage);
        vAccIcon.Material = null;
        vAccIcon.Color = Color.White;
        ShowEquipped(false, pSelectedChar: true);
        ShowMask(false);
        ShowNewImg(false);
        HideGradeEffect();
    }

    public void SetAccSpec(int pAccId) => SetAccSpec(VuzaAccSpecTable.get.GetSpec(pAccId));

    public void SetUserAcc(GameUserData.GameUserAcc pUserAcc)
    {
        SetAccSpec(pUserAcc.aSpec);
        aAccSN = pUserAcc.aAccSN;
        ShowNewImg(GameManager.main.vUserData.IsNewUserAcc(aAccSN));
        if (pUserAcc.aSpec.aAlwaysGradeEffect)
            ShowGradeEffect();
    }

    public void SetGradeBG(int pGrade)
    {
        vSlotBg.Sprite = vSprGradeBg[pGrade];
        vSlotLine.Sprite = vSprGradeLine[pGrade];
    }

    public void ShowMask(bool pShow) => vMask?.Active = pShow;

    public void ShowNewImg(bool pShow) => vNewImg?.Active = pShow;

    /// <param name="pSelectedChar">Whether the wearer is the character that the screen shows.</param>
    public void ShowEquipped(bool pShow, bool pSelectedChar)
    {
        aIsEquiped = pShow;
        vEquippedObj?.Active = pShow;
        vEquippedText?.Color = pSelectedChar ? sEquippedSelectedColor : sEquippedOtherColor;
    }

    public void ShowGradeEffect() => ShowGradeEffect((int)(aAccSpec?.aGrade ?? 0), pForce: false);

    /// <param name="pForce">Also show the effect of the lowest grade.</param>
    public virtual void ShowGradeEffect(int pGrade, bool pForce)
    {
        if (pGrade == 0 && !pForce)
            return;
        vGradeEffect.Active = true;
        for (int i = 0; i < vGradeEffectList.Length; i++)
            vGradeEffectList[i].Active = i == pGrade;
    }

    public void HideGradeEffect() => vGradeEffect.Active = false;

    /// <summary>Lets touches through. This is permanent, so such a view must not go back to the pool.</summary>
    public void SetNotClickable()
    {
        vButton.Object.Get<Graphic>()!.IsTouchable = false;
        vButton.Enabled = false;
    }

    /// <summary>Fades the icon out over a second, then shows it masked.</summary>
    public IEnumerator PlayDismantalEffect(Material pMaterial)
    {
        vAccIcon.Material = pMaterial;
        while ((vAccIcon.Alpha = Math.Max(0, vAccIcon.Alpha - HostTime.Delta)) > 0)
            yield return null;
        vAccIcon.Color = Color.White;
        ShowMask(true);
    }

    public void OnClickAccItem() => aClickReceiver?.SendMessage(cClickMessage, this, required: false);
}
