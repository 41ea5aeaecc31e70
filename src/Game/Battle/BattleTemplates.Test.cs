/*
 * Builds the testers' menu: a column of tools at the left edge and extra controls inside the
 * waiting panel. TestMenu needs pStage.vUi with its pop-up panel already built, since it moves the
 * controls there. The tools call a StageTest attached to the menu, while the panel's buttons call
 * the interface directly.
 */
using Climbrace.Game.Match;

namespace Climbrace.Game.Battle;

// The testers' menu, enabled by the sheet row "TestCheatMenu".
public static partial class BattleTemplates
{
    private const float cTestButtonSpacing = 88;

    public static Canvas TestMenu(Stage pStage)
    {
        var ui = pStage.vUi;
        var test = new StageTest { vStage = pStage };
        (string Icon, Action Click)[] commands =
        [
            ("plus", test.IncreaseComboCount),
            ("minus", test.DecreaseComboCount),
            ("pause", test.TogglePauseTime),
            ("hourglass", test.ToggleSlowTime),
            ("fast", test.ToggleFastTime),
            ("camera", test.ToggleViewPlayer),
            ("refresh", test.ReloadScene),
        ];
        // The i + 1 leaves the place at 0 to the settings button, so the seven tools run from -88
        // down to -616.
        var tools = Ui.Group("Tools",
        [
            .. Ui.Repeat(commands.Length, i =>
                _TestButton(commands[i].Icon, commands[i].Click).At(0, -cTestButtonSpacing * (i + 1))),
            test.vBuffLabel = Ui.Text("Buffs", size: Theme.Label, align: Alignment.MiddleLeft).Sized(240, 0).At(180, 0),
        ]);
        var panelControls = _TestPanelControls(ui);
        // With keepWorld false the local offsets are kept and count from the panel.
        panelControls.Transform.SetParent(ui.vPopUpPanel.Transform, keepWorld: false);
        // The settings button is not in this list, because it has to stay clickable to toggle the
        // rest.
        ui.vTestObjects = [tools, panelControls];

        var menu = Ui.Canvas("Test",
            Ui.Group("Column", _TestButton("settings", ui.ToggleTestObjects), tools).Anchor(0, .5f).At(52, 310));
        menu.With(new SyncLogger());
        menu.With(test);
        return menu;
    }

    /// <summary>The character, mode, start and reset buttons of the waiting panel.</summary>
    private static SceneObject _TestPanelControls(StageUi_UGUI pUi)
    {
        // Entry i belongs to entry i of vPlayerCharacterSelectionNos, which must hold at least two
        // numbers or the lookup below goes out of range.
        Action[] selections = [pUi.SelectCharacter_1, pUi.SelectCharacter_2];
        // Made before the buttons, since each button takes the mark of its own index as a child.
        pUi.vPlayerCharacterSelectionObjects = Ui.Repeat(selections.Length, _ =>
            Ui.Image("Mark", "Common/highlight-round").Scaled(.8f).Inactive().Object);
        var characters = Ui.Repeat(selections.Length, i =>
        {
            int number = pUi.vPlayerCharacterSelectionNos[i];
            return Ui.ColorButton($"Character{number}", ButtonColor.Grey, 140, 94, selections[i],
                pUi.vPlayerCharacterSelectionObjects[i], Ui.Text("Number", $"{number}"));
        });
        return Ui.Group("TestControls",
            Ui.Row("Characters", 16, characters).At(0, -170),
            Ui.Row("Commands", 8,
                _TestButton("clock", pUi.StartTimeAttackMode),
                _TestButton("rise", pUi.StartNoLimitMode),
                _TestButton("play", pUi.StartGame),
                _TestButton("back", pUi.RestartGame),
                _TestButton("trash", pUi.ResetRecord)).At(0, -280));
    }

    /// <summary>
    /// The icon's name serves as the button's name too: "plus" gives the picture Common/icon-plus.
    /// </summary>
    private static Button _TestButton(string pIcon, Action pClick) =>
        Ui.RoundButton(pIcon, ButtonColor.Grey, $"Common/icon-{pIcon}", pClick);
}
