using System.Runtime.InteropServices;
using Climbrace.Host;
using SDL;
using static SDL.SDL3;
using static SDL.SDL_EventType;

namespace Climbrace.Desktop;

internal sealed unsafe partial class GameWindow
{
    private readonly List<SDL_FingerID> _fingers = [];
    private ClickFilter _clicks;
    private ulong _previousRead;
    private ulong _read; // when the current events were read, in nanoseconds
    private IKeyboardFocus? _keyboardFocus;
    private bool _missesPress; // SDL will drop the next press of the mouse button

    /// <summary>Queues all events in order, so that a press and release within one frame both count.</summary>
    public void ReadEvents()
    {
        SyncTextInput();
        _previousRead = _read;
        _read = SDL_GetTicksNS();
        SDL_Event e;
        // A hidden window blocks here instead of spinning.
        if (IsHidden && SDL_WaitEventTimeout(&e, 200))
            Read(e);
        while (SDL_PollEvent(&e))
            Read(e);
    }

    private void Read(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EVENT_QUIT: IsOpen = false; break;

            // Minimising pauses the game; losing the focus does not.
            case SDL_EVENT_WINDOW_MINIMIZED or SDL_EVENT_WINDOW_HIDDEN: Hide(true); break;
            case SDL_EVENT_WINDOW_RESTORED or SDL_EVENT_WINDOW_SHOWN or SDL_EVENT_WINDOW_MAXIMIZED: Hide(false); break;
            // Wayland does not report a minimised window, only one of which nothing is visible.
            case SDL_EVENT_WINDOW_OCCLUDED or SDL_EVENT_WINDOW_EXPOSED when SDL_GetCurrentVideoDriver() == "wayland":
                Hide(e.Type == SDL_EVENT_WINDOW_OCCLUDED);
                break;
            case SDL_EVENT_WINDOW_FOCUS_GAINED: Device.Focus(true); break;
            case SDL_EVENT_WINDOW_FOCUS_LOST: Device.Focus(false); break;

            case SDL_EVENT_MOUSE_MOTION: Input.PointerMove(PointOf(e.motion.x, e.motion.y)); break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP
                when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                ReadClick(e.button);
                break;
            case SDL_EVENT_MOUSE_WHEEL: Input.Scroll(new(e.wheel.x, e.wheel.y)); break;

            case SDL_EVENT_FINGER_DOWN: Input.PointerDown(PointOf(e.tfinger), FingerIndex(e.tfinger.fingerID)); break;
            case SDL_EVENT_FINGER_MOTION: Input.PointerMove(PointOf(e.tfinger), FingerIndex(e.tfinger.fingerID)); break;
            case SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED:
                int finger = FingerIndex(e.tfinger.fingerID);
                if (e.Type == SDL_EVENT_FINGER_UP)
                    Input.PointerUp(PointOf(e.tfinger), finger);
                else
                    Input.PointerCancel(finger);
                _fingers[finger - 1] = default;
                break;

            case SDL_EVENT_KEY_DOWN when KeyOf(e.key.key) is { } key: Input.KeyDown(key); break;
            case SDL_EVENT_KEY_UP when KeyOf(e.key.key) is { } key: Input.KeyUp(key); break;
            case SDL_EVENT_TEXT_INPUT: Input.Type(TextOf(e.text.text)); break;
            case SDL_EVENT_TEXT_EDITING:
                string composed = TextOf(e.edit.text);
                Input.Compose(composed, e.edit.start < 0 ? composed.Length : Utf16Length(composed, e.edit.start));
                break;
        }
    }

    private void ReadClick(in SDL_MouseButtonEvent e)
    {
        if (!_clicks.Accepts(e.down, _previousRead, _read))
            return;
        if (e.down || _missesPress)
            Input.PointerDown(PointOf(e.x, e.y));
        if (!e.down)
            Input.PointerUp(PointOf(e.x, e.y));
        _missesPress = false;
    }

    /// <summary>
    /// If the window is minimised while the mouse button is held, the release goes to another window. SDL then takes the
    /// button for pressed until it is released again.
    /// </summary>
    private void Hide(bool hidden)
    {
        IsHidden = hidden;
        Device.Pause(hidden);
        if (hidden)
            Input.PointerCancel();
        else
            _missesPress = SDL_GetMouseState(null, null).HasFlag(SDL_MouseButtonFlags.SDL_BUTTON_LMASK)
                && !SDL_GetGlobalMouseState(null, null).HasFlag(SDL_MouseButtonFlags.SDL_BUTTON_LMASK);
    }

    /// <summary>
    /// Enables text input only while a field has the focus, and positions the IME's candidate list by it.
    /// </summary>
    private void SyncTextInput()
    {
        var focus = Input.Keyboard;
        if (focus != _keyboardFocus)
        {
            if (focus is null)
                SDL_StopTextInput(_window);
            else
                SDL_StartTextInput(_window);
            _keyboardFocus = focus;
        }
        if (focus?.TextArea is not { } area)
            return;
        float density = SDL_GetWindowPixelDensity(_window);
        SDL_Rect rect = new()
        {
            x = (int)((_area.Left + area.Left) / density),
            y = (int)((_area.Bottom - area.Top) / density),
            w = (int)(area.Width / density),
            h = (int)(area.Height / density),
        };
        SDL_SetTextInputArea(_window, &rect, 0);
    }

    /// <summary>Converts window coordinates to game pixels.</summary>
    private Vector2 PointOf(float x, float y)
    {
        float density = SDL_GetWindowPixelDensity(_window);
        return new(x * density - _area.Left, _area.Bottom - y * density);
    }

    private Vector2 PointOf(in SDL_TouchFingerEvent finger) =>
        new(finger.x * _width - _area.Left, _area.Bottom - finger.y * _height);

    /// <summary>
    /// The pointer index of a finger. It starts at 1, because 0 is the mouse, and is reused after release.
    /// </summary>
    private int FingerIndex(SDL_FingerID finger)
    {
        int at = _fingers.IndexOf(finger);
        if (at < 0)
            at = _fingers.IndexOf(default);
        if (at < 0)
            _fingers.Add(finger);
        else
            _fingers[at] = finger;
        return (at < 0 ? _fingers.Count - 1 : at) + 1;
    }

    private static string TextOf(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    /// <summary>Converts SDL's count of code points to UTF-16 code units.</summary>
    private static int Utf16Length(string text, int characters)
    {
        int length = 0;
        foreach (var rune in text.EnumerateRunes())
            if (characters-- > 0)
                length += rune.Utf16SequenceLength;
        return length;
    }

    private static Key? KeyOf(SDL_Keycode code) => code switch
    {
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_LSHIFT => Key.LeftShift,
        SDL_Keycode.SDLK_RSHIFT => Key.RightShift,
        SDL_Keycode.SDLK_LCTRL or SDL_Keycode.SDLK_LGUI => Key.LeftControl,
        SDL_Keycode.SDLK_RCTRL or SDL_Keycode.SDLK_RGUI => Key.RightControl,
        SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_KP_ENTER => Key.Return,
        _ => Enum.IsDefined((Key)code) ? (Key)code : null, // the remaining keys have the same codes
    };
}
