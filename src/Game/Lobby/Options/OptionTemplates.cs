/*
 * Builds the options popup's object tree in code and ties it to an OptionManager. Popup creates
 * the manager first; the helpers then build the rows, hand the manager's handlers to the controls
 * and store in its fields the objects that it has to reach later. Settings, account details and
 * links share one scrolling column, while the language list is attached to the popup itself.
 * Positions in a row are measured from its centre, so the shared constants keep the edges of
 * different rows in line.
 */
namespace Climbrace.Game.Lobby;

/// <summary>The options popup.</summary>
public static class OptionTemplates
{
    private const float cRowWidth = 524;
    private const float cRowHeight = 74;
    /// <summary>
    /// A row is centred on x = 0, so its edges lie at -262 and 262.
    /// </summary>
    private const float cLeft = -cRowWidth / 2;
    private const float cRight = cRowWidth / 2;
    private const float cControlWidth = 280;
    private const float cSliderWidth = 240;
    /// <summary>
    /// The centre of a 280-wide control that ends at the row's right edge: 262 - 140 = 122,
    /// spanning -18 to 262. The sliders share this centre but are 240 wide, so they span 2 to 242.
    /// </summary>
    private const float cControlX = cRight - cControlWidth / 2;

    public static OptionManager Popup()
    {
        // Must exist before the rows, because their arguments read its handlers and assign its
        // fields while the tree is being built.
        var popup = new OptionManager();
        // The heights add up to 6 + 7 * 74 + 132 + 7 * 74 = 1174, more than the 988 of the panel
        // around them, so the column has to scroll.
        var rows = Ui.Column("Rows", spacing: 0,
            Ui.Group("Padding").Sized(cRowWidth, 6),
            _Setting("Volume", popup.vVol = _Icon("Common/icon-speaker"), "Ui_Opt_Volume",
                popup.vMasterSlider = Ui.Slider("Slider", cSliderWidth, popup.SetVolume).At(cControlX, 0)),
            _Setting("Music", popup.vMusic = _Icon("Common/icon-music"), "Ui_Opt_Music",
                popup.vMusicSlider = Ui.Slider("Slider", cSliderWidth, popup.SetMusicVolume).At(cControlX, 0)),
            _Setting("Effect", _Icon("Common/icon-star"), "Ui_Opt_Effect",
                _Pair(popup.OnClickCheckBoxEffect, out popup.vEffectToggleOn, out popup.vEffectToggleOff)),
            _Setting("Light", _Icon("Common/icon-streak"), "Ui_Opt_Light",
                _Pair(popup.OnClickCheckBoxLight, out popup.vLightToggleOn, out popup.vLightToggleOff)),
            _Setting("Push", _Icon("Common/icon-bell"), "Ui_Opt_Push",
                _Pair(popup.OnClickCheckBoxPush, out popup.vPushToogleOn, out popup.vPushToogleOff)),
            _Setting("NightPush", _Icon("Common/icon-moon"), "NightPush_Refused_Popup_Title",
                _Pair(popup.OnClickCheckBoxNightPush, out popup.vNightPushToggleOn, out popup.vNightPushToggleOff)),
            _Setting("Language", _Icon("Common/icon-language"), "Ui_Opt_Language",
                popup.vLanguageButton = Ui.Image("Current", "Common/dropdown", cControlWidth, height: 76,
                        Ui.Label("Label", OptionLanguageItem.cLanguageNameKey, Theme.Label).Boxed(196).At(-30, 3))
                    .AsButton(popup.OnClickChangeLaungageList).At(cControlX, 0)),
            _AccountInfo(popup),
            _Link("Coupon", "Common/icon-ticket", "Ui_Coupon", popup.OnClickCoupon),
            _Link("Support", "Common/icon-support", "Ui_Opt_Support", popup.OnClickSupport),
            _Link("FanPage", "Common/icon-heart", "Ui_Opt_FanPage", popup.OnClickFacebookFanPage),
            _Link("MoreGames", "Common/icon-star", "Ui_MoreGames", popup.OnClickDodoRuva),
            popup.vGDPRObj = _Link("Gdpr", "Common/icon-document", "Ui_Gdpr_Title", popup.OnClickGDPR),
            _Link("LogOut", "Common/icon-exit", "Ui_Opt_Logout", popup.OnClickLogOut),
            _Link("DeleteAccount", "Common/icon-trash", "Ui_Opt_Unregist", popup.OnClickUnRegist, Theme.Danger));

        // The language list is added to the popup and not to the rows, so it does not move with
        // them when they scroll.
        return Ui.Popup("Popup_Option", popup, Ui.Title("Ui_Options"), height: 1100,
                Ui.ScrollPanel("List", width: 572, height: 988, rows).At(0, -24))
            .FrameAt(0, -6)
            .WithChildren(popup.vLanguageActiveObj = _LanguageList(popup));
    }

    private static Image _Icon(string pSprite) => Ui.Image("Icon", pSprite).Scaled(.5f);

    /// <summary>
    /// Takes a finished icon instead of a sprite name, so that a caller can keep the reference, as
    /// the Volume and Music rows do.
    /// </summary>
    private static SceneObject _Setting(string pName, Image pIcon, string pKey, INode pControl) =>
        Ui.Group(pName,
                pIcon.At(cLeft + 24, 0),
                Ui.Label("Label", pKey, Theme.Label).LeftAligned(200, lines: 2).At(cLeft + 56, 2),
                pControl)
            .Sized(cRowWidth, cRowHeight);

    /// <summary>An "On" and an "Off" button, of which one is lit.</summary>
    private static SceneObject _Pair(Action<bool> pOnChange, out Toggle oOn, out Toggle oOff)
    {
        // The size before scaling. A button appears 138 * .8 = 110.4 wide, so the centres lie at
        // -55.2 and 55.2, and the group at 262 - 110.4 = 151.6 ends flush with the row's right
        // edge.
        const float width = 138;
        const float scale = .8f;
        var group = new ToggleGroup();
        // Only this button carries the handler; "Off" gets null and is linked to it through the
        // shared group, so one switch is not reported by both buttons.
        oOn = Choice("On", "Ui_On", pOnChange).At(-width * scale / 2, 0);
        oOff = Choice("Off", "Ui_Off", changed: null).At(width * scale / 2, 0);
        return Ui.Group("Choices", oOn, oOff).At(cRight - width * scale, 0);

        // The size limit for the text is divided by the scale because the label shrinks with its
        // button: after scaling, it comes out as Theme.Small again.
        Toggle Choice(string name, string key, Action<bool>? changed) =>
            Widgets.Toggle(name, "Common/button-grey", "Common/button", changed,
                    Ui.Label("Label", key, size: 26).ShrinkToFit(Theme.Small / scale).Stretch(4, 10, 4, 0))
                .In(group).WithSound("CLICK_NORM").Sized(width, 88).Scaled(scale);
    }

    private static SceneObject _AccountInfo(OptionManager pPopup)
    {
        // Built ahead of the group because it is needed twice: as a child and as the target of the
        // OptionLabelOnOff component.
        var offline = Detail("Offline", "Ui_FreeCharge_Offline").Tinted(Theme.Danger).RightAligned(280).At(cRight, 36);
        // Guest and Linked occupy the same spot, and Update (x from 54 to 262) overlaps Latest.
        // Their objects are stored in the manager so that one of each pair can be hidden; with
        // both active they would cover each other.
        var info = Ui.Group("Account",
            Ui.Image("Line", "Common/line", cRowWidth, height: 8).Tinted(Theme.White, .6f).At(0, 60),
            pPopup.vID = Ui.Text("Id", size: Theme.Small).Tinted(Theme.Secondary).LeftAligned(240).At(cLeft + 8, 36),
            pPopup.vGuestToggle = Detail("Guest", "Popup_Account_Mapping_Guest").LeftAligned(300).At(cLeft + 8, 4).Object,
            pPopup.vPlatformToggle = Detail("Linked", "Ui_Account_Facebook").LeftAligned(300).At(cLeft + 8, 4).Object,
            Detail("VersionLabel", "Ui_Opt_Version").Tinted(Theme.Secondary).LeftAligned(200).At(cLeft + 8, -28),
            pPopup.vVersionText = Ui.Text("Version", size: Theme.Small).Tinted(Theme.Secondary)
                .LeftAligned(80).At(-44, -28),
            pPopup.vButtonVersionUpdate =
                Ui.TextButton("Update", ButtonColor.Green, width: 208, height: 80, "Ui_Opt_Update",
                        pPopup.OnClickUpdateVersion)
                    .At(cRight - 104, -20).Object,
            pPopup.vButtonVersionLatest = Ui.Group("Latest",
                    Ui.Label("Label", "Ui_Opt_Latest", Theme.Label).Tinted(Theme.Success)
                        .RightAligned(170, lines: 2).At(-30, 0),
                    _Icon("Common/icon-check"))
                .At(cRight - 28, -14),
            offline);
        info.With(new OptionLabelOnOff { targetLabel = offline.Object });
        return info.Sized(cRowWidth, 132);

        static Text Detail(string name, string key) => Ui.Label(name, key, Theme.Small);
    }

    /// <summary>
    /// The label starts at -186 and may take 390, so it ends at 204, short of the chevron centred
    /// at 232. A longer label width would run into it.
    /// </summary>
    private static SceneObject _Link(
        string pName, string pIcon, string pKey, Action pOnClick, string pColor = Theme.White) =>
        Ui.ListRow(pName, cRowWidth, cRowHeight,
                _Icon(pIcon).At(cLeft + 38, 3),
                Ui.Label("Label", pKey, Theme.Label).Tinted(pColor).LeftAligned(390).At(cLeft + 76, 4),
                Ui.Image("Chevron", "Common/icon-chevron").Scaled(.4f).At(cRight - 30, 3))
            .AsButton(pOnClick).Object;

    /// <summary>
    /// Starts inactive. The language button and the area outside the panel call the same handler,
    /// so a tap beside the open list acts like a second tap on the button.
    /// </summary>
    private static SceneObject _LanguageList(OptionManager pPopup)
    {
        const float edge = 8;
        const float height = 410;
        pPopup.vLanguageItemParent = Ui.Column("Rows", spacing: 1)
            .With(new RowList<OptionLanguageItem> { Template = Templates.Of(_LanguageItem) });
        // The zero size is only a placeholder, as Stretch below derives the real one from the
        // panel: 310 - 8 - 28 = 274 wide, which leaves room for the 272-wide items and keeps the
        // scroll bar's strip free.
        var view = pPopup.vLanguageView = Ui.ScrollView("View", width: 0, height: 0, pPopup.vLanguageItemParent);
        pPopup.vLanguagePanel = Ui.Image("Panel", "Common/dropdown-list", width: 310, height,
                view.Stretch(edge, edge, right: 28, edge),
                Widgets.ScrollBar("Bar", "Common/scroll", "Common/scroll-thumb", height - 4 * edge, view)
                    .Anchor(1, .5f).At(-18, 0))
            .Touchable().Pivot(.5f, 1).Animated(UiMovement.SlideIn(0, 24, pSeconds: .15f));
        return Ui.Group("Languages",
                Ui.TouchArea("Outside", width: 0, height: 0).Stretch().AsButton(pPopup.OnClickChangeLaungageList),
                pPopup.vLanguagePanel)
            .Stretch().Inactive();
    }

    /// <summary>
    /// Passed to Templates.Of as the template for the list's rows. The item component is created
    /// first, since the button needs its OnClick, and is attached last to the object that it
    /// controls.
    /// </summary>
    private static OptionLanguageItem _LanguageItem()
    {
        var item = new OptionLanguageItem();
        return Ui.TouchArea("Language", width: 272, height: 54,
                item.vHighlight = Ui.Image("Highlight", "Common/dropdown-row").Stretch(),
                item.vLabel = Ui.Text("Label", size: Theme.Label).ShrinkToFit().Stretch(left: 12, right: 12))
            .AsButton(item.OnClick).With(item);
    }
}
