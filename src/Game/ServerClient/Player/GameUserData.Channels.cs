using System.Text.Json;
using System.Text.Json.Nodes;
using static Climbrace.Game.ServerClient.ReplyColumns;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>The player's record on one stage of the carousel. Channel c is played on map number c + 1.</summary>
    public sealed class GameUserChannel
    {
        public readonly int vChannel;
        public int vWin;

        /// <summary>1 or more when the channel is open.</summary>
        public int vOpen;

        /// <summary>1 or more once the opening reward has been received.</summary>
        public int vReward;

        public readonly VuzaMapSpec? vVuzaMapSpec;

        public GameUserChannel(JsonObject pInfo) : this(
            pInfo.GetInt(StatInfo.cCHANNEL),
            pInfo.GetInt(StatInfo.cWIN),
            pInfo.GetInt(StatInfo.cOPEN),
            pInfo.GetInt(StatInfo.cREWARD))
        {
        }

        public GameUserChannel(int pChannel, int pWin, int pOpen, int pReward)
        {
            vChannel = pChannel;
            vVuzaMapSpec = VuzaMapSpecTable.get.FindSpec(pChannel + 1);
            if (vVuzaMapSpec is null)
                Logger.LogError($"Init - not found VuzaMapSpecTable - spec no - {pChannel + 1} - {this}");

            bool isAlwaysOpen = vVuzaMapSpec is { aOpenConditionChannel: < 1 };
            vWin = pWin;
            vOpen = isAlwaysOpen ? 1 : pOpen;
            vReward = isAlwaysOpen ? 1 : pReward;
        }
    }

    public OrderedDictionary<int, GameUserChannel> aChannelDict { get; private set; } = [];

    /// <summary>The map chosen in the lobby.</summary>
    public VuzaMapSpec aPlayerVuzaMapSpec { get; private set; } = null!;

    /// <summary>The channel that the next match request names.</summary>
    public int aPVPChannel { get; set; }

    /// <summary>The map of the match that is being entered.</summary>
    public VuzaMapSpec aStageVuzaMapSpec { get; private set; } = null!;

    /// <summary>The map whose channel has just opened.</summary>
    public VuzaMapSpec? aPlayerVuzaMapOpenChannelSpec { get; private set; }

    public VuzaMapSpec aFriendMatchVuzaMapSpec { get; private set; } = null!;

    /// <summary>The map after which the lobby proposes the special offer. The lobby clears it.</summary>
    public VuzaMapSpec? aSpecialOfferMapSpec { get; private set; }

    public void OnRecvChannelData(JsonObject pChannels)
    {
        aChannelDict = [];
        foreach (var info in pChannels.GetObjects("list"))
        {
            var channel = new GameUserChannel(info);
            if (!aChannelDict.TryAdd(channel.vChannel, channel))
                throw new JsonException($"channel {channel.vChannel} is listed twice");
            Logger.Log($"channel - {channel.vChannel} - win - {channel.vWin} - open - {channel.vOpen}"
                + $" - open value - {channel.vVuzaMapSpec?.aOpenConditionValue}");
        }
    }

    /// <summary>Null for a negative channel. One that the server did not list is added without wins.</summary>
    public GameUserChannel? GetChannelData(int pChannel)
    {
        if (pChannel < 0)
            return null;
        if (aChannelDict.TryGetValue(pChannel, out var channel))
            return channel;

        Logger.Log($"GetChannelData - not found - make default -  - channel - {pChannel} - {this}");
        return aChannelDict[pChannel] = new(pChannel, pWin: 0, pOpen: 0, pReward: 0);
    }

    /// <summary>Updates a known channel in place and returns it; null for an unknown one.</summary>
    public GameUserChannel? UpdateChannelData(JsonObject pInfo)
    {
        var update = new GameUserChannel(pInfo);
        if (!aChannelDict.TryGetValue(update.vChannel, out var channel))
        {
            Logger.LogWarning($"UpdateChannelData - not found - channel - {update.vChannel}");
            return null;
        }

        channel.vWin = update.vWin;
        channel.vOpen = update.vOpen;
        channel.vReward = update.vReward;
        return channel;
    }

    /// <summary>The first open channel whose opening reward is still waiting.</summary>
    public GameUserChannel? GetCanRecvRewardChannel() =>
        aChannelDict.Values.FirstOrDefault(static channel => channel is { vOpen: > 0, vReward: <= 0 });

    public GameUserChannel? GetLastOpenChannel() =>
        aChannelDict.Values.Where(static channel => channel.vOpen > 0).MaxBy(static channel => channel.vChannel);

    /// <summary>
    /// Chooses the map of the next match; null chooses the default. A friend match leaves the lobby's choice alone.
    /// </summary>
    public void SetPlayerVuzaMap(VuzaMapSpec? pMapSpec, bool pIsFriendMatch)
    {
        var map = pMapSpec
            ?? VuzaMapSpecTable.get.FindSpec(vDefaultPlayerVuzaMapName)
            ?? throw new InvalidDataException($"there is no map {vDefaultPlayerVuzaMapName}");
        if (!pIsFriendMatch)
        {
            aPlayerVuzaMapSpec = map;
            SetPrefString(cPlayerVuzaMapPrefKey, map.aSpecName);
        }
        aPVPChannel = map.aSpecNo - 1;
        aStageVuzaMapSpec = map;
    }

    /// <summary>Chooses the map that this account chose last on this device.</summary>
    public void LoadPlayerVuzaMap()
    {
        string name = GetPrefString(cPlayerVuzaMapPrefKey, vDefaultPlayerVuzaMapName);
        SetPlayerVuzaMap(VuzaMapSpecTable.get.FindSpec(name), pIsFriendMatch: false);
    }

    public void SetStageVuzaMap(VuzaMapSpec pMapSpec) => aStageVuzaMapSpec = pMapSpec;

    public void SetPlayerVuzaMapOpenChannel(VuzaMapSpec? pMapSpec) => aPlayerVuzaMapOpenChannelSpec = pMapSpec;

    public void SetSpecialOfferMapSpec(VuzaMapSpec? pMapSpec) => aSpecialOfferMapSpec = pMapSpec;
}
