using Climbrace.Host;

namespace Climbrace.Game.Presentation;

public static class PresentationTemplates
{
    public static void Register() => Templates.Add("Prefabs0/System/AssetManager", AssetManager);

    public static AssetManager AssetManager()
    {
        var manager = new AssetManager();
        return Ui.Group("AssetManager")
            .With(manager.vAssetBundleLoader = new() { vAssetBundleInfos = [new("Prefabs0"), new("Images0"), new("Sounds0")] })
            .With(manager);
    }
}
