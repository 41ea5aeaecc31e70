using Climbrace.Game.App;

namespace Climbrace.Game.Services;

/// <summary>The entries of the more-games screen: the template's own, until downloaded ones replace them.</summary>
public sealed class DodoRuvaCachControl : Component
{
    public sealed class GameTab
    {
        public DodoRuvaMgr.PanelType panelType;
        public int appId;
        public int materialId;
        public Sprite? image;
        public Sprite? icon;
        public GameDodoRuva.MovieType movieType;
        public string movieUrl = "";
        public string androidLinkUrl = "";
        public string appleLinkUrl = "";
    }

    public List<GameTab> gameTabs = [];

    /// <summary>The index, in the template's list, of the entry for all our games.</summary>
    public int orvexGameTabIdx = 3;

    private List<GameTab> mDownloadedTabs = [];

    protected override void OnDestroy()
    {
        foreach (var tab in mDownloadedTabs)
        {
            tab.image?.Release();
            tab.icon?.Release();
        }
    }

    public void RefreshContents()
    {
        if (GameManager.main.vDodoRuva is not { aIsValid: true } promotion)
            return;

        mDownloadedTabs = promotion.vDodoRuvaInfoList.ConvertAll(info => new GameTab
        {
            panelType = info.vPanelType,
            appId = info.vAppId,
            materialId = info.vMaterialId,
            image = info.vImageTexture?.ToSprite("promotion"),
            icon = info.vIconTexture?.ToSprite("promotion icon"),
            movieType = info.vMovieType,
            movieUrl = info.vMovieUrl,
            androidLinkUrl = info.vAndroidLinkUrl,
            appleLinkUrl = info.vAppleLinkUrl,
        });
        gameTabs = [.. mDownloadedTabs, gameTabs[orvexGameTabIdx]];
    }
}
