namespace Climbrace.Host;

/// <summary>
/// Mixes all playing voices. The audio thread calls <see cref="Fill"/>, which neither blocks nor allocates, so the game
/// and the device cannot stall each other.
/// </summary>
public sealed class Mixer
{
    /// <summary>The output sample rate in Hz, which matches the shipped sounds.</summary>
    public const int Rate = 44100;

    // Samples above this level are soft-clipped; hard clipping of many loud sounds would crackle.
    private const float Knee = .7f;

    private static readonly Global<Mixer?> Current = new();

    private volatile float _volume = 1;

    /// <summary>
    /// The mixer of the audio device; null if there is no device. A new one takes over what is playing, except one-shots.
    /// </summary>
    public static Mixer? Main
    {
        get => Current.Value;
        set
        {
            Current.Value = value;
            if (value is null)
                return;
            value.Volume = AudioSource.ListenerVolume;
            Scenes.World.Broadcast(static component => (component as AudioSource)?.RestartVoice());
        }
    }

    internal Voice[] Voices { get; } = [.. Enumerable.Range(0, 64).Select(_ => new Voice())];

    internal float Volume { get => _volume; set => _volume = value; }

    /// <summary>Fills the buffer with the next interleaved stereo samples.</summary>
    public void Fill(Span<float> stereo)
    {
        stereo.Clear();
        foreach (var voice in Voices)
            voice.AddTo(stereo, _volume);
        foreach (ref float sample in stereo)
            if (Math.Abs(sample) > Knee)
                sample = MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh((Math.Abs(sample) - Knee) / (1 - Knee)), sample);
    }
}

/// <summary>One playing sound. The game thread starts and controls it; the audio thread mixes and frees it.</summary>
internal sealed class Voice
{
    // The fade-out time from full volume. Music that stops any faster sounds cut off.
    private const float FadeOutFrames = Mixer.Rate * .15f;

    private volatile Samples? _samples; // null while free; written last when a sound starts
    private volatile float _gain;
    private volatile float _pitch;
    private volatile bool _isLooping;
    private volatile bool _isStopping;
    private double _position; // this field and the next belong to the audio thread once the sound has started
    private float _currentGain;

    public bool IsFree => _samples is null;

    // Owner, IsOneShot and Volume are for the game thread only.
    public AudioSource? Owner { get; private set; }
    public bool IsOneShot { get; private set; }
    public float Volume { get; private set; }

    public void Start(AudioSource owner, Samples samples, double seconds, float volume, bool isOneShot)
    {
        Owner = owner;
        IsOneShot = isOneShot;
        Volume = volume;
        _isStopping = false;
        _currentGain = seconds > 0 ? 0 : -1; // fade in when starting mid-clip; negative skips the fade
        _position = seconds * samples.Format.Rate;
        owner.UpdateVoice(this);
        _samples = samples;
    }

    public void SetParameters(float gain, float pitch, bool isLooping)
    {
        _gain = gain;
        _pitch = pitch;
        _isLooping = isLooping;
    }

    public void Stop()
    {
        Owner = null;
        _isStopping = true;
    }

    public void AddTo(Span<float> stereo, float master)
    {
        if (_samples is not { } samples)
            return;

        // Ramp gain changes over one buffer, because a step would click.
        int frames = stereo.Length / 2;
        float target = _isStopping ? Math.Max(0, _currentGain - frames / FadeOutFrames) : _gain * master;
        float gain = _currentGain < 0 ? target : _currentGain;
        if (_isStopping && gain == 0)
        {
            _samples = null;
            return;
        }
        float change = (target - gain) / frames;
        _currentGain = target;

        short[] data = samples.Data;
        var format = samples.Format;
        double step = _pitch * format.Rate / Mixer.Rate;
        for (int i = 0; i + 1 < stereo.Length; i += 2)
        {
            if (_position >= format.Frames)
            {
                if (!_isLooping)
                {
                    _samples = null;
                    return;
                }
                _position %= format.Frames;
            }

            int at = (int)_position;
            int next = at + 1 < format.Frames ? at + 1 : _isLooping ? 0 : at;
            if (Math.Max(at, next) >= samples.Ready)
                return; // the decoder has not got this far yet
            float fraction = (float)(_position - at);
            int from = at * format.Channels;
            int to = next * format.Channels;
            int right = format.Channels - 1;
            gain += change;
            stereo[i] += float.Lerp(data[from], data[to], fraction) * gain / 32768;
            stereo[i + 1] += float.Lerp(data[from + right], data[to + right], fraction) * gain / 32768;
            _position += step;
        }
    }
}
