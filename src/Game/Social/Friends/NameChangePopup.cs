/*
 * Sends a nickname typed by the player to the server and, on success, stores the name found in the
 * reply. OnCreate routes the field's Submitted event to OnClickChangeName, and OnStart fills the
 * field with the present name. CheckName and OnEditEnd both end in _ShowVerdict, which sets
 * aIsInvalid together with the warning's text and color, and OnClickChangeName reads that flag
 * before it sends anything.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.Presentation.Spawner.E_FONT_COLOR;

namespace Climbrace.Game.Social;

/// <summary>Lets the player change the nickname that other players see.</summary>
public sealed class NameChangePopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_ChangeName";

    public InputField vInputName = null!;
    public Text vTextWarning = null!;
    public DownloadProfileImage vPortrait = null!;

    /// <summary>Never cleared, because any reply closes the popup.</summary>
    public bool aIsRequesting { get; private set; }

    public bool aIsInvalid { get; private set; }

    protected override void OnCreate()
    {
        this.CheckLinks([vInputName, vTextWarning, vPortrait]);
        vInputName.Submitted += OnClickChangeName;
    }

    protected override void OnStart()
    {
        var player = PlayerIdentity.aLocalPlayer;
        player.ShowPortrait(vPortrait);
        vInputName.Value = player.aName;
        NameChangeRefocus();
        vInputName.SelectAll(); // a guest's first name ends in digits, which are refused
    }

    /// <summary>
    /// True from RegexMatchName means that the name is refused, and so is an empty one.
    /// </summary>
    public void CheckName() =>
        _ShowVerdict(vInputName.Value == "" || GameManager.RegexMatchName(vInputName.Value));

    public void NameChangeRefocus() => vInputName.Edit();

    /// <summary>
    /// Escape restores the present name. A guest's ends in digits, which is no mistake of the player's.
    /// </summary>
    public void OnEditEnd()
    {
        if (vInputName.Value == GameManager.main.vUserData.aDisplayName)
            _ShowVerdict(pIsInvalid: false);
        else
            CheckName();
    }

    public void OnClickChangeName()
    {
        // The flag may still describe an earlier text, so the name is judged again right before it
        // is used.
        CheckName();
        if (aIsInvalid)
        {
            NameChangeRefocus();
            vInputName.PlayMovement(UiMovement.Shake());
        }
        if (aIsRequesting || aIsInvalid)
            return;

        // Set before the request starts, so that a second submit during the wait stops at the
        // check above.
        aIsRequesting = true;
        GameManager.main.vHttpNetwork.Request_SetNickname(vInputName.Value, (error, reply) =>
        {
            if (error == GameNetworkProtocol.cERROR_SUCCESS)
                GameManager.main.vUserData.SetDisplayName(reply.GetText("nickname"));
            TopUserInfo.UpdateUserInfo();
            // The reply can arrive after the popup is gone, and then only the stored name and the
            // top bar change.
            if (!IsDestroyed)
                OnClickDestroy();
        });
    }

    private void _ShowVerdict(bool pIsInvalid)
    {
        aIsInvalid = pIsInvalid;
        vTextWarning.Localize(aIsInvalid ? "PopUp_NameChangeWarning_Info" : "PopUp_NameChange_Info");
        vTextWarning.Color = Spawner.sGetFontColor(aIsInvalid ? E_COIN_RED : E_WHITE);
    }
}
