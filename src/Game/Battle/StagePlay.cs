using Climbrace.Game.Data;
using Climbrace.Game.Foundation;
using Climbrace.Game.Presentation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The music of the scene.</summary>
public sealed class StagePlay : Component
{
    public Stage vStage = null!;
    public AudioSource vItemAudioSource = null!, vBgmAudioSource = null!;

    private AudioClip? mMainBgm;

    protected override void OnCreate() => this.CheckLinks([vStage, vItemAudioSource, vBgmAudioSource]);

    /// <summary>Chooses the music of this race; it begins with <see cref="PlayBgm"/>.</summary>
    public void SetMainBGM(AssetKey? pBgmAssetKey) => mMainBgm = SoundManager.main?.LoadSound(pBgmAssetKey ?? GameConfig.get.aDefaultBgmAssetKey);

    /// <summary>Called at the end of the countdown.</summary>
    public void PlayBgm()
    {
        vBgmAudioSource.Stop();
        vBgmAudioSource.Clip = mMainBgm;
        vBgmAudioSource.Play();
    }
}
