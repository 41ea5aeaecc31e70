/*
 * Reports play and unlock milestones to the attribution tracker and remembers on the device which
 * ones were sent. Each SetEvent operation goes through _SendMilestone, which tracks the event and
 * then stores a flag; the aIs properties read those flags back through LoadEventLog. The send path
 * does not look at the flag, so a caller that wants a milestone only once has to ask first.
 */
namespace Climbrace.Game.Services;

// Each operation sends its event whenever it is called; the flags let a caller send one only once per device.
public sealed partial class AppsFlyerTrackerCallbacks
{
    /// <summary>
    /// The name given here must equal the second argument of the matching _SendMilestone call, or
    /// the flag would stay false after the event was sent.
    /// </summary>
    public bool aIsPlayed2Days => LoadEventLog("Played2Days");
    public bool aIsPlayed3Days => LoadEventLog("Played3Days");
    public bool aIsPlayed3Stages => LoadEventLog("Played3Stages");
    public bool aIsPlayed5Stages => LoadEventLog("Played5Stages");
    public bool aIsPlayed10Stages => LoadEventLog("Played10Stages");
    public bool aIsUnlockCustomRunner => LoadEventLog("UnlockCustomRunner");
    public bool aIsUnlockHopper => LoadEventLog("UnlockHopper");
    public bool aIsUnlockCustomHopper => LoadEventLog("UnlockCustomHopper");
    public bool aIsUnlockClimber => LoadEventLog("UnlockClimber");
    public bool aIsUnlockCustomClimber => LoadEventLog("UnlockCustomClimber");

    /// <summary>
    /// The first name goes to the tracker, the second only into the preferences. Changing the
    /// second makes devices that already sent the milestone look as if they had not.
    /// </summary>
    public void SetEvent_Played2Days() => _SendMilestone("played_2_days", "Played2Days");
    public void SetEvent_Played3Days() => _SendMilestone("played_3_days", "Played3Days");
    public void SetEvent_Played3Stages() => _SendMilestone("played_3_stages", "Played3Stages");
    public void SetEvent_Played5Stages() => _SendMilestone("played_5_stages", "Played5Stages");
    public void SetEvent_Played10Stages() => _SendMilestone("played_10_stages", "Played10Stages");
    public void SetEvent_UnlockCustomRunner() => _SendMilestone("unlock_custom_runner", "UnlockCustomRunner");
    public void SetEvent_UnlockHopper() => _SendMilestone("unlock_hopper", "UnlockHopper");
    public void SetEvent_UnlockCustomHopper() => _SendMilestone("unlock_custom_hopper", "UnlockCustomHopper");
    public void SetEvent_UnlockClimber() => _SendMilestone("unlock_climber", "UnlockClimber");
    public void SetEvent_UnlockCustomClimber() => _SendMilestone("unlock_custom_climber", "UnlockCustomClimber");
    public void SetEvent_UnlockGlider() => _SendMilestone("unlock_glider", "UnlockGlider");
    public void SetEvent_UnlockSpark() => _SendMilestone("unlock_spark", "UnlockSpark");
    public void SetEvent_UnlockBoulder() => _SendMilestone("unlock_boulder", "UnlockBoulder");

    /// <summary>Whether this milestone has been sent from this device.</summary>
    public static bool LoadEventLog(string pEventName) => Preferences.GetInt(cLogPrefix + pEventName) == 1;

    /// <summary>
    /// Stores 1 under the prefixed name, such as "AppsFlyer_Played2Days", which is the value
    /// LoadEventLog compares with. The flush follows at once so that the flag does not wait for a
    /// later save.
    /// </summary>
    public static void SaveEventLog(string pEventName)
    {
        Preferences.SetInt(cLogPrefix + pEventName, 1);
        Preferences.Flush();
        Logger.Log($"SaveEventLog() pEventName={pEventName}");
    }

    /// <summary>
    /// The flag is stored after the tracking call, so an exception from TrackEvent leaves the
    /// milestone unmarked and a later call can try again. The tracker returns no result, so the
    /// flag means that the event was handed over, not that it arrived.
    /// </summary>
    private void _SendMilestone(string pEventName, string pPreferenceName)
    {
        TrackEvent(pEventName);
        SaveEventLog(pPreferenceName);
    }
}
