using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace Climbrace.Desktop;

/// <summary>Works around the peculiarities of Linux desktops. On other systems, its methods have no effect.</summary>
internal static unsafe class LinuxDesktop
{
    /// <summary>Call it before SDL is initialised.</summary>
    /// <exception cref="NotSupportedException">A library that Skia needs is missing.</exception>
    public static void Prepare()
    {
        if (!OperatingSystem.IsLinux())
            return;
        AllocateTexturesSeparately();
        SkipMissingSessionBus();
        SDL_SetHint(SDL_HINT_VIDEO_FORCE_EGL, "1"); // without a GLX driver, X11 would abort the process
        if (Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is null)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11"); // probing Wayland would only print errors
        if (IsMissing("libfontconfig.so.1"))
            throw new NotSupportedException("the library libfontconfig is missing");
    }

    /// <summary>Returns the first library that the session's kind of display needs and the system lacks, or null.</summary>
    public static string? FindMissingLibrary()
    {
        string[] libraries = Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null
            ? ["libX11.so.6"]
            : ["libwayland-client.so.0", "libwayland-cursor.so.0", "libwayland-egl.so.1", "libxkbcommon.so.0"];
        return OperatingSystem.IsLinux() ? libraries.FirstOrDefault(IsMissing)?.Split('.')[0] : null;
    }

    /// <summary>
    /// Requests the pixel format of an X11 screen that has an unusual one, such as 16 bits on a remote desktop. With EGL,
    /// SDL would choose another one. Call it before the window is created.
    /// </summary>
    public static void MatchScreenColors()
    {
        if (SDL_GetCurrentVideoDriver() != "x11" || GetScreenDepth() == 24)
            return;
        SDL_SetHint(SDL_HINT_VIDEO_FORCE_EGL, "0");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_RED_SIZE, 5);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_GREEN_SIZE, 5);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_BLUE_SIZE, 5);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_ALPHA_SIZE, 0);
    }

    /// <summary>Breaks the lines of a message box: neither Zenity nor SDL's own box for X11 does.</summary>
    public static string WrapMessage(string text)
    {
        const string blankNearColumn80 = "(?=.{80})(.{1,80}) ";
        return OperatingSystem.IsLinux() ? Regex.Replace(text, blankNearColumn80, "$1\n") : text;
    }

    /// <summary>Returns the gaps to the system that rasterised sprites leave in glibc's heap.</summary>
    public static void TrimHeap()
    {
        if (NativeLibrary.TryLoad("libc.so.6", out nint glibc))
            _ = ((delegate* unmanaged<nuint, int>)NativeLibrary.GetExport(glibc, "malloc_trim"))(0);
    }

    /// <summary>
    /// Makes glibc return freed textures to the system. A software OpenGL driver allocates them with malloc, which by
    /// default moves such large blocks to the heap after the first one is freed. There they leave gaps that stay resident.
    /// </summary>
    private static void AllocateTexturesSeparately()
    {
        const int mmapThreshold = -3; // M_MMAP_THRESHOLD
        const int bytes = 1 << 20;
        if (NativeLibrary.TryLoad("libc.so.6", out nint glibc))
            _ = ((delegate* unmanaged<int, int, int>)NativeLibrary.GetExport(glibc, "mallopt"))(mmapThreshold, bytes);
    }

    /// <summary>
    /// Without a session bus, SDL would run a program to start one, and read from a pipe until that program ends. A backend
    /// that is started at the same moment inherits the pipe, and SDL would wait forever.
    /// </summary>
    private static void SkipMissingSessionBus()
    {
        const string address = "DBUS_SESSION_BUS_ADDRESS";
        string defaultBus = Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/", "bus");
        if (Environment.GetEnvironmentVariable(address) is null && !File.Exists(defaultBus))
            SDL_setenv_unsafe(address, "disabled:", overwrite: 1);
    }

    /// <summary>Significant bits per pixel; for ten bits per colour, SDL includes the two unused ones.</summary>
    private static int GetScreenDepth()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetPrimaryDisplay());
        return mode == null ? 24 : SDL_BITSPERPIXEL(mode->format);
    }

    private static bool IsMissing(string library) => !NativeLibrary.TryLoad(library, out _);
}
