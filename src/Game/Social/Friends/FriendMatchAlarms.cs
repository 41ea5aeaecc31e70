using Climbrace.Game.App;

namespace Climbrace.Game.Social;

/// <summary>A friend invites the player to a match.</summary>
public sealed class RequestFriendMatchAlarm(string pTargetDuduId, string pProfile)
    : GameAlarmData(GameAlarm.ALARM_TYPE.Request_Friend_Match, pImmediate: true)
{
    public string aTargetDuduId => pTargetDuduId;

    /// <summary>The friend's profile as JSON. It replaces the stored opponent only if the match starts.</summary>
    public string aProfile => pProfile;

    public static RequestFriendMatchAlarm NewInstance(string pTargetDuduId, string pProfile) =>
        new(pTargetDuduId, pProfile);
}

/// <summary>A friend answers the player's invitation.</summary>
public sealed class ResultFriendMatchAlarm(string pTargetDuduId, int pResult, string pProfile)
    : GameAlarmData(GameAlarm.ALARM_TYPE.Result_Friend_Match, pImmediate: true)
{
    public string aTargetDuduId => pTargetDuduId;

    /// <summary>The friend's answer: 0 if the invitation was accepted.</summary>
    public int aResult => pResult;

    /// <inheritdoc cref="RequestFriendMatchAlarm.aProfile"/>
    public string aProfile => pProfile;

    public static ResultFriendMatchAlarm NewInstance(string pTargetDuduId, int pResult, string pProfile) =>
        new(pTargetDuduId, pResult, pProfile);
}
