/*
 * Builds the node trees of the terms popup and the GDPR popup. Each template creates the popup
 * component first, because the click handlers capture it and the scene objects it switches are
 * assigned to its fields while the tree is being built. The templates only set the starting
 * visibility; afterwards the popups show and hide these objects themselves.
 */
namespace Climbrace.Game.Services;

/// <summary>The popups and links that carry legal consents and notices.</summary>
public static class ConsentTemplates
{
    private const string cLinkColor = "#9fd0ff";

    public static ClauseAgreePopup Terms()
    {
        var popup = new ClauseAgreePopup();
        // The assignments inside the argument list fill the popup's links, so a node removed here
        // leaves a null link behind. The rows are 116 high and their positions 128 apart (122 and
        // -6), which leaves a gap of 12.
        var frame = Ui.Image("Frame", "Common/frame", Theme.PopupWidth, height: 520,
            Ui.Ribbon("Ribbon", width: 492, Ui.Title("Ui_Terms_Title")).At(0, 220),
            Row("Service", "Ui_Terms_Service", popup.vServiceInfo, "ChkEula", "DetailEula").At(0, 122),
            Row("Privacy", "Ui_Terms_Privacy", popup.vPrivateInfo, "ChkPlicy", "DetailPlicy").At(0, -6),
            popup.buttonDisable = Agree("AgreeDisabled", isEnabled: false).Object,
            popup.buttonEnable = Agree("Agree", isEnabled: true).Animated(UiMovement.Bump(1.1f, .3f)).Inactive().Object);
        return Ui.Modal("ClauseAgreePopup", popup, frame.Animated(UiMovement.OpenPopup()));

        // The strings tick and read are action names that ClauseAgreePopup.ButtonAction switches
        // on. A name it doesn't know changes no consent and opens no page. The mark starts
        // inactive because no box is ticked at first.
        Image Row(string name, string key, ClauseAgreePopup.ClauseAgreeData row, string tick, string read) =>
            Ui.ListRow(name, width: 554, height: 116,
                Ui.TouchArea("Tick", width: 400, height: 100,
                        Ui.Image("Box", "Common/checkbox",
                                row.vButtonChk = Ui.Image("Mark", "Common/checkbox-on").Inactive().Object)
                            .At(-160, 2),
                        Ui.Label("Label", key, size: 26).LeftAligned(width: 304, lines: 2).At(-108, 4))
                    .AsButton(() => popup.ButtonAction(tick))
                    .At(-74, 0),
                Ui.TextButton("Read", ButtonColor.Purple, width: 132, Theme.TouchTarget, "Ui_Terms_View",
                        () => popup.ButtonAction(read))
                    .At(200, 4));

        // Called twice to place two buttons at the same spot, one greyed out and one live. The
        // live one starts inactive, in line with two unticked boxes, and ChkButtonStatus shows
        // exactly one of them from then on.
        Button Agree(string name, bool isEnabled)
        {
            var button = Ui.TextButton(name, ButtonColor.Green, width: 500, height: 100, "Ui_Terms_Agree",
                () => popup.ButtonAction("AgreeNPlay"));
            button.Enabled = isEnabled;
            return button.At(0, -166);
        }
    }

    public static GDPRPopup Gdpr()
    {
        // The four layouts share one frame and all start inactive; GDPRPopup.Init activates the
        // one for its type. The two Disagree buttons differ: the one in Option leads on to Notice,
        // and the one in Notice quits the game. Close and Cancel share one handler, whose effect
        // Init chooses.
        var popup = new GDPRPopup();
        return Ui.Popup("Popup_GDPR", popup, Ui.Title("Ui_Gdpr_Title"), height: 660,
            Ui.Panel("Panel", width: 530, height: 390,
                    Ui.Image("Icon", "Common/icon-document").Scaled(1.1f).At(0, 130))
                .At(0, 40),
            popup.vTypeLoadingRoot = Layout("Loading", "Ui_Gdpr_Info",
                ReadMore(),
                Single("Agree", ButtonColor.Green, "Ui_Agree", popup.OnClickLoadingAgreeBtn)),
            popup.vTypeOptionRoot = Layout("Option", "Ui_Gdpr_Info",
                ReadMore(),
                Ui.MainButton("Disagree", "Ui_Disagree", popup.OnClickOptionDisAgreeBtn, ButtonColor.Grey).At(-148, -252),
                Ui.MainButton("Keep", "Ui_Close", popup.OnClickCloseBtn).At(148, -252)),
            popup.vTypeNoticeRoot = Layout("Notice", "Ui_Gdpr_Refuse",
                Ui.MainButton("Disagree", "Ui_Disagree", popup.OnClickNoticeDisAgreeBtn, ButtonColor.Red).At(-148, -252),
                Ui.MainButton("Cancel", "Ui_Cancel", popup.OnClickCloseBtn).At(148, -252)),
            popup.vTypeDropOutRoot = Layout("DropOut", "Ui_Gdpr_Remove",
                popup.vDropoutEditbox = Ui.InputField("Phrase", width: 470).At(0, -92),
                Single("Remove", ButtonColor.Red, "Ui_Remove", popup.OnClickDropOutBtn)));

        // A function rather than a shared variable, because Loading and Option each need a link
        // node of their own.
        Button ReadMore() => _Link("ReadMore", "Ui_ReadMore", popup.OnClickGDPRUrl).At(0, -100);

        static Button Single(string name, ButtonColor color, string key, Action click) =>
            Ui.TextButton(name, color, width: 360, Theme.ButtonHeight, key, click).At(0, -252);

        // Puts the message ahead of the controls in one group, so a single Active switch shows or
        // hides the whole layout. It returns the group's scene object, which the popup keeps as
        // the root of that layout.
        static SceneObject Layout(string name, string key, params ReadOnlySpan<INode> controls) =>
            Ui.Group(name, [Ui.Label("Message", key).Boxed(width: 480, lines: 4).At(0, 36), .. controls])
                .Animated(UiMovement.FadeIn(.15f))
                .Inactive();
    }

    /// <summary>
    /// The touch area is wider than the icon and text it holds, so a tap beside the words also
    /// counts.
    /// </summary>
    private static Button _Link(string pName, string pKey, Action pClick) =>
        Ui.TouchArea(pName, width: 400, Theme.TouchTarget,
                Ui.Amount("Link",
                    Ui.Image("Icon", "Common/icon-link", 40, 40),
                    Ui.Label("Label", pKey, size: 26).Tinted(cLinkColor)))
            .AsButton(pClick);
}
