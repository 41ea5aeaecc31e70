namespace Climbrace.Game.Presentation;

/// <summary>A reference to an asset by path and bundle name.</summary>
public sealed record AssetInfo(string vAssetPath, string vBundleName)
{
    /// <summary>False for an empty reference.</summary>
    public bool CheckValid() => vAssetPath != "";
}
