/*
 * Shows one package with its banner, gold, price and discount, and switches between a buyable and
 * a used-up look. The owning popup calls Init again on each refresh, and a click goes back to that
 * popup, which runs the purchase.
 */
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>A row of the start package list.</summary>
public sealed class StartPackageItem : Component
{
    public Image vBanner = null!;
    public Text vTextAmount = null!;
    public DiscountBadge vDiscount = null!;
    public Button vPurchaseBtn = null!;
    public PriceTag vPrice = null!;

    /// <summary>Replaces the price of a used-up package.</summary>
    public Text vTextBought = null!;

    /// <summary>The stamp on a used-up package.</summary>
    public Image vComplete = null!;

    public GameShopData.ShopItem aShopItem { get; private set; } = null!;

    private StartPackageNewPopup mPopup = null!;
    private bool mPrevEnable;

    protected override void OnCreate() =>
        this.CheckLinks([vBanner, vTextAmount, vDiscount, vPurchaseBtn, vPrice, vTextBought, vComplete]);

    public void Init(StartPackageNewPopup pPopup, GameShopData.ShopItem pShopItem)
    {
        mPopup = pPopup;
        aShopItem = pShopItem;
        vBanner.Sprite = Spawner.sGetBannerIcon(pShopItem.aVuzaShopItemSpec?.aItemIconCode);
        vTextAmount.Write(pShopItem.GetRewardRange()?.aRewardGoldString);
        vPrice.Show(pShopItem);
        vDiscount.Show(pShopItem);

        bool isAvailable = StartPackage.IsAvailable(pShopItem);
        // The &= can hide the badge but not bring it back, so a badge that Show left inactive
        // stays that way.
        vDiscount.Object.Active &= isAvailable;
        vPurchaseBtn.Enabled = isAvailable;
        vPrice.Object.Active = isAvailable;
        vTextBought.Object.Active = !isAvailable;
        vComplete.Object.Active = !isAvailable;
        // The stamp drops in only when this row turns from buyable to used up. On the first Init
        // mPrevEnable is still false, so a package that was used up earlier gets its stamp without
        // the movement.
        if (mPrevEnable && !isAvailable)
            vComplete.PlayMovement(UiMovement.DropIn(pFromScale: 2.4f, pSeconds: .4f));
        mPrevEnable = isAvailable;
    }

    public void OnClickPurchase() => mPopup.OnClickPurchase(this);
}
