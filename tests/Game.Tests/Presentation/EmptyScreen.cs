using Climbrace.Game.App;

namespace Climbrace.Game.Tests.Presentation;

/// <summary>An empty canvas with the managers that every screen relies on.</summary>
internal static class EmptyScreen
{
    public static GameAlarm Alarm => GameManager.main.vGameAlarm;

    public static Transform Layer => Scenes.Find("CanvasTransRoot")!.Transform;

    public static void Show()
    {
        Scenes.Place(AppTemplates.Managers());
        Scenes.Place(Ui.Canvas("MainCanvas_Depth0", Ui.Group("CanvasTransRoot").Stretch()));
    }
}
