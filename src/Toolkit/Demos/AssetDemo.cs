/*
 * Builds a scene whose three buttons share one preview image, through local functions that capture
 * the scene's objects. Synchronise starts a fresh bundle manager that is given the preview, the
 * log text and the server address. The other two buttons replace the preview's sprite directly,
 * one from the scene's own texture pool and one from the shared texture manager.
 */
namespace Climbrace.Toolkit;

/// <summary>
/// Synchronises bundles with a file server of the developer's choice, and shows the two texture caches.
/// </summary>
public static class AssetDemo
{
    public const string cScene = "ToolkitAssets";

    private const string cDefaultServer = "http://localhost:8000/";

    public static INode[] Scene()
    {
        // Attached to the preview panel below, and captured by ShowPooled, so both use the same
        // instance.
        var pool = new TexturePool();
        var preview = Ui.Image("Preview", "Common/icon-download", 160, 160);
        var log = Ui.Text("Log", "Serve a folder with iOS/AssetBundleList.data, then tap Synchronise.", Theme.Label,
            Alignment.UpperLeft);
        log.IsPlain = true;
        // Captured by the input field's callback and by Synchronise, so an edited address counts
        // from the next tap on.
        string server = cDefaultServer;
        var address = Ui.InputField("Address", Theme.ContentWidth, text => server = text);
        address.Value = server;

        return
        [
            DemoUi.Screen("Assets",
                Ui.Background("Background", "LobbyStage/panorama"),
                Ui.Panel("PreviewPanel", 240, 240, preview).At(0, 380).With(pool),
                address.At(0, 180),
                Ui.Panel("LogPanel", Theme.ContentWidth, height: 480, log.Stretch(24, 24, 24, 24)).At(0, -140),
                DemoUi.ButtonRow(0,
                    ("Synchronise", Synchronise), ("From the pool", ShowPooled), ("From the cache", ShowCached))),
        ];

        void Synchronise()
        {
            // Removes the earlier manager before the new one is placed, so that the search cannot
            // find the new one and two managers do not share the same preview and log.
            if (Scenes.FindOfType<AssetBundleMgr>() is { } previous)
                Scenes.Destroy(previous.Object);
            log.Write(server);
            Scenes.Place(new SceneObject("Bundles")
                .With(new AssetBundleMgr { targetImage = preview, logText = log, httpServerAddress = server }));
        }

        void ShowPooled() => preview.Sprite = pool.LoadTexture(pool.GetTextureInfo("Images0/Common/gold-big")!);

        void ShowCached() => preview.Sprite =
            TextureResourceManager.get.LoadTexture(AssetManager.get.CreateAssetKey("Images0", "Common/diamond-big")!);
    }
}
