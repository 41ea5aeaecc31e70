using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Climbrace.Host;
using SDL;
using static SDL.SDL3;

namespace Climbrace.Desktop;

/// <summary>Feeds the mixer to the default audio device. Without a device, the game is silent.</summary>
internal sealed unsafe class SoundOutput : IDisposable
{
    private const long CheckInterval = 2000; // in milliseconds
    private const string SoundServers = "pipewire,pulseaudio";

    private readonly float[] _samples = new float[8192];
    private readonly GCHandle _self;
    private Mixer _mixer = new();
    private SDL_AudioStream* _stream;
    private long _nextCheck;
    private bool _wasLost; // at the last check
    private volatile int _requests; // counts SDL's requests for samples
    private int _oldRequests; // at the last check

    public SoundOutput()
    {
        _self = GCHandle.Alloc(this);
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd"))
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SoundServers); // ALSA would flood the terminal with errors
        Open();
        if (_stream == null)
            Log.Warning($"no sound device, so the game is silent ({SDL_GetError()})");

        // A sound server that restarts must find its devices free, and without any device ALSA prints errors each time.
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, _stream == null ? SoundServers : SDL_GetCurrentAudioDriver());
    }

    /// <summary>Pauses the audio device.</summary>
    public bool IsPaused
    {
        get;
        set
        {
            if (value == field || _stream == null)
                return;
            field = value;
            if (value)
                SDL_PauseAudioStreamDevice(_stream);
            else
                SDL_ResumeAudioStreamDevice(_stream);
        }
    }

    /// <summary>
    /// Call it in every frame. Without a working device, it starts SDL's audio again from time to time: SDL itself does not
    /// reconnect to a sound server that was restarted, or was not running at first.
    /// </summary>
    public void Update()
    {
        if (Environment.TickCount64 < _nextCheck)
            return;
        _nextCheck = Environment.TickCount64 + CheckInterval;

        int devices;
        SDL_free(SDL_GetAudioPlaybackDevices(&devices));
        // After a loss, SDL either stops asking for samples or goes on without a device.
        int requests = _requests;
        bool isLost = devices == 0 || requests == _oldRequests;
        _oldRequests = requests;
        if (isLost && _wasLost) // SDL crashes if its audio is stopped before it has dealt with the loss
        {
            Close();
            Open();
            isLost = false;
        }
        _wasLost = isLost;
    }

    private void Open()
    {
        SDL_AudioSpec format = new() { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            _stream = SDL_OpenAudioDeviceStream(
                SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Play, GCHandle.ToIntPtr(_self));
        if (_stream == null)
            return;
        Mixer.Main = _mixer = new();
        SDL_ResumeAudioStreamDevice(_stream);
    }

    private void Close()
    {
        Mixer.Main = null;
        SDL_DestroyAudioStream(_stream);
        _stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Called on the audio thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Play(nint self, SDL_AudioStream* stream, int needed, int total)
    {
        var output = (SoundOutput)GCHandle.FromIntPtr(self).Target!;
        output._requests++;
        for (int left = (needed + sizeof(float) - 1) / sizeof(float); left > 0; left -= output._samples.Length)
        {
            var part = output._samples.AsSpan(0, Math.Min((left + 1) & ~1, output._samples.Length));
            output._mixer.Fill(part);
            fixed (float* samples = part)
                SDL_PutAudioStreamData(stream, (nint)samples, part.Length * sizeof(float));
        }
    }

    public void Dispose()
    {
        Close();
        _self.Free();
    }
}
