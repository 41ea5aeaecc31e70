using Climbrace.Game.Lobby;

namespace Climbrace.Game.Economy;

// The popups that confirm a purchase.
public static partial class ShopTemplates
{
    private const int cGradeCount = 5;

    private static PurchaseGoldDiaPopup _GoldDiaPopup()
    {
        var popup = new PurchaseGoldDiaPopup();
        return _PurchasePopup("Popup_PurchaseGoldDia", popup, popup.vTextItemName = Ui.Title(), pHeight: 640,
            Ui.Panel("Panel", width: 530, height: 420).At(0, 20),
            popup.vFxShopItemGold = Ui.Rays("GoldRays", scale: .82f).Tinted(Theme.Gold, .6f).At(0, 58),
            popup.vFxShopItemDiamond = Ui.Rays("DiamondRays", scale: .82f).Tinted(Theme.Diamond, .6f).At(0, 58),
            popup.vIconReward = Ui.Icon("Icon").Scaled(1.55f).At(0, 58).Animated(UiMovement.Hop().After(.2f)),
            popup.vTextAmount = Ui.Text("Reward", size: 56).At(0, -126));
    }

    private static PurchasePackagePopup _PackagePopup()
    {
        var popup = new PurchasePackagePopup
        {
            vIconAccList = Ui.Repeat(cGradeCount, grade => Ui.SpriteAt($"AccessoryItem/accessory_grade_{grade}")!),
            vIconAcc = Ui.Image("Icon", "AccessoryItem/accessory_grade_0"),
            vGoldAmount = Ui.Text("Amount", size: Theme.Label).Tinted(Theme.Gold),
            vDiaAmount = Ui.Text("Amount", size: Theme.Label).Tinted(Theme.Diamond),
            vAccAmount = Ui.Text("Amount", size: Theme.Label),
        };
        return _PurchasePopup("Popup_PurchasePackage", popup, popup.vTextItemName = Ui.Title(), pHeight: 780,
            Ui.Panel("Panel", width: 530, height: 332).At(0, 134),
            Ui.Rays("Rays", scale: .64f).At(0, 140),
            popup.vIconTreasureBox = Ui.Icon("Box").Scaled(1.72f).At(0, 134).Animated(UiMovement.Hop().After(.2f)),
            Card("Gold", column: 0, Ui.Image("Icon", "AccessoryItem/Items_gold"), popup.vGoldAmount),
            Card("Diamonds", column: 1, Ui.Image("Icon", "AccessoryItem/Items_crystal"), popup.vDiaAmount),
            Card("Accessories", column: 2, popup.vIconAcc, popup.vAccAmount));

        static Image Card(string name, int column, Image icon, Text amount) =>
            Ui.RewardCard(name, width: 168, height: 176, icon, amount)
                .At((column - 1) * 176, -136)
                .Animated(UiMovement.PopIn().After(.15f + column * .08f));
    }

    private static PurchaseCharPopup _CharacterPopup()
    {
        const float infoWidth = 286;
        var popup = new PurchaseCharPopup();
        var preview = popup.vCharacterCommonInfo;
        preview.vCharacter3DRoot = Ui.Character("Character", scale: 1.32f);
        preview.vCharacterInfoRoot = Ui.Group("Info",
            preview.vCharImageTag = Ui.NameTag("NameTag", infoWidth, preview.vCharName = Ui.Text("Name")).At(0, 259),
            _SkillCard("SkillA", preview.vInfoSkill[0], infoWidth).At(0, 161),
            _SkillCard("SkillB", preview.vInfoSkill[1], infoWidth).At(0, 53),
            _RankCards(preview.vInfoRank).At(0, -114));
        return _PurchasePopup("Popup_PurchaseChar", popup, Ui.Title("Ui_Menu_Character"), pHeight: 790,
            Ui.Panel("Panel", width: 566, height: 552).At(0, 31),
            Ui.Rays("Rays", scale: .6f).At(-144, 45),
            Ui.Ledge("Ledge").Scaled(.62f).At(-140, -156),
            Ui.TouchArea("Turntable", width: 270, height: 480, preview.vCharacter3DRoot.At(0, -194))
                .At(-140, 28)
                .With(new CharacterTurntable { vCharacter = preview.vCharacter3DRoot }),
            preview.vCharacterInfoRoot.At(130, 0));
    }

    // The card is narrower than in the character menu, so the height gives way to the combo's label.
    private static Image _SkillCard(string pName, MenuCharacterInfoSkill pSkill, float pWidth)
    {
        var card = CharacterMenuTemplates.SkillCard(pName, pSkill, pWidth);
        pSkill.vDistance.FontSize = Theme.Small;
        pSkill.vTextCombo.Rect.Width = 142;
        return card;
    }

    /// <summary>The four stats with their rank letters, two by two.</summary>
    private static SceneObject _RankCards(MenuCharacterInfoRank pRanks)
    {
        const int count = MenuCharacterInfoRank.cCount;
        pRanks.vIcons = Ui.Repeat(count, _ => Ui.Icon("Icon", size: 52).At(-28, 3));
        pRanks.vRanks = Ui.Repeat(count, _ => Ui.Icon("Rank", size: 62).At(28, 3));
        return Ui.Group("Ranks", Ui.Repeat(count, i =>
            Ui.Image("Card", "Common/card", 138, 100, pRanks.vIcons[i], pRanks.vRanks[i])
                .At(i % 2 == 0 ? -73 : 73, i < 2 ? 53 : -53)));
    }

    /// <summary>The frame and the price button that all purchase popups share.</summary>
    private static T _PurchasePopup<T>(
        string pName, T pPopup, Text pTitle, float pHeight, params ReadOnlySpan<INode> pContent) where T : PurchasePopup
    {
        pPopup.vOpenSound = Resources.Load<AudioClip>("Sounds0/FX_GOLD")!;
        pPopup.vPrice = Price(size: 40);
        pPopup.vPurchaseButton = BuyButton(340, 98, pPopup.OnClickPurchase, pPopup.vPrice).Anchor(.5f, 0).At(0, 73);
        return Ui.Popup(pName, pPopup, pTitle, pHeight, [.. pContent, pPopup.vPurchaseButton]);
    }
}
