namespace Climbrace.Rules.Sim;

/// <summary>An item that sits on a platform, moves with it and applies its effect when the player touches it.</summary>
public sealed class VuzaMapItem : PoolingObject
{
    public int aIdx { get; private set; }
    public VuzaMapItemType aType { get; private set; }

    /// <summary>The platform that carries the item; null once the item is collected.</summary>
    public VuzaMapPlatform? aBottomPlatform { get; private set; }

    public int aCoordX => (aBottomPlatform?.aCenterX ?? 0) + mBottomPlatformOffsetX;
    public int aCoordY { get; private set; }
    public int aHalfWidth { get; private set; }
    public int aHeight { get; private set; }

    /// <summary>The item's effect values, fixed when its platform was generated.</summary>
    public VuzaBalanceItemSpec aItemSpec { get; private set; } = null!;

    /// <summary>The combo gain; meaningful only for combo-up items.</summary>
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

        mComboUpCountOffset = aType == VuzaMapItemType.ComboUp
            ? random.Range(aItemSpec.aComboUpMax - aItemSpec.aComboUpMin + 1)
            : 0;
        pBottomPlatform.aDropItem = this;
    }

    /// <summary>Detaches the item from its platform. Restoring a snapshot can reattach it.</summary>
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

    public override string ToString() =>
        $"VuzaMapItem[{aIdx}]<{aType} X:{aCoordX:0.00} Y:{aCoordY:0.00}> - {aBottomPlatform}";

    /// <summary>Like <see cref="ToString"/>, but in world units.</summary>
    public string ToWorldString() =>
        $"VuzaMapItem[{aIdx}]<{aType} X:{aCoordX * .001:0.00} Y:{aCoordY * .001:0.00}> - {aBottomPlatform}";
}
