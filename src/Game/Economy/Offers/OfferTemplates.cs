/*
 * Builds the node trees of the offer popups in code and registers each builder under its popup's
 * path, so Register has to run before a popup is created by that path. A builder first creates the
 * component, then assembles the nodes, assigning them to the component's fields inside the
 * argument lists and binding clicks to its methods. Amounts, prices and visibility are left to the
 * components, which fill them in later. Price, Discount and BuyButton come from ShopTemplates.
 */
using Climbrace.Game.Services;
using static Climbrace.Game.Economy.ShopTemplates;

namespace Climbrace.Game.Economy;

/// <summary>The popups for offers, start packages, coupons and the insurance.</summary>
public static class OfferTemplates
{
    /// <summary>
    /// Shared by the panels of the coupon and insurance popups.
    /// </summary>
    private const float cPanelWidth = 530;

    public static void Register()
    {
        Templates.Add(ShopOfferRewardPopup.cPath, _RewardPopup);
        Templates.Add(CouponPopup.cPath, _CouponPopup);
        Templates.Add(InsurancePopup.cPath, _InsurancePopup);
        Templates.Add(SpecialOfferPopup.cPath, _SpecialOfferPopup);
        Templates.Add(StartPackageNewPopup.cPath, _StartPackageList);
        Templates.Add(StartPackagePopup.cPath, _StartPackagePopup);
    }

    /// <summary>The lobby's gift on its plate, with the gold of the next start package below it.</summary>
    public static StartPackage StartPackageButton(Action click)
    {
        // The text is stored first, because the amount row below takes it as a child. The caller
        // gets the component and can reach the text through vTextReward.
        var package = new StartPackage { vTextReward = Ui.Text("Amount", size: 22).Tinted(Theme.Gold) };
        var gift = Ui.Image("Box", "Shop/start_package").Animated(UiMovement.Hop().After(1).Every(5));
        var reward = Ui.Amount("Reward", Ui.Image("Icon", "Common/gold", 32, 32), package.vTextReward);
        package.vStartPackage = Ui.BoxOnPlate("StartPackage", gift)
            .WithChildren(Ui.Image("Counter", "Common/counter", 156, 48, reward).At(0, -82))
            .AsButton(click).Object;
        return package;
    }

    private static ShopOfferRewardPopup _RewardPopup()
    {
        var popup = new ShopOfferRewardPopup { vOpenSound = Resources.Load<AudioClip>("Sounds0/FX_REWARD")! };
        // Arguments are evaluated from left to right, so each icon and text is assigned before the
        // row that holds it. This column is also the parent that ShopOfferRewardPopup.Init reaches
        // through vGoldAmount to stagger the rows.
        var rows = Ui.Column("Rows", spacing: 16,
            popup.vGoldAmount = Row("Gold", popup.vIconGoldReward = Icon(), popup.vTextGoldAmount = Amount(Theme.Gold)),
            popup.vDiaAmount =
                Row("Diamonds", popup.vIconDiaReward = Icon(), popup.vTextDiaAmount = Amount(Theme.Diamond)));
        // The panel is stretched between insets instead of having a size of its own, so it follows
        // when Init takes a row's height off the frame. Two rows of 164 and a gap of 16 need 344
        // of the 586 - 86 - 128 = 372 units.
        return Ui.Popup("Popup_ShopOfferReward", popup, Ui.Title("Ui_Box_Complete"), height: 586,
            Ui.Panel("Panel", 0, 0, rows).Stretch(left: 46, bottom: 128, right: 46, top: 86),
            Ui.MainButton("OK", "TempPanel_Ok", popup.OnClickDestroy).Anchor(.5f, 0).At(0, 72));

        static Image Icon() => Ui.Icon("Icon", size: 164).At(-136, 0);

        static Text Amount(string color) => Ui.Text("Amount", size: 48).Tinted(color).At(72, 2);

        // The height of 164 plus the column's spacing of 16 makes the 180 of
        // ShopOfferRewardPopup.cRowPitch; change them together.
        static SceneObject Row(string name, Image icon, Text amount) =>
            Ui.Image(name, "Common/card", 490, 164, icon, amount).Object;
    }

    private static CouponPopup _CouponPopup()
    {
        // The component has to exist before its nodes, so that the redeem button can be bound to
        // its method.
        var popup = new CouponPopup();
        Ui.Popup("Popup_Coupon", popup, Ui.Title("Ui_Coupon"), height: 560,
            Ui.Panel("Panel", cPanelWidth, height: 342).At(0, 18),
            Ui.Image("Coupon", "Shop/coupon").Scaled(1.25f).At(0, 90).Animated(UiMovement.Swing(8).After(.2f)),
            Ui.Label("Hint", "Ui_Coupon_Enter", Theme.Label).Tinted(Theme.Secondary).Boxed(470).At(0, -16),
            popup.vInput = Ui.InputField("Code", width: 470).At(0, -84),
            Ui.MainButton("Redeem", "Ui_Coupon_Use", popup.OnClickRequestCoupon).At(0, -208));
        return popup.FrameAt(0, 40);
    }

    private static InsurancePopup _InsurancePopup()
    {
        // There is no close button, because closing means claiming here: the claim button below is
        // bound to OnClickDestroy itself.
        var popup = new InsurancePopup { vActiveCloseBtn = false };
        // Swings the banner down to its place. At t = 0 it hangs 150 units above it; at 0.5 it is
        // 25 to the left, 37.5 above and turned by -7; at 1 the offsets and the turn are zero, so
        // it rests exactly where At puts it. The fade value reaches 1 at t = 0.2.
        var parachute = new UiMovement(1.2f, static (pose, t) =>
            pose.Moved(50 * float.SinPi(3 * t) * (1 - t), 150 * (1 - t) * (1 - t))
                .Rotated(14 * float.SinPi(3 * t) * (1 - t))
                .Faded(t * 5));
        return Ui.Popup("Popup_Insurance", popup, Ui.Title("Ui_Insurance_Title"), height: 760,
            Ui.Panel("Panel", cPanelWidth, height: 530).At(0, 24),
            Ui.Rays("Rays", scale: .9f).At(0, 108),
            popup.vGoldBanner = Ui.Icon("Banner").Scaled(1.3f).At(0, 112).Animated(parachute),
            Ui.Amount("Reward",
                    Ui.Image("Icon", "Common/gold", 64, 64),
                    popup.vReward = Ui.Text("Amount", size: 56).Tinted(Theme.Gold))
                .At(0, -98),
            Ui.Label("Info", "Ui_Insurance_Info", size: 26).Boxed(440, lines: 3).At(0, -186),
            popup.vClaimButton = Ui.MainButton("Claim", "Achievement_Popup_Reward_Button", popup.OnClickDestroy)
                .At(0, -308));
    }

    private static SpecialOfferPopup _SpecialOfferPopup()
    {
        // There are exactly two slots, Offer1 and Offer2. At 306 each with a gap of 16 they take
        // 628 of the popup's height of 784, so a third would not fit.
        var popup = new SpecialOfferPopup { vSpeicalOfferItems = Ui.Repeat(2, i => _SpecialOffer($"Offer{i + 1}")) };
        return Ui.Popup("Popup_SpecialOffer", popup, Ui.Title("Ui_SpecialOffer"), height: 784,
            Ui.Column("Offers", spacing: 16, popup.vSpeicalOfferItems).At(0, -19),
            popup.vCoolingOff = _CoolingOffStrip());
    }

    private static SpecialOfferItem _SpecialOffer(string pName)
    {
        var offer = new SpecialOfferItem();
        // These names refer to the objects the offer already holds, so filling them fills the
        // offer. The two views are built over the same area, and SpecialOfferItem.Init shows one
        // of them.
        var (single, both) = (offer.vOfferReward, offer.vOfferRewardMulti);
        return Ui.Panel(pName, width: 560, height: 306,
                offer.vBanner = Ui.Image("Banner", "Banner/banner_gold_1").Scaled(.9f).At(0, 48),
                single.vReward = Ui.Group("Reward",
                    single.vTextRewardInfo = Ui.Text("Currency").At(96, 82),
                    single.vTextRewardAmount = Ui.Text("Amount", size: 34).At(96, 34)),
                both.vRewardMulti = Ui.Group("Rewards",
                    Range("Gold", "Common/gold", both.vTextRewardGoldAmount = Amount(Theme.Gold)).At(108, 78),
                    Range("Diamonds", "Common/diamond", both.vTextRewardDiamondAmount = Amount(Theme.Diamond))
                        .At(108, 26)),
                BuyButton(320, 92, offer.OnClickPurchase, offer.vPrice = Price(size: 38)).At(0, -98),
                offer.vOfferDisCount = Discount().At(236, 120))
            .With(offer);

        static Text Amount(string color) => Ui.Text("Amount", size: Theme.Heading).Tinted(color);

        static INode Range(string name, string icon, Text amount) =>
            Ui.Amount(name, Ui.Image("Icon", icon, 48, 48), amount);
    }

    private static StartPackageNewPopup _StartPackageList()
    {
        var popup = new StartPackageNewPopup();
        // The column is built without rows; the RowList attached to it carries _StartPackageRow as
        // the template for them.
        popup.vItemParent = Ui.Column("Packages", spacing: 0)
            .With(new RowList<StartPackageItem> { Template = Templates.Of(_StartPackageRow) });
        return Ui.Popup("Popup_StartPackageList", popup, Ui.Title("Ui_StartPackage"), height: 990,
            Ui.ScrollPanel("List", width: 574, height: 864, popup.vItemParent).At(0, -25),
            popup.vCoolingOff = _CoolingOffStrip());
    }

    private static StartPackageItem _StartPackageRow()
    {
        // The price tag is created up front, because the buy button takes it as its content.
        var row = new StartPackageItem { vPrice = Price(size: Theme.Heading) };
        // The bought label lies almost on the buy button, at the same x and 5 units higher, so
        // showing both at once would overlap.
        return Ui.Group("Package",
                row.vBanner = Ui.Image("Banner", "Banner/banner_start_0").Scaled(.88f).At(0, -4),
                _PackageGold(row.vTextAmount = Ui.Text("Amount", size: 36)).At(80, 40),
                row.vPurchaseBtn = BuyButton(210, Theme.TouchTarget, row.OnClickPurchase, row.vPrice).At(142, -38),
                row.vTextBought = Ui.Label("Bought", "Achievement_Popup_Complete_Button").Boxed(180).At(142, -33),
                row.vDiscount = Discount().At(222, 58),
                row.vComplete = Ui.Image("Stamp", "Shop/stamp_done").Scaled(.95f).Rotated(8).At(-34, -32))
            .Sized(536, 212)
            .With(row);
    }

    private static StartPackagePopup _StartPackagePopup()
    {
        // Uses the same gold amount and buy button as a list row, but has no bought label or
        // stamp.
        var popup = new StartPackagePopup { vPrice = Price(size: 34) };
        return Ui.Popup("Popup_StartPackage", popup, Ui.Title("Ui_StartPackage"), height: 480,
            popup.vBannerPackage = Ui.Image("Banner", "Banner/banner_start_0").Scaled(.9f).At(0, 40),
            _PackageGold(popup.vTextAmount = Ui.Text("Amount", size: 44)).At(76, 36),
            popup.vDiscount = Discount().At(246, 116),
            popup.vPurchaseButton = BuyButton(Theme.ButtonWidth, Theme.ButtonHeight, popup.OnClickPurchase, popup.vPrice)
                .At(0, -160));
    }

    /// <summary>
    /// The caller creates the text, so that it can keep the reference in its component and choose
    /// the size: 36 in the list, 44 in the single popup.
    /// </summary>
    private static HorizontalLayout _PackageGold(Text pAmount) =>
        Ui.Amount("Gold", Ui.Image("Icon", "Common/gold", 52, 52), pAmount.OnLightSurface());

    /// <summary>The link to the refund policy, below a popup's frame.</summary>
    private static CoolingOff _CoolingOffStrip()
    {
        // The strip starts inactive and has to be activated before it can be seen or clicked. It
        // is anchored to the bottom edge, so the same offset of -52 serves popups of different
        // heights, here 784 and 990.
        var notice = new CoolingOff();
        return Ui.ListRow("CoolingOff", Theme.PopupWidth, Theme.TouchTarget,
                Ui.Image("Icon", "Common/icon-document").Scaled(.6f).At(-268, 4),
                Ui.Label("Label", "Ui_CoolingOff", size: 26).LeftAligned(460).At(-230, 3),
                Ui.Image("Arrow", "Common/icon-chevron").Scaled(.5f).At(274, 4))
            .Anchor(.5f, 0)
            .At(0, -52)
            .AsButton(notice.OnClickCoolingOffUrl)
            .Inactive()
            .With(notice);
    }
}
