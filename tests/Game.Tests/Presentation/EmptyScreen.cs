using Climbrace.Game.App;

namespace Climbrace.Game.Tests.Presentation;

/// <summary>A screen with nothing on it, and what every screen can count on.</summary>
internal static class EmptyScreen
{
    public static GameAlarm Alarm => GameManager.main.vGameAlarm;

    /// <summary>Where popups lie.</summary>
    public static Transform Layer => Scenes.Find("CanvasTransRoot")!.Transform;

    public static void Show()
    {
        Scenes.Place(AppTemplates.Managers());
        Scenes.Place(Ui.Canvas("MainCanvas_Depth0", Ui.Group("CanvasTransRoot").Stretch()));
    }
}
