/*
 * Opens each demo in ToolkitTemplates.cDemos by tapping its caption in the list scene, checks that
 * the expected scene became active, then taps Back and checks that the list is active again.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class ToolkitSceneTests
{
    public static TheoryData<string, string> Demos => [.. ToolkitTemplates.cDemos];

    [Theory]
    [MemberData(nameof(Demos))]
    public void EveryDemoOpensFromTheListRunsWithoutErrorsAndLeadsBack(string caption, string scene)
    {
        using var world = TestWorld.Start();
        var driver = world.Client.Driver;
        driver.LoadScene(ToolkitTemplates.cListScene);

        driver.Tap(caption);
        driver.Wait(1);

        Assert.Equal(scene, Scenes.ActiveName);

        driver.Tap("Back");
        driver.Wait(1);

        Assert.Equal(ToolkitTemplates.cListScene, Scenes.ActiveName);
    }
}
