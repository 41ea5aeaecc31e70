/*
 * Handles the packets that the server sends during an online match. OnPacketGameLibraryRes reads a
 * subtype and passes the rest of the packet to one handler, which must read the fields in the
 * order they were written. The usual path is EnterRoom, which builds the rooms and starts the
 * stage routines, then ReadyToPlay, then StartGame, after which SyncEvent packets drive the remote
 * rooms. Separate handlers deal with errors, pings, connection warnings and emoticons; several of
 * them share mNetworkStatus and the match state.
 */
using System.Text.Json;
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

// Packet handlers. A malformed packet throws, which closes the connection.
public sealed partial class StageVozerProtocol
{
    /// <summary>The subtypes of <see cref="EINTERCLIENT.IC_GameLibraryRes"/>.</summary>
    public enum GamePacketType : ushort
    {
        /// <summary>
        /// The numbers are part of the protocol and count up from here, so ReadyToPlay is 2 and
        /// EventList is 7. An entry added in the middle would shift those after it.
        /// </summary>
        EnterRoom = 1,
        ReadyToPlay,
        PlayGame,
        ExitRoom,
        StartGame,
        SyncEvent,
        EventList,
    }

    private void OnPacketGameLibraryRes(InPacket pPacket)
    {
        // PlayGame and unknown subtypes match no case and are ignored.
        switch ((GamePacketType)pPacket.Decode2())
        {
            case GamePacketType.EnterRoom:
                OnJoinedRoom(pPacket);
                break;
            case GamePacketType.ReadyToPlay:
                OnBroadcastPacket_ReadyToPlay(pPacket);
                break;
            case GamePacketType.ExitRoom:
                OnBroadcastPacket_ExitRoom(pPacket);
                break;
            case GamePacketType.StartGame:
                OnBroadcastPacket_StartGame(pPacket);
                break;
            // While mCanNetworkReceive is off, live events are dropped here and requested again
            // later. EventList has no such condition, because its handler turns receiving back on.
            case GamePacketType.SyncEvent when mCanNetworkReceive:
                OnBroadcastPacket_SyncEvent(pPacket);
                break;
            case GamePacketType.EventList:
                OnReceiveEventList(pPacket);
                break;
        }
    }

    /// <summary>The reply to entering: the seed and all profiles. It is ignored after a reconnect.</summary>
    private void OnJoinedRoom(InPacket pPacket)
    {
        int seed = (int)pPacket.Decode4();
        int playerCount = pPacket.Decode2();
        if (playerCount < 1 || playerCount > GameConfig.get.aMaxPlayerCount)
            throw new InvalidDataException($"invalid player count {playerCount}");

        // Taken once before the loop, because _CreatePlayer sets aControlVuzaPlayer on the way:
        // with the local player in seat 0, a fresh test would skip seat 1.
        bool isNew = aControlVuzaPlayer is null;
        if (isNew)
            InitVuzaRoom(seed, playerCount);
        for (int i = 0; i < playerCount; i++)
        {
            bool isReady = pPacket.DecodeBoolean();
            string profile = pPacket.DecodeStr();
            if (isNew)
                _CreatePlayer(i, isReady, profile);
        }

        if (!isNew)
            return;
        if (aControlVuzaPlayer is null)
            throw new InvalidDataException("the local player is not in the room");
        // Both run as routines over several frames, so later packets can arrive before the views
        // and units exist. Handlers that use those arrays have to expect null entries.
        Run(EnterStage());
        Run(_UpdatePlay());
    }

    private void _CreatePlayer(int pRoomIdx, bool pIsReady, string pProfile)
    {
        using var json = _ParseProfile(pProfile);
        // A missing key and a value of another type both throw, so the number in char_selection
        // must arrive as text: "1001" passes, a bare 1001 does not.
        string Text(string key) =>
            json.RootElement.TryGetProperty(key, out var value) && value.ValueKind == JsonValueKind.String
                ? value.GetString()!
                : throw new InvalidDataException($"the profile has no {key}");

        var profile = new VuzaPlayerProfile(
            Text("lumoid"), Text("country"), Text("nickname"),
            Text("platform"), Text("platform_id"), Text("profile_image_url"));
        if (!int.TryParse(Text("char_selection"), out int characterNo)
            || VuzaCharacter.NewIntance(characterNo, json.RootElement) is not { } character)
            throw new InvalidDataException("the profile has no valid character");

        if (profile.aDuduID == GameManager.main.aAccountGuid && aControlVuzaPlayer is null)
        {
            CreateControlVuzaPlayer(pRoomIdx, profile, character);
            return;
        }
        // The presence of jump_record alone makes a bot. Even an empty record counts, while one
        // that is not a string makes Text throw.
        bool isBot = json.RootElement.TryGetProperty("jump_record", out _);
        if (!isBot)
            mAsyncLoadingTip.Alive()?.UpdateReadyStatus(pRoomIdx, pIsReady);
        CreateOtherVuzaPlayer(pRoomIdx, profile, character, isBot, isBot ? Text("jump_record") : "", pIsReady);
    }

    /// <summary>
    /// Reports bad syntax and a wrong root with the same exception type. The root is checked
    /// because TryGetProperty throws on anything but an object. The caller disposes the returned
    /// document.
    /// </summary>
    private static JsonDocument _ParseProfile(string pProfile)
    {
        try
        {
            var json = JsonDocument.Parse(pProfile);
            return json.RootElement.ValueKind == JsonValueKind.Object
                ? json
                : throw new InvalidDataException("the profile is not a JSON object");
        }
        catch (JsonException ex)
        {
            throw new InvalidDataException($"the profile is not valid JSON: {ex.Message}");
        }
    }

    private void OnBroadcastPacket_ReadyToPlay(InPacket pPacket)
    {
        int idx = pPacket.Decode2();
        if (idx >= aVuzaRooms.Length || aVuzaRooms[idx].aPlayers[idx] is not { } player)
        {
            Logger.LogError($"OnBroadcastPacket_ReadyToPlay, lRoomIdx = {idx}, lPlayerIdx = {idx}");
            return;
        }
        player.aIsReadyToPlay = pPacket.DecodeBoolean();
        mAsyncLoadingTip.Alive()?.UpdateReadyStatus(idx, player.aIsReadyToPlay);
    }

    /// <summary>
    /// Giving up ends the match for both players. After a disconnect the other player races on, and
    /// <see cref="StagePlayer.USEROUTTYPE.NONE"/> announces a return.
    /// </summary>
    private void OnBroadcastPacket_ExitRoom(InPacket pPacket)
    {
        int idx = pPacket.Decode2();
        var outType = (StagePlayer.USEROUTTYPE)pPacket.Decode2();
        // Set before the view is looked up, so giving up ends the match even while that player has
        // no view yet.
        if (outType == StagePlayer.USEROUTTYPE.EXITROOM)
            aGameState = GameState.Finish;
        if (idx >= aStage.aPlayers.Length || aStage.aPlayers[idx] is not { } view || view.aUserOutType == outType)
            return;
        view.aUserOutType = outType;
        Logger.Log($"UserOut = {view.aVuzaPlayer.aPlayerName}, OutType = {outType}");
        if (view.aVuzaPlayer == aControlVuzaPlayer || outType == StagePlayer.USEROUTTYPE.NONE)
            return;
        mNetworkStatus &= ~NetworkStatus.OtherNetwork_Unstable; // the message below replaces that warning
        string message = LocalizingTable.get.FormatLocalizingText(
            "InGame_OtherPlayer_GameOver_Message", view.aVuzaPlayer.aPlayerName);
        aStage.vUi.ShowBottomMessage(message, pAutoHide: true, cExitMessageDelay);
    }

    private void OnBroadcastPacket_StartGame(InPacket pPacket)
    {
        var startTime = pPacket.DecodeDateTime();
        // This also holds in Finish, so a start that arrives after a player has given up is
        // ignored too.
        if (aIsPlayStarted)
            return; // the server repeats the start if our first events were lost
        aGameState = GameState.Play;
        aOnStartPlayDelegate?.Invoke(startTime);
        // Only bots start here; a remote human's room waits for that player's own Start event.
        _StartBots();
    }

    private void OnErrorCode(InPacket pPacket)
    {
        var error = (StageServerErrorCode)pPacket.Decode4();
        Logger.Log($"StageVozerProtocol, OnErrorCode, {error}");
        switch (error)
        {
            case StageServerErrorCode.InvalidMatchInfo or StageServerErrorCode.FailEnterRoom:
                _AbortMatch();
                Run(networkManager!.Disconnect()); // or it would reconnect, and be rejected, until the result arrives
                break;

            // In Play, one queued event is enough to ignore this code, so the remaining events can
            // still run. With empty queues, or in another state, the match is aborted.
            case StageServerErrorCode.MatchFinished when aGameState != GameState.Play || !_HasQueuedEvents():
                _AbortMatch();
                break;
        }
    }

    private bool _HasQueuedEvents()
    {
        foreach (var unit in aProtocolUnit)
            if (unit?.aVuzaPlayerSync.aSyncEventReceiveList.Count > 0)
                return true;
        return false;
    }

    private void OnAliveReq(InPacket pPacket)
    {
        // Several warnings share the bottom message, so it is hidden only when no other flag is
        // left. The timers below are reset by each ping, whatever the status.
        if (mCanNetworkSend && mNetworkStatus.HasFlag(NetworkStatus.MyNetwork_LatePing))
        {
            mNetworkStatus &= ~NetworkStatus.MyNetwork_LatePing;
            if (mNetworkStatus == NetworkStatus.None)
                aStage.vUi.HideBottomMessage();
        }
        mServerLastPingTime = HostTime.SteadyUtcNow;
        mServerSilence = 0;
        mConnectionSilence = 0;
    }

    private void OnNetworkStatus(InPacket pPacket)
    {
        // The value is not used but must be read, or the boolean would be decoded from the wrong
        // bytes.
        pPacket.Decode2();
        bool isUnstable = pPacket.DecodeBoolean();
        if (aGameState != GameState.Play)
            return;
        if (isUnstable)
        {
            mNetworkStatus |= NetworkStatus.OtherNetwork_Unstable;
            _ShowMessage("OtherNetwork_Unstable", pAutoHide: false);
        }
        else
        {
            mNetworkStatus &= ~NetworkStatus.OtherNetwork_Unstable;
            aStage.vUi.HideBottomMessage();
        }
    }

    private void OnEmoticon(InPacket pPacket)
    {
        int idx = pPacket.Decode2();
        aStage.vUi.vEmoticonMgr.ShowEmoticon(idx, (int)pPacket.Decode4());
    }
}
