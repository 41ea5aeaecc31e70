/*
 * Ends the player's session or removes the account, in both cases through callbacks. Deletion
 * passes two warnings, _WarnOfDeletion with a different text and next step each time, before
 * _DeleteAccount sends the request. After the reply the app quits, whether the deletion succeeded
 * or not.
 */
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Game.Lobby;

// Logging out and deleting the account.
public sealed partial class OptionManager
{
    public void OnClickLogOut()
    {
        Logger.Log("LogOut");
        // The game logs out only in the platform's callback, so the platform's logout comes first.
        aManager.GetMyPlatformProtocol()!.OnLogout(_ => aManager.LogOut());
    }

    public void OnClickUnRegist()
    {
        Logger.Log("UnRegist");
        _WarnOfDeletion("회원 탈퇴 경고", "PopupUnRegist_Warn", _ConfirmDeletion);
    }

    private void _ConfirmDeletion()
    {
        var box = _WarnOfDeletion("회원탈퇴 확인", "PopupUnRegist_Confirm", _DeleteAccount);

        // The buttons change sides, so that a double click cannot confirm both steps.
        box?.vArrButtons[(int)UIPopupState.OK].Transform.SiblingIndex = 0;
    }

    private void _DeleteAccount()
    {
        Logger.Log("PopupUnRegist_Confirm - ok");
        aManager.aNetworkProtocol.Request_UnRegist((error, _) =>
        {
            Logger.Log($"{Object.Name} : Request_UnRegist : unregist Response Delegate");
            if (error == cERROR_SUCCESS)
            {
                aManager.QuitApp(0);
                return;
            }
            // Both answers lead to Quit, so the player cannot return to the game from this
            // message.
            CommonPopup.MessageBox("회원탈퇴 실패 경고", "PopupUnRegist_Fail", UIPopupState.OK, UIPopupImageList.WARNING,
                pOKCallback: Quit, pCancelCallback: Quit);
        });

        static void Quit(UIPopupState answer) => aManager.QuitApp(0);
    }

    private static CommonPopup? _WarnOfDeletion(string pMessage, string pKey, Action pOnConfirm)
    {
        var box = CommonPopup.MessageBox(pMessage, pKey, UIPopupState.CANCEL, UIPopupImageList.WARNING,
            pOKCallback: _ => pOnConfirm(), pCancelCallback: _ => Logger.Log($"{pKey} - cancel"));
        // Marks the confirming button red. If no box was created, the styling is skipped and the
        // caller receives null.
        box?.vArrButtons[(int)UIPopupState.OK].Sprite = Ui.SpriteAt("Common/button-red");
        return box;
    }
}
