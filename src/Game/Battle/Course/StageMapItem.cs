using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>The pooled view of an item.</summary>
public sealed class StageMapItem : Component
{
    /// <summary>Combo-up items only: shows the count, with the tiles 1, 2, 3 and so on.</summary>
    public Particles? vDigitParticleSystem;

    /// <summary>The view of the platform that carries it.</summary>
    public StageMapPlatform? vBottomPlatform;

    /// <summary>The course view that shows the item; null while the item is in the pool.</summary>
    public StageMap? aMap { get; private set; }

    /// <summary>Index into the course's item list, whose entry becomes null when the item is taken.</summary>
    public int aVuzaMapItemIdx { get; private set; }
    public VuzaMapItemType aVuzaMapItemType { get; private set; }

    public void OnCreateItem(StageMap pMap, VuzaMapItem pVuzaMapItem)
    {
        aMap = pMap;
        aVuzaMapItemIdx = pVuzaMapItem.aIdx;
        aVuzaMapItemType = pVuzaMapItem.aType;
        Transform.Position = CoordXY.ToWorld(new(pVuzaMapItem.aCoordX, pVuzaMapItem.aCoordY)) with { Z = pMap.vItemZ };
        if (aVuzaMapItemType == VuzaMapItemType.ComboUp)
            _ShowDigit(pVuzaMapItem.aComboUpCount);
        if (pVuzaMapItem.aBottomPlatform is { aIsMoving: true })
            Run(_Follow());
    }

    private void _ShowDigit(int pCount)
    {
        if (vDigitParticleSystem is not { } digits)
        {
            Logger.LogError($"vDigitParticleSystem is empty - {Object.Name}");
            return;
        }
        digits.StartFrame = (pCount - 1f) / (digits.TilesX * digits.TilesY);
    }

    private IEnumerator _Follow()
    {
        var interpolator = new StepInterpolator();
        while (aMap?.aVuzaMap is { } map && aVuzaMapItemIdx < map.aItemList.Count
            && map.aItemList[aVuzaMapItemIdx] is { } item)
        {
            Transform.Position = interpolator.Interpolate(
                map.aRoom.aSyncTime, Transform.Position with { X = item.aCoordX * CoordXY.cToWorld });
            yield return null;
        }
    }

    public void OnDestroyItem() => aMap = null;
}
