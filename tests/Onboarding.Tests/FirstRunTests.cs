/*
 * Plays the first start of the game through a headless client's screen: the story, the consent
 * questions, the Korean documents and the phrase for dropping out. SkipStory gives the consent
 * tests their common beginning, a client of the given locale whose Loading scene has just become
 * active. The world's first client stays current throughout, so static calls such as
 * Scenes.FindOfType act on it without a scope. Disposing the world runs the audit, whose findings
 * fail a test too.
 */
using Climbrace.Game.Battle;
using Climbrace.Game.Sdk;
using Climbrace.Game.Services;
using static Climbrace.Game.App.GameLatency.ELATENCY_TYPE;

namespace Climbrace.Onboarding.Tests;

public class FirstRunTests
{
    [Fact]
    public void ANewPlayerSeesTheStoryOnceAndLandsInTheTutorialMatch()
    {
        using var world = TestWorld.Start();
        var (client, driver) = (world.Client, world.Client.Driver);
        client.Launch();

        driver.WaitFor("Board1");
        Assert.False(driver.IsVisible("Skip"));
        driver.WaitFor("Board5", timeoutSeconds: 15);
        driver.WaitUntil(() => Scenes.FindOfType<Stage>() is not null, timeoutSeconds: 10);
        driver.Wait(1);
        Assert.False(driver.IsVisible("StoryBridge"));
        // The comparison covers order and completeness, so an extra finished record fails it just
        // as a missing one does.
        Assert.Equal(
            [
                DOWNLOAD_MAINTENANCE, CALL_GDPR, LOAD_TABLE, LOGIN_MEMBER, LOGIN_GAME_SERVER,
                SWITCH_LOADING_TO_TUTORIAL_STAGE,
            ],
            client.Manager.aGameLatency.aDict.Values.Where(record => record.vIsDone).Select(record => record.vLatencyType));
        string id = client.Id;

        // Only flushed preferences survive Kill, so the second start can pass over the story only
        // if the first run has flushed its progress.
        client.Kill();
        client.Launch();
        // Stops at the first scene after Launch, so that a repeated story would be caught and not
        // waited past.
        driver.WaitUntil(() => Scenes.ActiveName is not ("" or "Launch"));
        Assert.Equal("Loading", Scenes.ActiveName);
        driver.WaitUntil(() => client.Manager.aIsAuthenticated);
        Assert.Equal(id, client.Manager.aAccountGuid);
        Assert.DoesNotContain(CALL_GDPR, client.Manager.aGameLatency.aDict.Keys);
    }

    /// <summary>
    /// Switzerland is outside the EU and "de" names no country, so neither is asked; an answer that
    /// comes too late makes even the Swiss device ask.
    /// </summary>
    [Theory]
    [InlineData("de-DE", false, true)]
    [InlineData("de-CH", false, false)]
    [InlineData("de", false, false)]
    [InlineData("de-CH", true, true)]
    public void ConsentIsAskedInTheEuAndWhenTheCountryComesTooLate(string locale, bool isLate, bool isAsked)
    {
        using var world = SkipStory(locale);
        if (isLate)
            SdkSimulator.get.aAnswerFilter = answer => answer with { aDelay = 2.5 };
        var driver = world.Client.Driver;

        // Ends before the late answer, which takes 2.5 seconds, so the country is still unknown
        // when the popup is checked.
        driver.Wait(2.4);

        Assert.Equal(isAsked, driver.IsVisible("Ui_Gdpr_Info"));
        Assert.Equal(isAsked ? 0 : 1, world.Wire.Count("login"));
    }

    [Theory]
    [InlineData("Agree", true)]
    [InlineData("Close", false)]
    public void WithoutConsentTheGameQuitsAndAsksAgain(string button, bool agrees)
    {
        using var world = SkipStory("fr-FR");
        var (client, driver) = (world.Client, world.Client.Driver);
        driver.Tap("ReadMore");
        driver.Tap(button);
        driver.Wait(.1);
        Assert.EndsWith("/pages/gdpr", client.Host.ProcessCalls[0]);
        Assert.Equal(!agrees, client.Host.ProcessCalls.Contains("quit"));

        client.Quit();
        client.Launch();
        driver.Wait(1);
        Assert.Equal(!agrees, driver.IsVisible("Ui_Gdpr_Info"));
    }

    [Fact]
    public void AKoreanDeviceMustAcceptBothDocuments()
    {
        using var world = SkipStory("ko-KR");
        var (client, driver) = (world.Client, world.Client.Driver);
        // Each tap toggles its row: Service on, Privacy on, Service off. Only Privacy is left
        // accepted.
        foreach (string row in (string[])["Service", "Privacy", "Service"])
            driver.Tap($"{row}/Tick");
        driver.Tap(driver.PositionOf("AgreeDisabled"));
        driver.Wait(1);
        Assert.False(client.Manager.GetKoreaPrivacy());

        driver.Tap("Service/Tick");
        driver.Tap("Agree");
        driver.WaitFor("Popup_PushStateInfo");
        // The date is that of TestWorld.StartTime, a morning, so the few seconds stepped so far
        // cannot change the day.
        Assert.Contains("2026.3.2", driver.TextOf("Popup_PushStateInfo"));
        driver.WaitUntil(() => client.Manager.aIsAuthenticated);
        Assert.True(client.Manager.GetKoreaPrivacy() && client.Manager.vLocalNotificationMgr.aIsPushAllow);
    }

    /// <summary>
    /// The second phrase is refused for its trailing space, not for its small letters.
    /// </summary>
    [Theory]
    [InlineData("Remove MY account", false)]
    [InlineData("remove my account ", true)]
    public void TheDropOutPhraseMustBeExactApartFromCase(string phrase, bool isRefused)
    {
        using var world = TestWorld.Start();
        var driver = world.Client.Driver;
        world.Client.StartBlank();
        GDPRPopup.Open(GDPRPopup.GDPR_AGREE_POPUP_TYPE.DROP_OUT);

        driver.Type("Phrase", phrase);
        driver.Tap("DropOut/Remove");
        driver.Wait(.5);

        Assert.Equal(isRefused, driver.IsVisible("Popup_Common"));
    }

    /// <summary>
    /// The caller must dispose the returned world.
    /// </summary>
    private static TestWorld SkipStory(string locale)
    {
        var world = TestWorld.Start(setup: new() { Locale = locale });
        world.Client.Launch();
        world.Client.Driver.Tap("Skip");
        world.RunUntil(() => Scenes.ActiveName == "Loading");
        return world;
    }
}
