namespace Climbrace.Rules.Sim;

/// <summary>What a race changes in its course, and how the course goes back to a snapshot.</summary>
public sealed partial class VuzaMap
{
    private readonly record struct Snapshot(
        int PlatformCount, int HeightSearchPlatformCount, int ItemCount, int NextPlatformHeight, int LastPlatformCoordX, int NextPlatformGenerationDirection,
        int NextPlatformSpeedScale, int NextPlatformSpeedScaleExtra1000,
        VuzaMapPlatformSpec NextPlatformSpec, VuzaMapMovingPlatformSpec NextMovingPlatformSpec,
        VuzaMapItemSpec NextItemSpec, VuzaMapEnvironmentSpec NextEnvironmentSpec);

    // The course only grows, so a snapshot is the length of its lists, and what has changed since in the part that it holds.
    private Snapshot mBackup;
    private readonly (int Count, int NextHeight)[] mBackupBlocks;
    private readonly List<VuzaMapPlatform> mChangedPlatformList = [];
    private readonly List<VuzaMapItem> mTakenItemList = [];

    /// <summary>Sees to it that a skill jump which comes down at x finds a platform not too far below its top.</summary>
    public void SetSafeSkillJumpLanding(int pCoordX, int pCoordY, int pVelocity, int pSafeSkillJumpLandingLimit)
    {
        int margin = GameConfig.get.aSafeLandingMarginX;
        int minX = pVelocity < 0 ? pCoordX - margin : pCoordX;
        int maxX = pVelocity > 0 ? pCoordX + margin : pCoordX;

        for (int i = SearchHighestPlatform(pCoordY)?.aIdx ?? 0; i > 0; i--)
        {
            var platform = aPlatformList[i];
            if (!platform.aIsMoving && platform.aTrapType != VuzaMapPlatformTrapType.Hole && platform.aMinX <= minX && platform.aMaxX >= maxX)
                return;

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
        Construct(pHeightYMax);
        for (int i = _FindFirstPlatform(pHeightYMin); i < aPlatformList.Count && aPlatformList[i].aHeightY <= pHeightYMax; i++)
        {
            aPlatformList[i].ChangeType(pPlatformType);
            aOnChangeToSpringDelegate?.Invoke(aPlatformList[i]);
        }
    }

    public void RevertPlatformsType(int pHeightYMin, int pHeightYMax)
    {
        for (int i = _FindFirstPlatform(pHeightYMin); i < aPlatformList.Count && aPlatformList[i].aHeightY <= pHeightYMax; i++)
        {
            aPlatformList[i].RevertType();
            aOnChangeToSpringDelegate?.Invoke(aPlatformList[i]);
        }
    }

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

        aOnDestroyItemDelegate?.Invoke(item);
        aItemList[pItemIdx] = null;
        bool canComeBack = pItemIdx < mBackup.ItemCount;
        if (canComeBack)
        {
            item.OnDestroyMapItem();
            mTakenItemList.Add(item);
        }
        else
        {
            item.Dispose();
        }
    }

    /// <summary>A platform calls this before it changes.</summary>
    public void OnChangePlatform(VuzaMapPlatform pPlatform)
    {
        bool isInSnapshot = pPlatform.aIdx < mBackup.PlatformCount;
        if (!isInSnapshot || mChangedPlatformList.Contains(pPlatform))
            return;

        pPlatform.Backup();
        mChangedPlatformList.Add(pPlatform);
    }

    public void Backup()
    {
        _ForgetBackup();
        for (int layer = 0; layer < aBlockLists.Length; layer++)
            mBackupBlocks[layer] = (aBlockLists[layer].Count, mNextBlockHeights[layer]);
        aBottomFlame.Backup();
        mBackup = new(
            aPlatformList.Count, mHeightSearchPlatformList.Count, aItemList.Count, aNextPlatformHeight, aLastPlatformCoordX, aNextPlatformGenerationDirection,
            aNextPlatformSpeedScale, mNextPlatformSpeedScaleExtra1000,
            aNextPlatformSpec, aNextMovingPlatformSpec, aNextItemSpec, aNextEnvironmentSpec);
    }

    public void LoadBackup()
    {
        (int platformCount, int heightSearchPlatformCount, int itemCount, aNextPlatformHeight, aLastPlatformCoordX, aNextPlatformGenerationDirection,
            aNextPlatformSpeedScale, mNextPlatformSpeedScaleExtra1000,
            aNextPlatformSpec, aNextMovingPlatformSpec, aNextItemSpec, aNextEnvironmentSpec) = mBackup;

        _DisposeFrom(aItemList, itemCount);
        _DisposeFrom(aPlatformList, platformCount);
        mHeightSearchPlatformList.RemoveRange(heightSearchPlatformCount, mHeightSearchPlatformList.Count - heightSearchPlatformCount);
        foreach (var platform in mChangedPlatformList)
            platform.LoadBackup();
        mChangedPlatformList.Clear();
        foreach (var item in mTakenItemList)
        {
            item.OnRestoreMapItem();
            aItemList[item.aIdx] = item;
        }
        mTakenItemList.Clear();

        for (int layer = 0; layer < aBlockLists.Length; layer++)
        {
            (int blockCount, mNextBlockHeights[layer]) = mBackupBlocks[layer];
            _DisposeFrom(aBlockLists[layer], blockCount);
        }
        aBottomFlame.LoadBackup();
    }

    /// <summary>Returns everything to the pools, the snapshot included. The map needs a new start after it.</summary>
    public void Reset()
    {
        _ForgetBackup();
        mBackup = default;
        _DisposeFrom(aItemList, 0);
        _DisposeFrom(aPlatformList, 0);
        mHeightSearchPlatformList.Clear();
        foreach (var blocks in aBlockLists)
            _DisposeFrom(blocks, 0);
    }

    private void _ForgetBackup()
    {
        mChangedPlatformList.Clear();
        _DisposeFrom(mTakenItemList, 0);
    }

    private static void _DisposeFrom<T>(List<T> pList, int pStartIdx) where T : IDisposable?
    {
        for (int i = pStartIdx; i < pList.Count; i++)
            pList[i]?.Dispose();
        pList.RemoveRange(pStartIdx, pList.Count - pStartIdx);
    }
}
