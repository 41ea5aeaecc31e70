using System.Diagnostics;
using System.Runtime.InteropServices;
using Climbrace.Host;
using SDL;
using static SDL.SDL3;

namespace Climbrace.Desktop;

/// <summary>
/// Keeps the game from hanging when the Wayland session ends. SDL then asks the game to quit, but could wait forever for
/// the display in a last frame: Wayland no longer delivers the event that ends the wait, even if it has already arrived.
/// </summary>
internal sealed unsafe partial class WaylandSession : IDisposable
{
    private readonly nint _display;
    private readonly Timer _watch;
    private volatile bool _isSwapping;
    private int _secondsStuck;

    private WaylandSession(nint display)
    {
        _display = display;
        _watch = new(_ => EndIfStuck(), null, dueTime: 1000, period: 1000);
    }

    private bool HasEnded => GetError(_display) != 0;

    /// <summary>The session that shows the window; null on other systems.</summary>
    public static WaylandSession? Of(SDL_Window* window)
    {
        nint display = SDL_GetPointerProperty(
            SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WAYLAND_DISPLAY_POINTER, 0);
        return display == 0 ? null : new(display);
    }

    /// <summary>Shows the finished frame, unless the session has ended.</summary>
    public void SwapWindow(SDL_Window* window)
    {
        if (HasEnded)
            return;
        _isSwapping = true;
        SDL_GL_SwapWindow(window);
        _isSwapping = false;
    }

    /// <summary>
    /// Called once a second on another thread. If the session ends during the swap, only the end of the process releases
    /// the profile.
    /// </summary>
    private void EndIfStuck()
    {
        _secondsStuck = _isSwapping && HasEnded ? _secondsStuck + 1 : 0;
        if (_secondsStuck < 3)
            return;
        Preferences.Flush();
        Process.GetCurrentProcess().Kill();
    }

    [LibraryImport("libwayland-client.so.0", EntryPoint = "wl_display_get_error")]
    private static partial int GetError(nint display);

    public void Dispose() => _watch.Dispose();
}
