/*
 * Confirms which account was kept and then starts a new login. AccountChoicePopup creates it after
 * a successful mapping and calls Init, which fills the card and slides it in; OnClickDestroy
 * closes the popup and logs in with the stored SDK record.
 */
using Climbrace.Game.App;
using static Climbrace.Game.App.GamePlatformProtocol;
using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.Services;

/// <summary>Shows the account that the player kept. Closing it logs in again, to load that account's data.</summary>
public sealed class AccountCompletePopup : PopUpManagerObject
{
    public Image vIconPlatform = null!;
    public Text vTextPlatform = null!;
    public Text vTextName = null!;
    public Text vTextChar = null!;
    public Text vTextAcc = null!;
    public Text vTextDia = null!;
    public Text vTextGold = null!;
    public Sprite vIconGuest = null!;
    public SceneObject vCard = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks(
            [vIconPlatform, vTextPlatform, vTextName, vTextChar, vTextAcc, vTextDia, vTextGold, vIconGuest, vCard]);
    }

    public void Init(PLATFORM_TYPE pPlatformType, GameUserConflictInfo pChoiceConflictInfo)
    {
        bool isLinked = pPlatformType == PLATFORM_TYPE.FACEBOOK;
        // The template already carries the linked account's icon and label, so only the guest case
        // replaces them.
        if (!isLinked)
        {
            vIconPlatform.Sprite = vIconGuest;
            vTextPlatform.Localize("Popup_Account_Mapping_Guest");
        }

        var summary = new AccountChoicePopup.PlatformInfo
        {
            vTextName = vTextName,
            vTextChar = vTextChar,
            vTextAcc = vTextAcc,
            vTextDia = vTextDia,
            vTextGold = vTextGold,
        };
        AccountChoicePopup.SetData(summary, pChoiceConflictInfo);
        // The card starts from the side of the column it had in the choice popup: -142 for the
        // linked account, 142 for the guest.
        float column = isLinked ? -AccountTemplates.cColumnX : AccountTemplates.cColumnX;
        vCard.PlayMovement(UiMovement.SlideIn(column, 0, pSeconds: .6f));
    }

    public override void OnClickDestroy()
    {
        // A repeated click before the object is gone would start a second login.
        if (Object.IsPendingDestroy)
            return;
        Logger.Log($"OnClickDestroy - {this}");
        base.OnClickDestroy();
        GameManager.main.Login(GameManager.main.vDuduPlus.aDuduLoginInfo!, pIsRelogin: true);
    }
}
