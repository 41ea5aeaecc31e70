using System.Collections.Frozen;
using Climbrace.Game.Battle;
using Climbrace.Game.Match;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Tutorial;

/// <summary>The actions that rows of the tutorial sheet can name.</summary>
public sealed partial class TutorialManager
{
    private const double cJumpInfoTime = 3;
    private const double cComboInterval = .02;
    private const int cComboCharge = 10;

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
        }.ToFrozenDictionary();

    private static Stage? aStage => Scenes.FindOfType<Stage>();

    /// <summary>Unknown names do nothing.</summary>
    public void OnExcuteFunction(string pFunctionName) => cActions.GetValueOrDefault(pFunctionName)?.Invoke(this);

    private void _PlayNextPhase() => aActiveTutorial?.PlayNextPhase();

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
        if (aActiveTutorial?.aNowIdx == (int)GuidedPhase.LandLower)
            _PlayNextPhase();
    }

    /// <summary>Adds enough combo to trigger a skill.</summary>
    private static IEnumerator _ChargeCombo()
    {
        if (aStage?.aControlPlayer is not { } player)
            yield break;
        player.aStage.aVuzaProtocol.SyncEvent(SyncEventType.HackCombo, 0, 0);
        for (int i = 0; i < cComboCharge && player.Alive() is not null; i++)
        {
            player.aVuzaPlayer.UpdateComboCount(1);
            yield return new Wait(cComboInterval);
        }
    }

    private void _Revive()
    {
        if (aStage is { aControlPlayer.aVuzaPlayer: { aRoom.aGameMode: GameMode.Tutorial } player } stage)
        {
            player.aTutorial?.OnTutorialRevive();
            stage.aTutorialTouch = false;
            stage.aTutorialFirstDie = true;
        }
        _PlayNextPhase();
    }

    private void _UnlockTouch()
    {
        if (aStage is not { } stage)
            return;
        _EndGuidance(stage);
        _PlayNextPhase();
    }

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
        _EndGuidance(stage);
        GameUserData.SetTempClearTutorialID(TUTORIAL_ID.TUTORIAL_V2_BE_FIRST_USE_SKILL, true);
        stage.aControlPlayer?.aVuzaPlayer.aTutorial?.OnActiveTutorialSkill();
        _PlayNextPhase();
    }

    private void _CloseComboFailInfo()
    {
        if (aStage is not { } stage)
            return;
        GameUserData.SetTempClearTutorialID(TUTORIAL_ID.TUTORIAL_V2_BE_COMBO_10_FAIL, true);
        stage.aTutorialTouch = false;
        _PlayNextPhase();
    }

    /// <summary>Lets the opponent's game-over window close.</summary>
    private void _RestoreAnimator()
    {
        if (aStage is { } stage)
            stage.vUi.ResumeBotDieAnimator();
        _PlayNextPhase();
    }
}
