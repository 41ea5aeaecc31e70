namespace Climbrace.Toolkit;

/// <summary>Sets a UI graphic's colour and alpha independently of each other.</summary>
public static class ColorLib
{
    public static void SetWidgetColor(Graphic pWidget, Color pColor) =>
        pWidget.Color = pColor with { A = pWidget.Color.A };
    public static void SetWidgetAlpha(Graphic pWidget, float pAlpha) =>
        pWidget.Color = pWidget.Color with { A = pAlpha };
}
