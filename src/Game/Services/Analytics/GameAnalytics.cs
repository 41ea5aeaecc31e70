/*
 * Sends sessions, screens and events to the analytics sink, and keeps its counters and once-only
 * flags in the preferences, so they outlast a run of the game. Events pass through _LogEvent,
 * which adds the balance variant to the action. The day and play counters pair a number with a
 * stored time: _IsToday compares that time with the local date, _Increment raises the number and
 * _StoreNow renews the time. The check has to come before the renewal, because afterwards the
 * stored time is today's.
 */
using System.Globalization;
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Services;

/// <summary>Reports what the player does, and keeps the play and day counters that some events carry.</summary>
public sealed partial class GameAnalytics : Component
{
    private const string cPlayCountPrefKey = "PvPPlayCount";
    private const string cTodayPlayCountPrefKey = "PvPTodayPlayCount";
    private const string cSessionTodayPlayPrefKey = "PvPTodayPlaySession";
    private const string cDayCountPrefKey = "PvPDayCount";
    private const string cSessionDayPrefKey = "PvPSessionDay";
    private const string cNewUserPrefKey = "PvPNewUser";
    private const string cFirstPurchasePrefKey = "PvPFirstPurchase";
    /// <summary>
    /// Inclusive: the 30th counted day is still reported, while from the 31st on the counter grows
    /// without an event.
    /// </summary>
    private const int cDayCountLimit = 30;

    public GameManager vManager = null!;
    public IAnalyticsSink vSink = null!;

    /// <summary>
    /// Read from the preferences at each use, so a read after _Increment already includes the new
    /// count.
    /// </summary>
    private static int aPlayCount => Preferences.GetInt(cPlayCountPrefKey);
    private static int aDayCount => Preferences.GetInt(cDayCountPrefKey);
    private GameUserData aUser => vManager.vUserData;

    protected override void OnCreate() => this.CheckLinks([vManager, vSink]);

    public void StartSession()
    {
        vSink.Version(Device.AppVersion);
        vSink.StartSession();
        // The presence of the key is what counts, not its value. The new-session event therefore
        // goes out only in the first session that finds no key in this device's preferences.
        if (Preferences.Has(cNewUserPrefKey))
            return;
        Preferences.SetInt(cNewUserPrefKey, 1);
        _LogEvent(vUserCategory, vUserNewSession);
    }

    public void DispatchHits() => vSink.Dispatch();

    /// <summary>Reports a scene, or the open menu in the lobby.</summary>
    /// <param name="pScreenName">The loaded scene, while the loading tip is still active; empty for the active one.</param>
    public void LogScreen(string pScreenName)
    {
        Logger.Log($"LogScreen {pScreenName}");
        vSink.Screen(_GetLogSceneName(pScreenName == "" ? Scenes.ActiveName : pScreenName));
    }

    /// <summary>Counts the calendar days on which the game was played.</summary>
    public void LogDayCount()
    {
        Logger.Log($"LogDayCount - balance {vManager.aBalanceNo}");
        // A second call on the same local date ends here, so the counter rises by one per date
        // however often the game is opened. Days without play are not counted: play on the 1st,
        // 2nd and 5th gives 3.
        if (_IsToday(cSessionDayPrefKey))
            return;
        _Increment(cDayCountPrefKey);
        _StoreNow(cSessionDayPrefKey);
        if (aDayCount <= cDayCountLimit)
            _LogDayCount_Remaining(aUser.aPlayDay, aDayCount);
    }

    /// <summary>
    /// Sends one event for each range that the player's play day still falls in, so one call can
    /// send several. With pPlayDay 5 and pDayCount 3, the ranges 7, 15 and 30 each report the count
    /// 3; with 0 all six do, and from 30 on none does.
    /// </summary>
    private void _LogDayCount_Remaining(int pPlayDay, int pDayCount)
    {
        (int Days, string Prefix)[] ranges =
        [
            (1, vDayCountDayRangeCountActionPrefix_1),
            (2, vDayCountDayRangeCountActionPrefix_2),
            (3, vDayCountDayRangeCountActionPrefix_3),
            (7, vDayCountDayRangeCountActionPrefix_7),
            (15, vDayCountDayRangeCountActionPrefix_15),
            (30, vDayCountDayRangeCountActionPrefix_30),
        ];
        foreach (var range in ranges.Where(range => pPlayDay < range.Days))
        {
            string action = $"{range.Prefix}{pDayCount}{vDayCountDayRangeCountActionPostfix}";
            _LogEvent(vDayCountCategory, action);
            Logger.Log(action);
        }
    }

    private static void _AddPlayCount()
    {
        _Increment(cPlayCountPrefKey);
        // Must run before _StoreNow, or the stored date would already be today's and yesterday's
        // count would carry on. After 4 plays yesterday, today's first play resets the count to 0
        // and then raises it to 1; the next play makes it 2.
        if (!_IsToday(cSessionTodayPlayPrefKey))
            Preferences.SetInt(cTodayPlayCountPrefKey, 0);
        _StoreNow(cSessionTodayPlayPrefKey);
        _Increment(cTodayPlayCountPrefKey);
    }

    private static void _Increment(string pKey) => Preferences.SetInt(pKey, Preferences.GetInt(pKey) + 1);

    /// <summary>
    /// Written and parsed with the invariant culture, so a change of the device's language between
    /// two runs can't make the stored time unreadable to _IsToday.
    /// </summary>
    private static void _StoreNow(string pKey) =>
        Preferences.SetText(pKey, HostTime.LocalNow.ToString(CultureInfo.InvariantCulture));

    /// <summary>
    /// Text that does not parse as a time counts as not today, so a counter without a usable time
    /// starts a new day.
    /// </summary>
    private static bool _IsToday(string pKey) =>
        DateTime.TryParse(Preferences.GetText(pKey), CultureInfo.InvariantCulture, out var time)
        && time.Date == HostTime.LocalNow.Date;

    private static string? _GetLogSceneName(string pScene)
    {
        switch (pScene)
        {
            case "Story" or "Loading" or "Matching" or "Matchhing":
                return pScene;
            case "BattleStage" or "BattleStage_UGUI":
                return "InGame";
            case "BattleLobby":
                var lobby = Scenes.FindOfType<PVPLobbyMgr>();
                // Without a lobby manager the result is null rather than a menu name, and
                // LogScreen passes it on, as the sink's Screen accepts null.
                if (lobby is null)
                    Logger.LogError("LogGameQuitScene:PVPLobbyMgr is null!");
                return lobby?.GetCurrentMenuName();
            default:
                return "";
        }
    }

    private void _LogEvent(string pEventCategory, string pEventName, long pValue = 1)
    {
        // Only the action carries the variant; the label keeps the plain name, so events can still
        // be grouped across balances. With seed 1 and balance 2, "X" is sent as action
        // "X_Balance2" and label "X"; with seed 0 both are "X".
        string variant = GameConfig.get.aBalanceVariationSeed >= 1 ? $"_Balance{vManager.aBalanceNo}" : "";
        vSink.Event(pEventCategory, pEventName + variant, pEventName, pValue);
    }
}
