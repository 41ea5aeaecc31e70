/*
 * Lets testers change the combo, the flow of time, the followed player and the scene while a match
 * runs. Each command acts at once on the linked stage or on the shared PlayTime. The only work
 * done per frame is the buff list, written while its label is visible and a room exists.
 */
using Climbrace.Game.Match;

namespace Climbrace.Game.Battle;

/// <summary>The commands of the testers' menu.</summary>
public sealed class StageTest : Component
{
    public Stage vStage = null!;

    /// <summary>Lists the active buffs of the followed room.</summary>
    public Text vBuffLabel = null!;

    protected override void OnStart() => this.CheckLinks([vStage, vBuffLabel]);

    protected override void OnUpdate()
    {
        if (vBuffLabel.Object.ActiveInHierarchy && vStage.aVuzaRoom is { } room)
            vBuffLabel.Write(vStage.vUi.UpdateBuffState(room.aBuffList).ToString());
    }

    /// <summary>Also sent to the other clients, if the server allows it.</summary>
    public void IncreaseComboCount()
    {
        // The event goes out even without a control player; only the local count is then left
        // unchanged.
        vStage.aVuzaProtocol.SyncEvent(SyncEventType.HackCombo, 0, 0);
        vStage.aControlPlayer?.aVuzaPlayer.UpdateComboCount(1);
    }

    public void DecreaseComboCount() => vStage.aControlPlayer?.aVuzaPlayer.UpdateComboCount(-1);

    public void TogglePauseTime() => PlayTime.get.PauseTime(!PlayTime.get.aIsTimePaused);

    public void ToggleSlowTime() => _ToggleAccel(PlayTime.get.vDebugSlowTimeScale);

    public void ToggleFastTime() => _ToggleAccel(PlayTime.get.vDebugAccelTimeScale);

    private static void _ToggleAccel(float pTimeScale)
    {
        // While either scale is on, both toggles only end it, so changing from slow to fast takes
        // two calls.
        if (PlayTime.get.aIsTimeAcceled)
            PlayTime.get.AccelTime(false);
        else
            PlayTime.get.AccelTime(pTimeScale);
    }

    /// <summary>Switches the camera to the other player.</summary>
    public void ToggleViewPlayer()
    {
        // The pattern needs exactly two players, so an empty or half-filled match changes nothing.
        if (!vStage.aIsPvp || vStage.aPlayers is not [var first, var second])
            return;
        if (vStage.aViewPlayer == first)
            vStage.SetViewPlayer(second);
        else if (vStage.aViewPlayer == second)
            vStage.SetViewPlayer(first);
    }

    public void ReloadScene() => Scenes.Load(Scenes.ActiveName);
}
