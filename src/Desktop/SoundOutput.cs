using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Climbrace.Host;
using SDL;
using static SDL.SDL3;

namespace Climbrace.Desktop;

/// <summary>Feeds the mixer to the default audio device. Without a device, the game is silent.</summary>
internal sealed unsafe class SoundOutput : IDisposable
{
    private readonly float[] _samples = new float[8192];
    private readonly GCHandle _self;
    private Mixer _mixer = new();
    private SDL_AudioStream* _stream;
    private int _deviceCount; // when SDL's audio was started
    private volatile int _lastRequest; // the time of SDL's last request for samples, as Environment.TickCount

    public SoundOutput()
    {
        _self = GCHandle.Alloc(this);
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd"))
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pipewire,pulseaudio"); // ALSA would flood the terminal with errors
        Open();
        if (_stream == null)
            Log.Warning($"no sound device, so the game is silent ({SDL_GetError()})");

        // For Reconnect. A sound server that restarts must find its devices free. If there is no device now, ALSA would
        // print errors each time, and SDL's PipeWire driver can hang; PipeWire also accepts clients of PulseAudio.
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, _stream == null ? "pulseaudio" : SDL_GetCurrentAudioDriver());
        Scenes.Loaded += Reconnect;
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
                Resume();
        }
    }

    /// <summary>
    /// Starts SDL's audio again after the sound server was restarted, or if there was no device before: SDL itself does
    /// not reconnect. That can take a tenth of a second, so it is only done while a scene loads, never during a race.
    /// </summary>
    private void Reconnect(string scene)
    {
        if (_stream == null ? HasOtherDevices() : IsDisconnected())
        {
            Close();
            Open();
        }
    }

    // Trying again with the same devices could stop the game each time: PipeWire fails only after 2 s.
    private bool HasOtherDevices() => SDL_GetCurrentAudioDriver() is null || CountDevices() != _deviceCount;

    private bool IsDisconnected()
    {
        int silence = Environment.TickCount - _lastRequest; // in milliseconds
        return SDL_GetCurrentAudioDriver() switch
        {
            // SDL goes on requesting samples for a lost device, but not for a suspended one. Closing that would block.
            "pulseaudio" => silence < 200 && HasOtherDevices(),
            "pipewire" => silence > 2000, // its lost devices stay listed
            _ => false,
        };
    }

    private static int CountDevices()
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        return devices?.Count ?? 0;
    }

    private void Open()
    {
        SDL_AudioSpec format = new() { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            _deviceCount = CountDevices();
            _stream = SDL_OpenAudioDeviceStream(
                SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Play, GCHandle.ToIntPtr(_self));
        }
        if (_stream == null)
            return;
        Mixer.Main = _mixer = new();
        Resume();
    }

    private void Resume()
    {
        _lastRequest = Environment.TickCount; // the first request is still to come
        SDL_ResumeAudioStreamDevice(_stream);
    }

    private void Close()
    {
        Mixer.Main = null;
        SDL_DestroyAudioStream(_stream);
        _stream = null;
        SDL_PumpEvents(); // SDL crashes if its audio is stopped before it has dealt with the loss of a device
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Called on the audio thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Play(nint self, SDL_AudioStream* stream, int needed, int total)
    {
        var output = (SoundOutput)GCHandle.FromIntPtr(self).Target!;
        output._lastRequest = Environment.TickCount;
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
        Scenes.Loaded -= Reconnect;
        Close();
        _self.Free();
    }
}
