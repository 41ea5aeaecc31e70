/*
 * Keeps a snapshot of the unlocked packages in mPackages and draws one row for each. A row's click
 * comes back to OnClickPurchase, and the reply is applied to the shop item before the rows and the
 * lobby's button are redrawn from it.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;

namespace Climbrace.Game.Economy;

/// <summary>Lists the start packages that the player has unlocked, with the used-up ones last.</summary>
public sealed class StartPackageNewPopup : OfferPopup
{
    public const string cPath = "Prefabs0/Popup/Popup_StartPackageList";

    public RowList<StartPackageItem> vItemParent = null!;
    public CoolingOff vCoolingOff = null!;

    private List<GameShopData.ShopItem> mPackages = [];

    protected override void OnCreate()
    {
        this.CheckLinks([vItemParent, vCoolingOff]);
        mPackages = StartPackage.GetUnlockedPackages();
        _Refresh();
        // Played only on opening, so later refreshes redraw the rows in place.
        vItemParent.PlayStaggered(UiMovement.SlideIn(0, -40).After(.1f), pStepSeconds: .06f);
        vCoolingOff.UpdateCoolingOff();
    }

    public void OnClickPurchase(StartPackageItem pItem) =>
        _Purchase(pItem.aShopItem, reply => OnRecvPurchaseResult(pItem.aShopItem, reply));

    /// <summary>The bought row keeps its position until the list is opened again.</summary>
    public void OnRecvPurchaseResult(GameShopData.ShopItem pShopItem, JsonObject pResult)
    {
        pShopItem.ApplyPurchase(pResult).ShowRewardEffect(GIFT_TYPE.GOLD);
        _Refresh();
        PVPLobbyMgr.sMain?.RefreshStartPackage();
    }

    protected override void _OnShopReloaded()
    {
        // Takes a new snapshot, so rows can appear, vanish or change order here, whereas a
        // purchase redraws the existing list.
        mPackages = StartPackage.GetUnlockedPackages();
        _Refresh();
        PVPLobbyMgr.sMain?.RefreshStartPackage();
    }

    private void _Refresh() => vItemParent.Show(mPackages, (row, package) => row.Init(this, package));
}
