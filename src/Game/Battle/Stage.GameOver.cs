using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>The end of a run, the end of the match, and the way out with the result.</summary>
public sealed partial class Stage
{
    // The picture darkens before it leaps to the rival.
    private const double cVeilTime = .3;

    /// <summary>Seconds for which an end is shown.</summary>
    public float vTimeUpGameOverTime = 2.5f, vFlameTouchGameOverTime = 2.3f;

    /// <summary>Covers the picture when the climber has fallen or burnt.</summary>
    public SceneObject vFlameTouchGameOverObject = null!;

    /// <summary>The player chose to give up.</summary>
    public bool aIsGiveUp { get; set; }

    /// <summary>The lobby server's result is here: nobody has to ask for it again.</summary>
    public bool aIsReceiveGameOver { get; internal set; }

    /// <summary>Who is out watches the one who still climbs.</summary>
    public bool aIsRivalToWatch =>
        aVuzaProtocol.aGameState != StageProtocol.GameState.Finish && aRivalPlayer?.aVuzaPlayer.aGameOverState == VuzaPlayer.GameOverState.None;

    private Vector3 mFlameTouchGameOverLocalOffset;
    private bool mIsShowingGameOver;

    /// <summary>The flame stands before the camera as the scene has placed it, however high that has climbed.</summary>
    private void _RememberFlameTouchOffset()
    {
        var place = vFlameTouchGameOverObject.Transform.Position;
        mFlameTouchGameOverLocalOffset = place with { Y = place.Y - vView.aCameraTransform.Position.Y };
    }

    /// <summary>Raised when a view shows that its run is over.</summary>
    public void OnVuzaPlayerGameOver(VuzaPlayer pVuzaPlayer) =>
        Logger.Log($"OnVuzaPlayerGameOver() pVuzaPlayer={pVuzaPlayer} aGameOverState={pVuzaPlayer.aGameOverState}");

    private IEnumerator _UpdateGameOver(VuzaPlayer.GameOverState pGameOverState)
    {
        float time = 0;
        if (pGameOverState is VuzaPlayer.GameOverState.Falling or VuzaPlayer.GameOverState.FlameTouch)
        {
            var offset = mFlameTouchGameOverLocalOffset;
            vFlameTouchGameOverObject.Transform.Position = offset with { Y = offset.Y + vView.aCameraTransform.Position.Y };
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
        yield return new Wait(Math.Max(time - cVeilTime, 0));
        if (aIsRivalToWatch)
            vView.vPlayerSkillFading.FadeOut(pIsFadeOut: true, pActive: true);
        yield return new Wait(Math.Min(time, cVeilTime));
        mIsShowingGameOver = false;
        aControlPlayer.StopGameOverAction();
        vFlameTouchGameOverObject.Active = false;
        if (aIsRivalToWatch)
            SetViewPlayer(aRivalPlayer);
        yield return new Wait(.15);
    }

    /// <summary>The match is over: whoever still played has run out of time, or has given up.</summary>
    public void ResultAnimPlay()
    {
        HostTime.Scale = 1;
        vUi.OpenPVPOverPopUp();
        StagePlayer? own = null, other = null;
        foreach (var view in aPlayers)
        {
            if (view is null)
                continue;
            bool isOwn = view == aControlPlayer;
            if (view.aVuzaPlayer.aGameOverState == VuzaPlayer.GameOverState.None)
                view.aVuzaPlayer.SetGameOverState(isOwn && aIsGiveUp ? VuzaPlayer.GameOverState.GiveUp : VuzaPlayer.GameOverState.TimeUp);
            if (isOwn)
                own = view;
            else
                other = view;
        }

        if (own is null)
            return;
        if (other is null)
        {
            own.PlayGameOverEvent(0, pIsCutscene: !own.isDead, StagePlayer.USEROUTTYPE.EXITROOM);
            return;
        }
        // One of them plays the cutscene, best the player himself.
        bool isOtherInCutscene = own.isDead && !other.isDead;
        own.PlayGameOverEvent(other.aVuzaPlayer.aMaxJumpHeight, !own.isDead, other.aUserOutType);
        other.PlayGameOverEvent(own.aVuzaPlayer.aMaxJumpHeight, isOtherInCutscene, own.aUserOutType);
    }

    /// <summary>Whether the player, or else the opponent, has come at least as high as the other.</summary>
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

    /// <summary>The lobby server has sent the result. It may do so twice, and long after the player has left.</summary>
    private void _OnResultInfo()
    {
        if (aIsReceiveGameOver || Scenes.ActiveName != GameManager.main.vBattleStageSceneName && Scenes.ActiveName != "MatchReadyTip")
            return;
        _ReportRun();
        aIsReceiveGameOver = true;
        Run(ShowPVPOver());
    }

    private void _ReportRun()
    {
        if (aControlPlayer?.aVuzaPlayer is not { } player)
            return;
        var analytics = GameManager.main.vAnalytics;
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
        GameSocketNetwork.main?.aOnResultInfoDelegate = null;
        if (GameManager.main.aMatchMode == MatchMode.Ranking)
            GameManager.main.QuitToLobby(true); // leagues show their results there
        else
            GameManager.main.LoadPVPResult();
    }
}
