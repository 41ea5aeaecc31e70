/*
 * Drives the SDK sample scenes through their buttons, as a user would. Each test starts a test
 * world and uses its client's driver to load a scene, tap, type and wait. Results are read from
 * the client's log lines or from the screen. Answers can arrive later than the tap, so the tests
 * wait for them instead of checking at once.
 */
using Climbrace.Game.Sdk;
using Climbrace.Kit.Screens;

namespace Climbrace.Toolkit.Tests;

public sealed class SdkSampleTests : IDisposable
{
    private readonly TestWorld _world = TestWorld.Start();

    private UiDriver Driver => _world.Client.Driver;

    public void Dispose() => _world.Dispose();

    // Each step is a button to tap, or "=" and a text to type.
    [Theory]
    [InlineData("LXSampleScene", "openCustomerCenter|Page/Close", "OnViewClose", "CUSTOMER_CENTER")]
    [InlineData("LXSampleScene", "change scene to another scene|CheckPublisherPolicy", "CheckPublisherPolicy suc: ", "false")]
    [InlineData("LXSampleAnotherScene", "setAdvertisePolicy|setAdvertisePolicy", "[OnGUI]::", "adTerm:True, adNightTerm:True")]
    [InlineData("LXExample", "Membership|LoginByPlayIDGuest", "LoginByGamePlayIDGuest succ: ", "member_id")]
    [InlineData("LXExample", "Membership|loginByProviderSNSDelegate|input_ok", "LoginByProviderSNS succ: ", "member_id")]
    [InlineData("LXExample", "Membership|loginByProviderSNSDelegate|=9001|input_ok", "LoginByProviderSNS: ", "LOGIC_FAIL")]
    [InlineData("LXExample", "ETC|GeoIPRequestDelegate|=\"1|input_ok", "GEO IP Request succ: ", "US")]
    [InlineData("LXExample", "ETC|SetPushAllow on|BacktoMain|ETC|IsPushAllow", "LX::IsPushAllow", "True")]
    [InlineData("LXExample", "ETC|OpenTermsAndPolicy|Page/Close", "OnViewClose", "response_code")]
    [InlineData("LXExample", "WSA|RequestFriendsLeaderboard", "Request succ:", "value")]
    public void ButtonsReachTheSdkAndLogItsAnswer(string scene, string steps, string heading, string detail)
    {
        Driver.LoadScene(scene);

        foreach (string step in steps.Split('|'))
        {
            // Typed text goes into the input field that the previous tap opened, and the following
            // input_ok submits it.
            if (step.StartsWith('='))
                Driver.Type("InputParameter", step[1..]);
            else
                Driver.Tap(step);
        }

        // Heading and detail must be on the same log line; lines from earlier steps do not matter.
        Driver.WaitUntil(() => _world.Client.Host.Lines.Any(line => line.Text.StartsWith(heading) && line.Text.Contains(detail)));
    }

    [Theory]
    [InlineData("LXSampleScene")]
    [InlineData("LXSampleAnotherScene")]
    [InlineData("LXExample")]
    [InlineData("LXExampleAndroid")]
    [InlineData("LXExampleWindows")]
    public void EveryButtonRunsAndOnlyPushPublishFails(string scene)
    {
        Driver.LoadScene(scene);
        Driver.Wait(.1);
        // Inactive buttons are included so that those on closed menu pages are tried too.
        var buttons = Scenes.FindOfType<Canvas>()!.Object.AllInChildren<Button>(includeInactive: true);

        string[] failed = [.. buttons.Where(Throws).Select(button => button.Object.Name)];
        // Gives work started by the clicks time to run before the test ends.
        Driver.Wait(1);

        // The prefix covers the three LXExample scenes, where one button is expected to throw; the
        // other two scenes must have none.
        Assert.Equal(scene.StartsWith("LXExample") ? "PushPublish" : "", string.Join(' ', failed));

        // Calls the click handler directly, since a hidden button cannot be tapped, and records an
        // exception instead of letting it stop the loop.
        static bool Throws(IClickable button) => Record.Exception(() => button.OnPointerClick(Input.Pointer)) is not null;
    }

    [Fact]
    public void TheMessageWindowShowsThePropertiesByLineWithoutTheSecret()
    {
        // Set before the scene loads, so that the value is present when the window text is built.
        DuduPlusSettings.DuduAppSecret = "hunter2";
        Driver.LoadScene("LXExample");

        Driver.Tap("Open");

        // The line break after the first comma shows that each property gets its own line.
        Assert.StartsWith("{\"app_id\":77,\n", Scenes.FindOfType<LXExampleBase>()!.vWindowText.Value.ToString());
        Assert.DoesNotContain("hunter2", Driver.TextOf("Window/Message") + Driver.TextOf("Result"));
        Driver.Tap("Exit");
        Driver.WaitUntilGone("callback message");
    }

    [Theory]
    [InlineData(600, 250, 40)]
    [InlineData(900, 400, 50)]
    [InlineData(1081, 490, 60)]
    [InlineData(1201, 550, 80)]
    public void TheMenuFollowsTheWindowWidth(int screenWidth, float buttonWidth, float buttonHeight)
    {
        Driver.LoadScene("LXSampleScene");

        // 1081 and 1201 lie one pixel above round widths, where the larger size must already
        // apply.
        Screen.Resize(screenWidth, 1280);
        Driver.Wait(.1);

        // The position is the button's centre: 20 from the left, and one and a half button heights
        // below a top offset of 70. At width 600 that is (145, 1150).
        Assert.Equal(new(20 + buttonWidth / 2, 1280 - 70 - 1.5f * buttonHeight), Driver.PositionOf("login"));
    }
}
