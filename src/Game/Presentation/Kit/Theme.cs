namespace Climbrace.Game.Presentation;

/// <summary>The colours, font sizes, dimensions and layer names that all screens share.</summary>
public static class Theme
{
    // Palette. Text is white with a dark outline unless one of these applies.

    /// <summary>As a tint, it leaves the colours of a sprite unchanged.</summary>
    public const string White = "#ffffff";

    /// <summary>For outlines, and for text on light surfaces: see <see cref="GameUi.OnLightSurface"/>.</summary>
    public const string Ink = "#43283f";

    /// <summary>The colour for amounts of gold, and for the most important value on a screen.</summary>
    public const string Gold = "#ffcf3f";

    /// <summary>The colour for amounts of diamonds.</summary>
    public const string Diamond = "#a9f0ff";

    /// <summary>The colour for prizes and bonuses.</summary>
    public const string Prize = "#b5f000";

    /// <summary>The colour for a good state, such as "online" or "completed".</summary>
    public const string Success = "#8fe36a";

    /// <summary>The colour for warnings, and for prices that the player cannot afford.</summary>
    public const string Danger = "#ff6f72";

    /// <summary>The colour for captions and explanations.</summary>
    public const string Secondary = "#cfc6f5";

    /// <summary>The colour for minor details and inactive entries.</summary>
    public const string Muted = "#b9b0e8";

    /// <summary>The background of a full-screen menu.</summary>
    public const string MenuBackground = "#3b326e";

    /// <summary>The darkness around a tutorial's spotlight.</summary>
    public const string Shade = "#1d1638";

    // Accents for text on light surfaces.
    public const string GoldOnLight = "#8a4b00";
    public const string DiamondOnLight = "#0b5f85";
    public const string SuccessOnLight = "#1f6b2a";

    /// <summary>The opacity of disabled controls and locked content.</summary>
    public const float DisabledAlpha = .55f;

    /// <summary>The opacity of a disabled button's label, which must stay legible. The sprite shows the state.</summary>
    public const float DisabledLabelAlpha = .8f;

    // Font sizes, in canvas units. No text is smaller than Small.
    public const float Title = 40;
    public const float Heading = 32;
    public const float Body = 28;
    public const float Label = 24;
    public const float Small = 20;

    // Dimensions, in canvas units.
    public const float ScreenWidth = 720;
    public const float Margin = 24;
    public const float ContentWidth = ScreenWidth - 2 * Margin;
    public const float PopupWidth = 622;
    public const float ButtonWidth = 282;
    public const float ButtonHeight = 94;
    public const float TouchTarget = 88;

    // Layers. Code finds these scene objects by name.
    public const string MainCanvas = "MainCanvas_Depth0";
    public const string PopupLayer = "CanvasTransRoot";

    /// <summary>The box height that one line needs in every language; Thai and Hindi have the tallest lines.</summary>
    public static float LineHeight(float pFontSize) => MathF.Ceiling(pFontSize * 1.33f);
}
