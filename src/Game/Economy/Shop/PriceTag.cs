using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>The price of a shop item with its currency icon, or the word "Free".</summary>
public sealed class PriceTag : Component
{
    public Image vIconPrice = null!;
    public Text vTextPrice = null!;
    public Sprite vIconPriceGold = null!;
    public Sprite vIconPriceDiamond = null!;
    public Color vFreeLabelColor = Color.White;

    /// <summary>The colour of a price that the player cannot afford.</summary>
    public Color aDisableColor { get; set; } = Color.White;

    protected override void OnCreate() => this.CheckLinks([vIconPrice, vTextPrice, vIconPriceGold, vIconPriceDiamond]);

    public void Show(GameShopData.ShopItem pItem)
    {
        vIconPrice.Object.Active = !pItem.aIsFree;
        vIconPrice.Sprite = pItem.aPayType == GIFT_TYPE.GOLD ? vIconPriceGold : vIconPriceDiamond;
        vTextPrice.Color = pItem.aIsFree ? vFreeLabelColor : pItem.aIsAffordable ? Color.White : aDisableColor;
        if (pItem.aIsFree)
            vTextPrice.Localize("Purchase_Price_Free");
        else
            vTextPrice.Write($"{pItem.aPrice:N0}");
    }

    /// <summary>Greys the outline, to match a disabled button.</summary>
    public void GrayOut() => vTextPrice.SetOutlineColor(Spawner.sGetFontColor(Spawner.E_FONT_COLOR.E_OUTLINE_GRAY));
}
