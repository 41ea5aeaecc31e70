using Climbrace.Game.LobbyNet;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using Climbrace.Game.Tutorial;

namespace Climbrace.Game.App;

public static class AppTemplates
{
    public static void Register()
    {
        Scenes.Add("Launch", Launch);
        Scenes.Add("GameTip", TipTemplates.GameTip);
    }

    /// <summary>Where the client starts.</summary>
    public static INode[] Launch()
    {
        var launcher = new RaceLauncher();
        return
        [
            .. Managers(),
            TitleTemplates.Title(launcher),
            Ui.Canvas(Theme.PopupLayer, NetworkTemplates.NetworkStatus()).With(launcher),
        ];
    }

    /// <summary>What every scene counts on. They stay from the first one on.</summary>
    public static INode[] Managers() =>
    [
        GameManager(),
        PresentationTemplates.SoundManager(),
        new SceneObject("PopUpManager").With(new PopUpManager()),
        new SceneObject("GameSocketNetwork").With(new GameSocketNetwork()),
    ];

    public static GameManager GameManager()
    {
        // Until there are scenes for them, the first one stands for the loading scene and shows how a match ended.
        var manager = new GameManager { vLoadingSceneName = "Launch", vBattleMatchingSceneName = "Launch" };
        return new SceneObject("GameManager",
                manager.vPatchMgr = new SceneObject("GamePatchManager").With(new GamePatchManager { vVersionConfig = new() }),
                manager.vUserData = new SceneObject("GameUserData").With(new GameUserData { vManager = manager }),
                manager.vGameShopData = new SceneObject("GameShopData").With(new GameShopData { vManager = manager }),
                manager.vHttpNetwork = NetworkTemplates.HttpNetwork(manager),
                manager.vLogger = new SceneObject("GameLogger").With(new GameLogger()),
                manager.vDuduPlus = new SceneObject("GameDuduPlus").With(new GameDuduPlus { vManager = manager }),
                manager.vGamePlatform = new SceneObject("GamePlatform", new SceneObject("GameGuest").With(new GameGuest()))
                    .With(new GamePlatform()),
                manager.vGameAlarm = new SceneObject("GameAlarm").With(new GameAlarm()),
                manager.vAnalytics = ServiceTemplates.Analytics(manager),
                manager.vTutorialMgr = new SceneObject("TutorialManager").With(new TutorialManager()))
            .With(manager);
    }
}
