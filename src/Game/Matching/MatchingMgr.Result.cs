/*
 * Plays the end of a match in two states that FSMMain runs in turn. GameEndEvent lets
 * vMatchingControl process the result, shows the verdict for a fixed time and moves on to
 * ResultEvent, which shows both panels and, if gold was staked, runs _PayOut. _ContinueAfterResult
 * then either leaves the scene or enters Rematch, with popups on top. The outcome is read from
 * vMatchingControl through aResult, and the pot is driven by the helpers that the betting before
 * the match also uses.
 */
using Climbrace.Game.App;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Matching;

// The states after a match: the verdict with both heights, then the payout of the pot.
public sealed partial class MatchingMgr
{
    public enum GAME_END_PLAYER_INFO { FIRST, SECOND }

    // Times in seconds.
    private const float cGameEndTime = 3;
    private const float cBadgeTime = 1;
    private const float cSettleTime = .02f;

    private const string cLostMatchTutorial = "1";

    private static readonly Color aColorWinInnerBG = Color.Parse("#285186");
    private static readonly Color aColorDrawInnerBG = Color.Parse("#3f506d");
    private static readonly Color aColorLoseInnerBG = Color.Parse("#37404c");

    public SceneObject vGameEnd = null!;
    public Graphic vBGInner = null!;
    public Text vGoldValue = null!;

    /// <summary>The winner's row, then the loser's. After a draw the player is first.</summary>
    public GameEndPlayerInfo[] vArrPlayerInfo = [];

    public UiCharacter vModelRoot = null!;
    public QB3DUI_MatchBoxControl vMatchBoxControl = null!;
    public Animator vAnimUI = null!;
    public Animator vAnimResult = null!;

    /// <summary>Seconds that the gold animation takes; it starts half that time after the pot's.</summary>
    public float resultDelay = 1.967f;

    public AssetInfo vAssetInfoGameEndWin = new("FX_GAMEEND_WIN", "Sounds0");
    public AssetInfo vAssetInfoGameEndLose = new("FX_GAMEEND_LOSE", "Sounds0");
    public AssetInfo vAssetInfoMatchResult = new("FX_RESULT", "Sounds0");

    /// <summary>
    /// Seen from the player's side; ShowGameResult swaps win and loss for the opponent's panel.
    /// </summary>
    private ResultType aResult => vMatchingControl.aGameResultType;

    /// <summary>False for a friend match, which moves no gold and therefore shows no pot.</summary>
    private bool aHasStake => vMatchingControl.GetBetGold() > 0;

    /// <summary>
    /// The sign is dropped, so both -1234 and 1234 give "1,234m" where the culture groups digits
    /// with commas.
    /// </summary>
    public static string GetHeightString(int pHeight) => $"{Math.Abs(pHeight):N0}m";

    /// <summary>Switches between the verdict and the view with both players.</summary>
    public void SetActiveGameEnd(bool pIsActive)
    {
        vGameEnd.Active = pIsActive;
        vMatching.Active = !pIsActive;
    }

    private IEnumerator GameEndEvent()
    {
        GameManager.main.vFyber.RequestBanner();
        // Must come before anything is shown, because a false return means there is no result to
        // present. A plain ExitMatching would be ignored in this state, hence the forced exit.
        if (!vMatchingControl.OnResultEvent())
        {
            ForceExitMatching(); // the lobby reloads the account
            yield break;
        }
        SetActiveGameEnd(true);
        GameEndInitialize();
        yield return new Wait(cGameEndTime);
        SetState(MatchingState.ResultEvent);
    }

    private void GameEndInitialize()
    {
        SetMyGameEndInfo();
        bool isLose = aResult == ResultType.Lose;
        SoundManager.main?.PlayFx(isLose ? vAssetInfoGameEndLose : vAssetInfoGameEndWin);
        // A loss puts the player in row 1 and the opponent in row 1 - 1 = 0; a win or a draw puts
        // the player in row 0 and the opponent in row 1.
        int ownRow = (int)(isLose ? GAME_END_PLAYER_INFO.SECOND : GAME_END_PLAYER_INFO.FIRST);
        vArrPlayerInfo[ownRow].Init(PlayerIdentity.aLocalPlayer, GetHeightString(vMatchingControl.GetMyHeight()));
        vArrPlayerInfo[1 - ownRow].Init(vMatchingControl.aOpponent, GetHeightString(vMatchingControl.GetOtherHeight()));

        // Only a win shows GetBetGoldResult. A loss and a draw both show the bet, but the loss is
        // written without the plus sign and in the danger colour.
        var (background, gold, trigger) = aResult switch
        {
            ResultType.Win => (aColorWinInnerBG, vMatchingControl.GetBetGoldResult(), "Win"),
            ResultType.Lose => (aColorLoseInnerBG, vMatchingControl.GetBetGold(), "Lose"),
            _ => (aColorDrawInnerBG, vMatchingControl.GetBetGold(), "Draw"),
        };
        vBGInner.Color = background;
        vGoldValue.Write(StringBuilderUtil.get.GetSignNumberComma(gold, pSignPlus: !isLose));
        vGoldValue.Tinted(isLose ? Theme.Danger : Theme.Gold);
        vGoldValue.Transform.Parent!.Object.Active = aHasStake;
        vMatchBoxControl.CoinBravoAnimator.Object.Active = aHasStake;
        vAnimUI.SetTrigger(trigger);
        if (isLose)
            vAnimResult.SetTrigger("LoseMotion");
        else
            vMatchBoxControl.PlayBravoCharacter();
    }

    private void SetMyGameEndInfo()
    {
        // The model goes first, because the animator handed over below is read from vModelRoot
        // afterwards.
        SetRenderMesh(aUser.aPlayerCharacter, vModelRoot);
        vMatchBoxControl.SetBravoCharacter(vModelRoot.aAnimator);
    }

    private IEnumerator ResultEvent()
    {
        SoundManager.main?.PlayFx(vAssetInfoMatchResult);
        SetActiveGameEnd(false);
        SetUserInfo(InfoTarget.MyInfo);
        SetUserInfo(InfoTarget.OppInfo);
        // SetUserInfo has just passed the bet to both panels, so the zero must be written after
        // it. The payout then counts up from there.
        foreach (var panel in vUserInfo)
            panel.cashCount.Write("0");
        ShowGameResult(aResult);
        yield return new Wait(cBadgeTime);
        if (aHasStake)
            yield return _PayOut();

        aMyInfo.resultDraw.Active = false;
        foreach (var panel in vUserInfo)
            panel.RefreshUserAccessory();
        yield return new Wait(cSettleTime);
        GameManager.main.vFyber.HideBanner();
        _ContinueAfterResult();
    }

    private IEnumerator _PayOut()
    {
        // A draw has no pot animation of its own and uses the one for a win.
        _PlayPot(aResult == ResultType.Lose ? "Lose" : "Win");
        // The amounts depend on each panel's own result, so ShowGameResult has to run before this
        // routine.
        aMyInfo.SetEffectCash(0, _GetPayout(aMyInfo.aResultType));
        aOppInfo.SetEffectCash(0, _GetPayout(aOppInfo.aResultType));
        yield return new Wait(resultDelay / 2);

        // With the default resultDelay of 1.967, the gold starts after about 0.98 seconds and the
        // pot is removed 1.967 seconds later, about 2.95 seconds in all.
        if (aResult == ResultType.Draw)
            aMyInfo.StartEffectCash();
        else
            aMyInfo.StartResultAnim(aResult);
        aOppInfo.StartEffectCash();
        yield return new Wait(resultDelay);

        // The dimming layer stays on here; the Rematch state fades it out.
        _SetActivePot(false);
        aMyInfo.StartResultAnim(ResultType.Clear);
    }

    /// <summary>
    /// Called once for each panel: after a lost match the player's panel gets 0 and the opponent's
    /// gets the reward, and after a draw both get the bet back.
    /// </summary>
    private int _GetPayout(ResultType pResult) => pResult switch
    {
        ResultType.Win => vMatchingControl.GetRewardGold(),
        ResultType.Draw => vMatchingControl.GetBetGold(),
        _ => 0,
    };

    private void _ContinueAfterResult()
    {
        var manager = GameManager.main;
        // The order of these checks matters. An unfinished tutorial step overrides everything
        // else, and a friend match goes to the rematch before gold is compared. With a bet of
        // 1000, a player with 999 gold has to leave, while one with exactly 1000 may stay.
        if (!manager.vTutorialMgr.aIsClearTreasureBoxRecvReward || !manager.vTutorialMgr.aIsClearRecvFreeCharacter)
            ForceExitMatching(); // the tutorial continues in the lobby
        else if (manager.aFriendMatch)
            SetState(MatchingState.Rematch);
        else if (vMatchingControl.GetMyGold() < vMatchingControl.GetBetGold())
        {
            // OnStart clears this value whenever the scene starts, so it is set only on the way
            // out.
            aUser.SetSpecialOfferMapSpec(aUser.aStageVuzaMapSpec);
            ForceExitMatching();
        }
        else
            _OfferRematch();
    }

    private void _OfferRematch()
    {
        bool isLose = aResult == ResultType.Lose;
        // CheckOffer opens a popup as a side effect, so it must be evaluated only after a loss. If
        // it shows an offer, the quest popup is left to the offer's cancel button.
        if (aIsPastTutorial && !(isLose && CheckOffer()))
            OpenQuestPopup();
        // The popups do not hold up the state machine: the rematch state runs behind them.
        SetState(MatchingState.Rematch);
        // Rematch looks for an active tutorial only after a short wait, so one created here, right
        // after the state change, still keeps a bot from leaving.
        if (isLose && GameManager.main.aGameMode == GameMode.Tutorial)
            GameManager.main.vTutorialMgr.CreateTutorialPrefab(cLostMatchTutorial, pIsMatch: true);
    }
}
