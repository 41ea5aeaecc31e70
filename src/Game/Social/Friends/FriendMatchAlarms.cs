using Climbrace.Game.App;

namespace Climbrace.Game.Social;

/// <summary>A friend invites the player to a match.</summary>
public sealed class RequestFriendMatchAlarm(string pTargetDuduId)
    : GameAlarmData(GameAlarm.ALARM_TYPE.Request_Friend_Match, pImmediate: true)
{
    public string aTargetDuduId => pTargetDuduId;

    public static RequestFriendMatchAlarm NewInstance(string pTargetDuduId) => new(pTargetDuduId);
}

/// <summary>A friend answers the player's invitation.</summary>
public sealed class ResultFriendMatchAlarm(string pTargetDuduId, int pResult)
    : GameAlarmData(GameAlarm.ALARM_TYPE.Result_Friend_Match, pImmediate: true)
{
    public string aTargetDuduId => pTargetDuduId;

    /// <summary>0 if the friend accepted.</summary>
    public int aResult => pResult;

    public static ResultFriendMatchAlarm NewInstance(string pTargetDuduId, int pResult) => new(pTargetDuduId, pResult);
}
