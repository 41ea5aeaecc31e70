using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>The music of the scene, and the sounds that it needs from the first frame on.</summary>
public sealed class StagePlay : Component
{
    public Stage vStage = null!;
    public AudioSource vItemAudioSource = null!, vBgmAudioSource = null!;

    public AssetInfo vTimeUpGameOverAssetInfo = new("BGM_FINAL_RESULT", "Sounds0"), vFlameTouchGameOverAssetInfo = new("BGM_GAMEOVER_RESULT", "Sounds0");

    public AssetInfo[] vStagePreLoadingSounds =
        [new("SE_OBJECT_JUMP_STONE", "Sounds0"), new("SE_OBJECT_METAL", "Sounds0"), new("SE_OBJECT_WOOD", "Sounds0")];

    private AudioClip? mMainBgm;

    protected override void OnCreate()
    {
        this.CheckLinks([vStage, vItemAudioSource, vBgmAudioSource]);
        vItemAudioSource.Clip = SoundManager.main?.LoadSound(GameConfig.get.aItemGetSoundAssetKey);
        foreach (var sound in vStagePreLoadingSounds)
            _LoadSound(sound);
    }

    /// <summary>Chooses the music of this race; it begins with <see cref="PlayBgm"/>.</summary>
    public void SetMainBGM(AssetKey? pBgmAssetKey) => mMainBgm = SoundManager.main?.LoadSound(pBgmAssetKey ?? GameConfig.get.aDefaultBgmAssetKey);

    /// <summary>Called at the end of the countdown.</summary>
    public void PlayBgm()
    {
        vBgmAudioSource.Stop();
        vBgmAudioSource.Clip = mMainBgm;
        vBgmAudioSource.Play();
    }

    /// <summary>The tune for an end, in the place of the music.</summary>
    public void PlayGameOverBgm(VuzaPlayer.GameOverState pGameOverState)
    {
        var tune = pGameOverState switch
        {
            VuzaPlayer.GameOverState.TimeUp => vTimeUpGameOverAssetInfo,
            VuzaPlayer.GameOverState.Falling or VuzaPlayer.GameOverState.FlameTouch => vFlameTouchGameOverAssetInfo,
            _ => null,
        };
        if (tune is null)
            return;
        vBgmAudioSource.Stop();
        vBgmAudioSource.Pitch = 1; // the last seconds hurry it
        if (_LoadSound(tune) is { } clip)
            vBgmAudioSource.PlayOneShot(clip);
    }

    private static AudioClip? _LoadSound(AssetInfo pAssetInfo) => SoundManager.main?.LoadSound(AssetManager.get.CreateAssetKey(pAssetInfo));
}
