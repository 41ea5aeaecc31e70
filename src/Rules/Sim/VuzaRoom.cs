namespace Climbrace.Rules.Sim;

/// <summary>
/// The world of one climber's race: his course, body, rules and buffs. It moves in whole steps of whole milliseconds,
/// so that the same inputs at the same room times give the same race on every machine.
/// </summary>
public sealed partial class VuzaRoom : PoolingObject, IVuzaBackup
{
    /// <summary>Whether a late event may take the room back: not during a skill jump; what was put off is due after the landing.</summary>
    public enum RewindState { Allow, Prohibit, ProcessDelayed }

    /// <summary>The same number as that of its player.</summary>
    public int aIdx { get; set; }

    public GameMode aGameMode { get; private set; }
    public VuzaMap aMap { get; }

    /// <summary>Builds the course, alike in every room of a match.</summary>
    public SyncRandom aSyncRandom { get; } = new();

    /// <summary>Decides when the player's accessories work.</summary>
    public SyncRandom aIndividualRandom { get; } = new();

    /// <summary>Milliseconds since the race began; -1 before.</summary>
    public int aSyncTime { get; private set; } = -1;

    /// <summary>The room time of the last snapshot.</summary>
    public int aBackSyncTime { get; private set; }

    public int aFixedSyncDelta { get; } = GameConfig.get.aUpdateRate;

    public RewindState aRewindState { get; set; }

    /// <summary>The room is being replayed: views do not show again what they have shown.</summary>
    public bool aIsRewinding { get; set; }

    /// <summary>In a match only the place with the room's number is taken.</summary>
    public VuzaPlayer?[] aPlayers { get; } = new VuzaPlayer?[GameConfig.get.aMaxPlayerCount];

    public int aPlayerCount { get; private set; }

    /// <summary>The bodies by their numbers.</summary>
    public Dictionary<uint, VuzaObject> aObjectDictionary { get; } = [];

    /// <summary>Kept for the stage, which slows game time down when climbers pass each other.</summary>
    public int aPassingVisibleRange { get; private set; }
    public int aPassingSlowCheckRange { get; private set; }
    public int aSnapInRange { get; private set; }
    public float aSnapDuration { get; private set; }

    /// <summary>Called after every step: the moment for events that are due at this room time.</summary>
    public Action<VuzaRoom>? aOnPlayEventOnSyncTimeDelegate { get; set; }

    private float mLastUpdateTime;

    // The real time that has passed, which the room time follows in whole steps, and its fraction of a millisecond.
    private int mSyncUpdateTime;
    private double mExtraMilliUpdateDelta;

    private uint mObjectGuidGenerator;

    private (float LastUpdateTime, int SyncUpdateTime, double ExtraMilliUpdateDelta) mBackup;

    public VuzaRoom() => aMap = new(this);

    /// <summary>Sixteen states come from another generator and decide over the seed.</summary>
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

    public void SetPassingSlow(int pVisibleRange, int pCheckRange) => (aPassingVisibleRange, aPassingSlowCheckRange) = (pVisibleRange, pCheckRange);

    public void SetCamSnapIn(int pSnapInRange, float pSnapDuration) => (aSnapInRange, aSnapDuration) = (pSnapInRange, pSnapDuration);

    public VuzaPlayer CreatePlayer(int pPlayerIdx, VuzaPlayerProfile pProfile, VuzaCharacter pCharacter, bool pIsNetworkUpdating, bool pIsBot)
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

    public VuzaObject CreateObject(VuzaCharacter pCharacter, CoordXY pCoord, int pVelocityX, bool pIsNetworkUpdating, bool pIsBot)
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

    /// <summary>Once a frame: runs the steps that are due.</summary>
    public void UpdatePlay(VuzaPlayer pControlPlayer)
    {
        var host = SimHost.main;
        // A training match may stand still for an explanation; that time is not made up for.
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

    /// <summary>One step without a look at the clock: brings a room forward that was restored or has fallen behind.</summary>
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
        // After the end of a run only the clock goes on.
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

    /// <summary>The flame neither chases a big jump nor moves on while a skill gets ready.</summary>
    private void _UpdateBottomFlame(VuzaObject pObject, int pUpdateDelta)
    {
        bool isPlayingSkill = pObject.aPlayingSkillSpec is not null;
        if (!pObject.aIsBigJump && !(isPlayingSkill && pObject.aIsHoldingMove))
            aMap.aBottomFlame.UpdateScroll(isPlayingSkill ? aMap.aBottomFlame.aScrollY : pObject.aCoordY, pUpdateDelta);
    }

    /// <summary>A disposed player calls this; his buffs go with him.</summary>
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

        // First the buffs: those that this ends change the course and the players once more.
        _LoadBuffs();
        foreach (var player in aPlayers)
            player?.LoadBackup();
        aMap.LoadBackup();
        aSyncRandom.LoadBackup();
        aIndividualRandom.LoadBackup();
    }
}
