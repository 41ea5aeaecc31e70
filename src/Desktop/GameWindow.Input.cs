using System.Runtime.InteropServices;
using Climbrace.Host;
using SDL;
using static SDL.SDL3;
using static SDL.SDL_EventType;

namespace Climbrace.Desktop;

internal sealed unsafe partial class GameWindow
{
    private readonly List<SDL_FingerID> _fingers = [];
    private IKeyboardFocus? _keyboardFocus;

    /// <summary>Everything is queued in order, so that a press and its release between two frames both count.</summary>
    public void ReadEvents()
    {
        SyncTextInput();
        SDL_Event e;
        // A hidden game sleeps until something happens.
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

            // A minimised window pauses the game; one that only lost the keyboard plays on.
            case SDL_EVENT_WINDOW_MINIMIZED or SDL_EVENT_WINDOW_HIDDEN: Hide(true); break;
            case SDL_EVENT_WINDOW_RESTORED or SDL_EVENT_WINDOW_SHOWN or SDL_EVENT_WINDOW_MAXIMIZED: Hide(false); break;
            case SDL_EVENT_WINDOW_FOCUS_GAINED: Device.Focus(true); break;
            case SDL_EVENT_WINDOW_FOCUS_LOST: Device.Focus(false); break;

            case SDL_EVENT_MOUSE_MOTION: Input.PointerMove(PointOf(e.motion.x, e.motion.y)); break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT: Input.PointerDown(PointOf(e.button.x, e.button.y)); break;
            case SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT: Input.PointerUp(PointOf(e.button.x, e.button.y)); break;
            case SDL_EVENT_MOUSE_WHEEL: Input.Scroll(new(e.wheel.x, e.wheel.y)); break;

            case SDL_EVENT_FINGER_DOWN: Input.PointerDown(PointOf(e.tfinger), FingerIndex(e.tfinger.fingerID)); break;
            case SDL_EVENT_FINGER_MOTION: Input.PointerMove(PointOf(e.tfinger), FingerIndex(e.tfinger.fingerID)); break;
            case SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED:
                Input.PointerUp(PointOf(e.tfinger), FingerIndex(e.tfinger.fingerID));
                _fingers[FingerIndex(e.tfinger.fingerID) - 1] = default;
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

    private void Hide(bool hidden)
    {
        IsHidden = hidden;
        Device.Pause(hidden);
    }

    /// <summary>Keys become letters only while something takes them; the system shows its suggestions beside it.</summary>
    private void SyncTextInput()
    {
        var typist = Input.Keyboard;
        if (typist != _keyboardFocus)
        {
            if (typist is null)
                SDL_StopTextInput(_window);
            else
                SDL_StartTextInput(_window);
            _keyboardFocus = typist;
        }
        if (typist?.TextArea is not { } area)
            return;
        float density = SDL_GetWindowPixelDensity(_window);
        SDL_Rect place = new()
        {
            x = (int)((_area.Left + area.Left) / density),
            y = (int)((_area.Bottom - area.Top) / density),
            w = (int)(area.Width / density),
            h = (int)(area.Height / density),
        };
        SDL_SetTextInputArea(_window, &place, 0);
    }

    /// <summary>From points of the window to pixels of the game.</summary>
    private Vector2 PointOf(float x, float y)
    {
        float density = SDL_GetWindowPixelDensity(_window);
        return new(x * density - _area.Left, _area.Bottom - y * density);
    }

    private Vector2 PointOf(in SDL_TouchFingerEvent finger) => new(finger.x * _width - _area.Left, _area.Bottom - finger.y * _height);

    /// <summary>From 1, as 0 is the mouse; a lifted finger's number is free again.</summary>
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

    /// <summary>SDL counts whole characters.</summary>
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
        _ => Enum.IsDefined((Key)code) ? (Key)code : null, // the rest has the same numbers
    };
}
