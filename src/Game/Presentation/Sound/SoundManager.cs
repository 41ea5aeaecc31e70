/*
 * Plays sounds through three audio sources, one each for music, effects and UI, with the first
 * instance reachable through main. An AssetInfo is turned into an asset key, LoadSound fetches the
 * clip through a cache, and the clip goes to its source; the Resource methods load by path and
 * bypass that cache. Volumes are kept as fractions in memory and as whole percentages in the
 * preferences. Master volume acts on the listener, while music volume reaches its sources through
 * a delegate to which BgmSound subscribes.
 */
namespace Climbrace.Game.Presentation;

/// <summary>Plays music, effects and UI sounds, and stores the player's volume settings.</summary>
public sealed class SoundManager : Component
{
    private const string cMasterVolumePrefKey = "MasterVolume";
    private const string cMusicVolumePrefKey = "MusicVolume";

    public bool vIsPreLoadOnAwake;
    public AssetInfo[] vPreLoadingSoundAssetInfos = [];
    public float vDefaultMasterVolume = 1;
    public float vDefaultMusicVolume = 1;

    /// <summary>Loops. It needs an initial clip, or <see cref="PlayBgm(AudioClip?, bool)"/> plays nothing.</summary>
    public AudioSource vBgmAudio = null!;

    public AudioSource vFxAudio = null!;
    public AudioSource vUiAudio = null!;

    private static readonly Global<SoundManager?> sMain = new();

    /// <summary>
    /// Null until an instance has claimed the slot in OnCreate, so callers have to check it.
    /// </summary>
    public static SoundManager? main => sMain.Value;

    /// <summary>0 to 1; applies to all sounds.</summary>
    public float aMasterVolume { get; private set; }

    /// <summary>0 to 1; applies to the sources that have a <see cref="BgmSound"/>.</summary>
    public float aMusicVolume { get; private set; }

    /// <summary>
    /// Called with the new volume on each SetMusicVolume. Subscribers must remove themselves when
    /// they are disabled, as BgmSound does.
    /// </summary>
    public Action<float>? aOnUpdateMusicVolumeDelegate { get; set; }

    /// <summary>
    /// Keyed by asset path alone. A null value records a load that failed.
    /// </summary>
    private readonly Dictionary<string, AudioClip?> mAudioClipDictionary = [];

    protected override void OnCreate()
    {
        this.CheckLinks([vBgmAudio, vFxAudio, vUiAudio]);
        // An instance that does not get the slot stops here, before it can touch the volumes or
        // the preferences.
        if (!sMain.Claim(this))
            return;
        if (vIsPreLoadOnAwake)
            LoadPreLoadingSounds();
        // The default applies if nothing is stored yet. The setter writes the value straight back,
        // so the default is saved on the first run.
        SetMasterVolume(Preferences.GetInt(cMasterVolumePrefKey, _ToPercent(vDefaultMasterVolume)) / 100f);
        SetMusicVolume(Preferences.GetInt(cMusicVolumePrefKey, _ToPercent(vDefaultMusicVolume)) / 100f);
    }

    /// <summary>
    /// The value is used as given, so callers must keep it between 0 and 1.
    /// </summary>
    public void SetMasterVolume(float pVolume)
    {
        aMasterVolume = pVolume;
        Preferences.SetInt(cMasterVolumePrefKey, _ToPercent(pVolume));
        AudioSource.ListenerVolume = pVolume;
    }

    public void SetMusicVolume(float pVolume)
    {
        // Set before the delegate runs, so a subscriber that reads aMusicVolume sees the new
        // value.
        aMusicVolume = pVolume;
        Preferences.SetInt(cMusicVolumePrefKey, _ToPercent(pVolume));
        aOnUpdateMusicVolumeDelegate?.Invoke(pVolume);
    }

    public void LoadPreLoadingSounds()
    {
        foreach (var info in vPreLoadingSoundAssetInfos)
            if (info.CheckValid())
                LoadSound(AssetManager.get.CreateAssetKey(info));
    }

    /// <summary>Caches the result, so a missing sound is logged only once.</summary>
    public AudioClip? LoadSound(AssetKey? pAssetKey)
    {
        if (pAssetKey is null)
            return null;
        // A cached null counts as found, so a failed load is not tried again until FreeSound
        // removes its entry.
        if (!mAudioClipDictionary.TryGetValue(pAssetKey.aAssetPath, out var clip))
            mAudioClipDictionary.Add(pAssetKey.aAssetPath, clip = AssetManager.get.Load<AudioClip>(pAssetKey));
        return clip;
    }

    /// <summary>
    /// Drops the cache entry only; a source that holds the clip keeps it. The next LoadSound loads
    /// the sound again.
    /// </summary>
    public void FreeSound(AssetKey pAssetKey) => mAudioClipDictionary.Remove(pAssetKey.aAssetPath);

    /// <summary>If the clip is already playing, it continues unless <paramref name="pIsReset"/> is set.</summary>
    public void PlayBgm(AudioClip? pAudioClip, bool pIsReset)
    {
        if (vBgmAudio.Clip is not { } current || pAudioClip is null)
            return;
        // Clips are compared by name, so another clip object with the same name counts as the same
        // track. A track that is not playing is started in any case.
        if (pIsReset || current.Name != pAudioClip.Name || !vBgmAudio.IsPlaying)
            _Play(vBgmAudio, pAudioClip);
    }

    public void PlayBgm(AssetInfo pAssetInfo, bool pIsReset)
    {
        if (AssetManager.get.CreateAssetKey(pAssetInfo) is { } key)
            PlayBgm(LoadSound(key), pIsReset);
        else
            Logger.LogError("SoundManager::PlayBgm key is null!");
    }

    /// <summary>
    /// Starts the track from the given path even if it is already playing, and needs no initial
    /// clip.
    /// </summary>
    public void PlayBgmResource(string pPath)
    {
        if (_LoadResource(pPath) is { } clip)
            _Play(vBgmAudio, clip);
    }

    public void StopBgm() => vBgmAudio.Stop();

    /// <summary>Pauses the music for this many seconds of game time.</summary>
    public void PauseBgm(float pSeconds) => Run(_PauseBgm(pSeconds));

    public bool IsPlayBgm() => vBgmAudio.IsPlaying;

    public void PlayFx(AudioClip pAudioClip) => vFxAudio.PlayOneShot(pAudioClip);

    /// <summary>
    /// A missing key or clip results in silence; no error is logged here, unlike in PlayUi.
    /// </summary>
    public void PlayFx(AssetInfo pAssetInfo)
    {
        if (LoadSound(AssetManager.get.CreateAssetKey(pAssetInfo)) is { } clip)
            PlayFx(clip);
    }

    public void PlayFxResource(string pPath)
    {
        if (_LoadOneShot(pPath) is { } clip)
            PlayFx(clip);
    }

    /// <summary>
    /// Plays a stoppable effect that replaces the previous exclusive one. One-shot effects mix with it.
    /// </summary>
    public void PlayExclusiveFx(AudioClip pAudioClip, bool pIsLoop)
    {
        // The loop flag belongs to the source and outlasts a clip, so each call sets it anew.
        vFxAudio.Loop = pIsLoop;
        _Play(vFxAudio, pAudioClip);
    }

    public void PlayExclusiveFx(AssetInfo pAssetInfo, bool pIsLoop)
    {
        if (LoadSound(AssetManager.get.CreateAssetKey(pAssetInfo)) is { } clip)
            PlayExclusiveFx(clip, pIsLoop);
    }

    public void PlayExclusiveFxResource(string pPath, bool pIsLoop)
    {
        if (_LoadResource(pPath) is { } clip)
            PlayExclusiveFx(clip, pIsLoop);
    }

    public void StopExclusiveFx()
    {
        vFxAudio.Loop = false;
        vFxAudio.Clip = null;
    }

    public bool IsPlayExclusiveFx() => vFxAudio.IsPlaying;

    public void PlayUi(AudioClip pAudioClip) => vUiAudio.PlayOneShot(pAudioClip);

    public void PlayUi(AssetInfo pAssetInfo)
    {
        if (AssetManager.get.CreateAssetKey(pAssetInfo) is not { } key)
            Logger.LogError("SoundManager::PlayUi key is null!");
        else if (LoadSound(key) is { } clip)
            PlayUi(clip);
    }

    public void PlayUiResource(string pPath)
    {
        if (_LoadOneShot(pPath) is { } clip)
            PlayUi(clip);
    }

    private IEnumerator _PauseBgm(float pSeconds)
    {
        vBgmAudio.Pause();
        // Control goes back to the game here; the music resumes once the wait is over.
        yield return new Wait(pSeconds);
        vBgmAudio.Resume();
    }

    private static void _Play(AudioSource pSource, AudioClip pAudioClip)
    {
        // The clip must be in place first, because Play starts whatever the source holds.
        pSource.Clip = pAudioClip;
        pSource.Play();
    }

    private static AudioClip? _LoadResource(string pPath)
    {
        var clip = Resources.Load<AudioClip>(pPath);
        if (clip is null)
            Logger.LogError("can't load sound:" + pPath);
        return clip;
    }

    /// <summary>
    /// Differs from _LoadResource only in logging a missing clip as a warning instead of an error.
    /// </summary>
    private static AudioClip? _LoadOneShot(string pPath)
    {
        var clip = Resources.Load<AudioClip>(pPath);
        if (clip is null)
            Log.Warning($"{Resources.MissingWarning} {pPath}");
        return clip;
    }

    /// <summary>
    /// Rounds to whole percents: .754 is stored as 75 and comes back as .75 on the next start.
    /// </summary>
    private static int _ToPercent(float pVolume) => (int)MathF.Round(pVolume * 100);
}
