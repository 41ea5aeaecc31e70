/*
 * Keeps pooled views in step with a simulated course as the camera climbs. Load binds a course,
 * then each UpdateScroll pads the view lists to the length of the simulation lists and moves one
 * loading cursor for the platforms and one per scenery layer. The cursors call back into the
 * create and destroy methods here, which fill or clear the list slots. Items have no cursor: their
 * views come and go with the platform that carries them, or go when the simulation removes them.
 * OnCreate must come before Load, since it builds the cursors.
 */
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// Shows the followed player's course: pooled views for the objects near the camera, parallax scenery and the
/// environment.
/// </summary>
public sealed partial class StageMap : Component
{
    /// <summary>
    /// Fills the layer argument of the shared cursor callbacks; the platform callbacks ignore it.
    /// </summary>
    private const int cPlatformLayerIdx = -1;

    public Stage vStage = null!;

    public StageMapPlatformPool vPlatformPool = null!;

    public Transform vPlatformRoot = null!;
    public float vPlatformZ;

    public StageMapItemPool vItemPool = null!;
    public Transform vItemRoot = null!;
    public float vItemZ;

    public StageMapBlockPool vBlockPool = null!;

    /// <summary>One for each layer of scenery.</summary>
    public Transform[] vBlockRoots = [];

    // Local position of every block within its layer.
    public float vBlockX = 1;
    public float vBlockZ;

    public StageMapBottomFlame vBottomFlame = null!;
    public AudioSource vPlatformAudioSource = null!;

    /// <summary>The simulated course that is shown; null before the first load.</summary>
    public VuzaMap? aVuzaMap { get; private set; }

    /// <summary>Whether the loaded course has been scrolled, and so shown, at least once.</summary>
    public bool aIsScrolled { get; private set; }

    // Views by the index of their simulation object; null where there is no view.
    public List<StageMapPlatform?> aPlatformList { get; } = [];
    public List<StageMapItem?> aItemList { get; } = [];
    public List<StageMapBlock?>[] aBlockLists { get; private set; } = [];

    private StageMapLoadingCursor mPlatformLoadingCursor = null!;
    private StageMapLoadingCursor[] mBlockLoadingCursors = [];
    /// <summary>
    /// Scratch list of _OnChangeToSpring, empty between calls.
    /// </summary>
    private readonly List<Transform> mMovingLinkObjects = [];

    protected override void OnCreate()
    {
        this.CheckLinks([vStage, vPlatformPool, vItemPool, vBlockPool]);
        int layerCount = GameConfig.get.aBlockLayerCount;
        // Roots, view lists and cursors are indexed by the same layer number, so the counts must
        // agree.
        this.CheckCount(vBlockRoots, layerCount);
        this.CheckLinks([vBottomFlame, vLeftConveyerShareMaterial, vRightConveyerShareMaterial, vPlatformAudioSource]);
        this.CheckLinks([vScreenFxRenderer, vScreenFx2Renderer, vSkyRenderer]);

        // Both height callbacks return the same value, so a platform counts as a point. The
        // lambdas read aVuzaMap at call time, which lets the cursors outlive a change of course.
        mPlatformLoadingCursor = new(
            (_, i) => aVuzaMap!.aPlatformList[i].aHeightY, (_, i) => aVuzaMap!.aPlatformList[i].aHeightY,
            (_, i) => aPlatformList[i] is not null, _OnCreatePlatform, _OnDestroyPlatform);
        aBlockLists = new List<StageMapBlock?>[layerCount];
        mBlockLoadingCursors = new StageMapLoadingCursor[layerCount];
        for (int layer = 0; layer < layerCount; layer++)
        {
            aBlockLists[layer] = [];
            // A block extends upwards from its height: one at 100 with a block height of 50 keeps
            // its view until the window's lower edge passes 150. Without a spec it counts as a
            // point.
            mBlockLoadingCursors[layer] = new(
                (layerIdx, i) => aVuzaMap!.aBlockLists[layerIdx][i].aHeightY,
                (layerIdx, i) => aVuzaMap!.aBlockLists[layerIdx][i] is var block
                    ? block.aHeightY + (block.aBlockSpec?.aBlockHeight ?? 0)
                    : 0,
                (layerIdx, i) => aBlockLists[layerIdx][i] is not null, _OnCreateBlock, _OnDestroyBlock);
        }
        _SetUpBelts();
    }

    /// <summary>
    /// Called on entering the room and when the followed player changes. The next scroll creates the views.
    /// </summary>
    public void Load(VuzaMap pVuzaMap)
    {
        // Has to come before the assignment, because returning platform views still reads the old
        // course. It also empties the lists, as the cursors' Init requires.
        Reset();
        aVuzaMap = pVuzaMap;
        pVuzaMap.aOnDestroyItemDelegate = _OnDestroyItem;
        pVuzaMap.aOnChangeToSpringDelegate = _OnChangeToSpring;
        // Reads aVuzaMap, so it follows the assignment. No block has a view yet; new ones take the
        // scenery tint when they are created.
        _LoadEnvironment();
        vBottomFlame.Init(pVuzaMap.aBottomFlame);
        mPlatformLoadingCursor.Init(cPlatformLayerIdx);
        for (int layer = 0; layer < mBlockLoadingCursors.Length; layer++)
            mBlockLoadingCursors[layer].Init(layer);
    }

    /// <summary>Returns all views to their pools and unloads the course.</summary>
    public void Reset()
    {
        // Returning a platform also returns its item. The item loop below catches those left over
        // and skips the empty slots.
        for (int i = 0; i < aPlatformList.Count; i++)
            if (aPlatformList[i] is not null)
                _OnDestroyPlatform(cPlatformLayerIdx, i);
        aPlatformList.Clear();
        for (int i = 0; i < aItemList.Count; i++)
            _DestroyItem(i);
        aItemList.Clear();
        for (int layer = 0; layer < aBlockLists.Length; layer++)
        {
            for (int i = 0; i < aBlockLists[layer].Count; i++)
                if (aBlockLists[layer][i] is not null)
                    _OnDestroyBlock(layer, i);
            aBlockLists[layer].Clear();
        }
        // Cleared last, because _OnDestroyPlatform needs the course to find the items.
        aVuzaMap = null;
        aIsScrolled = false;
    }

    /// <summary>Shows the course around a height. Each offset is half the height of a loading window.</summary>
    public void UpdateScroll(float pWorldScrollViewY, float pPlatformScrollViewOffset, float[] pLayerScrollViewOffsets)
    {
        if (aVuzaMap is null)
            return;
        // Runs before aIsScrolled is set: the first scroll after a load switches the environment
        // at once, later ones blend.
        _UpdateEnvironment(pWorldScrollViewY);
        aIsScrolled = true;
        int min = _ToCoord(pWorldScrollViewY - pPlatformScrollViewOffset);
        int max = _ToCoord(pWorldScrollViewY + pPlatformScrollViewOffset);
        if (aVuzaMap.aNextPlatformHeight < max)
            Logger.LogError(
                $"SyncTime = {vStage.aVuzaRoom?.aSyncTime} aVuzaMap.aNextPlatformHeight = {aVuzaMap.aNextPlatformHeight}, "
                + $"lPlatformScrollHeightMax = {max}, IsConstructed = {aVuzaMap.aIsConstructed}");

        // Must precede the cursors, whose callbacks index the view lists by simulation index.
        _ConstructObjectList();
        // An empty list gives a last index of -1, and the cursor then creates nothing.
        mPlatformLoadingCursor.UpdateScroll(min, max, aVuzaMap.aPlatformList.Count - 1);
        for (int layer = 0; layer < mBlockLoadingCursors.Length; layer++)
            _ScrollLayer(layer, pWorldScrollViewY, pLayerScrollViewOffsets[layer]);
    }

    /// <summary>Scrolls one parallax layer by its ratio, measured from the camera's minimum height.</summary>
    private void _ScrollLayer(int pLayerIdx, float pWorldScrollViewY, float pOffset)
    {
        float ratio = GameConfig.get.aBlockLayerScrollRatios[pLayerIdx];
        // With a ratio of 0.5 and a minimum height of 10, a camera at 30 gives start 5 and y 20.
        // At the minimum itself, y equals the camera height, whatever the ratio.
        float start = (1 - ratio) * vStage.vView.aScrollHeight;
        float y = ratio * pWorldScrollViewY + start;
        mBlockLoadingCursors[pLayerIdx].UpdateScroll(
            _ToCoord(y - pOffset), _ToCoord(y + pOffset), aVuzaMap!.aBlockLists[pLayerIdx].Count - 1);

        var root = vBlockRoots[pLayerIdx];
        // Puts layer height y level with the camera. In the example above the root rises to 10, so
        // a block at 20 appears at 30.
        root.Position = root.Position with { Y = pWorldScrollViewY - y };
    }

    // Stays in single precision: widening to double would expose rounding error and move the ceiling by one.
    private static int _ToCoord(float pWorld) => (int)MathF.Ceiling(pWorld * CoordXY.cToCoord);

    private void _ConstructObjectList()
    {
        _Fill(aPlatformList, aVuzaMap!.aPlatformList.Count);
        _Fill(aItemList, aVuzaMap.aItemList.Count);
        for (int layer = 0; layer < aBlockLists.Length; layer++)
            _Fill(aBlockLists[layer], aVuzaMap.aBlockLists[layer].Count);
    }

    /// <summary>
    /// Only grows the list; existing views keep their slots.
    /// </summary>
    private static void _Fill<T>(List<T?> pViews, int pCount) where T : class
    {
        while (pViews.Count < pCount)
            pViews.Add(null);
    }

    private void _OnCreatePlatform(int pLayerIdx, int pPlatformIdx)
    {
        var platform = aVuzaMap!.aPlatformList[pPlatformIdx];
        var view = vPlatformPool.CreatePlatform(this, platform, vPlatformRoot);
        // May store null. The cursor has already passed this index, so it tries again only after
        // the platform has left the window and re-entered it.
        aPlatformList[pPlatformIdx] = view;
        if (platform.aDropItem is { } item)
            _CreateItem(item.aIdx, view);
    }

    private void _CreateItem(int pItemIdx, StageMapPlatform? pBottomPlatform)
    {
        // The simulation's entry is null once the item is taken, so a platform that scrolls back
        // into view does not show it again.
        if (aVuzaMap!.aItemList[pItemIdx] is not { } item || vItemPool.CreateItem(this, item, vItemRoot) is not { } view)
            return;
        view.vBottomPlatform = pBottomPlatform;
        aItemList[pItemIdx] = view;
    }

    private void _OnDestroyPlatform(int pLayerIdx, int pPlatformIdx)
    {
        // The simulation list can be shorter than the view list, hence the bounds check.
        if (pPlatformIdx < aVuzaMap!.aPlatformList.Count && aVuzaMap.aPlatformList[pPlatformIdx].aDropItem is { } item)
            _DestroyItem(item.aIdx);
        // Callers must make sure that the slot holds a view.
        vPlatformPool.DestroyPlatform(aPlatformList[pPlatformIdx]!);
        aPlatformList[pPlatformIdx] = null;
    }

    private void _OnDestroyItem(VuzaMapItem pItem) => _DestroyItem(pItem.aIdx);

    private void _DestroyItem(int pItemIdx)
    {
        // Platform removal, Reset and the simulation can each ask for the same item, so an empty
        // slot is ignored. So is an index beyond the list, such as 5 when only 5 slots exist,
        // because the item was added after the last scroll.
        if (pItemIdx >= aItemList.Count || aItemList[pItemIdx] is not { } view)
            return;
        view.vBottomPlatform = null;
        vItemPool.DestroyItem(view);
        aItemList[pItemIdx] = null;
    }

    /// <summary>
    /// The layer's root is the parent, so moving that root shifts its blocks together.
    /// </summary>
    private void _OnCreateBlock(int pLayerIdx, int pBlockIdx) =>
        aBlockLists[pLayerIdx][pBlockIdx] = vBlockPool.CreateBlock(
            this, aVuzaMap!.aBlockLists[pLayerIdx][pBlockIdx], vBlockRoots[pLayerIdx]);

    private void _OnDestroyBlock(int pLayerIdx, int pBlockIdx)
    {
        vBlockPool.DestroyBlock(aBlockLists[pLayerIdx][pBlockIdx]!);
        aBlockLists[pLayerIdx][pBlockIdx] = null;
    }

    /// <summary>
    /// Replaces the view of a platform that became a spring or reverted, and carries over its linked objects.
    /// </summary>
    private void _OnChangeToSpring(VuzaMapPlatform pVuzaMapPlatform)
    {
        int i = pVuzaMapPlatform.aIdx;
        // A platform without a view needs no swap: _OnCreatePlatform will build it from its state
        // at that time.
        if (i >= aPlatformList.Count || aPlatformList[i] is not { } old)
            return;

        // Detaching a child shortens the list, so the loop takes child 0 until none is left; a
        // rising index would skip objects. This must finish before the old view goes back to the
        // pool, or the objects would go with it.
        for (var root = old.aLinkObjectRoot; root.ChildCount > 0;)
        {
            mMovingLinkObjects.Add(root.Child(0));
            root.Child(0).SetParent(null, keepWorld: true);
        }
        vPlatformPool.DestroyPlatform(old);
        var view = vPlatformPool.CreatePlatform(this, pVuzaMapPlatform, vPlatformRoot);
        // Swapped in the same slot without telling the cursor, whose window has not moved.
        aPlatformList[i] = view;
        if (view is not null)
            foreach (var item in mMovingLinkObjects)
                item.SetParent(view.aLinkObjectRoot, keepWorld: true);
        mMovingLinkObjects.Clear();
    }

    /// <summary>Fills the pools before the race, spread over many frames.</summary>
    public IEnumerator PreCreatePrefabs()
    {
        // Needs a loaded course, because the platform and block pools read it to choose what to
        // create.
        yield return null;
        yield return vPlatformPool.PreCreatePlatform(aVuzaMap!, vStage.vPrefabCacheTran);
        yield return null;
        vItemPool.PreCreateItem(vStage.vPrefabCacheTran);
        yield return null;
        vBlockPool.PreCreateBlock(aVuzaMap!, vStage.vPrefabCacheTran);
        yield return null;
    }
}
