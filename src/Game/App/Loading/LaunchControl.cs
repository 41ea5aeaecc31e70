namespace Climbrace.Game.App;

/// <summary>The first scene. It waits for the backend, then opens the story (first run) or the loading scene.</summary>
public sealed class LaunchControl : Component
{
    // A backend that answers sooner than this needs no explanation.
    private const double cWaitNoticeDelay = .5;

    public SceneObject vLogo = null!;
    public SceneObject vGameName = null!;
    public SceneObject vWaitNotice = null!;

    protected override void OnCreate() => this.CheckLinks([vLogo, vGameName, vWaitNotice]);

    protected override void OnStart() => Run(_Launch());

    private IEnumerator _Launch()
    {
        var options = LaunchOptions.main;
        if (options.aIsAutoplay)
            Scenes.Keep(Scenes.Place(new SceneObject("MenuAutoPlayer").With(new MenuAutoPlayer())).Object);
        var notice = RunLater(() => vWaitNotice.Active = true, cWaitNoticeDelay);
        yield return null; // the emblem appears before any sheet or font is read
        vGameName.Active = true;
        yield return null;
        WindowBackdrop.Sky = new("Sky"); // each race replaces it with its own
        WindowBackdrop.Sky.SetTexture("_sky0", Ui.SpriteAt("Block/Sky_Day"));
        bool isDataLoaded = GamePatchManager.LoadRootDataTables();
        yield return options.aServer;
        notice.Stop();
        vWaitNotice.Active = false;

        if (!isDataLoaded || options.aServer is { IsCompletedSuccessfully: false })
            GamePatchManager.NoticeErrorAppQuit();
        else
        {
            vLogo.Active = false; // the loading screen has one too, and the cross-fade would show both
            Scenes.Load(Preferences.Has(StoryMgr.cIsPlayedKey) ? "Loading" : "Story");
        }
    }
}
