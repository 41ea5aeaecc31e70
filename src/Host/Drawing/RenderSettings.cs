namespace Climbrace.Host;

/// <summary>The light of the whole scene.</summary>
public static class RenderSettings
{
    private sealed class State
    {
        public Color Ambient = Color.White;
        public float ShadowDistance = 150;
    }

    private static readonly Global<State> Current = new(() => new());

    /// <summary>Colours all renderers of the world, but not the interface.</summary>
    public static Color Ambient { get => Current.Value.Ambient; set => Current.Value.Ambient = value; }

    /// <summary>Only kept: flat art throws no shadows.</summary>
    public static float ShadowDistance { get => Current.Value.ShadowDistance; set => Current.Value.ShadowDistance = value; }
}

/// <summary>A lamp. Only its colour is kept: flat art is lit by <see cref="RenderSettings.Ambient"/> alone.</summary>
public sealed class Light : Component
{
    public Color Color { get; set; } = Color.White;
}
