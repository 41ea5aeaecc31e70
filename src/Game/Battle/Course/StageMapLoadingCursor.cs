namespace Climbrace.Game.Battle;

/// <summary>
/// Decides which objects of a height-sorted list have a view. It moves its window incrementally, so a scroll only
/// touches the objects that enter or leave.
/// </summary>
public sealed class StageMapLoadingCursor(
    StageMapLoadingCursor.OnGetScrollObjectHeightDelegate pOnGetScrollObjectMinHeight,
    StageMapLoadingCursor.OnGetScrollObjectHeightDelegate pOnGetScrollObjectMaxHeight,
    StageMapLoadingCursor.OnCheckScrollObjectListDelegate pOnCheckScrollObjectList,
    StageMapLoadingCursor.OnCreateScrollObjectDelegate pOnCreateScrollObject,
    StageMapLoadingCursor.OnDestroyScrollObjectDelegate pOnDestroyScrollObject)
{
    public delegate int OnGetScrollObjectHeightDelegate(int pLayerIdx, int pObjectIdx);
    public delegate bool OnCheckScrollObjectListDelegate(int pLayerIdx, int pObjectIdx);
    public delegate void OnCreateScrollObjectDelegate(int pLayerIdx, int pObjectIdx);
    public delegate void OnDestroyScrollObjectDelegate(int pLayerIdx, int pObjectIdx);

    private int mLayerIdx;

    // The highest object entirely below the window, and the highest one that starts at or below its top.
    private int mIdxMin = -1;
    private int mIdxMax = -1;

    private int mHeightMin = int.MinValue;
    private int mHeightMax = int.MinValue;

    /// <summary>Resets the cursor for a list that has no views.</summary>
    public void Init(int pLayerIdx)
    {
        mLayerIdx = pLayerIdx;
        mIdxMin = mIdxMax = -1;
        mHeightMin = mHeightMax = int.MinValue;
    }

    /// <summary>Moves the window to a new height range. The list may have grown since the last call.</summary>
    public void UpdateScroll(int pScrollHeightMin, int pScrollHeightMax, int pMaxObjectIdx)
    {
        if (mHeightMin < pScrollHeightMin)
            _RaiseBottom(pScrollHeightMin, pMaxObjectIdx);
        else if (pScrollHeightMin < mHeightMin)
            _LowerBottom(pScrollHeightMin, pScrollHeightMax);
        mHeightMin = pScrollHeightMin;

        if (pScrollHeightMax < mHeightMax)
            _LowerTop(pScrollHeightMax, pMaxObjectIdx);
        // Needed even without a move, because the list can grow into the window.
        _RaiseTop(pScrollHeightMin, pScrollHeightMax, pMaxObjectIdx);
        mHeightMax = pScrollHeightMax;
    }

    private void _RaiseBottom(int pScrollHeightMin, int pMaxObjectIdx)
    {
        while (mIdxMin < pMaxObjectIdx && pOnGetScrollObjectMaxHeight(mLayerIdx, mIdxMin + 1) < pScrollHeightMin)
        {
            mIdxMin++;
            if (pOnCheckScrollObjectList(mLayerIdx, mIdxMin))
                pOnDestroyScrollObject(mLayerIdx, mIdxMin);
        }
    }

    private void _LowerBottom(int pScrollHeightMin, int pScrollHeightMax)
    {
        for (; mIdxMin >= 0 && pOnGetScrollObjectMaxHeight(mLayerIdx, mIdxMin) >= pScrollHeightMin; mIdxMin--)
            if (!pOnCheckScrollObjectList(mLayerIdx, mIdxMin)
                && pOnGetScrollObjectMinHeight(mLayerIdx, mIdxMin) <= pScrollHeightMax)
                pOnCreateScrollObject(mLayerIdx, mIdxMin);
    }

    private void _LowerTop(int pScrollHeightMax, int pMaxObjectIdx)
    {
        for (; mIdxMax >= 0 && mIdxMax <= pMaxObjectIdx
            && pOnGetScrollObjectMinHeight(mLayerIdx, mIdxMax) > pScrollHeightMax; mIdxMax--)
            if (pOnCheckScrollObjectList(mLayerIdx, mIdxMax))
                pOnDestroyScrollObject(mLayerIdx, mIdxMax);
    }

    private void _RaiseTop(int pScrollHeightMin, int pScrollHeightMax, int pMaxObjectIdx)
    {
        while (mIdxMax < pMaxObjectIdx && pOnGetScrollObjectMinHeight(mLayerIdx, mIdxMax + 1) <= pScrollHeightMax)
        {
            mIdxMax++;
            if (!pOnCheckScrollObjectList(mLayerIdx, mIdxMax)
                && pOnGetScrollObjectMaxHeight(mLayerIdx, mIdxMax) >= pScrollHeightMin)
                pOnCreateScrollObject(mLayerIdx, mIdxMax);
        }
    }
}
