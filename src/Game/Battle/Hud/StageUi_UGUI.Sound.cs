namespace Climbrace.Game.Battle;

// Audio channels for HUD sounds. A new clip interrupts only the one on its own layer.
public sealed partial class StageUi_UGUI
{
    public enum SoundLayer { Layer0, Layer1, Layer2 }

    public const int cSoundLayerCount = 3;

    /// <summary>The audio channels, indexed by <see cref="SoundLayer"/>.</summary>
    public AudioSource[] vLayerAudioSources = [];

    public void PlaySound(SoundLayer pSoundLayer, AudioClip? pAudioClip)
    {
        if (pAudioClip is null)
            return;
        var source = vLayerAudioSources[(int)pSoundLayer];
        source.Stop();
        source.Clip = pAudioClip;
        source.Play();
    }

    public void StopSound(SoundLayer pSoundLayer) => vLayerAudioSources[(int)pSoundLayer].Stop();

    public void PlaySoundOneShot(SoundLayer pSoundLayer, AudioClip? pAudioClip)
    {
        if (pAudioClip is not null)
            vLayerAudioSources[(int)pSoundLayer].PlayOneShot(pAudioClip);
    }
}
