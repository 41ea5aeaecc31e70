using Climbrace.Game.LobbyNet;

namespace Climbrace.Game.Battle;

/// <summary>The end-of-match overlay: the time-up ribbon, then the verdict once the result arrives.</summary>
public sealed class StageUIPVPOverPopUp_UGUI : Component
{
    private const double cGameOverDelay = .02;
    private const double cHeightDelay = .3;

    public StageUi_UGUI vUi = null!;

    // Each text is shown and hidden together with its parent, the backing image.
    public Text vHeight = null!;
    public Text vGameOver = null!;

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

        // Until the result arrives, the lobby client still holds that of the previous match.
        while (!vUi.vStage.aIsReceiveGameOver)
            yield return null;
        if (MatchResult.Read(GameSocketNetwork.main?.vResultInfo) is not { } result)
            yield break;
        vHeight.Write($"{LocalizingTable.get.GetLocalizingText(result.aVerdictKey)}  {result.aOwn.aHeight}m");
        _BoardOf(vHeight).Active = true;
        vUi.vGameOverRecordObj.Active = false;
    }
}
