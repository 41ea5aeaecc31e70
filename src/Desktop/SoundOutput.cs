using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Climbrace.Host;
using SDL;
using static SDL.SDL3;

namespace Climbrace.Desktop;

/// <summary>Feeds the mixer to the default audio device. Without a device, the game is silent.</summary>
internal sealed unsafe class SoundOutput : IDisposable
{
    private readonly Mixer _mixer = new();
    private readonly float[] _samples = new float[8192];
    private readonly GCHandle _self;
    private readonly SDL_AudioStream* _stream;

    public SoundOutput()
    {
        _self = GCHandle.Alloc(this);
        SDL_AudioSpec format = new() { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd"))
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pipewire,pulseaudio"); // ALSA would flood the terminal with errors
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            _stream = SDL_OpenAudioDeviceStream(
                SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Play, GCHandle.ToIntPtr(_self));
        if (_stream == null)
        {
            Log.Warning($"no sound device, so the game is silent ({SDL_GetError()})");
            return;
        }
        Mixer.Main = _mixer;
        SDL_ResumeAudioStreamDevice(_stream);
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

    /// <summary>Called on the audio thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Play(nint self, SDL_AudioStream* stream, int needed, int total)
    {
        var output = (SoundOutput)GCHandle.FromIntPtr(self).Target!;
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
        Mixer.Main = null;
        SDL_DestroyAudioStream(_stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        _self.Free();
    }
}
