using Climbrace.Game.Services;
using static Climbrace.Game.ServerClient.GameShopData;

namespace Climbrace.Game.Economy;

/// <summary>The shop menu, its tiles and its purchase popups.</summary>
public static partial class ShopTemplates
{
    private const int cColumns = 3;
    private const float cColumnPitch = 229.5f;
    private const float cRowPitch = 300;
    private const float cHeadingHeight = 64;
    private const float cOfferBlockHeight = 300;

    public static void Register()
    {
        Templates.Add(ShopRandomOfferItem.cPath, _OfferTile);
        Templates.Add(PurchaseGoldDiaPopup.cPath, _GoldDiaPopup);
        Templates.Add(PurchasePackagePopup.cPath, _PackagePopup);
        Templates.Add(PurchaseCharPopup.cPath, _CharacterPopup);
    }

    public static LobbyMenuShop Menu()
    {
        var menu = new LobbyMenuShop
        {
            vCategoryRecommend = _Tiles(E_SHOP_CATEGORY.Recommend, pCount: 3),
            vCategoryCharacter = _Tiles(E_SHOP_CATEGORY.Character, pCount: 5),
            vCategoryPackage = _Tiles(E_SHOP_CATEGORY.Package, pCount: 3),
            vCategoryGold = _Tiles(E_SHOP_CATEGORY.Gold, pCount: 3),
            vCategoryDiamond = _Tiles(E_SHOP_CATEGORY.Diamond, pCount: 3),
        };
        var blocks = Ui.Column("Blocks", spacing: 0,
            Ui.Group("Header").Sized(0, 56),
            _Block("Featured", "Common/icon-star", "Ui_Shop_Recommend", menu.vCategoryRecommend),
            _OfferBlock(menu),
            _Block("Characters", "Common/icon-character", "Ui_Menu_Character", menu.vCategoryCharacter),
            _Block("Packages", "Common/icon-chest", "Ui_Shop_Package", menu.vCategoryPackage),
            _Block("GoldPacks", "Common/gold", "Ui_Shop_Gold", menu.vCategoryGold),
            _Block("DiamondPacks", "Common/diamond", "Ui_Shop_Diamond", menu.vCategoryDiamond),
            Ui.Group("Footer").Sized(0, 60));
        var awningSwing = new UiMovement(1.1f, static (pose, t) => pose.Moved(12 * float.SinPi(4 * t) * (1 - t), 0));
        return Ui.Group("ShopMenu",
                Ui.Solid("Background", Theme.MenuBackground).Touchable().Stretch(bottom: -200, top: -200),
                menu.vScrollRect = Ui.ScrollView("View", width: 0, height: 0, blocks).Stretch(bottom: 120, top: 148),
                Ui.Image("Awning", "Shop/awning").Scaled(1.03f).Anchor(.5f, 1).At(0, -140).Animated(awningSwing))
            .With(menu);
    }

    /// <summary>A currency icon and an amount, centred together.</summary>
    internal static PriceTag Price(float size)
    {
        var price = new PriceTag
        {
            vIconPrice = Ui.Icon("Icon", size * 1.55f),
            vTextPrice = Ui.Text("Amount", size: size),
            vIconPriceGold = Ui.SpriteAt("Common/gold")!,
            vIconPriceDiamond = Ui.SpriteAt("Common/diamond")!,
        };
        return Ui.Amount("Price", price.vIconPrice, price.vTextPrice).With(price);
    }

    /// <summary>A gold button whose price turns red when the player cannot afford it.</summary>
    internal static Button BuyButton(float width, float height, Action click, PriceTag price)
    {
        price.aDisableColor = Spawner.sGetFontColor(Spawner.E_FONT_COLOR.E_COIN_RED);
        return Ui.ColorButton("Buy", ButtonColor.Gold, width, height, click, price.At(0, 6));
    }

    internal static DiscountBadge Discount()
    {
        var badge = new DiscountBadge();
        return Ui.Image("Discount", "Shop/badge_sale", 92, 92,
                badge.vTextDisCount = Ui.Text("Label", size: Theme.Label).SingleLine(80))
            .With(badge);
    }

    private static ShopItem[] _Tiles(E_SHOP_CATEGORY pCategory, int pCount) =>
        Ui.Repeat(pCount, i => _Tile($"Tile{i + 1}", pCategory));

    private static SceneObject _Block(string pName, string pIcon, string pTitleKey, ShopItem[] pTiles)
    {
        int rows = (pTiles.Length + cColumns - 1) / cColumns;
        var slots = pTiles.Select((tile, i) => Ui.Group("Slot", _EmptySlot(cTileWidth, cTileHeight), tile)
            .Anchor(.5f, 1)
            .At((i % cColumns - 1) * cColumnPitch, -200 - i / cColumns * cRowPitch));
        var heading = _Heading(pIcon, Ui.Label("Title", pTitleKey, Theme.Heading), Theme.ContentWidth);
        return Ui.Group(pName, [heading, .. slots]).Sized(Theme.ScreenWidth, cHeadingHeight + rows * cRowPitch);
    }

    /// <summary>An icon, a title, and a rule that fills the rest of the width.</summary>
    private static SceneObject _Heading(string pIcon, Text pTitle, float pWidth)
    {
        var row = Ui.Amount("Row", Ui.Image("Icon", pIcon, 48, 48), pTitle)
            .WithChildren(Ui.Group("Gap").Sized(8, 0), Ui.Image("Rule", "Common/line", pWidth, 8));
        var heading = Ui.Group("Heading", row.Anchor(0, .5f).Pivot(0, .5f)).Sized(pWidth, cHeadingHeight);
        heading.With(new Mask());
        return heading.Anchor(0, 1).Pivot(0, .5f).At(Theme.Margin, -24);
    }

    private static SceneObject _OfferBlock(LobbyMenuShop pMenu)
    {
        const float stripY = -18;
        var offers = pMenu.vCategoryRandomOffer;
        pMenu.vHorizontalScrollSnap = Ui.Pages("Strip", Theme.ScreenWidth, cOfferHeight + 12).At(0, stripY);
        pMenu.vHorizontalScrollSnap.TransitionSpeed = 20;
        pMenu.vRandomOfferHorizontal = pMenu.vHorizontalScrollSnap.Object.Get<ScrollView>()!.Content;
        offers.vTextRandomOfferTitle = Ui.Text("Title", size: Theme.Heading);
        offers.vPageButtons =
        [
            Arrow("Previous", pMenu.OnClickPrevRandomOffer).Mirrored().At(220, 128),
            Arrow("Next", pMenu.OnClickNextRandomOffer).At(308, 128),
        ];
        offers.vRoot = Ui.Group("Offers",
                _Heading("Common/icon-gift", offers.vTextRandomOfferTitle, pWidth: 516),
                _EmptySlot(Theme.ContentWidth, cOfferHeight).At(0, stripY),
                pMenu.vHorizontalScrollSnap)
            .WithChildren([.. offers.vPageButtons])
            .Stretch();
        return Ui.Group("OfferBlock", offers.vRoot, pMenu.vCoolingOff = _CoolingOffCard().At(0, 12))
            .Sized(Theme.ScreenWidth, cOfferBlockHeight);

        static Button Arrow(string name, Action click) =>
            Ui.RoundButton(name, ButtonColor.Purple, "Common/icon-chevron", click).Scaled(.68f).WithTouchSize(130, 130);
    }

    private static CoolingOff _CoolingOffCard()
    {
        var notice = new CoolingOff();
        return Ui.Image("CoolingOff", "Shop/tile_01", Theme.ContentWidth, cOfferHeight,
                Ui.Image("Icon", "Common/icon-document").Scaled(1.5f).At(-210, -10),
                Ui.Label("Label", "Ui_CoolingOff", Theme.Heading).Boxed(400).At(40, 16),
                Ui.Image("Arrow", "Common/round-blue", Ui.Image("Icon", "Common/icon-arrow").Scaled(.68f).At(0, 4))
                    .Scaled(.8f)
                    .At(40, -50))
            .AsButton(notice.OnClickCoolingOffUrl)
            .Inactive()
            .With(notice);
    }
}
