/*
 * Builds the choice popup and its confirmation popup in code. Both use _Card, which creates the
 * widgets of one account and stores them in the PlatformInfo it is given, so that the popup can
 * write to them later. Choice wraps two such cards as selectable columns; _Complete uses a single
 * card and copies its texts into the popup's own fields.
 */
using static Climbrace.Game.Services.AccountChoicePopup;

namespace Climbrace.Game.Services;

/// <summary>The two popups of an account conflict.</summary>
public static class AccountTemplates
{
    /// <summary>From the centre of the popup to the centre of each account's card.</summary>
    public const float cColumnX = 142;

    private const float cHeight = 860;
    private const float cCardY = -14;

    public static AccountChoicePopup Choice()
    {
        // The confirmation template travels with this popup, which instantiates it once the server
        // has accepted the choice.
        var popup = new AccountChoicePopup { vActiveCloseBtn = false, vAccountCompletePopup = Templates.Of(_Complete) };
        var group = new ToggleGroup();
        var linked = _Column("Linked", popup.vFaceBookInfo, "Profile/platform_social", "Ui_Account_Facebook", group);
        var guest = _Column("Guest", popup.vGuestInfo, "Profile/platform_guest", "Popup_Account_Mapping_Guest", group);
        // The linked account is preselected before OnToggle is attached, so the handler does not
        // run for it. That is why the guest decoration is hidden by hand below.
        popup.vFaceBookInfo.vToggle.IsChecked = true;
        popup.vFaceBookInfo.vToggle.Changed += popup.OnToggle;
        popup.vGuestInfo.vToggleDeco.Inactive();
        return Ui.Popup("Popup_AccountChoice", popup, Ui.Title("Comm_PopUp_Title"), cHeight,
            _Message("Ui_Account_Choice"),
            linked.At(-cColumnX, cCardY),
            guest.At(cColumnX, cCardY),
            Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickChoice).At(0, -358));
    }

    private static AccountCompletePopup _Complete()
    {
        // Only a carrier for the widgets that _Card creates; the popup keeps the texts but not
        // this object.
        var summary = new PlatformInfo();
        var popup = new AccountCompletePopup { vActiveCloseBtn = false };
        popup.vIconGuest = Ui.SpriteAt("Profile/platform_guest")!;
        // The icon and label are assigned inside the argument list because the popup needs the
        // same instances that go into the card: Init swaps them for the guest.
        popup.vCard = _Card("Kept", summary,
            popup.vIconPlatform = Ui.Image("Icon", "Profile/platform_social"),
            popup.vTextPlatform = Ui.Label("Platform", "Ui_Account_Facebook", size: 22)).Object;
        // These copies must follow _Card, which replaces the text fields of the summary. Taken
        // earlier, they would not refer to the widgets on screen.
        popup.vTextName = summary.vTextName;
        popup.vTextChar = summary.vTextChar;
        popup.vTextAcc = summary.vTextAcc;
        popup.vTextDia = summary.vTextDia;
        popup.vTextGold = summary.vTextGold;
        return Ui.Popup("AccountCompletePopup", popup, Ui.Title("Comm_PopUp_Title"), cHeight,
            Ui.Rays("Rays", scale: 1.1f).At(0, 10),
            _Message("Ui_Account_Complete"),
            popup.vCard.At(0, cCardY).WithChildren(Ui.Stamp("Stamp", "Shop/stamp_done").Sized(84, 84).At(0, -208)),
            Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickDestroy).At(0, -358));
    }

    private static Text _Message(string pKey) => Ui.Label("Message", pKey).Boxed(540, lines: 2).At(0, 306);

    /// <summary>
    /// The whole card acts as a button that checks its own toggle, so a player need not hit the
    /// small box. The toggle is created here and not in _Card, since the confirmation card offers
    /// no choice.
    /// </summary>
    private static Button _Column(string pName, PlatformInfo pInfo, string pIcon, string pKey, ToggleGroup pGroup) =>
        _Card(pName, pInfo, Ui.Image("Icon", pIcon), Ui.Label("Platform", pKey, size: 22))
            .WithChildren(pInfo.vToggle = Ui.CheckBox("Keep").In(pGroup).At(0, -212))
            .AsButton(() => pInfo.vToggle.IsChecked = true);

    /// <summary>
    /// Fills each field of pInfo except vToggle while it builds the children. The selection frame
    /// is 16 units larger than the card both ways (284 by 536 against 268 by 520), so it shows as
    /// an 8 unit border when centred.
    /// </summary>
    private static Image _Card(string pName, PlatformInfo pInfo, Image pIcon, Text pPlatform) =>
        Ui.Image(pName, "Common/card", width: 268, height: 520,
            pInfo.vToggleDeco = Ui.Image("Selected", "Common/card-selected", width: 284, height: 536)
                .Animated(UiMovement.Bump(1.04f)),
            pIcon.Scaled(.95f).At(0, 196),
            pPlatform.Boxed(240, lines: 2).At(0, 124),
            pInfo.vTextName = Ui.PlayerName("Name", Theme.Heading, width: 240).Tinted(Theme.Gold).At(0, 78),
            _Counter("Characters", "Common/icon-character", pInfo.vTextChar = _Number()).At(8, 28),
            _Counter("Accessories", "Common/icon-accessory", pInfo.vTextAcc = _Number()).At(8, -26),
            _Counter("Diamonds", "Common/diamond", pInfo.vTextDia = _Number()).At(8, -80),
            _Counter("Gold", "Common/gold", pInfo.vTextGold = _Number()).At(8, -134));

    private static Text _Number() => Ui.Text("Amount");

    /// <summary>
    /// The amount shrinks to fit, so that long totals stay inside the fixed width of the counter.
    /// </summary>
    private static Image _Counter(string pName, string pIcon, Text pAmount) =>
        Ui.Counter(pName, width: 230, Ui.Image("Icon", pIcon, 48, 48), pAmount.ShrinkToFit(23)).Scaled(.9f);
}
