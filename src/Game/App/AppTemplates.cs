/*
 * Registers scenes and a notice under the names by which they are found, and builds the tree of
 * long-lived managers. Register only fills the tables of templates. Managers returns the root
 * objects, one of which comes from GameManager, where the parent gets a field for each direct
 * child and some children get a reference back.
 */
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using Climbrace.Game.Tutorial;

namespace Climbrace.Game.App;

public static class AppTemplates
{
    public static void Register()
    {
        // If no scene is asked for, the first of Scenes.Names is loaded, so the order of
        // registration can matter.
        Scenes.Add("Launch", LoadingTemplates.Launch);
        Scenes.Add("Story", StoryTemplates.Story);
        Scenes.Add("Loading", LoadingTemplates.Loading);
        Scenes.Add(DataErrorControl.cSceneName, LoadingTemplates.DataError);
        Scenes.Add(ProfileInUseControl.cSceneName, LoadingTemplates.ProfileInUse);
        Scenes.Add("GameTip", TipTemplates.GameTip);
        Templates.Add(PushStateInfo.cPath, LoadingTemplates.PushNotice);
    }

    /// <summary>The singletons that all scenes rely on. They survive scene changes; duplicates are destroyed.</summary>
    public static INode[] Managers() =>
    [
        GameManager(),
        PresentationTemplates.SoundManager(),
        new SceneObject("PopUpManager").With(new PopUpManager()),
    ];

    /// <summary>The root object. Each manager has its own child, because they are activated separately.</summary>
    public static GameManager GameManager()
    {
        // Made before its children, because several of them take a reference to it.
        var manager = new GameManager();
        // Each assignment sets the manager's field and passes the same component on as a child.
        // Arguments are evaluated from left to right, so HttpNetwork is called when vUserData is
        // set but vLogger is not yet.
        return new SceneObject("GameManager",
                manager.vPatchMgr = _Child(new GamePatchManager { vVersionConfig = new() }),
                manager.vUserData = _Child(new GameUserData { vManager = manager }),
                manager.vGameShopData = _Child(new GameShopData { vManager = manager }),
                manager.vHttpNetwork = NetworkTemplates.HttpNetwork(manager),
                manager.vLogger = _Child(new GameLogger()),
                manager.vDuduPlus = _Child(new GameDuduPlus { vManager = manager }),
                manager.vFyber = ServiceTemplates.Ads(manager),
                manager.vGamePlatform = _Child(new GamePlatform()).WithChildren(
                    _Child(new GameGuest()),
                    ServiceTemplates.Facebook(manager),
                    _Child(new GameBot())),
                manager.vGameAlarm = _Child(new GameAlarm()),
                manager.vAnalytics = ServiceTemplates.Analytics(manager),
                manager.vDodoRuva = _Child(new GameDodoRuva { vDevice = DeviceSimulator.get }),
                manager.vGameCenter = ServiceTemplates.Achievements(manager),
                manager.vLocalNotificationMgr = _Child(new LocalNotificationMgr()),
                manager.vTutorialMgr = _Child(new TutorialManager()))
            .With(manager);
    }

    /// <summary>
    /// Names the object after the component's type and returns the component, so that the caller
    /// can assign it to a field.
    /// </summary>
    private static T _Child<T>(T pManager) where T : Component => new SceneObject(typeof(T).Name).With(pManager);
}
