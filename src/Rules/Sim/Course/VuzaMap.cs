namespace Climbrace.Rules.Sim;

/// <summary>
/// A course, generated row by row slightly ahead of the player. Every client generates the same course, because all
/// gameplay values come from the room's random generator in a fixed order. Only the scenery may differ.
/// </summary>
public sealed partial class VuzaMap : IVuzaBackup
{
    private const int cGroundHeight = 0;

    // The first tutorial match needs extra space above the ground to explain the first jump.
    private const int cTutorialGroundHeight = 250;

    // How far above the player the course is generated, and over how many frames the initial part is spread.
    private const int cConstructionHeight = 6160;
    private const int cConstructionSliceCount = 5;

    public VuzaRoom aRoom { get; }
    public VuzaMapSpec aMapSpec { get; private set; } = null!;

    /// <summary>The platforms from the ground upwards, indexed by <see cref="VuzaMapPlatform.aIdx"/>.</summary>
    public List<VuzaMapPlatform> aPlatformList { get; } = [];

    /// <summary>The items in order of creation. A collected item's slot is null.</summary>
    public List<VuzaMapItem?> aItemList { get; } = [];

    /// <summary>One list for each layer of scenery.</summary>
    public List<VuzaMapBlock>[] aBlockLists { get; }

    public VuzaMapBottomFlame aBottomFlame { get; } = new();
    public int aGravityAccel { get; private set; }

    /// <summary>The height of the last generated platform.</summary>
    public int aNextPlatformHeight { get; private set; }

    public int aLastPlatformCoordX { get; private set; }

    /// <summary>
    /// Below 1, the next platform is placed left of the last one, otherwise right. Reverses at the walls.
    /// </summary>
    public int aNextPlatformGenerationDirection { get; set; }

    public VuzaMapPlatformSpec aNextPlatformSpec { get; private set; } = null!;
    public VuzaMapMovingPlatformSpec aNextMovingPlatformSpec { get; private set; } = null!;
    public VuzaMapItemSpec aNextItemSpec { get; private set; } = null!;
    public VuzaMapEnvironmentSpec aNextEnvironmentSpec { get; private set; } = null!;
    public int aNextPlatformSpeedScale { get; private set; }

    /// <summary>Whether the last update added platforms.</summary>
    public bool aIsConstructed { get; private set; }

    /// <summary>A debug switch that affects only the views.</summary>
    public bool aTestIsNoPlatform { get; set; }

    public Action<VuzaMapItem>? aOnDestroyItemDelegate { get; set; }
    public Action<VuzaMapPlatform>? aOnChangeToSpringDelegate { get; set; }

    // The first platform of each height interval, used as the starting point for searches by height.
    private readonly List<VuzaMapPlatform> mHeightSearchPlatformList = [];
    private readonly int[] mNextBlockHeights;
    private int mNextPlatformSpeedScaleExtra1000;

    public VuzaMap(VuzaRoom pRoom)
    {
        aRoom = pRoom;
        int layerCount = GameConfig.get.aBlockLayerCount;
        aBlockLists = new List<VuzaMapBlock>[layerCount];
        for (int layer = 0; layer < layerCount; layer++)
            aBlockLists[layer] = [];
        mNextBlockHeights = new int[layerCount];
        mBackupBlocks = new (int, int)[layerCount];
    }

    public void Init(VuzaMapSpec pMapSpec)
    {
        aMapSpec = pMapSpec;
        aNextPlatformSpeedScale = GameConfig.get.aStartSpeedScale;
        mNextPlatformSpeedScaleExtra1000 = 0;
        aNextPlatformHeight = cGroundHeight;
        aLastPlatformCoordX = GameConfig.get.aCenterX;
        aNextPlatformGenerationDirection = aRoom.aSyncRandom.Range(0, 2) - 1;
        aNextPlatformSpec = pMapSpec.aPlatformSpecTable.aSpecs[0];
        aNextMovingPlatformSpec = pMapSpec.aMovingPlatformSpecTable.aSpecs[0];
        aNextItemSpec = pMapSpec.aItemSpecTable.aSpecs[0];
        aNextEnvironmentSpec = pMapSpec.aEnvironmentSpecTable.aSpecs[0];

        _CreateNextPlatform();
        if (aRoom.aGameMode == GameMode.Tutorial && SimHost.main.aIsFirstTutorial)
            aNextPlatformHeight = cTutorialGroundHeight;

        for (int layer = 0; layer < aBlockLists.Length; layer++)
        {
            mNextBlockHeights[layer] = 0;
            if (aNextEnvironmentSpec.aBlockSpecTable.aLayerSpecs[layer].aIsValid)
                _CreateNextBlock(layer);
        }

        aGravityAccel = GameConfig.get.aGravityAccel;
        aBottomFlame.Init();
    }

    public void Update(VuzaPlayer pControlPlayer)
    {
        int lastHeight = aNextPlatformHeight;
        Construct(pControlPlayer.aVuzaObject.aCoordY + cConstructionHeight);
        aIsConstructed = aNextPlatformHeight != lastHeight;
    }

    /// <summary>Like <see cref="Update"/>, but spreads the long initial generation over several frames.</summary>
    public IEnumerator UpdateSplit(VuzaPlayer pControlPlayer)
    {
        int lastHeight = aNextPlatformHeight;
        int y = pControlPlayer.aVuzaObject.aCoordY;
        for (int slice = 1; slice <= cConstructionSliceCount; slice++)
        {
            Construct(y + cConstructionHeight / cConstructionSliceCount * slice);
            yield return null;
        }
        aIsConstructed = aNextPlatformHeight != lastHeight;
    }

    /// <summary>Generates rows until the last platform reaches the given height.</summary>
    public void Construct(int pConstructionHeightY)
    {
        while (aNextPlatformHeight < pConstructionHeightY)
            _ConstructRow();
    }

    private void _ConstructRow()
    {
        var balance = aNextPlatformSpec.aBalanceSpec;
        int step = aRoom.aSyncRandom.Range(balance.aNextPlatformHeightMin, balance.aNextPlatformHeightMax);
        aNextPlatformHeight += step;
        _SwitchSpecs();

        int growth = step * aNextPlatformSpec.aBalanceSpec.aSpeedScaleCorrection;
        aNextPlatformSpeedScale += growth / 1000
            + Remainder.Carry(ref mNextPlatformSpeedScaleExtra1000, growth % 1000, 1000);

        _CreateNextPlatform();
        for (int layer = 0; layer < aBlockLists.Length; layer++)
            _ConstructBlocks(layer);
    }

    private void _SwitchSpecs()
    {
        aNextPlatformSpec = _GetCurrentSpec(aNextPlatformSpec, aMapSpec.aPlatformSpecTable.aSpecs);
        aNextMovingPlatformSpec = _GetCurrentSpec(aNextMovingPlatformSpec, aMapSpec.aMovingPlatformSpecTable.aSpecs);
        aNextItemSpec = _GetCurrentSpec(aNextItemSpec, aMapSpec.aItemSpecTable.aSpecs);
        aNextEnvironmentSpec = _GetCurrentSpec(aNextEnvironmentSpec, aMapSpec.aEnvironmentSpecTable.aSpecs);
    }

    /// <summary>
    /// Advances to the row for the current height. A row applies from the first platform above its height.
    /// </summary>
    private T _GetCurrentSpec<T>(T pSpec, IReadOnlyList<T> pSpecs) where T : ICourseSpec
    {
        while (pSpec.aIdx + 1 < pSpecs.Count && pSpecs[pSpec.aIdx + 1].aHeight < aNextPlatformHeight)
            pSpec = pSpecs[pSpec.aIdx + 1];
        return pSpec;
    }

    private void _CreateNextPlatform()
    {
        var platform = ObjectPool<VuzaMapPlatform>.get.Allocate();
        bool isGround = aPlatformList.Count == 0;
        if (isGround)
            platform.OnCreateGroundPlatform(this, 0);
        else
            platform.OnCreateRandomPlatform(this, aPlatformList.Count);

        aLastPlatformCoordX = platform.aGenerationCenterX;
        aPlatformList.Add(platform);
        if (platform.aHeightY / GameConfig.get.aPlatformSearchIntervalHeight >= mHeightSearchPlatformList.Count)
            mHeightSearchPlatformList.Add(platform);

        if (!isGround && aRoom.aSyncRandom.CheckProb(aNextItemSpec.aBalanceSpec.aItemDropProb))
        {
            var item = ObjectPool<VuzaMapItem>.get.Allocate();
            item.OnCreateRandomItem(aItemList.Count, platform);
            aItemList.Add(item);
        }
    }

    /// <summary>
    /// Generates a layer's scenery. Layers scroll more slowly than the course, so they need blocks only up to a
    /// fraction of its height.
    /// </summary>
    private void _ConstructBlocks(int pLayerIdx)
    {
        int scrollPercent = GameConfig.get.aBlockLayerScrollPercentInts[pLayerIdx];
        int targetHeight = (int)((long)aNextPlatformHeight * scrollPercent / 10_000);
        if (!aNextEnvironmentSpec.aBlockSpecTable.aLayerSpecs[pLayerIdx].aIsValid)
        {
            mNextBlockHeights[pLayerIdx] = targetHeight;
            return;
        }

        while (mNextBlockHeights[pLayerIdx] < targetHeight)
        {
            if (aBlockLists[pLayerIdx] is [.., { aBlockSpec: { aBlockHeight: > 0 } lastSpec }])
                mNextBlockHeights[pLayerIdx] += lastSpec.aBlockHeight;
            else
                mNextBlockHeights[pLayerIdx] = targetHeight;
            _CreateNextBlock(pLayerIdx);
        }
    }

    private void _CreateNextBlock(int pLayerIdx)
    {
        var blocks = aBlockLists[pLayerIdx];
        var layerSpec = aNextEnvironmentSpec.aBlockSpecTable.aLayerSpecs[pLayerIdx];
        var block = ObjectPool<VuzaMapBlock>.get.Allocate();
        block.OnCreateBlock(
            pLayerIdx, blocks.Count, aNextEnvironmentSpec,
            blocks.Count == 0 ? layerSpec.aGroundBlockSpec : layerSpec.GetRandomBlockSpec(),
            mNextBlockHeights[pLayerIdx]);
        blocks.Add(block);
    }
}
