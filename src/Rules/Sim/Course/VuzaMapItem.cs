namespace Climbrace.Rules.Sim;

/// <summary>Lies on a platform, rides along with it and gives its effect to the climber who touches it.</summary>
public sealed class VuzaMapItem : PoolingObject
{
    public int aIdx { get; private set; }
    public VuzaMapItemType aType { get; private set; }

    /// <summary>None once the item is taken.</summary>
    public VuzaMapPlatform? aBottomPlatform { get; private set; }

    public int aCoordX => (aBottomPlatform?.aCenterX ?? 0) + mBottomPlatformOffsetX;
    public int aCoordY { get; private set; }
    public int aHalfWidth { get; private set; }
    public int aHeight { get; private set; }

    /// <summary>What the item does, as it was when its platform was built.</summary>
    public VuzaBalanceItemSpec aItemSpec { get; private set; } = null!;

    /// <summary>Only for items that raise the combo.</summary>
    public int aComboUpCount => aItemSpec.aComboUpMin + mComboUpCountOffset;

    private int mBottomPlatformOffsetX;
    private int mComboUpCountOffset;
    private VuzaMapPlatform? mBackupBottomPlatform;

    public void OnCreateRandomItem(int pIdx, VuzaMapPlatform pBottomPlatform)
    {
        var random = pBottomPlatform.aMap.aRoom.aSyncRandom;
        aIdx = pIdx;
        aItemSpec = pBottomPlatform.aMap.aNextItemSpec.aBalanceSpec;
        aType = aItemSpec.GetRandomItemType(random);
        aHalfWidth = GameConfig.get.aItemHalfWidth;
        aHeight = GameConfig.get.aItemHeight;

        aBottomPlatform = pBottomPlatform;
        aCoordY = pBottomPlatform.aHeightY;
        int x = random.Range(pBottomPlatform.aMinX + aHalfWidth, pBottomPlatform.aMaxX - aHalfWidth + 1);
        mBottomPlatformOffsetX = x - pBottomPlatform.aCenterX;

        mComboUpCountOffset = aType == VuzaMapItemType.ComboUp ? random.Range(aItemSpec.aComboUpMax - aItemSpec.aComboUpMin + 1) : 0;
        pBottomPlatform.aDropItem = this;
    }

    /// <summary>Leaves the platform, but may come back when the race goes back to a snapshot.</summary>
    public void OnDestroyMapItem()
    {
        mBackupBottomPlatform = aBottomPlatform;
        aBottomPlatform?.aDropItem = null;
        aBottomPlatform = null;
    }

    public void OnRestoreMapItem()
    {
        aBottomPlatform = mBackupBottomPlatform;
        aBottomPlatform?.aDropItem = this;
    }

    protected override void OnPoolingDispose()
    {
        OnDestroyMapItem();
        mBackupBottomPlatform = null;
    }

    public override string ToString() => $"VuzaMapItem[{aIdx}]<{aType} X:{aCoordX:0.00} Y:{aCoordY:0.00}> - {aBottomPlatform}";

    /// <summary>In world units.</summary>
    public string ToWorldString() => $"VuzaMapItem[{aIdx}]<{aType} X:{aCoordX * .001:0.00} Y:{aCoordY * .001:0.00}> - {aBottomPlatform}";
}
