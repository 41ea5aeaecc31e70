namespace Climbrace.Host;

/// <summary>The part of the window that the game fills, in pixels. Its origin, also that of pointers, is at the bottom left.</summary>
public static class Screen
{
    private sealed class State
    {
        public int Width = 720, Height = 1280;
        public float Dpi = 96;
        public bool StaysAwake;
    }

    private static readonly Global<State> Current = new(() => new());

    public static int Width => Current.Value.Width;
    public static int Height => Current.Value.Height;
    public static Vector2 Size => new(Width, Height);

    /// <summary>Pixels an inch; 96 when the device does not know.</summary>
    public static float Dpi => Current.Value.Dpi;

    /// <summary>Whether the device may not darken it while nobody touches it.</summary>
    public static bool StaysAwake { get => Current.Value.StaysAwake; set => Current.Value.StaysAwake = value; }

    /// <summary>Called by the window, between two frames.</summary>
    public static void Resize(int width, int height, float dpi = 96)
    {
        var state = Current.Value;
        (state.Width, state.Height, state.Dpi) = (Math.Max(1, width), Math.Max(1, height), dpi);
    }
}
