/*
 * Keeps request values as public fields that a scene can set, and reports outcomes in an on-screen
 * console. The callbacks take an error text and pass it with a success text to _AddResult, which
 * picks one of them for AddLog. AddLog puts the line above the existing text, so the console grows
 * until ClearLog empties it.
 */
using Climbrace.Game.ServerClient;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Toolkit;

/// <summary>A console and sample values for a tester who wires requests to buttons in a scene of their own.</summary>
public sealed class GameHttpNetworkTest : Component
{
    /// <summary>
    /// Must be linked before _OnLogin runs, because that callback reads the server's address
    /// through it.
    /// </summary>
    public GameHttpNetwork vNetwork = null!;
    public Text? vConsoleText;
    public Text vAirplaneModeText = null!;
    public string vAirplaneModeOnText = "Airplane Mode On";
    public string vAirplaneModeOffText = "Airplane Mode Off";

    public bool vIsLoginOnStart = true;
    public string vUsnText = "";
    public string vLoginTag = "test login";

    public int vRecordPlayCharacterCode = 11;
    /// <summary>
    /// Request_RecordCharacter writes this height to the console.
    /// </summary>
    public int vRecordHeight = 9991;
    public int vBestHeight = 9991;
    public int vRecordSkillACount = 9992;
    public int vRecordSkillBCount = 9993;
    public int vRecordTotalRanking = 9994;
    public int vRewardGold = 9995;
    public int vResultGold = 9996;
    public PlayEndType vPlayEndType = PlayEndType.GameOver;
    public string vPlayLogTag = "test";

    public int vChangeGold = 8888;
    public int vChangeGoldFinal = 88888;
    public GoldChangeType vGoldChangeType = GoldChangeType.EventGift;
    public string vGoldLogTag = "test";

    public int vChangeCharacter = 21;
    public int vChangeCharacterGold = 7777;
    public int vChangeCharacterGoldFinal = 77777;
    public CharacterChangeType vCharacterChangeType = CharacterChangeType.EventGift;
    public string vCharacterLogTag = "test";

    public string vDuduLoginId = "1234567";

    protected override void OnCreate() => this.CheckLinks([vNetwork, vConsoleText, vAirplaneModeText]);

    /// <summary>
    /// Without a console text this does nothing, and AddLog likewise drops its line.
    /// </summary>
    public void ClearLog() => vConsoleText?.Write("");

    /// <summary>The newest line is on top.</summary>
    public void AddLog(string pLogString) => vConsoleText?.Write($"> {pLogString}\n{vConsoleText.Value}");

    public void Request_RecordCharacter() => AddLog($"request RecordCharacter: {vRecordHeight}");

    /// <summary>
    /// The success text is built before the error is looked at, so the network and its connector
    /// are needed even when the login failed.
    /// </summary>
    public void _OnLogin(string pError, int pLoginId) =>
        _AddResult(pError, $"connect to server: {vNetwork.vHttpConnector.aUrl}");

    public void _OnDuduLogin(string pError) => _AddResult(pError, "ok");

    public void _OnRecordPlay(string pError) => _AddResult(pError, "ok");

    public void _OnRecordGold(string pError) => _AddResult(pError, "ok");

    /// <summary>
    /// A null or empty error counts as success: an empty one gives "&gt; ok" for a play record,
    /// while "timeout" gives "&gt; timeout".
    /// </summary>
    private void _AddResult(string pError, string pSuccess) => AddLog(string.IsNullOrEmpty(pError) ? pSuccess : pError);
}
