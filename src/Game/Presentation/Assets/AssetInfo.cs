namespace Climbrace.Game.Presentation;

/// <summary>An asset as templates name it.</summary>
public sealed record AssetInfo(string vAssetPath, string vBundleName)
{
    /// <summary>Whether it names an asset at all.</summary>
    public bool CheckValid() => vAssetPath != "";
}
