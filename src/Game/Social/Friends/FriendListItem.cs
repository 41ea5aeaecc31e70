/*
 * Draws one record of the friend list and sends the player's decisions about it. FriendListPopup
 * calls Init each time a row is loaded with a record; after that OnUpdate watches the record's
 * vOnline and redraws the presence when it changes. Accepting, rejecting and erasing all pass
 * through _ChangeRelation, which sends the new relation over HTTP and runs the caller's follow-up
 * if the server agrees. The follow-ups change the list through FriendListPopup, which then loads
 * its rows again.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;
using static Climbrace.Game.ServerClient.GameUserData;
using static Climbrace.Game.ServerClient.GameUserData.GameUserFriend;
using static Climbrace.Game.Social.FriendListPopup.FriendTitle;

namespace Climbrace.Game.Social;

/// <summary>A recycled row of the friend list: a friend to invite or remove, or a request to answer.</summary>
public sealed class FriendListItem : Component
{
    public DownloadProfileImage vPortrait = null!;
    public Image vFlag = null!;
    public Image vFacebookIcon = null!;
    public Image vButtonDeco = null!;
    public Image vPresenceIcon = null!;
    public Text vNickname = null!;

    /// <summary>Shows whether the friend is online.</summary>
    public Text vLoginDate = null!;

    public Text vTextScore = null!;
    public SceneObject vPanelRequest = null!;
    public SceneObject vPanelFollowing = null!;
    public SceneObject vPanelErase = null!;
    public RequestPlayPopup vRequestPlayPopup = null!;

    public GameUserFriend aGameUserFriend { get; private set; } = null!;
    public FriendListPopup aFriendListPopup { get; private set; } = null!;
    /// <summary>
    /// The presence that is drawn now. It may lag behind the record's vOnline until the next
    /// OnUpdate.
    /// </summary>
    public bool aConnected { get; private set; }

    private const float cOfflineDecoAlpha = .4f;

    private static Color aEnableDecoColor => Color.White;
    private static Color aEnableEffectedColor => Color.Parse("#1F5076");
    private static Color aDisableDecoColor => Color.Parse("#1D1D1D");
    private static Color aDisableEffectedColor => Color.Parse("#3E291A");

    /// <summary>
    /// Blocks a further relation change from this row until the reply arrives, even if the row has
    /// been given another record meanwhile.
    /// </summary>
    private bool mIsRequesting;

    protected override void OnCreate() => this.CheckLinks(
    [
        vPortrait, vFlag, vFacebookIcon, vButtonDeco, vPresenceIcon, vNickname, vLoginDate, vTextScore, vPanelRequest,
        vPanelFollowing, vPanelErase, vRequestPlayPopup,
    ]);

    protected override void OnUpdate()
    {
        // The record is null until the first Init. Comparing with the drawn state makes the two
        // movements play once per change and not on each frame.
        if (aGameUserFriend is null || aConnected == aGameUserFriend.vOnline)
            return;
        aConnected = aGameUserFriend.vOnline;
        UpdateOnlineUI();
        vPresenceIcon.PlayMovement(UiMovement.Bump(1.8f));
        vButtonDeco.PlayMovement(UiMovement.Swing());
    }

    public void Init(FriendListPopup pFriendListPopup, GameUserFriend pGameUserFriend)
    {
        aFriendListPopup = pFriendListPopup;
        aGameUserFriend = pGameUserFriend;
        Object.Name = $"Friend{pGameUserFriend.vUserID}";
        // Ends the portrait's work for the previous friend before Show gives it the next one.
        Release();
        PlayerIdentity.OfFriend(pGameUserFriend).Show(vNickname, vFlag, vPortrait);
        vFacebookIcon.Object.Active = pGameUserFriend.vPlatformFriend;
        vTextScore.Write($"W: {pGameUserFriend.vWin} L: {pGameUserFriend.vLose} D: {pGameUserFriend.vDraw}");

        // One of the three panels is active at a time. A record that is not Following gets the
        // request panel in either mode; a Following one gets the erase panel while aReviveStat is
        // E_RED and the play panel otherwise.
        bool isFriend = pGameUserFriend.vRelationStatus == GetRelationStatusString(ERELATION_STATUS.Following);
        bool isManaging = pFriendListPopup.vFriendTitle.aReviveStat == E_REVIVE_STAT.E_RED;
        vPanelRequest.Active = !isFriend;
        vPanelFollowing.Active = isFriend && !isManaging;
        vPanelErase.Active = isFriend && isManaging;

        // The server reports the presence of friends only.
        vLoginDate.Object.Active = isFriend;
        vPresenceIcon.Object.Active = isFriend;
        // Taken over directly, so that OnUpdate finds no difference and a recycled row does not
        // play the movements for a friend whose presence has not changed.
        aConnected = pGameUserFriend.vOnline;
        UpdateOnlineUI();
    }

    public void Release() => vPortrait.StopProfileData();

    public void UpdateOnlineUI()
    {
        vLoginDate.Localize(aConnected ? "Connected_Friend" : "Offline_Friend")
            .Tinted(aConnected ? Theme.Success : Theme.Muted);
        vPresenceIcon.Sprite = Ui.SpriteAt(aConnected ? "Friend/online" : "Friend/offline");
        vButtonDeco.Color = aConnected ? aEnableDecoColor : aDisableDecoColor;
        vButtonDeco.Alpha = aConnected ? 1 : cOfflineDecoAlpha; // the tint alone gives a black silhouette
        // The panel is inactive while friends are being removed and on request rows, so the search
        // has to include inactive objects; otherwise it would find no button to set.
        var play = vPanelFollowing.InChildren<Button>(includeInactive: true)!;
        play.Enabled = aConnected;
        play.SetOutlineColor(aConnected ? aEnableEffectedColor : aDisableEffectedColor);
    }

    /// <summary>
    /// The record gets its new status before the refresh, because Init picks the row's panel from
    /// it. The update flag comes last and makes FriendListPopup fetch the list from the server, but
    /// not before the popup opened by OnAceeptFriend has gone from the top.
    /// </summary>
    public void OnRequestAccept() => _ChangeRelation(ERELATION_STATUS.Following, friend =>
    {
        friend.vRelationStatus = GetRelationStatusString(ERELATION_STATUS.Following);
        aFriendListPopup.RefreshFriendList();
        aFriendListPopup.OnAceeptFriend(friend);
        GameSocketNetwork.main?.Request_AcceptFriend(friend.vUserID);
        GameManager.main.vUserData.SetFriendListUpdate(true);
    });

    /// <summary>
    /// Declining a request sends the same Reject relation as removing a friend. Here the socket is
    /// not told.
    /// </summary>
    public void OnRequestReject() =>
        _ChangeRelation(ERELATION_STATUS.Reject, friend => aFriendListPopup.RemoveFriendItem(friend.vUserID));

    public void OnRequestErase() => _ChangeRelation(ERELATION_STATUS.Reject, friend =>
    {
        aFriendListPopup.RemoveFriendItem(friend.vUserID);
        GameSocketNetwork.main?.Request_AcceptFriend(friend.vUserID); // makes the other client fetch its list
    });

    public void OnRequestPlay()
    {
        if (PVPLobbyMgr.RequireClearTutorial()) // before the last tutorial win, the stage would start a tutorial match
            Scenes.Instantiate(vRequestPlayPopup).RequestPlay(aGameUserFriend);
    }

    /// <param name="pOnChanged">Receives the record, because the row may show another one by then.</param>
    private void _ChangeRelation(ERELATION_STATUS pStatus, Action<GameUserFriend> pOnChanged)
    {
        if (mIsRequesting)
            return;
        mIsRequesting = true;
        var friend = aGameUserFriend;
        string relation = GetRelationStatusString(pStatus);
        // For example, CANNOT_FIND_PVP_FRIEND after a Reject counts as done and the row goes away,
        // while the same error after an acceptance ends in the unknown error message. The lock is
        // released first, so the player can try again after a failure.
        GameManager.main.vHttpNetwork.Request_RequestFriend(friend.vUserID, relation, (error, _) =>
        {
            mIsRequesting = false;
            // A player who has deleted the account is on nobody's list any more.
            bool isGone = pStatus == ERELATION_STATUS.Reject && error == ERRCODE.CANNOT_FIND_PVP_FRIEND;
            if (error == GameNetworkProtocol.cERROR_SUCCESS || isGone)
                pOnChanged(friend);
            else if (error == ERRCODE.CANNOT_CREATE_PVP_FRIEND)
                CommonPopup.MessageBox("", "Ui_Friends_Full", UIPopupState.OK, UIPopupImageList.WARNING);
            else
                CommonPopup.MessageBox($"UNKNOWN ERROR : {error}", pKey: null, UIPopupState.OK, UIPopupImageList.WARNING);
        });
    }
}
