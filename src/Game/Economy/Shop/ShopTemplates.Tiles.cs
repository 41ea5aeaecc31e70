using static Climbrace.Game.ServerClient.GameShopData;

namespace Climbrace.Game.Economy;

// The tiles of the fixed categories and of the offer strip.
public static partial class ShopTemplates
{
    private const float cTileWidth = 213;
    private const float cTileHeight = 288;
    private const float cOfferHeight = 224;
    private const string cFreeColor = "#fff06a";

    private static ShopItem _Tile(string pName, E_SHOP_CATEGORY pCategory)
    {
        var tile = new ShopItem
        {
            vItemBg = new()
            {
                vBG_01 = Ui.SpriteAt("Shop/tile_01")!,
                vBG_02 = Ui.SpriteAt("Shop/tile_02")!,
                vBG_03 = Ui.SpriteAt("Shop/tile_03")!,
            },
            vPanelCharacter = Sells(E_SHOP_CATEGORY.Character) ? _CharacterPanel() : null,
            vPanelGold = Sells(E_SHOP_CATEGORY.Gold) ? _GoldPanel() : null,
            vPanelDiamond = Sells(E_SHOP_CATEGORY.Diamond) ? _Panel("Diamonds", .78f, y: 16, Theme.Diamond) : null,
            vPanelPackage = Sells(E_SHOP_CATEGORY.Package) ? _Panel("Package", .92f, y: 14) : null,
            vPrice = Price(size: 26),
        };
        tile.vPrice.vFreeLabelColor = Color.Parse(cFreeColor);
        INode?[] panels = [tile.vPanelCharacter, tile.vPanelGold, tile.vPanelDiamond, tile.vPanelPackage];
        var root = tile.vItemBg.vImageBg = Ui.Image(pName, "Shop/tile_01", cTileWidth, cTileHeight,
        [
            tile.vTextItemName = Ui.Text("Name", size: Theme.Small).Boxed(cTileWidth - 16, lines: 2).At(0, 117),
            .. panels.OfType<INode>(),
            tile.vPanelBottom = Ui.Image("Bottom", "Shop/price", 172, 56, tile.vPrice.At(0, 3)).At(0, -102).Object,
            _Badges(tile.vItemSpecial),
        ]);
        tile.vButtonBuy = root.AsButton(tile.OnClickPurchase);
        tile.vButtonBuy.StateChanged = state => tile.Scaled(state == ButtonState.Pressed ? .96f : 1);
        return root.With(tile);

        bool Sells(E_SHOP_CATEGORY category) => pCategory == category || pCategory == E_SHOP_CATEGORY.Recommend;
    }

    private static SceneObject _Badges(ShopItem.ItemSpecial pBadges)
    {
        pBadges.vTextLimitCount = Ui.Text("Count", size: Theme.Small).Sized(0, 28);
        var limit = Ui.Row("Limit", spacing: 0, pBadges.vTextLimitCount);
        limit.ControlsWidth = true;
        limit.Padding = new(Left: 14, Top: 5, Right: 22, Bottom: 7);
        limit.With(new Image { Sprite = Ui.SpriteAt("Shop/badge_limit") });
        pBadges.vTextRemainTime = Ui.Text("Time", size: Theme.Small);
        return Ui.Group("Badges",
            pBadges.vPanelDisCount = Discount().At(76, 54),
            pBadges.vPanelLimitCount = limit.Sized(0, 40).Pivot(0, .5f).At(-114, 76).Object,
            pBadges.vPanelRemainTime = Ui.TimeBadge("TimeLimit", width: 150, pBadges.vTextRemainTime).At(0, -150).Object);
    }

    private static ShopItemContent _Panel(string pName, float pIconScale, float y, string? pAmountColor = null)
    {
        var panel = new ShopItemContent();
        var root = Ui.Group(pName,
            Ui.Rays("Shine", scale: .95f, alpha: 1, "Shop/tile_shine").At(0, y),
            panel.vIcon = Ui.Icon("Icon").Scaled(pIconScale).At(0, y));
        if (pAmountColor is not null)
            root.WithChildren(panel.vAmount = Ui.Text("Amount", size: Theme.Heading).Tinted(pAmountColor).At(0, -56));
        return root.Sized(cTileWidth, cTileHeight).With(panel);
    }

    private static ShopItemContent _GoldPanel()
    {
        var panel = _Panel("Gold", .86f, y: 24, Theme.Gold);
        return panel.WithChildren(
            panel.vImageGray = _Cover(
                Ui.Image("Clock", "Shop/clock").Scaled(.8f).At(0, 24),
                panel.vRemainTime = Ui.Text("Cooldown", size: 30).At(0, -98)),
            panel.vAttentionIcon = Ui.AttentionMark("Attention").Animated(UiMovement.Swing().After(1).Every(3)));
    }

    private static ShopItemContent _CharacterPanel()
    {
        var panel = new ShopItemContent();
        return Ui.Group("Character",
                panel.vIcon = Ui.Icon("Icon").Scaled(.6f).At(0, 12),
                panel.vImageGray = _Cover(Ui.Image("Owned", "Shop/stamp_done").Scaled(.95f).At(0, 10)))
            .With(panel);
    }

    private static SceneObject _Cover(params ReadOnlySpan<INode> pChildren) =>
        Ui.Image("Cover", "Shop/tile_cover", cTileWidth - 10, cTileHeight - 10, pChildren).Object.Inactive();

    /// <summary>Drawn behind a tile, so it appears when the item is sold out or has expired.</summary>
    private static Image _EmptySlot(float pWidth, float pHeight) =>
        Ui.Image("EmptySlot", "Shop/tile_cover", pWidth - 12, pHeight - 12,
                Ui.Image("Clock", "Shop/clock").Scaled(.6f).Tinted(Theme.White, .3f))
            .Tinted(Theme.White, .45f);

    private static ShopRandomOfferItem _OfferTile()
    {
        var tile = new ShopRandomOfferItem
        {
            vTextGoldAmount = Amount(Theme.Gold),
            vTextDiaAmount = Amount(Theme.Diamond),
            vTextRemainTime = Ui.Text("Time", size: Theme.Small),
        };
        return Ui.Image("ShopOfferItem", "Shop/tile_04", Theme.ContentWidth, cOfferHeight,
                tile.vGoldReward = Reward("Gold", "item_shop_gold_02", tile.vTextGoldAmount).At(-222, -8),
                tile.vDiaReward = Reward("Diamonds", "item_shop_diamond_02", tile.vTextDiaAmount).At(-34, -8),
                tile.vTextItemName = Ui.Text("Name").ShrinkToFit().LeftAligned(460).At(-308, 88),
                Ui.TimeBadge("TimeLimit", width: 152, tile.vTextRemainTime).At(244, 84),
                tile.vButtonBuy = BuyButton(216, 96, tile.OnClickPurchase, tile.vPrice = Price(size: 36)).At(206, -30))
            .With(tile);

        static Text Amount(string color) => Ui.Text("Amount", size: Theme.Label).Tinted(color).At(0, -74);

        static SceneObject Reward(string name, string icon, Text amount) =>
            Ui.Group(name,
                Ui.Rays("Shine", scale: .8f, alpha: 1, "Shop/tile_shine"),
                Ui.Image("Icon", $"ShopIcons/{icon}").Scaled(.64f),
                amount);
    }
}
