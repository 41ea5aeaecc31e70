/*
 * Takes an account id from the input field and posts it as a friend request over HTTP. Submitting
 * the field and pressing the button both run OnRequestFriend, which trims the id and turns down
 * the player's own. The reply goes to _OnReply, which closes the popup and shows the outcome;
 * after a success it also notifies the socket.
 */
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;
using static Climbrace.Game.ServerClient.GameUserData.GameUserFriend;

namespace Climbrace.Game.Social;

/// <summary>Sends a friend request to the account id that the player enters.</summary>
public sealed class FindFriendPopup : PopUpManagerObject
{
    public InputField vInputAccountGUID = null!;
    public Text vMyAccountGUID = null!;

    /// <summary>
    /// Stays set once a request is sent, because the reply closes the popup. The check for the
    /// player's own id returns earlier, so the player can correct that entry and submit again.
    /// </summary>
    private bool mIsRequesting;

    protected override void OnCreate()
    {
        this.CheckLinks([vInputAccountGUID, vMyAccountGUID]);
        vInputAccountGUID.Submitted += OnRequestFriend;
    }

    protected override void OnStart()
    {
        vMyAccountGUID.Write(GameManager.main.aAccountGuid);
        vInputAccountGUID.Edit();
    }

    public void OnRequestFriend()
    {
        if (mIsRequesting)
            return;
        string target = vInputAccountGUID.Value.Trim();
        if (target == GameManager.main.aAccountGuid)
        {
            CommonPopup.Alert("Popup_CanNotRequest_MySelf", () => vInputAccountGUID.Alive()?.Edit());
            return;
        }

        mIsRequesting = true;
        GameManager.main.vHttpNetwork.Request_RequestFriend(
            target, GetRelationStatusString(ERELATION_STATUS.Request), (error, _) => _OnReply(target, error));
    }

    private void _OnReply(string pTarget, ERRCODE pError)
    {
        GameManager.main.vAnalytics.LogFriendInvite();
        // The player may have closed the popup while waiting. The messages below do not depend on
        // it and still appear.
        if (!IsDestroyed)
            OnClickDestroy();

        if (pError == ERRCODE.CANNOT_FIND_PVP_FRIEND)
            CommonPopup.MessageBox("", "Popup_NotFound_Friend", UIPopupState.OK, UIPopupImageList.WARNING);
        else if (pError == ERRCODE.CANNOT_CREATE_PVP_FRIEND)
            CommonPopup.MessageBox("", "Ui_Friends_Full", UIPopupState.OK, UIPopupImageList.WARNING);
        else if (pError == GameNetworkProtocol.cERROR_SUCCESS)
        {
            // The success text takes the id as an argument, so the box opens without a key and its
            // label is filled afterwards.
            CommonPopup.MessageBox("", pKey: null, UIPopupState.OK)
                ?.vMessageLabel.Localize("Popup_ReuqestFriend_Success", pTarget);
            GameSocketNetwork.main?.Request_AddFriend(pTarget, pIsMatching: 0);
        }
    }
}
