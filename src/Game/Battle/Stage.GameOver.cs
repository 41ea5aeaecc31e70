using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Match;
using Climbrace.Game.Matching;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

// Ends the local run and the match, and hands over to the result screen.
public sealed partial class Stage
{
    // Seconds for which the screen darkens before the camera cuts to the opponent.
    private const double cFadeOutTime = .3;

    // Duration of the game-over presentation, in seconds.
    public float vTimeUpGameOverTime = 2.5f;
    public float vFlameTouchGameOverTime = 2.3f;

    /// <summary>The flame overlay shown when the local player falls or touches the flame.</summary>
    public SceneObject vFlameTouchGameOverObject = null!;

    public bool aIsGiveUp { get; set; }

    /// <summary>True once the lobby server's result has arrived; the protocol then stops asking for it.</summary>
    public bool aIsReceiveGameOver { get; internal set; }

    /// <summary>That result; null in a league match, and if it cannot be read.</summary>
    public MatchResult? aOfficialResult { get; private set; }

    /// <summary>True while the match is running and the opponent is still climbing.</summary>
    public bool aCanWatchOpponent =>
        aVuzaProtocol.aGameState != StageProtocol.GameState.Finish
        && aRivalPlayer?.aVuzaPlayer.aGameOverState == VuzaPlayer.GameOverState.None;

    private Vector3 mFlameTouchGameOverLocalOffset;
    private bool mIsShowingGameOver;
    private double mCloseUpEndTime;

    /// <summary>Stores the overlay's position relative to the camera height, so it can be shown at any height.</summary>
    private void _RememberFlameTouchOffset()
    {
        var position = vFlameTouchGameOverObject.Transform.Position;
        mFlameTouchGameOverLocalOffset = position with { Y = position.Y - vView.aCameraTransform.Position.Y };
    }

    /// <summary>Called when a view starts its game-over presentation.</summary>
    public void OnVuzaPlayerGameOver(VuzaPlayer pVuzaPlayer) =>
        Logger.Log($"OnVuzaPlayerGameOver() pVuzaPlayer={pVuzaPlayer} aGameOverState={pVuzaPlayer.aGameOverState}");

    private IEnumerator _UpdateGameOver(VuzaPlayer.GameOverState pGameOverState)
    {
        float time = 0;
        if (aControlPlayer!.aVuzaPlayer.aIsDead)
        {
            var offset = mFlameTouchGameOverLocalOffset;
            float cameraY = vView.aCameraTransform.Position.Y;
            vFlameTouchGameOverObject.Transform.Position = offset with { Y = offset.Y + cameraY };
            vFlameTouchGameOverObject.Active = true;
            time = vFlameTouchGameOverTime;
            aVuzaProtocol.SyncEvent(SyncEventType.Dead, 0, 0);
        }
        else if (pGameOverState == VuzaPlayer.GameOverState.TimeUp)
        {
            time = vTimeUpGameOverTime;
            vPlay.PlayGameOverBgm(pGameOverState);
        }

        aControlPlayer!.ShowGameOverAction();
        mIsShowingGameOver = true;
        yield return new Wait(Math.Max(time - cFadeOutTime, 0));
        if (aCanWatchOpponent)
            vView.vPlayerSkillFading.FadeOut(pIsFadeOut: true, pActive: true);
        yield return new Wait(Math.Min(time, cFadeOutTime));
        mIsShowingGameOver = false;
        aControlPlayer.StopGameOverAction();
        if (aCanWatchOpponent)
        {
            vFlameTouchGameOverObject.Active = false;
            SetViewPlayer(aRivalPlayer);
        }
        yield return new Wait(.15);
    }

    /// <summary>Called when the match ends. Players who were still climbing time out or give up.</summary>
    public void ResultAnimPlay()
    {
        HostTime.Scale = 1;
        _UpdateClock(); // the clock stops at this reading
        vUi.OpenPVPOverPopUp();
        mCloseUpEndTime = HostTime.RealSinceStart + vTimeUpGameOverTime;
        StagePlayer? own = null, other = null;
        foreach (var view in aPlayers)
        {
            if (view is null)
                continue;
            bool isOwn = view == aControlPlayer;
            var endState = isOwn && aIsGiveUp ? VuzaPlayer.GameOverState.GiveUp : VuzaPlayer.GameOverState.TimeUp;
            if (view.aVuzaPlayer.aGameOverState == VuzaPlayer.GameOverState.None)
                view.aVuzaPlayer.SetGameOverState(endState);
            if (isOwn)
                own = view;
            else
                other = view;
        }

        if (own is null)
            return;
        // Only one view is shown in close-up: the local player's, unless that one is dead.
        bool isOtherInCutscene = own.isDead && other is { isDead: false };
        own.PlayGameOverEvent(pIsCutscene: !own.isDead);
        other?.PlayGameOverEvent(isOtherInCutscene);
        if (isOtherInCutscene && aViewPlayer == other)
            own.PlayCutscene(own.vTimeUpCutsceneIdx); // an opponent's own cutscenes do not take over the camera
        ShowOutcome(GetVerdict());
    }

    /// <summary>
    /// Puts the characters into the poses of winner and loser. The verdict can still change: the opponent's last events
    /// arrive after the end, and the official result later still.
    /// </summary>
    public void ShowOutcome(MatchVerdict pVerdict)
    {
        bool isLeague = GameManager.main.aMatchMode == MatchMode.Ranking;
        aControlPlayer?.ShowOutcome(pIsWinner: pVerdict != MatchVerdict.Lose);
        aRivalPlayer?.ShowOutcome(pIsWinner: pVerdict != MatchVerdict.Win || isLeague);
    }

    /// <summary>
    /// The official outcome, or until it arrives the one that this client sees. Both follow the same rule: a player who is
    /// out loses to one who is not, whatever their heights.
    /// </summary>
    public MatchVerdict GetVerdict()
    {
        if (aOfficialResult is { } result)
            return result.aVerdict;

        bool isOwnOut = aIsGiveUp || aControlPlayer is not { aUserOutType: StagePlayer.USEROUTTYPE.NONE };
        if (GameManager.main.aMatchMode == MatchMode.Ranking)
            return isOwnOut ? MatchVerdict.Lose : MatchVerdict.Win; // a league run has a record, but no loser
        bool isOpponentOut = aRivalPlayer is not { aUserOutType: StagePlayer.USEROUTTYPE.NONE };
        if (isOwnOut != isOpponentOut)
            return isOwnOut ? MatchVerdict.Lose : MatchVerdict.Win;

        int lead = aControlPlayer?.aVuzaPlayer.aRecordHeight - aRivalPlayer?.aVuzaPlayer.aRecordHeight ?? 0;
        return lead switch
        {
            > 0 => MatchVerdict.Win,
            0 when GameManager.main.aGameMode != GameMode.Tutorial => MatchVerdict.Draw,
            _ => MatchVerdict.Lose,
        };
    }

    /// <summary>Whether the local player (for false, the opponent) is at least as high as the other.</summary>
    public bool CompareHeight(bool isControl)
    {
        int own = 0, other = 0;
        foreach (var view in aPlayers)
        {
            if (view is null)
                continue;
            if (view == aControlPlayer)
                own = view.aVuzaPlayer.aMaxJumpHeight;
            else
                other = view.aVuzaPlayer.aMaxJumpHeight;
        }
        return isControl ? own >= other : other >= own;
    }

    /// <summary>The lobby server may send the result twice, or after the player has left the scene.</summary>
    private void _OnResultInfo()
    {
        bool isInMatch = Scenes.ActiveName == GameManager.main.vBattleStageSceneName
            || Scenes.ActiveName == "MatchReadyTip";
        if (aIsReceiveGameOver || !isInMatch)
            return;
        _ReportRun();
        aIsReceiveGameOver = true;
        if (GameManager.main.aMatchMode != MatchMode.Ranking)
            aOfficialResult = MatchResult.Read(GameSocketNetwork.main?.vResultInfo);
        if (vUi.aIsMatchOver)
            ShowOutcome(GetVerdict());
        Run(ShowPVPOver());
    }

    private void _ReportRun()
    {
        if (aControlPlayer?.aVuzaPlayer is not { } player)
            return;
        var analytics = GameManager.main.vAnalytics;
        if (GameManager.main.aMatchMode == MatchMode.Ranking)
            analytics.LogRankingGradeByHeight(player.aRecordHeight);
        if (GameManager.main.aFriendMatch)
            return;
        string character = GameManager.main.vUserData.aPlayerCharacter.aVuzaCharacterSpec.aSpecName;
        analytics.LogUseSkillCount(character, player.aSkillCounts[0], player.aSkillCounts[1]);
        analytics.LogMissComboCount(character, player.aMissComboCount);
        analytics.LogBestComboCount(character, player.aMaxComboCount);
        analytics.LogGameOverState(player.aGameOverState);
    }

    public IEnumerator ShowPVPOver()
    {
        vUi.ShowPlayerHud(false);
        yield return new Wait(1);

        // The result usually arrives within milliseconds of the finish, which would cut the verdict short.
        while (HostTime.RealSinceStart < mCloseUpEndTime)
            yield return null;
        GameSocketNetwork.main?.aOnResultInfoDelegate = null;
        if (GameManager.main.aMatchMode == MatchMode.Ranking)
        {
            GameManager.main.SetStartMenu(PvpButton.PvpButtonType.Ranking); // leagues show their results there
            GameManager.main.QuitToLobby(true);
        }
        else
            GameManager.main.LoadPVPResult();
    }
}
