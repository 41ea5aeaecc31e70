using System.ComponentModel;
using System.Security.Cryptography;

namespace Climbrace.Host;

/// <summary>The device's identity and locale, and the application's life cycle.</summary>
public static class Device
{
    private sealed class State
    {
        public AppProcess Process = new();
        public string Version = typeof(Device).Assembly.GetName().Version!.ToString(3);
        public string Language = "en";
        public bool IsPaused;
        public bool IsWindowFocused = true;
        public bool IsCovered;
        public bool IsFocused => IsWindowFocused && !IsCovered;
        public bool IsQuitting;
        public Action? Idle;
    }

    private static readonly Global<State> Current = new(() => new());

    public static AppProcess Process { get => Current.Value.Process; set => Current.Value.Process = value; }

    public static string AppVersion { get => Current.Value.Version; set => Current.Value.Version = value; }

    /// <summary>
    /// The system's locale: a language with an optional region, such as "ko" or "zh-TW". The desktop client sets it at
    /// start-up.
    /// </summary>
    public static string Language { get => Current.Value.Language; set => Current.Value.Language = value; }

    /// <summary>The two-letter region of <see cref="Language"/>, such as "TW"; empty if it has no region.</summary>
    public static string Region => Language.Split('-').Skip(1).FirstOrDefault(tag => tag.Length == 2) ?? "";

    /// <summary>A random ID of 32 hexadecimal digits, stored in the preferences. It survives clearing them.</summary>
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

    /// <summary>Whether the window has the keyboard focus and nothing covers the game.</summary>
    public static bool IsFocused => Current.Value.IsFocused;

    /// <summary>Raised repeatedly while the window is minimised, when no frames run.</summary>
    public static event Action? Idle
    {
        add => Current.Value.Idle += value;
        remove => Current.Value.Idle -= value;
    }

    /// <summary>Called by the frame loop in place of a frame.</summary>
    public static void RaiseIdle() => Current.Value.Idle?.Invoke();

    /// <summary>Notifies the components that the window was minimised or restored.</summary>
    public static void Pause(bool paused)
    {
        if (Current.Value.IsPaused == paused)
            return;
        Current.Value.IsPaused = paused;
        Scenes.World.Broadcast(component => component.Pause(paused));
    }

    /// <summary>Called when the window gains or loses the keyboard focus. Notifies the components.</summary>
    public static void Focus(bool focused) => ChangeFocus(() => Current.Value.IsWindowFocused = focused);

    /// <summary>Takes the focus from the components while the screen of an outside service covers the game.</summary>
    public static void Cover(bool covered) => ChangeFocus(() => Current.Value.IsCovered = covered);

    /// <summary>Calls every <see cref="Component.OnAppQuit"/>, then ends the program after the current frame.</summary>
    public static void Quit()
    {
        NotifyQuit();
        Process.Quit();
    }

    /// <summary>Calls every <see cref="Component.OnAppQuit"/>, then kills the process.</summary>
    public static void Kill()
    {
        NotifyQuit();
        Process.Kill();
    }

    /// <summary>Opens a URL in the default browser. Only http and https are accepted.</summary>
    public static bool OpenUrl(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            Log.Error($"not a web address: {address}");
            return false;
        }

        try
        {
            Process.Open(uri);
            return true;
        }
        catch (Win32Exception ex)
        {
            Log.Error($"no browser for {address}: {ex.Message}");
            return false;
        }
    }

    private static void ChangeFocus(Action change)
    {
        bool wasFocused = IsFocused;
        change();
        if (IsFocused != wasFocused)
            Scenes.World.Broadcast(component => component.Focus(!wasFocused));
    }

    private static void NotifyQuit()
    {
        if (Current.Value.IsQuitting)
            return;
        Current.Value.IsQuitting = true;
        Scenes.World.Broadcast(component => component.Quit());
        Preferences.Flush();
    }
}
