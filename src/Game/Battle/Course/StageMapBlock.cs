using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>The pooled view of one block of scenery.</summary>
public sealed class StageMapBlock : Component
{
    /// <summary>The renderers that take the scenery tint.</summary>
    public Renderer[] vRenderers = [];

    /// <summary>Objects that stay hidden until the followed player has started.</summary>
    public SceneObject[] vEnableOnJumpObjects = [];

    public StageMap? aMap { get; private set; }
    public VuzaMapBlock? aVuzaMapBlock { get; private set; }
    public AssetKey? aAssetKey { get; private set; }

    public void OnCreateBlock(StageMap pMap, VuzaMapBlock pVuzaMapBlock)
    {
        aMap = pMap;
        aVuzaMapBlock = pVuzaMapBlock;
        aAssetKey = pVuzaMapBlock.aBlockSpec?.aPrefabAssetKey;
        Transform.LocalPosition = new(pMap.vBlockX, pVuzaMapBlock.aHeightY * CoordXY.cToWorld, pMap.vBlockZ);
        SetColor(pMap.aSceneryColor);
        if (vEnableOnJumpObjects.Length > 0)
            Run(_ShowOnJump(pMap));
    }

    public void SetColor(Color pColor)
    {
        foreach (var renderer in vRenderers)
            renderer.Color = pColor;
    }

    private static bool _IsRunning(StageMap pMap) => pMap.vStage.aViewPlayer is { aVuzaPlayer.aIsPlaying: true };

    private IEnumerator _ShowOnJump(StageMap pMap)
    {
        // Set both states: a view can return to its pool with the objects hidden.
        _Show(_IsRunning(pMap));
        while (!_IsRunning(pMap))
            yield return null;
        _Show(true);
    }

    private void _Show(bool pIsShow)
    {
        foreach (var item in vEnableOnJumpObjects)
            item.Active = pIsShow;
    }

    public void OnDestroyBlock()
    {
        aMap = null;
        aVuzaMapBlock = null;
    }
}
