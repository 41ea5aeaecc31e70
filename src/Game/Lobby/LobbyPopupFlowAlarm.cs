using Climbrace.Game.App;

namespace Climbrace.Game.Lobby;

/// <summary>A step of the lobby's popup chain, or the back key.</summary>
public sealed class LobbyPopupFlowAlarm : GameAlarmData
{
    public enum E_FLOW_TYPE
    {
        E_TUTORIAL_CHECK,
        E_ACCOUNT_CHOICE,
        E_LOBBY_NOTICE,
        E_WAIT_PVP_RESULT,
        E_ATTENDANCE_CHECK,
        E_SLEEP_USER,
        E_INSURANCE,
        E_SPECIAL_OFFER,
        E_FREE_CHARGE,
        E_DAILY_CHALLENGE,
        E_STAGE_OPEN,
        E_CHECK_FIRST_LOGIN_FACEBOOK,
        E_END,
        E_ESCAPE,
    }

    private static readonly Global<Dictionary<E_FLOW_TYPE, LobbyPopupFlowAlarm>> sPool = new(() => []);

    private LobbyPopupFlowAlarm(E_FLOW_TYPE pFlowType)
        : base(GameAlarm.ALARM_TYPE.Lobby_Popup_Flow, pImmediate: true) => aFlowType = pFlowType;

    public E_FLOW_TYPE aFlowType { get; }

    /// <summary>Returns a cached instance for each step.</summary>
    public static LobbyPopupFlowAlarm NewInstance(E_FLOW_TYPE pFlowType)
    {
        var pool = sPool.Value;
        if (!pool.TryGetValue(pFlowType, out var alarm))
            pool.Add(pFlowType, alarm = new(pFlowType));
        return alarm;
    }

    public static void Post(E_FLOW_TYPE pFlowType) => GameManager.main.vGameAlarm.RecvAlarm(NewInstance(pFlowType));

    /// <summary>For a popup of the chain that closes: resumes the bus and posts the next step.</summary>
    public static void Resume(E_FLOW_TYPE pNextFlowType)
    {
        GameManager.main.vGameAlarm.ExecutePause(false);
        Post(pNextFlowType);
    }
}
