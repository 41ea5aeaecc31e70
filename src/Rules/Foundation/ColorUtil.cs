namespace Climbrace.Rules.Foundation;

/// <summary>Creates colours from channels of 0 to 255, as the sheets store them. Values are not clamped.</summary>
public static class ColorUtil
{
    private const float cColor256Scale = .003921569f;

    public static Color Color4ub(int pRed, int pGreen, int pBlue, int pAlpha) =>
        new(pRed * cColor256Scale, pGreen * cColor256Scale, pBlue * cColor256Scale, pAlpha * cColor256Scale);

    public static Color Color3ub(int pRed, int pGreen, int pBlue) => Color4ub(pRed, pGreen, pBlue, 0) with { A = 1 };

    public static void SetAlpha(ref Color rColor, float pAlpha) => rColor = rColor with { A = pAlpha };
}
