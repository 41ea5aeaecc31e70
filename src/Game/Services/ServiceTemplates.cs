using Climbrace.Game.App;

namespace Climbrace.Game.Services;

public static class ServiceTemplates
{
    public static GameAnalytics Analytics(GameManager pManager)
    {
        var file = new SceneObject("GameAnalytics").With(new AnalyticsFile());
        return file.With(new GameAnalytics { vManager = pManager, vSink = file });
    }
}
