/*
 * Plays a tutorial match on this device alone: CreateTestRoom builds one room for the local player
 * and one for a recorded bot, both from the opponent's seed, then starts the _UpdatePlay routine.
 * That routine carries the match through loading, popups, countdown, race and result, while
 * _UpdateRooms advances both rooms once a frame unless a tutorial pause is on. The bot jumps
 * because StageLocalUnit turns its recorded times into sync events. CreateOrJoinRoom must be
 * called before CreateTestRoom, which relies on the map spec and player name stored there.
 */
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Tutorial.TUTORIAL_ID;

namespace Climbrace.Game.Match;

/// <summary>An offline tutorial match against a recorded opponent. It can be paused for explanations.</summary>
public sealed class StageLocalProtocol : StageProtocol
{
    /// <summary>
    /// Each index serves twice, as room number and as seat in that room: the local player is
    /// aVuzaRooms[0].aPlayers[0], the bot aVuzaRooms[1].aPlayers[1]. Both must stay below
    /// cPlayerCount, which sizes the room array.
    /// </summary>
    private const int cOwnIdx = 0;
    private const int cOpponentIdx = 1;
    private const int cPlayerCount = 2;
    private const int cCharacterNo = 1001;
    private const double cCountdownSeconds = 3;
    private const double cResultSeconds = 2.5;

    public override bool aIsNetworkOK => true;

    protected override bool aIsCourseSplit => true;

    private VuzaPlayer aOwnPlayer => aVuzaRooms[cOwnIdx].aPlayers[cOwnIdx]!;
    private VuzaPlayer aOpponent => aVuzaRooms[cOpponentIdx].aPlayers[cOpponentIdx]!;

    protected override void _Awake() => aIsReady = true;

    public override void ExitRoom()
    {
        // The base call stops the bot's jumps, and the new state ends the race loop at its next
        // check, so the result is still saved and reported. The state cannot go back: if this runs
        // during the countdown, the later change to Play has no effect and the loop is skipped.
        base.ExitRoom();
        aGameState = GameState.Finish;
    }

    public void CreateTestRoom()
    {
        var manager = GameManager.main;
        var opponent = manager.vTutorialMgr.GetTutorialOpponent();
        // The mode must be set before InitVuzaRoom, which passes aGameMode to each room.
        manager.SetGameMode(GameMode.Tutorial);
        InitVuzaRoom(opponent.aSeed, cPlayerCount);

        manager.vUserData.SetPlayerCharacter(VuzaCharacter.NewIntance(cCharacterNo));
        CreateControlVuzaPlayer(cOwnIdx, _GetOwnProfile(), manager.vUserData.aPlayerCharacter);
        aOwnPlayer.aIsReadyToPlay = true;
        aOwnPlayer.aTutorial = new VuzaPlayerTutorial(this, aOwnPlayer);
        CreateOtherVuzaPlayer(
            cOpponentIdx, new("BOT", aPlayerName: opponent.aNickname),
            VuzaCharacter.NewIntance(opponent.aCharacterNo), pIsBot: true, opponent.aJumpRecord, pIsReady: true);

        SettingTutorialTempData();
        Run(_UpdatePlay());
    }

    private VuzaPlayerProfile _GetOwnProfile()
    {
        var manager = GameManager.main;
        var member = manager.vDuduPlus.aDuduLoginInfo;
        return new(
            manager.aAccountGuid,
            member?.aRegNation.ToLowerInvariant() ?? "",
            mControlPlayerName,
            manager.aAccountPlatform,
            member?.aGamePlatformProtocol.aLoginId ?? "");
    }

    /// <summary>A new player sees every explanation, even if another account has seen them on this device.</summary>
    public static void SettingTutorialTempData()
    {
        var version = GameManager.main.vTutorialMgr.aVersion;
        int wins = GameManager.main.vUserData.aTutorialWinCount;
        if (wins == 0)
            Clear([FIRST_LOSE_MAXCHAR_ACCESSARY, FIRST_LOSE_CHARACTER_STRENGTH, TUTORIAL_MATCH_WINCOUNT_3]);
        // Exact win counts stand before the wildcard of the same version, or they could never
        // match. With Explained, 0 wins reset the three flags above and four here, 2 wins reset
        // two, and 1 win resets just TUTORIAL_V2_BE_REVIVAL.
        Clear((version, wins) switch
        {
            (TutorialVersion.Explained, 0) =>
            [
                TUTORIAL_V2_BE_REVIVAL, TUTORIAL_V2_BE_COMBO_10_FAIL, TUTORIAL_V2_BE_FIRST_USE_SKILL,
                TUTORIAL_V2_BE_BOT_DIE,
            ],
            (TutorialVersion.Explained, 2) => [TUTORIAL_V2_BE_REVIVAL, TUTORIAL_V2_BE_COMBO_10_FAIL_3RD],
            (TutorialVersion.Explained, _) => [TUTORIAL_V2_BE_REVIVAL],
            (TutorialVersion.Pages, 0) => [TUTORIAL_V3_BE_MISSION_CLEAR_10, TUTORIAL_BE_REVIVAL_NO_PAUSE],
            (TutorialVersion.Pages, _) => [],
            (_, 0) => [BE_TUTORIAL_FIRST_DIE, TUTORIAL_BE_REVIVAL_NO_PAUSE],
            _ => [BE_TUTORIAL_FIRST_DIE],
        });

        static void Clear(TUTORIAL_ID[] flags)
        {
            foreach (var flag in flags)
                GameUserData.SetTempClearTutorialID(flag, false);
        }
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
            yield return _WaitForTutorialPopup();

        // The units attach to the player views, so this has to follow EnterStage. It also moves
        // the state to AllReady.
        InitStageProtocolUnits<StageLocalUnit>();
        while (!aStage.aPrePrefabsLoaded)
            yield return null;
        aStage.vUi.StartReadyCount();
        aStage.aTutorialTouch = GameManager.main.vTutorialMgr.IsFirstMatchOf(TutorialVersion.Guided);
        yield return new Wait(cCountdownSeconds);

        aGameState = GameState.Play;
        aOnStartPlayDelegate?.Invoke(HostTime.SteadyUtcNow);
        aStage.vUi.vGameStartCount.Active = false;
        aStage.CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType.PlayStart);
        foreach (var room in aVuzaRooms)
            room.StartPlay();
        // The state is tested first, so no further step is simulated after ExitRoom. Otherwise the
        // race runs until both players are out, even if the local one is out first.
        while (aGameState == GameState.Play && _UpdateRooms())
            yield return null;

        aGameState = GameState.Finish;
        var result = new TutorialResult(aOwnPlayer.aRecordHeight, aOpponent.aRecordHeight, aOpponent.aPlayerName);
        result.Save();
        aStage.aTutorialMission?.Object.Active = false;
        aStage.ResultAnimPlay();
        yield return new Wait(cResultSeconds);
        _ReportResult(result.aIsWin);
    }

    private static void _ReportResult(bool pIsWin)
    {
        var manager = GameManager.main;
        var user = manager.vUserData;
        // An account that has already cleared the tutorial goes straight to the result, without a
        // request to the server.
        if (user.IsClearTutorial())
        {
            manager.LoadPVPResult();
            return;
        }

        int step = manager.vTutorialMgr.GetTutorialV2ClearID();
        manager.vHttpNetwork.Request_UpdateTutorialMatchResult(step, pIsWin ? 1 : 0, (error, reply) =>
        {
            if (error != GameNetworkProtocol.cERROR_SUCCESS)
            {
                CommonPopup.Alert("Popup_Network_Error_Restart_Status", () => manager.QuitToLobby(false));
                return;
            }
            // Logged before the reply is applied, so the analytics get the win count held until
            // then.
            manager.vAnalytics.LogTutorialClear(user.aTutorialWinCount);
            user.UpdateTutorialMatchResult(reply);
            manager.LoadPVPResult();
        });
    }

    /// <summary>Hides the loading flash while the popup is open, so that the course shows behind it.</summary>
    private IEnumerator _WaitForTutorialPopup()
    {
        var flash = Scenes.FindOfType<LoadingFlashPanel>();
        flash?.Object.Active = false;
        while (aStage.aTutorialPopup)
            yield return null;
        flash?.Object.Active = true;
    }

    /// <summary>Returns false when both runs are over.</summary>
    private bool _UpdateRooms()
    {
        int overCount = 0;
        for (int i = 0; i < aVuzaRooms.Length; i++)
        {
            // If the guide starts here, the test below sees its pause at once and this room takes
            // no step in that frame. Returning true there keeps the race loop alive.
            if (!aStage.aTutorialPause && _IsGuideDue(aVuzaRooms[i]))
                _StartGuide();
            if (aStage.aTutorialPause)
                return true; // the rooms do not catch up on the paused time

            var player = _GetControlVuzaPlayer(i);
            aVuzaRooms[i].UpdatePlay(player);
            if (player.aGameOverState != VuzaPlayer.GameOverState.None)
                overCount++;
        }
        aStage.UpdatePlayTimeScale();
        // With two rooms, one finished player gives 1 < 2 and the race goes on; two give 2 < 2 and
        // end it.
        return overCount < aVuzaRooms.Length;
    }

    /// <summary>The guided tutorial starts after the first step, once the characters are on the ground.</summary>
    private bool _IsGuideDue(VuzaRoom pRoom) =>
        pRoom.aSyncTime > 0 && !aStage.aControlTutorialEnd
        && GameManager.main.vTutorialMgr is { aActiveTutorial: null } tutorials
        && tutorials.IsFirstMatchOf(TutorialVersion.Guided);

    /// <summary>
    /// Setting aTutorialPause makes _UpdateRooms return early, so neither room advances until the
    /// flag is reset.
    /// </summary>
    private void _StartGuide()
    {
        GameManager.main.vTutorialMgr.CreateTutorialPrefab("FirstTutorial", pIsMatch: false);
        aStage.ChangeLayerCharacter(true);
        aStage.aTutorialPause = true;
        aStage.CreateTutorialCamera();
    }

    public bool IsDeadBotPlayer() => aOpponent.aIsDead;

    /// <summary>True when the opponent is out and not ahead, so the player needs no revive.</summary>
    public bool TutorialReviveCheckBotPlayer() =>
        IsDeadBotPlayer() && aOwnPlayer.aRecordHeight >= aOpponent.aRecordHeight;
}
