/*
 * Applies a Button_Enable alarm to the objects in vButtons, but only if the alarm's type equals
 * vEnableType; other alarms are logged and dropped.
 */
using Climbrace.Game.App;

namespace Climbrace.Game.Lobby;

/// <summary>Enables and disables the buttons of one group.</summary>
public sealed class ButtonAlarmExecutor : GameAlarmExecutor
{
    public ButtonEnableAlarm.E_ENABLE_TYPE vEnableType;
    public SceneObject[] vButtons = [];

    public override GameAlarm.ALARM_TYPE aAlarmType => GameAlarm.ALARM_TYPE.Button_Enable;

    public override void ExecuteAlarm(IGameAlarmData pAlarmData)
    {
        var alarm = (ButtonEnableAlarm)pAlarmData;
        Logger.Log(
            $"ExecuteAlarm button enable alarm - {alarm.aEnableType} -  - enable - {alarm.aEnabled} - {Object.Name}");
        if (alarm.aEnableType != vEnableType)
        {
            Logger.Log($"not matched enable type - {alarm.aEnableType} - {vEnableType} - {Object.Name}");
            return;
        }

        foreach (var button in vButtons)
        {
            // An entry may lack some of these components, and those are skipped. The Button
            // changes first, so that RefreshButton finds its new state before the ButtonMain
            // itself is switched.
            button.Get<Button>()?.Enabled = alarm.aEnabled;
            button.Get<ButtonMain>()?.RefreshButton(); // a disabled ButtonMain no longer polls its button
            button.Get<ButtonMain>()?.Enabled = alarm.aEnabled;
            button.Get<PvpButton>()?.Enabled = alarm.aEnabled;
        }
    }
}
