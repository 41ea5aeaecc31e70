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
        WriteAmount(vTextPrice, pItem.aPrice);
    }

    /// <summary>Writes a price, or the word "Free".</summary>
    public static void WriteAmount(Text pText, int pPrice)
    {
        if (pPrice < 1)
            pText.Localize("Purchase_Price_Free");
        else
            pText.Write($"{pPrice:N0}");
    }

    /// <summary>Greys the outline, to match a disabled button.</summary>
    public void GrayOut() => vTextPrice.SetOutlineColor(Spawner.sGetFontColor(Spawner.E_FONT_COLOR.E_OUTLINE_GRAY));
}
