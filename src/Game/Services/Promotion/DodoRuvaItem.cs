using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.Services.DodoRuvaMgr;

namespace Climbrace.Game.Services;

/// <summary>One panel of the more-games screen.</summary>
public sealed class DodoRuvaItem : Component
{
    private const float cMovieSeconds = 7;
    private const double cRotationSeconds = .2;

    public SceneObject iconRoot = null!;
    public Button buttonRoot = null!;
    public Image[] gameIcons = [];
    public Image gameImage = null!;

    /// <summary>The button's captions, indexed by <see cref="PanelType"/>.</summary>
    public Text[] localizingTexts = [];

    public Button moviePlayBtn = null!;
    public Key vExitButtonKeyCode1 = Key.Backspace;
    public Key vExitButtonKeyCode2 = Key.Escape;

    public PanelType panelType;
    public int appId;
    public int materialId;
    public GameDodoRuva.MovieType movieType;
    public string movieUrl = "";
    public string linkUrl = "";

    private static GameManager aManager => GameManager.main;
    private string aTrackingCategory => $"DODORUVA_C_{appId}_{materialId}";

    private DodoRuvaMgr mDodoRuvaMgr = null!;
    private bool mIsShowingMovie;
    private bool mIsMovieEnded = true;

    protected override void OnCreate()
    {
        this.CheckLinks([iconRoot, buttonRoot, gameImage, moviePlayBtn]);
        this.CheckCount(localizingTexts, Enum.GetValues<PanelType>().Length);
    }

    /// <summary>Shows the tab at <paramref name="pIdx"/> of the screen's <paramref name="pCount"/> tabs.</summary>
    public void InitailizeAction(int pCount, DodoRuvaMgr pDodoRuvaMgr, int pIdx)
    {
        var tabs = pDodoRuvaMgr.vCachControl.gameTabs;
        var tab = tabs[pIdx];
        mDodoRuvaMgr = pDodoRuvaMgr;
        panelType = tab.panelType;
        appId = tab.appId;
        materialId = tab.materialId;
        movieType = tab.movieType;
        movieUrl = tab.movieUrl;
        linkUrl = tab.androidLinkUrl;

        _Show(gameImage, tab.image);
        moviePlayBtn.Object.Active = movieType != GameDodoRuva.MovieType.None;
        buttonRoot.Enabled = panelType != PanelType.CommingSoon;
        Object.Get<Button>()?.Enabled = buttonRoot.Enabled;
        foreach (var (type, text) in localizingTexts.Index())
            text.Object.Active = type == (int)panelType;

        iconRoot.Active = panelType == PanelType.DodoRuvas;
        buttonRoot.Object.Active = !iconRoot.Active;
        var icons = tabs.Take(pCount - 1).Select(other => other.icon).OfType<Sprite>();
        foreach (var (i, slot) in gameIcons.Index())
            _Show(slot, icons.ElementAtOrDefault(i));
    }

    public void OnClickPanel()
    {
        if (panelType == PanelType.DodoRuvas)
        {
            CommonPopup.MessageBox("", "DodoRuvaPanel_Info", UIPopupState.CANCEL,
                pOKCallback: _ => ServerAddress.OpenInBrowser(GameConfig.get.aDodoRuvaUrlAndroid));
            return;
        }

        if (linkUrl == "")
            return;
        if (appId != 0 && materialId != 0)
            aManager.vDuduPlus.LogTrackingEvent(aTrackingCategory, "DOWNLOAD");
        ServerAddress.OpenInBrowser(linkUrl);
    }

    public void OnClickDodoruvaVideo()
    {
        if (movieUrl == "" || mIsShowingMovie)
            return;
        if (movieType == GameDodoRuva.MovieType.Stream)
            aManager.vDodoRuva.Run(_ShowMovie()); // so that it restores the screen even if this panel is gone
        else
            ServerAddress.OpenInBrowser(movieUrl);
    }

    private IEnumerator _ShowMovie()
    {
        var canvas = Object.InParents<Canvas>();
        var promotion = aManager.vDodoRuva;
        mIsShowingMovie = true;
        mIsMovieEnded = false;
        mDodoRuvaMgr.OnActiveLoading(true);
        yield return null;

        try
        {
            canvas.Alive()?.IsInPixels = true;
            promotion.vDevice.aOrientation = DeviceOrientation.LandscapeLeft;
            aManager.vDuduPlus.LogTrackingEvent($"{aTrackingCategory}_G_START", "VIEW_START");
            yield return new Wait(cRotationSeconds);

            promotion.RegisterMovieEndEvent(_OnDodoRuvaMovieEnded, cMovieSeconds);
            promotion.vDevice.PlayMovie(movieUrl, _OnDodoRuvaMovieEnded);
            yield return new WaitUntil(() =>
                mIsMovieEnded || Input.IsReleased(vExitButtonKeyCode1) || Input.IsReleased(vExitButtonKeyCode2));
            aManager.vDuduPlus.LogTrackingEvent($"{aTrackingCategory}_G_END", "VIEW_END");
        }
        finally
        {
            // Also runs when a restart of the client ends this routine.
            promotion.vDevice.StopMovie();
            promotion.vDevice.aOrientation = DeviceOrientation.Portrait;
            canvas.Alive()?.IsInPixels = false;
        }

        yield return null;
        mDodoRuvaMgr.Alive()?.OnActiveLoading(false);
        mIsShowingMovie = false;
    }

    private void _OnDodoRuvaMovieEnded() => mIsMovieEnded = true;

    private static void _Show(Image pImage, Sprite? pSprite)
    {
        pImage.Sprite = pSprite;
        pImage.Object.Active = pSprite is not null;
    }
}
