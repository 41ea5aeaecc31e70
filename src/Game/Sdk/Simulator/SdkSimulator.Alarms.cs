/*
 * Holds the pending local notifications in a list that is written as one JSON text to the
 * preferences after a registration or a removal, so that they outlive the process. _RestoreAlarms
 * must run before an alarm is registered, because storing writes only what the list holds. The
 * frame update and Device.Idle both drain the due ones through _TakeDueAlarm, which removes an
 * alarm before _Deliver tries to show it.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Climbrace.Game.Sdk;

// Local notifications. A desktop has no service that shows them for a closed program, so they only appear while the
// game runs in the background.
public sealed partial class SdkSimulator
{
    /// <param name="aDueTime">In UTC.</param>
    public sealed record Alarm(int aId, DateTime aDueTime, string aPayload);

    private const string cAlarms = "Alarms";

    /// <summary>The pending alarms, in the order in which they were registered.</summary>
    public IReadOnlyList<Alarm> aAlarms => mAlarms;

    private readonly List<Alarm> mAlarms = [];

    protected override void OnCreate() => Device.Idle += _DeliverDueAlarms;

    protected override void OnUpdate() => _DeliverDueAlarms();

    protected override void OnDestroy() => Device.Idle -= _DeliverDueAlarms;

    private void _DeliverDueAlarms()
    {
        while (_TakeDueAlarm() is { } alarm)
            _Deliver(alarm);
    }

    private void _RestoreAlarms()
    {
        try
        {
            foreach (var stored in (Json.Parse(_GetText(cAlarms)) as JsonArray ?? []).Objects())
                mAlarms.Add(new(stored.GetInt("id"), stored.GetDate("due"), stored.GetText("payload")));
        }
        catch (JsonException ex)
        {
            Log.Warning($"SDK simulator: the stored alarms are unreadable: {ex.Message}");
        }

        // What fell due while the program was closed is dropped here with a log line, before
        // OnUpdate could show it late.
        while (_TakeDueAlarm() is { } missed)
            Log.Info($"SDK simulator: alarm {missed.aId} fell due while the game was closed: {missed.aPayload}");
    }

    private void _RegisterAlarm(int pId, long pDelayMs, string pPayload)
    {
        mAlarms.RemoveAll(alarm => alarm.aId == pId);
        // The due time is absolute, so a restart does not prolong the wait: 60000 ms registered at
        // 12:00:00 is due at 12:01:00.
        mAlarms.Add(new(pId, HostTime.UtcNow.AddMilliseconds(pDelayMs), pPayload));
        _StoreAlarms();
    }

    private void _CancelAlarm(int pId)
    {
        if (mAlarms.RemoveAll(alarm => alarm.aId == pId) > 0)
            _StoreAlarms();
    }

    private Alarm? _TakeDueAlarm()
    {
        // Takes the first due alarm in registration order, not the earliest. Removing it inside
        // the loop is allowed only because the method returns before the enumerator moves on.
        foreach (var alarm in mAlarms)
        {
            if (alarm.aDueTime <= HostTime.UtcNow)
            {
                _CancelAlarm(alarm.aId);
                return alarm;
            }
        }
        return null;
    }

    private void _StoreAlarms()
    {
        var stored = mAlarms.Select(alarm =>
            new JsonObject { ["id"] = alarm.aId, ["due"] = $"{alarm.aDueTime:O}", ["payload"] = alarm.aPayload });
        _SetText(cAlarms, new JsonArray([.. stored]).ToJsonString());
    }

    private static void _Deliver(Alarm pAlarm)
    {
        var payload = Json.ParseObject(pAlarm.aPayload) ?? [];
        bool isWanted = _GetFlag("LocalPush") && !Device.IsFocused;
        if (!isWanted || !Device.Process.Notify($"{payload["title"]}", $"{payload["content"]}"))
            Log.Info($"SDK simulator: alarm {pAlarm.aId} was not shown: {pAlarm.aPayload}");
    }
}
