using Climbrace.Host;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Climbrace.Desktop;

/// <summary>A window whose OpenGL framebuffer the game is drawn in. All of it belongs to the main thread.</summary>
internal sealed unsafe partial class GameWindow : IGameWindow
{
    // A little under 1/60 s: vertical sync sets the pace where there is one.
    private const ulong FrameTime = 1_000_000_000 / 61;

    private const int TitleBar = 40; // about what the desktop puts above a window

    // The game is made for phones held upright; what is wider or longer gets bars.
    private const float MaxAspect = 9 / 16f, MinAspect = 9 / 20f;

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _gl;
    private readonly GRGlInterface _glFunctions;
    private readonly GRContext _gpu;
    private readonly FrameRenderer _drawing;
    private GRBackendRenderTarget? _target;
    private SKSurface? _surface;
    private SKRectI _area; // of the window, that the game fills
    private int _width, _height;
    private ulong _lastFrame;
    private Task _writing = Task.CompletedTask;

    /// <exception cref="NotSupportedException">There is no display, or nothing to draw with; the text says which.</exception>
    public GameWindow(string title, int width, int height)
    {
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // a touch is told of once
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_FORCE_EGL, "1"); // where GLX has no driver, X11 ends the program
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is null)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11"); // Wayland's library would only complain
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NotSupportedException($"there is no display ({SDL_GetError()}); --headless plays without one");

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8); // Skia clips with it
        FitScreen(ref width, ref height);
        _window = SDL_CreateWindow(title, width, height, (SDL_WindowFlags)(SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_HIGH_PIXEL_DENSITY));
        _gl = _window == null ? null : SDL_GL_CreateContext(_window);
        if (_gl == null)
            throw new NotSupportedException($"OpenGL 3.3 does not work here ({SDL_GetError()}); --headless plays without it");
        SDL_GL_SetSwapInterval(1);
        SetIcon();

        _glFunctions = GRGlInterface.CreateOpenGl(name => SDL_GL_GetProcAddress(name));
        _gpu = GRContext.CreateGl(_glFunctions)
            ?? throw new NotSupportedException("this OpenGL driver lacks what the game draws with; --headless plays without it");
        SyncSize();
        _drawing = new(_gpu);

        Device.Process = new DesktopProcess();
    }

    public bool IsOpen { get; private set; } = true;
    public bool IsHidden { get; private set; }

    /// <summary>What the player sees next.</summary>
    internal SKCanvas Canvas => _surface!.Canvas;

    public void Show()
    {
        SyncSize();
        if (SDL_ScreenSaverEnabled() == Screen.StaysAwake)
            _ = Screen.StaysAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
        Draw(Canvas);
        Present();

        ulong spent = SDL_GetTicksNS() - _lastFrame;
        if (spent < FrameTime)
            SDL_DelayPrecise(FrameTime - spent);
        _lastFrame = SDL_GetTicksNS();
    }

    /// <summary>Draws the present frame into the window's canvas or another one for the same pictures.</summary>
    internal void Draw(SKCanvas canvas) => _drawing.Draw(canvas, new(_area.Left, _area.Top));

    internal void Present()
    {
        _gpu.Flush();
        SDL_GL_SwapWindow(_window);
    }

    /// <summary>Waits for the driver, which else draws on behind the game's back.</summary>
    internal void Finish() => _gpu.Flush(submit: true, synchronous: true);

    public void Save(string file)
    {
        _writing.Wait();
        Draw(Canvas); // the one on the screen is no longer ours
        using var image = _surface!.Snapshot(_area);
        var pixels = image.ToRasterImage(true); // an image on the GPU cannot be encoded
        _writing = Task.Run(() =>
        {
            using (pixels)
                ImageFile.Write(pixels, file);
        });
    }

    /// <summary>Follows the window's size. After a change its surface is a new one.</summary>
    private void SyncSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        if (_surface is not null && (width, height) == (_width, _height))
            return;
        (_width, _height) = (width, height);
        _surface?.Dispose();
        _target?.Dispose();
        _target = new(width, height, 0, 8, new GRGlFramebufferInfo(0, SKColorType.Rgba8888.ToGlSizedFormat()));
        _surface = SKSurface.Create(_gpu, _target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
            ?? throw new NotSupportedException("this OpenGL driver gives no surface to draw on; --headless plays without it");

        int gameWidth = Math.Min(width, (int)MathF.Round(height * MaxAspect)), gameHeight = Math.Min(height, (int)MathF.Round(width / MinAspect));
        _area = SKRectI.Create((width - gameWidth) / 2, (height - gameHeight) / 2, gameWidth, gameHeight);
        Screen.Resize(gameWidth, gameHeight, 96 * SDL_GetWindowDisplayScale(_window));
    }

    /// <summary>A window that is too high for the screen gets smaller in its shape: its lower buttons would be out of reach.</summary>
    private static void FitScreen(ref int width, ref int height)
    {
        SDL_Rect free;
        if (SDL_GetCurrentVideoDriver() == "offscreen" || !SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free) || height <= free.h - TitleBar)
            return;
        width = width * (free.h - TitleBar) / height;
        height = free.h - TitleBar;
    }

    private void SetIcon()
    {
        using var icon = Resources.Load<Sprite>("Images0/Logo/icon")?.ToBitmap(.5f);
        if (icon is null)
            return;
        var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon(_window, surface);
        SDL_DestroySurface(surface);
    }

    public void Dispose()
    {
        _writing.Wait();
        _drawing.Dispose();
        _surface?.Dispose();
        _target?.Dispose();
        _gpu.Dispose();
        _glFunctions.Dispose();
        SDL_GL_DestroyContext(_gl);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
