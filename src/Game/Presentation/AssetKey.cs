namespace Climbrace.Game.Presentation;

/// <summary>Where an asset lies: the number of its bundle, and its path in there.</summary>
public sealed record AssetKey(int mBundleId, string mAssetPath)
{
    public override string ToString() => $"AssetKey<BundleId={mBundleId} AssetPath={mAssetPath}>";
}
