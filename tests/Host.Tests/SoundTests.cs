/*
 * Tests sound playback from the file to the mixed samples, without an audio device. The
 * constructor writes small WAV files to a temporary folder and points the content lookup at it, so
 * sources load them like shipped sounds. Some tests only let the host's clock run and read a
 * source's state; others install a new mixer and pull frames from it by hand, which makes each
 * sample predictable.
 */
using System.Text;

namespace Climbrace.Host.Tests;

public sealed class SoundTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start();
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly AudioSource _source;

    public SoundTests()
    {
        // Two stereo frames: left 1000 then 3000, right 2000 then 4000. Tune is one second of mono
        // silence, used only for its length.
        Write("Step", 2, [1000, 2000, 3000, 4000]);
        Write("Tune", 1, new short[Mixer.Rate]);
        ContentFiles.Current = new(_folder);
        _source = Scenes.Place(new SceneObject("Speaker").With(new AudioSource()));
    }

    public void Dispose()
    {
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private void Write(string name, short channels, short[] samples)
    {
        using var file = new BinaryWriter(File.Create(Path.Combine(_folder, name + ".wav")));
        // The underscores stand where the RIFF size belongs, so the file loads only if the reader
        // does not rely on that field. The extra chunk before the format has to be skipped
        // together with its padding byte.
        file.Write(Encoding.ASCII.GetBytes("RIFF____WAVEnote"));
        file.Write(1); // a chunk of odd length, followed by a padding byte
        file.Write((short)0);
        file.Write(Encoding.ASCII.GetBytes("fmt "));
        file.Write(16);
        file.Write((short)1);
        file.Write(channels);
        file.Write(Mixer.Rate);
        file.Write(Mixer.Rate * channels * 2);
        file.Write((short)(channels * 2));
        file.Write((short)16);
        file.Write(Encoding.ASCII.GetBytes("data"));
        file.Write(samples.Length * 2);
        foreach (short sample in samples)
            file.Write(sample);
    }

    private static AudioClip Clip(string name)
    {
        var clip = Resources.Load<AudioClip>(name)!;
        var samples = clip.Decode();
        // Decoding may still be going on when the call returns. Waiting for the last frame keeps
        // the mixed samples from depending on timing.
        Assert.True(SpinWait.SpinUntil(() => samples.Ready == samples.Format.Frames, TimeSpan.FromMinutes(1)));
        return clip;
    }

    [Fact]
    public void APlayingSoundKeepsTimeWithoutADevice()
    {
        _source.Clip = Clip("Tune");
        _source.Play();
        HostTime.Scale = 0; // a paused race does not stop the music
        _host.Run(.5);
        _source.Pitch = .5f;
        _host.Run(.5);
        // Half a second at normal pitch and half a second at pitch .5 make .5 + .25 = .75.
        Assert.Equal((true, .75f), (_source.IsPlaying, MathF.Round(_source.Time, 3)));

        _source.Pause();
        _host.Run(1);
        Assert.Equal((false, .75f), (_source.IsPlaying, MathF.Round(_source.Time, 3)));
        _source.Resume();
        // The remaining .25 lasts .5 seconds at half pitch, so the sound ends within this run.
        // Resuming does not restart a finished sound, even with looping on.
        _host.Run(.6);
        Assert.False(_source.IsPlaying);
        _source.Loop = true;
        _source.Resume();
        Assert.False(_source.IsPlaying);

        _source.Play();
        _source.PlayOneShot(Clip("Step"));
        _host.Run(5);
        Assert.True(_source.IsPlaying);
        _source.Clip = Clip("Step");
        Assert.False(_source.IsPlaying);
        // Both calls of Play and the one-shot are recorded, the latter marked true; resuming
        // leaves no entry.
        Assert.Equal([("Tune", "Speaker", false), ("Tune", "Speaker", false), ("Step", "Speaker", true)], _host.Sounds);
    }

    private static string Mix(Mixer mixer, int frames)
    {
        // Two floats per frame, left then right, scaled back to 16-bit values so that they compare
        // directly with those in the files.
        float[] stereo = new float[frames * 2];
        mixer.Fill(stereo);
        return string.Join(' ', stereo.Select(sample => MathF.Round(sample * 32768)));
    }

    [Fact]
    public void TheMixerAppliesVolumePitchLoopingAndFadeOut()
    {
        var mixer = Mixer.Main = new();
        var step = Clip("Step"); // left 1000, 3000; right 2000, 4000
        _source.PlayOneShot(step);
        _source.PlayOneShot(step, .5f);
        // Both voices add up: 1000 + 500 and 2000 + 1000. The clip has two frames, so the third is
        // silent.
        Assert.Equal("1500 3000 4500 6000 0 0", Mix(mixer, 3));

        _source.Clip = step;
        _source.Loop = true;
        _source.Pitch = .5f;
        _source.Play();
        // At half pitch each second frame lies between two samples. The fourth mixes the last
        // frame with the first, (3000 + 1000) / 2 = 2000 on the left, so the loop has no gap.
        Assert.Equal("1000 2000 2000 3000 3000 4000 2000 3000 1000 2000", Mix(mixer, 5));

        AudioSource.ListenerVolume = 0;
        Mix(mixer, 4); // fades within this call
        Assert.Equal("0 0", Mix(mixer, 1));
        AudioSource.ListenerVolume = 1;
        Mix(mixer, 4);
        _source.Stop();
        // A stopped sound is still audible after 1/8 second and silent about 1/30 second later,
        // and its voice is then free again.
        Mix(mixer, Mixer.Rate / 8);
        Assert.NotEqual("0 0 0 0", Mix(mixer, 2));
        Mix(mixer, Mixer.Rate / 30);
        Assert.Equal("0 0", Mix(mixer, 1));
        Assert.All(mixer.Voices, voice => Assert.True(voice.IsFree));
    }

    [Fact]
    public void MusicThatStartedWithoutADeviceIsHeardOnceThereIsOne()
    {
        _source.Clip = Clip("Step");
        _source.Loop = true;
        _source.Play();

        // The source began to play before this mixer existed. No step lies between, so it is heard
        // from its first frame.
        Assert.Equal("1000 2000 3000 4000", Mix(Mixer.Main = new(), 2));
    }

    [Fact]
    public void ManyLoudSoundsAreSoftClipped()
    {
        Write("Loud", 1, [20_000, 30_000, -30_000]);
        ContentFiles.Current = new(_folder);
        var mixer = Mixer.Main = new();
        for (int i = 0; i < 3; i++)
            _source.PlayOneShot(Clip("Loud"));
        float[] stereo = new float[6];
        mixer.Fill(stereo);
        // The sums are about 1.8 and 2.7 times full scale. Cutting them off would make both
        // exactly 1; soft clipping keeps the louder frame above the other, as the last check
        // demands.
        Assert.All(stereo, sample => Assert.InRange(Math.Abs(sample), .9f, 1));
        Assert.True(stereo[0] < stereo[2]);
    }

    [Fact]
    public void AnInvalidSoundFileIsLoggedAndLoadsAsNull()
    {
        File.WriteAllText(Path.Combine(_folder, "Text.csv"), "Key,Value");
        File.WriteAllText(Path.Combine(_folder, "Broken.ogg"), "OggS");
        ContentFiles.Current = new(_folder);
        foreach (string path in (string[])["Text", "Broken", "Nothing"])
            Assert.Null(Resources.Load<AudioClip>(path));
        // Three loads return null, but together they log just two errors.
        Assert.Equal([LogSeverity.Error, LogSeverity.Error], _host.Lines.Select(line => line.Level));
    }

    [Fact]
    public void EveryShippedSoundHasALengthAndDecodesToIt()
    {
        ContentFiles.Current = ContentFiles.Locate();
        foreach (string path in ContentFiles.Current.Paths.Where(path => path.StartsWith("Sounds0/")))
            Assert.True(Resources.Load<AudioClip>(path) is { Length: > .02f }, path);

        var samples = Clip("Sounds0/FX_GAMEEND_WIN").Decode();
        // Sound in the second half shows that decoding did not stop early and leave zeros behind.
        Assert.True(samples.Data.AsSpan(samples.Data.Length / 2).ContainsAnyExcept((short)0));
        Assert.Empty(_host.Lines);
    }
}
