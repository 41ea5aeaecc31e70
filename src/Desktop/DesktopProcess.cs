using Climbrace.Host;
using static SDL.SDL3;

namespace Climbrace.Desktop;

/// <summary>Shares the clipboard with other programs.</summary>
internal sealed class DesktopProcess : AppProcess
{
    public override string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }
}
