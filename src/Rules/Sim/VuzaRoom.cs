namespace Climbrace.Rules.Sim;

/// <summary>
/// The world of one player's race: course, body, rules and buffs. It advances in fixed steps of whole milliseconds, so
/// the same inputs at the same room times give the same race on every machine.
/// </summary>
public sealed partial class VuzaRoom : PoolingObject, IVuzaBackup
{
    /// <summary>
    /// Whether a late event may rewind the room. Rewinding is prohibited during a skill jump and happens after the
    /// landing instead.
    /// </summary>
    public enum RewindState { Allow, Prohibit, ProcessDelayed }

    /// <summary>Equal to the index of the room's player.</summary>
    public int aIdx { get; set; }

    public GameMode aGameMode { get; private set; }
    public VuzaMap aMap { get; }

    /// <summary>Generates the course. Seeded identically in every room of a match.</summary>
    public SyncRandom aSyncRandom { get; } = new();

    /// <summary>Decides whether the player's accessories trigger.</summary>
    public SyncRandom aIndividualRandom { get; } = new();

    /// <summary>Milliseconds since the race started; -1 before the start.</summary>
    public int aSyncTime { get; private set; } = -1;

    /// <summary>The room time of the last snapshot.</summary>
    public int aBackSyncTime { get; private set; }

    public int aFixedSyncDelta { get; } = GameConfig.get.aUpdateRate;

    public RewindState aRewindState { get; set; }

    /// <summary>Whether the room is being resimulated, in which case views must not repeat their effects.</summary>
    public bool aIsRewinding { get; set; }

    /// <summary>In a match, only the slot at the room's index is occupied.</summary>
    public VuzaPlayer?[] aPlayers { get; } = new VuzaPlayer?[GameConfig.get.aMaxPlayerCount];

    public int aPlayerCount { get; private set; }

    /// <summary>The bodies by ID.</summary>
    public Dictionary<uint, VuzaObject> aObjectDictionary { get; } = [];

    /// <summary>Stored for the stage, which slows down time when one player overtakes the other.</summary>
    public int aPassingVisibleRange { get; private set; }
    public int aPassingSlowCheckRange { get; private set; }
    public int aSnapInRange { get; private set; }
    public float aSnapDuration { get; private set; }

    /// <summary>Raised after every step, so that events due at this room time can be applied.</summary>
    public Action<VuzaRoom>? aOnPlayEventOnSyncTimeDelegate { get; set; }

    private float mLastUpdateTime;

    // The elapsed time in ms, which aSyncTime follows in whole steps, and its sub-millisecond remainder.
    private int mSyncUpdateTime;
    private double mExtraMilliUpdateDelta;

    private uint mObjectGuidGenerator;

    private (float LastUpdateTime, int SyncUpdateTime, double ExtraMilliUpdateDelta) mBackup;

    public VuzaRoom() => aMap = new(this);

    /// <summary>
    /// Starts a new race. If 16 random states are given, they replace the generators' built-in start states.
    /// </summary>
    public void Init(GameMode pGameMode, VuzaMapSpec pMapSpec, int[]? pRandomStates, int pRandomSeed)
    {
        foreach (var random in (ReadOnlySpan<SyncRandom>)[aSyncRandom, aIndividualRandom])
        {
            if (pRandomStates is { Length: SyncRandom.cStateCount })
                random.RandomizeSync(pRandomStates, pRandomSeed);
            else
                random.RandomizeStatic(pRandomSeed);
        }

        aSyncTime = -1;
        aBackSyncTime = 0;
        aRewindState = RewindState.Allow;
        aIsRewinding = false;
        mExtraMilliUpdateDelta = 0;
        aGameMode = pGameMode;
        SetPassingSlow(0, 0);
        SetCamSnapIn(0, 0);
        aMap.Init(pMapSpec);
    }

    public void SetPassingSlow(int pVisibleRange, int pCheckRange)
    {
        aPassingVisibleRange = pVisibleRange;
        aPassingSlowCheckRange = pCheckRange;
    }

    public void SetCamSnapIn(int pSnapInRange, float pSnapDuration)
    {
        aSnapInRange = pSnapInRange;
        aSnapDuration = pSnapDuration;
    }

    public VuzaPlayer CreatePlayer(
        int pPlayerIdx, VuzaPlayerProfile pProfile, VuzaCharacter pCharacter, bool pIsNetworkUpdating, bool pIsBot)
    {
        if (aPlayerCount >= aPlayers.Length)
            Logger.LogError($"aPlayerCount exceeds the limit:{aPlayers.Length}");
        if (aPlayers[pPlayerIdx] is not null)
            Logger.LogError($"CreatePlayer() aPlayers[{pPlayerIdx}] is not empty");

        var spec = pCharacter.aVuzaCharacterSpec;
        var spawn = pPlayerIdx == 0 ? aMap.GetPlayerSpawnMinCoord(spec) : aMap.GetPlayerSpawnMaxCoord(spec);
        var player = ObjectPool<VuzaPlayer>.get.Allocate();
        player.OnCreatePlayer(this, pPlayerIdx, pProfile, pCharacter, spawn, pIsNetworkUpdating, pIsBot);
        aPlayerCount++;
        return aPlayers[pPlayerIdx] = player;
    }

    public VuzaObject CreateObject(
        VuzaCharacter pCharacter, CoordXY pCoord, int pVelocityX, bool pIsNetworkUpdating, bool pIsBot)
    {
        var body = ObjectPool<VuzaObject>.get.Allocate();
        aObjectDictionary.Add(++mObjectGuidGenerator, body);
        body.OnCreateObject(this, mObjectGuidGenerator, pCharacter, pCoord, pVelocityX, pIsNetworkUpdating, pIsBot);
        return body;
    }

    public void StartPlay()
    {
        aSyncTime = 0;
        mSyncUpdateTime = 0;
        mLastUpdateTime = SimHost.main.aSceneTime;
    }

    /// <summary>Runs the steps that are due. Call once per frame.</summary>
    public void UpdatePlay(VuzaPlayer pControlPlayer)
    {
        var host = SimHost.main;
        // A tutorial may pause for an explanation, and the room must not catch up on that time afterwards.
        double elapsedTime = aGameMode == GameMode.Tutorial ? host.aFrameTime : host.aSceneTime - mLastUpdateTime;
        mLastUpdateTime = host.aSceneTime;
        _UpdateSyncTime(elapsedTime);

        while (aSyncTime + aFixedSyncDelta <= mSyncUpdateTime)
        {
            if (pControlPlayer is { aIsNetworkUpdating: false, aGameOverState: VuzaPlayer.GameOverState.None })
                host.aTimeScale = 1;
            _UpdateStep(pControlPlayer, aFixedSyncDelta);
            aOnPlayEventOnSyncTimeDelegate?.Invoke(this);
        }
    }

    /// <summary>
    /// Runs one step regardless of the clock, to advance a room that was restored or has fallen behind.
    /// </summary>
    public void RewindPlay(VuzaPlayer pControlPlayer, int pUpdateDelta)
    {
        mLastUpdateTime = SimHost.main.aSceneTime;
        mSyncUpdateTime += pUpdateDelta;
        _UpdateStep(pControlPlayer, pUpdateDelta);
    }

    private void _UpdateSyncTime(double pElapsedTime)
    {
        double time = pElapsedTime * 1000 + mExtraMilliUpdateDelta;
        int wholeTime = (int)time;
        mSyncUpdateTime += wholeTime;
        mExtraMilliUpdateDelta = time - wholeTime;
    }

    private void _UpdateStep(VuzaPlayer pControlPlayer, int pUpdateDelta)
    {
        // Once the run is over, only the clock advances.
        if (pControlPlayer.aGameOverState == VuzaPlayer.GameOverState.None)
        {
            aMap.Update(pControlPlayer);
            foreach (var player in aPlayers)
                player?.aVuzaObject.Update(pUpdateDelta);
            foreach (var player in aPlayers)
                player?.Update(pUpdateDelta);
            _UpdateBottomFlame(pControlPlayer.aVuzaObject, pUpdateDelta);
            _UpdateBuff(pUpdateDelta);
        }
        aSyncTime += pUpdateDelta;
    }

    /// <summary>The flame is paused during a big jump and while a skill is being cast.</summary>
    private void _UpdateBottomFlame(VuzaObject pObject, int pUpdateDelta)
    {
        bool isPlayingSkill = pObject.aPlayingSkillSpec is not null;
        if (!pObject.aIsBigJump && !(isPlayingSkill && pObject.aIsHoldingMove))
            aMap.aBottomFlame.UpdateScroll(isPlayingSkill ? aMap.aBottomFlame.aScrollY : pObject.aCoordY, pUpdateDelta);
    }

    /// <summary>Called when a player is disposed. Removes the player and the player's buffs.</summary>
    public void OnDestroyPlayer(VuzaPlayer pPlayer)
    {
        RemovePlayerBuffs(pPlayer, VuzaPlayer.BuffRemoveType.JustRemove);
        aPlayers[pPlayer.aPlayerIdx] = null;
        aPlayerCount--;
    }

    public void Reset()
    {
        aSyncTime = -1;
        aMap.Reset();
        foreach (var player in aPlayers)
            player?.Dispose();
        mObjectGuidGenerator = 0;
        _ResetBuffs();
    }

    protected override void OnPoolingDispose()
    {
        Reset();
        aOnPlayEventOnSyncTimeDelegate = null;
        aMap.aOnDestroyItemDelegate = null;
        aMap.aOnChangeToSpringDelegate = null;
        aMap.aBottomFlame.aOnChangeScrollStateDelegate = null;
    }

    public void Backup()
    {
        aBackSyncTime = aSyncTime;
        mBackup = (mLastUpdateTime, mSyncUpdateTime, mExtraMilliUpdateDelta);
        aSyncRandom.Backup();
        aIndividualRandom.Backup();
        aMap.Backup();
        foreach (var player in aPlayers)
            player?.Backup();
        _BackupBuffs();
    }

    public void LoadBackup()
    {
        aSyncTime = aBackSyncTime;
        (mLastUpdateTime, mSyncUpdateTime, mExtraMilliUpdateDelta) = mBackup;

        // Restore the buffs first: ending a buff modifies the course and the players, which are restored below.
        _LoadBuffs();
        foreach (var player in aPlayers)
            player?.LoadBackup();
        aMap.LoadBackup();
        aSyncRandom.LoadBackup();
        aIndividualRandom.LoadBackup();
    }
}
