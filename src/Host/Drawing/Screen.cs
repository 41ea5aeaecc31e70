namespace Climbrace.Host;

/// <summary>The area of the window that the game fills, in pixels. Its origin is the lower left corner.</summary>
public static class Screen
{
    private sealed class State
    {
        public int Width = 720;
        public int Height = 1280;
        public float Dpi = 96;
        public bool StaysAwake;
    }

    private static readonly Global<State> Current = new(() => new());

    public static int Width => Current.Value.Width;
    public static int Height => Current.Value.Height;
    public static Vector2 Size => new(Width, Height);

    /// <summary>Pixels per inch; 96 if unknown.</summary>
    public static float Dpi => Current.Value.Dpi;

    /// <summary>Whether the screen saver is suppressed.</summary>
    public static bool StaysAwake { get => Current.Value.StaysAwake; set => Current.Value.StaysAwake = value; }

    /// <summary>Called by the window, between two frames.</summary>
    public static void Resize(int width, int height, float dpi = 96)
    {
        var state = Current.Value;
        state.Width = Math.Max(1, width);
        state.Height = Math.Max(1, height);
        state.Dpi = dpi;
    }
}
