/*
 * Builds a scene that shows widgets side by side with sample contents and lets a person try them.
 * Register stores a factory; when it runs, it creates the managers and then calls _Screen, which
 * makes one Catalogue, binds the widgets' callbacks to it, fills in its two fields on the way and
 * attaches it last. OnCreate relies on those fields to fill the language list and the notice.
 * Choosing a language then fetches the texts again, and the buttons raise an alarm or open a
 * message box.
 */
using Climbrace.Game.App;
using Climbrace.Game.Data;
using Climbrace.Host;

namespace Climbrace.Game.Presentation;

/// <summary>Every look that returns, side by side, to see and to try: <c>./play --scene Catalogue</c>.</summary>
public sealed class Catalogue : Component
{
    private const string cFriend = "Finn";

    public Dropdown vLanguage = null!;
    public Text vNotice = null!;

    /// <summary>
    /// The factory is a lambda, so registering builds no objects. The scene brings its own managers
    /// because the callbacks use GameManager.main and open popups.
    /// </summary>
    public static void Register() => Scenes.Add("Catalogue", static () =>
    [
        AppTemplates.GameManager(),
        PresentationTemplates.SoundManager(),
        new SceneObject("PopUpManager").With(new PopUpManager()),
        _Screen(),
    ]);

    /// <summary>
    /// Both fields must be set by now. _Screen assigns them while it builds the tree, before it
    /// attaches this component.
    /// </summary>
    protected override void OnCreate()
    {
        var table = LocalizingTable.get;
        // Each language is named in its own words. The options follow the order of Enum.GetValues,
        // and an index is later cast straight to the enum, so the enum's values must run 0, 1, 2
        // and on without gaps.
        vLanguage.SetOptions(from language in Enum.GetValues<LocalizingLanguage>() select table.GetLocalizingText("OptionPanel_LanguageName", language));
        vLanguage.Value = (int)table.aLanguage;
        vNotice.Write(_FriendIsOnline());
    }

    /// <summary>
    /// Takes the index of the chosen option, which doubles as the enum value. The table must change
    /// first, because the texts are fetched from it afterwards.
    /// </summary>
    public void OnChooseLanguage(int pLanguage)
    {
        LocalizingTable.get.SetLanguage((LocalizingLanguage)pLanguage);
        // Inactive labels are included, or they would still show the former language when they
        // appear.
        foreach (var label in Object.AllInChildren<LocalizingText>(inactiveToo: true))
            label.UpdateText();
        // The notice is composed from a pattern and a name, so it is written again here.
        vNotice.Write(_FriendIsOnline());
    }

    /// <summary>
    /// OK leads on to the alarm, so this one button tries both kinds of message.
    /// </summary>
    public void OnClickAsk() => CommonPopup.MessageBox("", "Popup_Network_Error_Retry_Status", UIPopupState.CANCEL, UIPopupImageList.WARNING, pOKCallback: _ => OnClickTell());

    public void OnClickTell() => GameManager.main.vGameAlarm.RecvAlarm(SystemNoticeAlarm.NewInstance(_FriendIsOnline()));

    /// <summary>
    /// Puts the name in place of {0} in the current language's pattern. The result does not follow
    /// a later change of language; whoever displays it must ask again.
    /// </summary>
    private static string _FriendIsOnline() => string.Format(LocalizingTable.get.GetLocalizingText("Connected_Friend_Alarm"), cFriend);

    private static Catalogue _Screen()
    {
        // Created before the widgets, because their callbacks are bound to this instance.
        var one = new Catalogue();
        var tabs = new ToggleGroup();
        // The assignments to vLanguage and vNotice run while the arguments are evaluated, so both
        // are set before With attaches the component. The volume slider does nothing while there
        // is no sound manager.
        return Ui.Canvas("MainCanvas_Depth0",
                Ui.Image("Background", "LobbyStage/panorama"),
                Ui.RoundButton("Back", Paint.Blue, "Common/icon-back", one.OnClickTell).At(-298, 584),
                Ui.Ribbon("Title", 440, Ui.Title("GameTitle")).At(0, 584),
                Ui.RoundButton("Friends", Paint.Purple, "Common/icon-friends", one.OnClickTell).At(298, 584),
                Ui.Badge("Count", Ui.Text("Text", "5", 20)).At(328, 614),
                Ui.Counter("Gold", 220, Ui.Image("Icon", "Common/gold"), Ui.Text("Text", "12,450", 26)).At(-130, 500),
                Ui.Counter("Diamond", 220, Ui.Image("Icon", "Common/diamond"), Ui.Text("Text", "320", 26)).At(130, 500),

                Ui.Tab("Quests", "Ui_Quest", 214).In(tabs).At(-222, 424),
                Ui.Tab("Gifts", "Ui_Gift", 214).In(tabs).At(0, 424),
                Ui.Tab("Achievements", "Ui_Achievement", 214).In(tabs).At(222, 424),
                Ui.Image("Frame", "Common/frame", 696, 380, Ui.ScrollPanel("List", 656, 340, _List(one))).At(0, 200),

                Ui.TextButton("Ask", Paint.Green, 282, 94, "TempPanel_Ok", one.OnClickAsk).At(-148, -46),
                Ui.TextButton("Cancel", Paint.Grey, 282, 94, "Ui_Cancel", one.OnClickTell).At(148, -46),
                Ui.TextButton("Race", Paint.Gold, 282, 94, "Lobby_Enter_Stage_Button", one.OnClickTell, "Common/icon-swords").Sounding("CLICK_ENTER").At(-148, -150),
                Ui.PriceButton("Buy", Paint.Gold, 282, 94, one.OnClickTell, Ui.Image("Icon", "Common/diamond"), Ui.Text("Text", "280", 40)).At(148, -150),
                Ui.TextButton("Manage", Paint.Purple, 208, 88, "Popup_Friend_Management", one.OnClickTell, "Common/icon-trash").At(-222, -250),
                Ui.TextButton("TakeAll", Paint.Blue, 208, 88, "Ui_Gift_TakeAll", one.OnClickTell).At(0, -250),
                Ui.TextButton("Remove", Paint.Red, 208, 88, "Ui_Remove", one.OnClickTell).At(222, -250),

                Ui.Image("Speaker", "Common/icon-speaker").Scaled(.5f).At(-310, -346),
                Ui.Slider("Volume", "Common/slider", "Common/slider-fill", "Common/slider-thumb", 270, 8, volume => SoundManager.main?.SetMasterVolume(volume)).At(-130, -346),
                one.vLanguage = Ui.Choice("Language", 300, one.OnChooseLanguage).At(178, -346),
                Ui.Toggle("Reminder", "Common/toggle", "Common/toggle-on").At(-290, -440),
                Ui.Toggle("Agree", "Common/checkbox", "Common/checkbox-on").At(-180, -440),
                Ui.Input("Name", "Common/input", 440, 84).At(108, -440),

                Ui.Toast("Notice", one.vNotice = Ui.Text("Text")).At(0, -560),
                Ui.Group("CanvasTransRoot", PresentationTemplates.SystemNotice()).Stretch())
            .With(one);
    }

    /// <summary>
    /// Needs the component only to give the row's button its callback.
    /// </summary>
    private static ScrollView _List(Catalogue pOne) =>
        Ui.ScrollView("View", 600, 300, Ui.Column("Rows", 8,
            _Row("Ui_Quest", "10/10", 1, Paint.Gold, Ui.TextButton("Claim", Paint.Green, 146, 88, "Achievement_Popup_Reward_Button", pOne.OnClickTell))));

    /// <summary>
    /// pCount is only the caption and pValue only the fill, so the caller must keep them in step:
    /// "10/10" goes with 1.
    /// </summary>
    private static Image _Row(string pKey, string pCount, float pValue, Paint pPaint, Button pButton)
    {
        var gauge = Ui.Gauge("Gauge", 264, pPaint, Ui.Text("Count", pCount, 20)).At(-100, -24);
        gauge.Value = pValue;
        // The label is anchored and pivoted at its left edge, so its box runs from 64 to 444 of
        // the row's 600 units and titles of any length start at the same place.
        return Ui.ListRow("Row", 600, 108, gauge, pButton.At(216, 0),
            Ui.Label("Text", pKey, 24, Alignment.MiddleLeft).Sized(380, 40).Anchor(0, .5f).Pivot(0, .5f).At(64, 24));
    }
}
