/*
 * Maps the function names in the tutorial sheet to code and carries out those that act on a
 * running match. OnExcuteFunction looks a name up in cActions and invokes the entry with this
 * manager. The match actions find the Stage, change its tutorial flags or its player, and mostly
 * finish with _PlayNextPhase, which moves the active tutorial on. They differ in what happens
 * without a stage: some then do nothing, others still advance so that the tutorial doesn't get
 * stuck.
 */
using System.Collections.Frozen;
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.Match;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Tutorial;

// The actions that rows of the tutorial sheet can name, and the implementation of those in a match.
public sealed partial class TutorialManager
{
    private const double cJumpInfoTime = 3;
    private const double cComboInterval = .02;
    private const int cComboCharge = 10;

    /// <summary>
    /// The keys must match the sheet's spelling exactly, including case. A key entered twice would
    /// silently replace the earlier entry, as the initializer assigns by index. Entries receive the
    /// manager as an argument, so one static table serves any instance. Routines started through
    /// aActiveTutorial are skipped when no tutorial is active.
    /// </summary>
    private static readonly FrozenDictionary<string, Action<TutorialManager>> cActions =
        new Dictionary<string, Action<TutorialManager>>
        {
            ["ShowJumpInfo"] = manager => manager.RunLater(manager._PlayNextPhase, cJumpInfoTime),
            ["TutorialFirstJump"] = manager => manager._FirstJump(),
            ["ResetTutorialLayer"] = manager => manager._ResetLayer(),
            ["TutorialComboCharge"] = manager => manager.Run(_ChargeCombo()),
            ["TutorialRevive"] = manager => manager._Revive(),
            ["UnLockTouch"] = manager => manager._UnlockTouch(),
            ["ActiveSkill"] = manager => manager._UseSavedSkill(),
            ["CloseComboFailInfo"] = manager => manager._CloseComboFailInfo(),
            ["RestoreAnimator"] = manager => manager._RestoreAnimator(),

            ["TutorialRemaching"] = manager => manager._Rematch(),
            ["ClickRefillTutorialGold"] = manager => manager._RefillGold(),
            ["StartTutorialMatching"] = manager => manager._ContinueWith("ForceEnterMatch"),
            ["SelectTutorialCharacter"] = manager =>
                manager._Press<PvpLobbyStageInfo>(stage => stage.OnClickSelectCharacterButton()),
            ["GotoMatching"] = manager => manager._Press<LobbyMenuMatch>(menu => menu.StartGame()),
            ["GotoLobby"] = manager => manager._Report(() => GameManager.main.LoadLobby()),
            ["OpenQuestPopup"] = manager => manager._ResumePopupFlow(),

            ["ClickTutorialTreasureBoxBtn"] = manager => manager._Press<PVPLobbyMgr>(_OpenBoxScreen),
            ["ExceptTutorialTreasureBoxBtn"] = manager => manager._ReturnToBoxScreen(),
            ["ClickLastTreasureBoxBtn"] = manager =>
                manager._Press<BoxRewardPopup>(screen => screen.OnTutorialOpenTreasureBox()),
            ["ClickOpenTreasureBoxBtn"] = manager => manager._OnScreen<PopupOpenTreasureBox>(manager._StartBox),
            ["ClickReqTutorialBoxReward"] = manager => manager._ReceiveBox(),

            ["GotoAccessaryTab"] = manager =>
                manager._Press<PVPLobbyMgr>(lobby => lobby.PressUnderButton(PvpButton.PvpButtonType.Accessory)),
            ["GotoGachaTab"] = manager => manager.aActiveTutorial?.Run(manager._OpenDrawTab()),
            ["ClickFreeGachaBtn"] = manager => manager._Press<AccGachaPageList>(_ => _OfferFreeDraw()),
            ["ClickPopupFreeGachaOK"] = manager => manager._OnScreen<CostPopup>(manager._ConfirmFreeDraw),
            ["FindTutorialItem"] = manager =>
                manager.aActiveTutorial?.Run(_SelectAccessory(VuzaAccSpec.Parts.Necklace, pListIdx: 0)),
            ["ClickRingSlot"] = manager => manager.aActiveTutorial?.Run(manager._SelectRingSlot()),
            ["ClickAccEquipButton"] = manager => manager._Press<AccScrollViewPanel>(grid => grid.OnClickEquip()),
            ["ClickAccEquipEndButton"] = manager => manager.aActiveTutorial?.Run(manager._EquipLastRing()),
            ["GotoInventoryTab"] = manager => manager.aActiveTutorial?.Run(_SelectCraftItem()),
            ["TutorialCraftSetting"] = manager => manager._PlayNextPhase(),
            ["ClickCraftButton"] = manager => manager._Press<AccScrollViewPanel>(grid => grid.OnClickCraft()),
            ["ClickPopupCraftButton"] = manager => manager._Press<AccCraftDismantlePopup>(popup => popup.OnClickCraft()),
            ["ClickReqTutorialCraft"] = manager => manager._OnScreen<PayPopup>(manager._ConfirmCraft),
        }.ToFrozenDictionary();

    /// <summary>
    /// Searches the scenes on each read and is null outside a match, so the methods keep the result
    /// in a local while they work with it.
    /// </summary>
    private static Stage? aStage => Scenes.FindOfType<Stage>();

    /// <summary>Runs the action that a row names. An unknown name does nothing.</summary>
    public void OnExcuteFunction(string pFunctionName)
    {
        cActions.GetValueOrDefault(pFunctionName)?.Invoke(this);
        // Also runs after an unknown name. Actions that start a routine or a delay may still be
        // under way at this point.
        _BringToFront();
    }

    private void _PlayNextPhase() => aActiveTutorial?.PlayNextPhase();

    /// <summary>
    /// Doesn't advance the phase itself, because GuidedPhase.Jump ends only with the landing.
    /// </summary>
    private void _FirstJump()
    {
        if (aStage is not { } stage)
            return;
        stage.aVuzaProtocol.Input_Jump();
        stage.ChangeLayerCharacter(false);
    }

    private void _ResetLayer()
    {
        aStage?.ResetTutorialLayer();
        // The touch itself ends only LandLower, index 2; other phases wait for their own event.
        // The cast relies on GuidedPhase having the same order as the sheet's rows. Without an
        // active tutorial the comparison is false.
        if (aActiveTutorial?.aNowIdx == (int)GuidedPhase.LandLower)
            _PlayNextPhase();
    }

    /// <summary>Adds enough combo to trigger a skill.</summary>
    private static IEnumerator _ChargeCombo()
    {
        if (aStage?.aControlPlayer is not { } player)
            yield break;
        player.aStage.aVuzaProtocol.SyncEvent(SyncEventType.HackCombo, 0, 0);
        // Adds 1 ten times, .02 seconds apart, so the combo climbs by 10 in about .2 seconds. The
        // player can die during a wait, hence the check before each step.
        for (int i = 0; i < cComboCharge && player.Alive() is not null; i++)
        {
            player.aVuzaPlayer.UpdateComboCount(1);
            yield return new Wait(cComboInterval);
        }
    }

    private void _Revive()
    {
        // Flags and player change only if the controlled player's room is in tutorial mode. The
        // next phase is played in either case.
        if (aStage is { aControlPlayer.aVuzaPlayer: { aRoom.aGameMode: GameMode.Tutorial } player } stage)
        {
            // The Explained version records the revival under its own flag; any other version uses
            // the second one.
            var flag = aVersion == TutorialVersion.Explained
                ? TUTORIAL_ID.TUTORIAL_V2_BE_REVIVAL
                : TUTORIAL_ID.BE_TUTORIAL_FIRST_DIE;
            GameUserData.SetTempClearTutorialID(flag, true);
            player.aTutorial?.OnTutorialRevive();
            stage.aTutorialTouch = false;
            stage.aTutorialFirstDie = true;
        }
        _PlayNextPhase();
    }

    /// <summary>
    /// Without a stage the phase stays where it is, unlike in _Revive and _RestoreAnimator.
    /// </summary>
    private void _UnlockTouch()
    {
        if (aStage is not { } stage)
            return;
        _EndGuidance(stage);
        _PlayNextPhase();
    }

    /// <summary>
    /// Lifts the touch and pause states together and marks the guidance as over. Shared by
    /// _UnlockTouch and _UseSavedSkill, which both return the match to the player.
    /// </summary>
    private static void _EndGuidance(Stage pStage)
    {
        pStage.aTutorialTouch = false;
        pStage.aTutorialPause = false;
        pStage.aControlTutorialEnd = true;
    }

    private void _UseSavedSkill()
    {
        if (aStage is not { } stage)
            return;
        // Comes before the skill, so that the pause is already lifted when the skill is triggered.
        _EndGuidance(stage);
        GameUserData.SetTempClearTutorialID(TUTORIAL_ID.TUTORIAL_V2_BE_FIRST_USE_SKILL, true);
        // With no controlled player the skill is skipped, but its flag is already stored and the
        // phase still advances.
        stage.aControlPlayer?.aVuzaPlayer.aTutorial?.OnActiveTutorialSkill();
        _PlayNextPhase();
    }

    private void _CloseComboFailInfo()
    {
        if (aStage is not { } stage)
            return;
        GameUserData.SetTempClearTutorialID(TUTORIAL_ID.TUTORIAL_V2_BE_COMBO_10_FAIL, true);
        // Clears only the touch state. The pause and the end of the guidance are left as they are,
        // so _EndGuidance would do too much here.
        stage.aTutorialTouch = false;
        _PlayNextPhase();
    }

    /// <summary>Lets the opponent's game-over window close.</summary>
    private void _RestoreAnimator()
    {
        if (aStage is { } stage)
            stage.vUi.ResumeBotDieAnimator();
        // Advances at once, without waiting for the window to close, and also when there is no
        // stage.
        _PlayNextPhase();
    }
}
