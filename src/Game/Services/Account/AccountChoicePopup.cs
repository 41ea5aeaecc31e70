/*
 * Lets a player whose login found two accounts keep one of them. OnCreate copies both account
 * summaries from the user data and fills one column with each, and the toggles only mark a choice.
 * OnClickChoice sends that choice to the server once; the reply closes the popup and either opens
 * the confirmation popup or shows an error box and then resumes the lobby's popup flow. Postpone
 * closes it without sending anything and resumes the same flow.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.App.GamePlatformProtocol;
using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.Services;

/// <summary>Shows the linked account beside this device's guest account, and lets the player keep one of them.</summary>
public sealed class AccountChoicePopup : PopUpManagerObject
{
    /// <summary>The widgets of one account's column.</summary>
    public sealed class PlatformInfo
    {
        public Text vTextName = null!;
        public Text vTextChar = null!;
        public Text vTextAcc = null!;
        public Text vTextDia = null!;
        public Text vTextGold = null!;
        public Toggle vToggle = null!;
        public Image vToggleDeco = null!;

        /// <summary>
        /// Needs every widget, toggle included, so it suits the two columns here but not the partly
        /// filled instance that AccountCompletePopup.Init passes to SetData.
        /// </summary>
        public bool CheckInspector() =>
            Array.TrueForAll<object>([vTextName, vTextChar, vTextAcc, vTextDia, vTextGold, vToggle, vToggleDeco],
                widget => widget is not null);
    }

    public const string cPath = "Prefabs0/Popup/Popup_AccountChoice";

    public PlatformInfo vFaceBookInfo = new();
    public PlatformInfo vGuestInfo = new();

    /// <summary>The template of the popup that confirms the choice.</summary>
    public AccountCompletePopup vAccountCompletePopup = null!;

    /// <summary>Whether the choice has been sent.</summary>
    public bool aOnClicked { get; private set; }

    /// <summary>The account of this login.</summary>
    public GameUserConflictInfo aOriginInfo { get; private set; } = null!;

    /// <summary>
    /// The guest account of this device. While it is null the guest column keeps its template texts
    /// and OnClickChoice does nothing.
    /// </summary>
    public GameUserConflictInfo? aConflictInfo { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!vFaceBookInfo.CheckInspector())
            Logger.LogError($"vFaceBookInfo is empty - {this}");
        if (!vGuestInfo.CheckInspector())
            Logger.LogError($"vGuestInfo is empty - {this}");
        this.CheckLinks([vAccountCompletePopup]);

        vIgnoreBackBtn = true;
        var user = GameManager.main.vUserData;
        aOriginInfo = user.aGameUserOriginInfo;
        aConflictInfo = user.aGameUserConflictInfo;
        SetData(vFaceBookInfo, aOriginInfo);
        if (aConflictInfo is not null)
            SetData(vGuestInfo, aConflictInfo);
    }

    /// <summary>
    /// Writes only the five texts and leaves the toggle and its decoration alone, so a caller may
    /// leave those two unset. Counts get group separators except for characters: 12345 gold is
    /// written as 12,345 in an English culture.
    /// </summary>
    public static void SetData(PlatformInfo pColumn, GameUserConflictInfo pAccount)
    {
        pColumn.vTextName.Write(pAccount.vNickname);
        pColumn.vTextChar.Write($"{pAccount.vCharCount}");
        pColumn.vTextAcc.Write($"{pAccount.vAccCount:N0}");
        pColumn.vTextDia.Write($"{pAccount.vDiamond:N0}");
        pColumn.vTextGold.Write($"{pAccount.vGold:N0}");
    }

    /// <param name="pChanged">Whether the linked account is selected.</param>
    public void OnToggle(bool pChanged)
    {
        Logger.Log($"OnToggle() changed - {this}");
        // Only the linked column's toggle reports here, so the guest decoration takes the opposite
        // value.
        vFaceBookInfo.vToggleDeco.Object.Active = pChanged;
        vGuestInfo.vToggleDeco.Object.Active = !pChanged;
    }

    public void OnClickChoice()
    {
        // A second click while the request is in flight would send the mapping again. The flag is
        // not reset, because the reply closes the popup whatever its result.
        if (aOnClicked || aConflictInfo is null)
            return;
        aOnClicked = true;
        Logger.Log($"OnClickChoice() {this}");

        // Read before the request, so that the reply acts on the choice that was sent even if a
        // toggle changes meanwhile.
        bool keepsLinked = vFaceBookInfo.vToggle.IsChecked;
        var kept = keepsLinked ? aOriginInfo : aConflictInfo;
        // The first id is the guest's in both cases, and the second is the one to keep. Keeping
        // the guest therefore sends the same id twice.
        GameManager.main.vHttpNetwork.Request_AccountMapping(aConflictInfo.vId, kept.vId, (error, _) =>
        {
            Logger.Log($"{Object.Name} : Request_AccountMapping : account mapping Response Delegate");
            OnClickDestroy();
            if (error == GameNetworkProtocol.cERROR_SUCCESS)
            {
                if (!keepsLinked)
                    GameManager.main.vUserData.TakePlayerPrefs(kept.vId);
                ObjectUtil.InstantiateComponentObject(vAccountCompletePopup)
                    .Init(keepsLinked ? PLATFORM_TYPE.FACEBOOK : PLATFORM_TYPE.GUEST, kept);
                // The lobby flow is not resumed on success: closing the confirmation popup logs in
                // again instead.
                return;
            }

            // Both ways of closing the box resume the lobby flow, which would otherwise stay
            // halted.
            CommonPopup.MessageBox("계정 연동에 실패하였습니다.", "Popup_Account_Mapping_Fail", UIPopupState.OK,
                UIPopupImageList.WARNING, pOKCallback: _ => _ResumeLobby(), pCancelCallback: _ => _ResumeLobby());
        });
    }

    /// <summary>
    /// Closes the popup without a choice. The next lobby asks again or, if that follows a race, the game's next start.
    /// </summary>
    public void Postpone()
    {
        OnClickDestroy();
        _ResumeLobby();
    }

    private static void _ResumeLobby() => LobbyPopupFlowAlarm.Resume(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_INSURANCE);
}
