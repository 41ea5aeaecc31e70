using Climbrace.Game.Match;

namespace Climbrace.Game.Battle;

/// <summary>The testers' menu, enabled by the sheet row "TestCheatMenu".</summary>
public static partial class BattleTemplates
{
    public static Canvas TestMenu(Stage pStage)
    {
        var test = new StageTest { vStage = pStage };
        (string Icon, Action Click)[] buttons =
        [
            ("plus", test.IncreaseComboCount), ("minus", test.DecreaseComboCount), ("pause", test.TogglePauseTime), ("hourglass", test.ToggleSlowTime),
            ("fast", test.ToggleFastTime), ("camera", test.ToggleViewPlayer), ("refresh", test.ReloadScene),
        ];
        var menu = Ui.Canvas("Test", Ui.Repeat(buttons.Length, i =>
            Ui.RoundButton(buttons[i].Icon, ButtonColor.Grey, $"Common/icon-{buttons[i].Icon}", buttons[i].Click).Scaled(.7f).Anchor(0, .5f).At(40, 210 - i * 70)));
        menu.With(new SyncLogger());
        menu.With(test);
        return menu;
    }
}
