/*
 * Lets a race alter platforms and take items, then roll the course back to one snapshot. Backup
 * stores list lengths and generator values; from then on, OnChangePlatform and DestroyItem record
 * what happens to entries below those lengths. LoadBackup cuts off whatever was generated since
 * and undoes the recorded changes. The snapshot survives loading, so it can be loaded again.
 * Before the first Backup and after Reset the stored lengths are zero, so nothing is recorded and
 * a taken item is disposed at once.
 */
namespace Climbrace.Rules.Sim;

// Changes that a race makes to its course, and restoring the course from a snapshot.
public sealed partial class VuzaMap
{
    private readonly record struct Snapshot(
        int PlatformCount, int HeightSearchPlatformCount, int ItemCount,
        int NextPlatformHeight, int LastPlatformCoordX, int NextPlatformGenerationDirection,
        int NextPlatformSpeedScale, int NextPlatformSpeedScaleExtra1000,
        VuzaMapPlatformSpec NextPlatformSpec, VuzaMapMovingPlatformSpec NextMovingPlatformSpec,
        VuzaMapItemSpec NextItemSpec, VuzaMapEnvironmentSpec NextEnvironmentSpec);

    // The course only grows, so a snapshot stores the list lengths. Platforms and items within those lengths are
    // recorded when they first change.
    private Snapshot mBackup;
    private readonly (int Count, int NextHeight)[] mBackupBlocks;
    private readonly List<VuzaMapPlatform> mChangedPlatformList = [];
    private readonly List<VuzaMapItem> mTakenItemList = [];

    /// <summary>Ensures that a skill jump descending at x finds a platform within the limit below its apex.</summary>
    public void SetSafeSkillJumpLanding(int pCoordX, int pCoordY, int pVelocity, int pSafeSkillJumpLandingLimit)
    {
        // The margin widens the required span only in the direction of travel; at zero velocity
        // the platform needs to cover just x.
        int margin = GameConfig.get.aSafeLandingMarginX;
        int minX = pVelocity < 0 ? pCoordX - margin : pCoordX;
        int maxX = pVelocity > 0 ? pCoordX + margin : pCoordX;

        // Walks down from the highest platform at or below the apex. Index 0, the ground, ends the
        // walk without a change.
        for (int i = SearchHighestPlatform(pCoordY)?.aIdx ?? 0; i > 0; i--)
        {
            var platform = aPlatformList[i];
            if (!platform.aIsMoving && platform.aTrapType != VuzaMapPlatformTrapType.Hole
                && platform.aMinX <= minX && platform.aMaxX >= maxX)
                return;

            // With an apex at 5000, a limit of 1200 and platforms at 4700, 4100 and 3600, the walk
            // ends at 4100, because 3600 is below 3800.
            bool isLastInLimit = aPlatformList[i - 1].aHeightY < pCoordY - pSafeSkillJumpLandingLimit;
            if (isLastInLimit)
            {
                platform.SetSafeLanding(pCoordX);
                return;
            }
        }
    }

    public void ChangePlatformsType(int pHeightYMin, int pHeightYMax, VuzaMapPlatformType pPlatformType)
    {
        // Generates the range first, since the loop visits only platforms that already exist.
        Construct(pHeightYMax);
        for (int i = _FindFirstPlatform(pHeightYMin);
            i < aPlatformList.Count && aPlatformList[i].aHeightY <= pHeightYMax;
            i++)
        {
            aPlatformList[i].ChangeType(pPlatformType);
            aOnChangeToSpringDelegate?.Invoke(aPlatformList[i]);
        }
    }

    public void RevertPlatformsType(int pHeightYMin, int pHeightYMax)
    {
        for (int i = _FindFirstPlatform(pHeightYMin);
            i < aPlatformList.Count && aPlatformList[i].aHeightY <= pHeightYMax;
            i++)
        {
            aPlatformList[i].RevertType();
            aOnChangeToSpringDelegate?.Invoke(aPlatformList[i]);
        }
    }

    /// <summary>
    /// Index of the first platform at or above the height. With platforms at 0, 300 and 640, a
    /// minimum of 300 gives 1 and 400 gives 2. The result can equal the list's length, so callers
    /// check the bound.
    /// </summary>
    private int _FindFirstPlatform(int pHeightYMin) => SearchHighestPlatform(pHeightYMin) switch
    {
        null => 0,
        var platform when platform.aHeightY < pHeightYMin => platform.aIdx + 1,
        var platform => platform.aIdx,
    };

    public void DestroyItem(int pItemIdx)
    {
        if (aItemList[pItemIdx] is not { } item)
            return;

        // Runs before the item is detached, while its x coordinate can still be derived from its
        // platform.
        aOnDestroyItemDelegate?.Invoke(item);
        // The slot is emptied, not removed, because items are addressed by index. A second call
        // for the same index does nothing.
        aItemList[pItemIdx] = null;
        // With 7 items in the snapshot, item 4 is kept for restoring, while item 9 is disposed
        // because loading would cut it off anyway.
        bool isInSnapshot = pItemIdx < mBackup.ItemCount;
        if (isInSnapshot)
        {
            item.OnDestroyMapItem();
            mTakenItemList.Add(item);
        }
        else
        {
            item.Dispose();
        }
    }

    /// <summary>Called by a platform before it changes, so that the snapshot can record its state.</summary>
    public void OnChangePlatform(VuzaMapPlatform pPlatform)
    {
        bool isInSnapshot = pPlatform.aIdx < mBackup.PlatformCount;
        // Only the state before the first change counts; recording a second one would overwrite
        // it.
        if (!isInSnapshot || mChangedPlatformList.Contains(pPlatform))
            return;

        pPlatform.Backup();
        mChangedPlatformList.Add(pPlatform);
    }

    public void Backup()
    {
        // Items taken under the previous snapshot can no longer come back, so they are disposed
        // here.
        _DiscardBackup();
        for (int layer = 0; layer < aBlockLists.Length; layer++)
            mBackupBlocks[layer] = (aBlockLists[layer].Count, mNextBlockHeights[layer]);
        aBottomFlame.Backup();
        mBackup = new(
            aPlatformList.Count, mHeightSearchPlatformList.Count, aItemList.Count,
            aNextPlatformHeight, aLastPlatformCoordX, aNextPlatformGenerationDirection,
            aNextPlatformSpeedScale, mNextPlatformSpeedScaleExtra1000,
            aNextPlatformSpec, aNextMovingPlatformSpec, aNextItemSpec, aNextEnvironmentSpec);
    }

    public void LoadBackup()
    {
        (int platformCount, int heightSearchPlatformCount, int itemCount,
            aNextPlatformHeight, aLastPlatformCoordX, aNextPlatformGenerationDirection,
            aNextPlatformSpeedScale, mNextPlatformSpeedScaleExtra1000,
            aNextPlatformSpec, aNextMovingPlatformSpec, aNextItemSpec, aNextEnvironmentSpec) = mBackup;

        // Items go before platforms, because disposing an item clears the reference that its
        // platform holds to it.
        _DisposeFrom(aItemList, itemCount);
        _DisposeFrom(aPlatformList, platformCount);
        mHeightSearchPlatformList.RemoveRange(
            heightSearchPlatformCount, mHeightSearchPlatformList.Count - heightSearchPlatformCount);
        foreach (var platform in mChangedPlatformList)
            platform.LoadBackup();
        mChangedPlatformList.Clear();
        foreach (var item in mTakenItemList)
        {
            item.OnRestoreMapItem();
            aItemList[item.aIdx] = item;
        }
        // Cleared without disposal, as these items are back on the course.
        mTakenItemList.Clear();

        for (int layer = 0; layer < aBlockLists.Length; layer++)
        {
            (int blockCount, mNextBlockHeights[layer]) = mBackupBlocks[layer];
            _DisposeFrom(aBlockLists[layer], blockCount);
        }
        aBottomFlame.LoadBackup();
    }

    /// <summary>
    /// Returns everything to the pools, including the snapshot. Call <see cref="Init"/> before reusing the map.
    /// </summary>
    public void Reset()
    {
        _DiscardBackup();
        mBackup = default;
        _DisposeFrom(aItemList, 0);
        _DisposeFrom(aPlatformList, 0);
        mHeightSearchPlatformList.Clear();
        foreach (var blocks in aBlockLists)
            _DisposeFrom(blocks, 0);
    }

    private void _DiscardBackup()
    {
        mChangedPlatformList.Clear();
        _DisposeFrom(mTakenItemList, 0);
    }

    private static void _DisposeFrom<T>(List<T> pList, int pStartIdx) where T : IDisposable?
    {
        // Slots of collected items are null and are skipped.
        for (int i = pStartIdx; i < pList.Count; i++)
            pList[i]?.Dispose();
        pList.RemoveRange(pStartIdx, pList.Count - pStartIdx);
    }
}
