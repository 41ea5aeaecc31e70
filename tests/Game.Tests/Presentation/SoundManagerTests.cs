/*
 * Exercises the sound manager on a test host that records started sounds and logged lines. Each
 * test places its own manager, plays or adjusts something, lets host time pass where playback
 * matters, and reads the audio sources, preferences or records. The tuples in host.Sounds hold the
 * clip, the channel and whether it was a one-shot.
 */
namespace Climbrace.Game.Tests.Presentation;

public class SoundManagerTests
{
    private static readonly AssetInfo Lobby = new("BGM_LOBBY", "Sounds0");
    private static readonly AssetInfo Belt = new("RUNNER_BELT_MOVE", "Sounds0");
    private static readonly AssetInfo Missing = new("MISSING", "Sounds0");

    [Fact]
    public void VolumesAreStoredAsPercentagesAndApplied()
    {
        using var host = TestHost.Start();
        // Saved before the manager is placed, which takes up the stored volumes as it starts: 20
        // becomes .2, and the unset master volume counts as 1.
        Preferences.SetInt("MusicVolume", 20);
        var sound = Scenes.Place(PresentationTemplates.SoundManager());
        Assert.Equal((1, .2f, .2f), (sound.aMasterVolume, sound.aMusicVolume, sound.vBgmAudio.Volume));

        sound.SetMusicVolume(.125f);
        sound.SetMasterVolume(.5f);
        // Preferences hold whole percentages, so .125 is saved as 12 while the source keeps .125.
        // The master volume goes to the listener and leaves the effect source at 1.
        Assert.Equal((12, 50), (Preferences.GetInt("MusicVolume"), Preferences.GetInt("MasterVolume")));
        Assert.Equal((.125f, 1, .5f), (sound.vBgmAudio.Volume, sound.vFxAudio.Volume, AudioSource.ListenerVolume));

        // A volume set while the source is inactive must hold once it is active again.
        sound.vBgmAudio.Object.Active = false;
        sound.SetMusicVolume(1);
        sound.vBgmAudio.Object.Active = true;
        Assert.Equal(1, sound.vBgmAudio.Volume);
    }

    [Fact]
    public void TheSameMusicContinuesUnlessReset()
    {
        using var host = TestHost.Start();
        var sound = Scenes.Place(PresentationTemplates.SoundManager());
        sound.PlayBgm(Lobby, pIsReset: false);
        host.Run(2);
        sound.PlayBgm(Lobby, pIsReset: false);
        Assert.Equal(2, sound.vBgmAudio.Time, .01);

        // Pauses for 1 second at position 2. Of the 2 seconds run below, one is silent and one
        // plays, which gives 3.
        sound.PauseBgm(1);
        host.Run(.5);
        Assert.False(sound.IsPlayBgm());
        host.Run(1.5);
        Assert.Equal(3, sound.vBgmAudio.Time, .02);

        sound.PlayBgm(Lobby, pIsReset: true);
        Assert.Equal(0, sound.vBgmAudio.Time);
        sound.StopBgm();
        // After a stop, the same clip without a reset must start again and not be taken as still
        // playing.
        sound.PlayBgm(Lobby, pIsReset: false);
        Assert.True(sound.IsPlayBgm());
    }

    [Fact]
    public void AnExclusiveEffectCanBeStoppedAndMixesWithOneShots()
    {
        using var host = TestHost.Start();
        var sound = Scenes.Place(PresentationTemplates.SoundManager());
        sound.PlayExclusiveFx(Belt, pIsLoop: true);
        host.Run(10);
        Assert.True(sound.IsPlayExclusiveFx());
        sound.StopExclusiveFx();
        // Stopping has to clear Loop as well as end the clip.
        Assert.Equal((false, false), (sound.IsPlayExclusiveFx(), sound.vFxAudio.Loop));

        sound.PlayFxResource("Sounds0/TOUCH");
        Scenes.Place(Ui.Group("Button").With(new SoundRelayInspector())).OnClickPlaySound();
        Assert.Equal(
            [("RUNNER_BELT_MOVE", "Fx", false), ("TOUCH", "Fx", true), ("CLICK_NORM", "Ui", true)], host.Sounds);
    }

    [Fact]
    public void AMissingSoundIsReportedOnce()
    {
        using var host = TestHost.Start();
        var sound = Scenes.Place(PresentationTemplates.SoundManager());
        sound.PlayFx(Missing);
        sound.PlayFx(Missing);
        Assert.Single(host.Lines);
        Assert.Empty(host.Sounds);

        // The failed load is remembered by asset key, which keeps the second call quiet. Freeing
        // the key forgets it, so the next call reports again.
        sound.FreeSound(AssetManager.get.CreateAssetKey(Missing)!);
        sound.PlayFx(Missing);
        Assert.Equal(2, host.Lines.Count);
    }

    [Fact]
    public void MusicAndExclusiveEffectsAlsoPlayByResourcePath()
    {
        using var host = TestHost.Start();
        var sound = Scenes.Place(PresentationTemplates.SoundManager());
        sound.PlayBgmResource("Sounds0/BGM_LOBBY");
        sound.PlayExclusiveFxResource("Sounds0/TOUCH", pIsLoop: false);
        Assert.Equal([("BGM_LOBBY", "Bgm", false), ("TOUCH", "Fx", false)], host.Sounds);

        sound.PlayBgmResource("Sounds0/MISSING");
        sound.PlayBgm(new AssetInfo("BGM_LOBBY", "Nowhere"), pIsReset: true);
        sound.PlayUi(new AssetInfo("TOUCH", "Nowhere"));
        // A path that can't be loaded is reported by name, but an unknown bundle yields no key at
        // all. The messages about the bundle name are filtered out to leave the manager's own.
        Assert.Equal(
            ["can't load sound:Sounds0/MISSING", "SoundManager::PlayBgm key is null!", "SoundManager::PlayUi key is null!"],
            host.Lines.Select(line => line.Text).Where(text => !text.StartsWith("invalid asset bundle name")));
        // Still the two sounds from above, so none of the failed calls started anything.
        Assert.Equal(2, host.Sounds.Count);
    }
}
