/*
 * Builds the gacha tab, the template of its pages with their two draw buttons, and the popup that
 * lists the odds by grade. The tab gives its page list the template and the sprites. As in the
 * other builders, the components come first, and their fields collect the nodes whose texts,
 * images and visibility are set later.
 */
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Economy;

// The gacha tab and its odds.
public static partial class AccessoryTemplates
{
    /// <summary>The gacha tab of the accessory menu. It scrolls if the sheet has more pages than fit.</summary>
    public static AccGachaContentPanel GachaTab(LobbyMenuAccGachaCraft menu)
    {
        // Each sprite list has the gold art first and the special, diamond or blue art second. The
        // positions carry the meaning, so a new sprite must not shift them.
        var list = new AccGachaPageList
        {
            vListItemPrefab = Templates.Of(_GachaPage),
            vSpriteResourceMgr =
            {
                vInnerBgSprites = [Ui.SpriteAt("Gacha/gacha_bg_gold"), Ui.SpriteAt("Gacha/gacha_bg_special")],
                vCostSprites = [Ui.SpriteAt("Common/gold"), Ui.SpriteAt("Common/diamond")],
                vButtonSprites = [Ui.SpriteAt("Common/button-gold"), Ui.SpriteAt("Common/button-blue")],
            },
        };
        return Ui.ScrollView("GachaTab", width: 0, height: 0, Ui.Column("GachaList", spacing: 6).With(list))
            .With(new AccGachaContentPanel { vLobbyMenuAcc = menu, vSetTransformActive = false });
    }

    private static AccGachaListItem _GachaPage()
    {
        // The title, description, sale badge and odds button are placed relative to this, so they
        // move with the banner. The draw buttons have their own fixed height.
        const float bannerY = 76;
        // Both buttons must exist before the tree below places them by index: 0, the single draw,
        // on the left and 1, the multiple draw, on the right.
        var page = new AccGachaListItem { vGachaButtons = [_GachaButton("Single"), _GachaButton("Multiple")] };
        return Ui.Group("GachaPage",
                page.vInnerBgImg = Ui.Icon("Banner").Sized(632, 303).At(0, bannerY)
                    .Animated(UiMovement.Squash(pAmount: .04f, pSeconds: .6f)),
                page.vTitle = Ui.Text("Title", size: Theme.Heading).ShrinkToFit().Boxed(350).At(118, bannerY + 92),
                page.vDesc = Ui.Text("Description", size: Theme.Label).ShrinkToFit().Boxed(340, lines: 2)
                    .Tinted("#fff0d6").At(118, bannerY + 36),
                page.vSale = Ui.Group("Sale",
                        Ui.Image("Badge", "Shop/badge_sale").Scaled(1.4f).Rotated(-8),
                        page.vSaleText = Ui.Text("Label", size: 22).ShrinkToFit().Boxed(92, lines: 2))
                    .At(266, bannerY - 46).Animated(UiMovement.Swing(pDegrees: 10).Every(3)),
                page.vGachaProbButton = Ui.TextButton("Odds", ButtonColor.Grey, 150, 64, "Ui_Acc_Odds",
                    page.OnClickGachaProb).At(96, bannerY - 50).Object,
                page.vGachaButtons[0].At(-148, -96),
                page.vGachaButtons[1].At(148, -96))
            .Sized(Theme.ContentWidth, 456).With(page);
    }

    private static AccGachaButton _GachaButton(string name)
    {
        // Created before the button, which binds its click to OnClickGacha.
        var gacha = new AccGachaButton { vSpecialSprite = Ui.SpriteAt("Common/toast") };
        var button = Ui.ColorButton("Draw", ButtonColor.Gold, Theme.ButtonWidth, height: 112, gacha.OnClickGacha,
            gacha.vTextCount = Ui.Text("Count").ShrinkToFit().Boxed(250).At(0, 26),
            Ui.Amount("Price",
                    gacha.vImageCost = Ui.Icon("Currency", size: 48),
                    gacha.vTextCost = Ui.Text("Amount", size: 30))
                .At(0, -14));
        // Taken from the finished button, since ColorButton adds this component itself.
        gacha.vButtonMain = button.Object.Get<ButtonMain>()!;
        // The guarantee note hangs below the button and starts hidden, so a page without one needs
        // no extra step.
        return Ui.Group(name,
                button,
                gacha.vTooltipImg = Ui.Image("Guarantee", "Common/counter", Theme.ButtonWidth, height: 70,
                        gacha.vTooltipText = Ui.Text("Label", size: Theme.Small).Boxed(236, lines: 2).At(0, 3))
                    .At(0, -94).Inactive())
            .With(gacha);
    }

    private static GachaProbabilityPopup _ProbabilityPopup()
    {
        // The two kind labels share one position, as do the two guarantee lines, and all start
        // hidden. The popup has to show the one that fits the gacha, or they would overlap. The
        // odds texts are indexed by grade, not by row.
        var popup = new GachaProbabilityPopup
        {
            vGachaTypeName = Ui.Repeat(2, i =>
                Ui.Label("Kind", $"AccGachaPage_Title_{i + 1}").Boxed(330).Tinted(Theme.Gold).At(24, 207).Inactive()),
            vGachaDetermineMsg = Ui.Repeat(2, _ =>
                Ui.Text("Guarantee", size: 22).ShrinkToFit().Boxed(520, lines: 2).Tinted(Theme.Secondary).At(0, -214)
                    .Inactive()),
            vArrGradeProbs = Ui.Repeat(cGradeCount, _ => Ui.Text("Odds").RightAligned(110).At(224, 3)),
        };
        // Row reads vArrGradeProbs while the tree is built, so the arrays above must already be
        // filled.
        return Ui.Popup("Popup_GachaProbability", popup, Ui.Title("Ui_Acc_Odds"), height: 730,
            Ui.Panel("Table", width: 550, height: 506,
                [
                    Ui.Image("Icon", "AccessoryItem/accessory_grade_4").Scaled(.4f).At(-180, 207),
                    .. popup.vGachaTypeName,
                    .. Ui.Repeat(cGradeCount, Row),
                    .. popup.vGachaDetermineMsg,
                ])
                .At(0, 20),
            Ui.MainButton("Details", "Ui_ReadMore", GachaProbabilityPopup.OnClickDetailProbBtn, ButtonColor.Blue)
                .At(0, -297));

        Image Row(int row)
        {
            // Puts the highest grade at the top. If cGradeCount were 5, row 0 would show grade 4
            // at height 143 and row 4 would show grade 0 at -145.
            int grade = cGradeCount - 1 - row;
            // A step of 72 leaves gaps of 6 between rows of 66. Each row slides in .04 s after the
            // one above it.
            return _GradeRow(grade, height: 66, popup.vArrGradeProbs[grade]).At(0, 143 - 72 * row)
                .Animated(UiMovement.SlideIn(0, 24).After(.1f + row * .04f));
        }
    }
}
