/*
 * Builds the small popups about friends, matches and the nickname. Each method creates its
 * component, lays out the content and fills the component's fields on the way, by assignments and
 * out arguments inside the call to _Dialog. _Dialog adds the title, the panel and the place for
 * the buttons, so these popups share one frame. _Answers, _WingedPortrait, _Sentence and _Heart
 * supply the parts that several of them use.
 */
using Climbrace.Game.Matching;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.Social;

// The small popups: a panel above one or two buttons.
public static partial class FriendTemplates
{
    private const int cMaxIdLength = 40;

    /// <summary>The matching scene's question about the opponent's friend request.</summary>
    public static ChooseFriendPopup FriendRequest()
    {
        var popup = new ChooseFriendPopup();
        // ChooseFriendPopup is not used as the frame here: a plain PopUpManagerObject carries the
        // settings for the close button and the back key, and the component is attached to the
        // finished dialog.
        var frame = new PopUpManagerObject { vActiveCloseBtn = false, vIgnoreBackBtn = true };
        return _Dialog("ChooseFriendPopup", frame, "Ui_Friends",
                _Answers(popup.OnRequestReject, popup.OnRequestAccept, ButtonColor.Green),
                _WingedPortrait(out popup.vPortrait, out popup.vFlag).Scaled(1.12f).At(0, 64),
                _Heart(.8f).Rotated(10).At(-190, 40).Animated(UiMovement.Breathe(1.15f, .9f)),
                _Heart(.8f).Rotated(-10).At(190, 40).Animated(UiMovement.Breathe(1.15f, .9f)),
                popup.vNickname = _Sentence(Theme.Heading).Tinted(Theme.Gold).At(0, -108))
            .With(popup);
    }

    private static FindFriendPopup _Search()
    {
        // The field is made first because its length limit has to be set before it goes into the
        // layout. The button and the field's own submit event both lead to OnRequestFriend.
        var popup = new FindFriendPopup { vInputAccountGUID = Ui.InputField("Input", width: 470) };
        popup.vInputAccountGUID.MaxLength = cMaxIdLength;
        return _Dialog("FindFriendPopup", popup, "Ui_Friends_Find", _FindButton(popup.OnRequestFriend),
            Ui.Image("Magnifier", "Common/icon-search").Scaled(.9f).At(0, 116).Animated(UiMovement.Sway(12, 2)),
            popup.vInputAccountGUID.At(0, 28),
            Ui.Label("Hint", "Ui_Friends_Bots", Theme.Small).Tinted(Theme.Muted).Boxed(500, lines: 2).At(0, -48),
            Ui.Label("IdLabel", "Ui_Friends_MyId", size: 22).Tinted(Theme.Muted).Boxed(500).At(0, -99),
            popup.vMyAccountGUID = Ui.Text("MyId", size: 30).Tinted(Theme.Gold).At(0, -134));
    }

    private static AcceptFriendPopup _NewFriend()
    {
        var popup = new AcceptFriendPopup();
        // At t = 0 a heart is 40 below its place and invisible, at .5 it is 5 below and fully
        // opaque, and at 1 it is 30 above and invisible again. Each round starts and ends unseen,
        // so the jump back does not show. The second heart starts .7 s later to keep the two out
        // of step.
        var rise = new UiMovement(1.6f, static (pose, t) => pose.Moved(0, 70 * t - 40).Faded(MathF.Sin(t * MathF.PI)));
        return _Dialog("AcceptFriendPopup", popup, "Ui_Friends",
            Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickDestroy),
            Ui.Rays("Rays", scale: .6f, alpha: .6f).At(0, 40),
            _WingedPortrait(out popup.vPortrait, out popup.vFlag).Scaled(1.1f).At(0, 46).Animated(UiMovement.PopIn()),
            _Heart(.6f).Rotated(14).At(-110, 120).Animated(rise.Every(1.6f)),
            _Heart(.44f).Rotated(-12).At(114, 124).Animated(rise.After(.7f).Every(1.6f)),
            popup.vNickname = Ui.PlayerName("Name", size: 36, width: 490).Tinted(Theme.Gold).At(0, -106));
    }

    // The back key would skip the cancellation, and the socket would refuse all further invitations.
    private static RequestPlayPopup _Waiting()
    {
        var popup = new RequestPlayPopup { vActiveCloseBtn = false, vIgnoreBackBtn = true };
        // The time label is a child of the clock image, so vRemainTime is assigned while the
        // image's arguments are evaluated.
        return _Dialog("RequestPlayPopup", popup, "Ui_Menu_Match",
            Ui.MainButton("Cancel", "Ui_Cancel", popup.OnCancelRequest, ButtonColor.Grey),
            _WingedPortrait(out popup.vPortrait, out popup.vFlag).At(0, 78).Animated(UiMovement.Bob(0, 5, pSeconds: 2)),
            popup.vTextRequestPlay = _Sentence(Theme.Body).At(0, -46),
            Ui.Image("Clock", "Common/time", 170, 88, popup.vRemainTime = Ui.Text("Time", "00:50", Theme.Title).At(0, 2))
                .At(0, -124));
    }

    // The back key would leave the friend without an answer, and the top bar would show no further invitations.
    private static ChoosePlayPopup _Invitation()
    {
        // The close button is off as well, which leaves the two answer buttons as the ways out and
        // so makes sure that _Answer runs.
        var popup = new ChoosePlayPopup { vActiveCloseBtn = false, vIgnoreBackBtn = true };
        return _Dialog("Popup_ChoosePlay", popup, "Ui_Menu_Match",
            _Answers(popup.OnRequestReject, popup.OnRequestAccept, ButtonColor.Gold),
            Ui.Rays("Rays", scale: .6f, alpha: .6f).At(0, 40),
            _WingedPortrait(out popup.vPortrait, out popup.vFlag).Scaled(1.12f).At(0, 54).Animated(UiMovement.DropIn()),
            Swords(side: -1),
            Swords(side: 1),
            popup.vNickname = _Sentence(Theme.Heading).Tinted(Theme.Gold).At(0, -108));

        // The sign of side mirrors the whole movement: -1 puts the swords at x = -196, with an
        // offset of -50 for the slide and -20 for the swing, and 1 gives the opposite values. The
        // swing waits .3 s for the slide and then repeats every 2 s.
        static Image Swords(int side) =>
            Ui.Image("Swords", "Common/icon-swords").Scaled(.9f).At(side * 196, 54)
                .Animated(UiMovement.SlideIn(side * 50, 0), UiMovement.Swing(side * 20).After(.3f).Every(2));
    }

    private static NameChangePopup _NameChange()
    {
        // One image serves twice: DownloadProfileImage is attached to it, and Ui.Portrait puts the
        // same image into the frame. A separate image in the frame would not show what the
        // component loads.
        var face = Ui.Image("Face", "Profile/portrait_1");
        var popup = new NameChangePopup { vPortrait = face.With(new DownloadProfileImage()) };
        // The callback captures popup, so the field can be created only after popup has been
        // assigned and not in its initializer.
        popup.vInputName = Ui.InputField("Input", width: 500, ended: _ => popup.OnEditEnd());
        // The limit comes from the protocol's own constant, so the field and the request rules
        // cannot drift apart.
        popup.vInputName.MaxLength = RequestLimits.cMaxNicknameLength;
        return _Dialog("Popup_ChangeName", popup, "Ui_ChangeName",
            Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickChangeName),
            Ui.Portrait("Portrait", face, isLocalPlayer: true).Scaled(1.25f).At(0, 92),
            popup.vInputName.At(0, -30),
            Ui.TouchArea("Edit", Theme.TouchTarget, Theme.TouchTarget, Ui.Image("Icon", "Common/icon-pencil").Scaled(.6f))
                .AsButton(popup.NameChangeRefocus).At(214, -26),
            popup.vTextWarning = Ui.Label("Hint", "PopUp_NameChange_Info", size: 26).Boxed(500, lines: 2).At(0, -116));
    }

    /// <summary>
    /// C# evaluates the arguments before the call, so the component's fields are already linked
    /// when Ui.Popup receives it. Content is placed relative to the panel: something at y = -108
    /// ends up at -96 in the popup, because the panel sits 12 above the centre. The panel's lower
    /// edge is at 12 - 170 = -158, and the buttons are centred below it at -205.
    /// </summary>
    private static T _Dialog<T>(
        string pName, T pPopup, string pTitleKey, INode pButtons, params ReadOnlySpan<INode> pContent)
        where T : PopUpManagerObject =>
        Ui.Popup(pName, pPopup, Ui.Title(pTitleKey), height: 545,
            Ui.Panel("Panel", width: 530, height: 340, pContent).At(0, 12),
            pButtons.At(0, -205));

    private static SceneObject _Answers(Action pReject, Action pAccept, ButtonColor pAcceptColor) =>
        Ui.Group("Buttons",
            Ui.MainButton("Reject", "Ui_Reject", pReject, ButtonColor.Grey).At(-148, 0),
            Ui.MainButton("Accept", "Ui_Accept", pAccept, pAcceptColor).At(148, 0));

    /// <summary>
    /// The out parameters hand the caller the same objects that go into the group, ready for the
    /// popup's fields. The flag's centre is near the lower right corner of the face, which reaches
    /// 60 from the middle.
    /// </summary>
    private static SceneObject _WingedPortrait(out DownloadProfileImage pFace, out Image pFlag) =>
        Ui.Group("Portrait",
            pFace = MatchingTemplates.Face().Sized(120, 120),
            Ui.Image("Frame", "Profile/frame_other"),
            pFlag = Ui.Icon("Flag").Sized(62, 44).At(56, -58));

    /// <summary>
    /// Names and translations differ in length, so the text shrinks to stay within two lines of
    /// 500.
    /// </summary>
    private static Text _Sentence(float pSize) => Ui.Text("Message", size: pSize).ShrinkToFit().Boxed(500, lines: 2);

    private static Image _Heart(float pScale) => Ui.Image("Heart", "Common/icon-heart").Scaled(pScale);
}
