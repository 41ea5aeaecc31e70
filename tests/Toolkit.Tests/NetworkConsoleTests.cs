/*
 * Tests the network console twice: once with its callbacks called directly, and once in its scene
 * against a running test world, where taps send requests.
 */
using Climbrace.Game.ServerClient;

namespace Climbrace.Toolkit.Tests;

public sealed class NetworkConsoleTests
{
    [Fact]
    public void ResultsAndErrorsAreListedNewestFirstUntilCleared()
    {
        using var host = TestHost.Start();
        var text = Ui.Text("Console");
        var console = Scenes.Place(text.With(new GameHttpNetworkTest
        {
            vNetwork = new GameHttpNetwork { vHttpConnector = new() { aUrl = "http://localhost/" } },
            vConsoleText = text,
            vAirplaneModeText = text,
        }));
        console.AddLog("earlier");
        console.ClearLog();

        console._OnLogin("", pLoginId: 1);
        console._OnRecordGold("refused");
        console._OnRecordPlay("");

        // Read from the bottom up: the login printed the server address, the gold callback the
        // error it was given, and the play callback ok. The cleared line is gone.
        Assert.Equal("> ok\n> refused\n> connect to server: http://localhost/\n", text.Value.ToString());
    }

    [Fact]
    public void TheSceneConnectsAndRequestsWaitOutTheAirplaneMode()
    {
        using var world = TestWorld.Start();
        var driver = world.Client.Driver;
        driver.LoadScene(NetworkDemo.cScene);
        driver.WaitUntil(() => driver.TextOf("Lines").StartsWith("> connect to server: http"));
        driver.Tap("Clear");

        driver.Tap("Airplane mode");
        driver.Tap("Member login");
        // Waiting with an empty log shows that the request is held back and not failed. Its answer
        // appears after the mode is switched off, without a second tap.
        driver.Wait(5);
        Assert.Equal(("Airplane Mode On", ""), (driver.TextOf("AirplaneMode"), driver.TextOf("Lines")));

        driver.Tap("Airplane mode");
        driver.WaitUntil(() => driver.TextOf("Lines").StartsWith("> INVALID_USERINFO"));
    }
}
