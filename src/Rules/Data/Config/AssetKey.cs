using System.Diagnostics.CodeAnalysis;

namespace Climbrace.Rules.Data;

/// <summary>
/// The location of an asset: a bundle ID and a path within the bundle. With a negative ID the path is a full resource
/// path.
/// </summary>
public sealed record AssetKey(int mBundleId, string aAssetPath)
{
    public static bool IsValid([NotNullWhen(true)] AssetKey? pAssetKey) => pAssetKey is { aAssetPath: not "" };

    public override string ToString() => $"AssetKey<BundleId={mBundleId} AssetPath={aAssetPath}>";
}
