namespace Climbrace.Game.App;

/// <summary>A message for the player that waits until the screen can show it.</summary>
public interface IGameAlarmData
{
    GameAlarm.ALARM_TYPE aAlarmType { get; }

    /// <summary>If true, the alarm is dropped instead of waiting when it cannot be delivered at once.</summary>
    bool aImmediate { get; }
}

/// <summary>The base class of alarms. Subclasses add the payload.</summary>
public class GameAlarmData(GameAlarm.ALARM_TYPE pAlarmType, bool pImmediate) : IGameAlarmData
{
    public GameAlarm.ALARM_TYPE aAlarmType => pAlarmType;
    public bool aImmediate => pImmediate;
}

/// <summary>A screen component that executes the alarms of one type.</summary>
public interface IGameAlarmExecutor
{
    GameAlarm.ALARM_TYPE aAlarmType { get; }

    /// <summary>If false, the bus unregisters the executor.</summary>
    bool aEnabled { get; }

    bool aCanExecute { get; }

    void ExecuteAlarm(IGameAlarmData pAlarmData);

    /// <summary>Registers with the bus, also after having been unregistered.</summary>
    void RegistAlarm();
}

/// <summary>An executor that is registered from its creation to its destruction, and initially ready.</summary>
public abstract class GameAlarmExecutor : Component, IGameAlarmExecutor
{
    public abstract GameAlarm.ALARM_TYPE aAlarmType { get; }
    public bool aEnabled => mExecuteEnabled;
    public bool aCanExecute => mCanExecute;

    protected bool mExecuteEnabled;
    protected bool mCanExecute;

    protected override void OnCreate() => RegistAlarm();

    protected override void OnDestroy() => mExecuteEnabled = mCanExecute = false;

    public virtual void RegistAlarm()
    {
        Logger.Log($"RegistAlarm -{Object.Name}");
        mExecuteEnabled = mCanExecute = true;
        GameManager.main.vGameAlarm.RegistExecutor(this);
    }

    public abstract void ExecuteAlarm(IGameAlarmData pAlarmData);
}

/// <summary>
/// The alarm bus. Each frame it delivers the oldest alarm of each type, provided that all executors of that type are
/// ready.
/// </summary>
public sealed class GameAlarm : Component
{
    public enum ALARM_TYPE
    {
        System_Message,
        Request_Friend_Match,
        Result_Friend_Match,
        Quest_Achievement,
        Lobby_Popup_Flow,
        Button_Enable,
        None,
    }

    /// <summary>The registered executors of all types.</summary>
    public int aExecutorCount => mAlarmExecuters.Sum(executors => executors.Count);

    private readonly Queue<IGameAlarmData>[] mAlarmDatas = _ForEachType(() => new Queue<IGameAlarmData>());
    private readonly List<IGameAlarmExecutor>[] mAlarmExecuters = _ForEachType(() => new List<IGameAlarmExecutor>());
    private readonly Lock mAlarmQueueLock = new();
    private readonly Lock mExecutorLock = new();
    private bool mPause;

    protected override void OnUpdate()
    {
        if (mPause)
            return;
        for (int i = 0; i < mAlarmDatas.Length; i++)
            if (mAlarmDatas[i].Count > 0)
                _Dispatch(mAlarmDatas[i], mAlarmExecuters[i]);
    }

    public void RecvAlarm(IGameAlarmData pAlarmData)
    {
        if (pAlarmData.aAlarmType is < 0 or >= ALARM_TYPE.None)
        {
            Logger.LogError($"RecvAlarm - no queue for the type {pAlarmData.aAlarmType} - {this}");
            return;
        }

        lock (mAlarmQueueLock)
            mAlarmDatas[(int)pAlarmData.aAlarmType].Enqueue(pAlarmData);
    }

    public void RegistExecutor(IGameAlarmExecutor pExecutor)
    {
        var executors = mAlarmExecuters[(int)pExecutor.aAlarmType];
        if (executors.Contains(pExecutor))
        {
            Logger.LogWarning($"RegistExecutor  Duplicate - {pExecutor} : {this}");
            return;
        }

        Logger.Log($"RegistExecutor Succ - {pExecutor} : {this}");
        lock (mExecutorLock)
        {
            // Destroyed executors keep their whole scene in memory, and an alarm that would remove them may never come.
            executors.RemoveAll(static executor => executor is Component { IsDestroyed: true });
            executors.Add(pExecutor);
        }
    }

    public void UnRegistExecutor(IGameAlarmExecutor pExecutor)
    {
        var executors = mAlarmExecuters[(int)pExecutor.aAlarmType];
        if (!executors.Contains(pExecutor))
        {
            Logger.LogWarning($"UnRegistExecutor  Not found - {pExecutor} : {this}");
            return;
        }

        lock (mExecutorLock)
            executors.Remove(pExecutor);
    }

    public void FlushAlarm(ALARM_TYPE pAlarmType)
    {
        lock (mAlarmQueueLock)
            mAlarmDatas[(int)pAlarmType].Clear();
    }

    public void FlushAllAlarm()
    {
        Logger.Log($"FlushAllAlarm - {this}");
        for (var type = ALARM_TYPE.System_Message; type < ALARM_TYPE.None; type++)
            FlushAlarm(type);
    }

    /// <summary>While paused, all alarms wait, including immediate ones.</summary>
    public void ExecutePause(bool pPause) => mPause = pPause;

    private void _Dispatch(Queue<IGameAlarmData> pDatas, List<IGameAlarmExecutor> pExecutors)
    {
        lock (mExecutorLock)
            pExecutors.RemoveAll(static executor => !executor.aEnabled);

        bool canExecute = pExecutors.Count > 0 && pExecutors.TrueForAll(static executor => executor.aCanExecute);
        IGameAlarmData data;
        lock (mAlarmQueueLock)
        {
            if (!canExecute && !pDatas.Peek().aImmediate)
                return;
            data = pDatas.Dequeue();
        }

        // An executor may disable another one or register a new one.
        for (int i = 0; canExecute && i < pExecutors.Count; i++)
            if (pExecutors[i] is { aEnabled: true, aCanExecute: true } executor)
                executor.ExecuteAlarm(data);
    }

    private static T[] _ForEachType<T>(Func<T> pCreate)
    {
        var all = new T[(int)ALARM_TYPE.None];
        for (int i = 0; i < all.Length; i++)
            all[i] = pCreate();
        return all;
    }
}
