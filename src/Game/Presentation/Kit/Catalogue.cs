using Climbrace.Game.App;

namespace Climbrace.Game.Presentation;

/// <summary>Every look that returns, side by side, to see and to try: <c>./play --scene Catalogue</c>.</summary>
public sealed class Catalogue : Component
{
    private const string cFriend = "Finn";

    public Toggle vFirstTab = null!, vAgree = null!, vRemind = null!;
    public Slider vVolume = null!;
    public LanguageDropdown vLanguage = null!;
    public InputField vName = null!;
    public Text vNotice = null!;

    public static void Register() => Scenes.Add("Catalogue", static () =>
    [
        .. AppTemplates.Managers(),
        _Screen(),
    ]);

    protected override void OnCreate()
    {
        vLanguage.aOnChangeDelegate = _WriteNotice;
        vFirstTab.IsChecked = vAgree.IsChecked = vRemind.IsChecked = true;
        vVolume.Value = SoundManager.main!.aMasterVolume;
        vName.Value = cFriend;
        _WriteNotice();
    }

    public void OnClickAsk() =>
        CommonPopup.MessageBox("", "Popup_Network_Error_Retry_Status", UIPopupState.CANCEL, UIPopupImageList.WARNING, pOKCallback: _ => OnClickTell());

    public void OnClickTell() => GameManager.main.vGameAlarm.RecvAlarm(SystemNoticeAlarm.NewInstance(_FriendIsOnline()));

    private void _WriteNotice() => vNotice.Write(_FriendIsOnline());

    private static string _FriendIsOnline() => string.Format(LocalizingTable.get.GetLocalizingText("Connected_Friend_Alarm"), cFriend);

    private static Catalogue _Screen()
    {
        var one = new Catalogue();
        var tabs = new ToggleGroup();
        return Ui.Canvas("MainCanvas_Depth0",
                Ui.Image("Background", "LobbyStage/panorama"),
                Ui.RoundButton("Back", ButtonColor.Blue, "Common/icon-back", one.OnClickTell).At(-298, 584),
                Ui.Ribbon("Title", 440, Ui.Title("GameTitle")).At(0, 584),
                Ui.RoundButton("Friends", ButtonColor.Purple, "Common/icon-friends", one.OnClickTell).At(298, 584),
                Ui.Badge("Count", Ui.Text("Text", "5", 20)).At(328, 614),
                Ui.Counter("Gold", 220, Ui.Image("Icon", "Common/gold"), Ui.Text("Text", "12,450", 26)).At(-130, 500),
                Ui.Counter("Diamond", 220, Ui.Image("Icon", "Common/diamond"), Ui.Text("Text", "320", 26)).At(130, 500),

                one.vFirstTab = Ui.Tab("Quests", "Ui_Quest", 214).In(tabs).At(-222, 424),
                Ui.Tab("Gifts", "Ui_Gift", 214).In(tabs).At(0, 424),
                Ui.Tab("Achievements", "Ui_Achievement", 214).In(tabs).At(222, 424),
                Ui.Image("Frame", "Common/frame", 696, 344, Ui.ScrollPanel("List", 656, 304, _List(one))).At(0, 218),

                Ui.TextButton("Ask", ButtonColor.Green, 282, 94, "TempPanel_Ok", one.OnClickAsk).At(-148, -10),
                Ui.TextButton("Cancel", ButtonColor.Grey, 282, 94, "Ui_Cancel", one.OnClickTell).At(148, -10),
                Ui.TextButton("Race", ButtonColor.Gold, 282, 94, "Lobby_Enter_Stage_Button", one.OnClickTell, "Common/icon-swords")
                    .WithSound("CLICK_ENTER").At(-148, -112),
                Ui.PriceButton("Buy", ButtonColor.Gold, 282, 94, one.OnClickTell, Ui.Image("Icon", "Common/diamond"), Ui.Text("Text", "280", 40)).At(148, -112),
                Ui.TextButton("Manage", ButtonColor.Purple, 208, 88, "Popup_Friend_Management", one.OnClickTell, "Common/icon-trash").At(-222, -210),
                Ui.TextButton("TakeAll", ButtonColor.Blue, 208, 88, "Ui_Gift_TakeAll", one.OnClickTell).At(0, -210),
                Ui.TextButton("Remove", ButtonColor.Red, 208, 88, "Ui_Remove", one.OnClickTell).At(222, -210),

                Ui.Image("Speaker", "Common/icon-speaker").Scaled(.5f).At(-310, -302),
                one.vVolume = Ui.Slider("Volume", 270, static volume => SoundManager.main?.SetMasterVolume(volume)).At(-136, -302),
                one.vLanguage = Ui.LanguageDropdown("Language", 300).At(182, -302),
                one.vName = Ui.InputField("Name", 552).At(-56, -390),
                Ui.RoundButton("Done", ButtonColor.Green, "Common/icon-check", one.OnClickTell).At(284, -390),
                one.vAgree = Ui.CheckBox("Agree").At(-300, -482),
                Ui.Label("AgreeText", "Ui_Agree", 26, Alignment.MiddleLeft).Sized(160, 60).Pivot(0, .5f).At(-256, -480),
                Ui.Bubble("Hint", 412, 88, new(.87f, 0), Ui.Label("Text", "Ui_League_Remind", 24)).At(126, -484),
                one.vRemind = Ui.Switch("Remind").At(282, -574),
                Ui.Toast("Notice", 560, one.vNotice = Ui.Text("Text")).At(-62, -578),
                Ui.Group("CanvasTransRoot", PresentationTemplates.SystemNotice()).Stretch())
            .With(one);
    }

    private static ScrollView _List(Catalogue pOne)
    {
        return Ui.ScrollView("View", 0, 0, Ui.Column("Rows", 8,
            Row("icon-quest", "Daily_Quest_Popup_Title", "10/10", 1, Claim()),
            Row("icon-height", "Ui_NewRecord", "18,240/30,000", .608f, Claim(isLocked: true)),
            Row("icon-gift", "Shop_Category_Offer", "2/5", .4f,
                Ui.PriceButton("Buy", ButtonColor.Gold, 146, 88, pOne.OnClickTell, Ui.Image("Icon", "Common/gold", 40, 40), Ui.Text("Text", "500", 28))),
            Row("icon-trophy", "Ui_League_Last", "3/3", 1, Claim())));

        Button Claim(bool isLocked = false)
        {
            var button = Ui.TextButton("Claim", ButtonColor.Green, 146, 88, "Achievement_Popup_Reward_Button", pOne.OnClickTell);
            button.Enabled = !isLocked;
            return button;
        }

        static Image Row(string icon, string key, string count, float value, Button button)
        {
            var gauge = Ui.Gauge("Gauge", 264, value < 1 ? ButtonColor.Green : ButtonColor.Gold, Ui.Text("Count", count, 20));
            gauge.Value = value;
            return Ui.ListRow("Row", 600, 108,
                Ui.Image("Card", "Common/card", 76, 80, Ui.Image("Icon", "Common/" + icon).Scaled(.56f).At(0, 3)).Anchor(0, .5f).At(54, 2),
                Ui.Label("Title", key, 24, Alignment.MiddleLeft).Sized(320, 36).Anchor(0, .5f).Pivot(0, .5f).At(108, 24),
                gauge.Anchor(0, .5f).At(240, -20),
                button.Anchor(1, .5f).At(-88, 2));
        }
    }
}
