using Climbrace.Game.App;
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Tutorial;

// Which of the lobby's tutorials are pending, and how they start and fail.
public sealed partial class TutorialManager
{
    /// <summary>Whether any lobby tutorial is pending.</summary>
    public bool aIsExcuteTutorial =>
        !(aCanEnterTutorialChannel && aIsClearTreasureBoxOpen && aIsClearTreasureBoxRecvReward && aIsClearForceMatching
            && aIsClearRecvFreeCharacter && aIsClearFirstMaxLvGacha && aIsClearCraft);

    /// <summary>False while a player in the tutorial lacks the gold for its stage.</summary>
    public bool aCanEnterTutorialChannel =>
        aUserData.IsClearTutorial()
        || PVPLobbyMgr.sMain is null
        || aUserData.aGold >= VuzaMapSpecTable.get.GetSpecByIdx(0)!.aMinBettingEntrance;

    /// <summary>False between the first tutorial win and the step that starts the first box.</summary>
    public bool aIsClearTreasureBoxOpen =>
        aUserData.aTutorialWinCount != 1 || _IsRecorded(TUTORIAL_ID.TREASURE_BOX_TUTORIAL);

    public bool aIsClearTreasureBoxRecvReward =>
        aUserData.aTutorialWinCount != 1 || _IsRecorded(TUTORIAL_ID.TREASURE_BOX_OPEN);

    /// <summary>False from the first box reward until the last tutorial win.</summary>
    public bool aIsClearForceMatching => aUserData.IsClearTutorial() || !_IsRecorded(TUTORIAL_ID.TREASURE_BOX_OPEN);

    public bool aIsClearRecvFreeCharacter => !aUserData.IsClearTutorial() || _IsRecorded(TUTORIAL_ID.SELECT_FREE_CHARACTER);

    public bool aIsClearFirstMaxLvGacha => !_IsMaxLevelStepPending(TUTORIAL_ID.FIRST_MAX_LEVEL_CHARACTER);

    public bool aIsClearCraft => !_IsMaxLevelStepPending(TUTORIAL_ID.FIRST_CRAFT);

    /// <summary>Starts the first pending tutorial. Between the first box and the last tutorial win there is none.</summary>
    public void CreateTutorial()
    {
        if (!aCanEnterTutorialChannel)
            CreateTutorialPrefab("RefillGold", pIsMatch: false);
        else if (!aIsClearTreasureBoxOpen)
            CreateTutorialPrefab("TreasureBox", pIsMatch: false);
        else if (!aIsClearTreasureBoxRecvReward)
            CreateTutorialPrefab("TreasureBox2", pIsMatch: false);
        else if (!aIsClearRecvFreeCharacter)
        {
            // The reply makes the stage carousel open the closing tutorial, whose end removes the lock.
            CreateClickLockObject();
            aUserData.SendTutorialPacket(TUTORIAL_ID.SELECT_FREE_CHARACTER, pSelectCharNumber: 0, pContinuation: null);
        }
        else if (!aIsClearFirstMaxLvGacha)
            CreateTutorialPrefab("FirstMaxLevel", pIsMatch: false);
        else if (!aIsClearCraft)
            CreateTutorialPrefab("Craft", pIsMatch: false);
    }

    /// <summary>
    /// Ends a tutorial that cannot continue and offers to try again in a reloaded lobby. Only the accessory tutorials
    /// can be postponed: the server accepts the first box only before the second win, and the other steps unlock races.
    /// </summary>
    public void AbortTutorial()
    {
        const string key = "Popup_Network_Error_Retry_Status";
        EndTutorial();
        mIsFreeGachaClick = false;
        if (PVPLobbyMgr.sMain is null)
            return;

        if (_IsRecorded(TUTORIAL_ID.SELECT_FREE_CHARACTER))
            CommonPopup.MessageBox("", key, UIPopupState.CANCEL, UIPopupImageList.WARNING,
                pOKCallback: _ => Retry(), pCancelCallback: _ => _ResumePopupFlow());
        else
            CommonPopup.Alert(key, Retry);

        void Retry()
        {
            CreateClickLockObject();
            GameManager.main.LoadLobby();
        }
    }

    private static bool _IsRecorded(TUTORIAL_ID pStep) => aUserData.GetTutorialClearInfo(pStep);

    private static bool _IsMaxLevelStepPending(TUTORIAL_ID pStep) =>
        aUserData.IsClearTutorial() && !_IsRecorded(pStep) && aUserData.HasMaxLvCharacter();
}
