using Climbrace.Game.App;

namespace Climbrace.Game.Services;

public static class ServiceTemplates
{
    public static void Register() => Templates.Add(GDPRPopup.cPath, ConsentTemplates.Gdpr);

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
