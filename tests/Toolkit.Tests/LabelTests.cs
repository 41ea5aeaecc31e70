/*
 * Checks the text labels of the motion demo scene on a simulated host. DemoFixture receives the
 * scene; a test then looks up components by object name, taps named tiles, advances Host by
 * seconds and compares text, alpha, scale and active state. Some tests place a label of their own
 * instead. Steps within a test depend on their order, because each Host.Run adds to the time
 * already spent.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class LabelTests() : DemoFixture(MotionDemo.cScene)
{
    [Theory]
    [InlineData(59.5f, "60")]
    [InlineData(61, "1:01")]
    [InlineData(90.5f, "1:31")]
    [InlineData(119.5f, "2:00")]
    public void TheCountdownRoundsUp(float seconds, string text)
    {
        // 119.5 is rounded to 120 before it is split into minutes, which gives 2:00 and not 1:60.
        // 59.5 also becomes 60 but keeps the form without minutes.
        Find<CountdownLabel>("Seconds").StartCountdown(seconds);
        Assert.Equal(text, TextOf("Seconds"));
    }

    [Fact]
    public void ARestartedCountdownEndsOnceAndHides()
    {
        var label = Find<CountdownLabel>("Seconds");
        int ends = 0;
        label.aOnCountdownEndDelegate = () => ends++;
        Tap("Countdown");
        Host.Run(2);
        Tap("Countdown");
        // The first tap is now 5.5 seconds old and the second 3.5. A countdown is over within 5.5
        // seconds of its start, so a first one still running would already have raised ends to 1.
        Host.Run(3.5);
        Assert.Equal(("2", 0), (TextOf("Seconds"), ends));

        Host.Run(2);
        Assert.Equal(("0", 1, false), (TextOf("Seconds"), ends, label.Object.Active));
    }

    [Fact]
    public void ASystemMessageThatIsSetWhileHiddenGetsItsFullTime()
    {
        var text = Ui.Text("Text");
        var label = Scenes.Place(Ui.Group("Message", Ui.Toast("Backing", 400, text))
            .With(new Game.Battle.StageSystemLabel_UGUI()));
        label.SetMessage("first", pDuration: 1);
        Host.Run(.8);

        // The first message has .2 seconds left here. The second must get a full second that
        // counts only while the label is shown: 2 hidden seconds cost nothing, .8 visible ones
        // leave it up, and 1.1 end it.
        label.ShowMessage(false);
        label.SetMessage("second", pDuration: 1);
        Host.Run(2);
        label.ShowMessage(true);
        Host.Run(.8);
        Assert.Equal(("second", true), (text.Value.ToString(), text.Object.ActiveInHierarchy));

        Host.Run(.3);
        Assert.Equal(("", false), (text.Value.ToString(), text.Object.ActiveInHierarchy));
    }

    [Fact]
    public void EachPromptExpiresOnItsOwn()
    {
        var label = Find<PromptLabel>("Lines");
        Tap("Prompts");
        // The tile's own prompt outlives this one: at 1.5 seconds only Short has expired, and at
        // 2.5 both have, which also deactivates the label.
        label.PromptMessage(Find<Image>("Prompts"), "Short", pSeconds: 1);
        Host.Run(.5);
        Assert.Equal(("Message 1\nShort", true), (TextOf("Lines"), label.Object.Active));
        Host.Run(1);
        Assert.Equal("Message 1", TextOf("Lines"));
        Host.Run(1);
        Assert.False(label.Object.Active);
    }

    [Fact]
    public void ASecondUpdateRestartsTheBounce()
    {
        var points = Find<Text>("Points").Transform;
        Tap("Score");
        Host.Run(.15);
        Tap("Score");
        Host.Run(.1);
        // Measured .1 seconds after the second tap. The bounce moves quickly, hence the wide
        // tolerance; .2 seconds later the scale must be exactly one again.
        AssertNear(new(1.25f), points.LocalScale, tolerance: .1f);
        Host.Run(.2);
        Assert.Equal(("20", Vector3.One), (TextOf("Points"), points.LocalScale));
    }

    [Fact]
    public void ASplashRisesFadesAndIsReusedAtItsOriginalScale()
    {
        Tap("Splash");
        var label = Find<SplashLabel>("SplashLabel");
        Host.Run(.3);
        Assert.InRange(label.Transform.LocalPosition.Y, 40, 70);
        Assert.True(label.vMarkSprites[0].Object.Active);
        Host.RunUntil(() => !label.Object.Active, seconds: 2);
        Assert.InRange(label.vDisplayLabel.Alpha, 0, .1f);

        Tap("Splash");
        // A child count of 1 shows that the second splash reactivated the same label rather than
        // adding another.
        Assert.Equal((true, 1, 1), (label.Object.Active, label.vDisplayLabel.Alpha, label.Transform.Parent!.ChildCount));
        AssertNear(Vector3.One, label.Transform.LocalScale, tolerance: .05f);
    }

    [Fact]
    public void ALocalisedLabelFollowsTheLanguageAndKeepsItsTextWithoutAKey()
    {
        var label = Find<LocalizingLabel>("Cancel");
        LocalizingTable.get.SetLanguage(LocalizingLanguage.German);
        label.UpdateLabel();

        LocalizingTable.get.aIsRightAlignment = label.vIsLanguageAlignment = true;
        label.vLabel!.Alignment = Alignment.MiddleLeft;
        // Without a key the update still applies the language's alignment, turning MiddleLeft into
        // MiddleRight, but it leaves the German text alone and logs one error naming the object.
        label.vLocalizingKey = "";
        label.UpdateLabel();

        Assert.Equal(("Abbrechen", Alignment.MiddleRight), (TextOf("Cancel"), label.vLabel.Alignment));
        Assert.Contains("vLocalizingKey is empty - Cancel@", Assert.Single(TakeErrors()));
    }

    [Fact]
    public void OutlinesAreRestyledAtOnceAndShadowsOnRequest()
    {
        var changer = Find<TextColorChanger>("Styled");
        var shadow = Find<TextShadow>("Body");
        Assert.Equal(changer.titleoutlineColor, Find<TextOutline>("TitleTex").Color);
        Assert.Equal(changer.outlineColor, Find<TextOutline>("Body").Color);
        Assert.NotEqual(changer.shadowDist, shadow.Distance);

        changer.shadowColor = Color.White;
        changer.SetShadow();
        Assert.Equal((Color.White, changer.shadowDist), (shadow.Color, shadow.Distance));

        // Changing the field alone does not touch the shadow. The component added next applies its
        // own colour and ends at (2, -4), not at this distance.
        changer.shadowDist = new(9, -9);
        changer.With(new TextShadowChanger { shadowColor = Color.Black });
        Assert.Equal((Color.Black, new(2, -4)), (shadow.Color, shadow.Distance));
    }

    [Fact]
    public void AVersionLabelShowsItsTextOrNamesWhatIsMissing()
    {
        Assert.EndsWith(Device.AppVersion, TextOf("Version"));
        Scenes.Place(new SceneObject("Bare").With(new VersionLabel { vVersionTextAsset = "1.0" }));
        Assert.Contains("can't find vLabel - Bare", Assert.Single(TakeErrors()));
    }
}
