using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>Plays the battle scene's music and preloads the sounds needed in its first frames.</summary>
public sealed class StagePlay : Component
{
    public Stage vStage = null!;
    public AudioSource vItemAudioSource = null!;
    public AudioSource vBgmAudioSource = null!;

    public AssetInfo vTimeUpGameOverAssetInfo = new("BGM_FINAL_RESULT", "Sounds0");
    public AssetInfo vFlameTouchGameOverAssetInfo = new("BGM_GAMEOVER_RESULT", "Sounds0");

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

    /// <summary>Selects the race music, which <see cref="PlayBgm"/> starts.</summary>
    public void SetMainBGM(AssetKey? pBgmAssetKey) =>
        mMainBgm = SoundManager.main?.LoadSound(pBgmAssetKey ?? GameConfig.get.aDefaultBgmAssetKey);

    /// <summary>Called at the end of the countdown.</summary>
    public void PlayBgm()
    {
        vBgmAudioSource.Stop();
        vBgmAudioSource.Clip = mMainBgm;
        vBgmAudioSource.Play();
    }

    /// <summary>Replaces the music with the jingle for a game-over state.</summary>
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
        vBgmAudioSource.Pitch = 1; // raised during the last seconds
        if (_LoadSound(tune) is { } clip)
            vBgmAudioSource.PlayOneShot(clip);
    }

    private static AudioClip? _LoadSound(AssetInfo pAssetInfo) =>
        SoundManager.main?.LoadSound(AssetManager.get.CreateAssetKey(pAssetInfo));
}
