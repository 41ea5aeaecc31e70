using System.Text.Json;
using Climbrace.Game.App;
using Climbrace.Game.Data;
using Climbrace.Game.Foundation;
using Climbrace.Game.LobbyNet;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Comes when the match is over: that the time is up, if it is, and who has won as soon as the lobby server says so.</summary>
public sealed class StageUIPVPOverPopUp_UGUI : Component
{
    private const int cDraw = 1;
    private const double cGameOverDelay = .02, cHeightDelay = .3;

    public StageUi_UGUI vUi = null!;

    /// <summary>They are shown with the boards that they stand on.</summary>
    public Text vHeight = null!, vGameOver = null!;

    protected override void OnCreate() => this.CheckLinks([vUi, vHeight, vGameOver]);

    protected override void OnEnable()
    {
        _BoardOf(vGameOver).Active = _BoardOf(vHeight).Active = false;
        Run(_Show());
    }

    private static SceneObject _BoardOf(Text pText) => pText.Transform.Parent!.Object;

    private IEnumerator _Show()
    {
        yield return new Wait(cGameOverDelay);
        _BoardOf(vGameOver).Active = vUi.aIsTimeUp;
        yield return new Wait(cHeightDelay);

        // Until then the lobby's client still has the result of the last match.
        while (!vUi.vStage.aIsReceiveGameOver)
            yield return null;
        if (!_TryReadResult(GameSocketNetwork.main?.vResultInfo, out string verdict, out int height))
            yield break;
        vHeight.Write($"{LocalizingTable.get.GetLocalizingText(verdict)}  {height}m");
        _BoardOf(vHeight).Active = true;
        vUi.vGameOverRecordObj.Active = false;
    }

    /// <summary>The winner's height for the winner, the loser's for anybody else. After a draw there is neither.</summary>
    private static bool _TryReadResult(string? pResultInfo, out string oVerdictKey, out int oHeight)
    {
        (oVerdictKey, oHeight) = ("", 0);
        try
        {
            using var result = JsonDocument.Parse(pResultInfo ?? "");
            bool isWin = result.RootElement.GetProperty("win").GetProperty("lumoid").ValueEquals(GameManager.main.aAccountGuid);
            bool isDraw = result.RootElement.GetProperty("endtype").GetInt32() == cDraw;
            oVerdictKey = isDraw ? "Ui_Match_Draw" : isWin ? "Ui_Match_Win" : "Ui_Match_Lose";
            oHeight = result.RootElement.GetProperty(isWin ? "win" : "lose").GetProperty("height").GetInt32();
            return true;
        }
        catch (Exception fault) when (fault is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
        {
            Logger.LogError($"the result cannot be read: {fault.Message}");
            return false;
        }
    }
}
