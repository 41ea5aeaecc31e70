/*
 * Checks how AssetManager turns a bundle name and path into a key, loads by that key, and reports
 * what it cannot find. Failures come back as null plus a log line, so the tests compare both the
 * results and the lines the host captured.
 */
namespace Climbrace.Game.Tests.Presentation;

public class AssetManagerTests
{
    [Fact]
    public void AnAssetIsFoundByItsBundleAndPath()
    {
        using var host = TestHost.Start();
        var assets = AssetManager.get;
        var key = assets.CreateAssetKey(new AssetInfo("System/PlayTime", "Prefabs0"))!;
        Assert.Equal(new(0, "System/PlayTime"), key);

        Assert.NotNull(assets.InstantiateComponentObject<PlayTime>(key));
        // Bundle id -1 addresses Resources, where the bundle name becomes the first folder of the
        // path. A null key yields null without logging anything.
        Assert.NotNull(assets.Load<SceneObject>(new(-1, "Prefabs0/System/PlayTime")));
        Assert.Null(assets.Load<SceneObject>(null));
        Assert.Empty(host.Lines);
    }

    [Fact]
    public void MissingAssetsAreNamedInTheLog()
    {
        using var host = TestHost.Start();
        var assets = AssetManager.get;

        // Bundle names are case-sensitive, so 'prefabs0' does not match Prefabs0. The last call
        // finds its asset but no Text component on it. The expected lines below follow the order
        // of these calls.
        Assert.Null(assets.CreateAssetKey("prefabs0", "System/PlayTime"));
        Assert.Null(assets.InstantiateObject(new(0, "Nothing")));
        Assert.Null(assets.InstantiateObject(new(-1, "Nothing")));
        Assert.Null(assets.InstantiateComponentObject<Text>(new(0, "System/PlayTime")));

        Assert.Equal(
            [
                "invalid asset bundle name:'prefabs0' for 'System/PlayTime'",
                "can't load asset AssetKey<BundleId=0 AssetPath=Nothing> at AssetBundle<Name=Prefabs0 Url= vVersion=0>",
                "can't load asset AssetKey<BundleId=-1 AssetPath=Nothing> at 'Resources'",
                "can't find component Text in asset object AssetKey<BundleId=0 AssetPath=System/PlayTime> "
                    + "at AssetBundle<Name=Prefabs0 Url= vVersion=0>",
            ],
            host.Lines.Select(line => line.Text));
    }
}
