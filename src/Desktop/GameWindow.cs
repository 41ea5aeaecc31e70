using Climbrace.Host;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Climbrace.Desktop;

/// <summary>An SDL window with an OpenGL framebuffer. Main thread only.</summary>
internal sealed unsafe partial class GameWindow : IGameWindow
{
    // In nanoseconds. Slightly under 1/60 s, so that vertical sync sets the pace where it is available.
    private const ulong MaxFrameTime = 1_000_000_000 / 61;

    // In nanoseconds. Keeps a game that waits for the network from using a whole core.
    private const ulong SkippedFrameTime = 250_000;

    private const int MinWidth = 270, MinHeight = 480; // below this, text is unreadable
    private const string LobbyScene = "BattleLobby";
    private const int TitleBar = 40; // the approximate height of a window's title bar

    // Names for glGetString. Versions are followed by the driver's own text.
    private const uint GlRenderer = 0x1F01, GlVersion = 0x1F02, GlShadingLanguageVersion = 0x8B8C;

    // The game is designed for portrait phones; other aspect ratios are letterboxed.
    private const float MaxAspect = 9 / 16f;
    private const float MinAspect = 9 / 20f;

    // Parts of the names by which OpenGL drivers that draw on the CPU identify themselves.
    private static readonly string[] SoftwareDrivers =
        ["llvmpipe", "softpipe", "SwiftShader", "Software", "Microsoft Basic"];

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _gl;
    private readonly GRGlInterface _glFunctions;
    private readonly GRContext _gpu;
    private readonly FrameRenderer _renderer;
    private readonly bool _isSoftwareDriver;
    private readonly WaylandSession? _wayland;
    private GRBackendRenderTarget? _target;
    private SKSurface? _surface;
    private SKRectI _area; // the part of the window that the game fills
    private int _width;
    private int _height;
    private ulong _lastFrame;
    private Task _writing = Task.CompletedTask;

    /// <param name="size">In the display's units. The default has the same visible size on every display.</param>
    /// <exception cref="NotSupportedException">There is no display or no usable OpenGL driver.</exception>
    public GameWindow(string title, (int Width, int Height)? size)
    {
        StartVideo(title);
        _window = CreateWindow(title, size);
        _gl = _window == null ? null : CreateContext(_window);
        if (_gl == null)
            throw new NotSupportedException($"OpenGL 2.1 is not available ({SDL_GetError()})");
        SDL_GL_SetSwapInterval(1);
        _wayland = WaylandSession.Of(_window);
        SetIcon();

        _glFunctions = GRGlInterface.CreateOpenGl(FindGlFunction);
        // Below GLSL 1.30, Skia's shaders that draw paths through the stencil buffer do not compile. Large letters are paths.
        _gpu = GRContext.CreateGl(_glFunctions, new() { AvoidStencilBuffers = GetShaderLevel() < 13 })
            ?? throw new NotSupportedException($"OpenGL 2.1 is required, but the driver has {GetGlString(GlVersion)}");
        SyncSize();
        _renderer = new(_gpu);

        Device.Process = new DesktopProcess();
        Hardware.Graphics = DescribeGraphics();
        _isSoftwareDriver = SoftwareDrivers.Any(
            name => Hardware.Graphics.DeviceName.Contains(name, StringComparison.OrdinalIgnoreCase));
        Scenes.Loaded += CollectGarbage;
    }

    public bool IsOpen { get; private set; } = true;
    public bool IsHidden { get; private set; }

    /// <summary>The mode of the display that the window is on; empty if it is unknown.</summary>
    private SDL_DisplayMode DisplayMode
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
            return mode == null ? default : *mode;
        }
    }

    /// <summary>
    /// In nanoseconds. On a display above 60 Hz it is slightly under the time between two refreshes, because at any other
    /// pace some frames would be shown longer than others. A software driver is too slow for more than 60 Hz.
    /// </summary>
    private ulong FrameTime => !_isSoftwareDriver && DisplayMode.refresh_rate is > 60 and var rate
        ? (ulong)(MaxFrameTime * 60 / rate)
        : MaxFrameTime;

    /// <summary>The back buffer's canvas.</summary>
    internal SKCanvas Canvas => _surface!.Canvas;

    /// <summary>Reports a failed start in a message box, for players who have no terminal. It needs no window.</summary>
    public static void ShowError(string reason)
    {
        const SDL_MessageBoxFlags type = SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR;
        string text = $"The game cannot start: {reason}";
        if (!SDL_ShowSimpleMessageBox(type, "Climbrace", LinuxDesktop.WrapMessage(text), null))
            Device.Process.Notify("Climbrace", text); // on Wayland, SDL needs Zenity or Xwayland for its box
    }

    public void Show()
    {
        if (Screen.MaySkipFrames && SDL_GetTicksNS() - _lastFrame < MaxFrameTime)
        {
            SDL_DelayNS(SkippedFrameTime);
            return;
        }

        SyncSize();
        if (SDL_ScreenSaverEnabled() == Screen.StaysAwake)
            _ = Screen.StaysAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
        Draw(Canvas);
        Present();

        ulong frameTime = FrameTime;
        ulong spent = SDL_GetTicksNS() - _lastFrame;
        if (spent < frameTime)
            SDL_DelayPrecise(frameTime - spent);
        _lastFrame = SDL_GetTicksNS();
    }

    /// <summary>Renders the current frame to the window's canvas, or to another one on the same GPU context.</summary>
    internal void Draw(SKCanvas canvas) => _renderer.Draw(canvas, new(_area.Left, _area.Top));

    internal void Present()
    {
        _gpu.Flush();
        if (_wayland is null)
            SDL_GL_SwapWindow(_window);
        else
            _wayland.SwapWindow(_window);
    }

    /// <summary>Blocks until the driver has finished rendering, so that benchmarks include its time.</summary>
    internal void Finish() => _gpu.Flush(submit: true, synchronous: true);

    public void Save(string file)
    {
        _writing.Wait();
        Draw(Canvas); // the back buffer's content is undefined after a swap
        using var image = _surface!.Snapshot(_area);
        var pixels = image.ToRasterImage(true); // an image on the GPU cannot be encoded
        _writing = Task.Run(() =>
        {
            using (pixels)
                ImageFile.Write(pixels, file);
        });
    }

    private static void StartVideo(string title)
    {
        LinuxDesktop.Prepare();
        SDL_SetAppMetadata(title, null, title); // the name in the volume mixer, and the window's class on Linux
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that focuses the window counts too
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // report a touch once, not also as a mouse event
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NotSupportedException(LinuxDesktop.FindMissingLibrary() is { } library
                ? $"the library {library} is missing"
                : $"there is no display ({SDL_GetError()})");
    }

    /// <summary>Returns null if there is no OpenGL driver; <see cref="SDL_GetError"/> has the reason.</summary>
    private static SDL_Window* CreateWindow(string title, (int Width, int Height)? size)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8); // Skia needs it for clipping
        LinuxDesktop.MatchScreenColors();
        float scale = GetUnitScale();
        var (width, height) = size
            ?? ((int)(IGameWindow.DefaultWidth * scale), (int)(IGameWindow.DefaultHeight * scale));
        FitScreen(ref width, ref height);
        const ulong flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_HIGH_PIXEL_DENSITY;
        var window = SDL_CreateWindow(title, width, height, (SDL_WindowFlags)flags);
        if (window != null)
            SDL_SetWindowMinimumSize(
                window, Math.Min(width, (int)(MinWidth * scale)), Math.Min(height, (int)(MinHeight * scale)));
        return window;
    }

    /// <summary>Returns null if the driver has neither the requested version of OpenGL nor 2.1.</summary>
    private static SDL_GLContextState* CreateContext(SDL_Window* window)
    {
        var context = SDL_GL_CreateContext(window);
        if (context != null)
            return context;
        // Many older graphics chips lack OpenGL 3.3, but Skia also draws with 2.1. That version has no profiles.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 2);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 1);
        return SDL_GL_CreateContext(window);
    }

    private static nint FindGlFunction(string name)
    {
        // GLX returns a pointer for any name, and Skia would call EGL functions that do not exist.
        if (name.StartsWith("egl"))
            return 0;
        // Some functions had this suffix before they became part of a later version than the driver's.
        return SDL_GL_GetProcAddress(name) is not 0 and var function ? function : SDL_GL_GetProcAddress($"{name}ARB");
    }

    private static string GetGlString(uint name) =>
        TextOf(((delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString"))(name));

    /// <summary>Recreates the surface and resizes <see cref="Screen"/> if the window's size has changed.</summary>
    private void SyncSize()
    {
        int width;
        int height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        if (_surface is not null && (width, height) == (_width, _height))
            return;
        _width = width;
        _height = height;
        _surface?.Dispose();
        _target?.Dispose();
        _target = new(width, height, 0, 8, new GRGlFramebufferInfo(0, SKColorType.Rgba8888.ToGlSizedFormat()));
        _surface = SKSurface.Create(_gpu, _target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
            ?? throw new NotSupportedException("the OpenGL driver provides no surface to draw on");

        int gameWidth = Math.Min(width, (int)MathF.Round(height * MaxAspect));
        int gameHeight = Math.Min(height, (int)MathF.Round(width / MinAspect));
        _area = SKRectI.Create((width - gameWidth) / 2, (height - gameHeight) / 2, gameWidth, gameHeight);
        Screen.Resize(gameWidth, gameHeight, 96 * SDL_GetWindowDisplayScale(_window));
    }

    /// <summary>
    /// The display's units per 1/96 inch. On Windows and X11 a unit is a pixel; other systems scale windows themselves.
    /// </summary>
    private static float GetUnitScale()
    {
        bool isInPixels = SDL_GetCurrentVideoDriver() is "windows" or "x11";
        return isInPixels && SDL_GetDisplayContentScale(SDL_GetPrimaryDisplay()) is > 0 and var scale ? scale : 1;
    }

    /// <summary>
    /// Scales down a window that is taller than the display, so that its bottom buttons stay reachable.
    /// </summary>
    private static void FitScreen(ref int width, ref int height)
    {
        SDL_Rect usable;
        if (SDL_GetCurrentVideoDriver() == "offscreen"
            || !SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &usable) || height <= usable.h - TitleBar)
            return;
        width = width * (usable.h - TitleBar) / height;
        height = usable.h - TitleBar;
    }

    /// <summary>The shading language version times ten.</summary>
    private static int GetShaderLevel() =>
        GetGlString(GlShadingLanguageVersion) is [var major, '.', var minor, ..] ? (major - '0') * 10 + (minor - '0') : 0;

    private GraphicsInfo DescribeGraphics()
    {
        var mode = DisplayMode;
        return new(GetGlString(GlRenderer), GetShaderLevel(), mode.w, mode.h, (int)MathF.Round(mode.refresh_rate));
    }

    private void SetIcon()
    {
        using var icon = Resources.Load<Sprite>("Images0/Logo/icon")?.ToBitmap(.5f);
        if (icon is null)
            return;
        var surface = SDL_CreateSurfaceFrom(
            icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon(_window, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>
    /// Frees a race's objects on the return to the lobby. They live long enough to reach generation 2, where the garbage
    /// of several races would pile up. The loading tip hides the pause.
    /// </summary>
    private static void CollectGarbage(string scene)
    {
        if (scene != LobbyScene)
            return;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive); // also returns the memory to the system
        LinuxDesktop.TrimHeap();
    }

    public void Dispose()
    {
        Scenes.Loaded -= CollectGarbage;
        _wayland?.Dispose();
        _writing.Wait();
        _renderer.Dispose();
        _surface?.Dispose();
        _target?.Dispose();
        _gpu.Dispose();
        _glFunctions.Dispose();
        SDL_GL_DestroyContext(_gl);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
