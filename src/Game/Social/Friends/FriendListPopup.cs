/*
 * Shows the friends or the incoming requests in a recycling list and keeps it up to date. Init
 * sets the controls and ends in _FillList, which picks the records for the current tab and mode;
 * the list then calls back to bind each row to its record by index. Opening a tab, toggling
 * management and refreshing after a change all lead to _FillList. OnUpdate polls the update flag
 * in the user data and calls _Fetch when the rows may change. Replies can arrive after the popup
 * has closed, so the methods they call check IsDestroyed.
 */
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.ServerClient.GameUserData;
using static Climbrace.Game.Social.FriendListPopup.FriendTitle;

namespace Climbrace.Game.Social;

/// <summary>
/// Lists the player's friends or incoming requests. It is the only popup over which an invitation may be shown.
/// </summary>
public sealed partial class FriendListPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_FriendList";

    private const float cRowStaggerSeconds = .04f;
    private const float cCopiedNoticeSeconds = 1.8f;

    /// <summary>
    /// Widens a part from zero to its full width at constant height, so a button seems to turn
    /// over.
    /// </summary>
    private static readonly UiMovement cFlip = new(.18f, static (pose, t) => pose.Scaled(t, 1));

    public FindFriendPopup vFindFriendPopup = null!;
    public AcceptFriendPopup vAcceptFriendPopup = null!;
    public FriendListItem vFriendListItem = null!;
    public ScrollViewRecycleList vScrollViewRecycleList = null!;
    public FriendCounsel vFriendCounsel = null!;
    public Text vNoFriendText = null!;
    public SceneObject vCopiedNotice = null!;
    public readonly FriendTitle vFriendTitle = new();

    /// <summary>The records of the current tab, by row index.</summary>
    public List<GameUserFriend> aGameUserFriendList { get; private set; } = [];

    private static GameUserData aUser => GameManager.main.vUserData;

    private Routine? mHideCopiedNotice;
    /// <summary>
    /// Remembers that an update is waiting, so that the obstacle is logged once and not on each
    /// frame.
    /// </summary>
    private bool mIsFetchHeld;

    protected override void OnCreate()
    {
        this.CheckLinks(
        [
            vFindFriendPopup, vAcceptFriendPopup, vFriendListItem, vScrollViewRecycleList, vFriendCounsel,
            vNoFriendText, vCopiedNotice,
        ]);
        vFriendTitle.CheckInspector(this);
        // Both delegates have to be in place before _FillList first asks for rows. The second one
        // indexes aGameUserFriendList, so that list must match the count given to
        // InitRecycleListItems.
        vScrollViewRecycleList.aOnCreateListItemDelegate = content =>
            Scenes.Instantiate(vFriendListItem, content).Object.Get<ScrollViewRecycleListItem>()!;
        vScrollViewRecycleList.aOnItemLoadedDelegate = item =>
            item.Object.Get<FriendListItem>()!.Init(this, aGameUserFriendList[item.aRecycleListIndex]);
    }

    protected override void OnStart()
    {
        // The list takes its number of rows from the viewport's height.
        Layout.ArrangeAll();
        // Checking the request toggle raises its change event, which reaches _OpenTab through
        // OnToggleValueChanged. The friends tab is already checked and raises nothing, so it is
        // opened directly.
        if (aUser.aHasFriendRequest)
            vFriendTitle.vToggleRequest.IsChecked = true;
        else
            _OpenTab();
        vFriendCounsel.Init(); // only now, because a refresh would hide it unread
    }

    protected override void OnUpdate()
    {
        if (!aUser.aIsFriendUpdated)
            return;

        // The rows must not change under a popup that belongs to one of them, or while the player removes friends.
        string? obstacle =
            PopUpManager.main?.PeekItem() != this ? "another popup opened. update friend list - "
            : vFriendTitle.aReviveStat == E_REVIVE_STAT.E_RED ? "editing friend list - "
            : null;
        // Suppose the flag is raised while the search popup is open: the first frame logs the
        // obstacle, later frames stay silent, and the first frame after closing fetches. The flag
        // stays set in the meantime, so the update is not lost.
        if (obstacle is null)
            _Fetch();
        else if (!mIsFetchHeld)
            Logger.Log(obstacle + this);
        mIsFetchHeld = obstacle is not null;
    }

    /// <summary>
    /// The request tab overrides pStat with E_DISABLE. The state must be set before _FillList,
    /// which chooses the records by it.
    /// </summary>
    public void Init(E_REVIVE_STAT pStat)
    {
        vFriendTitle.SetIconListNew(false);
        vFriendTitle.SetIconRequestNew(aUser.aHasFriendRequest);
        vFriendTitle.SetAccount(GameManager.main.aAccountGuid);
        vFriendTitle.SetButtonRevive(vFriendTitle.GetCurrentTab() == E_TAB.E_REQUEST ? E_REVIVE_STAT.E_DISABLE : pStat);
        _FillList();
    }

    /// <summary>Does nothing once the popup is closed, so that a late reply may call it.</summary>
    public void RefreshFriendList()
    {
        if (!IsDestroyed)
            Init(vFriendTitle.aReviveStat);
    }

    public void ClearItem() => vScrollViewRecycleList.ClearRecycleList();

    /// <summary>
    /// The user data changes even if the popup has closed; only the redraw is skipped then.
    /// </summary>
    public void RemoveFriendItem(string pUserID)
    {
        aUser.RemoveFriend(pUserID);
        RefreshFriendList();
    }

    public void OnAceeptFriend(GameUserFriend pGameUserFriend)
    {
        if (!IsDestroyed)
            Scenes.Instantiate(vAcceptFriendPopup).Init(pGameUserFriend);
    }

    public void OnToggleValueChanged(bool pIsOn)
    {
        // A change of tabs raises the event on both toggles.
        if (pIsOn)
            _OpenTab();
    }

    public void OnManagement()
    {
        if (vFriendTitle.aReviveStat == E_REVIVE_STAT.E_DISABLE)
            return;
        bool isManaging = vFriendTitle.aReviveStat == E_REVIVE_STAT.E_RED;
        vFriendTitle.SetButtonRevive(isManaging ? E_REVIVE_STAT.E_NORNAL : E_REVIVE_STAT.E_RED);
        _FillList();
        // Runs after the refill, when the rows already show their new panel. The search leaves out
        // inactive objects, so it finds the play or the erase button, whichever is visible.
        _AnimateRows(cFlip, static row => row.Object.InChildren<Button>()!);
    }

    public void OnFindFriend() => Scenes.Instantiate(vFindFriendPopup);

    /// <summary>A desktop has no share sheet, so the invitation goes to the clipboard.</summary>
    public void OnSharing()
    {
        string key = OperatingSystem.IsIOS() ? "Share_Desc_IOS" : "Share_Desc_AOS";
        Device.Process.Clipboard =
            LocalizingTable.get.FormatLocalizingText(key, GameManager.main.aAccountGuid);
        // Without this, the timer of an earlier tap would hide the notice too soon after a second
        // one.
        mHideCopiedNotice?.Stop();
        vCopiedNotice.Active = true;
        mHideCopiedNotice = RunLater(() => vCopiedNotice.Active = false, cCopiedNoticeSeconds);
    }

    private void _OpenTab()
    {
        Init(E_REVIVE_STAT.E_NORNAL);
        _AnimateRows(UiMovement.SlideIn(0, -40), static row => row);
    }

    private void _FillList()
    {
        ClearItem();
        // With two platform friends and three others, the normal mode lists five rows, platform
        // friends first. E_RED lists the three others, so platform friends cannot be removed here.
        aGameUserFriendList = vFriendTitle.aReviveStat switch
        {
            E_REVIVE_STAT.E_DISABLE => aUser.aPlayerRequestFriendList,
            E_REVIVE_STAT.E_RED => aUser.aPlayerFollowingNotPlatformFriendList,
            _ => [.. aUser.aPlayerFollowingPlatformFriendList, .. aUser.aPlayerFollowingNotPlatformFriendList],
        };
        vScrollViewRecycleList.InitRecycleListItems(aGameUserFriendList.Count);
        vNoFriendText.Localize(vFriendTitle.GetCurrentTab() == E_TAB.E_REQUEST ? "NoRequestFriend" : "NoFriend");
        vNoFriendText.Object.Active = aGameUserFriendList.Count == 0;
    }

    private void _AnimateRows(UiMovement pMovement, Func<INode, INode> pPartOfRow)
    {
        // Stops at the first index that has no active row, so rows that are not on show are left
        // alone. Each row starts .04 s after the one above it: the first at once, the sixth after
        // .2 s.
        for (int i = 0; vScrollViewRecycleList.FindRecycleListItem(i) is { Object.Active: true } row; i++)
            pPartOfRow(row).PlayMovement(pMovement.After(i * cRowStaggerSeconds));
    }

    private void _Fetch()
    {
        // Cleared before the request goes out, so that the next frames do not send it again. An
        // update reported while the reply is under way sets the flag anew and leads to another
        // fetch.
        aUser.SetFriendListUpdate(false);
        GameManager.main._Request_FriendList(isFetched =>
        {
            // The new records are all offline.
            if (isFetched)
                GameSocketNetwork.main?.Request_ConnectedFriends();
            RefreshFriendList();
        });
    }
}
