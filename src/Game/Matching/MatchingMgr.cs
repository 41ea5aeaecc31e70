using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;
using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.Matching;

/// <summary>
/// The matching scene's state machine. The scene is loaded twice for each match: before it to find an opponent and
/// place the stakes, and after it to show the result and offer a rematch.
/// </summary>
public sealed partial class MatchingMgr : Component
{
    public enum MatchingState
    {
        None, Enter, Find, Matched, BettingEvent, StartEvent, GameEndEvent, ResultEvent, Exit, Rematch,
    }

    public enum ResultType { Clear, Win, Lose, Draw }

    public enum InfoTarget { MyInfo, OppInfo }

    public MatchingControl vMatchingControl = null!;
    public SceneObject vMatching = null!;
    public Image vMatchBG = null!;
    public Text stageName = null!;

    /// <summary>The player's own panel, then the opponent's.</summary>
    public MatchingUserInfo[] vUserInfo = [];

    /// <summary>The line with the stage's quest. Its parent is hidden while the pot covers it.</summary>
    public SceneObject myChallenge = null!;

    public SceneObject buttonRematch = null!;
    public Button buttonFind = null!;
    public SceneObject buttonCancle = null!;
    public SceneObject buttonAddFriend = null!;
    public SceneObject buttonshade = null!;

    public MatchingState matchingState { get; private set; }

    public MatchingUserInfo aMyInfo => vUserInfo[(int)InfoTarget.MyInfo];
    public MatchingUserInfo aOppInfo => vUserInfo[(int)InfoTarget.OppInfo];

    private static GameUserData aUser => GameManager.main.vUserData;

    /// <summary>Whether the tutorial is over, including the choice of a free character at its end.</summary>
    private static bool aIsPastTutorial =>
        aUser.IsClearTutorial() && aUser.GetTutorialClearInfo(TUTORIAL_ID.SELECT_FREE_CHARACTER);

    private bool isNewState;
    private bool mForceExit;

    // The scene is drawn once before OnStart, and the control has already chosen the first state.
    protected override void OnCreate()
    {
        this.CheckLinks(
        [
            vMatchingControl, vMatching, vMatchBG, stageName, myChallenge, buttonRematch, buttonFind, buttonCancle,
            buttonAddFriend, buttonshade, findIcon, findPortrait, vFindTime, vVersus, fadeScreenAnim, boxAnim, vfxBox,
            vfxCoinA, rewardCountRoot, rewardCount, vGameEnd, vBGInner, vGoldValue, vModelRoot, vMatchBoxControl, vAnimUI,
            vAnimResult, sentRequestFriend, vEvalPopup, vChooseFriendPopup,
        ]);
        foreach (var panel in vUserInfo)
            panel.ClearUserInfo();
        // A friend may have left while the race's scene was still active.
        aOppInfo.aRematchingState = GameManager.main.aFriendMatchMatchingState;
        vMatchBG.Sprite = AssetManager.get.Load<Sprite>(aUser.aStageVuzaMapSpec.aMatchBGKey);
        stageName.Localize(aUser.aStageVuzaMapSpec.aLabelKey);
        vMatching.Active = matchingState != MatchingState.GameEndEvent;
        ButtonSwitch();
    }

    protected override void OnStart()
    {
        aUser.SetSpecialOfferMapSpec(null);
        PopUpManager.main?.aOnQuitDelegate += ExitMatching;
        Run(FSMMain());
    }

    protected override void OnDestroy()
    {
        PopUpManager.main?.aOnQuitDelegate -= ExitMatching;
        GameManager.main?.vFyber.DestroyBanner();
    }

    // The lobby connection was closed in the background, and the search with it.
    protected override void OnAppPause(bool paused)
    {
        if (!paused && matchingState == MatchingState.Find)
            ForceExitMatching();
    }

    public void SetState(MatchingState pNewState)
    {
        isNewState |= pNewState != matchingState;
        matchingState = pNewState;
        ButtonSwitch();
    }

    public void ButtonSwitch()
    {
        buttonFind.Enabled = !GameManager.main.aFriendMatch;
        if (matchingState == MatchingState.BettingEvent)
            return;

        bool isRematch = matchingState == MatchingState.Rematch;
        buttonRematch.Active = isRematch;
        buttonFind.Object.Active = isRematch;
        buttonshade.Active = isRematch;
        buttonCancle.Active = isRematch || (matchingState == MatchingState.Find && mCanCancelSearch);
        buttonCancle.InChildren<Text>(includeInactive: true)!.Localize(isRematch ? "Ui_Match_Leave" : "Ui_Cancel");
        buttonAddFriend.Active = false;
        sentRequestFriend.Active = false;
    }

    /// <summary>The handler of the leave button and the back key. It does nothing while a match is committed.</summary>
    public void ExitMatching()
    {
        bool canLeave = mForceExit
            || matchingState is MatchingState.None or MatchingState.Enter or MatchingState.Find or MatchingState.Rematch;
        if (!canLeave || matchingState == MatchingState.Exit)
            return;

        SoundManager.main?.StopExclusiveFx();
        vMatchingControl.OnRequestMatchingTarget(MatchingUserInfo.ReMatchingState.Exit);
        SetState(MatchingState.Exit);
        Run(vMatchingControl.OnMatchingExit());
    }

    public void ForceExitMatching()
    {
        mForceExit = true;
        ExitMatching();
    }

    // The handlers of the test mode's buttons.
    public void GameStart() => SetState(MatchingState.StartEvent);
    public void OnTestChagneState() => SetState(MatchingState.GameEndEvent);
    public void OnTestExcuteState() => CheckUserState();

    /// <summary>Shows the result on both panels. Clear also hides the signs of a search.</summary>
    public void ShowGameResult(ResultType pResult)
    {
        aMyInfo.SetWinLose(pResult, pIsMine: true);
        aOppInfo.SetWinLose(
            pResult switch { ResultType.Win => ResultType.Lose, ResultType.Lose => ResultType.Win, _ => pResult },
            pIsMine: false);
        if (pResult != ResultType.Clear)
            return;
        findIcon.Active = false;
        findPortrait.Active = false;
        vFindTime.Active = false;
    }

    public void SetUserInfo(InfoTarget pTarget)
    {
        int bet = vMatchingControl.GetBetGold();
        if (pTarget == InfoTarget.OppInfo)
        {
            aOppInfo.Show(
                vMatchingControl.aOpponent, vMatchingControl.GetOtherCharacter(), bet,
                vMatchingControl.GetOtherCompetitionGrade());
            return;
        }
        int league = aUser.aCompetitionInfo?.vCurrentGrade ?? 0;
        aMyInfo.Show(PlayerIdentity.aLocalPlayer, aUser.aPlayerCharacter, bet, league);
        _ShowQuestInfo();
    }

    /// <summary>Shows the character's matching model, and keeps the one that already shows that character.</summary>
    public static void SetRenderMesh(VuzaCharacter? pCharacter, UiCharacter pParent)
    {
        string? name = pCharacter?.aVuzaCharacterSpec.aSpecName;
        if (pParent.aModel?.Name == name)
            return;
        pParent.Show(pCharacter?.aMatchingPrefabAssetKey);
        pParent.aModel?.Name = name!;
    }

    /// <summary>Runs each state's routine. A new state ends it, so that a timed step cannot undo an exit.</summary>
    private IEnumerator FSMMain()
    {
        while (true)
        {
            isNewState = false;
            var routine = Run(matchingState switch
            {
                MatchingState.Enter => Enter(),
                MatchingState.Find => Find(),
                MatchingState.Matched => Matched(),
                MatchingState.BettingEvent => BettingEvent(),
                MatchingState.StartEvent => StartEvent(),
                MatchingState.GameEndEvent => GameEndEvent(),
                MatchingState.ResultEvent => ResultEvent(),
                MatchingState.Rematch => Rematch(),
                _ => _ClearResult(),
            });
            while (!isNewState)
                yield return null;
            routine.Stop();
        }
    }

    private IEnumerator _ClearResult()
    {
        ShowGameResult(ResultType.Clear);
        yield break;
    }

    /// <summary>Shows the current daily quest or, without one, the stage's main quest.</summary>
    private void _ShowQuestInfo()
    {
        var quest = aIsPastTutorial ? aUser.GetCurrentDailyQuest() ?? _GetStageQuest() : null;
        myChallenge.Active = quest is not null;
        if (quest is null)
            return;
        myChallenge.InChildren<Text>(includeInactive: true)!
            .Localize(() => $"{GameUserQuest.GetDescText(quest)} {GameUserQuest.GetProgressText(quest, null)}");
    }

    private static GameUserQuest? _GetStageQuest() =>
        VuzaQuestSpecTable.get.GetMainQuestByMap(aUser.aStageVuzaMapSpec.aSpecNo) is { } spec
            ? aUser.GetQuest(spec.aId)
            : null;
}

/// <summary>A button of the scene's test mode, which puts the state machine into a given state.</summary>
public sealed class DevMatching : Component
{
    public MatchingMgr matchingMgr = null!;
    public MatchingMgr.MatchingState targetState;

    public void Setstate() => matchingMgr.SetState(targetState);
}
