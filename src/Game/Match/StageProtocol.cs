using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>
/// Runs a match: one room for each player, all with the same course. A room, its player and the player's seat on the
/// server share one index. The battle scene follows the match through the delegates.
/// </summary>
public abstract class StageProtocol : Component
{
    public enum GameState { Enter, Wait, AllReady, Play, Finish }

    public StageNetwork vStageNetwork = null!;

    private static readonly Global<StageProtocol?> sMain = new();

    public static StageProtocol? main => sMain.Value;

    public static bool IsPlayingInRoom() => main is not null;

    public Stage aStage { get; private set; } = null!;
    public VuzaRoom[] aVuzaRooms { get; private set; } = [];

    /// <summary>Links each player to its view; the entries are null until all players are ready.</summary>
    public StageProtocolUnit?[] aProtocolUnit { get; private set; } = [];

    /// <summary>True once a room can be entered.</summary>
    public bool aIsReady { get; protected set; }

    /// <summary>Only moves forward: assigning an earlier state has no effect.</summary>
    public GameState aGameState
    {
        get;
        protected set => field = value > field ? value : field;
    }

    public bool aIsPlayStarted => aGameState > GameState.AllReady;

    /// <summary>Real seconds that the match has spent in slow motion.</summary>
    public float aSlowTime { get; set; }

    public Action<VuzaRoom, int>? aOnEnterRoomDelegate { get; set; }
    public Action<VuzaRoom>? aOnLeaveRoomDelegate { get; set; }
    public Action<VuzaPlayer>? aOnSpawnPlayerDelegate { get; set; }
    public Action<VuzaPlayer>? aOnRemovePlayerDelegate { get; set; }

    /// <summary>Raised when the race starts, with the server's start time.</summary>
    public Action<DateTime>? aOnStartPlayDelegate { get; set; }

    /// <summary>The local player; null until the room is entered.</summary>
    public VuzaPlayer? aControlVuzaPlayer { get; private set; }

    public VuzaRoom aControlVuzaRoom => aVuzaRooms[mControlVuzaRoomIdx];

    protected VuzaMapSpec mCreationMapSpec = null!;
    protected string mControlPlayerName = "";
    protected VuzaCharacter mControlCharacter = null!;
    private int mControlVuzaRoomIdx = -1;

    public virtual bool aIsNetworkOK => false;

    /// <summary>Whether the courses are generated over several frames, which the other players have to wait for.</summary>
    protected virtual bool aIsCourseSplit => false;

    protected sealed override void OnCreate()
    {
        sMain.Value = this;
        aStage = vStageNetwork.vStage;
        _Awake();
    }

    protected override void OnDestroy()
    {
        if (main == this)
            sMain.Value = null;
        foreach (var room in aVuzaRooms)
            room.Dispose();
    }

    protected virtual void _Awake()
    {
    }

    public virtual void CreateOrJoinRoom(VuzaMapSpec pMapSpec, string pPlayerName, VuzaCharacter pCharacter)
    {
        mCreationMapSpec = pMapSpec;
        mControlPlayerName = pPlayerName;
        mControlCharacter = pCharacter;
    }

    /// <summary>Called when the local player gives up.</summary>
    public virtual void ExitRoom()
    {
        foreach (var unit in aProtocolUnit)
            if (unit is { aVuzaPlayer.aIsBot: true })
                unit.aStopBotPlay = true;
    }

    /// <summary>Returns false if the player cannot jump now.</summary>
    public virtual bool Input_Jump()
    {
        if (aGameState != GameState.Play
            || aControlVuzaPlayer is not { aGameOverState: VuzaPlayer.GameOverState.None } player)
            return false;
        if (GameConfig.get.aGameInputType == GameInputType.Charge && !player.aIsCharging)
            return false;
        if (aStage.aPlayers[player.aPlayerIdx]?.aComboSkill is { aIsHyperSkill: true })
            return false;
        return player.Jump();
    }

    public void Input_Charge()
    {
        if (aControlVuzaPlayer is { aGameOverState: VuzaPlayer.GameOverState.None, aIsCharging: false } player)
            player.StartCharge();
    }

    public virtual void Input_Emoticon(int pEmoticonIdx)
    {
    }

    /// <summary>Sends an event of the local simulation to the other clients.</summary>
    public virtual void SyncEvent(SyncEventType pEventType, int pParam1, int pParam2)
    {
    }

    public void InitVuzaRoom(int pRandomSeed, int pPlayerCount)
    {
        vStageNetwork.vRandomSeed = pRandomSeed;
        aProtocolUnit = new StageProtocolUnit?[pPlayerCount];
        aVuzaRooms = new VuzaRoom[pPlayerCount];
        for (int i = 0; i < pPlayerCount; i++)
        {
            var room = aVuzaRooms[i] = ObjectPool<VuzaRoom>.get.Allocate();
            room.Init(GameManager.main.aGameMode, mCreationMapSpec, null, pRandomSeed);
            room.aIdx = i;
            room.aOnPlayEventOnSyncTimeDelegate = OnPlayEventOnSyncTime;
        }
    }

    public void CreateControlVuzaPlayer(int pRoomIdx, VuzaPlayerProfile pProfile, VuzaCharacter pCharacter)
    {
        mControlVuzaRoomIdx = pRoomIdx;
        aControlVuzaPlayer = aVuzaRooms[pRoomIdx].CreatePlayer(
            pRoomIdx, pProfile, pCharacter, pIsNetworkUpdating: false, pIsBot: false);
    }

    /// <param name="pJumpRecord">A bot's jump times; ignored for a human player.</param>
    public void CreateOtherVuzaPlayer(
        int pRoomIdx, VuzaPlayerProfile pProfile, VuzaCharacter pCharacter, bool pIsBot, string pJumpRecord, bool pIsReady)
    {
        var player = aVuzaRooms[pRoomIdx].CreatePlayer(pRoomIdx, pProfile, pCharacter, pIsNetworkUpdating: true, pIsBot);
        player.aIsReadyToPlay = pIsReady;
        if (pIsBot)
            player.aSyncEventJumpRecord = pJumpRecord;
    }

    /// <summary>Generates the first part of each course and has the stage create the player views.</summary>
    public IEnumerator EnterStage()
    {
        aGameState = GameState.Wait;
        aOnEnterRoomDelegate?.Invoke(aControlVuzaRoom, aVuzaRooms.Length);
        yield return null;

        foreach (var room in aVuzaRooms)
            foreach (var player in room.aPlayers)
            {
                if (player is null)
                    continue;
                if (aIsCourseSplit)
                    yield return room.aMap.UpdateSplit(player);
                else
                    room.aMap.Update(player);
                aOnSpawnPlayerDelegate?.Invoke(player);
                yield return null;
            }
    }

    public void InitStageProtocolUnits<T>() where T : StageProtocolUnit, new()
    {
        for (int i = 0; i < aStage.aPlayers.Length; i++)
            if (aStage.aPlayers[i] is { } view)
            {
                var unit = aProtocolUnit[i] ??= Scenes.Place(new SceneObject($"Unit{i}")).Add<T>();
                unit.InitPlayer(view, i, aStage);
            }
        aGameState = GameState.AllReady;
    }

    /// <summary>Called after each step of a room; runs the events that are due at its new time.</summary>
    public void OnPlayEventOnSyncTime(VuzaRoom pVuzaRoom)
    {
        foreach (var unit in aProtocolUnit)
            if (unit?.aVuzaPlayer.aRoom == pVuzaRoom)
            {
                unit.PreProcessSyncEvent();
                unit.UpdateSyncEvent();
            }
    }

    /// <summary>The only player of that room, local or not.</summary>
    protected VuzaPlayer _GetControlVuzaPlayer(int pRoomIdx) => aVuzaRooms[pRoomIdx].aPlayers[pRoomIdx]!;
}
