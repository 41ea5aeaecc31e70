/*
 * Builds the layouts of the cost, payment, shop and reward popups and of the reward burst in code.
 * Register ties each builder to the path constant under which its component is later loaded, so it
 * must run before any of them is shown. Each builder creates the component first, fills its public
 * fields while it lays out the children, and returns the component attached to the finished tree.
 * The fields that a component passes to CheckLinks in OnCreate have to be set here.
 */
namespace Climbrace.Game.Economy;

/// <summary>The popups and the effect that all screens use for costs and rewards.</summary>
public static class RewardTemplates
{
    private const float cPanelWidth = 530;
    /// <summary>
    /// Leaves 25 units on each side of a centred message in a panel of cPanelWidth.
    /// </summary>
    private const float cMessageWidth = 480;

    public static void Register()
    {
        Templates.Add(GotoShopPopup.cPath, _GotoShopPopup);
        Templates.Add(CostPopup.cPath, _CostPopup);
        Templates.Add(PayPopup.cPath, _PayPopup);
        // Both sizes share one builder and differ in name, frame height and reward scale.
        Templates.Add(RewardPopup.cNormalPath, () => _RewardPopup("Popup_Reward", pHeight: 620, pScale: 1.4f));
        Templates.Add(RewardPopup.cSmallPath, () => _RewardPopup("Popup_Reward_Small", pHeight: 500, pScale: 1));
        Templates.Add(RewardEffect.cPath, _Effect);
        Templates.Add(RewardEffect.cItemPath, _EffectItem);
    }

    private static GotoShopPopup _GotoShopPopup()
    {
        // The component comes before its layout, because the button's click is bound to this
        // instance.
        var popup = new GotoShopPopup { vOpenSound = Resources.Load<AudioClip>("Sounds0/FX_NOTICE")! };
        return Ui.Popup("Popup_GoToShop", popup, Ui.Title("Comm_PopUp_Title"), height: 540,
            Ui.Panel("Panel", cPanelWidth, height: 318,
                    Ui.Image("Purse", "Shop/purse_empty").Scaled(1.12f).At(0, 56)
                        .Animated(UiMovement.Swing().After(.25f)),
                    Ui.Label("Message", "Ui_GoToShop").Boxed(cMessageWidth, lines: 3).At(0, -92))
                .At(0, 20),
            Ui.TextButton("GoToShop", ButtonColor.Green, width: 340, height: 98, "Ui_Menu_Shop", popup.OnClickGoToShop,
                    icon: "Common/icon-shop")
                .At(0, -198));
    }

    private static CostPopup _CostPopup()
    {
        var popup = new CostPopup
        {
            vSprGold = Ui.SpriteAt("Common/gold")!,
            vSprDiamond = Ui.SpriteAt("Common/diamond")!,
            vBtnSprNormal = Ui.SpriteAt("Common/button")!,
            vBtnSprExpensive = Ui.SpriteAt("Common/button-gold")!,
            vNormalOutlineColor = Color.Parse(Theme.Ink),
            vExpensiveOutlineColor = Color.Parse(Theme.GoldOnLight),
        };
        // Built ahead of the layout, since the popup needs the ButtonMain on it: _SetStyle swaps
        // that component's sprite for an expensive cost.
        var ok = Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickOK);
        popup.vOkButton = ok.Object.Get<ButtonMain>()!;
        // The assignments inside the arguments put each new node into the tree and into the
        // popup's field in one step. Cost and icon are placeholders until CostMessageBox writes
        // them.
        return Ui.Popup("Popup_Cost", popup, popup.vTitle = Ui.Title(), height: 480,
            Ui.Panel("Panel", cPanelWidth, height: 242,
                    popup.vMessage = _Message(pLines: 3).At(0, 62),
                    Ui.Image("Capsule", "Common/counter", width: 340, height: 84,
                            Ui.Amount("Price",
                                    popup.vIcon = Ui.Image("Icon", "Common/diamond", width: 60, height: 60),
                                    popup.vCost = Ui.Text("Cost", size: 44))
                                .At(0, 3))
                        .At(0, -52))
                .At(0, 28),
            _Buttons(Ui.MainButton("Cancel", "Ui_Cancel", popup.OnClickCancel, ButtonColor.Grey), ok));
    }

    private static PayPopup _PayPopup()
    {
        // The order of vPayIconSprites must follow the values of GIFT_TYPE, because PayMessageBox
        // uses the type as the index. The two icons belong to the two rows below and receive the
        // same sprite. The frame's close button is off, which leaves the cancel and action
        // buttons.
        var popup = new PayPopup
        {
            vActiveCloseBtn = false,
            vIcons = Ui.Repeat(2, _ => Ui.Image("Icon", "Common/craft", width: 44, height: 44)),
            vPayIconSprites = [Ui.SpriteAt("Common/gold")!, Ui.SpriteAt("Common/diamond")!, Ui.SpriteAt("Common/craft")!],
        };
        // Kept in a field and handed to the button as its label, so that PayMessageBox can write
        // the caller's text.
        popup.vActionText = Ui.Text("Label", size: 36).ShrinkToFit().Stretch(left: 10, bottom: 12, right: 10);
        return Ui.Popup("Popup_Pay", popup, popup.vTitle = Ui.Title(), height: 560,
            Ui.Panel("Panel", cPanelWidth, height: 330,
                    popup.vMessage = _Message(pLines: 2).At(0, 118),
                    Row("Current", popup.vIcons[0], out popup.vCurrent, out popup.vCurrentValue).At(0, 26),
                    Row("Pay", popup.vIcons[1], out popup.vPay, out popup.vPayValue).At(0, -74))
                .At(0, 24),
            _Buttons(
                popup.vCancelButton = Ui.MainButton("Cancel", "Ui_Cancel", popup.OnClickCancel, ButtonColor.Grey),
                Ui.ColorButton("Action", ButtonColor.Green, Theme.ButtonWidth, Theme.ButtonHeight, popup.OnClickAction,
                    popup.vActionText)));

        // The out parameters let a row fill the popup's fields for its caption and value. The
        // amount is pivoted at its right edge, so longer numbers grow to the left and the two rows
        // stay aligned.
        static Image Row(string name, Image icon, out Text caption, out Text value) =>
            Ui.ListRow(name, width: 490, height: 92,
                caption = Ui.Text("Caption", size: 26).ShrinkToFit().LeftAligned(250, lines: 2).At(-224, 3),
                Ui.Amount("Amount", icon, value = Ui.Text("Value", size: 36)).Pivot(1, .5f).At(220, 4));
    }

    /// <param name="pHeight">Without a footer; the frame grows when one is shown.</param>
    /// <param name="pScale">The scale of the reward's sprite.</param>
    private static RewardPopup _RewardPopup(string pName, float pHeight, float pScale)
    {
        // RewardPopup is a CommonPopup and holds its frame as a separate PopUpManagerObject, which
        // is why one is created here.
        var popup = new RewardPopup
        {
            vPopup = new PopUpManagerObject(),
            vButtonsSpriteList = [Ui.SpriteAt("Common/button")!],
            vAudioEnableFX = Resources.Load<AudioClip>("Sounds0/FX_REWARD"),
        };
        // One text serves as both the reward value and the message label of the base class. Its
        // size is 28 + 20 × 1.4 = 56 in the normal popup and 48 in the small one.
        popup.vRewardValue = popup.vMessageLabel = Ui.Text("Amount", size: 28 + 20 * pScale);
        // The zero size is replaced by the stretch below, which makes the panel 620 - 130 - 90 =
        // 400 high, or 280 in the small popup. The reward hangs from the top edge and the footers
        // from the bottom edge, so when the frame grows by cFooterHeight the reward keeps its
        // distance from the top and the footer gets the added space.
        popup.vPanel = Ui.Panel("Panel", width: 0, height: 0,
            Ui.Group("Reward",
                    Ui.Rays("Rays", scale: .58f * pScale),
                    popup.vCenterImage = Ui.Image("Icon", "ShopIcons/item_shop_gold_03").Scaled(pScale)
                        .Animated(UiMovement.SlideIn(0, 120, pSeconds: .4f)),
                    popup.vRewardValue.At(0, -130 * pScale))
                .Anchor(.5f, 1).At(0, 30 - 130 * pScale),
            popup.vBottomInfoWatchMovie = Footer("WatchMovie",
                Ui.Image("Line", "Common/line", width: 470, height: 8).At(0, 46),
                Ui.Image("Icon", "FreeCharge/video_small").Scaled(1.1f).At(-220, 0),
                popup.vBottomInfoText = Ui.Text("Info", size: Theme.Label).Tinted(Theme.Secondary).ShrinkToFit()
                    .LeftAligned(420, lines: 2).At(-178, 0)),
            popup.vBottomInfoRemainTime = Footer("RemainTime",
                Ui.TimeBadge("Badge", width: 220, popup.vRemainTime = Ui.Text("Time", size: 26))));

        // Has to run before the close button is used below, because it builds the frame around
        // vPopup.
        Ui.Popup(pName, popup.vPopup, popup.vTitle = Ui.Title("Ui_Box_Complete"), pHeight,
            popup.vPanel.Stretch(left: 46, bottom: 130, right: 46, top: 90),
            PresentationTemplates.AnswerButtons(
                popup, popup.vVideoIcon = Ui.Image("Video", "FreeCharge/video_small", 52, 52).Inactive()));
        // Sends the close button through aNowPopupState, so that it can stand for OK, for cancel
        // or for nothing.
        popup.vPopup.vCloseBtn!.Object.Get<Button>()!.Clicked = popup.OnClickCloseButton;
        // Puts the RewardPopup on the same object as its frame and returns it.
        return popup.vPopup.With(popup);

        // Both footers share one place, centred 104 / 2 - 6 = 46 above the panel's bottom edge,
        // and start hidden. _ShowFooter takes care that only one is visible.
        static SceneObject Footer(string name, params ReadOnlySpan<INode> children) =>
            Ui.Group(name, children).Anchor(.5f, 0).At(0, RewardPopup.cFooterHeight / 2 - 6).Inactive();
    }

    private static RewardEffect _Effect()
    {
        // With these numbers an icon is in the air for 0.2 to 0.42 s and hovers for 0.15 s. It
        // then covers .028 × 40 = 1.12 to .055 × 40 = 2.2 flights per second, so the flight takes
        // about 0.9 to 0.45 s. Shrinking starts at progress .4 and has gone .6 of the way to scale
        // .2 on arrival: an icon of scale .95 lands at .95 - .6 × .75 = .5.
        var effect = new RewardEffect
        {
            vScaleVecList = [new(.76f), new(.95f), new(1.14f)],
            vAudioGoldFX = Resources.Load<AudioClip>("Sounds0/FX_REWARD_GOLD")!,
            vAudioCrystalFX = Resources.Load<AudioClip>("Sounds0/FX_REWARD_DIAMOND")!,
            vSetupInfo = new()
            {
                fStartPowerMin = 14_000,
                fStartPowerMax = 40_000,
                fAngleMin = -14,
                fAngleMax = 14,
                fGravity = -500,
                fDisappearTimeMin = .2f,
                fDisappearTimeMax = .42f,
                fStopTime = .15f,
                fV1Power = 220,
                fV1Angle = 70,
                fV2Power = 180,
                fV2Angle = 160,
                fDeltaTimeMin = .028f,
                fDeltaTimeMax = .055f,
                fDeltaScaleStartFactor = .4f,
                fDeltaScaleTargetSize = .2f,
            },
        };
        // Starts inactive, and _Init activates it once the icons exist.
        effect.vFirstBoomEffect = Ui.Image("Boom", "Reward/boom/boom-1").Scaled(1.4f)
            .Animated(UiMovement.FadeOut(pSeconds: .35f, pEndScale: 2.4f)).Inactive().Object;
        // The icon group must stay the first child, because _Init parents the icons to child 0.
        return Ui.Group("RewardEffect", Ui.Group("Icons"), effect.vFirstBoomEffect).With(effect);
    }

    private static RewardEffectItem _EffectItem()
    {
        // The order is fixed by RewardEffectItem.Init, which activates index 1 for diamonds and
        // index 0 for other types. Both start inactive, so just the chosen one is seen.
        var item = new RewardEffectItem
        {
            vRewardTypeObj =
            [
                Ui.Image("Gold", "Reward/gold").Inactive().Object,
                Ui.Image("Diamond", "Reward/diamond").Inactive().Object,
            ],
        };
        // The body and the item sit on the same object, so the force that moves the body also
        // moves the transform that the item later steers along its curve.
        item.rb = Ui.Group("RewardEffectItem", item.vRewardTypeObj).With(new Body());
        return item.rb.With(item);
    }

    private static Text _Message(int pLines) => Ui.Text("Message").ShrinkToFit().Boxed(cMessageWidth, pLines);

    /// <summary>
    /// The cancel button comes first in the row, in each popup that uses this.
    /// </summary>
    private static HorizontalLayout _Buttons(Button pCancel, Button pConfirm) =>
        Ui.Row("Buttons", spacing: 14, pCancel, pConfirm).Anchor(.5f, 0).At(0, 74);
}
