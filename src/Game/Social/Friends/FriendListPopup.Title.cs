/*
 * Groups the controls around the friend list and keeps the management state in aReviveStat.
 * SetButtonRevive is the one place that changes this state, and it redraws the button in the same
 * call, so the two stay in step. FriendListPopup reads the state to choose the records, and
 * FriendListItem reads it to choose a row's buttons.
 */
namespace Climbrace.Game.Social;

public sealed partial class FriendListPopup
{
    /// <summary>The controls around the list: the tabs, the player's id and the management button.</summary>
    public sealed class FriendTitle
    {
        public enum E_TAB { E_LIST, E_REQUEST }

        /// <summary>The management button's state: normal, removing friends, or disabled on the request tab.</summary>
        public enum E_REVIVE_STAT { E_NORNAL, E_RED, E_DISABLE }

        public Toggle vToggleList = null!;
        public Toggle vToggleRequest = null!;
        public Text vTextAccount = null!;
        public Button vButtonManagement = null!;
        public Image vIconManagement = null!;
        public Text vTextManagement = null!;
        public Image vIconListNew = null!;
        public Image vIconRequestNew = null!;
        public Sprite? vIconRevive;
        public Sprite? vIconReturn;
        public Sprite? vImageNormal;
        public Sprite? vImageRed;

        public E_REVIVE_STAT aReviveStat { get; private set; }

        /// <summary>
        /// FriendTitle is a plain class, so the popup that owns it does the checking.
        /// </summary>
        public void CheckInspector(FriendListPopup pOwner) => pOwner.CheckLinks(
        [
            vToggleList, vToggleRequest, vTextAccount, vButtonManagement, vIconManagement, vTextManagement,
            vIconListNew, vIconRequestNew, vIconRevive, vIconReturn, vImageNormal, vImageRed,
        ]);

        /// <summary>
        /// Reads one toggle and takes the other tab for granted when it is off. This relies on the
        /// ToggleGroup that both tabs share.
        /// </summary>
        public E_TAB GetCurrentTab() => vToggleList.IsChecked ? E_TAB.E_LIST : E_TAB.E_REQUEST;

        public void SetIconListNew(bool pIsNew) => vIconListNew.Object.Active = pIsNew;

        public void SetIconRequestNew(bool pIsNew) => vIconRequestNew.Object.Active = pIsNew;

        public void SetAccount(string pAccountGuid) => vTextAccount.Write(pAccountGuid);

        /// <summary>
        /// Does not touch the rows: the caller has to refill the list afterwards, as Init and
        /// OnManagement do. E_DISABLE keeps the normal sprite, icon and label and only turns the
        /// button off.
        /// </summary>
        public void SetButtonRevive(E_REVIVE_STAT pStat)
        {
            aReviveStat = pStat;
            bool isManaging = pStat == E_REVIVE_STAT.E_RED;
            vButtonManagement.Object.Get<Image>()!.Sprite = isManaging ? vImageRed : vImageNormal;
            vButtonManagement.Enabled = pStat != E_REVIVE_STAT.E_DISABLE;
            vIconManagement.Sprite = isManaging ? vIconReturn : vIconRevive;
            vTextManagement.Localize(isManaging ? "Popup_Friend_Management_List" : "Popup_Friend_Management");
        }
    }
}
