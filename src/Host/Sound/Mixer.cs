namespace Climbrace.Host;

/// <summary>
/// Adds up all that is heard. The sound device calls <see cref="Fill"/> from its own thread; nothing there waits or allocates,
/// so neither side can stall the other.
/// </summary>
public sealed class Mixer
{
    /// <summary>Frames a second, the rate of the sounds themselves.</summary>
    public const int Rate = 44100;

    // Many sounds at once may be louder than a device can be. From here on they are bent, as cut off they would crackle.
    private const float Knee = .7f;

    private static readonly Global<Mixer?> Current = new();

    private volatile float _volume = 1;

    /// <summary>Set once there is a device to hear it; without one, sounds only keep their time.</summary>
    public static Mixer? Main
    {
        get => Current.Value;
        set
        {
            Current.Value = value;
            value?.Volume = AudioSource.ListenerVolume;
        }
    }

    internal Voice[] Voices { get; } = [.. Enumerable.Range(0, 64).Select(_ => new Voice())];

    internal float Volume { get => _volume; set => _volume = value; }

    /// <summary>Writes the next samples, left and right in turn.</summary>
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

/// <summary>One sound being heard. The game's thread starts and steers it, the device's thread plays it and frees it at its end.</summary>
internal sealed class Voice
{
    // In frames, for a loud one. Music that ends faster sounds torn.
    private const float FadeOutFrames = Mixer.Rate * .15f;

    private volatile Samples? _samples; // none: free. Written last when a sound starts
    private volatile float _gain, _pitch;
    private volatile bool _isLooping, _isStopping;
    private double _position; // from here on only the device's thread looks, once the sound has started
    private float _currentGain;

    public bool IsFree => _samples is null;

    // For the game's thread alone.
    public AudioSource? Owner { get; private set; }
    public bool IsOneShot { get; private set; }
    public float Volume { get; private set; }

    public void Start(AudioSource owner, Samples samples, double seconds, float volume, bool isOneShot)
    {
        (Owner, IsOneShot, Volume) = (owner, isOneShot, volume);
        (_isStopping, _currentGain, _position) = (false, seconds > 0 ? 0 : -1, seconds * samples.Format.Rate); // from its middle on it comes in softly
        owner.UpdateVoice(this);
        _samples = samples;
    }

    public void SetParameters(float gain, float pitch, bool isLooping) => (_gain, _pitch, _isLooping) = (gain, pitch, isLooping);

    public void Stop()
    {
        Owner = null;
        _isStopping = true;
    }

    public void AddTo(Span<float> stereo, float master)
    {
        if (_samples is not { } samples)
            return;

        // A change of loudness takes one buffer: at once it would click.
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

        var (data, format) = (samples.Data, samples.Format);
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

            int at = (int)_position, next = at + 1 < format.Frames ? at + 1 : _isLooping ? 0 : at;
            if (Math.Max(at, next) >= samples.Ready)
                return; // the decoder is still on its way
            float part = (float)(_position - at);
            int right = format.Channels - 1;
            gain += change;
            stereo[i] += float.Lerp(data[at * format.Channels], data[next * format.Channels], part) * gain / 32768;
            stereo[i + 1] += float.Lerp(data[at * format.Channels + right], data[next * format.Channels + right], part) * gain / 32768;
            _position += step;
        }
    }
}
