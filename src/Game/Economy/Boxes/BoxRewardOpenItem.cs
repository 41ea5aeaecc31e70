namespace Climbrace.Game.Economy;

/// <summary>A reward in the box opening: the one that rises from the box, or an entry of the summary.</summary>
public sealed class BoxRewardOpenItem : AccItem
{
    public const int cRareGrade = 2;
    public const int cHeroGrade = 3;
    public const int cLegendGrade = 4;

    /// <summary>Seconds that a rare accessory keeps the player guessing.</summary>
    public const float cRareDelay = 1.1f;

    // Seconds for which taps are still refused after a hero or legend accessory was revealed.
    private const float cAdmireDelay = 1;

    // Leaves room for the amount below the icon.
    private const float cCurrencyIconY = 20;

    /// <summary>RGBA as hexadecimal digits, indexed by grade.</summary>
    public static readonly string[] sGradeColorForBox = ["EEBF9FFF", "C8F666FF", "4FE8FFFF", "CE64FFFF", "FFC845FF"];

    public Animator vItemAni = null!;
    public Text vValue = null!;
    public Text vGradeCaption = null!;
    public SceneObject vItemInfo = null!;
    public Text vShortEffect = null!;
    public Text vShortCondition = null!;
    public Text vCharacter = null!;
    public SceneObject vReceiveEffect = null!;
    public SceneObject vGachaEffectRoot = null!;

    /// <summary>The effect behind an accessory, indexed by grade.</summary>
    public SceneObject[] vGachaGradeEffectList = [];

    /// <summary>Darkens everything behind a hero or legend accessory.</summary>
    public CanvasGroup blindScreen = null!;

    private BoxRewardOpenMgr mgr => Object.InParents<BoxRewardOpenMgr>()!;
    private bool aIsAccessory => mType == GIFT_TYPE.ACCESSARY;

    private GIFT_TYPE mType;
    private int mGrade;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([
            vItemAni, vValue, vItemInfo, vShortEffect, vShortCondition, vCharacter, vReceiveEffect, vGachaEffectRoot,
            vGradeCaption, blindScreen]);
        SetNotClickable();
    }

    protected override void OnDisable()
    {
        vItemInfo.Active = false;
        vValue.Object.Active = false;
        vGachaEffectRoot.Active = false;
        blindScreen.Object.Active = false;
    }

    public static string GetGradeBraceStringForBox(int pGrade, string pString) =>
        $"<color=#{sGradeColorForBox[pGrade]}>[{new TextKey(pString)}]</color>";

    public override void ShowGradeEffect(int pGrade, bool pForce)
    {
        if (pForce)
            base.ShowGradeEffect(pGrade, pForce);
    }

    /// <param name="pValue">The amount of gold or diamonds, or the id of an accessory.</param>
    public void SetRewardInfo(GIFT_TYPE pType, int pGrade, int pValue)
    {
        mType = pType;
        mGrade = pGrade;
        if (aIsAccessory)
            _ShowAccessory(VuzaAccSpecTable.get.GetSpec(pValue)!);
        else
            _ShowCurrency(pValue);
        vAccIcon.At(0, aIsAccessory ? 0 : cCurrencyIconY);
    }

    public void SetActiveValue() => vValue.Object.Active = !aIsAccessory;

    public void ActiveReceiveEffect() => vReceiveEffect.Active = true;

    /// <summary>Starts the rise from the box. From the rare grade up, the icon is a silhouette at first.</summary>
    public void PlayItemAnimation()
    {
        bool isRare = mGrade >= cRareGrade;
        vGachaEffectRoot.Active = true;
        foreach (var effect in vGachaGradeEffectList)
            effect.Active = false;
        vAccIcon.Color = isRare ? Color.Black : Color.White;
        vValue.Object.Active = false;
        vItemInfo.Active = false;
        SoundManager.main?.PlayUiResource(isRare ? "Sounds0/ITEMBOX_ITEM_APPEAR_02" : "Sounds0/ITEMBOX_ITEM_APPEAR");
        vItemAni.SetTrigger("ItemAction");
    }

    /// <summary>Clip event: the reward leaves the box.</summary>
    public void BlindSwitch() => blindScreen.Object.Active = mGrade >= cHeroGrade;

    /// <summary>Clip event: the reward has arrived above the box.</summary>
    public void StopItemAnimation()
    {
        if (aIsAccessory)
        {
            vGachaGradeEffectList[mGrade].Active = mGrade >= cRareGrade;
            _StartGradeReveal();
            return;
        }

        mgr.ShowItemText(pShow: true, pIsAcc: false);
        SetActiveValue();
        mgr.OnEndOpenAnimation();
    }

    /// <summary>Clip event: the accessory is revealed.</summary>
    public void ItemInfoAnimation()
    {
        vAccIcon.Color = Color.White;
        vItemInfo.Active = true;
        mgr.ShowItemText(pShow: true, aIsAccessory);
        SetActiveValue();
        if (mGrade >= cHeroGrade)
            RunLater(mgr.OnEndOpenAnimation, cAdmireDelay);
        else
            mgr.OnEndOpenAnimation();
    }

    private void _StartGradeReveal()
    {
        switch (mGrade)
        {
            case cLegendGrade:
                SoundManager.main?.PlayUiResource("Sounds0/ACCESSORY_L_03");
                vItemAni.SetTrigger("ItemInfo_Legend");
                break;
            case cHeroGrade:
                SoundManager.main?.PlayUiResource("Sounds0/ACCESSORY_H_02");
                vItemAni.SetTrigger("ItemInfo_Hero");
                break;
            case cRareGrade:
                SoundManager.main?.PlayUiResource("Sounds0/ACCESSORY_R_01");
                RunLater(() => vItemAni.SetTrigger("ItemInfo"), cRareDelay);
                break;
            default:
                vItemAni.SetTrigger("ItemInfo");
                break;
        }
    }

    private void _ShowAccessory(VuzaAccSpec pSpec)
    {
        SetAccSpec(pSpec);
        ShowGradeEffect((int)pSpec.aGrade, pForce: true);
        mgr.vItemGrade.Localize(() => GetGradeBraceStringForBox((int)pSpec.aGrade, pSpec.GetGradeLocalizingKey()));
        mgr.vItemName.Localize(pSpec.GetAccNameLocalizingKey());
        vGradeCaption.Tinted($"#{sGradeColorForBox[mGrade][..6]}").Localize(pSpec.GetGradeLocalizingKey());
        AccItemTooltip.ShowDetails(pSpec, vShortEffect, vShortCondition, vCharacter);
    }

    private void _ShowCurrency(int pAmount)
    {
        bool isGold = mType == GIFT_TYPE.GOLD;
        vAccIcon.Sprite = Spawner.sGetAccIcon(isGold ? "Items_gold" : "Items_crystal");
        vValue.Tinted(isGold ? Theme.Gold : Theme.Diamond).Write($"{pAmount:N0}");
        mgr.vItemName.Localize(isGold ? "TreasureBox_RewardEffect_LabelGold" : "TreasureBox_RewardEffect_LabelCrystal");
        SetGradeBG(mGrade);
        ShowGradeEffect(0, pForce: true);
    }
}
