using System.Globalization;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>A received race event, with the room time at which it must run.</summary>
public readonly record struct VuzaSyncEventReceive(SyncEventType aEventType, int aSyncTime)
{
    /// <summary>The payload: a game-over state, a tap count, or the state and scale of slow motion.</summary>
    public object? aData { get; init; }
}

/// <summary>One player's queue of events that are not due yet.</summary>
public sealed class VuzaPlayerSync
{
    /// <summary>True for a remote player or a bot, which only sync events control.</summary>
    public bool aIsNetworkUpdating { get; private set; }

    public bool aIsBot { get; private set; }

    /// <summary>The received events, in order of arrival.</summary>
    public List<VuzaSyncEventReceive> aSyncEventReceiveList { get; } = [];

    /// <summary>The times of a bot's remaining jumps.</summary>
    public List<int> aBotJumpRecordSyncTimeList { get; } = [];

    /// <summary>The room time of the player's finish event; null until it arrives.</summary>
    public int? aFinishTime { get; set; }

    /// <summary>Raised by the player's view after it has shown the game-over animation.</summary>
    public Action<VuzaPlayer>? aOnVuzaPlayerGameOverDelegate { get; set; }

    // Several events of different types can share a step.
    private readonly HashSet<SyncEventType> mNewestTypes = [];
    private int mNewestTime = -1;

    public void InitSync(bool pIsNetworkUpdating, bool pIsBot, string pSyncEventJumpRecord)
    {
        aIsNetworkUpdating = pIsNetworkUpdating;
        aIsBot = pIsBot;
        ParseSyncEventJumpRecord(pSyncEventJumpRecord);
    }

    /// <summary>
    /// Returns false for a duplicate, which the server can send after a reconnect. Relies on events arriving in order.
    /// </summary>
    public bool TryAdd(VuzaSyncEventReceive pSyncEvent)
    {
        if (pSyncEvent.aSyncTime > mNewestTime)
        {
            mNewestTime = pSyncEvent.aSyncTime;
            mNewestTypes.Clear();
        }
        if (pSyncEvent.aSyncTime < mNewestTime || !mNewestTypes.Add(pSyncEvent.aEventType))
            return false;
        aSyncEventReceiveList.Add(pSyncEvent);
        return true;
    }

    /// <summary>Parses comma-separated times, skipping entries that are not numbers.</summary>
    public void ParseSyncEventJumpRecord(string pSyncEventJumpRecord)
    {
        foreach (var range in pSyncEventJumpRecord.AsSpan().Split(','))
            if (int.TryParse(pSyncEventJumpRecord.AsSpan(range), CultureInfo.InvariantCulture, out int time))
                aBotJumpRecordSyncTimeList.Add(time);
    }
}
