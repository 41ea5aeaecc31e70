using Climbrace.Game.App;

namespace Climbrace.Game.Presentation;

/// <summary>A request to enable or disable a group of buttons.</summary>
public sealed class ButtonEnableAlarm : GameAlarmData
{
    /// <summary>The button groups. E_POPUP_FLOW is disabled while the lobby shows its automatic popups.</summary>
    public enum E_ENABLE_TYPE { E_POPUP_FLOW, E_END }

    private static readonly Global<Dictionary<(E_ENABLE_TYPE, bool), ButtonEnableAlarm>> sPool = new(() => []);

    private ButtonEnableAlarm(E_ENABLE_TYPE pEnableType, bool pEnabled)
        : base(GameAlarm.ALARM_TYPE.Button_Enable, pImmediate: true)
    {
        aEnableType = pEnableType;
        aEnabled = pEnabled;
    }

    public E_ENABLE_TYPE aEnableType { get; }
    public bool aEnabled { get; }

    /// <summary>Returns a cached instance for each combination of arguments.</summary>
    public static ButtonEnableAlarm NewInstance(E_ENABLE_TYPE pEnableType, bool pEnabled)
    {
        var pool = sPool.Value;
        if (!pool.TryGetValue((pEnableType, pEnabled), out var alarm))
            pool.Add((pEnableType, pEnabled), alarm = new(pEnableType, pEnabled));
        return alarm;
    }
}
