using System.ComponentModel;
using System.Security.Cryptography;

namespace Climbrace.Host;

/// <summary>The machine and the program on it.</summary>
public static class Device
{
    private sealed class State
    {
        public AppProcess Process = new();
        public string Version = typeof(Device).Assembly.GetName().Version!.ToString(3), Language = ReadLanguage();
        public bool IsPaused, IsFocused = true, IsQuitting;
    }

    private static readonly Global<State> Current = new(() => new());

    public static AppProcess Process { get => Current.Value.Process; set => Current.Value.Process = value; }

    public static string AppVersion { get => Current.Value.Version; set => Current.Value.Version = value; }

    /// <summary>What the player's system speaks, like "ko" or "zh-TW".</summary>
    public static string Language { get => Current.Value.Language; set => Current.Value.Language = value; }

    /// <summary>32 hexadecimal digits, drawn once and kept with the preferences, also when those are emptied.</summary>
    public static string Id
    {
        get
        {
            if (Preferences.GetText(Preferences.DeviceKey) == "")
            {
                Preferences.SetText(Preferences.DeviceKey, RandomNumberGenerator.GetHexString(32, lowercase: true));
                Preferences.Flush();
            }
            return Preferences.GetText(Preferences.DeviceKey);
        }
    }

    /// <summary>The window was minimised or hidden, or is back. Losing the keyboard is no pause.</summary>
    public static void Pause(bool paused)
    {
        if (Current.Value.IsPaused == paused)
            return;
        Current.Value.IsPaused = paused;
        Scenes.World.Broadcast(one => one.Pause(paused));
    }

    /// <summary>The window got or lost the keyboard.</summary>
    public static void Focus(bool focused)
    {
        if (Current.Value.IsFocused == focused)
            return;
        Current.Value.IsFocused = focused;
        Scenes.World.Broadcast(one => one.Focus(focused));
    }

    /// <summary>Ends the program after this frame. All <see cref="Component.OnAppQuit"/> run inside the call.</summary>
    public static void Quit()
    {
        NotifyQuit();
        Process.Quit();
    }

    /// <summary>Ends the program at once, but not before all <see cref="Component.OnAppQuit"/> ran.</summary>
    public static void Kill()
    {
        NotifyQuit();
        Process.Kill();
    }

    /// <summary>Shows a page in the player's browser. Anything but http and https is refused.</summary>
    public static bool OpenUrl(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            Log.Error($"no address for a browser: {address}");
            return false;
        }

        try
        {
            Process.Open(uri);
            return true;
        }
        catch (Win32Exception fault)
        {
            Log.Error($"no browser for {address}: {fault.Message}");
            return false;
        }
    }

    private static void NotifyQuit()
    {
        if (Current.Value.IsQuitting)
            return;
        Current.Value.IsQuitting = true;
        Scenes.World.Broadcast(one => one.Quit());
        Preferences.Flush();
    }

    /// <summary>The process itself runs in the invariant culture and no longer knows.</summary>
    private static string ReadLanguage()
    {
        foreach (string name in (string[])["LC_ALL", "LC_MESSAGES", "LANG"])
            if (Environment.GetEnvironmentVariable(name) is { Length: > 0 } value)
                return value.Split('.', '@')[0].Replace('_', '-') is var language and not ("C" or "POSIX") ? language : "en";
        return "en";
    }
}
