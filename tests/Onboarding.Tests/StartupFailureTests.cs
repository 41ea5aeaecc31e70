/*
 * Breaks one thing on the way to the lobby, or in it, and checks what the player is left with: a
 * message, no quit before a tap, and then a quit or an open lobby. The table of cases pairs each
 * named failure with its popup and an action that arranges it, and one theory runs them all.
 * Separate tests cover a missing data row, a session in use elsewhere and maintenance. Each
 * scripted fault is set before the step that sends its request.
 */
using Climbrace.Game.App;
using Climbrace.Game.Sdk;
using Climbrace.Rules.Protocol;
using Climbrace.Rules.Sim;

namespace Climbrace.Onboarding.Tests;

/// <summary>Whatever goes wrong between launch and lobby, the player gets a message and a way out.</summary>
public sealed class StartupFailureTests : IDisposable
{
    private const string LoginFailed = "PopUp_Login_Fail";
    private const string WindowFile = "patch/maintenancever.txt";
    /// <summary>
    /// Seconds, used both as the limit for the message to appear and as the idle time after it, in
    /// which the game must not quit by itself. With a silent backend, the client has to give up
    /// within this limit.
    /// </summary>
    private const double LongestWait = 20;

    /// <summary>
    /// The actions run only when a test calls them, so the table can be static while each case acts
    /// on its own client. The window file holds a start, an end and two versions. In the forced
    /// update case the window ended in 2000, so it is the 99.0.0 in the third field that brings up
    /// the popup.
    /// </summary>
    private static readonly Dictionary<string, (string Message, Action<TestClient> Arrange)> Cases = new()
    {
        ["no backend"] = (LoginFailed,
            _ => LaunchOptions.main = new() { aServer = Task.FromException<Uri>(new IOException()) }),
        ["backend unreachable"] = (LoginFailed, client => client.Wire.Faults = _ => Fault.Drop),
        ["backend frozen"] = (LoginFailed, client => client.Wire.Faults = _ => Fault.Silence),
        ["window file cut off"] = (LoginFailed, Script(WindowFile, Fault.Body("2000-01-01 00:00:00,2000-01-01"))),
        ["window file with a bad date"] = (LoginFailed, Script(WindowFile, Fault.Body("soon,later,1.0.0,1.0.0"))),
        ["window file with a bad version"] = (LoginFailed, Script(WindowFile, Fault.Body("2000-01-01,2000-01-02,1.x,1"))),
        ["forced update"] = ("PopUp_UpdateCompulsory_Info",
            Script(WindowFile, Fault.Body("2000-01-01,2000-01-02,99.0.0,1"))),
        ["damaged configuration"] = (LoginFailed, Damage(GameConfig.cCSVTablePath)),
        ["damaged sheet"] = (LoginFailed, Damage("CharacterTableCSV")),
        ["backend dies before alive"] = (LoginFailed, Script("alive", Fault.Drop)),
        ["member login refused"] = (LoginFailed, Script("sdk/login", Fault.Body("""{"response_code":300}"""))),
        ["SDK silent"] = (LoginFailed, FilterSdk(_ => null)),
        ["SDK unreadable"] = (LoginFailed, FilterSdk(answer => answer with { aParam = """{"response_code":0,"value":""" })),
        ["backend freezes at checkprevlogin"] = (LoginFailed, Script("checkprevlogin", Fault.Silence)),
        ["login refused"] = (LoginFailed, Script("login", Fault.Refuse((int)ERRCODE.INVALID_USERINFO))),
        ["login incomplete"] = (LoginFailed, Script("login", Fault.Body("""{"errcode":0,"id":"1"}"""))),
        ["friend list fails"] = (LoginFailed, Script("friendlist", Fault.Status(500))),
    };

    private readonly TestWorld _world = TestWorld.Start();

    /// <summary>
    /// Only the names go to the test runner, since delegates cannot be serialized as theory data;
    /// the test looks its case up again by name.
    /// </summary>
    public static TheoryData<string> CaseNames => [.. Cases.Keys];

    private TestClient Client => _world.Client;
    private UiDriver Driver => Client.Driver;

    [Theory]
    [MemberData(nameof(CaseNames))]
    public void AFailureShowsItsMessageAndQuits(string name)
    {
        var (message, arrange) = Cases[name];
        Driver.ExpectedErrors.Add("");
        Client.SkipFirstRun();
        arrange(Client);
        Client.Launch();

        Driver.WaitFor(message, LongestWait);
        Driver.Wait(LongestWait);
        Assert.Empty(Client.Host.ProcessCalls);
        Driver.Tap("Popup_Common/Close");
        Assert.Equal("quit", Client.Host.ProcessCalls[^1]);
        Assert.False(Client.IsInLobby);
    }

    [Fact]
    public void ARowThatIsMissedOnlyInTheLobbyShowsItsMessageAndQuits()
    {
        Client.StartInLobby();
        Scenes.OnException = DataErrorControl.Report;
        Driver.ExpectedErrors.Add("");

        // An ordinary exception takes the same route first and must leave the player in the lobby;
        // the missing row below is what ends in the popup.
        Client.Manager.RunLater(() => throw new InvalidOperationException("a bug in one screen"), 0);
        Driver.Wait(1);
        Assert.True(Client.IsInLobby);

        Client.Manager.RunLater(() => VuzaCharacter.NewIntance(9999), 0);
        Driver.WaitFor("Ui_Data_Damaged");
        Driver.Wait(LongestWait);
        Assert.Empty(Client.Host.ProcessCalls);
        Driver.Tap("Ok");
        Assert.Equal(["quit"], Client.Host.ProcessCalls);
    }

    [Theory]
    [InlineData("Ok", true)]
    [InlineData("Cancel", false)]
    public void AnAccountInUseElsewhereAsksFirst(string button, bool logsIn)
    {
        Client.Grant(trained: true);
        Client.Wire.Next("checkprevlogin", Fault.Refuse((int)ERRCODE.SESSION_DUPLICATED));
        Client.StartLoading();

        Driver.WaitFor("Popup_Login_Confirm_Text");
        Driver.Tap(button);
        Driver.Wait(2);

        Assert.Equal(logsIn, Client.IsInLobby);
        Assert.Equal(logsIn ? [] : ["quit"], Client.Host.ProcessCalls);
    }

    [Fact]
    public void MaintenanceCountsDownInThePlayersLanguageAndQuitsAtItsEnd()
    {
        // The device clock is five hours off, yet the countdown must show just under an hour, so
        // the time left cannot rest on that clock alone.
        Client.ClockError = TimeSpan.FromHours(5);
        StartInMaintenance(notices: "zh\r\nzh\r\n\"Oiling {the} belts,\\nsorry\",unused\r\n");
        Assert.StartsWith("Oiling {the} belts, sorry Time left: 00:59:5", Driver.TextOf("Message"));

        // From 00:59:5x, 59 minutes and one second of waiting leave 00:00:5x, still inside the
        // window; the next minute passes its end.
        _world.Skip(TimeSpan.FromMinutes(59));
        Driver.Wait(1);
        Assert.Contains("00:00:5", Driver.TextOf("Message"));
        Assert.Empty(Client.Host.ProcessCalls);

        _world.Skip(TimeSpan.FromMinutes(1));
        Driver.Wait(1);
        Assert.Equal(["quit"], Client.Host.ProcessCalls);
    }

    /// <summary>
    /// Cancel makes the client send the maintenance request: the player gets in if the server
    /// accepts and quits if it refuses. An error code of 0 scripts no fault, so the server's own
    /// answer decides.
    /// </summary>
    [Theory]
    [InlineData("Ok", 0, false)]
    [InlineData("Cancel", 0, true)]
    [InlineData("Cancel", 1, false)]
    public void OnlyADeviceThatTheServerAdmitsPassesMaintenance(string button, int errorCode, bool passes)
    {
        StartInMaintenance(notices: "zh\r\nzh\r\n\"\"\r\n");
        Assert.StartsWith("We are tidying up", Driver.TextOf("Message"));
        if (errorCode != 0)
            Client.Wire.Next("maintenance", Fault.Refuse(errorCode));

        Driver.Tap(button);
        Driver.Wait(3);

        Assert.Equal(passes, Client.IsInLobby);
        Assert.Equal(passes ? [] : ["quit"], Client.Host.ProcessCalls);
    }

    public void Dispose() => _world.Dispose();

    private void StartInMaintenance(string notices)
    {
        Client.Grant(trained: true);
        Client.Wire.Next(WindowFile, Fault.Body("2026-03-02 08:00:00,2026-03-02 10:00:00,0.0.0,0.0.0"));
        Client.Wire.Next("patch/maintenance_notice.txt", Fault.Body(notices));
        Client.StartLoading();
        Driver.WaitFor("Popup_Common/Message");
    }

    private static Action<TestClient> Script(string request, Fault fault) => client => client.Wire.Next(request, fault);

    private static Action<TestClient> FilterSdk(Func<SdkAnswer, SdkAnswer?> filter) =>
        _ => SdkSimulator.get.aAnswerFilter = filter;

    private static Action<TestClient> Damage(string sheet) =>
        _ => ContentFiles.Current.With($"Tables0/{sheet}", "Name,Value0\r\nGravity,1\r\n");
}
