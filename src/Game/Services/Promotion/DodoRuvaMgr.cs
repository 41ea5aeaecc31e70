using Climbrace.Game.App;
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Services;

/// <summary>The more-games screen.</summary>
public sealed class DodoRuvaMgr : PopUpManagerObject
{
    public enum PanelType { Download, Link, DodoRuvas, CommingSoon }

    public const string cPath = "Prefabs0/Popup/Popup_DodoRuva_New";

    private const double cDownloadWaitSeconds = 5;
    private const int cMatchingButtonIndex = 2;

    public DodoRuvaCachControl vCachControl = null!;
    public DodoRuvaItem vDodoRuvaPrefab = null!;
    public Transform vTargetScroll = null!;
    public SceneObject vLoadingObj = null!;

    private static GameDodoRuva aPromotion => GameManager.main.vDodoRuva;

    protected override void OnCreate() => this.CheckLinks([vCachControl, vDodoRuvaPrefab, vTargetScroll, vLoadingObj]);

    protected override void OnStart()
    {
        if (aPromotion.aIsValid)
        {
            Initialize();
            return;
        }

        aPromotion.aOnDodoRuvaDownloadedDelegate = Initialize;
        aPromotion.OnStartDownloadDodoRuvaList();
        Run(_DodoRuvaDownloadTimer);
    }

    protected override void OnDisable()
    {
        aPromotion.aOnDodoRuvaDownloadedDelegate = null;
        base.OnDisable();
    }

    /// <summary>Builds the panels, from the download if it is complete.</summary>
    public void Initialize()
    {
        Stop(_DodoRuvaDownloadTimer);
        vCachControl.RefreshContents();
        int count = vCachControl.gameTabs.Count;
        for (int i = 0; i < count; i++)
            Scenes.Instantiate(vDodoRuvaPrefab, vTargetScroll).InitailizeAction(count, this, i);
        OnActiveLoading(false);
        vTargetScroll.Object.PlayStaggered(UiMovement.SlideIn(0, -60), .06f);
    }

    public void OnActiveLoading(bool pValue) => vLoadingObj.Active = pValue;

    /// <summary>Closes the screen and returns the lobby to its main menu.</summary>
    public void OnClose()
    {
        PVPLobbyMgr.sMain?.SetCurrentActiveUnderButton(cMatchingButtonIndex);
        PVPLobbyMgr.sMain?.LobbyButtonAction(PvpButton.PvpButtonType.Matching);
        base.OnClickDestroy();
    }

    public override void OnClickDestroy() => OnClose();

    private IEnumerator _DodoRuvaDownloadTimer()
    {
        yield return new Wait(cDownloadWaitSeconds);
        aPromotion.aOnDodoRuvaDownloadedDelegate = null;
        Initialize();
    }
}
