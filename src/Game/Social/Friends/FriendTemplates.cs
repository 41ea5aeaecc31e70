/*
 * Builds the friend list, its rows and its guide, and registers the templates that are looked up
 * by path. _FriendList puts the popup together from _Tabs, the scrolling list and _Footer, which
 * also fill the fields of the popup's FriendTitle. The row and the popups opened from the list
 * have no path: Templates.Of wraps their builders, and the results are stored in fields that the
 * components later instantiate. Counsel is generic, so a class derived from FriendCounsel can use
 * the same overlay.
 */
using Climbrace.Game.Matching;


namespace Climbrace.Game.Social;

/// <summary>The templates of the friend list, the popups around it and the nickname change.</summary>
public static partial class FriendTemplates
{
    /// <summary>
    /// Used for the grid's cell and for the row, so the two widths agree. A row is 108 high in a
    /// cell of 112, which leaves a gap of 4.
    /// </summary>
    private const float cRowWidth = 536;

    /// <summary>
    /// Must run before one of these three paths is requested.
    /// </summary>
    public static void Register()
    {
        Templates.Add(FriendListPopup.cPath, _FriendList);
        Templates.Add(ChoosePlayPopup.cPath, _Invitation);
        Templates.Add(NameChangePopup.cPath, _NameChange);
    }

    /// <summary>A guide overlay, initially hidden: the bird's speech, a spotlight on the target and the hand.</summary>
    public static T Counsel<T>(string pName, T pCounsel, INode pTarget, Text pWords, float pSpeechY)
        where T : FriendCounsel
    {
        var spotlight = Ui.Spotlight("Spotlight");
        spotlight.aTarget = pTarget;
        // FriendCounsel compares a tapped button with this object, so it must be the one under the
        // spotlight or a parent of the button.
        pCounsel.vTarget = pTarget.Object;
        var highlight = Ui.Group("Highlight", spotlight).Stretch().With(new CanvasGroup());
        var speech = Ui.BirdSpeech("Guide", pWords).At(0, pSpeechY).With(new CanvasGroup());
        // The order is the order of fading: the speech, the highlight, then the hand. A group
        // needs five steps of .2 and one more to move on to the next, so at .05 s a step the
        // groups start about .3 s apart. The hand has a CanvasGroup of its own so that it can come
        // last.
        pCounsel.vArrCanvasGroups = [speech, highlight, spotlight.vHand.With(new CanvasGroup())];
        // Close covers the whole overlay and receives the taps, including those on the highlighted
        // button. That is why OnClickCloseCounsel looks for the button under the pointer and
        // clicks it itself.
        return Ui.Group(pName, highlight, speech, Ui.Group("Close").Stretch().AsButton(pCounsel.OnClickCloseCounsel))
            .Stretch().Inactive().With(pCounsel);
    }

    private static FriendListPopup _FriendList()
    {
        var popup = new FriendListPopup
        {
            vFindFriendPopup = Templates.Of(_Search),
            vAcceptFriendPopup = Templates.Of(_NewFriend),
            vFriendListItem = Templates.Of(_Row),
            vScrollViewRecycleList = Ui.Grid("View", new ScrollViewRecycleList(), width: 0, height: 0,
                cell: new(cRowWidth, 112), columns: 1),
            vNoFriendText = Ui.Label("Empty", "NoFriend", size: 30).Tinted(Theme.Muted).Boxed(500, lines: 3),
        };
        // Kept in a variable because the button is needed twice, as a child of the popup and as
        // the target of the guide. A second call would create another button, and the guide would
        // point to one that is not in the popup.
        var find = _FindButton(popup.OnFindFriend);
        return Ui.Popup("Popup_FriendList", popup, Ui.Title("Ui_Friends"), height: 1005,
                _Tabs(popup).At(0, 374),
                Ui.ScrollPanel("List", width: 574, height: 580, popup.vScrollViewRecycleList.vScrollRect).At(0, 44),
                popup.vNoFriendText.At(0, -68).Inactive().WithChildren(
                    Ui.Image("Bench", "Friend/nobody").Scaled(1.3f).At(0, 170).Animated(UiMovement.Breathe(1.02f, 3))),
                _Footer(popup).At(0, -310),
                find.At(0, -432),
                popup.vCopiedNotice = Ui.Toast("Copied", width: 560, Ui.Label("Label", "Ui_Copied"))
                    .Animated(UiMovement.PopIn()).Inactive().Object)
            .WithChildren(popup.vFriendCounsel =
                Counsel("FriendCounsel", new FriendCounsel(), find, Ui.Label("Text", "Ui_Friends_Guide"), pSpeechY: -210));
    }

    private static SceneObject _Tabs(FriendListPopup pPopup)
    {
        var title = pPopup.vFriendTitle;
        var group = new ToggleGroup();
        // The friends tab starts checked, so GetCurrentTab gives E_LIST until a request switches
        // the tab in OnStart.
        title.vToggleList = Tab("Friends", "Ui_Friends", title.vIconListNew = Ui.AttentionMark("New"), isChecked: true);
        title.vToggleRequest =
            Tab("Requests", "Ui_Friends_Requests", title.vIconRequestNew = Ui.AttentionMark("New"), isChecked: false);
        return Ui.Group("Tabs", title.vToggleList.At(-138, 0), title.vToggleRequest.At(138, 0));

        Toggle Tab(string name, string key, Image mark, bool isChecked)
        {
            // The mark stays hidden until FriendListPopup.Init decides about it.
            var tab = Ui.Tab(name, key, width: 262).In(group).WithChildren(mark.Inactive());
            tab.IsChecked = isChecked;
            // Subscribed after the initial state is set. The other way round, checking the first
            // tab would call _OpenTab while the popup is still being built and parts of it are not
            // linked.
            tab.Changed += pPopup.OnToggleValueChanged;
            return tab;
        }
    }

    private static SceneObject _Footer(FriendListPopup pPopup)
    {
        var title = pPopup.vFriendTitle;
        // SetButtonRevive swaps these four sprites when the mode changes. The button below is
        // built with the purple sprite and the trash icon, which matches the initial state
        // E_NORNAL.
        title.vIconRevive = Ui.SpriteAt("Common/icon-trash");
        title.vIconReturn = Ui.SpriteAt("Common/icon-back");
        title.vImageNormal = Ui.SpriteAt("Common/button-purple");
        title.vImageRed = Ui.SpriteAt("Common/button-red");
        return Ui.Group("Footer",
            Ui.Label("IdLabel", "Ui_Friends_MyId", Theme.Small).Tinted(Theme.Muted).LeftAligned(250).At(-276, 36),
            Ui.Image("IdField", "Common/counter", 260, 60,
                title.vTextAccount = Ui.Text("MyId", size: 26).ShrinkToFit().LeftAligned(224).At(-110, 1)).At(-154, -10),
            Ui.RoundButton("Share", ButtonColor.Blue, "Common/icon-share", pPopup.OnSharing).At(26, 0),
            title.vButtonManagement = Ui.ColorButton("Manage", ButtonColor.Purple, 208, 88, pPopup.OnManagement,
                    Ui.IconLabel(208,
                        title.vIconManagement = Ui.Image("Icon", "Common/icon-trash", width: 44, height: 44),
                        title.vTextManagement = Ui.Label("Label", "Popup_Friend_Management", size: 26)))
                .At(184, 0));
    }

    /// <summary>
    /// The three panels overlap on the right side of the row, and FriendListItem.Init activates one
    /// of them. The play and erase buttons have the same size and place, so switching the mode
    /// seems to turn one into the other. With the row's centre as zero they reach from 129 to 261,
    /// inside the edge at 268.
    /// </summary>
    private static FriendListItem _Row()
    {
        // The shared left edge of the name, the presence line and the score. The name ends at -159
        // + 236 = 77, short of the buttons. The score may be wider, 284, because it ends at 125,
        // just before the play button at 129; it belongs to that panel and is hidden with it.
        const float textLeft = -159;
        const float textWidth = 236;
        var row = new FriendListItem { vRequestPlayPopup = Templates.Of(_Waiting) };
        var rect = Ui.ListRow("Friend", cRowWidth, height: 108,
            Ui.Portrait("Portrait", (row.vPortrait = MatchingTemplates.Face()).Object.Get<Image>()!,
                row.vFlag = Ui.Icon("Flag")).Scaled(.89f).At(-213, 4),
            row.vFacebookIcon = Ui.Image("Platform", "Profile/platform_social").Scaled(.42f).At(-181, 38),
            row.vNickname = Ui.PlayerName("Name", size: 27, textWidth).LeftAligned().At(textLeft, 30),
            row.vPresenceIcon = Ui.Image("Light", "Friend/offline").Scaled(.46f).At(textLeft + 13, -1),
            row.vLoginDate = Ui.Label("Presence", "Offline_Friend", size: 22).LeftAligned(textWidth).At(textLeft + 34, 0),
            row.vPanelRequest = Ui.Group("Request",
                Ui.RoundButton("Reject", ButtonColor.Red, "Common/icon-close", row.OnRequestReject).At(127, 2),
                Ui.RoundButton("Accept", ButtonColor.Green, "Common/icon-check", row.OnRequestAccept).At(221, 2)),
            row.vPanelFollowing = Ui.Group("Following",
                row.vTextScore = Ui.Text("Score", size: Theme.Small).Tinted(Theme.Muted)
                    .LeftAligned(284).At(textLeft, -27),
                Ui.ColorButton("Play", ButtonColor.Gold, 132, 88, row.OnRequestPlay,
                        row.vButtonDeco = Ui.Image("Icon", "Common/icon-swords").Scaled(.5f).At(0, 18),
                        Ui.Label("Label", "Ui_Menu_Match", Theme.Small).Boxed(124).At(0, -15))
                    .At(195, 2)),
            row.vPanelErase = Ui.Group("Managing",
                Ui.ColorButton("Erase", ButtonColor.Red, 132, 88, row.OnRequestErase,
                    Ui.Image("Icon", "Common/icon-trash").Scaled(.62f).At(0, 6)).At(195, 2)));
        // Both components must sit on the same object, because the delegates in FriendListPopup go
        // from one to the other with Object.Get: from the row to the list item on creation, and
        // back again on loading.
        rect.With(new ScrollViewRecycleListItem());
        return rect.With(row);
    }

    /// <summary>
    /// The list and the search popup share this look but not the action: in the list it opens the
    /// search, and there it sends the request.
    /// </summary>
    private static Button _FindButton(Action pClick) =>
        Ui.TextButton("Find", ButtonColor.Green, 430, Theme.ButtonHeight, "Ui_Friends_Find", pClick,
            "Common/icon-add-friend");
}
