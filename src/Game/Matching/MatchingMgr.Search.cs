/*
 * Leads from entering the scene to the start of the race, one routine for each state. Enter
 * prepares the player's panel and leaves the next step to vMatchingControl, and Find asks for an
 * opponent in one of three ways: a friend, a tutorial bot or the server. Only the bot moves Find
 * on to Matched from here; the other two wait for a state change from elsewhere. Matched,
 * BettingEvent and StartEvent then follow one another on timers until OnStageEnter, and
 * OnMatchCancelled can send Matched back to Find.
 */
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using static Climbrace.Game.Matching.MatchingUserInfo;

namespace Climbrace.Game.Matching;

// The states before a match: the search, the opponent's entrance and the stakes.
public sealed partial class MatchingMgr
{
    // Times in seconds.
    private const float cCancelButtonDelay = 2;
    private const float cSearchDelay = 1;
    private const float cTutorialSearchTime = 1.5f;
    private const float cMatchedTime = 1;
    private const float cStartDelay = 1;

    public SceneObject findIcon = null!;
    public SceneObject findPortrait = null!;
    public SceneObject vFindTime = null!;

    /// <summary>The crossed swords between the players.</summary>
    public SceneObject vVersus = null!;

    /// <summary>The dimming layer behind the players while the pot is shown.</summary>
    public Animator fadeScreenAnim = null!;

    public Animator boxAnim = null!;
    public SceneObject vfxBox = null!;
    public SceneObject vfxCoinA = null!;
    public SceneObject rewardCountRoot = null!;
    public Text rewardCount = null!;

    /// <summary>Seconds from the start of the betting animation until the pot's amount is shown.</summary>
    public float bettingDelay = 2;

    public AssetInfo vAssetInfoFindBgm = new("BGM_FIND", "Sounds0");
    public AssetInfo vAssetInfoMatchFindFx = new("FX_FIND_LOOP", "Sounds0");
    public AssetInfo vAssetInfoMatchingEnter = new("FX_MATCH_ENTER", "Sounds0");
    public AssetInfo vAssetInfoMatchingGoldEnter = new("FX_POT", "Sounds0");
    public AssetInfo vAssetInfoMatchingGoldEffect = new("FX_GOLD", "Sounds0");

    /// <summary>
    /// Read by ButtonSwitch, which shows the cancel button during a search only while this is true.
    /// </summary>
    private bool mCanCancelSearch;

    private IEnumerator Enter()
    {
        SetActiveGameEnd(false);
        SetUserInfo(InfoTarget.MyInfo);
        ShowGameResult(ResultType.Clear);
        vMatchingControl.OnMatchingEnter();
        yield break;
    }

    private IEnumerator Find()
    {
        // The delay runs alongside the search: the button appears two seconds after the state
        // begins, about one second after _RequestOpponent starts.
        var cancelButtonDelay = RunLater(ShowCancelButton, cCancelButtonDelay);
        try
        {
            _ShowSearch();
            yield return new Wait(cSearchDelay);
            yield return _RequestOpponent();
            // Waits for a connection object that exists but is not connected; a null one does not
            // end the wait.
            yield return new WaitUntil(() => GameSocketNetwork.main is { aIsSocketConnected: false });
            // A new state may already be set while this routine still runs, as after the tutorial
            // bot's SetState. Leaving then would throw away the match just found.
            if (!isNewState)
                ForceExitMatching(); // the server ends a search with its connection
        }
        finally
        {
            // Otherwise, a match found within two seconds would let the timer set the flag later,
            // and the next search would offer the cancel button at once.
            cancelButtonDelay.Stop();
            mCanCancelSearch = false;
        }
    }

    /// <summary>
    /// A result before the race means that the opponent has cancelled the match. After this state the battle scene
    /// takes the result.
    /// </summary>
    public void OnMatchCancelled()
    {
        if (matchingState == MatchingState.Matched)
            SetState(MatchingState.Find);
    }

    private void ShowCancelButton()
    {
        mCanCancelSearch = true;
        // The state has not changed, so the buttons must be refreshed by hand.
        ButtonSwitch();
    }

    private void _ShowSearch()
    {
        SoundManager.main?.PlayBgm(vAssetInfoFindBgm, pIsReset: true);
        fadeScreenAnim.Object.Active = false;
        vVersus.Active = false;
        // Clear also hides the search icon and portrait, so it has to run before they are switched
        // on below.
        ShowGameResult(ResultType.Clear);
        SetUserInfo(InfoTarget.MyInfo);
        aOppInfo.ClearUserInfo();
        findIcon.Active = true;
        // During the tutorial only the icon is shown, without the portrait and the looping sound.
        if (!aUser.IsClearTutorial())
            return;
        findPortrait.Active = true;
        SoundManager.main?.PlayExclusiveFx(vAssetInfoMatchFindFx, pIsLoop: true);
    }

    private IEnumerator _RequestOpponent()
    {
        if (GameManager.main.aFriendMatch)
        {
            // The friend's answer may have arrived before this state, so it is taken from
            // GameManager. If it is already a request, CheckAgreeRematch clears the search display
            // at once; the player's own request is sent in either case.
            aMyInfo.aRematchingState = ReMatchingState.Request;
            aOppInfo.aRematchingState = GameManager.main.aFriendMatchMatchingState;
            CheckAgreeRematch();
            vMatchingControl.OnRequestMatchingTarget(ReMatchingState.Request);
        }
        else if (!aUser.IsClearTutorial())
        {
            // The bot is made locally after a pause that passes for a search, and the match uses
            // the first map in the table.
            yield return new Wait(cTutorialSearchTime);
            aUser.SetPlayerVuzaMap(VuzaMapSpecTable.get.aSpecs[0], pIsFriendMatch: false);
            vMatchingControl.CreateTutorialBotInfo();
            SetState(MatchingState.Matched);
        }
        else
        {
            // There is no time limit: the request goes out only once the lobby is both connected
            // and logged in, and until then the player can cancel.
            yield return new WaitUntil(() => GameSocketNetwork.main is { aIsSocketConnected: true, aIsLogined: true });
            vMatchingControl.OnRequestMatching();
        }
    }

    private IEnumerator Matched()
    {
        var sound = SoundManager.main;
        // Ends the music and the looping search sound that _ShowSearch started.
        sound?.StopBgm();
        sound?.StopExclusiveFx();
        sound?.PlayFx(vAssetInfoMatchingEnter);
        sound?.PlayFx(vAssetInfoMatchingGoldEffect);
        ShowGameResult(ResultType.Clear);
        SetUserInfo(InfoTarget.MyInfo); // after a result it still shows the winnings
        SetUserInfo(InfoTarget.OppInfo);
        vVersus.Active = true;
        yield return new Wait(cMatchedTime);
        SetState(MatchingState.BettingEvent);
    }

    private IEnumerator BettingEvent()
    {
        // Without a stake this state passes straight on to StartEvent.
        if (aHasStake)
            yield return _PayIn();
        SetState(MatchingState.StartEvent);
    }

    private IEnumerator _PayIn()
    {
        int bet = vMatchingControl.GetBetGold();
        _PlayPot("MatchingStart");
        foreach (var panel in vUserInfo)
        {
            panel.StartResultAnim(ResultType.Clear);
            // The reverse of _PayOut: with a bet of 500, both panels count from 500 down to 0
            // while the pot fills.
            panel.SetEffectCash(bet, 0);
            panel.StartEffectCash();
            panel.StartGoldFlicker();
            panel.RefreshUserAccessory();
        }
        // The amount stays hidden until the animation has had time to play.
        yield return new Wait(bettingDelay);

        rewardCount.Write(vMatchingControl.GetBetGoldStr());
        rewardCountRoot.Active = true;
        SoundManager.main?.PlayFx(vAssetInfoMatchingGoldEnter);
    }

    private IEnumerator StartEvent()
    {
        // BettingEvent changes state as soon as the pot's amount appears, so this second is also
        // the time in which it can be read.
        yield return new Wait(cStartDelay);
        vMatchingControl.OnStageEnter();
    }

    /// <summary>Dims the scene and starts one of the pot's animations.</summary>
    private void _PlayPot(string pTrigger)
    {
        // The layer and the pot are activated before the trigger is set. Nothing here dims back:
        // _ShowSearch switches the layer off, and Rematch fades it out.
        fadeScreenAnim.Object.Active = true;
        _SetActivePot(true);
        boxAnim.SetTrigger(pTrigger);
    }

    private void _SetActivePot(bool pIsActive)
    {
        vfxBox.Active = pIsActive;
        vfxCoinA.Active = pIsActive;
        // The quest line's parent is toggled rather than the line itself, whose own state
        // _ShowQuestInfo controls; hiding the pot therefore does not reveal a line that has no
        // quest.
        myChallenge.Transform.Parent!.Object.Active = !pIsActive;
    }
}
