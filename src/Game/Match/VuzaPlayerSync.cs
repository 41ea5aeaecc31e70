using System.Globalization;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>Something that happened to a player, at the room time at which it has to happen here as well.</summary>
public sealed record VuzaSyncEventReceive(SyncEventType aEventType, int aSyncTime)
{
    /// <summary>What the event tells besides: the end of a run, the number of taps, or the state and scale of slow motion.</summary>
    public object? aData { get; init; }
}

/// <summary>The events that wait for one player's room to reach their time.</summary>
public sealed class VuzaPlayerSync
{
    /// <summary>Only events move the player: he plays at another machine, or is a bot.</summary>
    public bool aIsNetworkUpdating { get; private set; }

    public bool aIsBot { get; private set; }

    /// <summary>In the order of their arrival.</summary>
    public List<VuzaSyncEventReceive> aSyncEventReceiveList { get; } = [];

    /// <summary>The jumps that a bot has yet to make.</summary>
    public List<int> aBotJumpRecordSyncTimeList { get; } = [];

    /// <summary>The room time at which his match was over, when he has said so.</summary>
    public int? aFinishTime { get; set; }

    /// <summary>Raised by the player's view when it has shown the end of his run.</summary>
    public Action<VuzaPlayer>? aOnVuzaPlayerGameOverDelegate { get; set; }

    private VuzaSyncEventReceive? mNewestEvent;

    public void InitSync(bool pIsNetworkUpdating, bool pIsBot, string pSyncEventJumpRecord)
    {
        (aIsNetworkUpdating, aIsBot) = (pIsNetworkUpdating, pIsBot);
        ParseSyncEventJumpRecord(pSyncEventJumpRecord);
    }

    /// <summary>False for an event that was here before: after a lost connection the server repeats some. A player's events come in their order.</summary>
    public bool TryAdd(VuzaSyncEventReceive pSyncEvent)
    {
        if (mNewestEvent is { } newest
            && (pSyncEvent.aSyncTime < newest.aSyncTime || pSyncEvent.aSyncTime == newest.aSyncTime && pSyncEvent.aEventType == newest.aEventType))
            return false;
        mNewestEvent = pSyncEvent;
        aSyncEventReceiveList.Add(pSyncEvent);
        return true;
    }

    /// <summary>Times between commas; whatever is no number is left out.</summary>
    public void ParseSyncEventJumpRecord(string pSyncEventJumpRecord)
    {
        foreach (var piece in pSyncEventJumpRecord.AsSpan().Split(','))
            if (int.TryParse(pSyncEventJumpRecord.AsSpan(piece), NumberStyles.Integer, CultureInfo.InvariantCulture, out int time))
                aBotJumpRecordSyncTimeList.Add(time);
    }
}
