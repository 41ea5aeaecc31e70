using Climbrace.Game.Sdk;

namespace Climbrace.Game.Services;

/// <summary>The reminders that the game schedules while the player is away.</summary>
public sealed class LocalNotificationMgr : Component
{
    private const string cPushAllowKey = "LOCAL_PUSH_ALLOW";
    private const string cNightPushKey = "LOCAL_PUSH_NIGHT";
    private const string cRankingPushKey = "LOCAL_PUSH_RANKING";

    private static readonly int[] cFixedAlarmIds = [200, 300, 400, 820, 830];

    /// <summary>True once the lobby has been entered. Nothing is scheduled or cancelled before that.</summary>
    public bool aIsRecvPacket { get; set; }

    /// <summary>Turning it off also turns night and league reminders off.</summary>
    public bool aIsPushAllow
    {
        get => Preferences.GetInt(cPushAllowKey) != 0;
        set
        {
            Preferences.SetInt(cPushAllowKey, value ? 1 : 0);
            if (value)
                return;
            Preferences.SetInt(cNightPushKey, 0);
            Preferences.SetInt(cRankingPushKey, 0);
        }
    }

    /// <summary>Turning it on also turns reminders on.</summary>
    public bool aIsNightPush
    {
        get => Preferences.GetInt(cNightPushKey) != 0;
        set
        {
            Preferences.SetInt(cNightPushKey, value ? 1 : 0);
            if (value)
                aIsPushAllow = true;
        }
    }

    /// <summary>With <see cref="aNightPushMin"/>, the time at which the night begins.</summary>
    public int aNightPushHour =>
        aIsKorean ? LocalPushConfig.get.aKoreaNightPushStartHour : LocalPushConfig.get.aNightPushStartHour;

    public int aNightPushMin =>
        aIsKorean ? LocalPushConfig.get.aKoreaNightPushStartMin : LocalPushConfig.get.aNightPushStartMin;

    private static bool aIsKorean => LocalizingTable.get.aLanguage == LocalizingLanguage.Korean;

    public void CancelNotification()
    {
        if (!aIsRecvPacket)
            return;
        foreach (int id in cFixedAlarmIds)
            LXPlugController.Instance.CancelAlarm(id);
    }
}
