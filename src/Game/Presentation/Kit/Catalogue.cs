/*
 * Builds the gallery's main screen and handles its buttons. Scene returns the managers and the
 * result of _Screen, which creates one Catalogue, stores the volume slider and the popup layer in
 * it while laying out the widgets, and attaches it last. OnCreate then sets the slider to the
 * current volume. The buttons open message boxes, send a notice or build a popup at the moment of
 * the click. The rows and balances are sample values, not the player's.
 */
using Climbrace.Game.App;

namespace Climbrace.Game.Presentation;

/// <summary>A gallery of all shared widgets: <c>./play --scene Catalogue</c>.</summary>
public sealed partial class Catalogue : Component
{
    private const string cFriend = "Finn";

    public Slider vVolume = null!;
    public SceneObject vPopupLayer = null!;

    /// <summary>
    /// Passes Scene itself and not its result, so nothing is built until the scene is asked for.
    /// </summary>
    public static void Register() => Scenes.Add("Catalogue", Scene);

    /// <summary>
    /// The managers are part of the scene because OnCreate and the buttons depend on
    /// SoundManager.main and GameManager.main.
    /// </summary>
    public static INode[] Scene() => [.. AppTemplates.Managers(), _Screen()];

    /// <summary>
    /// Without this the slider would not show the volume in force. A sound manager must exist by
    /// now, whereas the slider's own callback tolerates its absence.
    /// </summary>
    protected override void OnCreate() => vVolume.Value = SoundManager.main!.aMasterVolume;

    /// <summary>
    /// OK goes on to the notice, so one click can try both.
    /// </summary>
    private static void _ShowMessageBox() =>
        CommonPopup.MessageBox("", "Popup_Network_Error_Retry_Status", UIPopupState.CANCEL, UIPopupImageList.WARNING,
            pOKCallback: _ => _ShowNotice());

    private static void _ShowShortMessageBox() => CommonPopup.MessageBox("", "Ui_GoToShop", UIPopupState.THIRD);

    /// <summary>
    /// MessageBox may return null, and then there is nothing to dock.
    /// </summary>
    private static void _ShowDockedMessageBox() =>
        CommonPopup.MessageBox("", "Popup_PVP_GiveUp_Info", UIPopupState.CANCEL)?.Dock("Common/icon-exit");

    private static void _ShowNotice()
    {
        // Composed at the time of the click, so it uses the language that is set then.
        string notice = LocalizingTable.get.FormatLocalizingText("Connected_Friend_Alarm", cFriend);
        GameManager.main.vGameAlarm.RecvAlarm(SystemNoticeAlarm.NewInstance(notice));
    }

    private static Catalogue _Screen()
    {
        var catalogue = new Catalogue();
        var tabs = new ToggleGroup();
        // Kept in a local because Enabled is a property and cannot be set within the chain of
        // calls. The tab belongs to the group even though it is disabled.
        var lockedTab = Ui.Tab("Achievements", "Ui_Achievement", width: 214).In(tabs);
        lockedTab.Enabled = false;
        // The shake button's callback needs this field again, so it is built ahead of the tree.
        var nameField = Ui.InputField("Name", width: 552);
        nameField.Value = cFriend;

        // Arguments are evaluated in order, so vVolume and vPopupLayer are filled in as the tree
        // grows, and both are set before With attaches the component. The popup layer comes last:
        // it is still null while _Buttons runs. The item and player popups are built inside
        // lambdas, so each click gets a new one.
        return Ui.Canvas(Theme.MainCanvas,
                Ui.Background("Background", "LobbyStage/panorama"),
                Ui.RoundButton("Items", ButtonColor.Gold, "Common/icon-chest", () => Scenes.Place(_ItemsPopup()))
                    .WithChildren(Ui.AttentionMark("News"))
                    .At(-298, 584),
                Ui.Ribbon("Title", width: 440, Ui.Title("GameTitle")).At(0, 584),
                Ui.RoundButton("Players", ButtonColor.Purple, "Common/icon-friends", () => Scenes.Place(_PlayersPopup()))
                    .WithChildren(Ui.Badge("Count", Ui.Text("Text", "5", Theme.Small)).At(30, 30))
                    .At(298, 584),
                Ui.Counter("Gold", width: 220, Ui.Image("Icon", "Common/gold"), Ui.Text("Text", "12,450")).At(-130, 500),
                Ui.Counter("Diamond", width: 220, Ui.Image("Icon", "Common/diamond"), Ui.Text("Text", "320"))
                    .At(130, 500),

                _Checked(Ui.Tab("Quests", "Ui_Quest", width: 214).In(tabs)).At(-222, 424),
                Ui.Tab("Gifts", "Ui_Gift", width: 214).In(tabs).At(0, 424),
                lockedTab.At(222, 424),
                Ui.Image("Frame", "Common/frame", 696, 344, Ui.ScrollPanel("List", 656, 304, _Rows())).At(0, 218),
                _Buttons(catalogue).At(0, -112),

                Ui.Image("Speaker", "Common/icon-speaker").Scaled(.5f).At(-310, -302),
                catalogue.vVolume = Ui.Slider("Volume", width: 270, volume => SoundManager.main?.SetMasterVolume(volume))
                    .At(-136, -302),
                Ui.LanguageDropdown("Language", width: 300).At(182, -302),
                nameField.At(-56, -390),
                Ui.RoundButton("Shake", ButtonColor.Green, "Common/icon-check",
                    () => nameField.PlayMovement(UiMovement.Shake()))
                    .At(284, -390),
                _Checked(Ui.CheckBox("Agree")).At(-300, -482),
                Ui.Label("AgreeText", "Ui_Agree").LeftAligned(width: 170).At(-256, -480),
                Ui.Bubble("Hint", 412, 88, tail: new(.87f, 0), Ui.Label("Text", "Ui_League_Remind", Theme.Label))
                    .At(126, -484),
                _Checked(Ui.Switch("Remind")).At(282, -574),
                Ui.Toast("Notice", width: 560, Ui.Text("Text").Localize("Connected_Friend_Alarm", cFriend)).At(-62, -578),
                catalogue.vPopupLayer = Ui.Group(Theme.PopupLayer, PresentationTemplates.SystemNotice()).Stretch())
            .With(catalogue);
    }

    /// <summary>
    /// Returns the same toggle so that it can be checked in the middle of the tree. The Quests tab
    /// has already joined its group when it is checked here.
    /// </summary>
    private static Toggle _Checked(Toggle pToggle)
    {
        pToggle.IsChecked = true;
        return pToggle;
    }

    /// <summary>
    /// Takes the catalogue and not its popup layer, which does not exist yet. The guide's lambda
    /// reads the field only when it is clicked.
    /// </summary>
    private static SceneObject _Buttons(Catalogue pCatalogue)
    {
        // The three small buttons stand 222 apart, which leaves gaps of 14.
        const float smallWidth = 208;
        // Kept in a local because it is both a child of the group and the target that the guide
        // points at.
        var race = Ui.TextButton("Race", ButtonColor.Gold, Theme.ButtonWidth, Theme.ButtonHeight,
            "Lobby_Enter_Stage_Button", _ShowDockedMessageBox, "Common/icon-swords");
        var buy = Ui.PriceButton("Buy", ButtonColor.Gold, Theme.ButtonWidth, Theme.ButtonHeight, _ShowShortMessageBox,
            Ui.Image("Icon", "Common/diamond"), Ui.Text("Text", "280", Theme.Title));
        // Positions are relative to the group, which sits at -112 on the canvas: the top row at
        // 102 ends up at -10.
        return Ui.Group("Buttons",
            Ui.MainButton("Ask", "TempPanel_Ok", _ShowMessageBox).At(-148, 102),
            Ui.MainButton("Cancel", "Ui_Cancel", _ShowNotice, ButtonColor.Grey).At(148, 102),
            race.WithSound("CLICK_ENTER").At(-148, 0).Animated(UiMovement.Breathe()),
            buy.At(148, 0),
            Ui.TextButton("Guide", ButtonColor.Purple, smallWidth, Theme.TouchTarget, "Popup_Friend_Management",
                () => Scenes.Place(_Guide(race), pCatalogue.vPopupLayer.Transform), "Common/icon-trash").At(-222, -98),
            Ui.TextButton("TakeAll", ButtonColor.Blue, smallWidth, Theme.TouchTarget, "Ui_Gift_TakeAll", _ShowNotice)
                .At(0, -98),
            Ui.TextButton("Remove", ButtonColor.Red, smallWidth, Theme.TouchTarget, "Ui_Remove", _ShowNotice)
                .At(222, -98));
    }

    /// <summary>
    /// Two rows are complete and two are not, to show both looks. Four rows of 108 with three gaps
    /// of 8 make 456 units, more than the panel's 304, so the list can be scrolled.
    /// </summary>
    private static VerticalLayout _Rows() =>
        Ui.Column("Rows", spacing: 8,
            _Row("Quest", "Common/icon-quest", "Daily_Quest_Popup_Title", pCount: 10, pGoal: 10),
            _Row("Record", "Common/icon-height", "Ui_NewRecord", pCount: 18_240, pGoal: 30_000),
            _Row("Offer", "Common/icon-gift", "Shop_Category_Offer", pCount: 2, pGoal: 5),
            _Row("League", "Common/icon-trophy", "Ui_League_Last", pCount: 3, pGoal: 3));

    /// <summary>
    /// Derives the caption, the fill, the gauge's colour and the state of the button from the two
    /// numbers, so they cannot disagree.
    /// </summary>
    private static Image _Row(string pName, string pIcon, string pKey, int pCount, int pGoal)
    {
        // Done means exactly equal, so pCount is expected to stop at pGoal.
        bool isDone = pCount == pGoal;
        // N0 adds the current culture's group separators: 18240 of 30000 reads "18,240/30,000" in
        // English.
        var count = Ui.Text("Count", $"{pCount:N0}/{pGoal:N0}", Theme.Small);
        var gauge = Ui.Gauge("Gauge", width: 264, isDone ? ButtonColor.Gold : ButtonColor.Green, count);
        // The cast must come before the division, since 2 / 5 in integers is 0 and not .4. pGoal
        // must not be zero.
        gauge.Value = (float)pCount / pGoal;
        var claim = Ui.TextButton("Claim", ButtonColor.Green, width: 146, Theme.TouchTarget,
            "Achievement_Popup_Reward_Button", _ShowNotice);
        // An unfinished row keeps its button, only disabled, so all rows have the same layout.
        claim.Enabled = isDone;
        return Ui.ListRow(pName, width: 600, height: 108,
            Ui.Image("Card", "Common/card", 76, 80, Ui.Image("Icon", pIcon).Scaled(.56f).At(0, 3)).At(-246, 2),
            Ui.Label("Title", pKey, Theme.Label).LeftAligned(width: 320).At(-192, 24),
            gauge.At(-60, -20),
            claim.At(212, 2));
    }
}
