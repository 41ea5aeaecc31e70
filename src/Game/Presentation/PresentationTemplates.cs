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

    /// <summary>For the first scene: it stays, and those of later scenes give way to it.</summary>
    public static SoundManager SoundManager()
    {
        var music = new AudioSource { Loop = true, Clip = Resources.Load<AudioClip>("Sounds0/BGM_LOADING") };
        var manager = new SoundManager { vBgmAudio = music };
        return Ui.Group("SoundManager",
                Ui.Group("Bgm").With(music).With(new BgmSound()),
                manager.vFxAudio = Ui.Group("Fx").With(new AudioSource()),
                manager.vUiAudio = Ui.Group("Ui").With(new AudioSource()))
            .With(manager);
    }
}
