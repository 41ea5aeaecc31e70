/*
 * Walks through the shop, its purchase popups and the offers that appear in the lobby, and
 * captures each one. A tour first sets up an account with known gold and diamonds, then taps its
 * way from screen to screen. Each step starts from the screen that the one before it left open, so
 * a popup must be closed before the next tap can reach what lies behind it.
 */
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;

namespace Climbrace.Kit.Screens;

/// <summary>Tours of the shop and of the offers around it.</summary>
internal static class ShopTours
{
    [Tour]
    public static void Shop(Tour tour)
    {
        var driver = tour.Driver;
        tour.Client.EnterShop(gold: 12_450, diamonds: 320, account => account.Characters.Add(2001));
        tour.Capture("BattleLobby-shop");
        Open("Featured/Tile2", "Popup_PurchaseGoldDia");

        driver.Tap("Featured/Tile1");
        driver.Tap("Popup_PurchaseGoldDia/Buy");
        // The popup stays up while the purchase is processed, and the arrow below cannot be tapped
        // until it is gone.
        driver.WaitUntilGone("Popup_PurchaseGoldDia");
        driver.Tap("Offers/Next");
        tour.Capture("ShopItem");
        driver.Tap("Offers/Previous");
        // The second tap is needed because the first one just undoes the Next above. Together they
        // end one offer before the starting one.
        driver.Tap("Offers/Previous");
        tour.Capture("ShopOfferItem");
        driver.Tap("Offers/Buy");
        tour.Capture("Popup_ShopOfferReward");
        driver.PressBack();

        driver.Tap("BottomSection/Matching");
        driver.Wait(.5);
        // Has to happen while the shop is closed, because the shop reads the category as it opens.
        // That is why the tour leaves for the Matching tab and comes back.
        tour.Client.Manager.vGameShopData.SetFocusCategory(GameShopData.E_SHOP_CATEGORY.Character);
        driver.Tap("BottomSection/Shop");
        tour.Capture("BattleLobby-shop-characters");
        Open("Characters/Tile1", "Popup_PurchaseChar");
        Open("Packages/Tile3", "Popup_PurchasePackage");
        Open("DiamondPacks/Tile3", "Popup_PurchaseGoldDia-diamonds-poor");
        // Positions count from the bottom left, so this drags the content 600 pixels upwards. The
        // second that follows lets the list come to rest.
        driver.Drag(from: new(360, 300), to: new(360, 900));
        driver.Wait(1);
        tour.Capture("BattleLobby-shop-content");

        // Suits tiles that open a single popup which the back key closes, so that the shop is in
        // front again for the next tile.
        void Open(string tile, string design)
        {
            driver.Tap(tile);
            tour.Capture(design);
            driver.PressBack();
        }
    }

    [Tour]
    public static void Offers(Tour tour)
    {
        var driver = tour.Driver;
        // The calls below that go straight to the game's own classes act on whichever client is
        // entered.
        using var scope = tour.Client.Enter();
        tour.Client.ArriveWithoutGold(diamonds: 320);
        driver.Wait(.5);
        tour.Capture("Popup_Insurance");
        driver.Tap("Popup_Insurance/Claim");
        driver.WaitFor("Popup_SpecialOffer");
        driver.Wait(1);
        tour.Capture("Popup_SpecialOffer");
        // Further popups may follow the offer, and they would cover the lobby buttons.
        tour.Client.DismissLobbyPopups();

        driver.Tap("LobbyButtons/StartPackage");
        driver.Tap("Purchase_Price_Free");
        driver.Wait(3);
        driver.PressBack();
        tour.Capture("StartPackage");
        driver.Tap("LobbyButtons/StartPackage");
        tour.Capture("Popup_StartPackageList");
        driver.PressBack();

        // Nothing in the game opens the next two.
        ObjectUtil.InstantiateComponentObject<StartPackagePopup>(StartPackagePopup.cPath)!
            .Init(StartPackage.GetUnlockedPackages()[0], PVPLobbyMgr.sMain!);
        tour.Capture("StartPackagePopup");
        driver.PressBack();
        // The next call logs this error, and the driver fails a tour on any error line it does not
        // expect. The prefix must be listed before the call.
        driver.ExpectedErrors.Add("GetSpecialOfferView - not found");
        PVPLobbyMgr.sMain!.OnClickSpecialOffer(GameShopData.E_SPECIAL_OFFER_TYPE.GoldAndDia);
        tour.Capture("Popup_SpecialOffer-both");
        driver.PressBack();

        driver.Tap("TopSection/Options");
        driver.Tap("Popup_Option/Coupon");
        driver.Type("Popup_Coupon/Code", "climb2026");
        tour.Capture("Popup_Coupon");
    }

    [Tour(KoreanOnly = true)]
    public static void RefundPolicy(Tour tour)
    {
        // Set before the shop is built, so that its texts and the refund notice come up in Korean.
        LocalizingTable.SetLocalizingLanguage(LocalizingLanguage.Korean);
        tour.Client.EnterShop(gold: 12_450, diamonds: 320);
        tour.Driver.WaitFor("ShopMenu/CoolingOff");
        tour.Capture("CoolingOff");
        tour.Driver.Tap("BottomSection/Matching");
        tour.Driver.Tap("LobbyButtons/StartPackage");
        tour.Driver.WaitFor("Popup_StartPackageList/CoolingOff");
        tour.Capture("CoolingOff-strip");
    }
}
