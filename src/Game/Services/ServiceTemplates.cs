using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Services;

public static class ServiceTemplates
{
    public static void Register()
    {
        Templates.Add(GDPRPopup.cPath, ConsentTemplates.Gdpr);
        Templates.Add(AccountChoicePopup.cPath, AccountTemplates.Choice);
        Templates.Add(OfferWallPopup.cPath, FreeChargeTemplates.Popup);
        Templates.Add(DodoRuvaMgr.cPath, PromotionTemplates.MoreGames);
    }

    public static GameCenter Achievements(GameManager pManager)
    {
        var center = new GameCenter { vManager = pManager };
        var service = new SceneObject("GameCenter").With(new AchievementSimulator());
        center.vGoogleLeaderboard = service.With(new GoogleLeaderboard
        {
            vGameCenter = center,
            vPlatform = service,
            vLeaderboardIds = [AchievementSimulator.cLeaderboardId],
        });
        return service.With(center);
    }

    public static AppsFlyerTrackerCallbacks Attribution()
    {
        var tracker = new SceneObject(AppsFlyerTrackerCallbacks.cObjectName).With(new AttributionSimulator());
        return tracker.With(new AppsFlyerTrackerCallbacks { vTracker = tracker, vDevice = DeviceSimulator.get });
    }

    public static GameFaceBook Facebook(GameManager pManager)
    {
        const string page = ServerAddress.cDefault + "pages/fan";
        var sdk = new SceneObject("GameFaceBook").With(new FacebookSimulator());
        return sdk.With(new GameFaceBook
        {
            vManager = pManager,
            vSdk = sdk,
            vGraphURL = FacebookSimulator.cBaseUrl,
            vFaceBookAppURL = page,
            vLinkURL = page,
            vLinkName = "GameTitle",
            vLinkDescription = "Sim_Share_Post",
        });
    }

    public static GameFyber Ads(GameManager pManager)
    {
        var network = new SceneObject("GameFyber").With(new AdNetworkSimulator());
        return network.With(new GameFyber { vManager = pManager, vNetwork = network });
    }

    public static GameAnalytics Analytics(GameManager pManager)
    {
        var file = new SceneObject("GameAnalytics").With(new AnalyticsFile());
        return file.With(new GameAnalytics { vManager = pManager, vSink = file });
    }
}
