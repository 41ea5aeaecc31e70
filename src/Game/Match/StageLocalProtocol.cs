using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>A training match against a recorded rival. Nothing of it leaves the machine, and it can stand still for an explanation.</summary>
public sealed class StageLocalProtocol : StageProtocol
{
    private const int cOwnIdx = 0, cRivalIdx = 1, cPlayerCount = 2;
    private const int cCharacterNo = 1001;
    private const double cCountdownTime = 3, cResultTime = 2.5;

    public override bool aIsNetworkOK => true;

    private VuzaPlayer aOwn => aVuzaRooms[cOwnIdx].aPlayers[cOwnIdx]!;
    private VuzaPlayer aRival => aVuzaRooms[cRivalIdx].aPlayers[cRivalIdx]!;

    protected override void _Awake() => aIsReady = true;

    public override void ExitRoom()
    {
        base.ExitRoom();
        aGameState = GameState.Finish;
    }

    public void CreateTestRoom()
    {
        var manager = GameManager.main;
        var rival = manager.vTutorialMgr.GetTutorialRival();
        manager.SetGameMode(GameMode.Tutorial);
        InitVuzaRoom(rival.aSeed, cPlayerCount);

        manager.vUserData.SetPlayerCharacter(VuzaCharacter.NewIntance(cCharacterNo));
        CreateControlVuzaPlayer(cOwnIdx, new(manager.aAccountGuid, aPlayerName: mControlPlayerName), manager.vUserData.aPlayerCharacter);
        aOwn.aIsReadyToPlay = true;
        aOwn.aTutorial = new VuzaPlayerTutorial(this, aOwn);
        CreateOtherVuzaPlayer(
            cRivalIdx, new("BOT", aPlayerName: rival.aNickname), VuzaCharacter.NewIntance(rival.aCharacterNo),
            pIsBot: true, rival.aJumpRecord, pIsReady: true);
        aRival.aVuzaObject.ReceiveJumpInput(rival.aTapCount);

        if (manager.vUserData.IsFirstTutorial())
            _ForgetExplanations();
        Run(_UpdatePlay());
    }

    /// <summary>Whoever begins the training is told everything, also on a device that somebody else has learnt on.</summary>
    private static void _ForgetExplanations()
    {
        foreach (var id in (ReadOnlySpan<TUTORIAL_ID>)[
            TUTORIAL_ID.TUTORIAL_V2_BE_FIRST_USE_SKILL, TUTORIAL_ID.TUTORIAL_V2_BE_COMBO_10_FAIL, TUTORIAL_ID.TUTORIAL_V2_BE_BOT_DIE,
            TUTORIAL_ID.TUTORIAL_V3_BE_MISSION_CLEAR_10])
            GameUserData.SetTempClearTutorialID(id, false);
    }

    private IEnumerator _UpdatePlay()
    {
        yield return EnterStage();

        var tip = Scenes.FindOfType<AsyncLoadingTip>();
        while (tip is { aIsRead: false })
            yield return null;
        if (tip is null)
            aStage.vUi.StartTutorialJumpInfo();
        else
            tip.UnloadLoadingTip(aStage.vUi.StartTutorialJumpInfo);
        if (aStage.aTutorialPopup)
            yield return _WaitForReader();

        InitStageProtocolUnits<StageLocalUnit>();
        while (!aStage.aPrePrefabsLoaded)
            yield return null;
        aStage.vUi.StartReadyCount();
        aStage.aTutorialTouch = GameManager.main.vTutorialMgr.IsFirstMatchOf(TutorialVersion.Guided);
        yield return new Wait(cCountdownTime);

        aGameState = GameState.Play;
        aOnStartPlayDelegate?.Invoke(HostTime.UtcNow);
        aStage.vUi.vGameStartCount.Active = false;
        aStage.CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType.PlayStart);
        foreach (var room in aVuzaRooms)
            room.StartPlay();
        while (aGameState == GameState.Play && _UpdateRooms())
            yield return null;

        aGameState = GameState.Finish;
        new TrainingResult(aOwn.aRecordHeight, aRival.aRecordHeight, aRival.aPlayerName).Save();
        aStage.aTutorialMission?.Object.Active = false;
        aStage.ResultAnimPlay();
        yield return new Wait(cResultTime);
        GameManager.main.LoadPVPResult();
    }

    /// <summary>The course is seen behind the pages.</summary>
    private IEnumerator _WaitForReader()
    {
        var flash = Scenes.FindOfType<LoadingFlashPanel>();
        flash?.Object.Active = false;
        while (aStage.aTutorialPopup)
            yield return null;
        flash?.Object.Active = true;
    }

    /// <summary>False when both runs are over.</summary>
    private bool _UpdateRooms()
    {
        int overCount = 0;
        for (int i = 0; i < aVuzaRooms.Length; i++)
        {
            if (!aStage.aTutorialPause && _IsGuideDue(aVuzaRooms[i]))
                _StartGuide();
            if (aStage.aTutorialPause)
                return true; // the time until the player reads on is not made up for

            var player = _GetControlVuzaPlayer(i);
            aVuzaRooms[i].UpdatePlay(player);
            if (player.aGameOverState != VuzaPlayer.GameOverState.None)
                overCount++;
        }
        aStage.UpdatePlayTimeScale();
        return overCount < aVuzaRooms.Length;
    }

    /// <summary>After the first step, when the climbers stand on their ground.</summary>
    private bool _IsGuideDue(VuzaRoom pRoom) =>
        pRoom.aSyncTime > 0 && !aStage.aControlTutorialEnd
        && GameManager.main.vTutorialMgr is { aActiveTutorial: null } director && director.IsFirstMatchOf(TutorialVersion.Guided);

    private void _StartGuide()
    {
        GameManager.main.vTutorialMgr.CreateTutorialPrefab("FirstTutorial", pIsMatch: false);
        aStage.ChangeLayerCharacter(true);
        aStage.aTutorialPause = true;
        aStage.CreateTutorialCamera();
    }

    public bool IsDeadBotPlayer() => aRival.aGameOverState is VuzaPlayer.GameOverState.Falling or VuzaPlayer.GameOverState.FlameTouch;

    /// <summary>The rival is out and has not come higher: nothing is left to climb for.</summary>
    public bool TutorialReviveCheckBotPlayer() => IsDeadBotPlayer() && aOwn.aRecordHeight >= aRival.aRecordHeight;
}
