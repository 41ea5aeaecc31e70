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
        public bool MaySkipFrames;
        public Action<string>? SaveFrame;
    }

    private static readonly Global<State> Current = new(() => new());

    public static int Width => Current.Value.Width;
    public static int Height => Current.Value.Height;
    public static Vector2 Size => new(Width, Height);

    /// <summary>Pixels per inch; 96 if unknown.</summary>
    public static float Dpi => Current.Value.Dpi;

    /// <summary>Whether the screen saver is suppressed.</summary>
    public static bool StaysAwake { get => Current.Value.StaysAwake; set => Current.Value.StaysAwake = value; }

    /// <summary>
    /// Whether the next frame may begin before the display is ready for it. Frames that the display cannot show are then
    /// not drawn. For loading, which otherwise mostly waits between its steps.
    /// </summary>
    public static bool MaySkipFrames { get => Current.Value.MaySkipFrames; set => Current.Value.MaySkipFrames = value; }

    /// <summary>Set by the renderer: writes the current frame to a PNG file.</summary>
    internal static Action<string>? SaveFrame { get => Current.Value.SaveFrame; set => Current.Value.SaveFrame = value; }

    /// <summary>
    /// Saves the current frame as a PNG file beside the preferences, or in the temporary folder if they are not
    /// stored. A failure is logged.
    /// </summary>
    public static void SaveScreenshot(string fileName)
    {
        string file = Path.Combine(Preferences.Folder ?? Path.GetTempPath(), fileName);
        if (SaveFrame is not { } save)
        {
            Log.Error($"cannot save {file}: there is no renderer");
            return;
        }

        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            save(file);
            Log.Info($"saved {file}");
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            Log.Error($"cannot save {file}: {ex.Message}");
        }
    }

    /// <summary>Called by the window, between two frames.</summary>
    public static void Resize(int width, int height, float dpi = 96)
    {
        var state = Current.Value;
        state.Width = Math.Max(1, width);
        state.Height = Math.Max(1, height);
        state.Dpi = dpi;
    }
}
