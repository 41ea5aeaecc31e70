namespace Climbrace.Game.Foundation;

/// <summary>Changes the colour of an interface part without its opacity, and the other way round.</summary>
public static class ColorLib
{
    public static void SetWidgetColor(Graphic pWidget, Color pColor) => pWidget.Color = pColor with { A = pWidget.Color.A };
    public static void SetWidgetAlpha(Graphic pWidget, float pAlpha) => pWidget.Color = pWidget.Color with { A = pAlpha };
}
