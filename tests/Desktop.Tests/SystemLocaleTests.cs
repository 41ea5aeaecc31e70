/*
 * Checks which language SystemLocale chooses from the locale variables, given as text and not
 * taken from the real environment.
 */
namespace Climbrace.Desktop.Tests;

public class SystemLocaleTests
{
    /// <summary>
    /// In the row for fr-CH, pl is skipped, fr is the next choice, and the country comes from LANG.
    /// </summary>
    [Theory]
    [InlineData("", "en")]
    [InlineData("LANG=de_AT.UTF-8", "de-AT")]
    [InlineData("LANG=de_DE@euro LC_MESSAGES=ko_KR.UTF-8", "ko-KR")]
    [InlineData("LANG=de_DE LC_MESSAGES=ko_KR LC_ALL=pt_BR", "pt-BR")]
    [InlineData("LANG=de_DE LC_MESSAGES= LC_ALL= LANGUAGE=", "de-DE")]
    [InlineData("LANG=de_DE LC_ALL=ko_KR LANGUAGE=zh_TW:fr", "zh-TW")]
    [InlineData("LANG=de_CH LANGUAGE=pl:fr:en", "fr-CH")] // the game has no Polish
    [InlineData("LANG=pl_PL LANGUAGE=pl", "pl-PL")]
    [InlineData("LANG=C.UTF-8 LANGUAGE=de", "en")]
    [InlineData("LANG=de_DE LC_ALL=POSIX LANGUAGE=de", "en")]
    [InlineData("LANGUAGE=de", "en")]
    public void TheLanguageFollowsTheUsualOrderOfTheVariables(string variables, string expected)
    {
        // "LC_ALL=" yields an empty value, which differs from a variable that is absent and reads
        // as null.
        var values = variables.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(variable => variable.Split('='))
            .ToDictionary(pair => pair[0], pair => pair[1]);

        Assert.Equal(expected, SystemLocale.Choose(SystemLocale.ReadVariables(values.GetValueOrDefault)));
    }
}
