/*
 * Plays music, effects and UI sounds through three audio sources, each with its own volume and
 * mute under a shared master. Callers reach the player through main, and a player claims that slot
 * in OnCreate. The Play methods either start a clip as a one-shot or put it in the source's single
 * clip slot, replacing what was there. Setting a volume or mute recomputes all three sources, so
 * they must be linked by then.
 */
namespace Climbrace.Toolkit;

/// <summary>
/// A three-channel sound player. Unlike <see cref="SoundManager"/>, it has a volume and a mute switch per channel,
/// stores no settings, and drops an effect that repeats too quickly.
/// </summary>
public sealed class Sound : Component
{
    private const string cPrefabPathConfigName = "SoundPath";

    public AudioSource vBgmAudio = null!;
    public AudioSource vFxAudio = null!;
    public AudioSource vUiAudio = null!;

    /// <summary>The minimum time between two starts of the same effect, in seconds.</summary>
    public float vFxOverlapDelay = .1f;

    private static readonly Global<Sound?> sInstance = new(() => ObjectUtil.CreateSingletonComponentObject<Sound>(
        Config.get.GetStringValue(cPrefabPathConfigName), pIsChildOfSingletonRoot: true));

    public static Sound main => sInstance.Value!;

    /// <summary>
    /// The initializers write the backing fields directly and bypass the setters, which would fail
    /// here because the sources are still null during construction. The stored values reach the
    /// sources only once some setter runs.
    /// </summary>
    public float aMasterVolume { get; set => _SetAndApply(ref field, value); } = 1;
    public float aBgmVolume { get; set => _SetAndApply(ref field, value); } = 1;
    public float aFxVolume { get; set => _SetAndApply(ref field, value); } = 1;
    public float aUiVolume { get; set => _SetAndApply(ref field, value); } = 1;
    public bool aIsMuteMaster { get; set => _SetAndApply(ref field, value); }
    public bool aIsMuteBgm { get; set => _SetAndApply(ref field, value); }
    public bool aIsMuteFx { get; set => _SetAndApply(ref field, value); }
    public bool aIsMuteUi { get; set => _SetAndApply(ref field, value); }

    // The last start of each effect, in seconds since the scene was loaded.
    private readonly Dictionary<AudioClip, float> mFxPlayLogDictionary = [];

    public static Sound Template()
    {
        var sound = new Sound();
        // The arguments are evaluated first, so the three sources are linked before the component
        // is attached.
        return new SceneObject("Sound",
                sound.vBgmAudio = new SceneObject("Bgm").With(new AudioSource { Loop = true }),
                sound.vFxAudio = new SceneObject("Fx").With(new AudioSource()),
                sound.vUiAudio = new SceneObject("Ui").With(new AudioSource()))
            .With(sound);
    }

    protected override void OnCreate()
    {
        this.CheckLinks([vBgmAudio, vFxAudio, vUiAudio]);
        sInstance.Claim(this);
    }

    protected override void OnEnable() => Scenes.Loaded += _OnSceneLoaded;

    /// <summary>
    /// The event is static, so without this it would keep calling a disabled player and keep it in
    /// memory.
    /// </summary>
    protected override void OnDisable() => Scenes.Loaded -= _OnSceneLoaded;

    /// <summary>
    /// Hands the source its own Loop flag back, so music loops or not as the source was set up.
    /// </summary>
    public void PlayBgm(AudioClip pAudioClip) => _Play(vBgmAudio, pAudioClip, vBgmAudio.Loop);

    public void PlayBgmResource(string pPath) => _PlayResource(vBgmAudio, pPath, vBgmAudio.Loop);

    public void StopBgm() => vBgmAudio.Clip = null;

    public bool IsPlayBgm() => vBgmAudio.IsPlaying;

    public void PlayFx(AudioClip pAudioClip)
    {
        float now = HostTime.SinceSceneLoad;
        // A dropped call does not touch the log, so the delay counts from the last start that went
        // through. With .1 s, a start at 2.00 drops a call at 2.05 but lets one at 2.12 play.
        if (mFxPlayLogDictionary.TryGetValue(pAudioClip, out float last) && now - last < vFxOverlapDelay)
            return;
        mFxPlayLogDictionary[pAudioClip] = now;
        vFxAudio.PlayOneShot(pAudioClip);
    }

    public void PlayFxResource(string pPath)
    {
        if (Resources.Load<AudioClip>(pPath) is { } clip)
            PlayFx(clip);
    }

    /// <summary>
    /// Skips the overlap check and the log of PlayFx but shares its source, so the same volume and
    /// mute apply.
    /// </summary>
    public void PlayExclusiveFx(AudioClip pAudioClip, bool pIsLoop) => _Play(vFxAudio, pAudioClip, pIsLoop);

    public void PlayExclusiveFxResource(string pPath, bool pIsLoop) => _PlayResource(vFxAudio, pPath, pIsLoop);

    public void StopExclusiveFx() => _StopExclusive(vFxAudio);

    public bool IsPlayExclusiveFx() => vFxAudio.IsPlaying;

    public void PlayUi(AudioClip pAudioClip) => vUiAudio.PlayOneShot(pAudioClip);

    public void PlayUiResource(string pPath)
    {
        if (Resources.Load<AudioClip>(pPath) is { } clip)
            PlayUi(clip);
    }

    public void PlayExclusiveUi(AudioClip pAudioClip, bool pIsLoop) => _Play(vUiAudio, pAudioClip, pIsLoop);

    public void PlayExclusiveUiResource(string pPath, bool pIsLoop) => _PlayResource(vUiAudio, pPath, pIsLoop);

    public void StopExclusiveUi() => _StopExclusive(vUiAudio);

    public bool IsPlayExclusiveUi() => vUiAudio.IsPlaying;

    // The scene's clock restarts at 0, so older entries would lie in the future.
    private void _OnSceneLoaded(string pScene) => mFxPlayLogDictionary.Clear();

    private void _SetAndApply<T>(ref T pSetting, T pValue)
    {
        // Must come first, because the lines below read the properties again. A master of .5 and a
        // music volume of .4 give .2. A mute gives 0 but keeps the stored volume for unmuting.
        pSetting = pValue;
        float master = aIsMuteMaster ? 0 : aMasterVolume;
        vBgmAudio.Volume = aIsMuteBgm ? 0 : master * aBgmVolume;
        vFxAudio.Volume = aIsMuteFx ? 0 : master * aFxVolume;
        vUiAudio.Volume = aIsMuteUi ? 0 : master * aUiVolume;
    }

    private static void _Play(AudioSource pSource, AudioClip pAudioClip, bool pIsLoop)
    {
        pSource.Clip = pAudioClip;
        pSource.Loop = pIsLoop;
        pSource.Play();
    }

    private static void _PlayResource(AudioSource pSource, string pPath, bool pIsLoop)
    {
        if (Resources.Load<AudioClip>(pPath) is { } clip)
            _Play(pSource, clip, pIsLoop);
        else
            Logger.LogError("can't load sound:" + pPath);
    }

    private static void _StopExclusive(AudioSource pSource)
    {
        // StopBgm leaves this flag alone, because PlayBgm reads it back.
        pSource.Loop = false;
        pSource.Clip = null;
    }
}
