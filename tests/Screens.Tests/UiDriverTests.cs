/*
 * Drives the Catalogue scene through UiDriver as a player would, with taps, typing and scrolling.
 * The test framework creates a new instance per test, so each one has its own world and a freshly
 * loaded scene. Several tests expect a UiDriverException, which is how the driver reports both a
 * refused tap and an error in a client.
 */
namespace Climbrace.Screens.Tests;

public sealed class UiDriverTests : IDisposable
{
    // Not English, to show that selectors work in any language.
    private readonly TestWorld _world = TestWorld.Start(setup: new() { Locale = "ko-KR" });

    public UiDriverTests() => Driver.LoadScene("Catalogue");

    private UiDriver Driver => _world.Client.Driver;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void TapsScrollsTypesAndGoesBack()
    {
        Driver.Tap("League/Claim");
        Assert.True(Driver.IsVisible("Ui_League_Last"));

        Driver.Type("Name", "Yuna");
        Assert.Equal("Yuna", Driver.TextOf("Name"));

        Driver.Tap("Players");
        Driver.WaitFor("Mirabel");
        // The typed name is hidden while the list of players is open.
        Assert.False(Driver.IsVisible("Yuna"));
        Driver.PressBack();
        Assert.False(Driver.IsVisible("Mirabel"));
    }

    [Theory]
    [InlineData("Record/Claim", "is disabled")]
    [InlineData("Lobby_Enter_Stage_Button", "is covered by")]
    [InlineData("NoSuchButton", "was not found")]
    public void RefusesToTapWhatAPlayerCannot(string selector, string expectedReason)
    {
        Driver.Tap("Players");

        // Tap keeps trying until its timeout, so a short one keeps the test quick. The message has
        // to name the reason that applies to the selector.
        var ex = Assert.Throws<UiDriverException>(() => Driver.Tap(selector, timeoutSeconds: .5));

        Assert.Contains(expectedReason, ex.Message);
    }

    [Fact]
    public void ASpotlightLetsOnlyItsTargetBeTapped()
    {
        Driver.Tap("Guide");

        // Buy is refused only because the guide's spotlight is on Race.
        Assert.Throws<UiDriverException>(() => Driver.Tap("Buy", timeoutSeconds: .5));
        Driver.Tap("Race");
        Driver.WaitFor("Popup_PVP_GiveUp_Info");
    }

    [Fact]
    public void EachClientHasItsOwnDriverAndAllOfThemRunWhileOneWaits()
    {
        var bob = _world.AddClient("bob").Driver;
        bob.LoadScene("Catalogue");

        bob.Tap("Cancel");
        // Only the first client waits, yet the notice must appear for bob, whose tap on Cancel
        // caused it.
        Driver.Wait(seconds: 1);

        Assert.True(bob.IsVisible("SystemNotice"));
        Assert.False(Driver.IsVisible("SystemNotice"));
    }

    [Theory]
    [InlineData("error")]
    [InlineData("Common/icon-bel")]
    [InlineData("Sounds0/FX_REWAD")]
    public void AnErrorOrAMissingResourceInAnyClientFailsTheStep(string problem)
    {
        // Inside this scope the calls act on bob's client. The error must still surface when the
        // other client's driver waits.
        using (_world.AddClient("bob").Enter())
        {
            if (problem == "error")
                Log.Error(problem);
            else if (problem.StartsWith("Sounds0"))
                Scenes.Place(PresentationTemplates.SoundManager()).PlayFxResource(problem);
            else
                Ui.Image("Icon", problem);
        }

        var ex = Assert.Throws<UiDriverException>(() => Driver.Wait(seconds: .1));

        Assert.Contains(problem, ex.Message);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void TheCatalogueSurvivesRandomInput(int seed) => new MonkeyTester(Driver, seed).Run(actionCount: 200);
}
