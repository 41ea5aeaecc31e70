/*
 * Offers buttons for a few server requests and writes the outcome to a console, with a switch that
 * simulates a lost connection. Scene takes the HTTP network from the game manager and attaches the
 * console and this component to the log panel. The connect and login requests come back through
 * callbacks, which turn the error code into text for the console. The server address belongs to
 * the shared network, so it is set to the normal server both on start and on destruction.
 */
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;

namespace Climbrace.Toolkit;

/// <summary>Sends requests to the game server and lists their results in the network console.</summary>
public sealed class NetworkDemo : Component
{
    public const string cScene = "ToolkitNetwork";

    public GameHttpNetworkTest vConsole = null!;

    private bool mIsAirplaneMode;

    private GameHttpNetwork aNetwork => vConsole.vNetwork;

    public static INode[] Scene()
    {
        // If an earlier scene has left managers behind, these destroy themselves.
        var managers = AppTemplates.Managers();
        // A manager that is already running takes precedence, because the new ones then destroy
        // themselves. Otherwise the first new manager is used, and the cast requires that to be
        // the GameManager.
        var game = GameManager.main ?? (GameManager)managers[0];

        var lines = Ui.Text("Lines", size: Theme.Label, align: Alignment.UpperLeft);
        lines.IsPlain = true;
        var airplaneMode = Ui.Text("AirplaneMode", size: Theme.Label).At(0, 420);
        var console = new GameHttpNetworkTest
        {
            vNetwork = game.vHttpNetwork,
            vConsoleText = lines,
            vAirplaneModeText = airplaneMode,
        };
        var demo = new NetworkDemo { vConsole = console };
        return
        [
            .. managers,
            DemoUi.Screen("Network",
                Ui.Background("Background", "LobbyStage/panorama"),
                airplaneMode,
                Ui.Panel("LogPanel", Theme.ContentWidth, height: 680, lines.Stretch(24, 24, 24, 24)).At(0, 40)
                    .With(console).With(demo),
                DemoUi.ButtonRow(1,
                    ("Connect", demo._Connect),
                    ("Member login", demo._CheckMember),
                    ("Record", console.Request_RecordCharacter)),
                DemoUi.ButtonRow(0,
                    ("Airplane mode", () => demo._SetAirplaneMode(!demo.mIsAirplaneMode)),
                    ("Clear", console.ClearLog))),
        ];
    }

    protected override void OnStart()
    {
        // Comes before _Connect, which needs the server address that this sets.
        _SetAirplaneMode(false);
        if (vConsole.vIsLoginOnStart)
            _Connect();
    }

    /// <summary>
    /// The network can outlive this scene, so an address left empty would make requests in later
    /// scenes fail.
    /// </summary>
    protected override void OnDestroy() => _SetAirplaneMode(false);

    /// <summary>
    /// The second value of the reply is ignored, and the console gets 0 as the login id.
    /// </summary>
    private void _Connect() => aNetwork.Request_Check_Alive((error, _) => vConsole._OnLogin(_Describe(error), pLoginId: 0));

    private void _CheckMember() =>
        aNetwork.Request_Check_PrevLogin(vConsole.vDuduLoginId, (error, _) => vConsole._OnDuduLogin(_Describe(error)));

    /// <summary>Without an address every request fails, and is repeated until there is one again.</summary>
    private void _SetAirplaneMode(bool pIsOn)
    {
        mIsAirplaneMode = pIsOn;
        vConsole.vAirplaneModeText.Write(pIsOn ? vConsole.vAirplaneModeOnText : vConsole.vAirplaneModeOffText);
        // Switching off builds the address again from the server that the network has selected, so
        // the old one need not be remembered.
        if (pIsOn)
            aNetwork.vHttpConnector.aUrl = "";
        else
            aNetwork.ChangeConnectionServer(aNetwork.vConnectionServer);
    }

    /// <summary>
    /// Success becomes an empty string, which tells the console's handlers that there was no error.
    /// Other codes are passed on as their text.
    /// </summary>
    private static string _Describe(ERRCODE pError) => pError == GameNetworkProtocol.cERROR_SUCCESS ? "" : $"{pError}";
}
