using System.Diagnostics.CodeAnalysis;

namespace Climbrace.Rules.Data;

/// <summary>Where an asset lies: the number of its bundle, and its path in there. Below 0 the path is a whole resource path.</summary>
public sealed record AssetKey(int mBundleId, string aAssetPath)
{
    public static bool IsValid([NotNullWhen(true)] AssetKey? pAssetKey) => pAssetKey is { aAssetPath: not "" };

    public override string ToString() => $"AssetKey<BundleId={mBundleId} AssetPath={aAssetPath}>";
}
