using System.Text.Json.Nodes;

namespace Climbrace.Game.App;

/// <summary>One stopwatch per start-up phase. The lobby reports the finished ones to the game server.</summary>
public sealed class GameLatency
{
    public enum ELATENCY_TYPE
    {
        NONE,
        LOAD_TABLE,
        CALL_GDPR,
        LOGIN_MEMBER,
        SWITCH_LOADING_TO_LOBBY,
        SWITCH_LOADING_TO_TUTORIAL_STAGE,
        LOGIN_GAME_SERVER,
        DOWNLOAD_MAINTENANCE,
        DOWNLOAD_VERSION_INFO,
    }

    public sealed class LatencyData(ELATENCY_TYPE pLatencyType)
    {
        public readonly ELATENCY_TYPE vLatencyType = pLatencyType;
        public readonly DateTime vStarted = HostTime.SteadyUtcNow;
        public DateTime vEnded;
        public bool vIsDone;

        /// <summary>The duration in seconds, with one decimal.</summary>
        public string vLatency => $"{(vEnded - vStarted).TotalSeconds:F1}";

        public JsonObject Serialize() => new()
        {
            ["type_number"] = (int)vLatencyType,
            ["type_string"] = $"{vLatencyType}",
            ["latency"] = vLatency,
        };
    }

    /// <summary>In the order in which the phases were first started.</summary>
    public OrderedDictionary<ELATENCY_TYPE, LatencyData> aDict { get; } = [];

    /// <summary>Starts or restarts the phase's stopwatch.</summary>
    public void SetStart(ELATENCY_TYPE pLatencyType) => aDict[pLatencyType] = new(pLatencyType);

    public void SetEnd(ELATENCY_TYPE pLatencyType)
    {
        if (!aDict.TryGetValue(pLatencyType, out var latency))
        {
            Logger.Log($"GameLatency SetEnd - not matched pair - {pLatencyType}");
            return;
        }
        latency.vEnded = HostTime.SteadyUtcNow;
        latency.vIsDone = true;
    }

    public void Clear() => aDict.Clear();
}
