/*
 * Drives the button demo through taps, drags and keys and checks what each button does to the
 * scene, the process or the sound. The fixture loads the scene, and each test finds objects by the
 * name shown on or given to them. Host supplies the input, advances time and records process calls
 * and played sounds, so a test acts, lets some time run and then compares. Short runs after a tap
 * matter, since several effects come only in a later frame.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class ButtonTests() : DemoFixture(ButtonDemo.cScene)
{
    /// <summary>
    /// The two flags are the target's state after each tap. Show crown expects true twice, so
    /// unlike Toggle crown it must not switch back on a second tap.
    /// </summary>
    [Theory]
    [InlineData("Toggle crown", "Crown", false, true)]
    [InlineData("Show crown", "Crown", true, true)]
    [InlineData("Heart and star", "Star", true, false)]
    [InlineData("Tap, don't drag", "Crown", false, true)]
    public void TwoTapsSwitchTheTarget(string button, string target, bool afterFirst, bool afterSecond)
    {
        Tap(button);
        Assert.Equal(afterFirst, Find<SceneObject>(target).Active);
        Tap(button);
        Assert.Equal(afterSecond, Find<SceneObject>(target).Active);
    }

    [Fact]
    public void ADragDoesNotFireTheStageButtonButTheNextTapDoes()
    {
        var at = Host.PixelOf(Find<SceneObject>("Tap, don't drag"));
        Drag(at, at + new Vector2(15, 0)); // beyond the scene's threshold, but within the default one
        Assert.True(Find<SceneObject>("Crown").Active);

        Tap("Tap, don't drag");
        Assert.False(Find<SceneObject>("Crown").Active);
    }

    [Fact]
    public void TheActorShowsThePressUntilTheRelease()
    {
        var face = Find<Image>("Hold me");
        var at = Host.PixelOf(face);
        Host.PointerDown(at.X, at.Y);
        Host.Run(.5);
        Assert.Equal(("button-red", "Down"), (face.Sprite!.Name, Find<Animator>("Hold me").CurrentState));

        // The release comes at (0, 0) rather than where the press began, so leaving the button
        // must not keep it pressed.
        Host.PointerUp(0, 0);
        Host.Run(.5);
        Assert.Equal(("button-gold", "Up"), (face.Sprite!.Name, Find<Animator>("Hold me").CurrentState));
    }

    /// <summary>
    /// A null button marks the row that uses the key instead of a tap.
    /// </summary>
    [Theory]
    [InlineData("Quit", Key.None)]
    [InlineData("Exit", Key.None)]
    [InlineData(null, Key.Backspace)]
    public void QuittingEndsTheProcess(string? button, Key key)
    {
        if (button is null)
            Host.Press(key);
        else
            Tap(button);
        Host.Run(.1);

        Assert.Equal(["quit"], Host.ProcessCalls);
    }

    [Theory]
    [InlineData("Exit")]
    [InlineData("To the list")]
    public void AButtonWithACurtainActsOnlyOnceItIsClosed(string button)
    {
        // Exit shows up as a process call and To the list as a change of scene, so one condition
        // serves both rows.
        bool HasActed() => Host.ProcessCalls.Count > 0 || Scenes.ActiveName != ButtonDemo.cScene;
        var panel = Ui.Group("Panel").With(new FadingObject());
        var curtain = Scenes.Place(Ui.Group("Curtain", panel).With(new FadingObjectManager
        {
            vFadingObjects = [panel],
            vOpenAtStart = true,
            vCollider = Ui.TouchArea("Blocker", 0, 0),
        }));
        Find<ExitButton>("Exit").vFadingObjectManager = curtain;
        Find<LoadLevelButton>("To the list").vFadingObjectManager = curtain;
        Host.Step();

        Tap(button);
        Assert.True(curtain.aIsScrolling);
        Host.RunUntil(() => !curtain.aIsScrolling, seconds: 5);
        // Nothing may have happened on the step that ends the scrolling; the action has to follow
        // within the next .2 seconds.
        Assert.False(HasActed());
        Host.RunUntil(HasActed, seconds: .2);
    }

    [Theory]
    [InlineData("Reload", ButtonDemo.cScene)]
    [InlineData("To the list", ToolkitTemplates.cListScene)]
    public void ALevelButtonReplacesTheScene(string button, string scene)
    {
        // The crown is fetched before the tap because a reload keeps the scene's name. Only the
        // destruction of the old object then proves that the scene was replaced.
        var crown = Find<SceneObject>("Crown");
        Tap(button);
        Host.Run(.1);

        Assert.Equal((scene, true), (Scenes.ActiveName, crown.IsDestroyed));
    }

    [Fact]
    public void TheDialogAndTheTooltipCanBeClosedAndShownAgain()
    {
        Tap("Dialog");
        Assert.Equal(("Hello", Alignment.UpperLeft), (TextOf("Caption"), Find<Text>("Message").Alignment));
        Host.Press(Key.Return);
        // A closed dialog can no longer be found in the scene, whereas the tooltip below is only
        // deactivated and the same object stays usable.
        Assert.Null(Scenes.Find("MessageDialog"));
        Tap("Dialog");
        Tap("Close");
        Assert.Null(Scenes.Find("MessageDialog"));

        // The lookup comes before the tooltip is shown, so inactive objects have to be included.
        var tooltip = Scenes.FindOfType<ToolTipPopup>(includeInactive: true)!;
        Tap("Tooltip");
        Assert.True(tooltip.Object.Active);
        Host.Tap(tooltip);
        Assert.Equal((false, false), (tooltip.Object.Active, tooltip.IsDestroyed));
    }

    /// <summary>
    /// The second tap comes about .05 seconds after the first and is dropped. The third comes about
    /// .1 after the first but only .05 after the dropped one, so the interval has to count from the
    /// last sound that was played. After the reload .05 is enough, because a scene load clears that
    /// interval.
    /// </summary>
    [Fact]
    public void AnEffectIsDroppedIfItRepeatsTooQuicklyButNotAfterASceneLoad()
    {
        int Plays() => Host.Sounds.Count(sound => sound.Clip == "FX_GOLD");
        Host.Run(1);
        Tap("Effect");
        Host.Run(.05);
        Tap("Effect");
        Assert.Equal(1, Plays());
        Host.Run(.05);
        Tap("Effect");
        Assert.Equal(2, Plays());

        Tap("Reload");
        Host.Run(.05);
        Tap("Effect");
        Assert.Equal(3, Plays());
    }

    /// <summary>
    /// The master volume scales each channel: effects give .5 * .5 = .25 and UI sounds 1 * .5 = .5.
    /// Music stays at 0 after the second Mute all because its own mute was switched on in the
    /// meantime.
    /// </summary>
    [Fact]
    public void MutingSilencesChannelsWithoutLosingTheirVolumes()
    {
        var sound = Sound.main;
        (float, float, float) Volumes() => (sound.vBgmAudio.Volume, sound.vFxAudio.Volume, sound.vUiAudio.Volume);
        sound.aMasterVolume = .5f;
        sound.aFxVolume = .5f;

        Tap("Mute all");
        Assert.Equal((0, 0, 0), Volumes());
        Tap("Mute music");
        Tap("Mute all");
        Assert.Equal((0, .25f, .5f), Volumes());
    }

    [Fact]
    public void MusicAndExclusiveSoundsPlayUntilStoppedAndMissingOnesAreReported()
    {
        var sound = Sound.main;
        Tap("Music");
        sound.PlayExclusiveUiResource("Sounds0/CLICK_NORM", pIsLoop: true);
        // This clip doesn't exist. The call must neither throw nor count as playing, and it leaves
        // the one error checked at the end.
        sound.PlayExclusiveFxResource("Sounds0/Nothing", pIsLoop: true);
        Host.Run(2);
        Assert.Equal((true, true, false), (sound.IsPlayBgm(), sound.IsPlayExclusiveUi(), sound.IsPlayExclusiveFx()));

        Tap("Music");
        sound.StopExclusiveUi();
        Assert.Equal((false, false), (sound.IsPlayBgm(), sound.IsPlayExclusiveUi()));

        sound.PlayExclusiveFxResource("Sounds0/FX_GOLD", pIsLoop: true);
        Tap("UI sound");
        // Five seconds show that the loop goes on, and that the one-shot UI sound doesn't end the
        // exclusive effect.
        Host.Run(5);
        Assert.True(sound.IsPlayExclusiveFx());
        sound.StopExclusiveFx();
        Assert.False(sound.IsPlayExclusiveFx());
        Assert.Contains(Host.Sounds, played => played is { Clip: "CLICK_ENTER", Source: "Ui", IsOneShot: true });
        Assert.Contains("can't load sound:Sounds0/Nothing", Assert.Single(TakeErrors()));
    }
}
