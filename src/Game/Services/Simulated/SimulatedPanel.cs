namespace Climbrace.Game.Services;

/// <summary>
/// A screen of a simulated outside service. Like a real service's own window, it covers the whole game and outlives
/// scene changes. The back key closes it.
/// </summary>
public class SimulatedPanel : PopUpManagerObject
{
    private const int cCanvasOrder = 100;

    private static readonly Global<Canvas> sLayer = new(_CreateLayer);

    public SimulatedPanel() => vSetTransformActive = false;

    public static T Open<T>(T pPanel) where T : SimulatedPanel => Scenes.Place(pPanel, sLayer.Value.Transform);

    /// <summary>
    /// For a routine to yield. It ends however the panel is closed, before a frame shows what is behind the panel.
    /// </summary>
    public WaitUntil UntilClosed() => new(() => IsDestroyed || Object.IsPendingDestroy);

    private static Canvas _CreateLayer()
    {
        var layer = Ui.Canvas("SimulatedServices");
        layer.Order = cCanvasOrder;
        Scenes.Keep(Scenes.Place(layer).Object);
        return layer;
    }
}
