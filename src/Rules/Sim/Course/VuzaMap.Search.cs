namespace Climbrace.Rules.Sim;

// Queries on the course. A search by height first generates the course up to that height.
public sealed partial class VuzaMap
{
    private const int cSpawnOffset = 100;

    public CoordXY GetPlayerSpawnMinCoord(VuzaCharacterSpec pCharacterSpec) =>
        new(pCharacterSpec.aMoveMinX + cSpawnOffset, cGroundHeight);

    public CoordXY GetPlayerSpawnMaxCoord(VuzaCharacterSpec pCharacterSpec) =>
        new(pCharacterSpec.aMoveMaxX - cSpawnOffset, cGroundHeight);

    public CoordXY GetPlayerSpawnRandomCoord(VuzaCharacterSpec pCharacterSpec) =>
        new(aRoom.aSyncRandom.Range(pCharacterSpec.aMoveMinX, pCharacterSpec.aMoveMaxX + 1), cGroundHeight);

    /// <summary>The next platform above, or the given platform if it is the highest.</summary>
    public VuzaMapPlatform SearchUpperPlatform(VuzaMapPlatform pPlatform) =>
        aPlatformList[Math.Min(pPlatform.aIdx + 1, aPlatformList.Count - 1)];

    /// <summary>The highest platform at or below a height, or null for a height below the ground.</summary>
    public VuzaMapPlatform? SearchHighestPlatform(int pMaxHeight)
    {
        Construct(pMaxHeight);
        int slot = Math.Min(pMaxHeight / GameConfig.get.aPlatformSearchIntervalHeight, mHeightSearchPlatformList.Count - 1);
        while (slot >= 0 && mHeightSearchPlatformList[slot].aHeightY > pMaxHeight)
            slot--;
        return slot < 0 ? null : _SearchUpwards(pMaxHeight, mHeightSearchPlatformList[slot]);
    }

    /// <summary>The highest platform at or below a height, searching from a nearby platform.</summary>
    public VuzaMapPlatform? SearchNextHighestPlatform(int pMaxHeight, VuzaMapPlatform pSearchHintPlatform)
    {
        Construct(pMaxHeight);
        if (pMaxHeight >= pSearchHintPlatform.aHeightY)
            return _SearchUpwards(pMaxHeight, pSearchHintPlatform);

        for (int i = pSearchHintPlatform.aIdx - 1; i >= 0; i--)
            if (aPlatformList[i].aHeightY <= pMaxHeight)
                return aPlatformList[i];
        return _FailSearch(pMaxHeight);
    }

    private VuzaMapPlatform _SearchUpwards(int pMaxHeight, VuzaMapPlatform pPlatform)
    {
        int i = pPlatform.aIdx;
        while (i + 1 < aPlatformList.Count && aPlatformList[i + 1].aHeightY <= pMaxHeight)
            i++;
        return aPlatformList[i];
    }

    /// <summary>The highest static platform at or below a height that covers the x coordinate.</summary>
    public VuzaMapPlatform? SearchNextHighestStaticPlatform(
        int pCoordX, int pMaxHeight, VuzaMapPlatform pSearchHintPlatform)
    {
        if (SearchNextHighestPlatform(pMaxHeight, pSearchHintPlatform) is not { } highest)
            return null;

        for (int i = highest.aIdx; i >= 0; i--)
            if (aPlatformList[i].CheckIsStaticInRange(pCoordX))
                return aPlatformList[i];
        return _FailSearch(pMaxHeight);
    }

    private static VuzaMapPlatform? _FailSearch(int pMaxHeight)
    {
        Logger.LogError($"SearchNextHighestPlatform() invalid height:{pMaxHeight}");
        return null;
    }
}
