namespace Climbrace.Host;

/// <summary>
/// Plays one clip, plus any number of one-shots. The playback position follows the host's clock, so it also advances
/// without an audio device.
/// </summary>
public sealed class AudioSource : Component
{
    private enum Phase { Stopped, Playing, Paused }

    private sealed class State
    {
        public float Volume = 1;
    }

    private static readonly Global<State> Current = new(() => new());

    /// <summary>Called for each sound that starts, with clip name, object name and one-shot flag; for tests.</summary>
    internal static readonly Global<Action<string, string, bool>?> Listener = new();

    private AudioClip? _clip;
    private Phase _phase;
    private float _volume = 1;
    private float _pitch = 1;
    private bool _isLooping;
    private bool _isMuted;
    private double _position; // seconds into the clip at the real time _since
    private double _since;

    /// <summary>The master volume.</summary>
    public static float ListenerVolume
    {
        get => Current.Value.Volume;
        set
        {
            Current.Value.Volume = value;
            Mixer.Main?.Volume = value;
        }
    }

    /// <summary>Whether the clip starts when the component is enabled.</summary>
    public bool PlaysOnEnable { get; set; }

    /// <summary>Assigning a different clip stops playback.</summary>
    public AudioClip? Clip
    {
        get => _clip;
        set
        {
            if (value == _clip)
                return;
            Stop();
            _clip = value;
        }
    }

    public bool Loop { get => _isLooping; set { CommitPosition(); _isLooping = value; UpdateVoices(); } }

    /// <summary>1 is the clip's own speed; 2 is twice as fast and an octave higher.</summary>
    public float Pitch { get => _pitch; set { CommitPosition(); _pitch = value; UpdateVoices(); } }

    public float Volume { get => _volume; set { _volume = value; UpdateVoices(); } }

    public bool Mute { get => _isMuted; set { _isMuted = value; UpdateVoices(); } }

    /// <summary>Whether the clip is playing; one-shots do not count.</summary>
    public bool IsPlaying => _phase == Phase.Playing && (_isLooping || Position < _clip!.Length);

    /// <summary>The playback position in seconds.</summary>
    public float Time
    {
        get => _clip is null ? 0 : (float)(_isLooping ? Position % _clip.Length : Math.Min(Position, _clip.Length));
        set
        {
            _position = value;
            _since = HostTime.RealSinceStart;
            StopVoices(includeOneShots: false);
            if (IsPlaying)
                Start(_clip!, value, volume: 1, isOneShot: false);
        }
    }

    private double Position =>
        _phase == Phase.Playing ? _position + (HostTime.RealSinceStart - _since) * _pitch : _position;

    /// <summary>Plays the clip from the start.</summary>
    public void Play()
    {
        if (_clip is null || !IsActiveAndEnabled)
            return;
        _phase = Phase.Playing;
        Time = 0;
        Listener.Value?.Invoke(_clip.Name, Object.Name, false);
    }

    public void Stop()
    {
        _phase = Phase.Stopped;
        Time = 0;
    }

    public void Pause()
    {
        CommitPosition();
        if (_phase != Phase.Playing)
            return;
        _phase = Phase.Paused;
        StopVoices(includeOneShots: false);
    }

    /// <summary>Continues where <see cref="Pause"/> stopped.</summary>
    public void Resume()
    {
        if (_phase != Phase.Paused)
            return;
        _phase = Phase.Playing;
        Time = (float)_position;
    }

    /// <summary>Plays a sound once, mixed with whatever else is playing.</summary>
    public void PlayOneShot(AudioClip clip, float volume = 1)
    {
        if (!IsActiveAndEnabled)
            return;
        Start(clip, 0, volume, isOneShot: true);
        Listener.Value?.Invoke(clip.Name, Object.Name, true);
    }

    protected override void OnEnable()
    {
        if (PlaysOnEnable)
            Play();
    }

    protected override void OnDisable()
    {
        Stop();
        StopVoices(includeOneShots: true);
    }

    /// <summary>
    /// Stores the current position. Call it before changing pitch or looping, which the position depends on.
    /// </summary>
    private void CommitPosition()
    {
        if (_phase != Phase.Playing)
            return;
        bool isOver = !IsPlaying;
        _position = Time;
        _since = HostTime.RealSinceStart;
        if (isOver)
            _phase = Phase.Stopped;
    }

    private void Start(AudioClip clip, double seconds, float volume, bool isOneShot)
    {
        if (Mixer.Main is not { } mixer)
            return;
        foreach (var voice in mixer.Voices)
        {
            if (!voice.IsFree)
                continue;
            voice.Start(this, clip.Decode(), seconds, volume, isOneShot);
            return;
        }
    }

    private void StopVoices(bool includeOneShots)
    {
        foreach (var voice in Mixer.Main?.Voices ?? [])
            if (voice.Owner == this && (includeOneShots || !voice.IsOneShot))
                voice.Stop();
    }

    private void UpdateVoices()
    {
        foreach (var voice in Mixer.Main?.Voices ?? [])
            if (voice.Owner == this)
                UpdateVoice(voice);
    }

    /// <summary>Continues in a new mixer.</summary>
    internal void RestartVoice() => Time = Time;

    internal void UpdateVoice(Voice voice) =>
        voice.SetParameters(_isMuted ? 0 : _volume * voice.Volume, _pitch, _isLooping && !voice.IsOneShot);
}
