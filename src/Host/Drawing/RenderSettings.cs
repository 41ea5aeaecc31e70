namespace Climbrace.Host;

/// <summary>Scene-wide lighting.</summary>
public static class RenderSettings
{
    private sealed class State
    {
        public Color Ambient = Color.White;
        public float ShadowDistance = 150;
    }

    private static readonly Global<State> Current = new(() => new());

    /// <summary>Tints all world renderers, but not the UI.</summary>
    public static Color Ambient { get => Current.Value.Ambient; set => Current.Value.Ambient = value; }

    /// <summary>Stored only: flat art casts no shadows.</summary>
    public static float ShadowDistance
    {
        get => Current.Value.ShadowDistance;
        set => Current.Value.ShadowDistance = value;
    }
}

/// <summary>
/// A light whose colour is stored only: flat art is lit by <see cref="RenderSettings.Ambient"/> alone.
/// </summary>
public sealed class Light : Component
{
    public Color Color { get; set; } = Color.White;
}
