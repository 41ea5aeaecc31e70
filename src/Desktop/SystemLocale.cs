using System.Runtime.InteropServices;
using Climbrace.Game.Data;
using static SDL.SDL3;

namespace Climbrace.Desktop;

/// <summary>The player's locale, which the invariant culture hides from .NET.</summary>
internal static unsafe class SystemLocale
{
    // In descending priority.
    private static readonly string[] LocaleVariables = ["LC_ALL", "LC_MESSAGES", "LANG"];

    public static string Read() =>
        Choose(OperatingSystem.IsLinux() ? ReadVariables(Environment.GetEnvironmentVariable) : ReadSettings());

    /// <summary>
    /// The first locale whose language the game has, such as "ko" or "pt-BR". If there is none, the first locale, which
    /// still names the player's country, or "en".
    /// </summary>
    internal static string Choose(List<string> locales) =>
        locales.Find(locale => LocalizingTable.FindLanguage(locale) is not null) ?? locales.FirstOrDefault("en");

    /// <summary>
    /// The preferred locales by the rules of gettext, which SDL does not follow: LANGUAGE lists languages, but has no effect
    /// in the C locale. A language without a country gets that of the locale.
    /// </summary>
    internal static List<string> ReadVariables(Func<string, string?> getVariable)
    {
        string locale = ToTag(LocaleVariables.Select(getVariable).FirstOrDefault(value => value is not (null or "")) ?? "C");
        if (locale is "C" or "POSIX")
            return [];

        string country = locale.Split('-') is [_, var name] ? $"-{name}" : "";
        string[] languages = getVariable("LANGUAGE")?.Split(':', StringSplitOptions.RemoveEmptyEntries) ?? [];
        return [.. languages.Select(ToTag).Select(tag => tag.Contains('-') ? tag : tag + country), locale];
    }

    /// <summary>Converts a name such as "pt_BR.UTF-8" or "de_DE@euro" to "pt-BR" or "de-DE".</summary>
    private static string ToTag(string name) => name.Split('.', '@')[0].Replace('_', '-');

    private static List<string> ReadSettings()
    {
        int count;
        var locales = SDL_GetPreferredLocales(&count);
        List<string> tags = [];
        for (int i = 0; i < count; i++)
        {
            string language = Marshal.PtrToStringUTF8((nint)locales[i]->language)!;
            string? country = Marshal.PtrToStringUTF8((nint)locales[i]->country);
            tags.Add(country is null ? language : $"{language}-{country}");
        }
        SDL_free((nint)locales);
        return tags;
    }
}
