using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>The star that shows a shop item's discount label. It is hidden for an item without one.</summary>
public sealed class DiscountBadge : Component
{
    public Text vTextDisCount = null!;

    protected override void OnCreate() => this.CheckLinks([vTextDisCount]);

    public void Show(GameShopData.ShopItem pItem)
    {
        Object.Active = pItem.aDisplayDisCount != "";
        vTextDisCount.Write(pItem.aDisplayDisCount.Replace(@"\n", "\n"));
    }
}
