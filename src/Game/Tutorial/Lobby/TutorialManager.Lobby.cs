using Climbrace.Game.Lobby;

namespace Climbrace.Game.Tutorial;

// Which of the lobby's tutorials are pending.
public sealed partial class TutorialManager
{
    /// <summary>Whether any lobby tutorial is pending.</summary>
    public bool aIsExcuteTutorial =>
        !(aCanEnterTutorialChannel && aIsClearTreasureBoxOpen && aIsClearTreasureBoxRecvReward && aIsClearForceMatching
            && aIsClearRecvFreeCharacter && aIsClearFirstMaxLvGacha && aIsClearCraft);

    /// <summary>False while a player in the tutorial lacks the gold for the selected stage.</summary>
    public bool aCanEnterTutorialChannel =>
        aUserData.IsClearTutorial()
        || PVPLobbyMgr.sMain is null
        || aUserData.aGold >= aUserData.aPlayerVuzaMapSpec.aMinBettingEntrance;

    public bool aIsClearTreasureBoxRecvReward => aUserData.aTutorialWinCount != 1 || _IsRecorded(TUTORIAL_ID.TREASURE_BOX_OPEN);

    /// <summary>False from the first box reward until the last tutorial win.</summary>
    public bool aIsClearForceMatching => aUserData.IsClearTutorial() || !_IsRecorded(TUTORIAL_ID.TREASURE_BOX_OPEN);

    public bool aIsClearRecvFreeCharacter => !aUserData.IsClearTutorial() || _IsRecorded(TUTORIAL_ID.SELECT_FREE_CHARACTER);

    public bool aIsClearFirstMaxLvGacha => !_IsMaxLevelStepPending(TUTORIAL_ID.FIRST_MAX_LEVEL_CHARACTER);

    public bool aIsClearCraft => !_IsMaxLevelStepPending(TUTORIAL_ID.FIRST_CRAFT);

    private static bool _IsRecorded(TUTORIAL_ID pStep) => aUserData.GetTutorialClearInfo(pStep);

    private static bool _IsMaxLevelStepPending(TUTORIAL_ID pStep) =>
        aUserData.IsClearTutorial() && !_IsRecorded(pStep) && aUserData.HasMaxLvCharacter();
}
