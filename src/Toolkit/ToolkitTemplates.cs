/*
 * Builds the entry screen of a developer toolkit and registers it with the demo scenes that it
 * opens. Register hands functions to Scenes, so a scene's nodes are built when its function is
 * called. The list scene turns cDemos into buttons in two columns, and each button loads the scene
 * named in its entry. An entry therefore works only if its scene name is registered too, so a new
 * demo needs both a line in cDemos and a registration.
 */
namespace Climbrace.Toolkit;

/// <summary>Registers the developers' demo scenes, in English only: <c>./play --scene Toolkit</c>.</summary>
public static class ToolkitTemplates
{
    public const string cListScene = "Toolkit";

    private const string cWidgetScene = "Widgets";

    /// <summary>The caption of each entry of the list, and the scene that it opens.</summary>
    public static readonly (string Caption, string Scene)[] cDemos =
    [
        ("The game's widgets", cWidgetScene),
        ("Cameras", CameraDemo.cScene),
        ("Stick and curtain", StickDemo.cScene),
        ("Sliders and lists", SliderDemo.cScene),
        ("Debug", DebugDemo.cScene),
        ("Buttons", ButtonDemo.cScene),
        ("Labels and motion", MotionDemo.cScene),
        ("HUD and effects", HudDemo.cScene),
        ("Assets", AssetDemo.cScene),
        ("Network", NetworkDemo.cScene),
        ("SDK sample menus", LXMenuScript.cScene),
        ("SDK sample panels", SdkSampleTemplates.cExampleScene),
    ];

    public static void Register()
    {
        Scenes.Add(cListScene, () => [_List()]);
        // Catalogue.Scene() supplies the widgets, and the way back to the list is appended here as
        // a canvas of its own.
        Scenes.Add(cWidgetScene, () => [.. Catalogue.Scene(), _BackToList()]);
        Scenes.Add(CameraDemo.cScene, CameraDemo.Scene);
        Scenes.Add(StickDemo.cScene, StickDemo.Scene);
        Scenes.Add(SliderDemo.cScene, SliderDemo.Scene);
        Scenes.Add(DebugDemo.cScene, DebugDemo.Scene);
        Scenes.Add(ButtonDemo.cScene, ButtonDemo.Scene);
        Scenes.Add(MotionDemo.cScene, MotionDemo.Scene);
        Scenes.Add(HudDemo.cScene, HudDemo.Scene);
        Scenes.Add(AssetDemo.cScene, AssetDemo.Scene);
        Scenes.Add(NetworkDemo.cScene, NetworkDemo.Scene);
        Templates.Add("Prefabs0/System/Sound", Sound.Template);
        // The two SDK entries of cDemos have no Scenes.Add above, so the list relies on this call
        // for them.
        SdkSampleTemplates.Register();
    }

    private static Canvas _BackToList() => Ui.Canvas("Navigation",
        Ui.BackButton(() => Scenes.Load(cListScene)).Scaled(.8f).At(-298, 500));

    private static Canvas _List()
    {
        INode[] buttons = [.. cDemos.Select(demo => DemoUi.Button(demo.Caption, () => Scenes.Load(demo.Scene)))];
        // Rounds up, so the left column takes the odd button: 12 entries give 6 and 6, 13 would
        // give 7 and 6.
        int half = (buttons.Length + 1) / 2;
        const float x = Theme.ButtonWidth / 2 + 8;
        return Ui.Canvas(Theme.MainCanvas,
            Ui.Background("Background", "LobbyStage/panorama"),
            Ui.Ribbon("Title", width: 440, Ui.Text("Text", cListScene, Theme.Title)).Anchor(.5f, 1).At(0, -56),
            Ui.Text("Purpose", "Tested general-purpose components for further screens and tools", Theme.Label)
                .Boxed(Theme.PopupWidth, lines: 2).Anchor(.5f, 1).At(0, -150),
            Ui.Column("LeftDemos", spacing: 16, buttons[..half]).At(-x, -40),
            Ui.Column("RightDemos", spacing: 16, buttons[half..]).At(x, -40));
    }
}
