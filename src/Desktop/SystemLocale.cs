using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Climbrace.Desktop;

/// <summary>Asks the operating system for the player's locale, which the invariant culture hides from .NET.</summary>
internal static unsafe class SystemLocale
{
    /// <summary>The first preferred locale, such as "ko" or "pt-BR"; "en" if the system names no locale.</summary>
    public static string Read()
    {
        int count;
        var locales = SDL_GetPreferredLocales(&count);
        string? language = count > 0 ? Marshal.PtrToStringUTF8((nint)locales[0]->language) : null;
        string? region = count > 0 ? Marshal.PtrToStringUTF8((nint)locales[0]->country) : null;
        SDL_free((nint)locales);

        if (language is null or "C" or "POSIX")
            return "en";
        return region is null ? language : $"{language}-{region}";
    }
}
