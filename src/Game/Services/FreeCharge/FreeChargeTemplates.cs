/*
 * Builds the free-reward popup with its four entries, and the prompt for login or sharing. The
 * nodes are stored in the fields of OfferWallPopup, OfferWallItem and FaceBookPopup while the tree
 * is being put together, often by assignments inside the arguments, so the order of the calls
 * matters. The entries share _Entry, which stacks their three states in one row. Amounts and
 * availability are left to the components, which fill them in when they are initialized.
 */
namespace Climbrace.Game.Services;

/// <summary>The free-reward popup and its prompt.</summary>
public static class FreeChargeTemplates
{
    // The centre of an entry's texts and buttons, right of its illustration.
    private const float cColumnX = 90;

    private static readonly Vector2 cEntrySize = new(570, 210);

    public static OfferWallPopup Popup()
    {
        // The order of the entries must follow OFFER_WALL_TYPE, because the popup finds the free
        // box by using that enum as an index into listOffer.
        var popup = new OfferWallPopup
        {
            vFaceBookPopup = Templates.Of(_Prompt),
            listOffer = [_FreeBoxEntry(), _VideoEntry(), _OffersEntry(), _SocialEntry()],
        };
        // Rows are 222 apart and 210 high, which leaves a gap of 12: y is 307, 85, -137 and -359.
        // Their animations start .06 apart, from .1 to .28. The query is lazy and has side
        // effects, so it should be enumerated only once, as it is below.
        var entries = popup.listOffer.Select((entry, i) =>
            entry.At(0, 307 - 222 * i).Animated(UiMovement.SlideIn(0, -40).After(.1f + i * .06f)));
        // The loading cover is added after the entries so that it lies on top of them. It stays
        // hidden until an ad or another request shows it.
        return Ui.Popup("Popup_OfferWall", popup, Ui.Title("Ui_FreeCharge"), height: 1014, [.. entries])
            .FrameAt(0, -16)
            .WithChildren(popup.vLoading = _Loading().Inactive());
    }

    private static OfferWallItem _FreeBoxEntry()
    {
        // The amount is hidden but still has to exist, because OfferWallItem checks the link and
        // writes to the text.
        var entry = new OfferWallItem
        {
            vRewardValue = Ui.Text("Amount").Inactive(), // a box's contents are a surprise
            vReduceCooltime = Ui.Text("Saving"),
            vAttentionIcon = Ui.AttentionMark("Attention").Animated(UiMovement.Swing().Every(3)).Object,
        };
        entry.vWatchAdBtn = Ui.ColorButton("WatchAd", ButtonColor.Blue, width: 280, height: 84, entry.OnClickWatchAd,
            Ui.Image("Icon", "FreeCharge/video_small").Scaled(.9f).At(-76, 5),
            Ui.Text("Minus", "-").At(-30, 5),
            entry.vReduceCooltime.LeftAligned(150).At(-22, 5));
        entry.vWatchAdMsg = Ui.Group("WatchAdOffer", entry.vWatchAdBtn).At(cColumnX, -50);

        // With no amount below the title, the claim button sits higher than in the other entries.
        // The clock moves up to 21 to make room for the video button at -50.
        _Entry("FreeBox", entry, "FreeCharge/free_box", "Ui_FreeCharge_Box", entry.vRewardValue,
            Ui.TextButton("Claim", ButtonColor.Green, width: 300, height: 94, "Achievement_Popup_Reward_Button",
                    entry.OnClickRequestReward)
                .At(cColumnX, -28),
            pClockY: 21);
        // As a child of the waiting state, the video offer can be seen only while the box has to
        // be waited for.
        entry.vStateCoolTime.WithChildren(entry.vWatchAdMsg);
        // The mark lies outside the three state groups, so it is switched separately, through
        // aDisable.
        return entry.WithChildren(entry.vAttentionIcon);
    }

    private static OfferWallItem _VideoEntry()
    {
        var entry = new OfferWallItem();
        return _Entry("Video", entry, "FreeCharge/video", "Ui_FreeCharge_Video",
            _Reward(entry, Ui.Image("Icon", "Common/gold", 46, 46)),
            _IconButton(entry, Ui.Image("Icon", "FreeCharge/video_small").Scaled(.95f)));
    }

    private static OfferWallItem _OffersEntry()
    {
        var entry = new OfferWallItem();
        var reward = _Reward(entry, Ui.Image("Icon", "Common/diamond", 40, 40));
        // _Reward has just created this text, so it can't be hidden any earlier. Only the number
        // disappears; the diamond stays.
        entry.vRewardValue.Inactive(); // the reward depends on the offers
        return _Entry("Offers", entry, "FreeCharge/offer_wall", "Ui_FreeCharge_Offers", reward,
            _IconButton(entry, Ui.Image("Icon", "Common/icon-arrow").Scaled(.6f)));
    }

    private static OfferWallItem _SocialEntry()
    {
        var entry = new OfferWallItem();
        // The title, the diamond and the link icon are those of a player who has not linked an
        // account. OfferWallItem replaces them once the login is known, for which it needs both
        // icon fields.
        return _Entry("Social", entry, "FreeCharge/friends", "Popup_FB_Login",
            _Reward(entry, entry.vRewardIcon = Ui.Image("Icon", "Common/diamond", 46, 46)),
            _IconButton(entry, entry.vActionIcon = Ui.Image("Icon", "Common/icon-link").Scaled(.6f)));
    }

    /// <summary>A dim row, which a bright card covers while the reward is available. The whole row is a button.</summary>
    private static OfferWallItem _Entry(
        string pName, OfferWallItem pEntry, string pSprite, string pTitleKey, INode pReward, Button pAction,
        float pClockY = -46)
    {
        var rays = Ui.Rays("Rays", scale: .36f, alpha: .6f).At(-190, 4);
        // Later children cover earlier ones: the bright card hides the dim row, while the title
        // and the reward come last and remain visible in all three states.
        var root = Ui.Group(pName,
            pEntry.vLine = Ui.Image("Row", "Common/row"),
            Ui.Image("Dimmed", pSprite).Tinted(Theme.White, alpha: .6f).At(-190, -2),
            pEntry.vStateActive = Ui.Group("Available",
                pEntry.vBG = Ui.Image("Card", "Common/card"),
                rays,
                Ui.Image("Illustration", pSprite).At(-190, -2).Animated(UiMovement.Bob(0, 3)),
                pAction),
            pEntry.vStateCoolTime = Ui.Group("Waiting",
                Ui.Image("Clock", "Shop/clock").Scaled(.34f).At(4, pClockY),
                pEntry.vCoolTime = Ui.Text("Time", size: Theme.Heading).LeftAligned(180).At(32, pClockY)).Inactive(),
            pEntry.vStateDisconnect = Ui.Group("Offline",
                Ui.Image("Signal", "Common/icon-signal-weak").Scaled(.5f).At(-36, -48),
                Ui.Label("Label", "Ui_FreeCharge_Offline", size: 26).Tinted(Theme.Secondary).LeftAligned(264).At(0, -48))
                .Inactive(),
            pEntry.vContents = Ui.Label("Title", pTitleKey).Boxed(340).At(cColumnX - 4, 68),
            pReward);
        pEntry.vArrEffects = [rays.Object];
        pEntry.vRectItem = root.Transform.Rect!;
        pEntry.vLineSize = cEntrySize;
        pEntry.vBGSize = cEntrySize;
        pEntry.timeCountColor = Color.Parse(Theme.Prize);
        // Reads the sizes, vRectItem and both images, so it has to come after all of these
        // assignments. The card's position is not set here and keeps its default of zero.
        pEntry.OnClickUpdateImageSize();
        // The entry must be attached to the same object as the button, because its Init looks the
        // button up there.
        return root.AsButton(pEntry.OnClickRequestReward).With(pEntry);
    }

    /// <summary>
    /// Icon and amount share one parent, which OfferWallItem switches off to hide a reward that has
    /// already been paid.
    /// </summary>
    private static HorizontalLayout _Reward(OfferWallItem pEntry, Image pIcon) =>
        Ui.Amount("Reward", pIcon, pEntry.vRewardValue = Ui.Text("Amount", size: Theme.Heading).Tinted(Theme.Gold))
            .At(cColumnX, 21);

    /// <summary>
    /// Calls the same handler as the row around it, so it makes no difference which of the two is
    /// clicked.
    /// </summary>
    private static Button _IconButton(OfferWallItem pEntry, Image pIcon) =>
        Ui.ColorButton("Go", ButtonColor.Blue, width: 230, height: 84, pEntry.OnClickRequestReward, pIcon.At(0, 5))
            .At(cColumnX, -48);

    /// <summary>
    /// The touchable shade reaches 40 beyond each edge and catches the clicks meant for the entries
    /// while something loads.
    /// </summary>
    private static SceneObject _Loading() =>
        Ui.Group("Loading",
                Ui.Image("Shade", "Common/shade").Touchable().Stretch(-40, -40, -40, -40),
                Ui.Image("Frame", "Common/frame", width: 300, height: 270,
                        Ui.Image("Spinner", "Common/spinner").At(0, 34).Animated(UiMovement.Spin(1)),
                        Ui.Label("Label", "Ui_Loading").Boxed(250).At(0, -74))
                    .At(0, -16))
            .Stretch().Animated(UiMovement.FadeIn(.15f));

    /// <summary>
    /// Both panels use the same place. The share panel starts hidden, and Init of the prompt makes
    /// the final choice between them.
    /// </summary>
    private static FaceBookPopup _Prompt()
    {
        var prompt = new FaceBookPopup();
        return Ui.Popup("FaceBookPopup", prompt, Ui.Title("Ui_FreeCharge"), height: 610,
            Ui.Panel("Panel", width: 530, height: 380,
                    Ui.Rays("Rays", scale: .56f).At(0, 76),
                    Ui.Image("Friends", "FreeCharge/friends").Scaled(1.4f).At(0, 72)
                        .Animated(UiMovement.Bump(1.06f).Every(1), UiMovement.Bump(1.04f).After(.25f).Every(1)))
                .At(0, 23),
            prompt.vPanelLogin = _PromptOffer("Login", "Popup_FB_Login", "Common/diamond",
                prompt.vTextLoginReward = Ui.Text("Amount", size: 46).Tinted(Theme.Diamond),
                Ui.TextButton("SignIn", ButtonColor.Blue, width: 500, height: 98, "Ui_Login_Facebook", prompt.OnClickLogin,
                    icon: "Common/icon-link")),
            prompt.vPanelShare = _PromptOffer("Sharing", "Popup_FB_Share", "Common/gold",
                prompt.vTextShareReward = Ui.Text("Amount", size: 46).Tinted(Theme.Gold),
                Ui.TextButton("Share", ButtonColor.Blue, width: 340, height: 98, "Ui_Friends_Share", prompt.OnClickShare,
                    icon: "Common/icon-share")).Inactive());
    }

    /// <summary>
    /// The caller creates the amount and the button, since each panel keeps its amount in a
    /// different field and has its own click handler.
    /// </summary>
    private static SceneObject _PromptOffer(string pName, string pKey, string pCurrency, Text pAmount, Button pButton) =>
        Ui.Group(pName,
            Ui.Label("Message", pKey, size: 30).Boxed(490).At(0, -47),
            Ui.Amount("Reward", Ui.Image("Icon", pCurrency, 66, 66), pAmount).At(0, -109),
            pButton.At(0, -233));
}
